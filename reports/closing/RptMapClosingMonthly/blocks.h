// The blocks of the closing map. Each prints for the establishment and month that the map stands on, decides
// for itself whether it has anything to print, and leaves no trace when it has not.
//
// A new block is a function here and a line in the list of RptMapClosingMonthly.cpp, which gives the order; issqn.cpp
// is a short example.
// What it needs is in context.h (options in force, providers, closed periods), printer.h (titles and lines),
// lists.h (results of providers) and operations.h (operations by code). One that moves labels of the layout, or
// changes their font, keeps a TScopedValores while it prints, which puts them back. Blocks of states are in states.h.
#pragma once

#include "reports/closing/RptMapClosingMonthly/context.h"

namespace RptMapClosingMonthly {

void ImprimirOpcoesTributarias(TMapa& mapa);
// Billing, purchases, and the exempt exits against the billing.
void ImprimirDemonstrativosCFOP(TMapa& mapa);
void ImprimirCreditosCIAP(TMapa& mapa);
void ImprimirExclusoesValorAdicionado(TMapa& mapa);
void ImprimirSimplesFederal(TMapa& mapa);
void ImprimirSuperSimples(TMapa& mapa);
void ImprimirDACON(TMapa& mapa);
void ImprimirEFDContribuicoes(TMapa& mapa);
void ImprimirLADIPJ(TMapa& mapa);
void ImprimirECF(TMapa& mapa);
void ImprimirLucroPresumido(TMapa& mapa);
void ImprimirIPI(TMapa& mapa);
// Withheld taxes, and the debts of REFIS/PAES.
void ImprimirImpostosRetidos(TMapa& mapa);
void ImprimirContribuicaoPatronal(TMapa& mapa);
void ImprimirImpostosEstaduais(TMapa& mapa);
void ImprimirISSQN(TMapa& mapa);
void ImprimirRetencoesEFD(TMapa& mapa);
void ImprimirTotaisNatureza(TMapa& mapa);

}  // namespace RptMapClosingMonthly
