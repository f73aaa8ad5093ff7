// ICMS of MS, behind the assessment: the difference of rates to receive, and the tax to pay.
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

namespace {

void ImprimirDiferencialAliquotas(TMapa& mapa, TnClientDataSet& linhas) {
  constexpr TColuna kColunas[] = {{"Descricao", "R1", TForma::Texto}, {"ValorBaseCalculo", "R2"}, {"ValorAliq", "R4"}, {"ValorImposto", "R3"}};
  mapa.Impressora.IniciarBloco("DIFERENCIAL DE ALÍQUOTAS A RECEBER", {42});
  mapa.Impressora.ImprimirTabela(43, ComValor(linhas, "ValorImposto"), kColunas);
  mapa.Impressora.FinalizarBloco();
}

void ImprimirImpostoARecolher(TMapa& mapa, TnClientDataSet& linhas) {
  constexpr TColuna kColunas[] = {{"CodigoImposto", "R1", TForma::Texto}, {"DataVencimento", "R2", TForma::Data}, {"ValorDebito", "R3"}};
  // Columns that take the place of the one to their left, in the titles and in the lines.
  constexpr std::pair<const char*, const char*> kTrocas[] = {{"Etiqueta65", "Etiqueta64"}, {"Etiqueta130", "Etiqueta129"}};
  if (ComValor(linhas, "ValorDebito").IsEmpty()) return;
  TnrwReport& relatorio = mapa.Impressora.Relatorio();
  const TScopedValores do_layout(relatorio, {"Etiqueta64", "Etiqueta65", "Etiqueta129", "Etiqueta130"});
  for (const auto& [fica, sai] : kTrocas) {
    TnpqLabel mostrada = relatorio.LabelByName(fica), oculta = relatorio.LabelByName(sai);
    mostrada.SetLeft(oculta.Left());
    mostrada.SetWidth(oculta.Width());
    oculta.SetVisible(false);
  }
  mapa.Impressora.IniciarBloco("IMPOSTO A RECOLHER", {38});
  mapa.Impressora.ImprimirTabela(39, linhas, kColunas);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace

void ImprimirComplementosMS(TMapa& mapa, TnDMPowerParam& provedor) {
  ImprimirDiferencialAliquotas(mapa, provedor.FindComponent("cdsDifAliq"));
  ImprimirImpostoARecolher(mapa, provedor.FindComponent("cdsImpostoRecolher"));
}

}  // namespace RptMapClosingMonthly
