// What a book does where a page or a label is full.
#pragma once

#include "platform/platform.h"

// Prints a closing section where a page is open and still takes it: it never turns the page. 0 stands for none.
inline void ImprimirSeCouber(TnrwReport& relatorio, int secao) {
  if (secao > 0 && !relatorio.FimPaginaPendente() && relatorio.CanPrintSection(secao)) relatorio.RepPrintSection(secao);
}

// Makes room for what prints next: where these sections no longer fit, the closing one ends the page. Tells
// whether it did, so that a block can go on under a title.
inline bool QuebrarSeNaoCouber(TnrwReport& relatorio, std::initializer_list<TVezes> proximas, int fim = 0) {
  if (relatorio.FimPaginaPendente() || relatorio.CanPrintSection(proximas)) return false;
  ImprimirSeCouber(relatorio, fim);
  relatorio.RepEndOfPage(true);
  return true;
}

// A limit that no text reaches: it stays as it is.
inline constexpr int kSemQuebra = 1 << 30;

// The lines of a text, wrapped to its label when it is longer than `limite` characters, line breaks included.
inline TStrings QuebrarTexto(TnrwReport& relatorio, const std::string& texto, std::string_view rotulo, int limite) {
  const TStrings linhas = TextLines(texto);
  return Length(LinesText(linhas)) <= limite ? linhas : TnrwReport::WrapText(linhas, relatorio.LabelByName(rotulo));
}
