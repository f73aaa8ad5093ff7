// Substitution tax in the totals of a tax, which show it beside the ICMS of the same documents.
#pragma once

#include "reports/shared/taxtotals.h"

// The amounts of a totals row or tax line of substitution tax.
TRecTotalImposto LerValoresST(const TMapValoresImposto& linha);

class TICMSDaST {
 public:
  // Begins with the tax lines that the provider has now. The suffix names the copy of a result in an SQLite file.
  void Abrir(TnDMPowerParam& provedor, const std::string& sufixo);
  // The ICMS that a line of substitution tax brings with it. A document's lines of one CFOP and rate share it: it counts
  // with the first of them. The line is given by origin, CFOP, document key and rate.
  TRecTotalImposto Contar(const TKeyValues& linha);

 private:
  TnClientDataSet cdsImpostoICMS;
  std::set<std::string> FLstChave;  // what has been counted
};
