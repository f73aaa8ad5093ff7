// The register of production and stock: each product with its movements and balances, then the observations of the
// book. Its two layouts print the same on different sections; each report gives them here.
#pragma once

#include "reports/shared/legalbook.h"
#include "reports/shared/observations.h"

// Sections that a layout doesn't have are 0.
struct TSecoesEstoque {
  TTitulosRepetidos::TLista Cabecalho;                  // under the page header, where products print
  TTitulosRepetidos::TLista CabecalhoObservacoes = {};  // where observations do
  int Espaco;                                           // between two products
  int Produto;
  int Titulos = 0;        // of the movements
  int SemMovimento = 0;   // in their place
  int FimMovimentos = 0;  // the rule under the movements on a page
  int TitulosTotais = 0;  // above totals that have gone to the next page
  int Totais;
  int FimProdutos = 0;
  int TituloObservacoes;
  TObservacoesLivro::TSecoes Observacoes;
};

class TLivroEstoque : public TLivroFiscal {
 public:
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 protected:
  // `config` says in what else the layouts differ; the rest of it is set here.
  TLivroEstoque(TnrwReport& report, TConfigLivro config, TSecoesEstoque secoes)
      : TLivroFiscal(report, DeEstoque(std::move(config))), FSecoes(std::move(secoes)), FObservacoes(*this, FSecoes.Observacoes) {}

 private:
  struct TMapProduto {
    MAP_FIELDS(CodigoProduto, ReferenProduto, DescrProduto, UnidadeMedida, CodigoNCM, SaldoAnt)
  };
  struct TMapMovim {
    MAP_FIELDS(NumeroNF, EspecieNF, SerieNF, SubSerieNF, DataLctoFis, ContaCtb, CodigoCFOP, Origem, TipoEstoque, Quantidade, Valor, ValorIPI, Saldo)
  };
  struct TotalProduto {
    double Quantidade = 0;
    Currency Valor, ValorIPI;
  };

  static TConfigLivro DeEstoque(TConfigLivro config);
  void LerParametros() override;
  TnClientDataSet& CarregarPeriodos() override;
  void IniciarEstab() override;
  bool IniciarPeriodo() override;
  void ImprimirPeriodo() override;
  void ImprimirPeriodoSemMovimentacao(bool reservado = false) override;
  TPaginaRiscada PaginaRiscada(bool reservado) const override;

  void ImprimirProduto();
  void ImprimirMovimento();
  void ContinuarProduto();
  void FecharMovimentos() const;
  void Somar(TotalProduto& total) const;
  void ImprimirTotais();
  void MostrarTotal(const std::string& direcao, const std::string& origem, const TotalProduto& total) const;
  void ImprimirObservacoes();
  void ImprimirSecao(int secao) const;
  bool EhEntrada() const { return FMovim.Origem.AsString() == "A"; }

  TSecoesEstoque FSecoes;
  TObservacoesLivro FObservacoes;
  TnDMPowerParam FDM{"TkTaxDPListarMovimentoItem"};
  TnClientDataSet& cdsProduto = FDM.FindComponent("nClientDataSet");
  TnClientDataSet& cdsMovim = FDM.FindComponent("cdsMovimento");
  TMapProduto FProduto = MapearFields<TMapProduto>(cdsProduto);
  TMapMovim FMovim = MapearFields<TMapMovim>(cdsMovim);
  bool FPorReferencia = false;  // products are known by their reference, not by their code
  int FCasasDec = 0;            // of quantities
  TotalProduto FTotalEnt, FTotalSai;
};
