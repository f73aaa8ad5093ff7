// The statements of the annexes of RS: each selected establishment, sub-period by sub-period, from what the database
// holds. A sub-period is on pages of its own, and one without movement has its page crossed out.
#pragma once

#include "platform/platform.h"

class TAnexoRS : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  void ImprimirInterno() override;

 protected:
  // Reads and checks the report's own parameters. The range has been read; that it has a beginning is checked afterwards.
  virtual void LerParametros() = 0;
  virtual TPeriodicidade Periodicidade() const { return TPeriodicidade::Mes; }
  // Prints what stands under the page header on each page.
  virtual void IniciarPagina() = 0;
  // Prints FPeriodo of the establishment. False when it has no movement, and nothing has been printed.
  virtual bool ImprimirPeriodo() = 0;
  // The section with the lines of a crossed page.
  virtual int SecaoRiscada() const = 0;

  TDateTime FDataInicial, FDataFinal;
  int FCodigoEmpresa = 0, FCodigoEstab = 0;
  TDatasPeriodo FPeriodo;

 private:
  void MostrarCabecalho() const;
};
