#include "reports/closing/RptMapClosingMonthly/printer.h"

namespace RptMapClosingMonthly {

constexpr int kLinha = 9, kSubtitulo = 10,
              kMedida = 11,  // never printed: what the start of a table needs
    kTitulosLista = 12, kLinhaValor = 13;

TValoresDemonstrativo& TValoresDemonstrativo::operator+=(const TValoresDemonstrativo& outros) {
  Valor1 += outros.Valor1;
  Valor2 += outros.Valor2;
  Valor3 += outros.Valor3;
  Valor4 += outros.Valor4;
  Valor5 += outros.Valor5;
  return *this;
}

// --- Titles ---

void TImpressora::IniciarBloco(std::string_view subtitulo, int titulos) {
  FCabecalhoImpresso = false;
  RepParam("RSubTitulo", subtitulo);
  IniciarTabela(titulos);
}

void TImpressora::IniciarTabela(int titulos) {
  FDetalheCabecalho = titulos;
  FTitulosPendentes = true;
}

void TImpressora::IniciarLista(std::string_view texto) {
  RepParam("RTexto", texto);
  IniciarTabela(kTitulosLista);
}

void TImpressora::ImprimirTitulos() {
  if (!FTitulosPendentes || Relatorio().TitulosSuspensos()) return;
  LimparLinha();
  if (!Relatorio().CanPrintSection(kMedida)) Relatorio().SetCSLIsPageEnd(true);
  // The head of the next page will show them.
  if (Relatorio().FimPaginaPendente()) return;
  FTitulosPendentes = false;
  if (FCabecalhoImpresso) ImprimirEspaco();
  else FDll.RepPrintSection(kSubtitulo);
  FDll.RepPrintSection(FDetalheCabecalho);
  FCabecalhoImpresso = true;
}

void TImpressora::RepetirTitulos() {
  ImprimirLinha(false);
  FDll.RepPrintSection(kSubtitulo);
  FDll.RepPrintSection(FDetalheCabecalho);
  FCabecalhoImpresso = true;
  FTitulosPendentes = false;
}

void TImpressora::FinalizarBloco() {
  if (FCabecalhoImpresso) ImprimirLinha(false);
}

// --- Lines ---

void TImpressora::ImprimirLinha(bool tracejada) {
  Relatorio().LabelByName("etiLinha").SetVisible(!tracejada);
  Relatorio().LabelByName("etiTracejado").SetVisible(tracejada);
  if (Relatorio().CanPrintSection(kLinha)) FDll.RepPrintSection(kLinha);
}

// The blank line is a subtitle without text. A new page needs none.
void TImpressora::ImprimirEspaco() {
  if (Relatorio().FimPaginaPendente() || !Relatorio().CanPrintSection(kSubtitulo)) return;
  const std::string subtitulo = FDll.RepParam("RSubTitulo");
  RepParam("RSubTitulo", "");
  FDll.RepPrintSection(kSubtitulo);
  RepParam("RSubTitulo", subtitulo);
}

void TImpressora::Preencher(std::string_view prefixo, const TStrings& valores, std::size_t ate) const {
  for (std::size_t i = 0; i < std::max(valores.size(), ate); ++i)
    RepParam(std::string(prefixo) + std::to_string(i + 1), i < valores.size() ? valores[i] : "");
}

void TImpressora::LimparLinha() { Preencher("R", {}, 8); }

void TImpressora::TitularColunas(const TStrings& titulos) { Preencher("C", titulos, 5); }

void TImpressora::ImprimirValores(int secao, const TStrings& valores) {
  ImprimirTitulos();
  Preencher("R", valores);
  FDll.RepPrintSection(secao);
}

void TImpressora::ImprimirLinhaValor(std::string_view texto, double valor, bool monetario) {
  const std::string numero = monetario ? (valor != 0 ? Valor(valor) : "") : (valor > 0 ? FloatToStr(valor) : "");
  ImprimirValores(kLinhaValor, {std::string(texto), numero});
}

void TImpressora::ImprimirLinhaValores(std::string_view texto, int secao, const TValoresDemonstrativo& valores, int primeiro, int ultimo) {
  TStrings linha{std::string(texto)};
  for (const double valor : {valores.Valor1, valores.Valor2, valores.Valor3, valores.Valor4, valores.Valor5}) {
    const int numero = static_cast<int>(linha.size());
    linha.push_back(numero >= primeiro && numero <= ultimo ? Valor(valor) : "");
  }
  ImprimirValores(secao, linha);
}

void TImpressora::ImprimirTotalGeral(std::string_view periodo, const TValoresDemonstrativo& valores, int secao,
                                     std::string_view formato_quinto) {
  ImprimirValores(secao, {"*** Total Geral", std::string(periodo), Valor(valores.Valor1), Valor(valores.Valor2), Valor(valores.Valor3),
                          Valor(valores.Valor4), FormatFloat(formato_quinto, valores.Valor5)});
}

}  // namespace RptMapClosingMonthly
