// ICMS assessment book of Alagoas.
#include <utility>

#include "reports/icmsbooks/icmsassessment.h"
#include "reports/shared/wrappedtext.h"

namespace RptBookAssessmentIcmsAL {

class TRptBookAssessmentIcmsAL : public TLivroApuracaoICMS {
 public:
  explicit TRptBookAssessmentIcmsAL(TnrwReport& report) : TLivroApuracaoICMS(report, {.ListarPessoas = true}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  void LerParametros() override {
    TLivroApuracaoICMS::LerParametros();
    FImpMovimento = EmUmaGrade;
  }
  // A line of this book makes room for the closing rule too.
  void ImprimirTituloResumo(const TTituloOperacao& titulo) override {
    QuebrarSeNaoCouber({{kTituloBloco}, {kLinhaBloco}, {kFimBloco}});
    TLivroApuracaoICMS::ImprimirTituloResumo(titulo);
  }
  // A detail that goes on from the one above has no dash.
  void ImprimirDetalhe(const TnClientDataSet& resumo, const std::string& descricao, const std::string& valor) override {
    QuebraMemo((resumo["SEQUENCIA"].AsInteger() == 1 ? "- " : "") + descricao, "", valor);
  }
  void ImprimirLinhaResumo(const std::string& texto, const std::string& valor, const std::string& auxiliar) override {
    QuebraMemo(texto, valor, auxiliar);
  }
  void ImprimirLinhaTributo(const std::string& texto, const std::string& valor) override { QuebraMemo(texto, valor, ""); }
  void QuebraMemo(const std::string& texto, std::string valor, std::string auxiliar);
};

// A text in as many lines as it takes, with its values on the first one. Without a text they have a line all the same.
void TRptBookAssessmentIcmsAL::QuebraMemo(const std::string& texto, std::string valor, std::string auxiliar) {
  for (const std::string& linha : QuebrarTexto(Relatorio(), texto.empty() ? " " : texto, "pTextoMemo", 0)) {
    if (QuebrarSeNaoCouber({{kLinhaBloco}, {kFimBloco}}, kFimBloco)) RepPrintSection(kFimPagina);
    RepParam("pTextoM", linha);
    ImprimirLinhaBloco(texto, std::exchange(valor, ""), std::exchange(auxiliar, ""));
  }
}

ReportClass<TRptBookAssessmentIcmsAL> FClassDll;

}  // namespace RptBookAssessmentIcmsAL
