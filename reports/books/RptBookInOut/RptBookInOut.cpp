// Register of entries and exits: the documents of both with their ICMS, one line each, and after them the summaries
// that the user asks for.
#include "reports/books/RptBookInOut/documents.h"
#include "reports/books/RptBookInOut/summaries.h"
#include "reports/books/registerbook.h"

namespace RptBookInOut {

using enum TAjustePagina::TPropriedade;

// The first two are title sections: one for the document pages, the other for the summary pages.
constexpr int kTitulosDocumentos = 9, kTitulosResumo = 17, kFimTextos = 15;

// Substitution tax is none of this register's.
constexpr const char* kImpostos = "(TipoImposto is null or TipoImposto in (0, 1, 3, 10))";

// The two numbers are the values for portrait and landscape. Positions and widths grow by 240, as
// from 540 to 780, and the history column goes from hidden to visible, in step with TDocumentos,
// which fills that column in landscape only.
constexpr TAjustePagina kAjustesTexto[] = {
    {"EtqLivroFolha", Esquerda, 540, 780}, {"EtqPeriodo", Esquerda, 540, 780},        {"EtqTitulo", Largura, 756, 996},
    {"etiTexto", Largura, 756, 996},       {"LinhaHorizontal", Largura, 756, 996, 9}, {"EtqTituloComplHist", Visivel, 0, 1},
    {"EtqComplHist", Visivel, 0, 1},       {"EtqComplHist2", Visivel, 0, 1},          {"ComplHistLinhaVer", Visivel, 0, 1, 6}};

// The graphic layout has its own starting measures but the same difference of 240 between the
// orientations, so a change to one number of a pair calls for the same change to the other.
constexpr TAjustePagina kAjustesGrafico[] = {{"EtqLivroFolha", Esquerda, 546, 786},   {"EtqPeriodo", Esquerda, 546, 786},
                                             {"LinhaVertical1", Esquerda, 786, 1026}, {"EtqTitulo", Largura, 750, 990},
                                             {"etiTexto", Largura, 748, 988},         {"LinhaHorizontal", Largura, 756, 996, 13},
                                             {"EtqTituloComplHist", Visivel, 0, 1},   {"EtqComplHist", Visivel, 0, 1},
                                             {"EtqComplHist2", Visivel, 0, 1},        {"ComplHistLinhaVer", Visivel, 0, 1, 11}};

// The postings of an establishment are loaded once, and each period then narrows them by date. A
// period prints its documents, or the notice of no movement, then the summaries asked for and last
// the observations.
class TRptBookInOut : public TLivroRegistro {
 public:
  explicit TRptBookInOut(TnrwReport& report)
      : TLivroRegistro(report,
                       {.TipoLivro = 10,
                        .PaginaRiscada = {.Secao = kTexto, .Rotulo = "etiTexto", .Valor = "pTexto", .Fim = kFimTextos, .FimNoTexto = true},
                        .DatasAntesDaPergunta = true,
                        .ModoTexto = 0},
                       {.Titulo = "",
                        .OcultasRetrato = {},
                        .OcultasPaisagem = {"LinhaVertical28", "LinhaVertical52"},
                        .AjustesTexto = kAjustesTexto,
                        .AjustesGrafico = kAjustesGrafico,
                        .SempreCarta = true}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  void LerParametros() override;
  void IniciarEstab() override;
  // An inactive period is printed only if it has postings. The question also sets the date range
  // on the dataset.
  bool ImprimeInativo() override { return TemMovimento(); }
  void ImprimirPeriodo() override;
  // FBloco decides the headings, so IniciarBloco has to come before the first line of a summary.
  void ImprimirTitulos() override { RepPrintSection(FBloco == TBlocoRegistro::Resumos ? kTitulosResumo : kTitulosDocumentos); }
  bool TemMovimento();
  void ImprimirResumosDoPeriodo();
  void ImprimirObservacoes();

  TnClientDataSet& cdsMovimentacao = FDMFisco.FindComponent("nClientDataSet");
  // The helpers keep a reference to this book and share its parameters and page, so what one
  // leaves in a parameter such as pTexto is there for the next.
  TDocumentos FDocumentos{*this};
  TResumosEntradasSaidas FResumos{*this};
  TObservacoesLivro FObservacoes{
      *this, {.Valor = "pTexto", .Rotulo = "etiTexto", .Linha = kTexto, .Medida = kTexto, .Fim = kFimTextos, .LinhaTexto = 0, .Branco = kLinha}};
};

void TRptBookInOut::LerParametros() {
  TLivroRegistro::LerParametros();
  PedirLancamentos({"pSaida", "pEntrada", "pListarICMS"});
  FDMFisco.SetParam("pListarDadosPessoa", 1);
}

// One run of the provider serves all periods of an establishment.
void TRptBookInOut::IniciarEstab() {
  LerLancamentos({FDataInicial, FDataFinal});
  // The date must stay first in the index, because TemMovimento sets a range on that field alone.
  // Origem comes next, so on the same day the entries ("A") precede the exits ("B").
  cdsMovimentacao.SetIndexFieldNames("DATALCTOFIS;ORIGEM;NUMERONF;SERIENF;SUBSERIENF");
  AtribuirDadosEstab();
}

// More than a question: it leaves the dataset restricted to the assessed dates of the current
// period, first and last day included.
bool TRptBookInOut::TemMovimento() {
  cdsMovimentacao.SetRange({FPeriodo.Apurado.Inicial}, {FPeriodo.Apurado.Final});
  return !cdsMovimentacao.IsEmpty();
}

void TRptBookInOut::ImprimirPeriodo() {
  // The call must come before the printing, as TDocumentos walks whatever rows the range leaves
  // visible.
  if (TemMovimento()) FDocumentos.Imprimir(cdsMovimentacao, FEstab.InscrFederal.AsString());
  else ImprimirPeriodoSemMovimentacao();
  ImprimirResumosDoPeriodo();
  ImprimirObservacoes();
}

void TRptBookInOut::ImprimirResumosDoPeriodo() {
  TnClientDataSet &por_cfop = FDMFisco.FindComponent("cdsTotalCFOP"), &por_estado = FDMFisco.FindComponent("cdsTotalEstado");
  // The block is started only after the filter has found totals, so an option without data opens
  // no summary page.
  if (RepParamBoolean("pTotaisNatureza") && FiltrarTotais(por_cfop, kImpostos)) {
    IniciarBloco(TBlocoRegistro::Resumos);
    FResumos.ImprimirPorCFOP(por_cfop, FDMFisco.FindComponent("cdsCFOP"));
  }
  if (RepParamBoolean("pTotaisEstado") && FiltrarTotais(por_estado, kImpostos)) {
    IniciarBloco(TBlocoRegistro::Resumos);
    FResumos.ImprimirPorEstado(por_estado, FDMFisco.FindComponent("cdsEstado"));
  }
}

void TRptBookInOut::ImprimirObservacoes() {
  // Without observations for the period nothing is printed, not even the title.
  if (!FObservacoes.Carregar(TipoLivro(), FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado)) return;
  Relatorio().LabelByName("etiTexto").SetAlignment(TAlignment::Left);
  // The two kLinha are the blank lines around the title, and the two kTexto are the title and the
  // first line of the text.
  QuebrarSeNaoCouber({{kLinha, 2}, {kTexto, 2}});  // never the title alone
  FDocumentos.ImprimirLinhaEmBranco();
  RepParam("pTexto", "Observações");
  RepPrintSection(kTexto);
  FDocumentos.ImprimirLinhaEmBranco();
  FObservacoes.Imprimir();
}

ReportClass<TRptBookInOut> FClassDll;

}  // namespace RptBookInOut
