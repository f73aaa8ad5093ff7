// The IPI and the substitution tax of a posting's products. An establishment can choose to take them out of the
// exempt and other amounts that its register shows.
#pragma once

#include "reports/books/ipi/products.h"

class TDetalheIPI {
 public:
  struct TParcela {
    Currency Isentas, Outras;
  };

  // Starts a period, whose postings the dataset shows, with the movement of its products by document, CFOP and rate;
  // without a request nothing is taken out. Joined postings lose the taxes of all their products.
  void Iniciar(const std::optional<TPedidoMovimentoIPI>& pedido, TnClientDataSet& lancamentos, TLancamentosJuntos juntos = {});

  // What the row's amounts lose: "others" first, then "exempt". The first row of a posting, CFOP and rate loses
  // it all. `classe` tells apart the rows of a state where its summary does.
  TParcela Deduzir(const TMapLancamento& lancamento, const std::string& classe = {});
  // The taxes as a text, for the first row of a posting and CFOP; empty for the others.
  std::string Texto(const TMapLancamento& lancamento);

  // Takes out of a line of a summary what the period's rows in it have lost.
  void Descontar(TTotalImposto& total, const TDaLinha& da_linha) const;

 private:
  TProdutosDosLancamentos produtos_;
  std::map<std::string, TParcela> deduzido_;  // by CFOP, and by class and state
};
