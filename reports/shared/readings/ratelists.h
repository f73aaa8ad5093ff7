// The taxes of fiscal-printer readings by rate: two lists, ICMS and ISS, that print side by side.
#pragma once

#include "platform/platform.h"

struct TTaxaLeitura {
  Currency Aliquota, Base, Valor;
};

struct TTaxasLeitura {
  std::vector<TTaxaLeitura> ICMS, ISS;

  bool Vazias() const { return ICMS.empty() && ISS.empty(); }
  // Adds rate by rate. The rates stay in order.
  void Somar(const TTaxasLeitura& parcela);
};

// The columns BASECALCULOICMS, ALIQICMS and VALORICMS of a query, or those of ISSQN.
std::vector<TTaxaLeitura> LerTaxas(TnClientDataSet rows, std::string_view imposto);

// Prints a line for each pair until both lists end. Where one is shorter its columns stay empty.
void ImprimirTaxas(const TnrwBaseDll& report, int secao, const TTaxasLeitura& taxas);
