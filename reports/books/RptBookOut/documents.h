// The documents of a period: the taxes of each one, with a total under each page and one for the period.
#pragma once

#include "reports/books/RptBookOut/coupons.h"
#include "reports/books/RptBookOut/exitline.h"
#include "reports/books/documenttotals.h"
#include "reports/books/ipi/ipidetail.h"

namespace RptBookOut {

class TDocumentos {
 public:
  struct TOpcoes {
    bool Simplificado;      // no tax base, rate and tax: the base counts among the other amounts
    const TCupons* Cupons;  // those of a day are one document, each line with an accounting value of its own; null where none are
    bool NomearImposto;     // there are other taxes than ICMS
  };

  TDocumentos(const TnrwBaseDll& livro, TLinhaSaida& linha, TDetalheIPI& detalhe) : livro_(livro), linha_(linha), detalhe_(detalhe) {}

  // Prints the postings that the dataset shows.
  void Imprimir(TnClientDataSet& lancamentos, const TOpcoes& opcoes);

 private:
  void ImprimirLancamento(bool novo_documento);
  void IniciarDocumento();
  TTotalImposto Valores() const;
  void Somar(TTotalImposto valores, bool com_valor_contabil);
  void Preencher(const TTotalImposto& valores, bool novo_documento, bool com_valor_contabil) const;
  int Imposto() const { return ImpostoDoLivro(lancamento_.TipoImposto.AsInteger()); }

  const TnrwBaseDll& livro_;
  TLinhaSaida& linha_;
  TDetalheIPI& detalhe_;
  TOpcoes opcoes_{};
  TMapLancamento lancamento_;
  TTotaisDocumentos totais_{livro_, linha_, {"EtiTituloTotal"}, kColunas};
};

}  // namespace RptBookOut
