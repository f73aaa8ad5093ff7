// The complementary operations of a period, on pages of their own.
#pragma once

#include "reports/books/RptBookIn/entryline.h"
#include "reports/books/operationlisting.h"

namespace RptBookIn {

// Groups by SiglaEstado below the operation, which is why ImprimirTotal receives groups of
// different lengths.
class TComplementares : public TListagemOperacoes {
 public:
  TComplementares(const TnrwBaseDll& livro, TLinhaEntrada& linha) : TListagemOperacoes(livro, {"SiglaEstado"}), linha_(linha) {}

 private:
  void ImprimirTitulo(const std::string& operacao, const std::string& descricao) override;
  void ImprimirLancamento(const TMapLancamento& lancamento) override;
  void ImprimirTotal(const TStrings& grupo, const TTotalImposto& total) override;
  // Only the graphic layout reports a closing section here; 0 stands for none.
  int SecaoFim() const override { return livro_.ModoGrafico() ? kFimLista : 0; }

  static constexpr int kFimLista = 27;
  // Held by reference, so the line must outlive the listing.
  TLinhaEntrada& linha_;
};

}  // namespace RptBookIn
