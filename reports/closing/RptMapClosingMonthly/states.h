// The states: how each keeps its ICMS option, and the block that it prints for an establishment whose assessment of the
// month is closed.
//
// A further state is a row of the table in states.cpp. Where one provider gives all its figures as lists, the row says
// it all. Any other has a file with its function, which also stands here; icmspr.cpp is an example.
#pragma once

#include "reports/closing/RptMapClosingMonthly/statelists.h"
#include "reports/closing/RptMapClosingMonthly/taxoptions.h"

namespace RptMapClosingMonthly {

struct TDebitosEstado {
  const char* Dados = nullptr;
  const TFormaDebitos* Forma = nullptr;
};

struct TEstado {
  const char* Sigla;
  TOpcaoICMS Opcao = {};  // left out for a state without an option table of its own

  // What a provider returns: lists, then the state debts, then what the state prints behind them.
  const char* Provedor = nullptr;
  std::span<const TLista> Listas = {};
  TDebitosEstado Debitos = {};
  void (*Complementos)(TMapa& mapa, TnDMPowerParam& provedor) = nullptr;
  // Or a block that asks for its figures itself.
  void (*Bloco)(TMapa& mapa) = nullptr;
};

std::span<const TEstado> Estados();
// None for a state that the map doesn't know.
const TEstado* ProcurarEstado(std::string_view sigla);

void ImprimirICMSAL(TMapa& mapa);
void ImprimirICMSGO(TMapa& mapa);
void ImprimirICMSMT(TMapa& mapa);
void ImprimirICMSPE(TMapa& mapa);
void ImprimirICMSPR(TMapa& mapa);
void ImprimirICMSRJ(TMapa& mapa);
void ImprimirICMSRS(TMapa& mapa);
void ImprimirICMSSC(TMapa& mapa);
void ImprimirComplementosMS(TMapa& mapa, TnDMPowerParam& provedor);
void ImprimirComplementosRO(TMapa& mapa, TnDMPowerParam& provedor);
void ImprimirQuadrosPA(TMapa& mapa, TnDMPowerParam& provedor);
void ImprimirGruposPB(TMapa& mapa, TnDMPowerParam& provedor);
void ImprimirGruposRN(TMapa& mapa, TnDMPowerParam& provedor);
void ImprimirListasSE(TMapa& mapa, TnDMPowerParam& provedor);
void ImprimirApuracaoSP(TMapa& mapa, TnDMPowerParam& provedor);

// Behind the block of the state: that of the states without an option table of their own, and the substitution tax of
// every state.
void ImprimirICMSOutrosEstados(TMapa& mapa);
void ImprimirSubstTributaria(TMapa& mapa);

}  // namespace RptMapClosingMonthly
