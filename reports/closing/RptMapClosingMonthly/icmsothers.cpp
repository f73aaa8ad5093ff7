// ICMS of the states without an option table of their own: the statement, the state debts and the operations.
#include "reports/closing/RptMapClosingMonthly/lists.h"
#include "reports/closing/RptMapClosingMonthly/operations.h"
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

void ImprimirICMSOutrosEstados(TMapa& mapa) {
  constexpr TOperacoes kOperacoes = {1598, 1617};
  TnClientDataSet& linhas = mapa.ExecutarDoEstab("TkTaxDPGerarICMSOutrosEstados", {{"pDetalhar", 0}}).FindComponent("cdsDados");
  if (linhas.IsEmpty()) return;
  mapa.Impressora.IniciarBloco("IMPOSTOS ESTADUAIS - ICMS/OUTROS ESTADOS");
  ImprimirLista(mapa, linhas, {.Omitir = TOmitir::NaoPositivos, .Sequencia = TLista::TSequencia::Mostrada});
  ImprimirDebitos(mapa, "DEBITOESTADUAL");
  ImprimirOutrasOperacoes(mapa, kOperacoes);
  ImprimirOperacoesComplementares(mapa, kOperacoes);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
