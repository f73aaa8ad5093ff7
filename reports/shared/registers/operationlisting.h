// The postings that a register lists by operation, after its documents: substitution tax of operations of the
// state, and others that are no documents of the book. They come by tax, operation and state, substitution tax with
// a total for each state. A register gives what it prints.
#pragma once

#include "reports/shared/registers/postings.h"
#include "reports/shared/registers/totals.h"

class TListagemOperacoes {
 public:
  virtual ~TListagemOperacoes() = default;

  // Takes the postings out of those that the dataset shows. The operations are the provider's.
  void Separar(TnClientDataSet& lancamentos, TnClientDataSet& operacoes);
  TnClientDataSet& Lancamentos() { return lancamentos_; }
  // Prints those that Lancamentos shows.
  virtual void Imprimir();

 protected:
  virtual void ImprimirTitulo(const std::string& operacao, const std::string& descricao) = 0;
  virtual void ImprimirLancamento(const TMapLancamento& lancamento) = 0;
  virtual void ImprimirTotalEstado(const std::string& estado, const TTotalImposto& total) = 0;
  virtual void ImprimirTotalOperacao(const std::string& operacao, const TTotalImposto& total) = 0;

 private:
  void ImprimirOperacao();

  TnClientDataSet* operacoes_ = nullptr;
  TnClientDataSet lancamentos_;
  TMapLancamento lancamento_;
};
