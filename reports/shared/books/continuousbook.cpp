/*
 * Prints an ICMS assessment book whose blocks follow one another under repeating titles.
 * ImprimirPeriodo assesses first, then prints the movement, the assessment and the states' pages;
 * between them it resets what a block leaves behind, the movement's heading and the titles of new
 * pages. Descriptions come from FCFOPs, which is loaded for each establishment before its periods
 * read their lines.
 */
#include "reports/shared/books/continuousbook.h"

#include "reports/shared/blocks/columns.h"

TLivroICMSContinuo::TLivroICMSContinuo(TnrwReport& report, TConfigLivroEstado estado) : TLivroICMSEstado(report, std::move(estado)) {
  // The base constructor has already filled FConfig with false and kFim, so both have to be set
  // after it, in the body.
  FConfig.AvisarDiasAnteriores = true;
  FConfig.PaginaRiscada.Fim = kFimBloco;
}

void TLivroICMSContinuo::IniciarEstab() {
  TLivroICMSEstado::IniciarEstab();
  FCFOPs.Carregar(FCodigoEmpresa, FCodigoEstab);
}

void TLivroICMSContinuo::ImprimirPeriodo() {
  Apurar();
  ImprimirMovimento();
  RepParam("pTipoMovimento", "");
  ImprimirApuracao();
  RepetirTitulos({});
  ImprimirTributos();
}

TLinhasCFOP TLivroICMSContinuo::LerMovimento(const char* resultado, const TColunasCFOP& colunas) {
  TLinhasCFOP linhas = LerLinhas(FDM.FindComponent(resultado), colunas);
  FCFOPs.Descrever(linhas);
  return linhas;
}

void TLivroICMSContinuo::ImprimirDirecao(const TDirecaoGrade& direcao, const TLinhasCFOP& linhas) {
  const bool separados = FImpMovimento == kSeparados;
  // Printed apart, a direction begins on a new page under its own title; together, both stand
  // under kTituloConjunto and no page end is forced here.
  if (separados) RepEndOfPage(true);
  RepParam("pTipoMovimento", separados ? direcao.Titulo : kTituloConjunto);
  const TGradeCFOP grade(*this, {.Linha = kLinhaGrade,
                                 .Rotulo = "pDescrCFOP",
                                 .Medida = {kLinhaGrade},
                                 .DescricaoInteira = true,
                                 .TotaisEmNegrito = FConfigEstado.TotaisEmNegrito});
  IniciarGrade(direcao.Operacao, direcao.Imposto, grade, linhas);
  grade.Imprimir(linhas, direcao.TotalGeral);
}

void TLivroICMSContinuo::AbrirResumo(std::string_view titulo) {
  // Cleared first, because the heading may turn the page and the titles of the block before would
  // stand above it.
  RepetirTitulos({});
  ImprimirCabecalhoResumo(titulo);
  RepetirTitulos({kTituloBloco, kFimBloco});
}

void TLivroICMSContinuo::ImprimirDebitosEstaduais(const char* resultado) {
  constexpr int kColunasDebitos = 15, kLinhaDebitos = 16, kRegua = 17;
  constexpr TColuna kColunas[] = {{"DataInicial", "pDataInicialImp", TForma::Texto},
                                  {"DataFinal", "pDataFinalImp", TForma::Texto},
                                  {"DataVencimento", "pDataVencImp", TForma::Texto},
                                  {"CodigoImposto", "pCodigoImposto", TForma::Texto},
                                  {"ValorDebito", "pValor"}};
  TnClientDataSet& debitos = FDM.FindComponent(resultado);
  if (debitos.IsEmpty()) return;
  RepetirTitulos({});
  if (!Relatorio().CanPrintSection({{kTituloBloco}, {kColunasDebitos}, {kRegua}, {kLinhaDebitos}})) RepEndOfPage(true);
  RepParam("pTipoResumo", "Débitos Estaduais");
  const std::vector<int> titulos{kTituloBloco, kColunasDebitos, kRegua};
  for (const int secao : titulos) RepPrintSection(secao);
  // Registered only now: a page turned at the check above would print them, and the loop would
  // print them again.
  RepetirTitulos(titulos);
  for (debitos.First(); !debitos.Eof(); debitos.Next()) {
    PreencherValores(*this, debitos, kColunas);
    RepPrintSection(kLinhaDebitos);
  }
}
