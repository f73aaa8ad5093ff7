/*
 * Reads the parameters of the print and builds the queries behind curLctoProduto and
 * CurLctoInvalido. The three product queries share Tabelas for the joins and filters and Valores
 * for the amounts, and differ in how far they sum up: not at all, per product, or per product or
 * classification within tax codes and rates. FEntradas selects the inbound or outbound tables, and
 * FNiveis, built in LerParametros, decides between the last two. The amounts keep the same column
 * names throughout, which MapearValores looks up.
 */
#include "reports/shared/cancelledexit.h"
#include "reports/totals/RptTotalTaxProductPisCofins/RptTotalTaxProductPisCofins.h"

namespace RptTotalTaxProductPisCofins {

constexpr const char* kValoresPisCofins[] = {"LPC.RECEITAPISCOFINS", "LPC.BASECALCULOPISCOFINS", "LPC.VALORPIS", "LPC.VALORCOFINS"};
constexpr const char* kValoresProduto[] = {"LP.QUANTIDADE", "LP.VLRFRETE", "LP.VALORDESPESA", "LP.VALORDESCONTO", "LP.VALORIPI", "LP.VALORSUBTRIBUT"};
constexpr const char* kValorTotal[] = {"LP.VALORTOTAL"};
// The grouped query takes the quantity from the PIS/COFINS line instead of the product line; both
// end up as QUANTIDADE.
constexpr const char* kQuantidade[] = {"LPC.QUANTIDADE"};

// What lines show and tell products by. One that isn't registered has its code in place of the reference.
constexpr const char* kProduto =
    "LPC.CODIGOPRODUTO, iif(P.CODIGOEMPRESA is null, LPC.CODIGOPRODUTO, P.REFERENPRODUTO) REFERENPRODUTO, P.DESCRPRODUTO";

void TRptTotalTaxProductPisCofins::LerParametros() {
  TTotaisPorProduto::LerParametros();
  // A text that is no date ends the print, and so does a missing end. Without a start everything up to the end counts.
  FDataInicial = Relatorio().GetParams().Param("pDataInicial").GetAsDate();
  FDataFinal = StrToDate(RepParam("pDataFinal"));
  FGerarDados = StrToStrArray(Trim(RepParam("pGerarDados")));
  FValorZerado = RepParamBoolean("pValor");
  // Needed this early, as SecaoTitulos and the choice of query ask for the levels before
  // ListarAgrupamento builds them again.
  MontarNiveis();
  FTotalizacoes.clear();  // an earlier print may have failed
}

int TRptTotalTaxProductPisCofins::SecaoTitulos() const {
  if (FModelo != PorProduto && FModelo != PorNCM) return 16;
  return FNiveis.empty() ? 9 : 21;
}

std::span<const char* const> TRptTotalTaxProductPisCofins::TiposDebito() const {
  // Static, because the returned span only points to the array.
  static constexpr const char* kTipos[] = {"4.3.05", "4.3.10", "4.3.11", "4.3.12", "4.3.13", "4.3.14", "4.3.15", "4.3.16", "4.3.17"};
  return kTipos;
}

// --- Queries ---

// The item lines of the movement under the user's filters.
std::string TRptTotalTaxProductPisCofins::Tabelas() const {
  const std::string tabela = FEntradas ? "LCTOFISENT" : "LCTOFISSAI", chave = "CHAVE" + tabela;
  const auto filtro = [this](const char* coluna, const char* parametro, TInclusion tipo) {
    return FilterInterval(coluna, Trim(RepParam(parametro)), tipo);
  };
  // SEQ in the join pairs each tax line with its own product line. Without it a product that
  // stands twice in a posting would give 2 x 2 = 4 rows and double its amounts. The left joins
  // keep lines that have no product line or no registered product. The text ends within the where
  // clause, so a caller can add a condition before its group by.
  return " from " + tabela + " L join " + tabela + "PISCOFINS LPC on LPC.CODIGOEMPRESA = L.CODIGOEMPRESA and LPC." + chave + " = L." + chave +
         " and LPC.CODIGOESTAB = L.CODIGOESTAB left join " + tabela + "PRODUTO LP on LP.CODIGOEMPRESA = LPC.CODIGOEMPRESA and LP." + chave +
         " = LPC." + chave +
         " and LP.CODIGOESTAB = LPC.CODIGOESTAB and LP.CODIGOPRODUTO = LPC.CODIGOPRODUTO and LP.SEQ = LPC.SEQ"
         " left join PRODUTO P on P.CODIGOEMPRESA = LPC.CODIGOEMPRESA and P.CODIGOPRODUTO = LPC.CODIGOPRODUTO"
         " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.DATALCTOFIS between :pDataInicial and :pDataFinal" +
         filtro("L.CODIGOESTAB", "pCodigoEstab", TInclusion::Codes) + filtro("LPC.CODIGOPRODUTO", "pCodigoProduto", TInclusion::Codes) +
         filtro("P.CODIGONCM", "pClassifFiscal", TInclusion::Texts) + filtro("LPC.CDSITUATRIBUTPIS", "pCST", TInclusion::Texts) +
         filtro("LPC.CDSITUATRIBUTCOFINS", "pCST", TInclusion::Texts) + filtro("LPC.CODIGOCFOP", "pCFOP", TInclusion::Codes) +
         FiltroTipoDebitoCreditoPISCOFINS();
}

// A line counts when its COFINS or its PIS is of such a type.
std::string TRptTotalTaxProductPisCofins::FiltroTipoDebitoCreditoPISCOFINS() const {
  const std::string tipos = Trim(RepParam(FEntradas ? "pTipoCredito" : "pTipoDebito"));
  if (tipos.empty()) return "";
  // The parentheses confine the or. Without them a matching PIS type alone would let a line in,
  // whatever its company or date.
  return " and (" + FilterInterval(ColunaTipo(), tipos, TInclusion::Texts, false) + " or " +
         FilterInterval(ColunaTipo() + "PIS", tipos, TInclusion::Texts, false) + ")";
}

std::string TRptTotalTaxProductPisCofins::Valores(std::span<const char* const> colunas, const std::string& funcao) const {
  std::string valores;
  for (const std::string coluna : colunas)
    valores += ", " + funcao + "(" + (FEntradas ? coluna : ValorDaSaida(coluna)) + ") " + coluna.substr(coluna.find('.') + 1);
  return valores;
}

// ListarAnalitico breaks on establishment and product, so their lines must stand together. The
// product code after the reference in the order keeps two products with one reference from mixing.
// The posting key has the same alias in both movements, for the lookup in CurLctoInvalido.
std::string TRptTotalTaxProductPisCofins::SQLAnalitico() const {
  return "select L.CODIGOESTAB, L.DATALCTOFIS, L." + std::string(FEntradas ? "CHAVELCTOFISENT" : "CHAVELCTOFISSAI") +
         " CHAVELCTOFIS, L.ESPECIENF, L.SERIENF, L.SUBSERIENF, L.NUMERONF, L.CODIGOPESSOA, LPC.CDSITUATRIBUTPIS,"
         " LPC.CDSITUATRIBUTCOFINS, LPC.CODIGOCFOP, LPC.ALIQPIS, LPC.ALIQCOFINS, " +
         ColunaTipo() + ", " + ColunaTipo() + "PIS, LP.CSTIPI, LP.CSTSTICMS, LP.ALIQICMS, P.CODIGONCM, P.DACONTIPORECEITA, " + kProduto +
         Valores(kValoresPisCofins) + Valores(kValoresProduto) + Valores(kValorTotal) + Tabelas() +
         " order by L.CODIGOESTAB, REFERENPRODUTO, LPC.CODIGOPRODUTO, L.DATALCTOFIS, CHAVELCTOFIS, LPC.SEQ";
}

std::string TRptTotalTaxProductPisCofins::SQLSintetico() const {
  TStrings ordem;
  if (FModelo == PorProduto) ordem.push_back("LPC.CODIGOESTAB");  // which heads its products
  if (FOrdenar == PorCodigo) ordem.push_back(FUsarReferenciaProduto && FModelo != PorNCM ? "REFERENPRODUTO" : "LPC.CODIGOPRODUTO");
  if (FOrdenar == PorDescricao) ordem.push_back("P.DESCRPRODUTO");
  if (FOrdenar == PorClassificacao) ordem.push_back("P.CODIGONCM");
  // The numbers count the selected columns: 1 is the NCM, 2 to 4 are the three of kProduto, 5 is
  // the establishment. A column put in among them shifts the rest.
  return std::string("select P.CODIGONCM, ") + kProduto + ", LPC.CODIGOESTAB" + Valores(kValoresProduto, "sum") + Valores(kValoresPisCofins, "sum") +
         Tabelas() + " group by 1, 3, 2, 4, 5" + (ordem.empty() ? "" : " order by " + Join(ordem, ", "));
}

// A missing rate is rate 0. In a line per classification, too, a product that isn't registered stands for itself.
std::string TRptTotalTaxProductPisCofins::SQLAgrupamento() const {
  // Per classification the product columns are null for registered products, so that those of one
  // NCM can fall into one row.
  const std::string produto = FModelo == PorProduto
                                  ? kProduto
                                  : "iif(P.CODIGOEMPRESA is null, LPC.CODIGOPRODUTO, null) CODIGOPRODUTO, null REFERENPRODUTO, null DESCRPRODUTO";
  TStrings ordem = {"L.CODIGOESTAB"};
  // In the order of FNiveis, since ListarAgrupamento takes a group as ended at the first row with
  // another value.
  for (const TNivel& nivel : FNiveis) ordem.push_back(ColunaNivel(nivel));
  if (FOrdenar == PorDescricao && FModelo != PorNCM) ordem.push_back("P.DESCRPRODUTO");
  if (FOrdenar == PorClassificacao) ordem.push_back("P.CODIGONCM");
  if (FModelo == PorProduto) ordem.push_back("REFERENPRODUTO");
  // The NCM enters the order once: ahead of the reference when sorting by classification, behind
  // it otherwise.
  if (FOrdenar != PorClassificacao) ordem.push_back("P.CODIGONCM");
  ordem.push_back("CODIGOPRODUTO");
  return "select L.CODIGOESTAB, " + produto + ", P.CODIGONCM, P.DACONTIPORECEITA, " + ColunaTipo() + ", " + ColunaTipo() +
         "PIS, LPC.CDSITUATRIBUTPIS, LPC.CDSITUATRIBUTCOFINS, coalesce(LPC.ALIQPIS, 0) ALIQPIS, coalesce(LPC.ALIQCOFINS, 0) ALIQCOFINS,"
         " LPC.CODIGOCFOP" +
         Valores(kQuantidade, "sum") + Valores(kValoresPisCofins, "sum") + Tabelas() +
         (RepParamInteger("pDetalharProdutos", 1) == 1 ? "" : " and P.DACON = 1") + " group by 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13 order by " +
         Join(ordem, ", ");
}

// Postings with a nature of operation that serves another purpose than these are no movement of products.
void TRptTotalTaxProductPisCofins::CriarCursorLctoInvalido() {
  const std::string tabela = FEntradas ? "LCTOFISENT" : "LCTOFISSAI";
  // One such nature of operation rules out the whole posting, as only its key is kept. A null
  // FINALIDADE doesn't, because the test is then unknown.
  CurLctoInvalido = ExecutarSQL("select distinct L.CHAVE" + tabela + " CHAVELCTOFIS from " + tabela +
                                    "CFOP L join CFOP C on C.CODIGOEMPRESA = L.CODIGOEMPRESA and C.CODIGOESTAB = L.CODIGOESTAB and"
                                    " C.CODIGOCFOP = L.CODIGOCFOP where (not C.FINALIDADE in (0, 4)) and L.CODIGOEMPRESA = :CodigoEmpresa and"
                                    " L.DATALCTOFIS between :DataInicial and :DataFinal" +
                                    FilterInterval("L.CODIGOESTAB", RepParam("pCodigoEstab"), TInclusion::Codes),
                                {FCodigoEmpresa, FDataInicial, FDataFinal});
  // ProcurarLancamento finds postings by this key.
  CurLctoInvalido.SetIndexFieldNames("CHAVELCTOFIS");
}

void TRptTotalTaxProductPisCofins::CarregarDados() {
  Relatorio().ExibirProgresso("Carregando Dados Produto PIS/COFINS...");
  curLctoProduto = ExecutarSQL(FModelo == Detalhado ? SQLAnalitico()
                               : FNiveis.empty()    ? SQLSintetico()
                                                    : SQLAgrupamento(),
                               {FCodigoEmpresa, FDataInicial, FDataFinal});
}

}  // namespace RptTotalTaxProductPisCofins
