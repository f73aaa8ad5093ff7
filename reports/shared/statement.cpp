/*
 * Runs the data provider for each establishment, keeping it while the class name stays the same.
 */
#include "reports/shared/statement.h"

void TDemonstrativo::ImprimirInterno() {
  // A kept provider would skip PrepararProvedor and retain the last print's parameters.
  FDM.reset();
  TPercursoEmpresas::ImprimirInterno();
}

void TDemonstrativo::ImprimirEmpresa() {
  const std::string provedor = Provedor();
  if (provedor.empty()) return;
  if (!FDM || FDM->ClassName() != provedor) {
    FDM.emplace(provedor);
    PrepararProvedor();
  }
  FDM->SetEstab(FCodigoEmpresa, FCodigoEstab);
  FDM->Executar();
  ImprimirEstab();
}

TnClientDataSet& TDemonstrativo::Dados(std::string_view componente) {
  TnClientDataSet& dados = FDM->FindComponent(componente);
  dados.First();
  return dados;
}
