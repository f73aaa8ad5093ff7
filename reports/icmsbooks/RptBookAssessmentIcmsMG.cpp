// ICMS assessment book of Minas Gerais.
#include "reports/icmsbooks/postingsbook.h"

namespace RptBookAssessmentIcmsMG {

class TRptBookAssessmentIcmsMG : public TLivroICMSLancamentos {
 public:
  explicit TRptBookAssessmentIcmsMG(TnrwReport& report)
      : TLivroICMSLancamentos(report,
                              {.Estado = "MG",
                               .Provedor = "TkTaxDPGerarICMSMG",
                               .DescricaoLivre = 40,
                               .FecharSemSaidas = false,
                               .Notas = {.Linhas = {{{23230, 23230}},
                                                    {{23240, 23240}, {23120, 23150}},
                                                    {{23245, 23245}},
                                                    {{23250, 23250}},
                                                    {{23270, 23270}, {23155, 23165}},
                                                    {{23275, 23275}}}},
                               .PaginasRecolher = 1},
                              {.ContaDoCFOP = true}) {
    FDMFisco.SetParam("pCDSituacaoIgnorar", "2;3;5");
  }
  std::string Versao() const override { return "[versao: 1.1.140.0]"; }

 private:
  void ImprimirApuracao() override {
    ListarResumoComTitulos(FDM.FindComponent("cdsApuracao"), "CodigoOperacaoFis", "ValorTotal");
    ListarImpostoRecolher("cdsICMSRecolher");
  }
};

ReportClass<TRptBookAssessmentIcmsMG> FClassDll;

}  // namespace RptBookAssessmentIcmsMG
