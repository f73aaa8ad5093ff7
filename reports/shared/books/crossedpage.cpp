/*
 * Crosses out the rest of a page through the section, label and value that TPaginaRiscada names.
 * Diagonals and notice share that one label, so the notice's style is undone before the second
 * diagonal.
 */
#include "reports/shared/books/crossedpage.h"

void ImprimirPaginaRiscada(const TnrwBaseDll& report, const TPaginaRiscada& pagina, std::string_view aviso) {
  const auto diagonal = [&](int linha) { return StringOfChar(" ", linha * pagina.Passo) + "**"; };
  const auto cabe = [&](int secao) { return report.Relatorio().CanPrintSection(secao); };
  for (int linha = pagina.Primeira; linha <= pagina.Linhas; ++linha) {
    report.RepParam(pagina.Valor, diagonal(linha));
    report.RepPrintSection(pagina.Secao);
  }

  TnpqLabel rotulo = report.Relatorio().LabelByName(pagina.Rotulo);
  const bool em_branco = aviso == kEmBranco;
  rotulo.SetAlignment(TAlignment::Centred);
  rotulo.SetBold(em_branco);
  rotulo.SetFontSize(em_branco ? 12 : 8);
  report.RepParam(pagina.Valor, aviso);
  report.RepPrintSection(pagina.Secao);
  rotulo.SetAlignment(TAlignment::Left);
  rotulo.SetBold(false);
  rotulo.SetFontSize(8);

  // The notice's length moves the second diagonal on: 40 characters and the default 15 give 55, so
  // its first line has (55 + 1) * 3 = 168 blanks.
  const int recuo = Length(aviso) + pagina.Deslocamento;
  for (int linha = 1; linha <= pagina.Linhas && cabe(pagina.Secao); ++linha) {
    report.RepParam(pagina.Valor, diagonal(recuo + linha));
    report.RepPrintSection(pagina.Secao);
  }
  if (pagina.Fim > 0 && cabe(pagina.Fim)) report.RepPrintSection(pagina.Fim);
}
