// ICMS: the block of the establishment's state, then the substitution tax of every state.
#include "reports/closing/RptMapClosingMonthly/states.h"

#include "reports/closing/RptMapClosingMonthly/blocks.h"

namespace RptMapClosingMonthly {

namespace {

// Blocks that depend on the ICMS option in force, which names its state; "OT" is any without options of its own.
constexpr struct {
  const char* estado;
  void (*imprimir)(TMapa& mapa, const TOpcaoEmVigor& opcao);
} kPorOpcao[] = {{"RS", ImprimirICMSRS}, {"SC", ImprimirICMSSC}, {"PR", ImprimirICMSPR}, {"OT", ImprimirICMSOutrosEstados}};

}  // namespace

void ImprimirImpostosEstaduais(TMapa& mapa) {
  if (!mapa.ExistePeriodoApurado(kICMS)) return;
  const auto opcao = mapa.Opcao(kICMS);
  if (!opcao) return;
  for (const auto& [estado, imprimir] : kPorOpcao)
    if (opcao->Estado == estado) imprimir(mapa, *opcao);
  ImprimirSubstTributaria(mapa);
}

}  // namespace RptMapClosingMonthly
