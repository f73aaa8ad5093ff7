// What the blocks of several states have alike: state debts, and lines of text and value.
#pragma once

#include "reports/closing/RptMapClosingMonthly/lists.h"

namespace RptMapClosingMonthly {

// How debts show: their section, its titles, and the places of a line.
struct TFormaDebitos {
  int Secao;
  const char* Titulos;
  TStrings (*Linha)(const TnClientDataSet& debito);
};
extern const TFormaDebitos kDebitosPorPeriodo;
// A block of its own, under the subtitle or, without one, below a line that names it.
void ImprimirDebitosEstaduais(TMapa& mapa, TnClientDataSet& debitos, const TFormaDebitos& forma, std::string_view subtitulo = "");

// The rows whose value is not zero.
TnClientDataSet& ComValor(TnClientDataSet& linhas, const std::string& coluna = "Valor");
// Their text and value, in lines of kLinhaValor.
inline constexpr TColuna kTextoEValor[] = {{"Descr", "R1", TForma::Texto}, {"Valor", "R2"}};

}  // namespace RptMapClosingMonthly
