// The exits with a financial surcharge, by establishment.
#include "reports/shared/columns.h"
#include "reports/shared/companywalk.h"

namespace RptTotalSurchargeFinance {

// Lists, for one establishment at a time, the exits that carry a financial surcharge, and closes
// the list with their totals. ImprimirEmpresa runs the query with the current company and
// establishment, prints a line for each row while adding it up, and then prints the sums. The
// column table kDocumento drives both the lines and the sums, while the fields in this map are put
// together by hand in ImprimirDocumento.
struct TMapDocumento {
  MAP_FIELDS(NUMERONF, NUMERONFFINAL, SERIENF, SUBSERIENF, CODIGOPESSOA, NOMEPESSOA)
};

constexpr TColuna kDocumento[] = {{"CHAVELCTOFISSAI", "RNrLcto", TForma::Texto},
                                  {"ESPECIENF", "REspecie", TForma::Texto},
                                  {"DATALCTOFIS", "RDataSaida", TForma::Texto},
                                  {"VALORCONTABIL", "RValorContabil"},
                                  {"ACRESCIMOFINANCEIRO", "RAcresFinanceiro"}};

constexpr int kLinha = 9, kTotal = 10, kTexto = 11;

class TRptTotalSurchargeFinance : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.26.0]"; }

 private:
  void LerParametros() override;
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void ImprimirEmpresa() override;
  void ImprimirFilial() const;
  void ImprimirDocumento() const;

  // A null CANCELADA counts as not cancelled: "is distinct from" keeps such a row, where a plain
  // <> would drop it. The left join keeps exits whose person is not found.
  TConsulta curLctoFisSai{
      "select L.CHAVELCTOFISSAI, L.NUMERONF, L.NUMERONFFINAL, L.ESPECIENF, L.SERIENF, L.SUBSERIENF, L.DATALCTOFIS, L.VALORCONTABIL,"
      " L.ACRESCIMOFINANCEIRO, L.CODIGOPESSOA, P.NOMEPESSOA from LCTOFISSAI L left join PESSOA P on P.CODIGOPESSOA = L.CODIGOPESSOA"
      " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pDataInicial and :pDataFinal"
      " and L.ACRESCIMOFINANCEIRO > 0 and L.CANCELADA is distinct from '1'",
      "CHAVELCTOFISSAI"};
  // Maps the fields of the query above when the object is built, so it must stay declared after
  // it.
  const TMapDocumento FDocumento = MapearFields<TMapDocumento>(curLctoFisSai);
};

void TRptTotalSurchargeFinance::LerParametros() { LerPeriodo("A data inicial deve ser inferior a data final."); }

void TRptTotalSurchargeFinance::ImprimirEmpresa() {
  curLctoFisSai.Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
  // An establishment without such exits prints nothing, neither its name nor a total of zero.
  if (curLctoFisSai.IsEmpty()) return;
  if (VariosEstabs()) ImprimirFilial();
  // Local to the call, so the sums start anew for each establishment.
  TSomaColunas total(kDocumento);
  for (curLctoFisSai.First(); !curLctoFisSai.Eof(); curLctoFisSai.Next()) {
    ImprimirDocumento();
    total.Somar(curLctoFisSai);
  }
  // The section prints what the parameters hold at that moment, so the sums go in first.
  MostrarValores(*this, total.Valores());
  RepPrintSection(kTotal);
  ImprimirEmBranco(kTexto, {"RTexto"});
}

void TRptTotalSurchargeFinance::ImprimirFilial() const {
  RepParam("RTexto", "Filial: " + DataSetSelecao()["APELIDOESTAB"].AsString());
  ImprimirComSeguinte(kTexto);
  ImprimirEmBranco(kTexto, {"RTexto"});
}

void TRptTotalSurchargeFinance::ImprimirDocumento() const {
  PreencherValores(*this, curLctoFisSai, kDocumento);
  // Pads to six digits: 123 prints as 000123, and a longer number keeps all its digits.
  RepParam("RNumeroNF", FormatFloat("000000", FDocumento.NUMERONF.AsFloat()));
  RepParam("RNumeroNFFinal", FormatFloat("000000", FDocumento.NUMERONFFINAL.AsFloat()));
  RepParam("RSerie", TextoSerie(FDocumento.SERIENF, FDocumento.SUBSERIENF));
  RepParam("RCliente", FDocumento.CODIGOPESSOA.AsString() + "  " + FDocumento.NOMEPESSOA.AsString());
  RepPrintSection(kLinha);
}

ReportClass<TRptTotalSurchargeFinance> FClassDll;

}  // namespace RptTotalSurchargeFinance
