/*
 * Works on CFOPs by position in their text. QuatroDigitos drops the sub-code for dataset rows and
 * list look-ups alike; the filter condition gets the same effect by dividing by 1000.
 */
#include "platform/taxrules/cfop.h"

#include <algorithm>

std::string FormatarCFOP(std::string_view code) {
  const std::string text = Trim(code);
  const int length = Length(text);
  // Text that already has a point comes back merely trimmed, so formatting twice does no harm.
  if (length < 4 || text.find('.') != std::string::npos) return text;
  return Copy(text, 1, 1) + "." + Copy(text, 2, 3) + (length > 4 ? "." + Copy(text, 5, length) : "");
}

bool EhCFOPExportacao(std::string_view code) { return StartsText("7", LimparStrToInteger(code)); }

std::string QuatroDigitos(std::string_view code) { return Copy(code, 1, 4); }

TOrigem OrigemDoCFOP(std::string_view code) {
  switch (code.empty() ? ' ' : code.front()) {
    case '1':
    case '5': return TOrigem::Estado;
    case '2':
    case '6': return TOrigem::OutroEstado;
    case '3':
    case '7': return TOrigem::Exterior;
    default: return TOrigem::Nenhuma;
  }
}

void AjustarCFOPcom7para4(TnClientDataSet& cfops) {
  // The field reads whichever row is current, so one object serves the whole loop.
  const TField code = cfops.FieldByName("CODIGOCFOP");
  for (cfops.First(); !cfops.Eof(); cfops.Next()) {
    if (Length(code.AsString()) != 7) continue;
    cfops.Edit();
    code.SetValue(QuatroDigitos(code.AsString()));
    cfops.Post();
  }
  cfops.First();
}

bool EhCFOPDaLista(std::string_view code, std::span<const int> list) {
  // Text that is no number counts as 0, which a list of CFOPs doesn't hold.
  return std::ranges::find(list, StrToIntDef(QuatroDigitos(code), 0)) != list.end();
}

std::string MontarFiltroCFOP(std::span<const int> codes, std::string_view column) {
  if (codes.empty()) return "1 = 0";
  TStrings texts;
  for (const int code : codes) texts.push_back(IntToStr(code));
  const std::string list = Join(texts, ", ");
  // Relies on integer division: 5102001 / 1000 gives 5102, while a plain 5102 matches the first
  // half.
  return Format("(%0:s in (%1:s) or %0:s / 1000 in (%1:s))", {column, list});
}
