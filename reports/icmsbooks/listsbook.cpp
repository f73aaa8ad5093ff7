/*
 * Prints a month as two directions, each with its CFOP grid and the credits or debits under it,
 * and then lets the derived book print the balances. Both directions are read before printing
 * starts, because an empty month opens with its crossed-out pages. A TDirecao names the datasets
 * and columns of one direction, so the same code serves both. Lists open through AbrirLista, which
 * hands their titles to FTitulos to go on with them on later pages.
 */
#include "reports/icmsbooks/listsbook.h"

constexpr int kSeparadorTexto = 20, kLinhaDetalhe = 21;

struct TLivroListasICMS::TDirecao {
  const char* Movimento;
  const char* Imposto;
  const char* Tipo;  // the column that tells which rows are left out
  int Omitido;
  const char* Resumo;
  const char* TituloResumo;
};

// Entries are left out where TipoReg is 1, exits where CFOP is 0.
const TLivroListasICMS::TDirecao TLivroListasICMS::kEntradasComCreditos{"cdsEntradas", "ICMSCreditado",     "TipoReg", 1,
                                                                        "cdsCreditos", "Crédito do Imposto"};
const TLivroListasICMS::TDirecao TLivroListasICMS::kSaidasComDebitos{"cdsSaidas", "ICMSDebitado", "CFOP", 0, "cdsDebitos", "Débito do Imposto"};

void TLivroListasICMS::ImprimirBlocos() {
  const TLinhasCFOP entradas = LerDirecao(kEntradasComCreditos), saidas = LerDirecao(kSaidasComDebitos);
  // The month goes on after the crossed-out pages: a direction without lines can still have
  // credits or debits, and the balances follow in either case.
  if (entradas.empty() && saidas.empty()) ImprimirMesSemMovimento();
  ImprimirDirecao(FDeclaracao.Entradas, entradas, kEntradasComCreditos);
  ImprimirDirecao(FDeclaracao.Saidas, saidas, kSaidasComDebitos);
  RepParam("pTipoMovimento", "");
  ImprimirSaldos();
}

// The grid, and the credits or debits that belong to it: a balance carried over has no entries.
void TLivroListasICMS::ImprimirDirecao(const TDirecaoGrade& grade, const TLinhasCFOP& linhas, const TDirecao& direcao) {
  TnClientDataSet& resumo = FDM->FindComponent(direcao.Resumo);
  // A direction without lines needs a credit or debit that isn't 0,00. One with lines gets its
  // list even if the amounts in it are zero.
  if (linhas.empty() && !TemQuantia(resumo)) return;
  if (Separados()) {
    // What is open must be closed before the page ends, or the closing section would land on the
    // new page.
    ImprimirSeCouber(kFim);
    RepEndOfPage(true);
  }
  if (linhas.empty()) {
    IniciarSemGrade(grade, Secoes().TituloGrade);
  } else {
    if (!ModoGrafico()) ImprimirSeparador(kSeparadorTexto);
    ImprimirGrade(grade, linhas);
  }
  if (resumo.IsEmpty()) return;
  AbrirLista(direcao.TituloResumo);
  for (resumo.First(); !resumo.Eof(); resumo.Next()) {
    ImprimirLinha(resumo);
    ImprimirDetalhes(resumo[FDescricao].AsString());
  }
}

TLinhasCFOP TLivroListasICMS::LerDirecao(const TDirecao& direcao) {
  TLinhasCFOP linhas =
      LerLinhas(FDM->FindComponent(direcao.Movimento), {.Codigo = "CFOP",
                                                        .Valores = {"ValorContabil", "BaseCalculo", direcao.Imposto, "Isentas", "Outras"},
                                                        .Descricao = "Natureza",
                                                        .Tipo = direcao.Tipo,
                                                        .Omitidos = {direcao.Omitido},
                                                        .Linha = FLinha});
  // The descriptions read from Natureza pass through the derived class before the grid measures
  // and prints them.
  DescreverLinhas(linhas);
  return linhas;
}

// --- Lists ---

void TLivroListasICMS::ImprimirLista(const char* resultado, std::string_view titulo) {
  TnClientDataSet& linhas = FDM->FindComponent(resultado);
  if (linhas.IsEmpty()) return;
  AbrirLista(titulo);
  // The column names use the same parameters and section as the lines, and stay together with the
  // first line.
  RepParam("pTexto", "Descrição");
  RepParam("pValor", "Valor");
  ImprimirComSeguinte(kLinha);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) ImprimirLinha(linhas);
  ImprimirSeCouber(kFim);
}

void TLivroListasICMS::AbrirLista(std::string_view titulo) {
  RepParam("pTipoResumo", titulo);
  FTitulos.Imprimir({{kTitulo}, {kFim}});
}

void TLivroListasICMS::ImprimirLinha(const TnClientDataSet& linha) const {
  // The second argument closes the list at the foot of a page that is full. Row 1 passes 0 and so
  // closes nothing; from row 2 on it is 12.
  QuebrarSeNaoCouber({{kLinha}, {kFim}}, linha.RecNo() > 1 ? kFim : 0);  // titles that wait have begun no list yet
  ImprimirLinhaBloco(linha[FDescricao].AsString(), Dinheiro(linha["Valor"].AsFloat()));
}

// Prints nothing unless the derived class overrides LerDetalhes, which gives an empty list by
// default.
void TLivroListasICMS::ImprimirDetalhes(const std::string& descricao) {
  for (const TDetalhe& detalhe : LerDetalhes(descricao)) {
    RepParam("pTextoOut", detalhe.Texto);
    RepParam("pValorOut", Dinheiro(detalhe.Valor));
    RepPrintSection(kLinhaDetalhe);
  }
}

void TLivroListasICMS::ImprimirDebitosEstaduais(TnClientDataSet& debitos, const TTitulosRepetidos::TLista& titulos, int linha) {
  constexpr TColuna kColunas[] = {{"DataInicial", "pDataInicialImp", TForma::Data},
                                  {"DataFinal", "pDataFinalImp", TForma::Data},
                                  {"DataVencimento", "pDataVencImp", TForma::Data},
                                  {"CodigoImposto", "pCodImposto", TForma::Texto},
                                  {"ValorDebito", "pValorDeb"}};
  // Leaves before the titles are handed over, so that no titles appear without lines below them.
  if (debitos.IsEmpty()) return;
  FTitulos.Imprimir(titulos);
  for (debitos.First(); !debitos.Eof(); debitos.Next()) {
    QuebrarSeNaoCouber({{linha}, {kFim}}, debitos.RecNo() > 1 ? kFim : 0);  // titles that wait have begun no table yet
    PreencherValores(*this, debitos, kColunas);
    RepPrintSection(linha);
  }
  ImprimirSeCouber(kFim);
}
