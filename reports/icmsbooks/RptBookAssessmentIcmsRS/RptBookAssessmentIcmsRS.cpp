// ICMS assessment book of Rio Grande do Sul, for establishments under the normal regime.
#include "reports/icmsbooks/RptBookAssessmentIcmsRS/anexox.h"
#include "reports/icmsbooks/icmsassessment.h"
#include "reports/shared/hiddenshapes.h"

namespace RptBookAssessmentIcmsRS {

// Prints the grids of entries and exits with the assessment split among them: credits by the
// entries, then debits and balances after the exits, and at the end the Anexo X. IniciarPeriodo
// lets a period through under the normal regime and otherwise warns and refuses it.
// ListarMovimento prints the credits, ListarResumo the other two parts, and both go through
// ListarParte, which filters one shared dataset by the codes of the part.
constexpr int kRegimeNormal = 2;

// The assessment stands in parts among the grids.
struct TParteResumo : TFaixa {
  // Whether the part starts on a new page even when it would fit on the current one.
  bool NovaPagina = false;
};
constexpr TParteResumo kCreditos{{1501, 1507}}, kDebitos{{1508, 1514}}, kSaldos{{1520, 1532}, true};

class TRptBookAssessmentIcmsRS : public TLivroApuracaoICMS {
 public:
  explicit TRptBookAssessmentIcmsRS(TnrwReport& report)
      : TLivroApuracaoICMS(report,
                           {.Titulos = {{kCreditos.De, "C R É D I T O   D O   I M P O S T O"},
                                        {kDebitos.De, "D É B I T O   D O  I M P O S T O"},
                                        {kSaldos.De, kApuracaoSaldos},
                                        {kSaldos.De, "TRANSPORTE DE VALORES DE PERÍODOS  ANTERIORES"},
                                        {1523, "APURAÇÃO DO ICMS NO MÊS DE REFERÊCIA"},
                                        {1528, "VALORES A TRANSPORTAR"}},
                            .ObservacaoLivre = 110,
                            .IgnorarIcmsDifa = true},
                           {.PaginaRiscada = {.Linhas = 17}, .DatasAntesDaPergunta = true, .CortarFim = true, .AssinaturasPorTermo = true}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  void LerParametros() override;
  bool IniciarPeriodo() override;
  TMovimentoCFOP LerMovimento() override;
  void ListarMovimento(const TMovimentoCFOP& movimento) override;
  void ListarResumo() override;
  void ImprimirTituloResumo(const TTituloOperacao& titulo, TVezes linhas) override;
  void ListarInfoCompl() override;

  void ListarDirecao(const TDirecaoGrade& direcao, const TLinhasCFOP& linhas);
  void ListarParte(const TParteResumo& parte);

  TOpcaoICMS FOpcao;
  TAnexoX FAnexoX{*this};
};

void TRptBookAssessmentIcmsRS::LerParametros() {
  // The base runs first, and FEstado is handed on afterwards to the two readers that need the
  // state.
  TLivroApuracaoICMS::LerParametros();
  FOpcao.SetEstado(FEstado);
  FAnexoX.SetEstado(FEstado);
}

TMovimentoCFOP TRptBookAssessmentIcmsRS::LerMovimento() {
  const bool com_adicionado = RepParamInteger("pConsiderarVlrAdicionado", 1) == 1;
  return LerLancamentos(FDMFisco, {.MaisOutras = com_adicionado ? "VlrExAdicional" : nullptr, .ContaDoCFOP = true});
}

bool TRptBookAssessmentIcmsRS::IniciarPeriodo() {
  // The regime is looked up at the earlier of the two dates: if the active period ends on the 31st
  // and the book on the 15th, the 15th counts.
  FOpcao.Carregar(FCodigoEmpresa, FCodigoEstab, std::min(FPeriodo.Ativo.Final, FDataFinal));
  if (FOpcao.Regime() == kRegimeNormal) return true;
  Avisar("Regime de apuração diferente de normal.");
  return false;
}

// --- Entries and exits, each with its part of the assessment ---

void TRptBookAssessmentIcmsRS::ListarMovimento(const TMovimentoCFOP& movimento) {
  // In a single grid without entries, nothing is printed for them, and the credits would stand
  // above the exits with no grid before them. They are then moved below the exits.
  const bool creditos_no_fim = FImpMovimento == EmUmaGrade && movimento.Entradas.empty();
  ListarDirecao(FApuracao.Entradas, movimento.Entradas);
  if (!creditos_no_fim) ListarParte(kCreditos);
  ListarDirecao(FApuracao.Saidas, movimento.Saidas);
  if (creditos_no_fim) ListarParte(kCreditos);
}

void TRptBookAssessmentIcmsRS::ListarDirecao(const TDirecaoGrade& direcao, const TLinhasCFOP& linhas) {
  DefinirTitulos(direcao);
  if (FImpMovimento == EmPaginas) RepEndOfPage(true);
  if (linhas.empty()) {
    // On separate pages an empty direction still gets its page with a notice of no movement; in
    // the other modes it leaves no trace.
    if (FImpMovimento == EmPaginas) ImprimirPeriodoSemMovimentacao();
    return;
  }
  RepetirTitulosGrade(linhas);
  ImprimirGrade(direcao, linhas);
}

// The credits are missing here because ListarMovimento has already printed them.
void TRptBookAssessmentIcmsRS::ListarResumo() {
  ListarParte(kDebitos);
  ListarParte(kSaldos);
}

// A part stays on one page as long as it fits there.
void TRptBookAssessmentIcmsRS::ListarParte(const TParteResumo& parte) {
  TnClientDataSet& resumo = FDMTotalICMS->FindComponent("cdsDados");
  if (!resumo.Active()) return;
  // The filter stays on the dataset after the return; the next part replaces it with its own, so
  // other readers must not count on seeing all rows.
  resumo.SetFilter(Format("CODIGOOPERACAOFIS >= %d and CODIGOOPERACAOFIS <= %d", {parte.De, parte.Ate}));
  if (resumo.IsEmpty()) return;
  // Comes after the test for rows, so that an empty part does not cost a blank page.
  if (parte.NovaPagina) RepEndOfPage(true);
  // The room covers the title, the end of the block and one line more than there are rows: 7 rows
  // ask for 8 lines.
  QuebrarSeNaoCouber({{kTituloBloco}, {kFimBloco}, {kLinhaBloco, resumo.RecordCount() + 1}});
  ImprimirResumo(resumo);
}

// The heading over the balances has no columns.
void TRptBookAssessmentIcmsRS::ImprimirTituloResumo(const TTituloOperacao& titulo, TVezes linhas) {
  // Must stay a named local, since the shapes are hidden for as long as it lives, which has to
  // cover the call of the base below.
  const TFormasOcultas ocultas(*this, titulo.Titulo == kApuracaoSaldos ? TStrings{"etiLinhaVerticalResumo"} : TStrings{});
  TLivroApuracaoICMS::ImprimirTituloResumo(titulo, linhas);
}

void TRptBookAssessmentIcmsRS::ListarInfoCompl() {
  // Carregar also works out the sums that ImprimirVencimentos prints, so it must come first; on
  // false there is nothing to print for the period.
  if (!FAnexoX.Carregar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado)) return;
  QuebrarSeNaoCouber({{TAnexoX::kTitulo}, {kMedida}});
  FTitulos.Imprimir({{TAnexoX::kTitulo}});
  FAnexoX.ImprimirVencimentos();
}

ReportClass<TRptBookAssessmentIcmsRS> FClassDll;

}  // namespace RptBookAssessmentIcmsRS
