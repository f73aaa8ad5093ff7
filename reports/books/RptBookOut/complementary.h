// The postings of the period that carry an operation, on pages of their own.
#pragma once

#include "reports/books/RptBookOut/exitline.h"
#include "reports/books/operationlisting.h"

namespace RptBookOut {

class TComplementares : public TListagemOperacoes {
 public:
  TComplementares(const TnrwBaseDll& livro, TLinhaSaida& linha)
      : TListagemOperacoes(livro, {"SiglaEstado", "Contribuinte"}, "Contribuinte"), linha_(linha) {}

 private:
  void ImprimirTitulo(const std::string& operacao, const std::string& descricao) override;
  void ImprimirLancamento(const TMapLancamento& lancamento) override;
  void ImprimirTotal(const TStrings& grupo, const TTotalImposto& total) override;
  int SecaoFim() const override { return livro_.ModoGrafico() ? 18 : 0; }
  void AbrirEspaco(int fim) const;

  TLinhaSaida& linha_;
};

}  // namespace RptBookOut
