// ICMS assessment book of Rio Grande do Sul, for establishments under the state's Simples regime.
#include "reports/icmsbooks/icmsassessment.h"
#include "reports/icmsbooks/rssimples.h"

namespace RptBookAssessmentIcmsRSSimples {

// Prints the common assessment book with the summary replaced by that of the Simples regime.
// ApurarImposto computes the figures into FApuracaoRS and ListarResumo prints them, so the first
// must have run for the period. IniciarPeriodo refuses, with a warning, a period in which the
// establishment was under another regime.
class TRptBookAssessmentIcmsRSSimples : public TLivroApuracaoICMS {
 public:
  explicit TRptBookAssessmentIcmsRSSimples(TnrwReport& report)
      : TLivroApuracaoICMS(report, {.Entradas = kGradeEntradasSemNome, .Saidas = kGradeSaidasSemNome, .DescricaoLivre = 37, .ObservacaoLivre = 0},
                           {.CortarFim = true, .AssinaturasPorTermo = true}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  void LerParametros() override;
  bool IniciarPeriodo() override;
  void ApurarImposto() override { FApuracaoRS.Apurar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado); }
  void ListarResumo() override;

  // Maps the roles that the shared assessment needs to the sections of this book's layout; the
  // simplified book gives the same roles other numbers.
  TApuracaoRSSimples FApuracaoRS{*this,
                                 {.Titulo = kTituloBloco,
                                  .Linha = kLinhaBloco,
                                  .Fim = kFimBloco,
                                  .Medida = kMedida,
                                  .Continuacao = kContinuacao,
                                  .LinhaTabela = kTexto,
                                  .FimTabela = kFimPagina}};
};

void TRptBookAssessmentIcmsRSSimples::LerParametros() {
  TLivroApuracaoICMS::LerParametros();
  // Set after the base has read the parameters, so that it overrides the mode chosen there:
  // entries and exits stand on separate pages in this book.
  FImpMovimento = EmPaginas;
  FApuracaoRS.IniciarPassagem(FEstado);
}

bool TRptBookAssessmentIcmsRSSimples::IniciarPeriodo() {
  if (FApuracaoRS.EhSimples(FCodigoEmpresa, FCodigoEstab, std::min(FPeriodo.Ativo.Final, FDataFinal))) return true;
  Avisar(TApuracaoRSSimples::kOutroRegime);
  return false;
}

void TRptBookAssessmentIcmsRSSimples::ListarResumo() {
  // Empties the movement heading first, so that the text set for a grid does not stay over the
  // summary.
  RepParam("pTipoMovimento", "");
  if (ModoGrafico()) Relatorio().ShapeByName("Linha1D11").SetVisible(true);
  FApuracaoRS.Imprimir();
}

ReportClass<TRptBookAssessmentIcmsRSSimples> FClassDll;

}  // namespace RptBookAssessmentIcmsRSSimples
