// What the blocks of EFD Contribuições ask and read.
#pragma once

#include "reports/closing/RptMapClosingMonthly/context.h"

namespace RptMapClosingMonthly {

// The company assesses presumed or actual profit in the month, or takes part in EFD Contribuições.
bool ApuraContribuicoesEFD(const TMapa& mapa);

// Consolidation of the contribution, and credit proportions, as their provider returns them.
struct TMapConsContrib {
  MAP_FIELDS(TIPOREG, DESCRICAO, VALORPIS, VALORCOFINS)
};
struct TMapProporcaoCredito {
  MAP_FIELDS(DESCRICAO, VALOR)
};

}  // namespace RptMapClosingMonthly
