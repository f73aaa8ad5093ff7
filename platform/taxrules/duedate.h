// When a tax has to be paid.
#pragma once

#include "platform/rtl/datetime.h"

// The due date of a tax and its variation for a reference date, moved by the table of holidays; date zero when the
// application knows none.
TDateTime CalcularDataVencimento(int tabela_feriado, int imposto, int variacao, TDateTime data);
