// The option of an establishment for ICMS credits on fixed assets (CIAP), for all reports that list assets.
#pragma once

#include "platform/platform.h"

struct TOpcaoCIAP {
  bool Optante;
  bool CreditaComponentes;  // components of assets have credits of their own

  bool ListaComponentes() const { return Optante && CreditaComponentes; }
  bool OmiteComponentes() const { return Optante && !CreditaComponentes; }
};
TOpcaoCIAP LerOpcaoCIAP(int empresa, int estab, TDateTime data);
// For what prints month by month from an initial date on: the option with which the date's month begins there.
TOpcaoCIAP LerOpcaoCIAPDoMes(int empresa, int estab, TDateTime data, TDateTime inicial);

// The kind of asset that a component is, in IDENTIFICACAOMERCADORIA.
inline constexpr int kComponente = 2;
// The condition that leaves components out, in SQL and in filters. An asset without a kind is none.
inline constexpr const char* kSemComponentes = "(IDENTIFICACAOMERCADORIA <> 2 or IDENTIFICACAOMERCADORIA is null)";
