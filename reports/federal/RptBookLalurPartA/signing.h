// The application to have the book recognised, and the signatures of the company's partner and accountant under it.
#pragma once

#include "platform/platform.h"

namespace RptBookLalurPartA {

class TRequerimento {
 public:
  explicit TRequerimento(const TnrwBaseDll& livro) : livro_(livro) {}

  // In each pass.
  void LerParametros();
  // Whoever is in office at the end of the book signs, on the last day of the period. In a book without a declaration
  // the section stands in its place; 0 for none.
  void DefinirPeriodo(int empresa, TDateTime fim_livro, TDateTime fim_periodo, int secao);

  // Whether the user wants it at the foot of the pages.
  bool NasPaginas() const { return nas_paginas_; }
  void Imprimir() const;
  // The section by which the layout measures the whole block.
  int Medida() const;
  // Whether all of it still fits on the page, with a closing rule, under a line that hasn't printed yet and its heading.
  bool CabeSob(TVezes linha, TVezes titulo = kNada, TVezes espacos = kNada) const;

 private:
  static constexpr TVezes kNada{1, 0};

  void ImprimirReconhecimento() const;
  void ImprimirAssinaturas() const;
  bool PreencherSocio(std::string_view posicao) const;
  void PreencherContador() const;

  const TnrwBaseDll& livro_;
  std::string tipo_reconhecimento_;
  bool nas_paginas_ = false, com_contador_ = false;
  int empresa_ = 0, secao_ = 0;
  TDateTime fim_livro_, fim_periodo_;
};

}  // namespace RptBookLalurPartA
