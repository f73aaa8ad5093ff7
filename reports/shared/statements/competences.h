// What the federal statements of months have in common: the range that the user chooses, the closed part of it,
// and the provider's columns of a month.
#pragma once

#include "platform/platform.h"
#include "platform/taxrules/periodcolumns.h"

struct TCompetencias {
  TDateTime Inicial, Final;
};

// The whole months from pCompetInicial to pCompetFinal. Raises unless they make a range within one year.
TCompetencias LerCompetencias(const TnrwBaseDll& report);

// From the start of the first to the end of the last closed period of these taxes, among those that start in the
// range; nothing when none is closed. Federal taxes are closed per company.
std::optional<TCompetencias> PegarApurado(int empresa, const TCompetencias& faixa, const std::vector<int>& impostos);

// Each closed period of a tax that starts in the range, in their order.
std::vector<TCompetencias> PegarPeriodosApurados(int empresa, const TCompetencias& faixa, int imposto);
