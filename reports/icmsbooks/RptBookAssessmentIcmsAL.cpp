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
  void ImprimirTituloResumo(const TTituloOperacao& titulo, TVezes linhas) override {
    QuebrarSeNaoCouber({{kTituloBloco}, linhas, {kFimBloco}});
    TLivroApuracaoICMS::ImprimirTituloResumo(titulo, linhas);
  }
  void AbrirEspacoResumo(int linhas) const override { AbrirEspacoTributo(linhas); }
  // A detail that goes on from the one above has no dash.
  std::optional<std::string> TextoDetalhe(const TnClientDataSet& resumo, const std::string& descricao) const override {
    return (resumo["SEQUENCIA"].AsInteger() == 1 ? "- " : "") + descricao;
  }
  int LinhasDoTexto(const std::string& texto) const override { return static_cast<int>(Quebrar(texto).size()); }
  void ImprimirLinhaResumo(const std::string& texto, const std::string& valor, const std::string& auxiliar) override {
    QuebraMemo(texto, valor, auxiliar);
  }
  void ImprimirLinhaTributo(const std::string& texto, const std::string& valor) override {
    AbrirEspacoTributo(LinhasDoTexto(texto));
    QuebraMemo(texto, valor, "");
  }
  TStrings Quebrar(const std::string& texto) const { return QuebrarTexto(Relatorio(), texto.empty() ? " " : texto, "pTextoMemo", 0); }
  void QuebraMemo(const std::string& texto, std::string valor, std::string auxiliar) const;
};

// A text in as many lines as it takes, with its values on the first one. Without a text they have a line all the same.
void TRptBookAssessmentIcmsAL::QuebraMemo(const std::string& texto, std::string valor, std::string auxiliar) const {
  for (const std::string& linha : Quebrar(texto)) {
    AbrirEspacoTributo(1);
    RepParam("pTextoM", linha);
    ImprimirLinhaBloco(texto, std::exchange(valor, ""), std::exchange(auxiliar, ""));
  }
}

ReportClass<TRptBookAssessmentIcmsAL> FClassDll;

}  // namespace RptBookAssessmentIcmsAL
