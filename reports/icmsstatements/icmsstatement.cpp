#include "reports/icmsstatements/icmsstatement.h"

void TDemonstrativoICMS::LerParametros() {
  FDataInicial = RepParamDate("pDataInicial");
  FDataFinal = EndOfTheMonth(FDataInicial);
  FOmitirVlrZerado = RepParamBoolean("pOmitirValorZerado");
  Blocos.SetOmitir(FOmitirVlrZerado ? TudoZerado : nullptr);
  RepParam("pDataFinal", DateToStr(FDataFinal));
}

void TDemonstrativoICMS::PrepararProvedor() {
  FDM->SetParam("pDataInicial", FDataInicial);
  if (estado_.ProvedorOmiteZerados) FDM->SetParam("pOcultarZerados", FOmitirVlrZerado ? 1 : 0);
}

void TDemonstrativoICMS::ImprimirEstab() {
  Blocos.Titulos.Encerrar();  // those of the establishment before
  MostrarInscricaoEstadual();
  ImprimirBlocos();
}
