// ICMS assessment book of Rio de Janeiro.
#include "reports/icmsbooks/postingsbook.h"

namespace RptBookAssessmentIcmsRJ {

// Prints the assessment from the TkTaxDPGerarICMSRJ provider: first the summary of own operations,
// then the tax to pay. In the configuration of the notes, five single lines are each paired with a
// range of operations, such as 31751 with 31000 to 31099. The last entry, 31000 to 31449, spans
// those five ranges together.
class TRptBookAssessmentIcmsRJ : public TLivroICMSLancamentos {
 public:
  explicit TRptBookAssessmentIcmsRJ(TnrwReport& report)
      : TLivroICMSLancamentos(report, {.Estado = "RJ",
                                       .Provedor = "TkTaxDPGerarICMSRJ",
                                       .PaginaSemLinhas = true,
                                       .Notas = {.Linhas = {{{31751, 31751}, {31000, 31099}},
                                                            {{31752, 31752}, {31100, 31199}},
                                                            {{31755, 31755}, {31200, 31299}},
                                                            {{31756, 31756}, {31300, 31399}},
                                                            {{31761, 31761}, {31400, 31449}},
                                                            {{31000, 31449}}}},
                                       .LinhaLivre = 0}) {}
  std::string Versao() const override { return "[versao: 1.1.99.0]"; }

 private:
  void ImprimirApuracao() override {
    TnClientDataSet& apuracao = FDM.FindComponent("cdsOperacoesProprias");
    // The predicate reads the current row of the very dataset being listed, so its answer follows
    // the cursor; it is true on rows whose TipoRegistro is 0.
    ListarResumoComTitulos(apuracao, "CodigoOperacaoFis", "VALOR", [&] { return apuracao["TipoRegistro"].AsInteger() == 0; });
    ListarImpostoRecolher("cdsICMRecolher", "Valor", true);
  }
};

ReportClass<TRptBookAssessmentIcmsRJ> FClassDll;

}  // namespace RptBookAssessmentIcmsRJ
