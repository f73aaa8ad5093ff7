// The monthly ICMS return of a state: quadros, each under its name and title, which return with its column titles on
// every page that it goes on to. Of an establishment without an assessment only a warning tells.
//
// A report lists its quadros in tables and prints them in ImprimirBlocos. AP, PA and SC start from here.
#pragma once

#include "reports/icmsstatements/icmsstatement.h"

// The heading shows the name beside the title. The return of AL uses these too.
struct TQuadroICMS {
  const char* Nome;
  TBloco Bloco;
  bool SoComValor = false;  // it prints only where its column Valor holds more than zeros
};

class TDeclaracaoICMS : public TDemonstrativoICMS {
 protected:
  // `medida` is a section that never prints: a quadro opens and goes on only where it still fits.
  TDeclaracaoICMS(TnrwReport& report, const char* provedor, int medida, const char* valor_titulo = "pDescrQuadro")
      : TDemonstrativoICMS(
            report, {provedor, {.Titulo = 10, .ValorTitulo = valor_titulo, .Repeticao = TBlocos::TRepeticao::TituloEColunas, .Medida = medida}}) {}

  void LerParametros() override;
  void ImprimirEstab() override;

  void ImprimirQuadro(const TQuadroICMS& quadro, const TBlocos::TAjuste& ajustar = {}) { ImprimirQuadro(Dados(quadro.Bloco.Dados), quadro, ajustar); }
  // The same with rows that the report has made itself.
  void ImprimirQuadro(TnClientDataSet& linhas, const TQuadroICMS& quadro, const TBlocos::TAjuste& ajustar = {});
  static bool TemValor(TnClientDataSet& linhas);
};

// Entries and exits by CFOP, as PA and SC show them.
inline constexpr TColuna kColunasLivroCFOP[] = {{"CodigoCFOP", "pCFOP", TForma::Texto},          {"VlrContabil", "pValorContabil"},
                                                {"OperacaoImposto.BaseCalculo", "pBaseCalculo"}, {"OperacaoImposto.ValorImposto", "pImpCredDeb"},
                                                {"OperacaoSemImposto.Isentas", "pNaoCreditado"}, {"OperacaoSemImposto.Outras", "pOutras"}};
inline constexpr TTituloColuna kTitulosLivroEntradas[] = {{"pTitOperacoesCom", "Operações com Crédito de Imposto"},
                                                          {"pTitOperacoesSem", "Operações sem Crédito de Imposto"},
                                                          {"pTitTipoImposto", "Imposto Creditado"}};
inline constexpr TTituloColuna kTitulosLivroSaidas[] = {{"pTitOperacoesCom", "Operações com Débito de Imposto"},
                                                        {"pTitOperacoesSem", "Operações sem Débito de Imposto"},
                                                        {"pTitTipoImposto", "Imposto Debitado"}};
inline constexpr TColuna kColunasMunicipio[] = {
    {"CodigoMunic", "pCodigoMunic", TForma::Texto}, {"NomeMunic", "pNomeMunic", TForma::Texto}, {"Valor", "pValor"}};
