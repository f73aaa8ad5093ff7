#include "reports/shared/statements/icmsstatement.h"

void TDemonstrativoICMS::Preparar() {
  FDataInicial = StrToDateDef(RepParam("pDataInicial"), TDateTime());
  FDataFinal = EndOfTheMonth(FDataInicial);
  FOmitirVlrZerado = StrToIntDef(RepParam("pOmitirValorZerado"), 0) == 1;
  Blocos.SetOmitir(FOmitirVlrZerado ? TudoZerado : nullptr);
  Blocos.RepetirEmCadaPagina(0);
  RepParam("pDataFinal", DateToStr(FDataFinal));
  FDM->SetParam("pDataInicial", FDataInicial);
}

TnCabecalhoRelatorio::TOpcoes TDemonstrativoICMS::Cabecalho() const {
  auto opcoes = TDemonstrativo::Cabecalho();
  opcoes.SecaoTitulos = 9;
  opcoes.ImpressaoIndividual = StrToIntDef(RepParam("pImpressaoIndividual"), 0) == 1;
  return opcoes;
}

void TDemonstrativoICMS::ImprimirEstab() {
  MostrarInscricaoEstadual();
  ImprimirBlocos();
}

bool TDemonstrativoICMS::ComecaPagina(const TnClientDataSet& proximo) const {
  if (estado_.Quebra == TQuebraEstab::Nenhuma) return false;
  const bool outra_empresa = proximo["CODIGOEMPRESA"].AsInteger() != FCodigoEmpresa;
  return StrToIntDef(RepParam("pQuebra"), 0) == 1 || (estado_.Quebra == TQuebraEstab::PorEmpresa && outra_empresa);
}
