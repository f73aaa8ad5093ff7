/*
 * Sets a report's paper and orientation, then gives each listed object its position, width or
 * visibility for that orientation.
 */
#include "reports/books/pagesetup.h"

namespace {

void Ajustar(TnpqLabel objeto, TAjustePagina::TPropriedade propriedade, int valor) {
  switch (propriedade) {
    case TAjustePagina::Esquerda: return objeto.SetLeft(valor);
    case TAjustePagina::Largura: return objeto.SetWidth(valor);
    case TAjustePagina::Visivel: return objeto.SetVisible(valor != 0);
  }
}

}  // namespace

void AjustarPagina(TnrwReport& report, bool paisagem, bool sempre_carta, std::span<const TAjustePagina> ajustes) {
  const auto atual = report.Pagina();
  // Paper of 11 by 8.5 is what this branch leaves behind, so a later portrait run has to recognise
  // it.
  if (paisagem) report.SetPagina({true, 11, 8.5});
  else if (sempre_carta || (atual.Largura == 11 && atual.Altura == 8.5)) report.SetPagina({false, 8.5, 11});
  else report.SetPagina({false, atual.Largura, atual.Altura});

  for (const TAjustePagina& ajuste : ajustes) {
    const int valor = paisagem ? ajuste.Paisagem : ajuste.Retrato;
    // "Linha" with Numerados 3 sets Linha1 to Linha3 in the loop, which does not run for 0.
    if (ajuste.Numerados == 0) Ajustar(report.LabelByName(ajuste.Objeto), ajuste.Propriedade, valor);
    for (int i = 1; i <= ajuste.Numerados; ++i) Ajustar(report.LabelByName(ajuste.Objeto + IntToStr(i)), ajuste.Propriedade, valor);
  }
}
