// ICMS assessment book of Espírito Santo.
#include "reports/icmsbooks/subtotalsbook.h"

namespace RptBookAssessmentIcmsES {

constexpr TBlocoApuracao kBlocos[] = {
    {{47000, 47020}, "DÉBITO DO IMPOSTO"}, {{47030, 47070}, "CRÉDITO DO IMPOSTO"}, {{47075, 47080}, "APURAÇÃO DO SALDO"}};

constexpr TFaixa kDebitos{47000, 47020}, kCreditos{47030, 47055};
constexpr TFaixa kAuxiliares[] = {kDebitos, kCreditos, {47675, 47675}, {47680, 47680}};

class TRptBookAssessmentIcmsES : public TLivroICMSSubtotais {
 public:
  explicit TRptBookAssessmentIcmsES(TnrwReport& report)
      : TLivroICMSSubtotais(
            report,
            {.Estado = "ES", .Provedor = "TkTaxDPGerarICMSES", .Notas = {.Linhas = {{kDebitos}, {kCreditos}, {{47065, 47065}}}}, .LinhaLivre = 0}) {}
  std::string Versao() const override { return "[versao: 1.1.118.0]"; }

 private:
  void ImprimirApuracao() override {
    ListarResumo(FDM.FindComponent("cdsApuracao"), kBlocos, kAuxiliares);
    ListarImpostoRecolher("cdsICMSRecolher", "Valor");
  }
};

ReportClass<TRptBookAssessmentIcmsES> FClassDll;

}  // namespace RptBookAssessmentIcmsES
