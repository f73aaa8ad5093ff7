/*
 * Prints company and establishments at the top of each page by hooking into the report's
 * after-section event and acting on section 1. Executar must have filled the two values before a
 * page begins, or that page shows what they held until then. Both lines reach the paper through
 * the single value pCabecalho, which is shared with the report's own headings.
 */
#include "platform/printengine/header.h"

#include "platform/appcore/sql.h"

// The hook is the last member, so it is made once the options exist and removed before they go.
TnCabecalhoRelatorio::TnCabecalhoRelatorio(TnrwReport& report, TOpcoes options)
    : report_(report), options_(std::move(options)), after_section_(report.OnAfterSection, [this](int section) {
        if (section != 1) return;
        if (options_.Acima) options_.Acima();
        ImpressaoCabecalho();
        if (options_.Abaixo) options_.Abaixo();
      }) {}

TnCabecalhoRelatorio::~TnCabecalhoRelatorio() {
  if (!options_.Secoes.empty()) report_.GetParams().SetValues("pCabecalho", "");
}

// The selection knows the names of its companies; the others are looked up.
std::string TnCabecalhoRelatorio::CompanyName(int company) const {
  const TnClientDataSet& selection = report_.DataSetSelecao();
  const TField name = selection.FindField("NomeEmpresa");
  if (name.IsBound() && selection.FindField("CodigoEmpresa").AsInteger() == company) return name.AsString();
  return PegarValorCampo("EMPRESA", "NOMEEMPRESA", "CODIGOEMPRESA = " + ValorParaSQL(company)).AsString();
}

std::string TnCabecalhoRelatorio::Establishments() const {
  const std::string chosen = Trim(options_.CodigoEstab.value_or(report_.GetParams().GetValues("pCodigoEstab")));
  // Empty and "0" both mean all establishments; a list such as "1,2" is shown as it stands.
  return chosen.empty() || chosen == "0" ? "Todos" : chosen;
}

void TnCabecalhoRelatorio::Executar(int company) {
  report_.GetParams().SetValues("pCabecalhoEmpresa", Format("Empresa: %.4d - %s", {company, CompanyName(company)}));
  report_.GetParams().SetValues("pCabecalhoEstab", "Estabelecimento: " + Establishments());
}

void TnCabecalhoRelatorio::ImpressaoCabecalho() {
  if (options_.Secoes.empty()) return;
  // A report may show headings of its own in pCabecalho, and this page may begin with one.
  TnpqParamItem& line = report_.GetParams().Param("pCabecalho");
  // Text equal to the line printed last is the header's own leftover; anything else is the
  // report's heading and is put back below. With two sections the establishment line stays behind,
  // and the next page recognises it by shown_.
  const std::string heading = line.GetAsString() == shown_ ? "" : line.GetAsString();
  bool first = true;
  for (const int section : options_.Secoes) {
    // The first section takes the company line, and each further one the establishment line.
    shown_ = report_.GetParams().GetValues(first ? "pCabecalhoEmpresa" : "pCabecalhoEstab");
    line.SetAsString(shown_);
    report_.RepPrintSection(section);
    first = false;
  }
  if (!heading.empty()) line.SetAsString(heading);
  if (options_.SecaoTitulos > 0) report_.RepPrintSection(options_.SecaoTitulos);
}

void TnCabecalhoRelatorio::ImprimeReconhecimento(std::string_view kind, int section, std::string_view date) {
  report_.GetParams().SetValues("MemoRec", report_.AvaliarTexto(kind, {std::string(date)}));
  report_.GetParams().SetValues("DataRec", date);
  report_.RepPrintSection(section);
}
