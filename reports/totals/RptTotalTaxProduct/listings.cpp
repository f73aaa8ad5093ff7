/*
 * Runs the provider and prints its rows, either as a line per product or classification, or as the
 * item lines of each product followed by its total. ImprimirMovimentos fetches the data and maps
 * the columns, then leaves the walk to ListarTotais or, when there are levels to group by, to
 * ListarAgrupamento. ListarTotais takes one movement at a time, and the lines it prints through
 * ListarAnalitico or ListarSintetico add to FTotalPeriodo. FControle tells whether the movement
 * has printed anything, and so whether it gets a total.
 */
#include "reports/totals/RptTotalTaxProduct/RptTotalTaxProduct.h"
#include "reports/totals/productlines.h"

namespace RptTotalTaxProduct {

using enum TValorProduto;

// Section numbers of the layout, as RepPrintSection takes them.
constexpr int kTotal = 11, kLancamento = 12, kTotalPaisagem = 15;
constexpr int kLancamentoNovo = 14, kFimLancamentoNovo = 13;  // an item line in the newer layout

// What item lines and totals show, beside the quantity.
constexpr std::pair<TValorProduto, const char*> kValores[] = {
    {BaseImposto, "RBaseCalculo"}, {ValorImposto, "RVlrImposto"}, {IsentasImposto, "RIsentas"},  {OutrasImposto, "ROutras"},
    {ValorContabil, "RReceita"},   {ValorPIS, "RValorPIS"},       {ValorCOFINS, "RValorCOFINS"}, {ValorTotal, "RTotal"}};

void TRptTotalTaxProduct::ImprimirMovimentos() {
  FDP.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  cdsDetalhe.SetIndexFieldNames("");  // the last order would sort the new lines before they are complete
  FDP.Executar();
  // Without totals rows there is nothing to map or walk, so no progress text, heading or total
  // appears.
  if (cdsTotal.IsEmpty()) return;
  // The columns are mapped again on each run, because the taxes asked for decide which ones are
  // read. Those of cdsDetalhe are mapped only when item lines were requested.
  FValoresTotal = MapearValores(cdsTotal);
  if (LeItens()) FValoresDetalhe = MapearValores(cdsDetalhe);
  Relatorio().ExibirProgresso("Gerando Produtos: " + FormatFloat("#,##0", (FNiveis.empty() ? cdsTotal : cdsDetalhe).RecordCount()));
  if (FNiveis.empty()) ListarTotais();
  else ListarAgrupamento();
}

std::string TRptTotalTaxProduct::OrdenarCampos() const {
  // A line by NCM stands for a classification and not for a product, so the references play no
  // part in its order.
  const bool por_referencia = FUsarReferenciaProduto && FModelo != PorNCM;
  // Each named order starts with ORIGEM and CODIGOESTAB, because ListarTotais ends a movement, and
  // ImprimirQuebraFilial starts a new heading, as soon as the value changes. In another order the
  // same movement could be headed and totalled twice.
  switch (FOrdenar) {
    case PorCodigo: return std::string("ORIGEM;CODIGOESTAB;") + (por_referencia ? "REFERENPRODUTO" : "CODIGOPRODUTO");
    case PorDescricao: return "ORIGEM;CODIGOESTAB;DESCRPRODUTO";
    case PorClassificacao: return "ORIGEM;CODIGOESTAB;CODIGONCM";
    default: return "";
  }
}

// --- The walk over the totals rows ---

void TRptTotalTaxProduct::ListarTotais() {
  cdsTotal.SetIndexFieldNames(OrdenarCampos());
  // The first three fields have to match the values that ListarAnalitico gives to SetRange, in the
  // same order. The other two sort the item lines of a product by date and then by posting.
  if (FModelo == Detalhado) cdsDetalhe.SetIndexFieldNames("ORIGEM;CODIGOPRODUTO;CODIGOESTAB;DATALCTOFIS;CHAVELCTOFIS");
  cdsTotal.First();
  while (!cdsTotal.Eof()) {
    IniciarMovimento();
    // The inner loop moves the cursor and the outer one doesn't, so it stops on the first row of
    // the next movement, which IniciarMovimento then reads.
    for (; !cdsTotal.Eof() && FTotal.ORIGEM.AsString() == FOldOrigem; cdsTotal.Next()) {
      const TRecTotalProduto valores = LerValores(FValoresTotal);
      if (!TemValorProduto(valores)) continue;
      if (FModelo == Detalhado) ListarAnalitico(valores);
      else ListarSintetico(valores);
    }
    // A movement whose rows were all passed over gets no total. ListarAnalitico sets FControle
    // whenever it has added to the totalizations, so on this path none are left over for the next
    // movement.
    if (FControle) ImprimirTotalMovimento();
    if (cdsTotal.Eof()) break;
    if (FQuebraPorMovimento) RepEndOfPage(true);
    else ImprimirLinhaEmBranco();
  }
}

void TRptTotalTaxProduct::IniciarMovimento() {
  FOldOrigem = FTotal.ORIGEM.AsString();
  // Forgotten so that the first row of a movement is headed again, even when it has the same
  // establishment and product as the last row of the movement before.
  FOldCodEstab.reset();
  FOldCodProduto.reset();
  FControle = false;
  FTotalPeriodo = {};
  RepParam("pDescrTipo", "");
  if (FModelo == Detalhado) RepObjCaption("etiPessoa", "Pessoa");
  ImprimirTipoMovimento(FOldOrigem == kEntradas);
  ImprimirLinhaEmBranco();
}

void TRptTotalTaxProduct::ImprimirQuebraFilial() {
  // After a reset there is no old code to equal, so the first row of a movement counts as a
  // change.
  if (!VariosEstabs() || FTotal.CODIGOESTAB.AsInteger() == FOldCodEstab) return;
  FOldCodEstab = FTotal.CODIGOESTAB.AsInteger();
  // The same product may follow in the next establishment, and has to be headed there again.
  FOldCodProduto.reset();
  // The detailed model only sets the establishments apart with a blank line.
  if (FModelo == Detalhado) return ImprimirLinhaEmBranco();
  if (FControle) ImprimirLinhaEmBranco();
  ImprimirFilial(FTotal.CODIGOESTAB);
}

void TRptTotalTaxProduct::ImprimirTotalMovimento() {
  if (FModelo != Detalhado) ImprimirLinhaEmBranco();
  // With a page break between movements the total leaves the name out: "Total do Período de ..."
  // instead of "Total de Entradas do Período de ...".
  const std::string movimento = FQuebraPorMovimento ? "" : FOldOrigem == kEntradas ? " de Entradas" : " de Saídas";
  ImprimirLinhaTotal(FTotalPeriodo, "Total" + movimento + " do Período de " + TextoDatas(FDataInicial, FDataFinal));
  ImprimirTotalizacoes();
}

// --- What has values ---

bool TRptTotalTaxProduct::TemValorProduto(const TRecTotalProduto& v) const {
  return ((FImpostos & kComValor) && v[BaseImposto] + v[ValorImposto] + v[IsentasImposto] + v[OutrasImposto] >= Currency()) ||
         ((FImpostos & PisCofins) && v[ValorPIS] + v[ValorCOFINS] >= Currency());
}

bool TRptTotalTaxProduct::TemValorLancamento(const TRecTotalProduto& v) const {
  // ValorTotal is part of this sum, so an item line with a total but without base or tax still
  // prints.
  return ((FImpostos & kComValor) && v[BaseImposto] + v[ValorImposto] + v[IsentasImposto] + v[OutrasImposto] + v[ValorTotal] > Currency()) ||
         ((FImpostos & PisCofins) && TemValorPisCofins(v));
}

bool TRptTotalTaxProduct::TemValorPisCofins(const TRecTotalProduto& v) const {
  // FValor lets lines without amounts through, whatever the sum is.
  return FValor || v[ValorContabil] + v[BaseImposto] + v[ValorCOFINS] + v[ValorPIS] != Currency();
}

// --- The item lines of each product ---

std::string Referencia(const TField& referencia) { return Copy(referencia.AsString(), 1, 15); }

void TRptTotalTaxProduct::ListarAnalitico(const TRecTotalProduto& total) {
  // Narrows cdsDetalhe to the item lines of the current totals row, so Eof below means the end of
  // this product in this establishment. It relies on the index that ListarTotais has set.
  cdsDetalhe.SetRange({FTotal.ORIGEM.Value(), FTotal.CODIGOPRODUTO.Value(), FTotal.CODIGOESTAB.Value()});
  // Passes over the leading lines without PIS/COFINS amounts. If that reaches the end, the product
  // gets neither heading nor total.
  if (FImpostos & PisCofins)
    while (!cdsDetalhe.Eof() && !TemValorPisCofins(LerValores(FValoresDetalhe))) cdsDetalhe.Next();
  if (cdsDetalhe.Eof()) return;
  ImprimirQuebraFilial();
  for (; !cdsDetalhe.Eof(); cdsDetalhe.Next()) {
    const TRecTotalProduto valores = LerValores(FValoresDetalhe);
    // Comes before the test below, so a line that isn't printed still counts in the totalizations,
    // though not in FTotalPeriodo.
    GerarTotalizacao(valores);
    if (!TemValorLancamento(valores)) continue;
    ImprimirProduto();
    ImprimirLancamento(valores);
    SomarEmCentavos(FTotalPeriodo, valores);
  }
  // No line above it names the product in landscape.
  const std::string produto = FPaisagem ? " " + FTotal.CODIGOPRODUTO.AsString() + " - " + FTotal.DESCRPRODUTO.AsString() : "";
  // The amounts are those of the totals row, not a sum of the item lines printed above.
  ImprimirLinhaTotal(total, "*** Total Produto" + produto);
  if (FImprimeNovo) RepParams({"RReferencia", "RCodigoProduto", "RNCM", "RDescricaoProduto"});  // they share the section of other titles
  ImprimirLinhaEmBranco();
  FControle = true;
}

// Heads the first item line of a product.
void TRptTotalTaxProduct::ImprimirProduto() {
  const int codigo = FTotal.CODIGOPRODUTO.AsInteger();
  // Called for each printed item line, but goes on only when the product changes.
  if (codigo == FOldCodProduto) return;
  FOldCodProduto = codigo;
  if (FPaisagem) return;
  if (FImprimeNovo) {
    RepParam("RReferencia", Referencia(FTotal.REFERENPRODUTO));
    RepParam("RCodigoProduto", FTotal.CODIGOPRODUTO.AsString());
    RepParam("RNCM", StringReplace(FTotal.CODIGONCM.AsString(), ".", ""));
    RepParam("RDescricaoProduto", FTotal.DESCRPRODUTO.AsString());
  } else {
    RepParam("RQuebra", ComCodigoDacon(TextoProduto()));
  }
  ImprimirComSeguinte(kQuebra);
}

void TRptTotalTaxProduct::ImprimirLancamento(const TRecTotalProduto& valores) {
  constexpr std::pair<const char*, TField TMapDetalhe::*> kTextos[] = {{"RNrLcto", &TMapDetalhe::CHAVELCTOFIS},
                                                                       {"RDataLcto", &TMapDetalhe::DATALCTOFIS},
                                                                       {"REspecie", &TMapDetalhe::ESPECIENF},
                                                                       {"RNumero", &TMapDetalhe::NUMERONF},
                                                                       {"RPessoa", &TMapDetalhe::CODIGOPESSOA}};
  for (const auto& [nome, coluna] : kTextos) RepParam(nome, (FDetalhe.*coluna).AsString());
  RepParam("RSerie", TextoSerie(FDetalhe.SERIENF, FDetalhe.SUBSERIENF));
  if (FImprimeNovo) {
    RepParam("RSPED", FDetalhe.TABELASPED.AsString());
    RepParam("RCSTPIS", CodigoCST(FDetalhe.CDSITUATRIBUTPIS, 2));
    RepParam("RCSTCofins", CodigoCST(FDetalhe.CDSITUATRIBUTCOFINS, 2));
  }
  if (FImprimeNovo || FICMSProdPaissagem) RepParam("RCFOP", FormatarCFOP(FDetalhe.CODIGOCFOP.AsString()));
  if (FICMSProdPaissagem) {
    RepParam("RCSTICMS", CodigoCST(FDetalhe.CODIGOSITUACAOTRIBUT, 3));
    RepParam("RAliqICMS", Dinheiro(FDetalhe.ALIQICMS.AsFloat()));
  }
  // The rates come from the item line itself, while the amounts arrive already read in valores.
  if (FImpostos & PisCofins) {
    RepParam("RAliqPIS", TextoAliquota(FDetalhe.ALIQPIS));
    RepParam("RAliqCOFINS", TextoAliquota(FDetalhe.ALIQCOFINS));
  }
  PreencherValores(valores);
  // The newer layout in portrait splits an item line over two sections, 14 and then 13. The other
  // layouts need one section, 12.
  if (!FImprimeNovo || FPaisagem) return RepPrintSection(kLancamento);
  ImprimirComSeguinte(kLancamentoNovo);
  RepPrintSection(kFimLancamentoNovo);
}

// --- A line per product or classification ---

void TRptTotalTaxProduct::ListarSintetico(TRecTotalProduto total) {
  ImprimirQuebraFilial();
  // Changes the method's own copy, which is why total comes by value. The rounded COFINS is then
  // the one that is tested, printed and added to the period.
  total[ValorCOFINS] = Currency(RoundValor(total[ValorCOFINS].AsFloat()));
  if ((FImpostos & PisCofins) && !TemValorPisCofins(total)) return;
  ImprimirLinhaTotal(total, ComCodigoDacon(FModelo == PorNCM ? FTotal.CODIGONCM.AsString() : TextoProduto()));
  SomarEmCentavos(FTotalPeriodo, total);
  FControle = true;
}

// The company knows its products by their references, or by their codes.
std::string TRptTotalTaxProduct::TextoProduto() const {
  return (FUsarReferenciaProduto ? Referencia(FTotal.REFERENPRODUTO) : FTotal.CODIGOPRODUTO.AsString()) + "  " + FTotal.CODIGONCM.AsString() + "  " +
         FTotal.DESCRPRODUTO.AsString();
}

std::string TRptTotalTaxProduct::ComCodigoDacon(const std::string& texto) const {
  // The code follows the text in brackets, as in "text (123)", but only when PIS/COFINS is listed
  // and a line stands for a product.
  const std::string codigo = (FImpostos & PisCofins) && FModelo != PorNCM ? FTotal.DACONCODIGOESPEC.AsString() : "";
  return codigo.empty() ? texto : texto + " (" + codigo + ")";
}

// --- Lines ---

void TRptTotalTaxProduct::PreencherValores(const TRecTotalProduto& valores) const {
  RepParam("RQuantidade", FormatFloat(FMaskQtdeCasaDecimal, valores.Quantidade));
  for (const auto& [valor, nome] : kValores) RepParam(nome, Dinheiro(valores[valor]));
}

void TRptTotalTaxProduct::ImprimirLinhaTotal(const TRecTotalProduto& valores, const std::string& descricao) {
  PreencherValores(valores);
  PreencherDescricao(descricao);
  // The parameters are filled before this test, so they change even when the line isn't printed.
  if (ImprimeTotal(valores)) RepPrintSection(FPaisagem ? kTotalPaisagem : kTotal);
}

ReportClass<TRptTotalTaxProduct> FClassDll;

}  // namespace RptTotalTaxProduct
