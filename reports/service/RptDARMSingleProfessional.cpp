// Municipal payment form of professional societies. The page's own layout shows the form's parameters; the print only
// parts the companies.
#include "platform/platform.h"

namespace RptDARMSingleProfessional {

class TRptDARMSingleProfessional : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;
};

void TRptDARMSingleProfessional::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  const TField empresa = selecao["CODIGOEMPRESA"];
  selecao.First();
  for (int anterior = empresa.AsInteger(); !selecao.Eof(); selecao.Next()) {
    if (empresa.AsInteger() != anterior && RepParamBoolean("pImprimirIndividual")) RepEndOfPage(true);
    anterior = empresa.AsInteger();
  }
}

ReportClass<TRptDARMSingleProfessional> FClassDll;

}  // namespace RptDARMSingleProfessional
