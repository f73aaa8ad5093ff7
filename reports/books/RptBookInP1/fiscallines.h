// The lines of an entry document by fiscal value: 1 with credit of the tax, 2 exempt, 3 others. ICMS and IPI have a list
// each. The IPI comes from the postings, or from the document's products where the establishment assesses it so.
#pragma once

#include "reports/books/ipi/products.h"

namespace RptBookInP1 {

struct TLinhaFiscal {
  int Codigo;  // the fiscal value, or kSubTribut
  std::string CFOP;
  bool MostraCFOP;  // the first line of its posting
  Currency Base, Aliquota, Imposto;
};

struct TDocumento {
  Currency ValorContabil;
  std::vector<TLinhaFiscal> ICMS, IPI;
  // What the products tell about taxes that are not in the lines.
  Currency BaseSubTribut, SubTribut, IPINaoApurado;
};

class TLinhasFiscais {
 public:
  // Starts a period, whose postings the dataset shows, with the movement of its products where the IPI comes from them.
  void Iniciar(const std::optional<TPedidoMovimentoIPI>& pedido, TnClientDataSet& lancamentos);
  bool IPIPorProduto() const { return produtos_.Ativos(); }

  // Reads the document at hand, and goes on to the next one.
  TDocumento Ler(TnClientDataSet& lancamentos, const TMapLancamento& lancamento);

  // What the products of the documents read bring into a line of a summary: their IPI, and what the other amounts of ICMS
  // have lost.
  struct TDosProdutos {
    TTotalImposto IPI;
    Currency Deduzido;
  };
  TDosProdutos DosProdutos(const TDaLinha& da_linha) const;

 private:
  void Acrescentar(TDocumento& documento, const TMapLancamento& lancamento);
  void AcrescentarProdutos(TDocumento& documento, const TMapLancamento& lancamento);
  // Adds to the sums of the posting's state and of its CFOP.
  void Somar(const TMapLancamento& lancamento, const TDosProdutos& valores);

  TProdutosDosLancamentos produtos_;
  std::map<std::string, TDosProdutos> somas_;
};

}  // namespace RptBookInP1
