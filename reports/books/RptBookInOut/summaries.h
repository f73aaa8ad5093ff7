// The monthly summaries of entries and exits: by CFOP with subtotals of both, and by state, first the entries.
#pragma once

#include "reports/books/summaries.h"

namespace RptBookInOut {

class TResumosEntradasSaidas : public TResumos {
 public:
  using TResumos::TResumos;

  void ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados) const override;

 private:
  void PreencherLinha(int imposto, const TPorImposto& somas, const std::string& codigo, const std::string& descricao) const override;
  int SecaoLinha() const override { return 18; }
  int Medida() const override { return 16; }
  void SepararEstado() const override {}
  void ImprimirLinhaEmBranco() const override;
  int SecaoFim() const override { return 19; }
  std::string TituloSubtotal(const std::string& cfop) const override;
  std::string TituloPeriodo() const override { return "Total do Período de Entradas e Saídas"; }
  void PreencherTitulo(const std::string& titulo) const override;
};

}  // namespace RptBookInOut
