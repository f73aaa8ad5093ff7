/*
 * Prints the rest of a page line by line through one section, whose label shows the asterisks and
 * the notice in turn. The first diagonal prints all its lines unasked, while the second and the
 * closing section stop where the page is full.
 */
#include "reports/shared/crossedpage.h"

void ImprimirPaginaRiscada(const TnrwBaseDll& report, const TPaginaRiscada& pagina, std::string_view aviso) {
  const auto diagonal = [&](int linha) { return StringOfChar(" ", linha * pagina.Passo) + "**"; };
  const auto cabe = [&](int secao) { return report.Relatorio().CanPrintSection(secao); };
  for (int linha = pagina.Primeira; linha <= pagina.Linhas; ++linha) {
    report.RepParam(pagina.Valor, diagonal(linha));
    report.RepPrintSection(pagina.Secao);
  }

  TnpqLabel rotulo = report.Relatorio().LabelByName(pagina.Rotulo);
  const auto destacar = [&](bool destaque) {
    if (!pagina.DestacarVerso) return;
    rotulo.SetBold(destaque);
    rotulo.SetFontSize(destaque ? 12 : 8);
  };
  rotulo.SetAlignment(TAlignment::Centred);
  destacar(aviso == kEmBranco);
  report.RepParam(pagina.Valor, aviso);
  report.RepPrintSection(pagina.Secao);
  // The diagonals use the same label, and their indent is made of blanks, so it must be aligned
  // left again before the second one.
  rotulo.SetAlignment(TAlignment::Left);
  destacar(false);

  // This counts steps, not blanks: a notice of length 40, Deslocamento 15 and a step of 3 put the
  // first line behind (55 + 1) * 3 = 168 blanks.
  const int recuo = Length(aviso) + pagina.Deslocamento;
  const int passo = pagina.SegundoPasso > 0 ? pagina.SegundoPasso : pagina.Passo;
  const int linhas = pagina.SegundasLinhas > 0 ? pagina.SegundasLinhas : pagina.Linhas;
  for (int linha = 1; linha <= linhas && cabe(pagina.Secao); ++linha) {
    report.RepParam(pagina.Valor, StringOfChar(" ", (recuo + linha) * passo) + "**");
    report.RepPrintSection(pagina.Secao);
  }
  const bool fecha = pagina.Fim > 0 && (pagina.FimNoTexto || report.ModoGrafico());
  if (fecha && cabe(pagina.Fim)) report.RepPrintSection(pagina.Fim);
}
