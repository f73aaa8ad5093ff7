// ICMS statement of Paraná by months.
#include "reports/icmsstatements/monthmatrix.h"

namespace RptStatementIcmsPR {

// Gives TMatrizMensal the state's data provider and a version text, and takes its constructors and
// the printing from that base class.
class TRptStatementIcmsPR : public TMatrizMensal {
 public:
  using TMatrizMensal::TMatrizMensal;
  std::string Versao() const override { return "[versao: 1.1.17.0]"; }

 private:
  std::string Provedor() const override { return "TkTaxDPGerarICMSPR"; }
};

ReportClass<TRptStatementIcmsPR> FClassDll;

}  // namespace RptStatementIcmsPR
