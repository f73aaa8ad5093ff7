// The entries that explain the assessment: adjustments of debits and of credits, with their totals.
#pragma once

#include <span>

#include "reports/books/RptBookAssessmentIPI/summary.h"

namespace RptBookAssessmentIPI {

void ImprimirTituloObservacoes(const TnrwBaseDll& livro);

class TOutrosLancamentos {
 public:
  explicit TOutrosLancamentos(const TnrwBaseDll& livro) : livro_(livro) {}

  // The entries are numbered through the whole pass.
  void IniciarPassagem() { FSeq = 1; }
  // Tells whether there were any: they stand under the title of the observations.
  bool Imprimir(int empresa, int estab, const TDatasPeriodo& dias);

 private:
  struct TLista;
  // Tells whether the list printed an entry.
  bool ImprimirLista(const TLista& lista, const std::vector<Variant>& chave);
  void ImprimirOperacao(TnClientDataSet& lancamentos, bool com_titulo);
  void ImprimirTotal(bool fechar);

  const TnrwBaseDll& livro_;
  int FSeq = 1;
  Currency FTotal;
  bool FImprimiuTitulo = false;
};

}  // namespace RptBookAssessmentIPI
