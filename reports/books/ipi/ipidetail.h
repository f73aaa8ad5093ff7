// The IPI and the substitution tax of a posting's products. An establishment can choose to take them out of the
// exempt and other amounts that its register shows.
#pragma once

#include <unordered_set>

#include "reports/books/fiscalrows.h"
#include "reports/books/ipi/ipimovement.h"
#include "reports/books/registeramounts.h"

class TDetalheIPI {
 public:
  struct TParcela {
    Currency Isentas, Outras;
  };

  // Starts a period with the movement of its products by document, CFOP and rate; without a request nothing is taken
  // out.
  void Iniciar(const std::optional<TPedidoMovimentoIPI>& pedido);

  // What the row's amounts lose: "others" first, then "exempt". The first row of a posting, CFOP and rate loses
  // it all. `classe` tells apart the rows of a state where its summary does.
  TParcela Deduzir(const TMapLancamento& lancamento, const std::string& classe = {});
  // The taxes as a text, for the first row of a posting and CFOP; empty for the others.
  std::string Texto(const TMapLancamento& lancamento);

  // Takes out of a total what the period's rows of that CFOP, or class and state, have lost.
  void Descontar(TTotalImposto& total, const std::string& soma) const;

 private:
  struct TMapMovimento {
    MAP_FIELDS(VALORIMPOSTO, BASECALCULOSUBTRIBUT, VALORSUBTRIBUT)
  };
  // True the first time that the period asks for this text.
  bool Primeira(const std::string& chave) { return vistas_.insert(chave).second; }

  TkTaxListarMovimentoIPI gerador_;
  TnClientDataSet* movimento_ = nullptr;  // the generator's, in a period that takes something out
  TMapMovimento valores_;
  std::unordered_set<std::string> vistas_;
  std::map<std::string, TParcela> deduzido_;
};
