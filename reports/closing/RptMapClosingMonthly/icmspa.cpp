// ICMS of PA: the quadros of debits, credits and balance, and the tax due of the month.
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

namespace {

// A rule closes only a quadro of several lines.
void ImprimirQuadro(TMapa& mapa, TnClientDataSet& linhas, std::string_view titulo) {
  mapa.Impressora.IniciarBloco(UpperCase(titulo));
  mapa.Impressora.IniciarLista();
  mapa.Impressora.ImprimirTabela(kLinhaValor, ComValor(linhas), kTextoEValor);
  if (linhas.RecordCount() > 1) mapa.Impressora.FinalizarBloco();
}

// Titles go to section 16 and lines to section 17, so a column is placed by moving labels of both
// sections.
void ImprimirAnexoIII(TMapa& mapa, TnClientDataSet& linhas) {
  constexpr TColuna kColunas[] = {{"DescrImposto", "R1", TForma::Texto}, {"ValorICMS", "R3"}, {"ValorResComp", "R4"}, {"ValorTotal", "R5"}};
  // Leaves before a label is touched or a block is started.
  if (ComValor(linhas, "ValorICMS").IsEmpty()) return;
  TnrwReport& relatorio = mapa.Impressora.Relatorio();
  // Takes hold of the labels before they are moved and keeps them until the function ends. A
  // further label moved below has to be named here too.
  const TScopedValores do_layout(relatorio, {"Etiqueta75", "Etiqueta76", "Etiqueta139"});
  // Both labels get the same left edge, 402, which keeps them in line with each other.
  relatorio.LabelByName("Etiqueta76").SetLeft(402);
  relatorio.LabelByName("Etiqueta139").SetLeft(402);
  relatorio.LabelByName("Etiqueta75").SetLeft(486);
  // From 486, a width of 192 carries the label to 678, which gives the long third caption its
  // room.
  relatorio.LabelByName("Etiqueta75").SetWidth(192);
  mapa.Impressora.IniciarBloco("IMPOSTO DEVIDO NO MÊS",
                               {16, {{"C1", "Descrição"}, {"C2", "ICMS"}, {"C3", "Ressarcimento/Compensação"}, {"C4", "Total"}}});
  mapa.Impressora.ImprimirTabela(17, linhas, kColunas);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace

// The three quadros share one layout and print in this order. The tax due comes last, with a
// layout of its own.
void ImprimirQuadrosPA(TMapa& mapa, TnDMPowerParam& provedor) {
  ImprimirQuadro(mapa, provedor.FindComponent("cdsQ18"), "Débitos do Imposto");
  ImprimirQuadro(mapa, provedor.FindComponent("cdsQ19"), "Créditos do Imposto");
  ImprimirQuadro(mapa, provedor.FindComponent("cdsQ20"), "Apuração do ICMS");
  ImprimirAnexoIII(mapa, provedor.FindComponent("cdsAnexoIII"));
}

}  // namespace RptMapClosingMonthly
