/*
 * Answers one yes-or-no question by asking up to three option readers in turn, and stops at the
 * first yes. The two profit readers share their keys, and both are asked again once the option
 * date is known.
 */
#include "reports/closing/RptMapClosingMonthly/efdcontribuicoes.h"

namespace RptMapClosingMonthly {

bool ApuraContribuicoesEFD(const TMapa& mapa) {
  TnOpcaoFiscal presumido("ControleLucroPresumido"), real("ControleLucroReal"), efd("ControleOpcaoEFD");
  for (TnOpcaoFiscal* leitor : {&presumido, &real}) {
    leitor->SetChave("CodigoEmpresa", mapa.FCodigoEmpresa);
    leitor->SetChave("DataInicial", mapa.FDataInicial);
    leitor->SetChave("DataFinal", mapa.FDataFinal);
  }
  if (presumido.AsBoolean("ApuraLucroPresumido")) return true;

  // The same for the date of the option for actual profit.
  real.SetChave("Data", mapa.FDataFinal);
  // Uses the Data key set just above, which the next line then replaces in both readers.
  const TDateTime data_opcao = real.AsDateTime("ProcurarDataOpcao");
  for (TnOpcaoFiscal* leitor : {&presumido, &real}) leitor->SetChave("Data", data_opcao);
  if (presumido.AsBoolean("ApuraLucroPresumido") || real.AsBoolean("ApuraLucroReal")) return true;

  efd.SetChave(mapa.FCodigoEmpresa, mapa.FCodigoEstab, mapa.FDataFinal);
  return efd.AsBoolean("GetEhOptanteEFD");
}

}  // namespace RptMapClosingMonthly
