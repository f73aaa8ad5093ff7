// The monthly summaries of a register: by state, and by CFOP with subtotals for operations within the state,
// with other states and abroad.
#pragma once

#include "reports/shared/registers/ipidetail.h"

class TResumos {
 public:
  static constexpr int kTitulos = 11, kLinha = 12, kFim = 13, kMedida = 22;  // sections

  TResumos(const TnrwBaseDll& livro, const TDetalheIPI& detalhe) : livro_(livro), detalhe_(detalhe) {}

  // Only an establishment with IPI or substitution tax shows each line's tax.
  void SetNomearImposto(bool nomear) { nomear_imposto_ = nomear; }

  // Print the rows that the totals show. The names come from the provider's states and CFOPs.
  void ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados);
  void ImprimirPorCFOP(TnClientDataSet& totais, TnClientDataSet& cfops);

 private:
  struct TGrupo {
    std::string codigo;
    int imposto;
    TTotalImposto total;
  };
  static TGrupo SomarGrupo(TnClientDataSet& totais, const char* coluna, const char* excluido);
  void ImprimirSubtotal(const std::string& cfop, const TTotais& totais) const;
  void ImprimirTotal(const std::string& titulo, const TTotais& totais) const;
  void ImprimirLinha(int imposto, const TTotalImposto& total, const std::string& codigo = " ", const std::string& descricao = " ") const;
  void ImprimirEspaco() const;
  void FecharQuadro() const;
  bool Grafico() const { return livro_.RepParam("ReportFor") == "1"; }

  const TnrwBaseDll& livro_;
  const TDetalheIPI& detalhe_;
  bool nomear_imposto_ = false;
};
