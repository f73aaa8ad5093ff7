/*
 * Loads the observations of a book and prints them in the layout that the sections describe.
 * Carregar has to run before Imprimir, which walks the rows that it left in FDMObs. A text either
 * goes whole into one section or is wrapped by ImprimirQuebrado.
 */
#include "reports/shared/observations.h"

#include "reports/shared/wrappedtext.h"

bool TObservacoesLivro::Carregar(int tipo_livro, int empresa, int estab, const TDatasPeriodo& dias) {
  FDMObs.SetParam("pTipoLivro", tipo_livro);
  FDMObs.Executar(empresa, estab, dias);
  return !FDMObs.FindComponent("nClientDataSet").IsEmpty();
}

void TObservacoesLivro::Imprimir() {
  TnClientDataSet& observacoes = FDMObs.FindComponent("nClientDataSet");
  const bool quebra = livro_.ModoGrafico() || secoes_.LinhaTexto == 0;
  for (observacoes.First(); !observacoes.Eof(); observacoes.Next()) {
    const std::string texto = observacoes["Texto"].AsString();
    if (quebra) {
      ImprimirQuebrado(texto);
    } else {
      livro_.RepParam(secoes_.Valor, texto);
      livro_.RepPrintSection(secoes_.LinhaTexto);
    }
  }
  // One closing rule for all texts, unless each has printed its own; without observations there is
  // none.
  if (quebra && !secoes_.FimPorTexto && !observacoes.IsEmpty()) livro_.ImprimirSeCouber(secoes_.Fim);
}

// A text in as many lines as it takes, and a blank one behind it where the closing rule fits too.
void TObservacoesLivro::ImprimirQuebrado(const std::string& texto) const {
  TnrwReport& relatorio = livro_.Relatorio();
  for (const std::string& linha : QuebrarTexto(relatorio, texto, secoes_.Rotulo, secoes_.TextoLivre)) {
    // Checked before every line, so that a page can break in the middle of a text.
    livro_.QuebrarSeNaoCouber({{secoes_.Medida}}, secoes_.Fim);
    livro_.RepParam(secoes_.Valor, linha);
    livro_.RepPrintSection(secoes_.Linha);
  }
  if (secoes_.FimPorTexto) return livro_.ImprimirSeCouber(secoes_.Fim);
  livro_.RepParam(secoes_.Valor, "");
  // Without a section of its own the blank line is an ordinary line, which is why its value was
  // emptied just before.
  const int branco = secoes_.Branco > 0 ? secoes_.Branco : secoes_.Linha;
  if (relatorio.CanPrintSection({{branco}, {secoes_.Fim}})) livro_.RepPrintSection(branco);
}
