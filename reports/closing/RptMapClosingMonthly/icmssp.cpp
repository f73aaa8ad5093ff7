// ICMS of SP: the lines of the assessment with their codes.
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

// Headings are of type 1, and have no value.
void ImprimirApuracaoSP(TMapa& mapa, TnDMPowerParam& provedor) {
  constexpr int kLinha = 29, kTitulo = 1;
  TnClientDataSet& linhas = provedor.FindComponent("cdsProp");
  mapa.Impressora.IniciarBloco("APURAÇÃO DO ICMS / SP", {.Secao = kLinha, .Valores = {"Classificação", "Descrição", "", "Valor"}});
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    const std::string codigo = linhas["CodigoOperacao"].AsString(), descricao = linhas["Descricao"].AsString();
    if (linhas["TipoRegistro"].AsInteger() == kTitulo) mapa.Impressora.ImprimirComSeguinte(kLinha, {codigo, descricao});
    else mapa.Impressora.ImprimirValores(kLinha, {codigo, descricao, "", Dinheiro(linhas["Valor"].AsFloat())});
  }
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
