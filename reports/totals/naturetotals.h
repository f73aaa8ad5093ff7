// Totals of a tax by nature of operation (CFOP). A code has four digits, and often a sub-code of three behind
// them: sub-codes can be summed, a code shown by state and rate, and the natures inside the state, of other
// states and abroad get totals of their own.
#pragma once

#include "reports/shared/taxtotals.h"

// The row's values in the columns that an order names.
TKeyValues ValoresDaOrdem(const TnClientDataSet& linha, const std::string& ordem);

// Adds the amounts of a row to the row of `tabela` that has the key in the table's order. When there is none, it is made
// from the other columns and the key.
void SomarNaTabela(TnClientDataSet& tabela, const TKeyValues& chave, const TnClientDataSet& linha);

class TTotaisPorNatureza : public TTotaisImposto {
 public:
  void ImprimirInterno() override;

 protected:
  // The rest of the key is the same in all: see TTotaisImposto::TChave.
  TTotaisPorNatureza(TnrwReport& report, std::span<const TValorImpresso> valores, const char* documento)
      : TTotaisImposto(report, {.tipo_total = "4", .coluna = "CODIGOCFOP", .prefixo = "Natureza: ", .titulo = "Natureza", .documento = documento},
                       valores) {}

  // The options of the detail and of the sums of sub-codes; the model must be known.
  void LerDetalhes();
  void AjustarColunas() override;
  void PrepararProvedor() override;
  void AjustarTotais() override;

  std::string DescricaoChave() override;
  void ImprimirLinhas() override;
  void PreencherDocumento() override;
  void Somar(const TRecTotalImposto& valores) override;
  // Whether natures inside the state, of other states and abroad have totals.
  virtual bool TotalizaClasses() const { return true; }
  bool LinhaAposTotalQuebra() const override;
  bool LinhaAntesDoTotalPeriodo() const override;

  enum { PorCodigo = 0, Agrupado = 1, ComTotalizacao = 2 };  // FTipoTotal: sums in place of sub-codes, or behind them
  int FTipoTotal = PorCodigo;
  bool FDetalharNoEstado = false, FDetalharNoMunicipio = false;
  TnClientDataSet& cdsNatureza = ADM.FindComponent("cdsCFOP");

 private:
  std::string TextoCFOP(const std::string& codigo);
  std::string DescricaoCFOP(const std::string& codigo);
  void AgruparNaturezas();
  void AcrescentarTotalizacoes();
  TnClientDataSet SomarSubcodigos();
  bool EhTotalizacao() const;
  std::string Classe() const;
  void ImprimirTotalClasse(const std::string& classe);
  void DetalharEstado();

  TRecTotalImposto FTotalClasse;
};
