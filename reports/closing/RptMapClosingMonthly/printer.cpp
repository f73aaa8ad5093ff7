/*
 * Holds back the titles of a table until a line needs them. Starting a block, part or table
 * records what is due and prints none of it yet; ImprimirValores and ImprimirColunas, through
 * which the other printers of lines go, first call ImprimirTitulos and only then fill the places
 * R1 to R8. Titles and lines share these report values, so the order in which they are emptied,
 * lent and given back matters. When a page opens, RepetirTitulos shows the titles again, unless
 * they are pending or still wait for their first line.
 */
#include "reports/closing/RptMapClosingMonthly/printer.h"

namespace RptMapClosingMonthly {

constexpr int kLinha = 9, kSubtitulo = 10;
constexpr std::size_t kLugares = 8;  // R1 to R8; one kind of line has a ninth, which it always fills

TValoresDemonstrativo& TValoresDemonstrativo::operator+=(const TValoresDemonstrativo& outros) {
  Valor1 += outros.Valor1;
  Valor2 += outros.Valor2;
  Valor3 += outros.Valor3;
  Valor4 += outros.Valor4;
  Valor5 += outros.Valor5;
  return *this;
}

// --- Titles ---

void TImpressora::IniciarBloco(std::string_view subtitulo, TTitulos titulos) {
  // With this false, the first titles get no blank line above them, and FinalizarBloco draws no
  // solid line if no titles have printed. FFechado may keep its old value, since it is read only
  // together with this flag.
  FCabecalhoImpresso = false;
  IniciarParte(subtitulo);
  IniciarTabela(std::move(titulos));
}

void TImpressora::IniciarParte(std::string_view subtitulo) {
  FSubtitulo = subtitulo;
  FSubtituloPendente = true;
}

void TImpressora::IniciarTabela(TTitulos titulos) {
  // A heading that ends a table stays there.
  if (!Relatorio().AindaEspera(FEsperaSubtitulo) && !Relatorio().AindaEspera(FEsperaColunas)) Relatorio().ImprimirPendentes();
  // Titles still pending from the table before are replaced here, which is how a table without
  // lines disappears.
  FTitulos = std::move(titulos);
  FTitulosPendentes = true;
}

void TImpressora::DispensarTitulos() {
  // Titles that have printed already are kept, because RepetirTitulos needs them for later pages.
  // Section 0 makes ImprimirTitulosColunas return at once.
  if (std::exchange(FTitulosPendentes, false)) FTitulos = {.Secao = 0};
}

void TImpressora::IniciarLista(std::string_view texto) { IniciarTabela({.Legendas = {{"RTexto", std::string(texto)}}}); }

void TImpressora::ImprimirTitulos(int secao_da_linha, int linhas) {
  if (!FTitulosPendentes) return;
  PreencherLinha({});
  AbrirEspaco({secao_da_linha, linhas});
  // Asked after AbrirEspaco, since a page end that is pending by then makes the subtitle due
  // again.
  const bool com_subtitulo = ImprimeSubtitulo();
  if (FCabecalhoImpresso && !FFechado) ImprimirLinhaEmBranco();
  if (com_subtitulo) ImprimirSubtitulo();
  if (!FTitulos.Linha.empty()) ImprimirLinhaTitulos(kLinhaValor, {FTitulos.Linha});
  ImprimirTitulosColunas();
  FCabecalhoImpresso = true;
  FFechado = false;
  // Cleared last: if a page opens while these titles print, RepetirTitulos still finds them
  // pending and doesn't show them twice.
  FTitulosPendentes = false;
}

// Above the first table of a part or of a page.
bool TImpressora::ImprimeSubtitulo() const {
  return !FSubtitulo.empty() && (FSubtituloPendente || !FCabecalhoImpresso || Relatorio().FimPaginaPendente());
}

// The titles would take their first lines to the next page anyway, but leave the blank line above them behind.
void TImpressora::AbrirEspaco(TVezes linhas) const {
  const auto vezes = [](int secao, bool imprime) { return TVezes{secao, imprime ? 1 : 0}; };
  FDll.QuebrarSeNaoCouber({{FTitulos.Medida}});
  // Adds up what is about to print; a count of 0 takes a section out of the sum. The subtitle's
  // section stands first for the blank line and then for the subtitle itself. A second table of an
  // open block, with section 12 and lines of section 13, asks for 10, 12 and 13 once each.
  FDll.QuebrarSeNaoCouber({vezes(kSubtitulo, FCabecalhoImpresso && !FFechado), vezes(kSubtitulo, ImprimeSubtitulo()),
                           vezes(kLinhaValor, !FTitulos.Linha.empty()), vezes(FTitulos.Secao, FTitulos.Secao != 0),
                           linhas.secao != 0 ? linhas : TVezes{kSubtitulo, 0}});
}

void TImpressora::RepetirTitulos() {
  ImprimirLinha(false);
  if (FTitulosPendentes) return;  // they open this page, and print next
  if (!Relatorio().AindaEspera(FEsperaSubtitulo)) ImprimirSubtitulo();
  if (!Relatorio().AindaEspera(FEsperaColunas)) ImprimirTitulosColunas();
}

void TImpressora::ImprimirSubtitulo() {
  FSubtituloPendente = false;
  if (FSubtitulo.empty()) return;
  RepParam("RSubTitulo", FSubtitulo);
  FEsperaSubtitulo = FDll.ImprimirComSeguinte(kSubtitulo);
}

// One kind of column titles shows the subtitle's report value among its captions.
void TImpressora::ImprimirTitulosColunas() {
  if (FTitulos.Secao == 0) return;
  // The captions of the table before go back first; otherwise the next line would save those as if
  // they were the layout's own, and the layout's would be lost.
  DevolverLegendas();
  for (const auto& legenda : FTitulos.Legendas) FLegendasDoLayout.emplace_back(legenda.first, FDll.RepParam(legenda.first));
  MostrarValores(FDll, FTitulos.Legendas);
  FEsperaColunas = FTitulos.Valores.empty() ? FDll.ImprimirComSeguinte(FTitulos.Secao) : ImprimirLinhaTitulos(FTitulos.Secao, FTitulos.Valores);
}

void TImpressora::DevolverLegendas() {
  MostrarValores(FDll, FLegendasDoLayout);
  FLegendasDoLayout.clear();
}

// On top of a page the places already hold the line that follows, and get it back.
int TImpressora::ImprimirLinhaTitulos(int secao, const TStrings& titulos) const {
  TStrings linha;
  for (std::size_t i = 1; i <= kLugares; ++i) linha.push_back(FDll.RepParam("R" + std::to_string(i)));
  PreencherLinha(titulos);
  const int espera = FDll.ImprimirComSeguinte(secao);
  PreencherLinha(linha);
  return espera;
}

void TImpressora::FinalizarBloco() {
  if (!FCabecalhoImpresso) return;
  Relatorio().ImprimirPendentes();  // titles that no line has followed
  ImprimirLinha(false);
  FFechado = true;
}

// --- Lines ---

void TImpressora::ImprimirLinha(bool tracejada) {
  Relatorio().LabelByName("etiLinha").SetVisible(!tracejada);
  Relatorio().LabelByName("etiTracejado").SetVisible(tracejada);
  FDll.ImprimirSeCouber(kLinha);
}

// The blank line is a subtitle without text.
void TImpressora::ImprimirLinhaEmBranco() { FDll.ImprimirEmBranco(kSubtitulo, {"RSubTitulo"}); }

void TImpressora::ImprimirLinhaEmBranco(int secao) {
  PreencherLinha({});
  FDll.ImprimirSeCouber(secao);
}

// Report values last from one line to the next, so what a shorter line doesn't fill must be
// emptied. Two values set R1 and R2 and clear R3 to R8; nine values reach R9 as well, which a
// shorter line leaves as it is.
void TImpressora::PreencherLinha(const TStrings& valores) const {
  for (std::size_t i = 0; i < std::max(valores.size(), kLugares); ++i) {
    const std::string nome = "R" + std::to_string(i + 1);
    if (i < valores.size()) RepParam(nome, valores[i]);
    else if (!FDll.RepParam(nome).empty()) RepParam(nome, "");
  }
}

void TImpressora::ImprimirValores(int secao, const TStrings& valores, bool com_seguinte) {
  // The titles go before the values, because ImprimirTitulos empties the places and would wipe a
  // line already filled in. A line that stays with the next asks for room for two.
  ImprimirTitulos(secao, com_seguinte ? 2 : 1);
  PreencherLinha(valores);
  ImprimirSecao(secao, com_seguinte);
}

void TImpressora::ImprimirColunas(int secao, const TValores& valores, bool com_seguinte) {
  ImprimirTitulos(secao, com_seguinte ? 2 : 1);
  PreencherLinha({});
  MostrarValores(FDll, valores);
  ImprimirSecao(secao, com_seguinte);
}

void TImpressora::ImprimirSecao(int secao, bool com_seguinte) const {
  if (com_seguinte) FDll.ImprimirComSeguinte(secao);
  else FDll.RepPrintSection(secao);
}

void TImpressora::ImprimirTabela(int secao, TnClientDataSet& linhas, std::span<const TColuna> colunas) {
  // An empty result prints nothing, not even the titles, which come with the first line.
  for (linhas.First(); !linhas.Eof(); linhas.Next()) ImprimirColunas(secao, ValoresDaLinha(linhas, colunas));
}

void TImpressora::ImprimirLinhaValor(std::string_view texto, double valor, bool monetario) {
  const std::string numero = monetario ? (valor != 0 ? Dinheiro(valor) : "") : (valor > 0 ? FloatToStr(valor) : "");
  ImprimirValores(kLinhaValor, {std::string(texto), numero});
}

void TImpressora::ImprimirLinhaValores(std::string_view texto, int secao, const TValoresDemonstrativo& valores) {
  ImprimirValores(secao, {std::string(texto), Dinheiro(valores.Valor1), Dinheiro(valores.Valor2), Dinheiro(valores.Valor3), Dinheiro(valores.Valor4),
                          Dinheiro(valores.Valor5)});
}

void TImpressora::ImprimirSomas(std::string_view texto, int secao, const TSomaColunas& somas) {
  TValores valores = somas.Valores();
  valores.emplace_back("R1", texto);
  ImprimirColunas(secao, valores);
}

}  // namespace RptMapClosingMonthly
