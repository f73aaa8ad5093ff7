#include "reports/books/RptBookOut/statesummary.h"

#include <utility>

namespace RptBookOut {

void TResumosSaida::ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados) const {
  struct TClasse {
    const char *Codigo, *Condicao, *Titulo;
  };
  constexpr TClasse kClasses[] = {{"1", "Contribuinte = 1", "** Operações com contribuintes"},
                                  {"0", "(Contribuinte is null or Contribuinte <> 1)", "** Operações com não contribuintes"}};
  const std::string periodo = totais.GetFilter();
  bool primeira = true;
  for (const TClasse& classe : kClasses) {
    totais.SetFilter(periodo + " and " + classe.Condicao);
    if (totais.IsEmpty()) continue;
    // Never a title alone.
    const bool nova_pagina = livro_.QuebrarSeNaoCouber({{kLinha, 2}, {livro_.ModoGrafico() ? kMedida : kLinha}}, SecaoFim());
    if (!std::exchange(primeira, false) && !nova_pagina) ImprimirLinhaEmBranco();
    linha_.Limpar();
    livro_.RepParam("pDescricao", classe.Titulo);
    ImprimirLinha(false);
    ImprimirEstados(totais, estados, classe.Codigo);
  }
  FecharQuadro();
}

}  // namespace RptBookOut
