// What the platform asks of the program that it runs in: the user, the application's data modules and
// options, and the other plug-ins.
#pragma once

#include <string>
#include <string_view>

#include "platform/rtl/text.h"
#include "platform/rtl/variant.h"

class TnDMPowerParam;
class TnpqPowerParam;
class TnrwReport;
class TnrwReportClass;

class THostServices {
 public:
  virtual ~THostServices();

  // The index of the button that the user presses.
  virtual int Ask(const std::string& question, const TStrings& buttons) = 0;
  virtual void Show(const std::string& text) = 0;
  // True when the user has cancelled.
  virtual bool Progress(int done, int total) = 0;
  // The step at work; empty when it ends.
  virtual void ProgressStep(const std::string& step) = 0;

  // Runs a data provider on its parameters and fills its results.
  virtual void RunProvider(TnDMPowerParam& provider) = 0;
  // A report looks for a result of a provider, or for a list that it publishes.
  virtual void LookForResult(std::string_view provider, std::string_view result) = 0;
  // Shows the form of a file-export module until the user closes it.
  virtual void ShowModule(TnDMPowerParam& module) = 0;
  // The answer of a tax-option reader under the keys that were set; null when no option is in force.
  virtual Variant TaxOption(std::string_view reader, std::string_view question, const TnpqPowerParam& keys) = 0;

  // The report class behind a report module, and the layout that the module prints with.
  virtual const TnrwReportClass& ReportClass(std::string_view module) = 0;
  virtual void SetLayout(std::string_view module, TnrwReport& report) = 0;

  // True in a hosted installation.
  virtual bool IsCloud() const = 0;
  // The user who prints.
  virtual int UserCode() const = 0;
};

THostServices& HostServices();
void SetHostServices(THostServices* services);
