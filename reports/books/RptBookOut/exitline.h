// A line of the register of exits, and how its columns take amounts.
#pragma once

#include "reports/books/documentline.h"
#include "reports/books/registeramounts.h"

namespace RptBookOut {

// Shared by lines and totals, so both write amounts with the same limit. The totals leave out the
// excluded amounts and show zeros for tax substitution as well.
inline constexpr TColunasTotal kColunas{.MaiorComPontos = 999'999, .Excluidos = false, .SubTributCompleta = true};
inline std::string Texto(Currency valor, std::string_view zero = "0,00") { return TextoValor(valor, zero, kColunas.MaiorComPontos); }

class TLinhaSaida : public TLinhaDocumento {
 public:
  explicit TLinhaSaida(const TnrwBaseDll& livro) : TLinhaDocumento(livro, kValores, TQuebra::PessoaEHistorico) {}

  // Hides the base method rather than overriding it: a call through TLinhaDocumento would not set
  // the final number.
  void Preencher(const TMapLancamento& lancamento) const {
    TLinhaDocumento::Preencher(lancamento);
    livro_.RepParam("pNumeroNFFinal", lancamento.NumeroNFFinal.AsString());
  }

 private:
  // What Limpar empties. A value that is set for a line but not listed here would keep its text on
  // the lines that follow.
  static constexpr const char* kValores[] = {
      "pAno",         "pDataEntrada",  "pNumeroNF",         "pNumeroNFFinal",  "pEspecieNF",       "pSerieNF",
      "pDataEmissao", "pCodigoPessoa", "pSiglaEstado",      "pValorContabil",  "pContaCtbLivro",   "pCodigoCFOP",
      "pImposto",     "pBaseCalculo",  "pAliquota",         "pValorImposto",   "pIsentas",         "pOutras",
      "pDetalhe",     "pCod",          "pTotalVlrContabil", "pTotalBsCalculo", "pTotalVlrImposto", "pTotalIsentas",
      "pTotalOutras", "pComplHist"};
};

}  // namespace RptBookOut
