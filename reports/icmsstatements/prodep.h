// The statements of PRODEP, the tax incentive of Pernambuco: each month of each selected establishment on pages of its
// own. RptStatementProdep prints the fiscal postings, RptStatementProdepSEFII what a data provider computes from them.
#pragma once

#include "platform/platform.h"

class TDemonstrativoProdep : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  void ImprimirInterno() override;

 protected:
  // Reads and checks the parameters. The dates have been read, and the selection stands at its first row.
  virtual void LerParametros() = 0;
  // Prints a month of the selection's current row.
  virtual void ImprimirPeriodo(const TDatasPeriodo& periodo) = 0;

  TDateTime FDataInicial, FDataFinal;
  int FCodigoEmpresa = 0, FCodigoEstab = 0;
};
