// ICMS of RN: the balances and the obligations, as two groups of one block.
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

// One rule closes both groups. The subtitle of the state stands also above none.
void ImprimirGruposRN(TMapa& mapa, TnDMPowerParam& provedor) {
  constexpr TLista kTodasAsLinhas = {.Descricao = "Descr", .Omitir = TOmitir::Nada, .MostrarZero = true};
  mapa.Impressora.IniciarBloco("APURAÇÃO DO ICMS / RN", {.Secao = 0});
  mapa.Impressora.ImprimirTitulos(kLinhaValor);
  mapa.Impressora.IniciarBloco("Apuração dos Saldos");
  ImprimirLista(mapa, provedor.FindComponent("cdsApuracao"), kTodasAsLinhas);
  mapa.Impressora.IniciarBloco("Obrigações a Recolher");
  ImprimirLista(mapa, provedor.FindComponent("cdsICMS"), kTodasAsLinhas);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
