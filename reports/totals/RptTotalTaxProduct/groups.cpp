/*
 * Prints products nested in groups in a single pass over the sorted item lines. MontarNiveis must
 * have chosen the levels and their sort columns before ListarAgrupamento sorts and walks the lines
 * by movement and establishment. For each group ImprimirNiveis prints the headings and ListarGrupo
 * the products, while TotalizarProduto is the step that moves the dataset on. Every break is found
 * by comparing the current line with the origin, the establishment and the level values kept in
 * members, so it relies on the sort order.
 */
#include "reports/shared/totalsprovider.h"
#include "reports/totals/RptTotalTaxProduct/RptTotalTaxProduct.h"
#include "reports/totals/productlines.h"

namespace RptTotalTaxProduct {

using enum TValorProduto;

constexpr std::size_t kMaximoNiveis = 7;

// An entry with decimals is shown as a rate, any other as a CST with its digits.
constexpr TAtributo kAtributos[] = {{PisCofins, "TABELASPED", "pAgruparSped"},
                                    {PisCofins, "CDSITUATRIBUTPIS", "pAgruparPisCst", 2},
                                    {PisCofins, "ALIQPIS", "pAgruparPisAliq", 0, 4},
                                    {PisCofins, "CDSITUATRIBUTCOFINS", "pAgruparCofinsCst", 2},
                                    {PisCofins, "ALIQCOFINS", "pAgruparCofinsAliq", 0, 4},
                                    {ISS, "CSTISS", "pAgruparIssCST"},
                                    {ISS, "ALIQISS", "pAgruparIssAliq", 0, 2},
                                    {IPI, "CSTIPI", "pAgruparIpiCST", 2},
                                    {IPI, "ALIQIPI", "pAgruparIpiAliq", 0, 2},
                                    {SubTribut, "CSTSTICMS", "pAgruparSubTribCST", 3},
                                    {ICMS, "CODIGOSITUACAOTRIBUT", "pAgruparIcmsCST"},
                                    {ICMS, "ALIQICMS", "pAgruparIcmsAliq", 0, 2}};

// The tax amount stands here once for each tax that has a single value, because each has its own
// report value. The mask selects the entries: ICMS alone fills the quantity, pAgruparImcsValor,
// pAgruparIsentas and pAgruparOutras.
constexpr TColunaProduto kSomas[] = {
    {ValorPIS, "pAgruparPisValor", PisCofins}, {ValorCOFINS, "pAgruparCofinsValor", PisCofins},  {kQuantidade, "pAgruparQuantidade", kComValor},
    {ValorImposto, "pAgruparIssValor", ISS},   {ValorImposto, "pAgruparIpiValor", IPI},          {ValorImposto, "pAgruparSubTributValor", SubTribut},
    {ValorImposto, "pAgruparImcsValor", ICMS}, {IsentasImposto, "pAgruparIsentas", kComIsentas}, {OutrasImposto, "pAgruparOutras", kComIsentas}};

// Further groupings only put the lines in order.
void TRptTotalTaxProduct::MontarNiveis() {
  FNiveis.clear();
  FOrdemNiveis.clear();
  for (const TChave& chave : kChaves) {
    if (!Agrupa(chave.opcao)) continue;
    // PIS and COFINS rates form one level but two sort columns; without the second, lines with the
    // same PIS rate and different COFINS rates could alternate and repeat their headings.
    FOrdemNiveis += std::string(chave.coluna) + (chave.criterio == TCriterio::AliqPisCofins ? ";ALIQCOFINS;" : ";");
    if (FNiveis.size() < kMaximoNiveis) FNiveis.push_back({&chave, cdsDetalhe.FindField(chave.coluna), {}});
  }
}

// Among the groups a missing rate is rate 0.
void TRptTotalTaxProduct::PreencherAliquotas() {
  // This has to happen before the sort. Otherwise empty and zero rates would form separate runs,
  // and one group would be headed twice.
  for (const std::string& coluna : StrToStrArray(FOrdemNiveis))
    if (coluna.starts_with("ALIQ")) ZerarNulos(cdsDetalhe, coluna);
}

// Products may share a reference, or have none.
std::string TRptTotalTaxProduct::OrdemAgrupamento() const {
  constexpr const char* kOrdens[] = {"CODIGOPRODUTO;", "DESCRPRODUTO;", "CODIGONCM;"};
  // The product code closes the order so that the lines of a product stay together where
  // references or descriptions are equal, as TotalizarProduto needs. By classification, the NCM
  // comes directly after the groups for the same reason. An order outside the range adds no
  // column, and the test keeps the index within the array: 2 picks "DESCRPRODUTO;".
  return "ORIGEM;CODIGOESTAB;" + FOrdemNiveis + (FModelo == PorNCM ? "CODIGONCM;" : "REFERENPRODUTO;") +
         (FOrdenar >= PorCodigo && FOrdenar <= PorClassificacao ? kOrdens[FOrdenar - 1] : "") + "CODIGOPRODUTO";
}

void TRptTotalTaxProduct::ListarAgrupamento() {
  // An earlier print from the same form can have shown another tax.
  for (const auto& soma : kSomas) RepParam(soma.nome, "");
  FAtributos.clear();
  for (const TAtributo& atributo : kAtributos) {
    // Every name is blanked, but only the attributes of chosen taxes are kept for reading, so
    // those of another tax stay empty.
    RepParam(atributo.nome, "");
    if (atributo.imposto & FImpostos) FAtributos.emplace_back(&atributo, cdsDetalhe[atributo.coluna]);
  }
  PreencherAliquotas();
  cdsDetalhe.SetIndexFieldNames(OrdemAgrupamento());
  cdsDetalhe.First();
  while (!cdsDetalhe.Eof()) {
    FOldOrigem = FDetalhe.ORIGEM.AsString();
    // Makes the first line of the movement open an establishment even when the previous movement
    // ended in the same one, as an empty value equals no code.
    FOldCodEstab.reset();
    ImprimirTipoMovimento(FOldOrigem == kEntradas);
    while (!cdsDetalhe.Eof() && FDetalhe.ORIGEM.AsString() == FOldOrigem) {
      if (FDetalhe.CODIGOESTAB.AsInteger() != FOldCodEstab) IniciarFilial();
      ImprimirNiveis();
      ListarGrupo();
    }
    // Printed at the end of each movement, before the page or the blank lines that separate it
    // from the next.
    ImprimirTotalizacoes();
    // Without this, the last movement would be followed by an empty page or blank lines.
    if (cdsDetalhe.Eof()) break;
    if (FQuebraPorMovimento) {
      RepEndOfPage(true);
    } else {
      ImprimirLinhaEmBranco();
      ImprimirLinhaEmBranco();
    }
  }
}

// An establishment begins with the headings of all its groups.
void TRptTotalTaxProduct::IniciarFilial() {
  FOldCodEstab = FDetalhe.CODIGOESTAB.AsInteger();
  // With no value kept, each level counts as changed, so ImprimirNiveis heads them all even if the
  // groups are those of the establishment before. It is done before the return below, since a
  // single establishment needs it too.
  for (TNivel& nivel : FNiveis) nivel.valor.reset();
  if (!VariosEstabs()) return;
  ImprimirLinhaEmBranco();
  ImprimirFilial(FDetalhe.CODIGOESTAB);
}

// --- Headings ---

std::string TRptTotalTaxProduct::ValorNivel(const TNivel& nivel) const {
  const std::string valor = nivel.coluna.AsString();
  // Both rates belong to the value, so a change of the COFINS rate alone also starts a group.
  return nivel.chave->criterio == TCriterio::AliqPisCofins ? valor + ";" + FDetalhe.ALIQCOFINS.AsString() : valor;
}

std::string TRptTotalTaxProduct::TextoNivel(const TNivel& nivel) {
  const std::string texto = TextoChave(*nivel.chave, ValorChave(*nivel.chave, nivel.coluna), FDetalhe.CODIGOESTAB.AsInteger());
  switch (nivel.chave->criterio) {
    case TCriterio::AliqPisCofins:
      return "Aliquota de " + TextoAliquota(FDetalhe.ALIQPIS) + " % Pis e " + TextoAliquota(FDetalhe.ALIQCOFINS) + " % de Cofins";
    case TCriterio::AliqICMS: return "Aliquota de " + TextoAliquota(FDetalhe.ALIQICMS) + " % de Icms";
    case TCriterio::Servico: return texto.empty() ? "" : "Código de Serviço: " + texto;
    default: return texto;
  }
}

// Heads the groups that begin: from the outermost one that changes, all inside it.
void TRptTotalTaxProduct::ImprimirNiveis() {
  TStrings titulos;
  for (std::size_t i = 0; i < FNiveis.size(); ++i) {
    TNivel& nivel = FNiveis[i];
    // Once one level has a title, all deeper ones get theirs too. From CFOP 5102 with rate 18 to
    // CFOP 5405 with rate 18, the rate is headed again although it is equal, because it now
    // belongs to another CFOP.
    if (titulos.empty() && ValorNivel(nivel) == nivel.valor) continue;
    nivel.valor = ValorNivel(nivel);
    // Each level is set in by three more spaces: 3 for the first, 6 for the second.
    titulos.push_back(StringOfChar(" ", 3 * static_cast<int>(i + 1)) + TextoNivel(nivel));
  }
  ImprimirTitulosGrupo(titulos);
}

// --- The products of a group ---

bool TRptTotalTaxProduct::MudouGrupo() const {
  // The end of the data is tested first, so that no field is compared after the last line.
  return cdsDetalhe.Eof() || FDetalhe.ORIGEM.AsString() != FOldOrigem || FDetalhe.CODIGOESTAB.AsInteger() != FOldCodEstab ||
         std::any_of(FNiveis.begin(), FNiveis.end(), [this](const TNivel& nivel) { return ValorNivel(nivel) != nivel.valor; });
}

void TRptTotalTaxProduct::ListarGrupo() {
  TRecTotalProduto grupo;
  int produtos = 0;
  // The body runs before the test, so the caller must stand on a line of the group.
  do {
    // The text must be taken before the sum, which leaves the dataset on the first line of the
    // next product.
    const std::string texto = ProdutoAgrupamento();
    const TRecTotalProduto produto = TotalizarProduto();
    PreencherAgrupamento(texto, produto);
    RepPrintSection(kLinhaGrupo);
    grupo += produto;
    ++produtos;
  } while (!MudouGrupo());
  // With one product the total would only repeat its line.
  if (produtos > 1) ImprimirTotalizacaoAgrupamento(grupo);
}

std::string TRptTotalTaxProduct::ProdutoAgrupamento() const {
  const std::string ncm = FDetalhe.CODIGONCM.AsString();
  return FModelo == PorNCM ? ncm : FDetalhe.REFERENPRODUTO.AsString() + "  " + ncm + "  " + FDetalhe.DESCRPRODUTO.AsString();
}

// Sums the item lines of the product, or of the classification, and moves behind them.
TRecTotalProduto TRptTotalTaxProduct::TotalizarProduto() {
  // By classification, products with the same NCM are summed into one line.
  const TField chave = FModelo == PorNCM ? FDetalhe.CODIGONCM : FDetalhe.CODIGOPRODUTO;
  const std::string produto = chave.AsString();
  // Without this, a product whose lines have no CST would show that of the product before it.
  LimparAtributos();
  TRecTotalProduto soma;
  do {
    const TRecTotalProduto valores = LerValores(FValoresDetalhe);
    soma += valores;
    LerAtributos();
    // The totalizations take each item line and not the product's sum, since the lines of one
    // product can differ in what is totalized.
    GerarTotalizacao(valores);
    cdsDetalhe.Next();
  } while (!MudouGrupo() && chave.AsString() == produto);
  return soma;
}

void TRptTotalTaxProduct::LimparAtributos() const {
  RepParam("pAgruparCFOP", "");
  for (const auto& [atributo, coluna] : FAtributos) RepParam(atributo->nome, "");
}

// Each line replaces what the one before it said. Only with ISS, IPI and substitution tax, one without a CST leaves it.
void TRptTotalTaxProduct::LerAtributos() const {
  // Grouped by CST alone, the CFOP stays as LimparAtributos left it, which is empty.
  if (!FSoPorCST) RepParam("pAgruparCFOP", FormatarCFOP(FDetalhe.CODIGOCFOP.AsString()));
  for (const auto& [atributo, coluna] : FAtributos) {
    if (atributo->decimais > 0) RepParam(atributo->nome, FormatFloat(atributo->decimais == 4 ? "#,##0.0000" : "#,##0.00", coluna.AsFloat()));
    else if ((atributo->imposto & (ICMS | PisCofins)) || !coluna.AsString().empty()) RepParam(atributo->nome, CodigoCST(coluna, atributo->digitos));
  }
}

void TRptTotalTaxProduct::PreencherAgrupamento(const std::string& texto, const TRecTotalProduto& valores) const {
  // Sets the product one step deeper than the innermost heading: with two levels that heading has
  // 6 spaces and the product 9.
  RepParam("pAgruparProduto", StringOfChar(" ", static_cast<int>(FNiveis.size()) * 3 + 3) + texto);
  // The receipt is the book value as soon as PIS/COFINS is among the chosen taxes, and the total
  // value otherwise.
  RepParam("pAgruparReceita", Dinheiro(valores[FImpostos & PisCofins ? ValorContabil : ValorTotal]));
  RepParam("pAgruparBase", Dinheiro(valores[BaseImposto]));
  for (const TColunaProduto& coluna : kSomas)
    if (coluna.impostos & FImpostos) RepParam(coluna.nome, coluna.Texto(valores));
}

void TRptTotalTaxProduct::ImprimirTotalizacaoAgrupamento(const TRecTotalProduto& grupo) const {
  TStrings etiquetas = {"pAgruparProduto", "pAgruparCFOP"};
  for (const auto& [atributo, coluna] : FAtributos) etiquetas.push_back(atributo->nome);
  for (const auto& [valor, nome, impostos] : kSomas)
    if (impostos & FImpostos) etiquetas.push_back(nome);
  // The CFOP and the tax attributes still hold those of the last product, which don't describe the
  // group. They are blanked before the same section is printed in bold with the sums.
  LimparAtributos();
  PreencherAgrupamento("*** Totalização", grupo);
  ImprimirEmNegrito(kLinhaGrupo, etiquetas);
}

}  // namespace RptTotalTaxProduct
