// Register of fiscal accounting tables, with an optional text filter.
#include "platform/platform.h"
#include "reports/totals/filteredlisting.h"

namespace RptTableAcctTax {

class TRptTableAcctTax : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.2.0]"; }
  void ImprimirInterno() override {
    if (DataSetSelecao().IsEmpty()) return;
    ListarComFiltro(*this, DataSetSelecao()["DescrTabCtbFis"], RepParam("pDescrHistCtb"));
  }
};

ReportClass<TRptTableAcctTax> FClassDll;

}  // namespace RptTableAcctTax
