// The ICMS assessment book of PE and GO: the credits stand under the entries, the debits under the exits, then the balances
// and the tax to pay, as lists that go on under their titles.
#pragma once

#include "reports/icmsbooks/returnbook.h"

class TLivroListasICMS : public TLivroDeclaracaoICMS {
 protected:
  // `linha` says which rows make a line of the grid, `descricao` is the column that names a line of the lists.
  TLivroListasICMS(TnrwReport& report, TConfigDeclaracao declaracao, TColunasCFOP::TLinha linha, const char* descricao)
      : TLivroDeclaracaoICMS(report, std::move(declaracao), {.ModoTexto = 0}), FLinha(linha), FDescricao(descricao) {}

  void IniciarEstab() override {
    TLivroDeclaracaoICMS::IniciarEstab();
    FCFOPs.SetEstab(FCodigoEmpresa, FCodigoEstab);
  }
  void ImprimirBlocos() override;

  // Describes the lines of a direction.
  virtual void DescreverLinhas(TLinhasCFOP& linhas) = 0;
  // What stands behind a line of the credits or debits.
  struct TDetalhe {
    std::string Texto;
    double Valor;
  };
  virtual std::vector<TDetalhe> LerDetalhes(const std::string& /*descricao*/) { return {}; }
  // What follows the exits.
  virtual void ImprimirSaldos() = 0;

  void ImprimirLista(const char* resultado, std::string_view titulo);
  // The tax to pay, with `titulos` above its lines on each page.
  void ImprimirDebitosEstaduais(TnClientDataSet& debitos, const TTitulosRepetidos::TLista& titulos, int linha);

  static constexpr int kTitulo = 10, kLinha = 11;

  TTabelaCFOP FCFOPs;

 private:
  struct TDirecao;
  static const TDirecao kEntradasComCreditos, kSaidasComDebitos;

  TLinhasCFOP LerDirecao(const TDirecao& direcao);
  void ImprimirDirecao(const TDirecaoGrade& grade, const TLinhasCFOP& linhas, const TDirecao& direcao);
  void AbrirLista(std::string_view titulo);
  void ImprimirLinha(const TnClientDataSet& linha) const;
  void ImprimirDetalhes(const std::string& descricao);

  TColunasCFOP::TLinha FLinha;
  const char* FDescricao;
};
