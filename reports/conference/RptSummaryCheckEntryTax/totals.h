// The amounts of taxes, and the lines that total them.
#pragma once

#include "reports/conference/RptSummaryCheckEntryTax/parameters.h"

namespace RptSummaryCheckEntryTax {

// The sections that more than one file prints.
constexpr int kTitulosTotais = 10, kRegra = 11, kTotal = 14, kSeparador = 19;
constexpr int kMedidaDeLinha = 15;  // never printed: its height is what a line and its end need

// The amounts of a tax line, or of all that were added.
struct TRecTotal {
  Currency ValorContabil = {}, BaseImposto = {}, ValorImposto = {}, IsentasImposto = {}, OutrasImposto = {};
  int Contador = 0;  // how many were added

  void Somar(const TRecTotal& parcela);
};

struct TMapRecTotal {
  MAP_FIELDS(VALORCONTABIL, BASEIMPOSTO, VALORIMPOSTO, ISENTASIMPOSTO, OUTRASIMPOSTO)
  TRecTotal Ler() const;
};

std::string GetDescricaoImposto(int tipo_imposto);
// An amount of a document. From a million on it has no points, to fit its column.
std::string FormatValor(double valor);
inline std::string FormatValor(Currency valor) { return FormatValor(valor.AsFloat()); }

// Begins a block of totals under its column titles, with a rule below them if asked for, or on a new page, whose header
// has them already.
void AbrirTotais(const TnrwBaseDll& report, const std::string& titulo, bool com_regra);
// Prints a line of such a block; without any amount there is none. Some taxes show nothing but their value.
void ImprimirTotal(const TnrwBaseDll& report, const std::string& descricao, int tipo_imposto, const TRecTotal& total, bool so_valor = false);

}  // namespace RptSummaryCheckEntryTax
