// The documents of a period: for each one its taxes by fiscal value (1 with credit, 2 exempt, 3 others), with a
// total under each page and one for the period.
#pragma once

#include "reports/books/RptBookIn/entryline.h"
#include "reports/books/documenttotals.h"
#include "reports/books/ipi/ipidetail.h"
#include "reports/books/ipi/uncreditedipi.h"

namespace RptBookIn {

class TDocumentos {
 public:
  TDocumentos(const TnrwBaseDll& livro, TLinhaEntrada& linha, TDetalheIPI& detalhe) : livro_(livro), linha_(linha), detalhe_(detalhe) {}

  // The total line differs by state; only an establishment with IPI or substitution tax tells the taxes apart.
  void IniciarEstab(int secao_total, bool nomear_imposto) {
    secao_total_ = secao_total;
    nomear_imposto_ = nomear_imposto;
  }
  // Prints the postings that the dataset shows. `periodo` is company, establishment, first and last day.
  void Imprimir(TnClientDataSet& lancamentos, const std::vector<Variant>& periodo);

 private:
  enum class TValorFiscal { Credito, SemValores, Isentas, Outras };

  void ImprimirLancamento(bool novo_documento);
  int Imposto() const { return ImpostoDoLivro(lancamento_.TipoImposto.AsInteger()); }
  TTotalImposto DaPrimeiraLinha(bool novo_documento) const;
  void Somar(TValorFiscal valor, const TDetalheIPI::TParcela& deduzido);
  void PreencherDocumento() const;
  std::vector<TValorFiscal> ValoresFiscais() const;
  void PreencherValor(TValorFiscal valor, const TDetalheIPI::TParcela& deduzido);

  bool CabeProximoDocumento();
  int EstimarLinhas();
  void ImprimirNaoCreditado(const TStrings& textos);

  const TnrwBaseDll& livro_;
  TLinhaEntrada& linha_;
  TDetalheIPI& detalhe_;
  int secao_total_ = 0;
  bool nomear_imposto_ = false;

  TnClientDataSet* lancamentos_ = nullptr;
  TMapLancamento lancamento_;
  TTotaisDocumentos totais_{livro_, linha_, {"EtiTituloTotal", "EtiTituloTotal2"}};
  TIPINaoCreditado nao_creditado_;
};

}  // namespace RptBookIn
