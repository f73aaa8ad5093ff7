/*
 * Runs the print for the inbound and then the outbound movement and holds two of the three
 * listings. ImprimirMovimentos sets FEntradas, loads curLctoProduto and hands over to the listing
 * that fits the loaded query. The listings read the current row through FLcto and its amounts
 * through LerValores, add them up and pass them to the report as named values before a section
 * prints. Lines and totals share many of those names, so each filling must come right before its
 * own section.
 */
#include "reports/shared/columns.h"
#include "reports/totals/RptTotalTaxProductPisCofins/RptTotalTaxProductPisCofins.h"
#include "reports/totals/productlines.h"

namespace RptTotalTaxProductPisCofins {

using enum TValorProduto;

constexpr int kLancamento = 12, kTotal = 15, kSintetico = 23, kProduto = 24;

// The amounts of the queries, and the report values that show them.
struct TColunaProduto {
  TValorProduto valor;
  // The name after the table prefix, as Valores gives it in the queries; the two must match for
  // FindField to find the column.
  const char* coluna;
  const char* nome;
};
constexpr TColunaProduto kValores[] = {{ValorContabil, "RECEITAPISCOFINS", "RReceita"},
                                       {BaseImposto, "BASECALCULOPISCOFINS", "RBaseCalculo"},
                                       {ValorPIS, "VALORPIS", "RValorPIS"},
                                       {ValorCOFINS, "VALORCOFINS", "RValorCOFINS"},
                                       {Frete, "VLRFRETE", "RFrete"},
                                       {Despesas, "VALORDESPESA", "RDespesas"},
                                       {Desconto, "VALORDESCONTO", "RDesconto"},
                                       {ValorIPI, "VALORIPI", "RValorIPI"},
                                       {ValorST, "VALORSUBTRIBUT", "RValorST"}};

// A query that doesn't give one of them leaves it at 0.
TTotaisPorProduto::TColunasValor TRptTotalTaxProductPisCofins::MapearValores() const {
  // The quantity and ValorTotal stay out of the table: PreencherValores prints the amounts of the
  // table as money, while the quantity has its own format and ValorTotal shows only in
  // PreencherTotal.
  TColunasValor colunas = {curLctoProduto.FindField("QUANTIDADE"), {{ValorTotal, curLctoProduto.FindField("VALORTOTAL")}}};
  for (const auto& [valor, coluna, nome] : kValores) colunas.Valores.emplace_back(valor, curLctoProduto.FindField(coluna));
  return colunas;
}

void TRptTotalTaxProductPisCofins::ImprimirMovimentos() {
  if (FModelo < Detalhado || FModelo > PorNCM) return;
  for (const int movimento : {1, 2}) {
    if (!ListaMovimento(movimento)) continue;
    // The queries choose their tables by this flag, so it must be set before CarregarDados.
    FEntradas = movimento == 1;
    // Lets the second movement head its first establishment even if the first movement ended with
    // the same one.
    FOldCodEstab.reset();
    RepParam("pDescrTipo", FEntradas ? " - Entrada" : " - Saída");
    if (!FEntradas && FQuebraPorMovimento) RepEndOfPage(true);
    CarregarDados();
    ImprimirTipoMovimento(FEntradas);
    // The same choice as in CarregarDados; each listing needs the columns of its own query.
    if (FModelo == Detalhado) ListarAnalitico();
    else if (FNiveis.empty()) ListarSintetico();
    else ListarAgrupamento();
  }
}

// Heads the products of another establishment; tells whether it did.
bool TRptTotalTaxProductPisCofins::ImprimirQuebraFilial() {
  // An empty FOldCodEstab differs from any code, so the first row gets a heading too.
  if (FModelo != PorProduto || !VariosEstabs() || FLcto.CODIGOESTAB.AsInteger() == FOldCodEstab) return false;
  FOldCodEstab = FLcto.CODIGOESTAB.AsInteger();
  ImprimirLinhaEmBranco();
  ImprimirFilial(FLcto.CODIGOESTAB);
  return true;
}

bool TRptTotalTaxProductPisCofins::ImprimirZerado(const TRecTotalProduto& v) const {
  // Freight, expenses, discount, IPI and ST don't count here: a line with nothing but a freight of
  // 5 is left out unless FValorZerado is set.
  return FValorZerado || v[ValorContabil] + v[BaseImposto] + v[ValorCOFINS] + v[ValorPIS] != Currency();
}

// --- The item lines of each product ---

void TRptTotalTaxProductPisCofins::ListarAnalitico() {
  CriarCursorLctoInvalido();
  Relatorio().ExibirProgresso("Listando Produtos PIS/COFINS..");
  const auto produto = [this] { return std::pair(FLcto.CODIGOESTAB.AsInteger(), FLcto.CODIGOPRODUTO.AsInteger()); };
  TRecTotalProduto movimento;
  // Skipping ahead first means that a product without a listed line gets neither heading nor
  // total.
  ProcurarLancamento();
  while (!curLctoProduto.Eof()) {
    const auto atual = produto();
    RepParam("RDescProduto", FLcto.CODIGOPRODUTO.AsString() + " - " + FLcto.DESCRPRODUTO.AsString());
    ImprimirComSeguinte(kProduto);
    TRecTotalProduto total;
    do {
      const TRecTotalProduto valores = LerValores(FValores);
      ImprimirLancamento(valores);
      total += valores;
      GerarTotalizacao(valores);
      curLctoProduto.Next();
      // The skip comes before the test below, so that the product is compared with that of the
      // next line that will be listed.
      ProcurarLancamento();
    } while (!curLctoProduto.Eof() && produto() == atual);
    PreencherTotal(total, "*** Total Produto");
    if (ImprimeTotal(total)) RepPrintSection(kTotal);
    ImprimirLinhaEmBranco();
    movimento += total;
  }
  PreencherTotal(movimento, FEntradas ? "Total de Entradas" : "Total de Saídas");
  if (ImprimeTotal(movimento))
    ImprimirEmNegrito(kTotal, {"etiDescricao2", "EtqTotReceita", "EtqTotBaseCalc", "EtqTotFrete", "EtqTotDespesas", "EtqTotDesconto",
                               "EtqTotPISValor", "EtqTotCOFINSValor", "EtqTotIPIValor", "EtqTotSTValor"});
  ImprimirLinhaEmBranco();
  // Prints and clears FTotalizacoes, so the next movement starts with none.
  ImprimirTotalizacoes();
}

// Moves on to the next line that is listed, if the present one isn't.
void TRptTotalTaxProductPisCofins::ProcurarLancamento() {
  while (!curLctoProduto.Eof() && (!ImprimirZerado(LerValores(FValores)) || CurLctoInvalido.FindKey({FLcto.CHAVELCTOFIS.Value()})))
    curLctoProduto.Next();
}

void TRptTotalTaxProductPisCofins::ImprimirLancamento(const TRecTotalProduto& valores) {
  MostrarValores(*this, {{"RNrLcto", FLcto.CHAVELCTOFIS.AsString()},
                         {"RDataLcto", FLcto.DATALCTOFIS.AsString()},
                         {"REspecie", FLcto.ESPECIENF.AsString()},
                         {"RSerie", TextoSerie(FLcto.SERIENF, FLcto.SUBSERIENF)},
                         {"RNumero", FLcto.NUMERONF.AsString()},
                         {"RPessoa", FLcto.CODIGOPESSOA.AsString()},
                         {"RCodigoProduto", FLcto.CODIGOPRODUTO.AsString()},
                         {"RReferencia", FLcto.REFERENPRODUTO.AsString()},
                         {"RNCM", FLcto.CODIGONCM.AsString()},
                         {"RCFOP", FormatarCFOP(FLcto.CODIGOCFOP.AsString())},
                         {"RCSTPIS", CodigoCST(FLcto.CDSITUATRIBUTPIS, 2)},
                         {"RCSTCofins", CodigoCST(FLcto.CDSITUATRIBUTCOFINS, 2)},
                         {"RCSTIPI", CodigoCST(FLcto.CSTIPI, 2)},
                         {"RCSTST", CodigoCST(FLcto.CSTSTICMS, 2)},
                         {"RTipoDebCredPIS", TipoPIS().AsString()},
                         {"RTipoDebCredCOFINS", Tipo().AsString()},
                         {"RAliqICMS", Dinheiro(FLcto.ALIQICMS.AsFloat())},
                         {"RAliqPIS", TextoAliquota(FLcto.ALIQPIS)},
                         {"RAliqCOFINS", TextoAliquota(FLcto.ALIQCOFINS)}});
  PreencherValores(valores);
  RepPrintSection(kLancamento);
}

void TRptTotalTaxProductPisCofins::PreencherValores(const TRecTotalProduto& valores) const {
  RepParam("RQuantidade", FormatFloat("#,##0.0000", valores.Quantidade));
  for (const auto& [valor, coluna, nome] : kValores) RepParam(nome, Dinheiro(valores[valor]));
}

void TRptTotalTaxProductPisCofins::PreencherTotal(const TRecTotalProduto& total, const std::string& descricao) const {
  PreencherValores(total);
  // Replaces the four decimals that PreencherValores has just set, so it must follow that call.
  RepParam("RQuantidade", FormatFloat(FMaskQtdeCasaDecimal, total.Quantidade));
  RepParam("RVlrImposto", Dinheiro(total[ValorImposto]));
  RepParam("RTotal", Dinheiro(total[ValorTotal]));
  PreencherDescricao(descricao);
}

// --- A line per product ---

void TRptTotalTaxProductPisCofins::ListarSintetico() {
  TRecTotalProduto total;
  for (; !curLctoProduto.Eof(); curLctoProduto.Next()) {
    const TRecTotalProduto valores = LerValores(FValores);
    // A row here is already a sum per product and has no posting key, so the zero test is the one
    // filter. A skipped row still moves the cursor on, as continue runs the Next of the loop.
    if (!ImprimirZerado(valores)) continue;
    // Comes after the zero test, so that an establishment with nothing to list gets no heading.
    ImprimirQuebraFilial();
    RepParam("RDescricao", FLcto.REFERENPRODUTO.AsString() + "   " + FLcto.CODIGONCM.AsString() + "   " + FLcto.DESCRPRODUTO.AsString() + " ");
    PreencherValores(valores);
    RepPrintSection(kSintetico);
    total += valores;
  }
  ImprimirLinhaEmBranco();
  // One total for the whole movement: the sum isn't restarted when another establishment is
  // headed.
  PreencherValores(total);
  RepParam("RVlrImposto", Dinheiro(total[ValorImposto]));
  PreencherDescricao("Total Produto");
  if (ImprimeTotal(total)) RepPrintSection(kSintetico);
  ImprimirLinhaEmBranco();
}

ReportClass<TRptTotalTaxProductPisCofins> FClassDll;

}  // namespace RptTotalTaxProductPisCofins
