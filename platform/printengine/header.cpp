#include "platform/printengine/header.h"

#include "platform/appcore/sql.h"

// The selection knows the names of its companies; the others are looked up.
std::string TnCabecalhoRelatorio::CompanyName(int company) const {
  const TnClientDataSet& selection = report_.DataSetSelecao();
  const TField name = selection.FindField("NomeEmpresa");
  if (name.IsBound() && selection.FindField("CodigoEmpresa").AsInteger() == company) return name.AsString();
  return PegarValorCampo("EMPRESA", "NOMEEMPRESA", "CODIGOEMPRESA = " + ValorParaSQL(company)).AsString();
}

std::string TnCabecalhoRelatorio::Establishments() const {
  const std::string chosen = Trim(options_.CodigoEstab ? *options_.CodigoEstab : report_.GetParams().GetValues("pCodigoEstab"));
  return chosen.empty() || chosen == "0" ? "Todos" : chosen;
}

void TnCabecalhoRelatorio::Executar(int company) {
  if (options_.ImpressaoIndividual && company_ != 0 && company != company_) report_.RepEndOfPage(true);
  company_ = company;
  report_.GetParams().SetValues("pCabecalhoEmpresa", Format("Empresa: %.4d - %s", {company, CompanyName(company)}));
  report_.GetParams().SetValues("pCabecalhoEstab", "Estabelecimento: " + Establishments());
}

void TnCabecalhoRelatorio::ImpressaoCabecalho() {
  if (options_.Secoes.empty()) return;
  bool first = true;
  for (const int section : options_.Secoes) {
    report_.GetParams().SetValues("pCabecalho", report_.GetParams().GetValues(first ? "pCabecalhoEmpresa" : "pCabecalhoEstab"));
    report_.RepPrintSection(section);
    first = false;
  }
  if (options_.SecaoTitulos > 0) report_.RepPrintSection(options_.SecaoTitulos);
}
