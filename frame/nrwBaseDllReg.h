// The frame that every plug-in carries: its one report class, and the two entry points of the host.
#pragma once

#include "platform/printengine/basedll.h"

namespace nrwBaseDllReg {

// The plug-in's report class: null until the library's start binds it, then never changed.
extern const TnrwReportClass* FClassDll __attribute__((visibility("hidden")));

}  // namespace nrwBaseDllReg

// A plug-in defines one of these, which binds its report class while the library loads:
//   ReportClass<TRptParty> FClassDll;
template <class TReport>
class ReportClass : public TnrwReportClass {
 public:
  ReportClass() { nrwBaseDllReg::FClassDll = this; }
  std::unique_ptr<TnrwBaseDll> Create(TnrwReport& report) const override { return std::make_unique<TReport>(report); }
};

extern "C" {
// The plug-in's report class.
__attribute__((visibility("default"))) const TnrwReportClass* ClassDll();
// Prints once on the host's report object. Exceptions reach the caller after the instance is gone.
__attribute__((visibility("default"))) void Imprimir(TObject* report);
}
