#include "reports/icmsbooks/listsbook.h"

constexpr int kSeparadorTexto = 20;

struct TLivroListasICMS::TDirecao {
  const char* Movimento;
  const char* Imposto;
  const char* Tipo;  // the column that tells which rows are left out
  int Omitido;
  const char* Resumo;
  const char* TituloResumo;
};

void TLivroListasICMS::ImprimirBlocos() {
  static constexpr TDirecao kEntradasComCreditos{"cdsEntradas", "ICMSCreditado", "TipoReg", 1, "cdsCreditos", "Crédito do Imposto"};
  static constexpr TDirecao kSaidasComDebitos{"cdsSaidas", "ICMSDebitado", "CFOP", 0, "cdsDebitos", "Débito do Imposto"};
  const TLinhasCFOP entradas = LerDirecao(kEntradasComCreditos), saidas = LerDirecao(kSaidasComDebitos);
  if (entradas.empty() && saidas.empty()) ImprimirMesSemMovimento();
  if (!entradas.empty()) ImprimirGrade(FDeclaracao.Entradas, entradas);
  ImprimirResumo(kEntradasComCreditos);
  if (!saidas.empty()) {
    if (Separados()) {
      ImprimirSeCouber(kFim);
      RepEndOfPage(true);
    } else if (!ModoGrafico()) {
      ImprimirSeCouber(kSeparadorTexto);
    }
    ImprimirGrade(FDeclaracao.Saidas, saidas);
  }
  ImprimirResumo(kSaidasComDebitos);
  RepParam("pTipoMovimento", "");
  ImprimirSaldos();
}

TLinhasCFOP TLivroListasICMS::LerDirecao(const TDirecao& direcao) {
  TLinhasCFOP linhas =
      LerLinhas(FDM->FindComponent(direcao.Movimento), {.Codigo = "CFOP",
                                                        .Valores = {"ValorContabil", "BaseCalculo", direcao.Imposto, "Isentas", "Outras"},
                                                        .Descricao = "Natureza",
                                                        .Tipo = direcao.Tipo,
                                                        .Omitidos = {direcao.Omitido},
                                                        .Linha = FLinha});
  DescreverLinhas(linhas);
  return linhas;
}

// --- Lists ---

// The credits belong to the entries, the debits to the exits: a month without them has none.
void TLivroListasICMS::ImprimirResumo(const TDirecao& direcao) {
  TnClientDataSet& linhas = FDM->FindComponent(direcao.Resumo);
  if (linhas.IsEmpty() || FDM->FindComponent(direcao.Movimento).IsEmpty()) return;
  AbrirLista(direcao.TituloResumo);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    ImprimirLinha(linhas);
    ImprimirDetalhes(linhas[FDescricao].AsString());
  }
}

void TLivroListasICMS::ImprimirLista(const char* resultado, std::string_view titulo) {
  TnClientDataSet& linhas = FDM->FindComponent(resultado);
  if (linhas.IsEmpty()) return;
  AbrirLista(titulo);
  ImprimirLinhaBloco("Descrição", "Valor");
  for (linhas.First(); !linhas.Eof(); linhas.Next()) ImprimirLinha(linhas);
  ImprimirSeCouber(kFim);
}

void TLivroListasICMS::AbrirLista(std::string_view titulo) {
  QuebrarSeNaoCouber({{kTitulo}, {kFim}, {kLinha, 2}}, kFim);
  RepParam("pTipoResumo", titulo);
  FTitulos.Imprimir({{kTitulo}, {kFim}});
}

void TLivroListasICMS::ImprimirLinha(const TnClientDataSet& linha) const {
  QuebrarSeNaoCouber({{kLinha}, {kFim}}, kFim);
  ImprimirLinhaBloco(linha[FDescricao].AsString(), Dinheiro(linha["Valor"].AsFloat()));
}

void TLivroListasICMS::ImprimirDebitosEstaduais(TnClientDataSet& debitos, const TTitulosRepetidos::TLista& titulos, int linha) {
  constexpr TColuna kColunas[] = {{"DataInicial", "pDataInicialImp", TForma::Texto},
                                  {"DataFinal", "pDataFinalImp", TForma::Texto},
                                  {"DataVencimento", "pDataVencImp", TForma::Texto},
                                  {"CodigoImposto", "pCodImposto", TForma::Texto},
                                  {"ValorDebito", "pValorDeb"}};
  if (debitos.IsEmpty()) return;
  QuebrarSeNaoCouber({{titulos.front().Secao}, {titulos.back().Secao}, {linha}}, kFim);
  FTitulos.Imprimir(titulos);
  for (debitos.First(); !debitos.Eof(); debitos.Next()) {
    QuebrarSeNaoCouber({{linha}, {kFim}}, kFim);
    PreencherValores(*this, debitos, kColunas);
    RepPrintSection(linha);
  }
  ImprimirSeCouber(kFim);
}
