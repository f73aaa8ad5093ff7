// ICMS assessment book of Paraná.
#include "reports/icmsbooks/icmsassessment.h"
#include "reports/icmsbooks/statedebits.h"

namespace RptBookAssessmentIcmsPR {

constexpr int kTituloDebitos = 20, kLinhaDebitos = 21, kFimDebitos = 22;

class TRptBookAssessmentIcmsPR : public TLivroApuracaoICMS {
 public:
  explicit TRptBookAssessmentIcmsPR(TnrwReport& report) : TLivroApuracaoICMS(report, {.IgnorarIcmsDifa = true}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  bool TemImposto() override { return TLivroApuracaoICMS::TemImposto() || TemQuantia(CarregarInfoCompl(), "VALORDEBITO"); }
  void ListarInfoCompl() override;
  // The state debits that the assessment of the period has recorded.
  TnClientDataSet& CarregarInfoCompl() { return curInfoCompl.Carregar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado, "FI-ICMS" + FEstado + "2006"); }

  TDebitosEstaduais curInfoCompl{"DATAVENCIMENTO;CODIGOIMPOSTO;VALORDEBITO"};
};

void TRptBookAssessmentIcmsPR::ListarInfoCompl() {
  if (CarregarInfoCompl().IsEmpty()) return;
  QuebrarSeNaoCouber({{kTituloDebitos}, {ModoGrafico() ? kMedida : kLinhaDebitos}});
  RepPrintSection(kTituloDebitos);
  RepParam("pOrigem", "");
  for (curInfoCompl.First(); !curInfoCompl.Eof(); curInfoCompl.Next()) {
    if (ModoGrafico()) QuebrarSeNaoCouber({{kMedida}}, kFimDebitos);
    PreencherValores(*this, curInfoCompl, kColunasDebitos);
    RepPrintSection(kLinhaDebitos);
  }
  if (ModoGrafico()) ImprimirSeCouber(kFimDebitos);
}

ReportClass<TRptBookAssessmentIcmsPR> FClassDll;

}  // namespace RptBookAssessmentIcmsPR
