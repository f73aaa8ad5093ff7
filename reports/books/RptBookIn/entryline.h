// A line of the register of entries.
#pragma once

#include "reports/books/documentline.h"
#include "reports/books/registeramounts.h"
#include "reports/shared/columns.h"

namespace RptBookIn {

// Adds issue date, person code and the treatment of zero tax to the common document line.
// Documents and complementary listing take their tax text from here, so both follow the same rule.
class TLinhaEntrada : public TLinhaDocumento {
 public:
  explicit TLinhaEntrada(const TnrwBaseDll& livro) : TLinhaDocumento(livro, kValores) {}

  // Each pass must begin here: the flag set by the lines of one pass would otherwise blank zero
  // taxes from the very start of the next.
  void IniciarPassagem(bool paisagem) {
    LerParametros(paisagem);
    imposto_nulo_vazio_ = false;
  }

  void Preencher(const TMapLancamento& lancamento) const {
    TLinhaDocumento::Preencher(lancamento);
    livro_.RepParam("pDataEmissao", TextoDaColuna(lancamento.DataEmissao, TForma::Data));
    livro_.RepParam("pCodigoPessoa", lancamento.CodigoPessoa.AsString());
  }

  // From the first line without credit on, a tax of zero is left empty.
  void EsvaziarImpostoNulo() { imposto_nulo_vazio_ = true; }
  // A tax of zero reads "0,00" until EsvaziarImpostoNulo is called and is empty afterwards; other
  // amounts are not affected.
  std::string TextoImposto(Currency valor) const { return TextoValor(valor, imposto_nulo_vazio_ ? "" : "0,00"); }

 private:
  // Being static, the list already exists when the constructor hands it to the base class.
  static constexpr const char* kValores[] = {"pAno",         "pDataEntrada",     "pNumeroNF",    "pEspecieNF",     "pSerieNF",
                                             "pDataEmissao", "pCodigoPessoa",    "pSiglaEstado", "pValorContabil", "pContaCtbLivro",
                                             "pCodigoCFOP",  "pImposto",         "pBaseCalculo", "pAliquota",      "pValorImposto",
                                             "pSemImposto",  "pValorSemImposto", "pDetalhe",     "pCodImp",        "pComplHist"};

  bool imposto_nulo_vazio_ = false;
};

}  // namespace RptBookIn
