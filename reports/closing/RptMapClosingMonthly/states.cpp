// ICMS: the block of the establishment's state, then the substitution tax of every state.
#include "reports/closing/RptMapClosingMonthly/states.h"

#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/statelists.h"

namespace RptMapClosingMonthly {

namespace {

// Beside the states of statelists.h.
constexpr struct {
  const char* estado;
  void (*imprimir)(TMapa& mapa);
} kPorEstado[] = {{"PE", ImprimirICMSPE}, {"MT", ImprimirICMSMT}, {"RJ", ImprimirICMSRJ}, {"GO", ImprimirICMSGO}};

// Blocks that depend on the ICMS option in force, which names its state. "OT" is any without an option table of its
// own; some of these have a block above as well.
constexpr struct {
  const char* estado;
  void (*imprimir)(TMapa& mapa, const TOpcaoEmVigor& opcao);
} kPorOpcao[] = {{"RS", ImprimirICMSRS}, {"SC", ImprimirICMSSC}, {"PR", ImprimirICMSPR}, {"AL", ImprimirICMSAL}, {"OT", ImprimirICMSOutrosEstados}};

}  // namespace

void ImprimirImpostosEstaduais(TMapa& mapa) {
  if (!mapa.ExistePeriodoApurado(kICMS)) return;
  ImprimirListasDoEstado(mapa);
  for (const auto& [estado, imprimir] : kPorEstado)
    if (mapa.FSiglaEstado == estado) imprimir(mapa);
  const auto opcao = mapa.Opcao(kICMS);
  if (!opcao) return;
  for (const auto& [estado, imprimir] : kPorOpcao)
    if (opcao->Estado == estado) imprimir(mapa, *opcao);
  ImprimirSubstTributaria(mapa);
}

}  // namespace RptMapClosingMonthly
