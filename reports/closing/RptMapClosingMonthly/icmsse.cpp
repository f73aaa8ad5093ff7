// ICMS of SE: debits, credits and balances.
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

// A blank line stands above each list.
void ImprimirListasSE(TMapa& mapa, TnDMPowerParam& provedor) {
  constexpr TLista kListas[] = {{.Dados = "cdsDebitosImposto", .Titulo = "Débitos Impostos", .Descricao = "DESCROPERACAOFIS"},
                                {.Dados = "cdsCreditosImposto", .Titulo = "Créditos Imposto", .Descricao = "DESCROPERACAOFIS"},
                                {.Dados = "cdsSaldo", .Titulo = "Apuração Saldos", .Descricao = "DESCROPERACAOFIS"}};
  for (const TLista& lista : kListas) {
    TnClientDataSet& linhas = provedor.FindComponent(lista.Dados);
    if (!ComValor(linhas).IsEmpty()) mapa.Impressora.ImprimirLinhaEmBranco();
    ImprimirLista(mapa, linhas, lista);
  }
}

}  // namespace RptMapClosingMonthly
