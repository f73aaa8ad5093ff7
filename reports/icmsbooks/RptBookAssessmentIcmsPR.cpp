// ICMS assessment book of Paraná.
#include "reports/icmsbooks/icmsassessment.h"
#include "reports/icmsbooks/statedebits.h"

namespace RptBookAssessmentIcmsPR {

// Prints a block of recorded state debits, with due date, tax code and amount, for the period
// being assessed. ListarInfoCompl loads the rows and prints a heading and one line for each;
// without rows it prints nothing.
constexpr int kTituloDebitos = 20, kLinhaDebitos = 21, kFimDebitos = 22;

class TRptBookAssessmentIcmsPR : public TLivroApuracaoICMS {
 public:
  explicit TRptBookAssessmentIcmsPR(TnrwReport& report) : TLivroApuracaoICMS(report, {.IgnorarIcmsDifa = true}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  void ListarInfoCompl() override;

  TDebitosEstaduais curInfoCompl{"DATAVENCIMENTO;CODIGOIMPOSTO;VALORDEBITO"};
};

// The state debits that the assessment of the period has recorded.
void TRptBookAssessmentIcmsPR::ListarInfoCompl() {
  curInfoCompl.Carregar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado, "FI-ICMS" + FEstado + "2006");
  if (curInfoCompl.IsEmpty()) return;
  // Asks for room for the heading and a first line together, so that the heading is not left alone
  // at the foot of a page.
  QuebrarSeNaoCouber({{kTituloDebitos}, {ModoGrafico() ? kMedida : kLinhaDebitos}});
  RepPrintSection(kTituloDebitos);
  RepParam("pOrigem", "");
  for (curInfoCompl.First(); !curInfoCompl.Eof(); curInfoCompl.Next()) {
    // Graphic mode checks the room again before each line and passes the section that also closes
    // the block after the loop.
    if (ModoGrafico()) QuebrarSeNaoCouber({{kMedida}}, kFimDebitos);
    PreencherValores(*this, curInfoCompl, kColunasDebitos);
    RepPrintSection(kLinhaDebitos);
  }
  if (ModoGrafico()) ImprimirSeCouber(kFimDebitos);
}

ReportClass<TRptBookAssessmentIcmsPR> FClassDll;

}  // namespace RptBookAssessmentIcmsPR
