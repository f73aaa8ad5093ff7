/*
 * Carries out the steps that the monthly statements share, from reading the month to starting each
 * establishment, whose content comes from ImprimirBlocos. The choice about zeroed rows goes to
 * Blocos and, where estado_ says so, to the provider as well.
 */
#include "reports/icmsstatements/icmsstatement.h"

namespace {

constexpr int kCabecalho = 8, kTitulosCabecalho = 9;

}  // namespace

void TDemonstrativoICMS::LerParametros() {
  FDataInicial = RepParamDate("pDataInicial");
  FDataFinal = EndOfTheMonth(FDataInicial);
  FOmitirVlrZerado = RepParamBoolean("pOmitirValorZerado");
  Blocos.SetOmitirZerados(FOmitirVlrZerado);
  RepParam("pDataFinal", DateToStr(FDataFinal));
}

void TDemonstrativoICMS::PrepararProvedor() {
  FDM->SetParam("pDataInicial", FDataInicial);
  if (estado_.ProvedorOmiteZerados) FDM->SetParam("pOcultarZerados", FOmitirVlrZerado ? 1 : 0);
}

TPercursoEmpresas::TPaginas TDemonstrativoICMS::Paginas() const {
  const TPaginas escolhidas = RepParamBoolean("pQuebra") ? TPaginas::PorEstab : TPaginas::PorEmpresa;
  // Pages fixed in estado_ win over the user's pQuebra.
  return estado_.Paginas.value_or(escolhidas);
}

TnCabecalhoRelatorio::TOpcoes TDemonstrativoICMS::Cabecalho() const {
  TnCabecalhoRelatorio::TOpcoes opcoes{.Secoes = {kCabecalho, kCabecalho}, .SecaoTitulos = kTitulosCabecalho};
  // This asks estado_ and not Paginas(), so a user who merely chooses pages by company doesn't get
  // the establishment's code set here.
  if (estado_.Paginas == TPaginas::PorEmpresa) opcoes.CodigoEstab = IntToStr(FCodigoEstab);
  return opcoes;
}

bool TDemonstrativoICMS::ContinuarPagina(int titulos, TVezes linhas) {
  QuebrarSeNaoCouber({{kCabecalho, 2}, {kTitulosCabecalho}, {estado_.Secoes.Titulo}, {titulos}, linhas});
  return RepetirCabecalho();
}

void TDemonstrativoICMS::ImprimirEstab() {
  Blocos.Titulos.Encerrar();  // those of the establishment before
  MostrarInscricaoEstadual();
  ImprimirBlocos();
}
