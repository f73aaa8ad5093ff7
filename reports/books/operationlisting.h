// The postings that a register lists by operation, after its documents: substitution tax of operations of the
// state, complementary values, and others that are no documents of the book. They come by tax, operation and the
// register's groups, with a total for each operation of a tax and, for substitution tax, for each group. A register
// gives what it prints.
#pragma once

#include "reports/books/fiscalrows.h"
#include "reports/books/registeramounts.h"

class TListagemOperacoes {
 public:
  virtual ~TListagemOperacoes() = default;

  // Takes the postings out of those that the dataset shows. The operations are the provider's.
  void Separar(TnClientDataSet& lancamentos, TnClientDataSet& operacoes);
  TnClientDataSet& Lancamentos() { return lancamentos_; }
  // Prints those that Lancamentos shows.
  void Imprimir();

 protected:
  // `grupos` are columns of the postings, the widest group first; those in `decrescentes` run downwards.
  TListagemOperacoes(const TnrwBaseDll& livro, std::vector<std::string> grupos, std::string decrescentes = {})
      : livro_(livro), grupos_(std::move(grupos)), decrescentes_(std::move(decrescentes)) {}

  virtual void ImprimirTitulo(const std::string& operacao, const std::string& descricao) = 0;
  virtual void ImprimirLancamento(const TMapLancamento& lancamento) = 0;
  // `grupo` begins with the operation, and stops there for the operation's own total: {"11404", "SC"}. The next
  // posting is current.
  virtual void ImprimirTotal(const TStrings& grupo, const TTotalImposto& total) = 0;
  // The rule behind the listing; 0 for none.
  virtual int SecaoFim() const = 0;

  const TnrwBaseDll& livro_;

 private:
  TTotalImposto ImprimirGrupo(const TStrings& grupo);

  std::vector<std::string> grupos_;
  std::string decrescentes_;
  TnClientDataSet* operacoes_ = nullptr;
  TnClientDataSet lancamentos_;
  TMapLancamento lancamento_;
  std::vector<TField> chaves_;  // the operation and the groups
};
