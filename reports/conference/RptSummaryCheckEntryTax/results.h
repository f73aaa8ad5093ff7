// The results of the totals provider for an establishment, as the summary check lists them.
#pragma once

#include "reports/conference/RptSummaryCheckEntryTax/parameters.h"

namespace RptSummaryCheckEntryTax {

class TResultados {
 public:
  TResultados(TnDMPowerParam& provedor, const TParametros& parametros);

  // After each run: applies order and filters, parts PIS from COFINS and takes repeated tax lines out.
  void Preparar();

  // The provider's own, which it fills anew with each run.
  TnClientDataSet &cdsImposto, &cdsDocFiscal, &cdsPisCofins, &cdsPessoa, &cdsNatureza, &cdsTotal;
  // The lines with a rate of their own, per document, CFOP and rate.
  TnClientDataSet cdsPis, cdsCofins;

 private:
  void Filtrar();
  TnClientDataSet Separar(const std::string& tributo) const;

  TnDMPowerParam& ADM;
  const TParametros& FParametros;
};

}  // namespace RptSummaryCheckEntryTax
