// ISSQN: the statement of the month, the municipal debts and the operations.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/lists.h"
#include "reports/closing/RptMapClosingMonthly/operations.h"

namespace RptMapClosingMonthly {

namespace {

constexpr TOperacoes kOperacoes = {440, 475};

}  // namespace

// Without an assessment of ISSQN the provider is not even run. The list has no Titulo, so it stays
// a table of this block, and when it is empty the debts and operations still print.
void ImprimirISSQN(TMapa& mapa) {
  if (!mapa.Apura(kISSQN)) return;
  TnDMPowerParam& provedor = mapa.ExecutarDoEstab("TkTaxDPGerarISSQN");
  mapa.Impressora.IniciarBloco("IMPOSTOS MUNICIPAIS");
  ImprimirListaDoMes(mapa, provedor.FindComponent("cdsDados"), "Apuração do ISSQN");
  // This table name makes ImprimirDebitos keep only rows with FORMADEBITO 2.
  ImprimirDebitos(mapa, "DEBITOMUNICIPAL");
  ImprimirOutrasOperacoes(mapa, kOperacoes);
  ImprimirOperacoesComplementares(mapa, kOperacoes);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
