// Data providers that answer for an establishment and a period.
#pragma once

#include "platform/platform.h"

inline void ExecutarProvedor(TnDMPowerParam& provedor, int empresa, int estab, TDateTime inicio, TDateTime fim) {
  provedor.SetParam("pCodigoEmpresa", empresa);
  provedor.SetParam("pCodigoEstab", estab);
  provedor.SetParam("pDataInicial", inicio);
  provedor.SetParam("pDataFinal", fim);
  provedor.Executar();
}
