// The totals under the documents of a register: one for each page, and one for the period.
#pragma once

#include "reports/books/documentline.h"
#include "reports/books/registeramounts.h"

class TTotaisDocumentos {
 public:
  // `rotulos` are the labels that show which total it is.
  TTotaisDocumentos(const TnrwBaseDll& livro, TLinhaDocumento& linha, std::vector<const char*> rotulos, const TColunasTotal& colunas = {})
      : livro_(livro), linha_(linha), rotulos_(std::move(rotulos)), colunas_(colunas) {}

  // Starts a period, whose totals print in this section.
  void Iniciar(int secao);
  void Somar(int imposto, const TTotalImposto& valores);
  // Ends a page on which documents stand; they go on on the next one.
  void FecharPagina();
  // Ends it where the document's next line would leave no room for the total. A book calls this before each line.
  void AbrirLinha();
  // The texts that are left below a document.
  void ImprimirPendentes();
  // Closes the documents, with the total of the last page unless that is left out.
  void FecharPeriodo(bool com_pagina = true);
  bool TemValorNaPagina() const;

 private:
  struct TTotais {
    TTotalImposto ICMS, IPI, SubTribut;
  };
  static constexpr int kFimDocumentos = 18;  // the graphic layout alone closes them

  void FecharDocumentos() const;
  void Imprimir(const char* titulo, const TTotais& totais) const;

  const TnrwBaseDll& livro_;
  TLinhaDocumento& linha_;
  std::vector<const char*> rotulos_;
  TColunasTotal colunas_;
  int secao_ = 0;
  TTotais da_pagina_, do_periodo_;
};
