// IPI statement: the computation of each establishment over the closed periods of its company.
#include "reports/shared/periodstatement.h"

namespace RptStatementIPI {

class TRptStatementIPI : public TDemonstrativoPeriodosEstab {
 public:
  explicit TRptStatementIPI(TnrwReport& report) : TDemonstrativoPeriodosEstab(report, "TkTaxDPGerarIPI", kIPI, TInicio::DaFaixa) {}
  std::string Versao() const override { return "[versao: 1.1.6.0]"; }
};

ReportClass<TRptStatementIPI> FClassDll;

}  // namespace RptStatementIPI
