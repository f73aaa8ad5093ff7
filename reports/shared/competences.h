// What the federal statements of months have in common: the range that the user chooses, the closed part of it,
// and the provider's columns of a month.
#pragma once

#include "platform/platform.h"
#include "platform/taxrules/periodcolumns.h"

// The whole months from pCompetInicial to pCompetFinal. Raises unless they make a range within one year.
TDatasPeriodo LerCompetencias(const TnrwBaseDll& report);

// From the start of the first to the end of the last closed period of these taxes, among those that start in the
// range; nothing when none is closed. Federal taxes are closed per company.
std::optional<TDatasPeriodo> PegarApurado(int empresa, const TDatasPeriodo& faixa, const std::vector<int>& impostos);

// Each month of the range in which closed periods of a tax start, from the first start to the last end of these.
std::vector<TDatasPeriodo> PegarPeriodosApurados(int empresa, const TDatasPeriodo& faixa, int imposto);
