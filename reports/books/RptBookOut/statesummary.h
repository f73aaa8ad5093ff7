// The monthly summaries of the exits. That by state tells sales to taxpayers of ICMS from the others.
#pragma once

#include "reports/books/RptBookOut/exitline.h"
#include "reports/books/summaries.h"

namespace RptBookOut {

// Under which class the amounts of a posting stand there.
inline std::string ClasseDaPessoa(const TMapLancamento& lancamento) { return lancamento.Contribuinte.AsInteger() == 1 ? "1" : "0"; }

class TResumosSaida : public TResumos {
 public:
  TResumosSaida(const TnrwBaseDll& livro, const TLinhaSaida& linha, const TDetalheIPI& detalhe) : TResumos(livro, &detalhe, kColunas), linha_(linha) {
    SetNomearImposto(true);
  }

  void ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados) const override;

 private:
  void PreencherTitulo(const std::string& titulo) const override;

  const TLinhaSaida& linha_;
};

}  // namespace RptBookOut
