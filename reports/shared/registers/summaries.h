// The monthly summaries of a register: by state, and by CFOP with subtotals for operations within the state,
// with other states and abroad.
#pragma once

#include "reports/shared/registers/ipidetail.h"

struct TGrupoImposto {
  std::string Codigo;  // a state or a CFOP
  int Imposto;
  TTotalImposto Total;
};
// Adds up the rows of the current code and tax, and goes on to the next ones. The provider's totals are in the
// order of both.
TGrupoImposto SomarGrupo(TnClientDataSet& totais, const char* coluna);
// The name that the provider has for a code; a blank without one.
std::string BuscarNome(TnClientDataSet& nomes, const char* chave, const char* coluna, const std::string& codigo);

class TResumos {
 public:
  static constexpr int kTitulos = 11, kLinha = 12, kFim = 13, kMedida = 22;  // sections

  TResumos(const TnrwBaseDll& livro, const TDetalheIPI& detalhe, const TColunasTotal& colunas = {})
      : livro_(livro), detalhe_(detalhe), colunas_(colunas) {}
  virtual ~TResumos() = default;

  // Only an establishment with IPI or substitution tax shows each line's tax.
  void SetNomearImposto(bool nomear) { nomear_imposto_ = nomear; }

  // Print the rows that the totals show. The names come from the provider's states and CFOPs.
  virtual void ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados) const;
  void ImprimirPorCFOP(TnClientDataSet& totais, TnClientDataSet& cfops) const;

 protected:
  // The lines of the states, and their sum. A register that groups them further prints each group so, under the
  // class by which the IPI detail knows it.
  TTotais ImprimirEstados(TnClientDataSet& totais, TnClientDataSet& estados, const std::string& classe = {}) const;
  // The line with the values as they stand.
  void ImprimirLinha() const;

  // What a register can write in another way: a line, the blank ones before a state and around a total, the rule
  // behind a summary, and the titles of its totals.
  virtual void ImprimirLinha(int imposto, const TTotalImposto& total, const std::string& codigo = " ", const std::string& descricao = " ") const;
  virtual void SepararEstado() const { ImprimirEspaco(); }
  virtual void ImprimirEspaco() const;
  virtual void FecharQuadro() const;
  virtual std::string TituloSubtotal(const std::string& cfop) const;
  virtual std::string TituloPeriodo() const { return "Total do Período"; }

  const TnrwBaseDll& livro_;

 private:
  void ImprimirTotal(const std::string& titulo, const TTotais& totais) const;

  const TDetalheIPI& detalhe_;
  TColunasTotal colunas_;
  bool nomear_imposto_ = false;
};
