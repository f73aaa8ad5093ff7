// ICMS assessment book of Mato Grosso do Sul.
#include "reports/icmsbooks/subtotalsbook.h"

namespace RptBookAssessmentIcmsMS {

constexpr TBlocoApuracao kBlocos[] = {
    {{50700, 50720}, "DÉBITO DO IMPOSTO"}, {{50730, 50750}, "CRÉDITO DO IMPOSTO"}, {{50760, 50785}, "APURAÇÃO DO SALDO"}};

// The other operations whose notes explain the lines of other debits and other credits.
constexpr TFaixa kDebitos{50005, 50020}, kCreditos{50060, 50165};

class TRptBookAssessmentIcmsMS : public TLivroICMSSubtotais {
 public:
  explicit TRptBookAssessmentIcmsMS(TnrwReport& report)
      : TLivroICMSSubtotais(report, {.Estado = "MS",
                                     .Provedor = "TkTaxDPGerarICMSMS",
                                     .DescricaoLivre = 10,
                                     .Notas = {.Linhas = {{{50705, 50705}, kDebitos}, {{50740, 50740}, kCreditos}}},
                                     .LinhaLivre = 50}) {}
  std::string Versao() const override { return "[versao: 1.1.124.0]"; }

 private:
  TMovimentoCFOP LerMovimento() override { return LerTotais(FPeriodo.Apurado); }
  void ImprimirApuracao() override {
    TnClientDataSet& apuracao = FDM.FindComponent("cdsApuracao");
    apuracao.SetFilter("CodigoOperacao is not null");
    ListarResumo(apuracao, kBlocos, std::array{kDebitos, kCreditos});
    ListarImpostoRecolher("cdsImpostoRecolher");
  }
};

ReportClass<TRptBookAssessmentIcmsMS> FClassDll;

}  // namespace RptBookAssessmentIcmsMS
