/*
 * Evaluates the formula by looking up each account it names and reading Saldo from the row found.
 */
#include "platform/taxrules/accountformula.h"

#include "platform/taxrules/formula.h"

double ExecutarFormulaCTB(std::string_view formula, TnClientDataSet& balances) {
  if (Trim(formula).empty()) return 0;
  return ExecutarFormula(formula, [&](const std::string& account) { return balances.FindKey({account}) ? balances["Saldo"].AsFloat() : 0; });
}
