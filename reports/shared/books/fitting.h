// What a book does where a page or a label is full.
#pragma once

#include "platform/platform.h"

// Prints a closing section where a page is open and still takes it: it never turns the page.
inline void ImprimirSeCouber(TnrwReport& relatorio, int secao) {
  if (!relatorio.FimPaginaPendente() && relatorio.CanPrintSection(secao)) relatorio.RepPrintSection(secao);
}

// The lines that a text takes. One of up to `limite` characters, its line break among them, takes one line
// whatever the width of its label.
inline TStrings QuebrarTexto(TnrwReport& relatorio, const std::string& texto, std::string_view rotulo, int limite) {
  constexpr int kQuebraDeLinha = 2;
  if (Length(texto) + kQuebraDeLinha <= limite) return {texto};
  return TnrwReport::WrapText({texto}, relatorio.LabelByName(rotulo));
}
