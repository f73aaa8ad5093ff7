// A text wrapped to the label that shows it.
#pragma once

#include "platform/platform.h"

// A limit that no text reaches: it stays as it is.
inline constexpr int kSemQuebra = 1 << 30;

// The lines of a text, wrapped to its label when it is longer than `limite` characters, line breaks included.
inline TStrings QuebrarTexto(TnrwReport& relatorio, const std::string& texto, std::string_view rotulo, int limite) {
  const TStrings linhas = TextLines(texto);
  return Length(LinesText(linhas)) <= limite ? linhas : TnrwReport::WrapText(linhas, relatorio.LabelByName(rotulo));
}
