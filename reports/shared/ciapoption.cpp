/*
 * Reads the CIAP option valid on a date.
 */
#include "reports/shared/ciapoption.h"

TOpcaoCIAP LerOpcaoCIAP(int empresa, int estab, TDateTime data) {
  const TnOpcaoFiscal opcao("ControleCIAP", empresa, estab, data);
  return {.Optante = opcao.AsBoolean("EhOptanteCIAP"), .CreditaComponentes = opcao.AsBoolean("GetGeraCredCiapComp")};
}

// With 15/03 as the initial date, March asks on 15/03 and April on 01/04.
TOpcaoCIAP LerOpcaoCIAPDoMes(int empresa, int estab, TDateTime data, TDateTime inicial) {
  return LerOpcaoCIAP(empresa, estab, std::max(StartOfTheMonth(data), inicial));
}
