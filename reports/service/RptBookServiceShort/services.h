// The services rendered in a period, by ISS rate and day.
#pragma once

#include "reports/service/RptBookServiceShort/withheld.h"

namespace RptBookServiceShort {

// First and last number of each document.
using TNumeros = std::map<std::int64_t, std::int64_t>;
// "000000001 a 000000003, 000000005": numbers in sequence show as one range.
std::string TextoNumeros(const TNumeros& numeros);

struct TDia {
  TNumeros Notas, Canceladas;
  Currency Bruto, Isentas, Outras, BaseRetida;
  Currency ImpostoProprio;  // without what the customers withheld

  Currency Abatimentos() const { return BaseRetida + Isentas + Outras; }
  // Neither of them is shown below zero.
  Currency Deducao() const { return std::max(Abatimentos(), Currency()); }
  Currency Liquido() const { return std::max(Bruto - Deducao(), Currency()); }
};

struct TAliquota {
  Currency Aliquota;
  std::map<TDateTime, TDia> Dias = {};  // every day of the period
  TNumeros Canceladas = {};             // those that are listed apart from the days
};

class TServicos {
 public:
  TServicos();
  void Executar(int empresa, int estab, const TDatasPeriodo& dias);

  bool TemDocumentos() const { return !cdsDocFiscal.IsEmpty(); }
  // By rising rate. The cancelled documents show with the first one, each once.
  std::vector<TAliquota> PorAliquota(TRetencoes& retencoes) const;

 private:
  std::vector<TAliquota> Agrupar(TRetencoes& retencoes) const;
  TNumeros Canceladas() const;

  TnDMPowerParam FDMLcto{"TkTaxDPListarLctoFisTotal"};
  TnClientDataSet& cdsDocFiscal = FDMLcto.FindComponent("DataSetDocFiscal");
  TnClientDataSet& cdsImposto = FDMLcto.FindComponent("DataSetImposto");
  TDatasPeriodo FDias;
};

}  // namespace RptBookServiceShort
