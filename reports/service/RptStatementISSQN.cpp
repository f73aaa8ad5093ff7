// ISSQN statement: the computation of each establishment over the closed periods of its company.
#include "reports/shared/periodstatement.h"

namespace RptStatementISSQN {

class TRptStatementISSQN : public TDemonstrativoPeriodosEstab {
 public:
  explicit TRptStatementISSQN(TnrwReport& report) : TDemonstrativoPeriodosEstab(report, "TkTaxDPGerarISSQN", kISSQN, TInicio::DoPrimeiroPeriodo) {}
  std::string Versao() const override { return "[versao: 1.1.6.0]"; }
};

ReportClass<TRptStatementISSQN> FClassDll;

}  // namespace RptStatementISSQN
