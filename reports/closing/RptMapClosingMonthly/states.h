// The blocks of states. Each prints for an establishment of its state whose ICMS assessment of the month is closed.
//
// To add a state: where one provider gives all its figures as lists, it is a row of the table in statelists.cpp. Any
// other has a file with its function, which stands here and in the table of states.cpp; icmspr.cpp is an example.
#pragma once

#include "reports/closing/RptMapClosingMonthly/context.h"

namespace RptMapClosingMonthly {

void ImprimirICMSAL(TMapa& mapa);
void ImprimirICMSGO(TMapa& mapa);
void ImprimirICMSMT(TMapa& mapa);
void ImprimirICMSPE(TMapa& mapa);
void ImprimirICMSPR(TMapa& mapa);
void ImprimirICMSRJ(TMapa& mapa);
void ImprimirICMSRS(TMapa& mapa);
void ImprimirICMSSC(TMapa& mapa);
// The states without an option table of their own. Some of them have a block above, or in statelists.cpp, as well.
void ImprimirICMSOutrosEstados(TMapa& mapa);
// The substitution tax of every state.
void ImprimirSubstTributaria(TMapa& mapa);

}  // namespace RptMapClosingMonthly
