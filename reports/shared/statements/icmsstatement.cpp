#include "reports/shared/statements/icmsstatement.h"

void TDemonstrativoICMS::LerParametros() {
  FDataInicial = RepParamDate("pDataInicial");
  FDataFinal = EndOfTheMonth(FDataInicial);
  FOmitirVlrZerado = RepParamBoolean("pOmitirValorZerado");
  Blocos.SetOmitir(FOmitirVlrZerado ? TudoZerado : nullptr);
  Blocos.Titulos.Encerrar();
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
  MostrarInscricaoEstadual();
  ImprimirBlocos();
}

bool TDemonstrativoICMS::ComecaPagina(const TnClientDataSet& proximo) const {
  if (estado_.Quebra == TQuebraEstab::Nenhuma) return false;
  const bool outra_empresa = proximo["CODIGOEMPRESA"].AsInteger() != FCodigoEmpresa;
  return RepParamBoolean("pQuebra") || (estado_.Quebra == TQuebraEstab::PorEmpresa && outra_empresa);
}
