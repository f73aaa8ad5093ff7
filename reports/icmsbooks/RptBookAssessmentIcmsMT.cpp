// ICMS assessment book of Mato Grosso.
#include "reports/icmsbooks/fiefbook.h"

namespace RptBookAssessmentIcmsMT {

class TRptBookAssessmentIcmsMT : public TLivroICMSFief {
 public:
  explicit TRptBookAssessmentIcmsMT(TnrwReport& report)
      : TLivroICMSFief(report, {.Estado = "MT",
                                .Provedor = "TkTaxDPGerarICMSMT",
                                .Notas = {.Linhas = {{{29705, 29705}}, {{29710, 29710}}, {{29725, 29725}}}, .Recuo = 8, .Vazias = true}}) {}
  std::string Versao() const override { return "[versao: 1.1.99.0]"; }

 private:
  void ValidarParametros() override {
    TLivroICMSFief::ValidarParametros();
    VerificarOpcaoICMSMT();
  }
  void VerificarOpcaoICMSMT() const;
};

// One establishment that assesses the tax otherwise refuses the whole print.
void TRptBookAssessmentIcmsMT::VerificarOpcaoICMSMT() const {
  TnClientDataSet& selecao = DataSetSelecao();
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    const TnOpcaoFiscal opcao("ControleICMSMT", selecao["CodigoEmpresa"].AsInteger(), selecao["CodigoEstab"].AsInteger(), FDataFinal);
    if (!opcao.AsBoolean("EhOptanteICMSMT"))
      throw Exception("Estabelecimento " + selecao["NomeEstab"].AsString() + ", não está configurada para apurar ICMS/MT!");
  }
}

ReportClass<TRptBookAssessmentIcmsMT> FClassDll;

}  // namespace RptBookAssessmentIcmsMT
