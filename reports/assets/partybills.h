// Reports on the trade bills of customers or suppliers. A data provider computes them company by company.
//
// A report derives from TDuplicatasPessoa. Its LerParametros calls LerPeriodo, reads what else it asks for and calls
// PrepararProvedor; its ImprimirEmpresa calls ExecutarProvedor and prints a result of FDM.
#pragma once

#include "reports/shared/bills.h"
#include "reports/shared/columns.h"
#include "reports/shared/companywalk.h"

class TDuplicatasPessoa : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;

 protected:
  enum { Fornecedores = 1, Clientes = 2 };

  // Sets what holds for all companies: the user's choices, and the report's own parameters.
  void PrepararProvedor(std::initializer_list<std::pair<const char*, int>> opcoes);
  void ExecutarProvedor();
  // The provider computes the establishments of pCodigoEstab together, whatever rows are selected.
  bool UmaVezPorEmpresa() const override { return true; }

  // "Total do Período de 01/03/2024 a 31/03/2024", with the given words before the dates.
  std::string TextoPeriodo(std::string_view inicio) const;

  TnDMPowerParam FDM{"TkTaxDPGerarSaldoPessoa"};
};
