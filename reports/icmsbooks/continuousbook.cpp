/*
 * Runs a period as a fixed sequence: the figures are assessed first, then come the entries and
 * exits, the assessment and the taxes, each through a step that the state's book can supply. The
 * blocks share FTitulos, which holds the titles to be repeated on following pages. Each block
 * therefore ends the titles of the one before it prints its own, or a page break would bring back
 * the wrong ones.
 */
#include "reports/icmsbooks/continuousbook.h"

#include "reports/shared/columns.h"

void TLivroICMSContinuo::ImprimirPeriodo() {
  ApurarPeriodo();
  ImprimirMovimento();
  // Cleared between the two parts, so that a value left from the grids doesn't stay set during the
  // assessment.
  RepParam("pTipoMovimento", "");
  ImprimirApuracao();
  // The last summary opened by AbrirResumo still has its title on repeat; it must not return above
  // the taxes.
  FTitulos.Encerrar();
  ImprimirTributos();
}

void TLivroICMSContinuo::ImprimirDirecao(const TDirecaoGrade& direcao, const TLinhasCFOP& linhas, bool totais_em_negrito) {
  if (Separados()) RepEndOfPage(true);
  MostrarTitulos(Separados() ? direcao.Titulo : kTituloConjunto, direcao.Operacao, direcao.Imposto);
  const TGradeCFOP grade(
      *this, {.Linha = kLinhaGrade, .Rotulo = "pDescrCFOP", .Medida = {kLinhaGrade}, .RestoEmBranco = true, .TotaisEmNegrito = totais_em_negrito});
  AbrirGrade(direcao, grade, linhas);
  grade.Imprimir(linhas, direcao.TotalGeral);
}

void TLivroICMSContinuo::AbrirResumo(std::string_view titulo) {
  FTitulos.Encerrar();
  ImprimirCabecalhoResumo(titulo);
  // Set only after the heading has printed, so the title repeats from the next page on.
  FTitulos.Repetir({{kTituloBloco}, {kFimBloco}});
}

void TLivroICMSContinuo::ImprimirDebitosEstaduais(const char* resultado) {
  constexpr int kTitulosDebitos = 15, kLinhaDebitos = 16, kRegua = 17;
  constexpr TColuna kColunas[] = {{"DataInicial", "pDataInicialImp", TForma::Data},
                                  {"DataFinal", "pDataFinalImp", TForma::Data},
                                  {"DataVencimento", "pDataVencImp", TForma::Data},
                                  {"CodigoImposto", "pCodigoImposto", TForma::Texto},
                                  {"ValorDebito", "pValor"}};
  TnClientDataSet& debitos = FDM.FindComponent(resultado);
  if (debitos.IsEmpty()) return;
  FTitulos.Encerrar();
  // Asks for room for the titles, the rule and one line together, so that the titles never stand
  // alone at the foot of a page.
  QuebrarSeNaoCouber({{kTituloBloco}, {kTitulosDebitos}, {kRegua}, {kLinhaDebitos}});
  RepParam("pTipoResumo", "Débitos Estaduais");
  FTitulos.Imprimir({{kTituloBloco}, {kTitulosDebitos}, {kRegua}});
  for (debitos.First(); !debitos.Eof(); debitos.Next()) {
    PreencherValores(*this, debitos, kColunas);
    RepPrintSection(kLinhaDebitos);
  }
}
