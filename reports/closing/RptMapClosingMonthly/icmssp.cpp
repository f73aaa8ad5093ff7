// ICMS of SP: the lines of the assessment with their codes.
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

// Headings are of type 1, and have no value.
void ImprimirApuracaoSP(TMapa& mapa, TnDMPowerParam& provedor) {
  constexpr int kLinha = 29, kTitulo = 1;
  TnClientDataSet& linhas = provedor.FindComponent("cdsProp");
  mapa.Impressora.IniciarBloco("APURAÇÃO DO ICMS / SP", {.Secao = kLinha, .Valores = {"Classificação", "Descrição", "", "Valor"}});
  for (linhas.First(); !linhas.Eof(); linhas.Next())
    mapa.Impressora.ImprimirValores(kLinha, {linhas["CodigoOperacao"].AsString(), linhas["Descricao"].AsString(), "",
                                             linhas["TipoRegistro"].AsInteger() == kTitulo ? "" : Dinheiro(linhas["Valor"].AsFloat())});
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
