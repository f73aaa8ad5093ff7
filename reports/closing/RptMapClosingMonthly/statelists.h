// States whose block is what one provider returns: lists, often with the state debts behind them.
#pragma once

#include "reports/closing/RptMapClosingMonthly/lists.h"

namespace RptMapClosingMonthly {

// The block of the establishment's state, if it is one of these.
void ImprimirListasDoEstado(TMapa& mapa);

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

// What a state prints behind its lists, or in place of them.
void ImprimirComplementosRO(TMapa& mapa, TnDMPowerParam& provedor);
void ImprimirComplementosMS(TMapa& mapa, TnDMPowerParam& provedor);
void ImprimirQuadrosPA(TMapa& mapa, TnDMPowerParam& provedor);
void ImprimirGruposPB(TMapa& mapa, TnDMPowerParam& provedor);

}  // namespace RptMapClosingMonthly
