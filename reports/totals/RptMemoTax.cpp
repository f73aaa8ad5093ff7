// Register of fiscal history texts, with an optional text filter.
#include "platform/platform.h"
#include "reports/totals/filteredlisting.h"

namespace RptMemoTax {

class TRptMemoTax : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.2.0]"; }
  void ImprimirInterno() override {
    if (DataSetSelecao().IsEmpty()) return;
    constexpr int kHistorico = 1;  // the second column, whatever its name
    ListarComFiltro(*this, DataSetSelecao().Fields(kHistorico), RepParam("pDescrhistfis"));
  }
};

ReportClass<TRptMemoTax> FClassDll;

}  // namespace RptMemoTax
