// ICMS assessment book of Goiás.
#include "reports/icmsbooks/listsbook.h"

namespace RptBookAssessmentIcmsGO {

constexpr int kTitulosRecolher = 15, kLinhaRecolher = 16;

class TRptBookAssessmentIcmsGO : public TLivroListasICMS {
 public:
  explicit TRptBookAssessmentIcmsGO(TnrwReport& report)
      : TLivroListasICMS(report,
                         {.Provedor = "TkTaxDPGerarICMSGO",
                          .Entradas = {"Entradas", "Créditos", "Creditado", "Total Geral Entradas"},
                          .Saidas = {"Saídas", "Débitos", "Debitado", "Total Geral Saídas"},
                          .Medida = 9,
                          .CodigoComPonto = true},
                         TColunasCFOP::PorCFOP, "Descricao") {}
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  // The book shows no accounts.
  void DescreverLinhas(TLinhasCFOP& linhas) override {
    FCFOPs.Descrever(linhas);
    for (TLinhaCFOP& linha : linhas) linha.ContaCtb = "";
  }
  void ImprimirSaldos() override {
    ImprimirLista("cdsApuracao", "Apuração dos Saldos");
    TnClientDataSet& debitos = FDM->FindComponent("cdsICMSRecolher");
    if (debitos.IsEmpty()) return;
    QuebrarSeNaoCouber({{kFim}, {kTitulosRecolher}, {kLinhaRecolher}}, kFim);
    ImprimirDebitosEstaduais(debitos, {{kFim}, {kTitulosRecolher}}, kLinhaRecolher);
  }
};

ReportClass<TRptBookAssessmentIcmsGO> FClassDll;

}  // namespace RptBookAssessmentIcmsGO
