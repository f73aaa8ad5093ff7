// ICMS statement by months, under the assessment regime that most states share.
#include "reports/icmsstatements/monthmatrix.h"

namespace RptStatementIcmsOthers {

class TRptStatementIcmsOthers : public TMatrizMensal {
 public:
  using TMatrizMensal::TMatrizMensal;
  std::string Versao() const override { return "[versao: 1.1.17.0]"; }

 private:
  std::string Provedor() const override { return "TkTaxDPGerarICMSOutrosEstados"; }
};

ReportClass<TRptStatementIcmsOthers> FClassDll;

}  // namespace RptStatementIcmsOthers
