/*
 * Prints the summary by state in two parts, taxpayers first, and empties the line's values before
 * a title is filled in.
 */
#include "reports/books/RptBookOut/statesummary.h"

namespace RptBookOut {

void TResumosSaida::ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados) const {
  // The second filter takes null too, matching ClasseDaPessoa, which gives "0" for whatever is not
  // 1.
  constexpr TParte kPartes[] = {{"** Operações com contribuintes", "Contribuinte = 1", "1"},
                                {"** Operações com não contribuintes", "(Contribuinte is null or Contribuinte <> 1)", "0"}};
  ImprimirPartes(totais, estados, kPartes);
}

void TResumosSaida::PreencherTitulo(const std::string& titulo) const {
  linha_.Limpar();
  TResumos::PreencherTitulo(titulo);
}

}  // namespace RptBookOut
