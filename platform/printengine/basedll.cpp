/*
 * Sets groups of report values, prints sections blank or in bold, and undoes what a block changed
 * in values and labels. All of it works on the report's one store of texts, where a label's bold
 * mark or place is an entry of its own. TScopedValores copies the matching entries when it is
 * built and writes back those that differ when it goes.
 */
#include "platform/printengine/basedll.h"

#include "platform/apphelpers/companies.h"

TnrwBaseDll::~TnrwBaseDll() = default;
TnrwReportClass::~TnrwReportClass() = default;

void TnrwBaseDll::DoParamChange(TObject*, TnpqParamItem&) {}
void TnrwBaseDll::DoParamEnter(TObject*, TnpqParamItem&) {}
void TnrwBaseDll::DoParamExit(TObject*, TnpqParamItem&) {}
void TnrwBaseDll::DepoisConfigurar(TWinControl&) {}
void TnrwBaseDll::AntesConfigurar(TWinControl&) {}

void TnrwBaseDll::RepParams(std::initializer_list<std::string_view> names, std::string_view value) const {
  for (const auto name : names) RepParam(name, value);
}

void TnrwBaseDll::ImprimirEmBranco(int section, std::initializer_list<std::string_view> values) const {
  RepParams(values);
  ImprimirSeCouber(section);
}

// The labels end plain, even those that were bold before.
void TnrwBaseDll::ImprimirEmNegrito(int section, const TStrings& labels) const {
  EtiquetasEmNegrito(labels, true);
  RepPrintSection(section);
  EtiquetasEmNegrito(labels, false);
}

void TnrwBaseDll::ImprimirEmNegrito(int section) const {
  report_.SetSectionBold(section, true);
  RepPrintSection(section);
  report_.SetSectionBold(section, false);
}

// The section may wait with a copy of the values taken while bold is on, so bold can go off at
// once though the printing comes later.
int TnrwBaseDll::ImprimirComSeguinteEmNegrito(int section) const {
  report_.SetSectionBold(section, true);
  const int waiting = ImprimirComSeguinte(section);
  report_.SetSectionBold(section, false);
  return waiting;
}

TScopedValores::TScopedValores(TnrwReport& report, const TStrings& names) : values_(report.GetParams()), names_(names) {
  for (const auto& item : values_.Items())
    if (Includes(item->Name())) found_[item->Name()] = item->GetAsString();
}

// What was set only since then is emptied, which unsets it.
TScopedValores::~TScopedValores() {
  for (const auto& item : values_.Items())
    if (Includes(item->Name()) && item->GetAsString() != found_[item->Name()]) item->SetValue(found_[item->Name()]);
}

// An entry counts by the part before its first dot: "etiTotal.Left" belongs to "etiTotal".
bool TScopedValores::Includes(std::string_view item) const { return InStrArray(item.substr(0, item.find('.')), names_); }

void TnrwBaseDll::MostrarInscricaoEstadual() const {
  RepParam("pInscrEstadual", "Inscrição Estadual: " + FormatarInscricaoEstadual(DataSetSelecao()["INSCRESTAD"].AsString()));
}
