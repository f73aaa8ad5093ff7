// ICMS: the block of the establishment's state. That of one state at most prints for an establishment.
#include "reports/closing/RptMapClosingMonthly/states.h"

#include "reports/closing/RptMapClosingMonthly/blocks.h"

namespace RptMapClosingMonthly {

namespace {

// States whose block depends on the ICMS option in force, which names its state.
constexpr struct {
  const char* estado;
  void (*imprimir)(TMapa& mapa, const TOpcaoEmVigor& opcao);
} kPorOpcao[] = {{"PR", ImprimirICMSPR}};

}  // namespace

void ImprimirImpostosEstaduais(TMapa& mapa) {
  if (!mapa.ExistePeriodoApurado(kICMS)) return;
  const auto opcao = mapa.Opcao(kICMS);
  if (!opcao) return;
  for (const auto& [estado, imprimir] : kPorOpcao)
    if (opcao->Estado == estado) imprimir(mapa, *opcao);
}

}  // namespace RptMapClosingMonthly
