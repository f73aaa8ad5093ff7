// ICMS: the block of the establishment's state, then the substitution tax of every state.
#include "reports/closing/RptMapClosingMonthly/states.h"

#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/statelists.h"

namespace RptMapClosingMonthly {

namespace {

// Beside the states of statelists.h.
constexpr struct {
  const char* sigla;
  void (*imprimir)(TMapa& mapa);
} kEstados[] = {{"AL", ImprimirICMSAL}, {"GO", ImprimirICMSGO}, {"MT", ImprimirICMSMT}, {"PE", ImprimirICMSPE},
                {"PR", ImprimirICMSPR}, {"RJ", ImprimirICMSRJ}, {"RS", ImprimirICMSRS}, {"SC", ImprimirICMSSC}};

}  // namespace

void ImprimirImpostosEstaduais(TMapa& mapa) {
  if (!mapa.ExistePeriodoApurado(kICMS)) return;
  ImprimirListasDoEstado(mapa);
  for (const auto& [sigla, imprimir] : kEstados)
    if (mapa.FSiglaEstado == sigla) imprimir(mapa);
  const auto opcao = mapa.Opcao(kICMS);
  if (!opcao) return;
  if (opcao->SemTabelaPropria()) ImprimirICMSOutrosEstados(mapa);
  ImprimirSubstTributaria(mapa);
}

}  // namespace RptMapClosingMonthly
