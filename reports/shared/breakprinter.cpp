/*
 * Places headings, totals and empty lines by their break level and prints them through two
 * sections. Label and value are filled right before a print, and FLinhaEmBranco remembers an empty
 * line so that a second one can be left out.
 */
#include "reports/shared/breakprinter.h"

int TImpressoraQuebras::Posicao(TNivel nivel) const {
  constexpr int kMargem = 30, kRecuo = 18;
  // SubQuebra (2) stands at 66 with an outer level and several establishments, at 48 without the
  // outer level, and at 30 with only one establishment as well.
  int lugar = static_cast<int>(nivel);
  if (nivel != TNivel::Movimento && !FNivelExterno) --lugar;
  if (nivel >= TNivel::SubQuebra && !FDll.VariosEstabs()) --lugar;
  return kMargem + kRecuo * lugar;
}

void TImpressoraQuebras::PreencherTitulo(TNivel nivel, std::string_view texto) const {
  FDll.Relatorio().LabelByName("etiQuebra").SetLeft(Posicao(nivel));
  FDll.RepParam("RQuebra", texto);
}

void TImpressoraQuebras::ImprimirTitulo(TNivel nivel, std::string_view texto) {
  PreencherTitulo(nivel, texto);
  FDll.ImprimirComSeguinte(kTitulo);
  if (!texto.empty()) FLinhaEmBranco = false;
}

void TImpressoraQuebras::PreencherTotal(TNivel nivel, std::string_view texto) const {
  FDll.Relatorio().LabelByName("etiTotal").SetLeft(Posicao(nivel));
  FDll.RepParam("RTotal", texto);
}

void TImpressoraQuebras::ImprimirTotal(TNivel nivel, std::string_view texto) const {
  PreencherTotal(nivel, texto);
  FDll.RepPrintSection(kTotal);
}

void TImpressoraQuebras::ImprimirTotalComSeguinte(TNivel nivel, std::string_view texto) const {
  PreencherTotal(nivel, texto);
  FDll.ImprimirComSeguinte(kTotal);
}

void TImpressoraQuebras::ImprimirLinhaEmBranco() {
  if (FDll.Relatorio().FimPaginaPendente() || FLinhaEmBranco) return;
  if (FDll.Relatorio().CanPrintSection(kTitulo)) {
    PreencherTitulo(TNivel::Movimento, "");
    FDll.ImprimirSeCouber(kTitulo);
  }
  // Stays false unless lines are being joined, so otherwise a further call prints again.
  FLinhaEmBranco = FJuntarLinhas;
}
