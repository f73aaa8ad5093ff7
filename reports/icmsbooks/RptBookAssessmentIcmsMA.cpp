// ICMS assessment book of Maranhão.
#include "reports/icmsbooks/fiefbook.h"

namespace RptBookAssessmentIcmsMA {

class TRptBookAssessmentIcmsMA : public TLivroICMSFief {
 public:
  explicit TRptBookAssessmentIcmsMA(TnrwReport& report) : TLivroICMSFief(report, {.Estado = "MA", .Provedor = "TkTaxDPGerarICMSMA"}) {}
  std::string Versao() const override { return "[versao: 1.1.96.0]"; }
};

ReportClass<TRptBookAssessmentIcmsMA> FClassDll;

}  // namespace RptBookAssessmentIcmsMA
