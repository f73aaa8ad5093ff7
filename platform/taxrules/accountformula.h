// Formulas over the balances of accounts, which users write for the expenses of a declaration: "[310] - [311]".
#pragma once

#include <string_view>

#include "platform/datalayer/dataset.h"

// Evaluates a formula in which a name is an account's number. Balances are rows of ContaCtb and Saldo in the order of
// ContaCtb; an account without a row has the balance 0. An empty formula gives 0.
double ExecutarFormulaCTB(std::string_view formula, TnClientDataSet& balances);
