// The blocks of states, which states.cpp chooses from. Each prints for an establishment of its state whose ICMS
// assessment of the month is closed; a state is added by its function here and a line there, or in statelists.cpp
// where all its figures are lists of one provider.
#pragma once

#include "reports/closing/RptMapClosingMonthly/context.h"

namespace RptMapClosingMonthly {

void ImprimirICMSRS(TMapa& mapa, const TOpcaoEmVigor& opcao);
void ImprimirICMSSC(TMapa& mapa, const TOpcaoEmVigor& opcao);
void ImprimirICMSPR(TMapa& mapa, const TOpcaoEmVigor& opcao);
void ImprimirICMSAL(TMapa& mapa, const TOpcaoEmVigor& opcao);
void ImprimirICMSOutrosEstados(TMapa& mapa, const TOpcaoEmVigor& opcao);
void ImprimirICMSPE(TMapa& mapa);
void ImprimirICMSGO(TMapa& mapa);
void ImprimirICMSRJ(TMapa& mapa);
void ImprimirICMSMT(TMapa& mapa);
void ImprimirSubstTributaria(TMapa& mapa);

}  // namespace RptMapClosingMonthly
