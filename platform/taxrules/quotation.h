// The quotations of index currencies (tables MOEDA and COTACAO).
#pragma once

#include "platform/rtl/datetime.h"

// The date whose quotation applies on a date, for a currency of that kind of quotation (TIPOCOTACAO): the date itself
// unless the application has another rule.
TDateTime RetornaDataValidaCotacao(int tipo_cotacao, TDateTime data);
