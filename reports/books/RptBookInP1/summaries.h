// The monthly summaries of the register, with fiscal values and columns of their own for IPI.
#pragma once

#include "reports/books/RptBookInP1/fiscallines.h"
#include "reports/books/summaries.h"

namespace RptBookInP1 {

class TResumosEntrada : public TResumos {
 public:
  TResumosEntrada(const TnrwBaseDll& livro, const TLinhasFiscais& fiscais) : TResumos(livro), fiscais_(fiscais) {}

  void ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados) const override;

 private:
  void Corrigir(const TDaLinha& da_linha, TPorImposto& somas) const override;
  void PreencherLinha(int imposto, const TPorImposto& somas, const std::string& codigo, const std::string& descricao) const override;
  // The IPI of products stands in the line of the ICMS, that of postings in a line of its own.
  bool TemLinha(int imposto) const override { return imposto != kIPI || !fiscais_.IPIPorProduto(); }
  void ImprimirSubtotal(const std::string& titulo, const TPorImposto& somas) const override;
  int SecaoFim() const override { return livro_.ModoGrafico() ? 25 : 17; }
  bool TemTotal(int imposto, const TTotalImposto& total) const override;
  void PreencherIPI(const TTotalImposto& ipi) const;

  const TLinhasFiscais& fiscais_;
};

}  // namespace RptBookInP1
