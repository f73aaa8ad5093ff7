// A line of the register: ICMS on the left, IPI beside it.
#pragma once

#include "reports/books/documentline.h"
#include "reports/shared/columns.h"

namespace RptBookInP1 {

class TLinhaEntrada : public TLinhaDocumento {
 public:
  // kValores is static, so it already exists when the base constructor takes it.
  explicit TLinhaEntrada(const TnrwBaseDll& livro) : TLinhaDocumento(livro, kValores) {}

  // Runs the base first, so that the values set here stand where both fill the same parameter.
  void Preencher(const TMapLancamento& lancamento) const {
    TLinhaDocumento::Preencher(lancamento);
    livro_.RepParam("pNumeroNF", FmtNumero(lancamento.NumeroNF.AsString(), 9));
    livro_.RepParam("pDataEmissao", TextoDaColuna(lancamento.DataEmissao, TForma::Data));
    livro_.RepParam("pCodigoPessoa", lancamento.CodigoPessoa.AsString());
  }

 private:
  bool DivideDocumentos() const override { return false; }  // the rule of this register stands behind a document

  // Names the parameters that the rows of documents and of the listing set, so a new column of
  // theirs has to be added here too for the base to know it.
  static constexpr const char* kValores[] = {"pAno",           "pDataEntrada",    "pNumeroNF",        "pEspecieNF",     "pSerieNF",
                                             "pDataEmissao",   "pCodigoPessoa",   "pSiglaEstado",     "pValorContabil", "pContaCtbLivro",
                                             "pCodigoCFOP",    "pSemImposto",     "pBaseCalculo",     "pAliquota",      "pValorImposto",
                                             "pSemImpostoIPI", "pBaseCalculoIPI", "pValorImpostoIPI", "pDetalhe"};
};

}  // namespace RptBookInP1
