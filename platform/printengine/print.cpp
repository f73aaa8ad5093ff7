/*
 * Runs a report in passes, each of which starts with closed pages and ends by closing what is
 * open. PrintReport first clears the cancel flag and fires the before-report event; PrintOnce does
 * neither, so a module embedded in a print leaves that print's cancellation standing.
 */
#include "platform/printengine/print.h"

#include "platform/appcore/connection.h"

namespace {

void RunPass(TnrwBaseDll& instance, TnrwReport& report, bool draws) {
  report.SetStripes(instance.CriarListaSectionsParaZebrar(), instance.CriarListaSectionsTrocaCor());
  report.StartPass(draws);
  instance.ImprimirInterno();
  report.EndPass();
}

bool AsksTwoPasses(TnrwReport& report) {
  for (const auto label : {"etiDuasPassagens", "etqDuasPassagens"})
    if (report.GetParams().GetValues(label) == "@PageCount") return true;
  return false;
}

bool print_cancelled = false;

}  // namespace

bool PrintCancelled() { return print_cancelled; }
void SetPrintCancelled(bool cancelled) { print_cancelled = cancelled; }

void PrintOnce(const TnrwReportClass& report_class, TnrwReport& report, bool draws) {
  const auto instance = report_class.Create(report);
  RunPass(*instance, report, draws);
}

void PrintReport(const TnrwReportClass& report_class, TnrwReport& report) { PrintReport(*report_class.Create(report), report); }

void PrintReport(TnrwBaseDll& instance, TnrwReport& report) {
  SetPrintCancelled(false);
  nDMConexao().CommitRO();  // the form may have read long ago
  // Comes before the label test, since a handler may only now put "@PageCount" there.
  report.OnBeforeReport();
  if (AsksTwoPasses(report)) RunPass(instance, report, false);
  RunPass(instance, report, true);
}
