// Totals of a tax by nature of operation, per establishment, with the documents behind them if wanted.
//   parameters.cpp  what the report is asked for
//   data.cpp        the provider's results, and what is put right in them
//   documents.cpp   the documents of the detailed model, the totals by fiscal operation
//   form.cpp        the parameter form
#pragma once

#include "reports/totals/naturetotals.h"
#include "reports/totals/substitutiontax.h"

namespace RptTotalTaxNature {

class TRptTotalTaxNature : public TTotaisPorNatureza {
 public:
  explicit TRptTotalTaxNature(TnrwReport& report);
  std::string Versao() const override { return "[versao: 1.1.22.0]"; }
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;
  void DepoisConfigurar(TWinControl& parent) override;

 private:
  // --- Parameters.
  void LerParametros() override;
  void PrepararProvedor() override;

  // --- Data.
  bool CarregarEmpresa() override;
  void MesclarTotal(const TnClientDataSet& resultado);
  void RemoverSTRepetida() override;
  void PrepararLctoIPI();
  // The IPI of such a CFOP can't be credited.
  bool CFOPSemApuracaoIPI(const TField& cfop, const TField& estab);
  void SepararIPINaoCreditado();
  std::string Filtro() const;
  void PrepararDocumentos();
  std::string OrdemDocumentos() const override;

  // --- Amounts.
  TRecTotalImposto LerValores(const TMapValoresImposto& linha) const override;
  bool TotalizaClasses() const override { return FTipoImposto == Complementar; }
  bool LinhaAntesDoTotalPeriodo() const override { return TTotaisPorNatureza::LinhaAntesDoTotalPeriodo() && !FDetalharOperacao; }

  // --- Documents and operations.
  TRecTotalImposto ValoresDaLinha() override;
  TRecTotalImposto ValoresSemDocumento() const override;
  bool ContaDocumento(const TRecTotalImposto& valores) const override { return !FExisteExValorAdicionado || valores[ValorExAdicional] != Currency(); }
  void PreencherDocumento() override;
  void ImprimirDocumento(const TRecTotalImposto& valores) override;
  void ImprimirTotalPeriodo() override;
  void ImprimirTotaisPorOperacao();
  void ImprimirTotalOperacaoST(const TRecTotalImposto& valores, const std::string& texto);

  // --- The parameter form.
  std::string MontarFiltroOperacaoST();

  bool FEhIpiSP = false;                  // IPI in the manner of São Paulo: what can't be credited stands apart
  bool FDetalharOperacao = false;         // operations beside the documents, and totals of them
  bool FExisteExValorAdicionado = false;  // only what has an excluded added value
  TnClientDataSet& cdsPessoa = ADM.FindComponent("cdsPessoa");
  TnClientDataSet cdsPeriodo;
  TConsulta cdsLcto;                 // IPI by document
  TICMSDaST FICMS;                   // beside the substitution tax of a document
  TnClientDataSet cdsTotalOperacao;  // the tax lines by fiscal operation
  std::string FOperacaoDocumento;    // of the document that prints next
  Currency FIPINaoCreditado;         // the same; it enters no total

  std::string FFiltroOperacao;
  std::optional<std::pair<std::string, std::string>> FOldFiltro;  // companies and establishments of that condition
};

}  // namespace RptTotalTaxNature
