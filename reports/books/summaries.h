// The monthly summaries of a register: by state, and by CFOP with subtotals for operations within the state,
// with other states and abroad.
#pragma once

#include "reports/books/ipi/ipidetail.h"

class TResumos {
 public:
  static constexpr int kTitulos = 11, kLinha = 12, kFim = 13, kMedida = 22;  // sections

  // `detalhe` is what the register takes out of its amounts, if it does.
  explicit TResumos(const TnrwBaseDll& livro, const TDetalheIPI* detalhe = nullptr, const TColunasTotal& colunas = {})
      : livro_(livro), detalhe_(detalhe), colunas_(colunas) {}
  virtual ~TResumos() = default;

  // Only an establishment with IPI or substitution tax shows each line's tax.
  void SetNomearImposto(bool nomear) { nomear_imposto_ = nomear; }

  // Print the rows that the totals show. The names come from the provider's states and CFOPs.
  virtual void ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados) const;
  void ImprimirPorCFOP(TnClientDataSet& totais, TnClientDataSet& cfops) const;

 protected:
  // The sums of a state, of a CFOP or of several, for each tax that has rows.
  using TPorImposto = std::map<int, TTotalImposto>;

  // For a register that shows the states in parts, each under its title and without a total.
  struct TParte {
    const char* Titulo;
    const char* Condicao;     // of its rows
    const char* Classe = "";  // by which the IPI detail knows them
  };
  void ImprimirPartes(TnClientDataSet& totais, TnClientDataSet& estados, std::span<const TParte> partes) const;
  // The lines of the states of a class, and their sum.
  TPorImposto ImprimirEstados(TnClientDataSet& totais, TnClientDataSet& estados, const std::string& classe = {}) const;
  // The lines of a total, behind a blank one.
  void ImprimirTotal(const std::string& titulo, const TPorImposto& somas) const;
  // The lines of a state, CFOP or total, one for each tax.
  void ImprimirLinhas(const std::string& codigo, const std::string& descricao, const TPorImposto& somas) const;
  // The line with the values as they stand. All lines of an item but its last wait for the next one: they stay together.
  void ImprimirLinha(bool ultima = true) const;
  void FecharQuadro() const;

  // What a register can do in another way.
  // Corrects the sums of a line before they print and count.
  virtual void Corrigir(const TDaLinha& da_linha, TPorImposto& somas) const;
  // The values of a line. Code and description stand with the ICMS alone.
  virtual void PreencherLinha(int imposto, const TPorImposto& somas, const std::string& codigo, const std::string& descricao) const;
  // Those of the title of a part.
  virtual void PreencherTitulo(const std::string& titulo) const { livro_.RepParam("pDescricao", titulo); }
  virtual void ImprimirSubtotal(const std::string& titulo, const TPorImposto& somas) const;
  // A blank line stands before a state and around a total.
  virtual void SepararEstado() const { ImprimirLinhaEmBranco(); }
  virtual void ImprimirLinhaEmBranco() const;
  // Whether a tax has a line of its own.
  virtual bool TemLinha(int) const { return true; }
  // The section of a line, and what must fit on the page for one.
  virtual int SecaoLinha() const { return kLinha; }
  virtual int Medida() const { return livro_.ModoGrafico() ? kMedida : kLinha; }
  // The rule behind a summary; 0 for none.
  virtual int SecaoFim() const { return livro_.ModoGrafico() ? kFim : 0; }
  // Whether the total of a tax prints.
  virtual bool TemTotal(int imposto, const TTotalImposto& total) const;
  virtual std::string TituloSubtotal(const std::string& cfop) const;
  virtual std::string TituloPeriodo() const { return "Total do Período"; }

  const TnrwBaseDll& livro_;
  bool nomear_imposto_ = false;

 private:
  // The sums by state or CFOP, in the order of their texts: as numbers, CFOPs with sub-codes would stand behind all others.
  static std::map<std::string, TPorImposto> SomarPor(const char* coluna, TnClientDataSet& totais);

  const TDetalheIPI* detalhe_;
  TColunasTotal colunas_;
};
