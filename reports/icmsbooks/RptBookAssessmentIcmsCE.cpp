// ICMS assessment book of Ceará.
#include "reports/icmsbooks/continuousbook.h"

namespace RptBookAssessmentIcmsCE {

const TColunasCFOP kColunas{.Codigo = "CODIGOCFOP",
                            .Valores = {"VALORCONTABIL", "BASECALCULOICMS", "VALORICMS", "VALORISENTAS", "VALOROUTRAS"},
                            .Tipo = "TIPOREG",
                            .Omitidos = {1},
                            .CodigoObrigatorio = true};

class TRptBookAssessmentIcmsCE : public TLivroICMSContinuo {
 public:
  explicit TRptBookAssessmentIcmsCE(TnrwReport& report) : TLivroICMSContinuo(report, {.Estado = "CE", .Provedor = "TkTaxDPGerarICMSCE"}) {}
  std::string Versao() const override { return "[versao: 1.1.88.0]"; }

 private:
  TMovimentoCFOP LerMovimento() override { return {LerLinhasDescritas("cdsEntradas", kColunas), LerLinhasDescritas("cdsSaidas", kColunas)}; }
  void ImprimirMovimento() override;
  void ImprimirApuracao() override;
  void ImprimirTributos() override {}
};

void TRptBookAssessmentIcmsCE::ImprimirMovimento() {
  const auto [entradas, saidas] = LerMovimento();
  if (entradas.empty() && saidas.empty()) return ImprimirMesSemMovimento();
  if (!entradas.empty()) ImprimirDirecao(kEntradasCorridas, entradas);
  if (!saidas.empty()) ImprimirDirecao(kSaidasCorridas, saidas);
}

// Headings open the blocks; the details of a line stand further in, without a number.
void TRptBookAssessmentIcmsCE::ImprimirApuracao() {
  constexpr int kTitulo = 1, kDetalhe = 2;
  TnClientDataSet& apuracao = FDM.FindComponent("cdsImposto");
  for (apuracao.First(); !apuracao.Eof(); apuracao.Next()) {
    const std::string descricao = apuracao["DESCRICAO"].AsString();
    const int tipo = apuracao["TIPOREG"].AsInteger();
    if (tipo == kTitulo) {
      AbrirResumo(descricao);
      continue;
    }
    ImprimirLinhaBloco(tipo == kDetalhe ? StringOfChar(" ", 14) + descricao : Format("%.3d - %s", {apuracao["SEQ"].AsInteger(), descricao}),
                       Dinheiro(apuracao["VALOR"].AsFloat()));
  }
  ImprimirDebitosEstaduais("cdsDebito");
}

ReportClass<TRptBookAssessmentIcmsCE> FClassDll;

}  // namespace RptBookAssessmentIcmsCE
