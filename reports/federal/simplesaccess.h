// Who answers for a company's declarations of the Simples Nacional, in the page header of a report.
#pragma once

#include "platform/platform.h"

// Shows the responsible partner's registration in pCPFCNPJValor, and the company's access code in pCodigoAcesso under
// its label. The provider has run for the company. A form that offers to hide the code has a parameter for it.
void MostrarAcessoSimples(const TnrwBaseDll& report, int empresa, TnDMPowerParam& provedor);
