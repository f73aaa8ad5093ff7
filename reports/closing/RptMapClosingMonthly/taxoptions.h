// The tax options in force for an establishment in a month.
#pragma once

#include "reports/closing/RptMapClosingMonthly/context.h"

namespace RptMapClosingMonthly {

// Fills cdsOpcaoTributaria for the present establishment and month, in the order of CODIGO.
void CarregarOpcoesTributarias(TMapa& mapa);

}  // namespace RptMapClosingMonthly
