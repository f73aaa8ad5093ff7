// The postings of complementary operations: substitution tax of the state's own operations, and others that are
// no documents of the book. They follow the documents of their period, by tax, operation and state.
#pragma once

#include "reports/books/RptBookIn/entryline.h"

namespace RptBookIn {

class TComplementares {
 public:
  TComplementares(const TnrwBaseDll& livro, TLinhaEntrada& linha) : livro_(livro), linha_(linha) {}

  // Takes the postings out of the provider's, whose filter changes.
  void Separar(TnClientDataSet& lancamentos, TnClientDataSet& operacoes, const std::string& estado);
  TnClientDataSet& Lancamentos() { return lancamentos_; }
  // Prints those that the dataset shows.
  void Imprimir();

 private:
  void ImprimirOperacao();
  void ImprimirTitulo(const std::string& operacao);
  void ImprimirLancamento();
  void ImprimirTotal(const std::string& titulo, const TTotalImposto& total) const;
  void ImprimirBranco() const;
  bool Grafico() const { return livro_.RepParam("ReportFor") == "1"; }

  const TnrwBaseDll& livro_;
  TLinhaEntrada& linha_;
  TnClientDataSet* operacoes_ = nullptr;
  TnClientDataSet lancamentos_;
  TMapLancamento lancamento_;
};

}  // namespace RptBookIn
