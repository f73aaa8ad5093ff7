// A statement or return that a data provider computes: the provider runs for each selected establishment, and
// its results print. Every page begins with the company's header.
//
// A state's monthly ICMS statement starts from TDemonstrativoICMS, one over the months of a year from TMatrizMensal, any
// other from here. Both stand in reports/icmsstatements, and so does TBlocos, which prints the results (blocks.h).
#pragma once

#include "reports/shared/companywalk.h"

class TDemonstrativo : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  void ImprimirInterno() override;

 protected:
  // The class name of the data provider for the selection's current row. An empty one leaves the establishment out.
  virtual std::string Provedor() const = 0;
  // Sets the provider's parameters that hold for the whole print. Those of the report have been read.
  virtual void PrepararProvedor() = 0;
  // Prints what the provider has computed for the selection's current row.
  virtual void ImprimirEstab() = 0;

  void LerParametros() override {}
  void ImprimirEmpresa() override;

  // A result of the provider's last run, at its first row.
  TnClientDataSet& Dados(std::string_view componente);

  std::optional<TnDMPowerParam> FDM;
};
