// ICMS of the freight bills among the exits, by CFOP: each document with its state of destination, or totals alone.
#include "reports/shared/columns.h"
#include "reports/shared/companywalk.h"

namespace RptTotalIcmsStateDest {

// Prints, for each establishment, the freight bills among its exits grouped by CFOP, with a total
// for each CFOP and one for the period. LerParametros builds two queries once, and ImprimirEmpresa
// runs them again for each establishment. curDados leads: ImprimirNatureza uses up the rows of one
// CFOP and leaves the cursor on the next, so the loop that calls it does not advance. curEstados
// is only looked up, bill by bill, for the states.
struct TMapDados {
  MAP_FIELDS(CHAVELCTOFISSAI, CODIGOCFOP, DESCRCFOP)
};

constexpr TColuna kDocumento[] = {{"CHAVELCTOFISSAI", "pNrLcto", TForma::Texto}, {"CODIGOPESSOA", "pCliente", TForma::Texto},
                                  {"DATALCTOFIS", "pDataLcto", TForma::Texto},   {"NUMERONF", "pNrConhec", TForma::Texto},
                                  {"ESPECIENF", "pEspecie", TForma::Texto},      {"SERIENF", "pSerie", TForma::Texto}};
// One list serves the printed line and the sums, so a column added here is totalled too. Its name
// must be among those that curDados selects.
constexpr TColuna kValores[] = {{"VALORCONTABILIMPOSTO", "pVlrContabil", TForma::SemMilhar},
                                {"BASECALCULOIMPOSTO", "pBaseICMS", TForma::SemMilhar},
                                {"VALORIMPOSTO", "pValorICMS", TForma::SemMilhar},
                                {"ISENTASIMPOSTO", "pIsentasICMS", TForma::SemMilhar},
                                {"OUTRASIMPOSTO", "pOutrasICMS", TForma::SemMilhar}};

constexpr int kEmpresa = 8, kTitulos = 9, kQuebra = 10, kLinha = 11, kTotal = 12;
enum { Detalhado = 1, Sintetico = 2 };

class TRptTotalIcmsStateDest : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.99.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override {
    return {.Secoes = {kEmpresa, kEmpresa}, .SecaoTitulos = kTitulos, .CodigoEstab = IntToStr(FCodigoEstab)};
  }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void AjustarColunas() const;
  void PrepararConsultas();
  void ImprimirEmpresa() override;
  void ImprimirNatureza(TSomaColunas& periodo);
  std::string Estados();
  void ImprimirTitulo(const std::string& texto) const;
  void ImprimirTotal(const TSomaColunas& valores, const std::string& texto) const;

  int FModelo = Detalhado;
  TConsulta curDados;
  // The bill comes first in this key because Estados sets its range on that field.
  TConsulta curEstados{"", "CHAVELCTOFISSAI;SIGLAESTADODEST"};  // of the invoices that a bill carries
  // Must stay declared after curDados: members are initialised in order of declaration, and this
  // one needs it.
  const TMapDados FMapDados = MapearFields<TMapDados>(curDados);
};

void TRptTotalIcmsStateDest::LerParametros() {
  FModelo = RepParamInteger("pModelo");
  LerPeriodo("A data inicial deve ser inferior a data final.");
  AjustarColunas();
  // The SQL depends on the user's filters but not on the establishment, which is a parameter, so
  // building it once is enough.
  PrepararConsultas();
}

void TRptTotalIcmsStateDest::AjustarColunas() const {
  // The totals-only model has no document lines, and its column of numbers is headed by the CFOP
  // instead.
  RepObjCaption("etiNrLcto", FModelo == Sintetico ? "Natureza" : "Nr Lcto");
  MostrarObjetos({"etiPessoa", "etiDataLctoFis", "etiNumeroConhec", "etiEspecieNF", "etiSerieNF", "etiUFDest"}, FModelo == Detalhado);
}

// The main query tests the invoices with exists: a join would repeat a bill for each invoice it
// carries, and three invoices would triple its amounts. It sorts by CFOP first because
// ImprimirNatureza ends a group as soon as the CFOP changes.
void TRptTotalIcmsStateDest::PrepararConsultas() {
  const std::string estado = Trim(RepParam("pSiglaEstado"));
  const std::string no_periodo =
      " S.CODIGOEMPRESA = :pCodigoEmpresa and S.CODIGOESTAB = :pCodigoEstab"
      " and S.DATALCTOFIS between :pDataInicial and :pDataFinal";
  // Shared by both queries, so the state filter picks the bills and also narrows the states shown.
  // Filtered by SP, a bill for SP and RJ appears with its full amounts but with SP alone.
  const std::string da_nota = "F.CODIGOEMPRESA = S.CODIGOEMPRESA and F.CHAVELCTOFISSAI = S.CHAVELCTOFISSAI" +
                              (estado.empty() ? "" : " and F.SIGLAESTADODEST = " + ValorParaSQL(estado));
  // Several invoices for one state would otherwise name it several times.
  curEstados.SetSQL("select distinct F.CHAVELCTOFISSAI, F.SIGLAESTADODEST from LCTOFISSAI S join LCTOFISSAICONFRETE F on " + da_nota + " where" +
                    no_periodo);
  // A row that names no tax is one of ICMS.
  curDados.SetSQL(
      "select S.CHAVELCTOFISSAI, S.CODIGOPESSOA, S.DATALCTOFIS, S.NUMERONF, S.ESPECIENF, S.SERIENF, C.CODIGOCFOP, O.DESCRCFOP,"
      " C.VALORCONTABILIMPOSTO, C.BASECALCULOIMPOSTO, C.VALORIMPOSTO, C.ISENTASIMPOSTO, C.OUTRASIMPOSTO from LCTOFISSAI S"
      " join LCTOFISSAICFOP C on C.CODIGOEMPRESA = S.CODIGOEMPRESA and C.CHAVELCTOFISSAI = S.CHAVELCTOFISSAI"
      " left join CFOP O on O.CODIGOEMPRESA = C.CODIGOEMPRESA and O.CODIGOESTAB = C.CODIGOESTAB and O.CODIGOCFOP = C.CODIGOCFOP where" +
      no_periodo + " and coalesce(C.TIPOIMPOSTO, 1) in (1, 3) and exists (select 1 from LCTOFISSAICONFRETE F where " + da_nota + ")" +
      FilterInterval("C.CODIGOCFOP", RepParam("pCodigoCFOP"), TInclusion::Codes) +
      " and S.CANCELADA is distinct from '1' and S.CDMODELO in ('10', '11', '26', '57', '8', '8B', '9')"
      " order by C.CODIGOCFOP, S.DATALCTOFIS, S.CHAVELCTOFISSAI");
}

// --- One establishment ---

void TRptTotalIcmsStateDest::ImprimirEmpresa() {
  // Both queries take the same four parameters, and the order here is that in which the SQL names
  // them.
  for (TConsulta* consulta : {&curDados, &curEstados}) consulta->Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
  // The establishments follow each other on one page, each under its own header.
  QuebrarSeNaoCouber({{kEmpresa, 2}, {kTitulos}, {kQuebra, 2}, {kLinha}});
  RepetirCabecalho();
  TSomaColunas total(kValores);
  // No step in the loop header: ImprimirNatureza moves the cursor, and a second Next would skip a
  // row. Without rows the period total is still printed.
  for (curDados.First(); !curDados.Eof();) ImprimirNatureza(total);
  ImprimirEmBranco(kQuebra, {"pQuebra"});
  ImprimirTotal(total, "Total do Período de " + TextoDatas(FDataInicial, FDataFinal));
}

// Prints the rows of the current CFOP, and moves behind them.
void TRptTotalIcmsStateDest::ImprimirNatureza(TSomaColunas& periodo) {
  // Code and text are kept before the loop, since by the time the total is printed FMapDados no
  // longer stands on this CFOP.
  const int cfop = FMapDados.CODIGOCFOP.AsInteger();
  const std::string natureza = FMapDados.CODIGOCFOP.AsString() + " - " + FMapDados.DESCRCFOP.AsString();
  if (FModelo == Detalhado) ImprimirTitulo("Natureza: " + natureza);
  TSomaColunas total(kValores);
  for (; !curDados.Eof() && FMapDados.CODIGOCFOP.AsInteger() == cfop; curDados.Next()) {
    total.Somar(curDados);
    periodo.Somar(curDados);
    // The row is already summed, and continue still runs the Next of the loop.
    if (FModelo == Sintetico) continue;
    PreencherValores(*this, curDados, kDocumento);
    RepParam("pUFDestino", Estados());
    PreencherValores(*this, curDados, kValores);
    RepPrintSection(kLinha);
  }
  // In the totals-only model this is the one line of the CFOP, so it carries the name without a
  // prefix.
  ImprimirTotal(total, (FModelo == Detalhado ? "Total Natureza: " : "") + natureza);
}

// The states to which the current bill carries goods, side by side.
std::string TRptTotalIcmsStateDest::Estados() {
  TStrings estados;
  // Moves curEstados only; curDados stays on the bill being printed.
  curEstados.SetRange({FMapDados.CHAVELCTOFISSAI.Value()});
  for (; !curEstados.Eof(); curEstados.Next()) estados.push_back(curEstados["SIGLAESTADODEST"].AsString());
  return Join(estados, " ");
}

void TRptTotalIcmsStateDest::ImprimirTitulo(const std::string& texto) const {
  ImprimirEmBranco(kQuebra, {"pQuebra"});
  // Set after the blank line, as both use the same section and the same value.
  RepParam("pQuebra", texto);
  ImprimirComSeguinte(kQuebra);
}

void TRptTotalIcmsStateDest::ImprimirTotal(const TSomaColunas& valores, const std::string& texto) const {
  RepParam("pTotalQuebra", texto);
  MostrarValores(*this, valores.Valores());
  RepPrintSection(kTotal);
}

ReportClass<TRptTotalIcmsStateDest> FClassDll;

}  // namespace RptTotalIcmsStateDest
