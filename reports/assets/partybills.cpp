/*
 * Feeds the data provider in two steps: what holds for the whole run is set once, then company and
 * establishments are added and the provider computes them.
 */
#include "reports/assets/partybills.h"

void TDuplicatasPessoa::PrepararProvedor(std::initializer_list<std::pair<const char*, int>> opcoes) {
  FDM.SetParam("pDataInicial", FDataInicial);
  FDM.SetParam("pDataFinal", FDataFinal);
  for (const auto nome : {"pCodigoPessoa", "pTituloCredito"}) FDM.SetParam(nome, RepParam(nome));
  for (const auto nome : {"pDetalharParcela", "pRelacionarEstab", "pListarAcrescimosDescontoParcela"}) FDM.SetParam(nome, 1);
  for (const auto nome : {"pListarSomenteParcelasPendente", "pTotalizarEstab", "pListarSaldoAnterior", "pListarProvisao"}) FDM.SetParam(nome, 0);
  // Applied last, so a report's own options override the ones and zeros set above.
  for (const auto& [nome, valor] : opcoes) FDM.SetParam(nome, valor);
}

void TDuplicatasPessoa::ExecutarProvedor() {
  FDM.SetEstab(FCodigoEmpresa, RepParam("pCodigoEstab"));
  FDM.Executar();
}

std::string TDuplicatasPessoa::TextoPeriodo(std::string_view inicio) const { return std::string(inicio) + TextoDatas(FDataInicial, FDataFinal); }
