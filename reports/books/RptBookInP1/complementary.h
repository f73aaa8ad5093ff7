// The postings of a period that are listed by operation, on pages of their own.
#pragma once

#include "reports/books/RptBookInP1/entryline.h"
#include "reports/shared/registers/operationlisting.h"

namespace RptBookInP1 {

class TComplementares : public TListagemOperacoes {
 public:
  TComplementares(const TnrwBaseDll& livro, TLinhaEntrada& linha) : TListagemOperacoes({"SiglaEstado"}), livro_(livro), linha_(linha) {}

  void Imprimir() override;

 private:
  void ImprimirTitulo(const std::string& operacao, const std::string& descricao) override;
  void ImprimirLancamento(const TMapLancamento& lancamento) override;
  void ImprimirTotal(const TStrings& grupo, const TTotalImposto& total) override;
  void ImprimirBranco() const;

  const TnrwBaseDll& livro_;
  TLinhaEntrada& linha_;
};

}  // namespace RptBookInP1
