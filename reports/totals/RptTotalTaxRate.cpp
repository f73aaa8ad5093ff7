// Totals of a tax by rate and establishment, with the documents if wanted.
#include "reports/shared/taxtotals.h"

namespace RptTotalTaxRate {

class TRptTotalTaxRate : public TTotaisImposto {
 public:
  explicit TRptTotalTaxRate(TnrwReport& report) : TTotaisImposto(report, {.tipo_total = "3", .coluna = "ALIQIMPOSTO"}) {}
  std::string Versao() const override { return "[versao: 1.1.22.0]"; }

 private:
  void PrepararProvedor() override;
  // The rate is the same in all lines that it could put in order.
  std::string OrdemDocumentos() const override { return FOrdenar == 3 ? "NUMERONF" : TTotaisImposto::OrdemDocumentos(); }
  void LegendarPessoa() const override;
  std::string DescricaoChave() override { return "Alíquota " + FormatFloat("#,##0.##", FTotalChave.AsFloat()) + "%"; }
};

void TRptTotalTaxRate::PrepararProvedor() {
  TTotaisImposto::PrepararProvedor();
  ADM.SetParam("pAliquota", RepParam("pAliquota"));
}

void TRptTotalTaxRate::LegendarPessoa() const { RepObjCaption("etiPessoa", !FQuebraPorMovimento ? "Pessoa" : Entradas() ? "Fornec" : "Cliente"); }

ReportClass<TRptTotalTaxRate> FClassDll;

}  // namespace RptTotalTaxRate
