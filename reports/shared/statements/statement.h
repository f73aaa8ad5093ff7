// A statement or return that a data provider computes: the provider runs for each selected establishment, and
// its results print. Every page begins with the company's header.
//
// A state's monthly ICMS statement starts from TDemonstrativoICMS (icmsstatement.h), one over the months of a year
// from TMatrizMensal (monthmatrix.h), a return or any other from here. TBlocos (blocks/blocks.h) prints the results.
#pragma once

#include "platform/platform.h"

class TDemonstrativo : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  void ImprimirInterno() override;

 protected:
  // The class name of the data provider. The selection stands at its first row.
  virtual std::string Provedor() const = 0;
  // Reads and checks the parameters, and sets those of the provider that hold for the whole print.
  virtual void Preparar() = 0;
  // Prints what the provider has computed for the selection's current row.
  virtual void ImprimirEstab() = 0;
  // Prints what stands under the company's header on each page.
  virtual void IniciarPagina() {}
  // Whether the establishment that comes next begins a page.
  virtual bool ComecaPagina(const TnClientDataSet& /*proximo*/) const { return false; }
  virtual TnCabecalhoRelatorio::TOpcoes Cabecalho() const { return {.Secoes = {8, 8}}; }

  // A result of the provider's last run, at its first row.
  TnClientDataSet& Dados(std::string_view componente);
  void MostrarInscricaoEstadual() const;

  std::optional<TnDMPowerParam> FDM;
  int FCodigoEmpresa = 0;
};
