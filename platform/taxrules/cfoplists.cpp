/*
 * Looks a CFOP up in a list by its first four digits.
 */
#include "platform/taxrules/cfoplists.h"

#include <algorithm>

#include "platform/taxrules/functions.h"

bool EhCFOPDaLista(std::string_view code, std::span<const int> list) {
  return std::ranges::find(list, StrToIntDef(QuatroDigitos(code), 0)) != list.end();
}
