/*
 * Prepares a state's monthly ICMS statement: the month and the choice to omit zeros go to the
 * provider and the blocks, then each establishment prints its own.
 */
#include "reports/shared/statements/icmsstatement.h"

void TDemonstrativoICMS::LerParametros() {
  FDataInicial = RepParamDate("pDataInicial");
  // The last day is derived, not asked for: 01/03 gives 31/03.
  FDataFinal = EndOfTheMonth(FDataInicial);
  FOmitirVlrZerado = RepParamBoolean("pOmitirValorZerado");
  Blocos.SetOmitir(FOmitirVlrZerado ? TudoZerado : nullptr);
  if (estado_.MostraDataFinal) RepParam("pDataFinal", DateToStr(FDataFinal));
}

void TDemonstrativoICMS::PrepararProvedor() {
  FDM->SetParam("pDataInicial", FDataInicial);
  if (estado_.ProvedorOmiteZerados) FDM->SetParam("pOcultarZerados", FOmitirVlrZerado ? 1 : 0);
}

TnCabecalhoRelatorio::TOpcoes TDemonstrativoICMS::Cabecalho() const {
  auto opcoes = TDemonstrativo::Cabecalho();
  opcoes.SecaoTitulos = 9;
  opcoes.ImpressaoIndividual = RepParamBoolean("pImpressaoIndividual");
  return opcoes;
}

void TDemonstrativoICMS::ImprimirEstab() {
  Blocos.Titulos.Encerrar();  // those of the establishment before
  MostrarInscricaoEstadual();
  ImprimirBlocos();
}

bool TDemonstrativoICMS::ComecaPagina(const TnClientDataSet& proximo) const {
  // A new company always gets a new page; within one, the state must allow it and the user ask for
  // it.
  if (proximo["CODIGOEMPRESA"].AsInteger() != FCodigoEmpresa) return true;
  return !estado_.EstabsSeguidos && RepParamBoolean("pQuebra");
}
