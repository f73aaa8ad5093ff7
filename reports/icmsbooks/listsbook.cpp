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

const TLivroListasICMS::TDirecao TLivroListasICMS::kEntradasComCreditos{"cdsEntradas", "ICMSCreditado",     "TipoReg", 1,
                                                                        "cdsCreditos", "Crédito do Imposto"};
const TLivroListasICMS::TDirecao TLivroListasICMS::kSaidasComDebitos{"cdsSaidas", "ICMSDebitado", "CFOP", 0, "cdsDebitos", "Débito do Imposto"};

bool TLivroListasICMS::TemImposto() {
  return TemValor(kEntradasComCreditos.Resumo) || TemValor(kSaidasComDebitos.Resumo) || TLivroDeclaracaoICMS::TemImposto();
}

void TLivroListasICMS::ImprimirBlocos() {
  const auto [entradas, saidas] = LerMovimento();
  if (entradas.empty() && saidas.empty()) ImprimirMesSemMovimento();
  ImprimirDirecao(FDeclaracao.Entradas, entradas, kEntradasComCreditos);
  ImprimirDirecao(FDeclaracao.Saidas, saidas, kSaidasComDebitos);
  RepParam("pTipoMovimento", "");
  ImprimirSaldos();
}

// The grid, and the credits or debits that belong to it: a balance carried over has no entries. Without anything moved, those
// that are all 0,00 take no page.
void TLivroListasICMS::ImprimirDirecao(const TDirecaoGrade& grade, const TLinhasCFOP& linhas, const TDirecao& direcao) {
  TnClientDataSet& resumo = FDM->FindComponent(direcao.Resumo);
  const bool sem_registros = FDM->FindComponent(direcao.Movimento).IsEmpty();
  if (sem_registros ? !TemValor(direcao.Resumo) : linhas.empty() && resumo.IsEmpty()) return;
  if (Separados()) {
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

// Whether any of its lines isn't 0,00, the details behind them included: these can cancel out.
bool TLivroListasICMS::TemValor(const char* resultado) {
  TnClientDataSet& resumo = FDM->FindComponent(resultado);
  const auto tem_valor = [](double valor) { return RoundValor(valor) != 0; };
  for (resumo.First(); !resumo.Eof(); resumo.Next()) {
    if (tem_valor(resumo["Valor"].AsFloat())) return true;
    for (const TDetalhe& detalhe : LerDetalhes(resumo[FDescricao].AsString()))
      if (tem_valor(detalhe.Valor)) return true;
  }
  return false;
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

void TLivroListasICMS::ImprimirLista(const char* resultado, std::string_view titulo) {
  TnClientDataSet& linhas = FDM->FindComponent(resultado);
  if (linhas.IsEmpty()) return;
  AbrirLista(titulo);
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
  QuebrarSeNaoCouber({{kLinha}, {kFim}}, linha.RecNo() > 1 ? kFim : 0);  // titles that wait have begun no list yet
  ImprimirLinhaBloco(linha[FDescricao].AsString(), Dinheiro(linha["Valor"].AsFloat()));
}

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
  if (debitos.IsEmpty()) return;
  FTitulos.Imprimir(titulos);
  for (debitos.First(); !debitos.Eof(); debitos.Next()) {
    QuebrarSeNaoCouber({{linha}, {kFim}}, debitos.RecNo() > 1 ? kFim : 0);  // titles that wait have begun no table yet
    PreencherValores(*this, debitos, kColunas);
    RepPrintSection(linha);
  }
  ImprimirSeCouber(kFim);
}
