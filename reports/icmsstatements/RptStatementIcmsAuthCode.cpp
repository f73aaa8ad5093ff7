// ICMS statement by months, from the assessment of the state in which the first selected establishment stands.
#include "reports/icmsstatements/monthmatrix.h"

namespace RptStatementIcmsAuthCode {

class TRptStatementIcmsAuthCode : public TMatrizMensal {
 public:
  using TMatrizMensal::TMatrizMensal;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  void LerParametros() override;
  std::string Provedor() const override { return "TkTaxDPGerarICMS" + FSiglaEstado; }

  std::string FSiglaEstado;
};

// The first establishment decides for all of them.
void TRptStatementIcmsAuthCode::LerParametros() {
  TMatrizMensal::LerParametros();
  FSiglaEstado = DataSetSelecao()["SIGLAESTADO"].AsString();
  RepParam("pTitulo", "Demonstrativo ICMS/" + FSiglaEstado);
}

ReportClass<TRptStatementIcmsAuthCode> FClassDll;

}  // namespace RptStatementIcmsAuthCode
