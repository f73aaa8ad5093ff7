// IPI assessment book: for each closed period the entries and exits by CFOP, the assessment and its observations.
#include "reports/books/RptBookAssessmentIPI/otherentries.h"
#include "reports/books/RptBookAssessmentIPI/summary.h"
#include "reports/books/ipi/ipimovement.h"
#include "reports/shared/cfopgrid.h"
#include "reports/shared/hiddenshapes.h"
#include "reports/shared/legalbook.h"
#include "reports/shared/observations.h"
#include "reports/shared/wrappedtext.h"

namespace RptBookAssessmentIPI {

constexpr int kTitulosGrade = 9, kLinhaGrade = 10, kFimGrade = 11, kContinuacao = 19;
constexpr int kMedidaFim = 17, kMedidaGrade = 18;  // never printed: what a closing and a line need
constexpr int kPorProduto = 1;                     // how the establishment assesses the tax

// A period prints in four steps: the grid of entries, the grid of exits, the summary, then the
// observations. The grids read the dates of FPeriodo.Ativo, while the three later readings go by
// FPeriodo.Apurado, so the two must not be exchanged.
class TRptBookAssessmentIPI : public TLivroFiscal {
 public:
  explicit TRptBookAssessmentIPI(TnrwReport& report)
      : TLivroFiscal(report, {.TipoLivro = 5,
                              .PaginaRiscada = {.Secao = kTexto, .Rotulo = "etiTexto", .Valor = "pTexto"},
                              .ImpostosApurados = {kIPI},
                              .ImpostoDoAviso = "do IPI",
                              .PerguntarNaNuvem = false,
                              .CortarFim = true,
                              .NovoLivro = TNovoLivro::NoFimDoMes}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  // The numbering starts again here and not in IniciarEstab, so it runs on from one establishment
  // and period to the next.
  void LerParametros() override { FOutrosLancamentos.IniciarPassagem(); }
  void IniciarEstab() override { AtribuirDadosEstab(); }
  void ImprimirPeriodo() override;
  void ImprimirPeriodoSemMovimentacao(bool reservado = false) override;
  TMovimentoCFOP LerMovimentoIPI();
  void ListarMovimento(const TDirecaoGrade& direcao, const TLinhasCFOP& linhas);
  void ImprimirObservacao();

  TkTaxListarMovimentoIPI FGerarMovimentoIPI;
  // FResumo and FOutrosLancamentos keep a reference to this book and print through it, so they
  // must not outlive it.
  TResumoIPI FResumo{*this};
  TOutrosLancamentos FOutrosLancamentos{*this};
  TObservacoesLivro FObservacoes{
      *this, {.Valor = "pTexto", .Rotulo = "etiTexto", .Linha = kTexto, .Medida = kTituloBloco, .Fim = kFimBloco, .LinhaTexto = kFimGrade}};
};

void TRptBookAssessmentIPI::ImprimirPeriodo() {
  const auto [entradas, saidas] = LerMovimentoIPI();
  ListarMovimento(kGradeEntradasSemNome, entradas);
  ListarMovimento(kGradeSaidasSemNome, saidas);
  FTitulos.Encerrar();
  // Without this the parameter would still hold the title of the exits when the summary prints.
  RepParam("pTipoMovimento", "");
  RepEndOfPage(true);
  // The summary looks for totals dated exactly on this day, not within a range.
  FResumo.Imprimir(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado.Inicial);
  // Set only after the summary, so the continuation section serves the pages that the observations
  // begin.
  if (ModoGrafico()) FTitulos.Repetir({{kContinuacao}});
  ImprimirObservacao();
}

void TRptBookAssessmentIPI::ImprimirPeriodoSemMovimentacao(bool reservado) {
  FTitulos.Repetir({{kTitulosGrade}});
  TLivroFiscal::ImprimirPeriodoSemMovimentacao(reservado);
  // Room is measured with kMedidaFim but kFimBloco is what prints; where it doesn't fit, the
  // closing is left out.
  if (ModoGrafico() && Relatorio().CanPrintSection(kMedidaFim)) RepPrintSection(kFimBloco);
}

// --- Entries and exits ---

TMovimentoCFOP TRptBookAssessmentIPI::LerMovimentoIPI() {
  // The option is asked for the first day of the period, and that one answer holds for all of it.
  const TnOpcaoFiscal opcao("ControleIPI", FCodigoEmpresa, FCodigoEstab, FPeriodo.Ativo.Inicial);
  FGerarMovimentoIPI.Executar({.CodigoEmpresa = FCodigoEmpresa,
                               .CodigoEstab = FCodigoEstab,
                               .DataInicial = FPeriodo.Ativo.Inicial,
                               .DataFinal = FPeriodo.Ativo.Final,
                               .EhLivroIPI = true,
                               .IPIDetalhamento = opcao.AsInteger("GetTipoApuracao") == kPorProduto,
                               .IPIOutras = RepParam("pDetalharIPI")});
  return LerMovimento(FGerarMovimentoIPI.CdsMovimentoIPI(), FGerarMovimentoIPI.CdsCFOP());
}

// Each direction stands alone: a period with exits only prints the notice of no movement for the
// entries, then the grid of the exits. The three parameters change after the page has ended, so
// until then they hold the values of the direction before.
void TRptBookAssessmentIPI::ListarMovimento(const TDirecaoGrade& direcao, const TLinhasCFOP& linhas) {
  FTitulos.Repetir({{kTitulosGrade}});
  RepEndOfPage(true);
  RepParam("pTipoMovimento", direcao.Titulo);
  RepParam("pTipoOp", direcao.Operacao);
  RepParam("pTipoImposto", direcao.Imposto);
  if (linhas.empty()) return ImprimirPeriodoSemMovimentacao();
  const int fim = ModoGrafico() ? kFimGrade : 0;
  const TGradeCFOP grade(*this, {.Linha = kLinhaGrade,
                                 .Rotulo = "etiDescrCFOP",
                                 .CodigoComPonto = true,
                                 .DescricaoLivre = kSemQuebra,
                                 .Medida = {ModoGrafico() ? kMedidaGrade : kLinhaGrade},
                                 .FimPagina = fim,
                                 .LinhaEmBranco = TGradeCFOP::TEmBranco::AposOrigem});
  grade.Imprimir(linhas, direcao.TotalGeral);
  ImprimirSeCouber(fim);
}

// --- Observations ---

void TRptBookAssessmentIPI::ImprimirObservacao() {
  if (ModoGrafico()) Relatorio().LabelByName("etiTexto").SetAlignment(TAlignment::Left);
  // A named local lasts until the method returns; a temporary would be gone before anything below
  // prints.
  const TFormasOcultas ocultas(*this, {"etiLinhaVerticalResumo"});
  const bool com_titulo = FOutrosLancamentos.Imprimir(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado);
  // The title must stand once above entries and observations together. If the entries printed it,
  // the observations go on below, in the text layout after a closing section; if not, it prints
  // here. With neither, nothing prints.
  if (FObservacoes.Carregar(FConfig.TipoLivro, FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado)) {
    if (!com_titulo) ImprimirTituloObservacoes(*this);
    else if (!ModoGrafico()) ImprimirSeCouber(kFimBloco);
    FObservacoes.Imprimir();
  } else if (com_titulo && ModoGrafico()) {
    ImprimirSeCouber(kFimBloco);
  }
}

ReportClass<TRptBookAssessmentIPI> FClassDll;

}  // namespace RptBookAssessmentIPI
