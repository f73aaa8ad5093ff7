// The postings of a period that are listed by operation, on pages of their own.
#pragma once

#include "reports/books/RptBookInP1/entryline.h"
#include "reports/books/operationlisting.h"

namespace RptBookInP1 {

class TComplementares : public TListagemOperacoes {
 public:
  TComplementares(const TnrwBaseDll& livro, TLinhaEntrada& linha) : TListagemOperacoes(livro, {"SiglaEstado"}), linha_(linha) {}

 private:
  void ImprimirTitulo(const std::string& operacao, const std::string& descricao) override;
  void ImprimirLancamento(const TMapLancamento& lancamento) override;
  void ImprimirTotal(const TStrings& grupo, const TTotalImposto& total) override;
  int SecaoFim() const override { return livro_.ModoGrafico() ? 25 : 17; }
  void ImprimirLinhaEmBranco() const;

  TLinhaEntrada& linha_;
};

}  // namespace RptBookInP1
