// Federal revenue of the companies in the months of one year, a line for each.
#include "reports/totals/monthlyrevenue.h"

namespace RptSalesFederal {

constexpr int kLinha = 9;

class TRptSalesFederal : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;

 private:
  TnClientDataSet CarregarAno() const;
};

void TRptSalesFederal::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  TnClientDataSet cdsDados = CarregarAno();
  // The page lists companies: its header names none.
  TnCabecalhoRelatorio cabecalho(Relatorio(), {.Secoes = {8, 8}});
  const TField empresa = selecao["CodigoEmpresa"];
  selecao.FieldByName("NomeEmpresa");  // the line shows it: a selection without it raises
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    for (int mes = 1; mes <= 12; ++mes) {
      const bool existe = cdsDados.FindKey({empresa.AsInteger(), mes});
      RepParam("R" + IntToStr(mes), Dinheiro(existe ? cdsDados["VALOR"].AsFloat() : 0));
    }
    RepPrintSection(kLinha);
    Relatorio().CSLShowProgress(selecao);
  }
}

// The totals by company and month. A period counts in the month in which it begins.
TnClientDataSet TRptSalesFederal::CarregarAno() const {
  const TDateTime inicial = RepParamDate("pCompetInicial"), final = RepParamDate("pCompetFinal");
  if (!inicial || !final) throw Exception("Competência não informada!");
  if (final < inicial) throw Exception("A Data Inicial deve ser menor que a Data Final!");
  if (YearOf(inicial) != YearOf(final)) throw Exception("A competência inicial e final deverá compreender o mesmo ano");
  return ExecutarSQL(
      "select CODIGOEMPRESA, extract(month from DATAINICIAL) MES, sum(coalesce(VALORTOTAL, 0)) VALOR from TOTALCFOP"
      " where DATAINICIAL between :pDataInicial and :pDataFinal and CODIGOOPERACAOFIS = :pCodigoOperacaoFis" +
          FilterInterval("CODIGOEMPRESA", RepParam("CodigoEmpresa"), TInclusion::Codes) +
          FilterInterval("CODIGOESTAB", RepParam("pCodigoEstab"), TInclusion::Codes) + " group by 1, 2 order by 1, 2",
      {StartOfTheMonth(inicial), EndOfTheMonth(final), kReceitaFederal});
}

ReportClass<TRptSalesFederal> FClassDll;

}  // namespace RptSalesFederal
