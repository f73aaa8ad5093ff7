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
  FCabecalhoImpresso = false;
  IniciarParte(subtitulo);
  IniciarTabela(std::move(titulos));
}

void TImpressora::IniciarParte(std::string_view subtitulo) {
  FSubtitulo = subtitulo;
  FSubtituloPendente = true;
}

void TImpressora::IniciarTabela(TTitulos titulos) {
  FTitulos = std::move(titulos);
  FTitulosPendentes = true;
}

void TImpressora::IniciarLista(std::string_view texto) { IniciarTabela({.Legendas = {{"RTexto", std::string(texto)}}}); }

void TImpressora::ImprimirTitulos(int secao_da_linha) {
  if (!FTitulosPendentes) return;
  PreencherLinha({});
  if (!CabemTitulos(secao_da_linha)) Relatorio().RepEndOfPage(true);
  const bool com_subtitulo = ImprimeSubtitulo();
  if (FCabecalhoImpresso && !FFechado) ImprimirLinhaEmBranco();
  if (com_subtitulo) ImprimirSubtitulo();
  if (!FTitulos.Linha.empty()) ImprimirLinhaTitulos(kLinhaValor, {FTitulos.Linha});
  ImprimirTitulosColunas();
  FCabecalhoImpresso = true;
  FFechado = false;
  FTitulosPendentes = false;
}

// Above the first table of a part or of a page.
bool TImpressora::ImprimeSubtitulo() const {
  return !FSubtitulo.empty() && (FSubtituloPendente || !FCabecalhoImpresso || Relatorio().FimPaginaPendente());
}

bool TImpressora::CabemTitulos(int secao_da_linha) const {
  const auto vezes = [](int secao, bool imprime) { return TVezes{secao, imprime ? 1 : 0}; };
  return Relatorio().CanPrintSection(FTitulos.Medida) &&
         Relatorio().CanPrintSection({vezes(kSubtitulo, FCabecalhoImpresso && !FFechado), vezes(kSubtitulo, ImprimeSubtitulo()),
                                      vezes(kLinhaValor, !FTitulos.Linha.empty()), vezes(FTitulos.Secao, FTitulos.Secao != 0),
                                      vezes(secao_da_linha, secao_da_linha != 0)});
}

void TImpressora::RepetirTitulos() {
  ImprimirLinha(false);
  if (FTitulosPendentes) return;  // they open this page, and print next
  ImprimirSubtitulo();
  ImprimirTitulosColunas();
}

void TImpressora::ImprimirSubtitulo() {
  FSubtituloPendente = false;
  if (FSubtitulo.empty()) return;
  RepParam("RSubTitulo", FSubtitulo);
  FDll.RepPrintSection(kSubtitulo);
}

// One kind of column titles shows the subtitle's report value among its captions.
void TImpressora::ImprimirTitulosColunas() {
  if (FTitulos.Secao == 0) return;
  DevolverLegendas();
  for (const auto& legenda : FTitulos.Legendas) FLegendasDoLayout.emplace_back(legenda.first, FDll.RepParam(legenda.first));
  MostrarValores(FDll, FTitulos.Legendas);
  if (FTitulos.Valores.empty()) FDll.RepPrintSection(FTitulos.Secao);
  else ImprimirLinhaTitulos(FTitulos.Secao, FTitulos.Valores);
}

void TImpressora::DevolverLegendas() {
  MostrarValores(FDll, FLegendasDoLayout);
  FLegendasDoLayout.clear();
}

// On top of a page the places already hold the line that follows, and get it back.
void TImpressora::ImprimirLinhaTitulos(int secao, const TStrings& titulos) const {
  TStrings linha;
  for (std::size_t i = 1; i <= kLugares; ++i) linha.push_back(FDll.RepParam("R" + std::to_string(i)));
  PreencherLinha(titulos);
  FDll.RepPrintSection(secao);
  PreencherLinha(linha);
}

void TImpressora::FinalizarBloco() {
  if (!FCabecalhoImpresso) return;
  ImprimirLinha(false);
  FFechado = true;
}

// --- Lines ---

void TImpressora::ImprimirLinha(bool tracejada) {
  Relatorio().LabelByName("etiLinha").SetVisible(!tracejada);
  Relatorio().LabelByName("etiTracejado").SetVisible(tracejada);
  if (Relatorio().CanPrintSection(kLinha)) FDll.RepPrintSection(kLinha);
}

// The blank line is a subtitle without text. A new page needs none.
void TImpressora::ImprimirLinhaEmBranco() {
  if (Relatorio().FimPaginaPendente() || !Relatorio().CanPrintSection(kSubtitulo)) return;
  RepParam("RSubTitulo", "");
  FDll.RepPrintSection(kSubtitulo);
}

void TImpressora::PreencherLinha(const TStrings& valores) const {
  for (std::size_t i = 0; i < std::max(valores.size(), kLugares); ++i) {
    const std::string nome = "R" + std::to_string(i + 1);
    if (i < valores.size()) RepParam(nome, valores[i]);
    else if (!FDll.RepParam(nome).empty()) RepParam(nome, "");
  }
}

void TImpressora::ImprimirValores(int secao, const TStrings& valores) {
  ImprimirTitulos(secao);
  PreencherLinha(valores);
  FDll.RepPrintSection(secao);
}

void TImpressora::ImprimirColunas(int secao, const TValores& valores) {
  ImprimirTitulos(secao);
  PreencherLinha({});
  MostrarValores(FDll, valores);
  FDll.RepPrintSection(secao);
}

void TImpressora::ImprimirTabela(int secao, TnClientDataSet& linhas, std::span<const TColuna> colunas) {
  for (linhas.First(); !linhas.Eof(); linhas.Next()) ImprimirColunas(secao, ValoresDaLinha(linhas, colunas));
}

void TImpressora::ImprimirLinhaValor(std::string_view texto, double valor, bool monetario) {
  const std::string numero = monetario ? (valor != 0 ? Dinheiro(valor) : "") : (valor > 0 ? FloatToStr(valor) : "");
  ImprimirValores(kLinhaValor, {std::string(texto), numero});
}

void TImpressora::ImprimirTituloGrupo(std::string_view texto) {
  Relatorio().QuebrarSeNaoCouber({{kLinhaValor, 2}});
  ImprimirLinhaValor(texto);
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
