#include "reports/shared/ciapoption.h"

TOpcaoCIAP LerOpcaoCIAP(int empresa, int estab, TDateTime data) {
  const TnOpcaoFiscal opcao("ControleCIAP", empresa, estab, data);
  return {.Optante = opcao.AsBoolean("EhOptanteCIAP"), .CreditaComponentes = opcao.AsBoolean("GetGeraCredCiapComp")};
}
