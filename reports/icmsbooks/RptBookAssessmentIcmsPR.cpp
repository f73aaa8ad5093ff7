// ICMS assessment book of Paraná.
#include "reports/shared/blocks/columns.h"
#include "reports/shared/books/fitting.h"
#include "reports/shared/books/icmsassessment.h"

namespace RptBookAssessmentIcmsPR {

constexpr int kTituloDebitos = 20, kLinhaDebitos = 21, kFimDebitos = 22;

constexpr TColuna kColunasDebitos[] = {
    {"CODIGOIMPOSTO", "pNumero", TForma::Texto}, {"DATAVENCIMENTO", "pData", TForma::Texto}, {"VALORDEBITO", "pValor"}};

class TRptBookAssessmentIcmsPR : public TLivroApuracaoICMS {
 public:
  explicit TRptBookAssessmentIcmsPR(TnrwReport& report) : TLivroApuracaoICMS(report, {.IgnorarIcmsDifa = true}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  void ListarComplementares() override;

  TConsulta curInfoCompl{
      "select CODIGOIMPOSTO, DATAVENCIMENTO, VALORDEBITO from DEBITOESTADUAL where CODIGOEMPRESA = :pCodigoEmpresa"
      " and CODIGOESTAB = :pCodigoEstab and DATALCTOCTR between :pDataInicial and :pDataFinal and CHAVEORIGEM = :pChaveOrigem",
      "DATAVENCIMENTO;CODIGOIMPOSTO;VALORDEBITO"};
};

// The state debits that the assessment of the period has recorded.
void TRptBookAssessmentIcmsPR::ListarComplementares() {
  curInfoCompl.Executar({FCodigoEmpresa, FCodigoEstab, FPeriodo.DataInicial, FPeriodo.DataFinal, "FI-ICMS" + FEstado + "2006"});
  if (curInfoCompl.IsEmpty()) return;
  QuebrarSeNaoCouber(Relatorio(), {{kTituloDebitos}, {kLinhaDebitos}});
  RepPrintSection(kTituloDebitos);
  RepParam("pOrigem", "");
  for (curInfoCompl.First(); !curInfoCompl.Eof(); curInfoCompl.Next()) {
    if (ModoGrafico()) QuebrarSeNaoCouber(Relatorio(), {{kMedida}}, kFimDebitos);
    PreencherValores(*this, curInfoCompl, kColunasDebitos);
    RepPrintSection(kLinhaDebitos);
  }
  if (ModoGrafico()) ImprimirSeCouber(Relatorio(), kFimDebitos);
}

ReportClass<TRptBookAssessmentIcmsPR> FClassDll;

}  // namespace RptBookAssessmentIcmsPR
