/*
 * Formats the numbers of trade bills, for display and for a filter.
 */
#include "reports/shared/postings/bills.h"

std::string NumeroDuplicata(const std::string& numero, const std::string& serie) {
  return Trim(numero) + (serie.empty() ? "" : "/" + serie);
}

std::string FiltroNumeroDuplicata(const std::string& numeros) {
  constexpr int kTamanho = 25;
  TStrings filtro;
  for (const std::string& item : StrToStrArray(numeros)) {
    // Quotes and outer blanks come off first, so an item already formatted isn't quoted or padded
    // twice; empty items drop out.
    const std::string numero = Trim(StringReplace(item, "'", ""));
    if (!numero.empty()) filtro.push_back("'" + PreencherEsquerda(numero, kTamanho) + "'");
  }
  return Join(filtro, ";");
}
