// Runs a report on a report object, as the host does.
#pragma once

#include "platform/printengine/basedll.h"

// One pass on an instance of its own; `draws` is false where pages are only counted.
void PrintOnce(const TnrwReportClass& report_class, TnrwReport& report, bool draws);

// A whole print. When the before-report handler has put "@PageCount" into the label for two passes, the
// same instance runs twice: counting, then drawing.
void PrintReport(const TnrwReportClass& report_class, TnrwReport& report);
// The same on an instance that lives on: that of the parameter form.
void PrintReport(TnrwBaseDll& instance, TnrwReport& report);

// Whether the user has cancelled the print at work, in either pass or inside a module.
bool PrintCancelled();
// For the engine: a print starts, or its user cancels it.
void SetPrintCancelled(bool cancelled);
