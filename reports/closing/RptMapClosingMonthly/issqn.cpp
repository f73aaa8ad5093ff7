// ISSQN: the statement of the month, the municipal debts and the operations.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/lists.h"
#include "reports/closing/RptMapClosingMonthly/operations.h"

namespace RptMapClosingMonthly {

void ImprimirISSQN(TMapa& mapa) {
  constexpr TOperacoes kOperacoes = {440, 475};
  if (!mapa.Apura(kISSQN)) return;
  TnDMPowerParam& provedor = mapa.ExecutarDoEstab("TkTaxDPGerarISSQN");
  mapa.Impressora.IniciarBloco("IMPOSTOS MUNICIPAIS");
  ImprimirLista(mapa, provedor.FindComponent("cdsDados"),
                {.TextoColuna = "Apuração do ISSQN", .Omitir = TOmitir::NaoPositivos, .Sequencia = TLista::TSequencia::Mostrada});
  ImprimirDebitos(mapa, "DEBITOMUNICIPAL");
  ImprimirOutrasOperacoes(mapa, kOperacoes);
  ImprimirOperacoesComplementares(mapa, kOperacoes);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
