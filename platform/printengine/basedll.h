// The base class of every report, and how the host creates and runs one.
//
// A print that needs to know how many pages it has runs twice on one instance: counting, then drawing. It asks for that
// with "@PageCount" as the text of the label etiDuasPassagens or etqDuasPassagens, by the time the report's OnBeforeReport
// has run. What the first pass leaves stays in the second: the instance's members, report values and messages. So a pass
// sets anew what it begins with, and tells a message only where IsDrawNormal().
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/printengine/report.h"

class TWinControl;

class TnrwBaseDll : public TObject {
 public:
  // Keeps the report object, which belongs to the host.
  explicit TnrwBaseDll(TnrwReport& report) : report_(report) {}
  ~TnrwBaseDll() override;

  // What a report class answers to the host.
  virtual std::string Versao() const = 0;
  virtual std::vector<int> CriarListaSectionsParaZebrar() { return {}; }
  virtual std::vector<int> CriarListaSectionsTrocaCor() { return {}; }
  virtual void RepInterno(TnDMReport& module) { report_.RepInterno(module); }
  // The whole print, or one pass of it.
  virtual void ImprimirInterno() {}
  // Events of the parameter form: an editor changes, is entered, is left.
  virtual void DoParamChange(TObject* sender, TnpqParamItem& item);
  virtual void DoParamEnter(TObject* sender, TnpqParamItem& item);
  virtual void DoParamExit(TObject* sender, TnpqParamItem& item);
  virtual void DoZebradoBeforeSection(int section) { report_.StripeSection(section); }
  // Before the form's editors are made, and once they exist.
  virtual void AntesConfigurar(TWinControl& parent);
  virtual void DepoisConfigurar(TWinControl& parent);

  TnrwReport& Relatorio() const { return report_; }
  TnClientDataSet& DataSetSelecao() const { return report_.DataSetSelecao(); }

  // A parameter or report value; unset ones are empty.
  const std::string& RepParam(std::string_view name) const { return report_.GetParams().GetValues(name); }
  // Parameters as the form leaves them. One that is empty or can't be read counts as unset: 0, no date, not ticked.
  int RepParamInteger(std::string_view name, int unset = 0) const { return ToInteger(RepParamLargeInt(name, unset)); }
  // For keys of postings, which can be too large for an int: RepParamInteger refuses those.
  std::int64_t RepParamLargeInt(std::string_view name, std::int64_t unset = 0) const { return StrToInt64Def(RepParam(name), unset); }
  TDateTime RepParamDate(std::string_view name) const { return StrToDateDef(RepParam(name), TDateTime()); }
  bool RepParamBoolean(std::string_view name) const { return RepParamInteger(name) == 1; }
  // Several establishments may print: pCodigoEstab is empty for all of them, or a list, and neither is a number.
  bool VariosEstabs() const { return RepParamInteger("pCodigoEstab") == 0; }
  // The print's layout is the graphic one; the other is made for text printers.
  bool ModoGrafico() const { return RepParamBoolean("ReportFor"); }

  void RepParam(std::string_view name, std::string_view value) const { report_.GetParams().SetValues(name, value); }
  void RepParam(std::string_view name, int value) const { RepParam(name, IntToStr(value)); }
  void RepParam(std::string_view name, double value) const { RepParam(name, FloatToStr(value)); }
  // Sets several report values to the same text, empty unless given.
  void RepParams(std::initializer_list<std::string_view> names, std::string_view value = {}) const;

  // Shows the state registration of the selection's current row in pInscrEstadual.
  void MostrarInscricaoEstadual() const;

  void RepObjCaption(std::string_view name, std::string_view caption) const { report_.SetObjCaption(name, caption); }
  void RepPrintSection(int section) const { report_.RepPrintSection(section); }
  // Prints the sections of a list one after the other.
  template <class TSections = std::initializer_list<int>>
  void RepPrintSections(const TSections& sections) const {
    for (const int section : sections) RepPrintSection(section);
  }
  int ImprimirComSeguinte(int section) const { return report_.ImprimirComSeguinte(section); }
  void RepEndOfPage(bool end) const { report_.RepEndOfPage(end); }
  void ImprimirSeCouber(int section) const { report_.ImprimirSeCouber(section); }
  // A blank line: a section with these report values empty, if it fits on the open page.
  void ImprimirEmBranco(int section, std::initializer_list<std::string_view> values) const;
  bool QuebrarSeNaoCouber(std::initializer_list<TVezes> next, int closing = 0) const { return report_.QuebrarSeNaoCouber(next, closing); }
  bool IsDrawNormal() const { return report_.IsDrawNormal(); }

  // Shows or hides the labels and shapes of a list.
  template <class TNames = std::initializer_list<const char*>>
  void MostrarObjetos(const TNames& names, bool visible) const {
    for (const auto& name : names) report_.LabelByName(name).SetVisible(visible);
  }
  // Sets the labels of a list bold, or plain.
  template <class TNames = std::initializer_list<const char*>>
  void EtiquetasEmNegrito(const TNames& names, bool bold) const {
    for (const auto& name : names) report_.LabelByName(name).SetBold(bold);
  }
  // Prints a section with these labels in bold, or with all of its own.
  void ImprimirEmNegrito(int section, const TStrings& labels) const;
  void ImprimirEmNegrito(int section) const;
  // The same for a title, which belongs to what prints next.
  int ImprimirComSeguinteEmNegrito(int section) const;

 private:
  TnrwReport& report_;
};

// Puts report values and labels back as it found them, with their places and fonts: for a block that changes them while
// it prints.
class TScopedValores {
 public:
  TScopedValores(TnrwReport& report, const TStrings& names);
  TScopedValores(const TnrwBaseDll& report, const TStrings& names) : TScopedValores(report.Relatorio(), names) {}
  TScopedValores(const TScopedValores&) = delete;
  TScopedValores& operator=(const TScopedValores&) = delete;
  ~TScopedValores();

 private:
  bool Includes(std::string_view item) const;

  TnpqPowerParam& values_;
  TStrings names_;
  std::map<std::string, std::string, std::less<>> found_;
};

// The class of a plug-in's report, through which the host makes instances.
class TnrwReportClass {
 public:
  virtual ~TnrwReportClass();
  virtual std::unique_ptr<TnrwBaseDll> Create(TnrwReport& report) const = 0;
};
