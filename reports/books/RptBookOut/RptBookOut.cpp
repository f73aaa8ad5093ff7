// Register of exits, model P2 with IPI and P2-A without: the exit documents of each period with ICMS, IPI and
// substitution tax, and after them the listing and the summaries that the user asks for.
#include "reports/books/RptBookOut/complementary.h"
#include "reports/books/RptBookOut/coupons.h"
#include "reports/books/RptBookOut/documents.h"
#include "reports/books/RptBookOut/statesummary.h"
#include "reports/books/registerbook.h"

namespace RptBookOut {

using enum TAjustePagina::TPropriedade;

constexpr int kTipoNormal = 2, kTipoSimplificado = 23;
constexpr int kTitulosDocumentos = 8, kTitulosObservacoes = 15;
constexpr int kInicioObservacoes[] = {14, 24};  // in the text layout, in the graphic one

// The postings with an operation that stand in the book, as documents and once more in the listing by operation.
constexpr const char* kComOperacao = "CodigoOperacaoFis >= 11396 and CodigoOperacaoFis <= 11421 and CodigoOperacaoFis <> 11407";
// Postings without an operation stand among the documents but not in the listing, because
// comparing null is never true there. Since "and" binds tighter than "or", the parentheses hold
// the range or null.
const std::string kDoLivro = std::string(kImpostosDoLivro) + " and (" + kComOperacao + " or CodigoOperacaoFis is null)";
// Complementary values stand in the listing alone, under operations of their own.
constexpr const char* kComplementares = "(TipoImposto = 12 and CodigoOperacaoFis <> 11407)";
// The outer parentheses are needed: PrepararSaidas puts the period before this with "and", and
// without them complementary values of other periods would pass.
const std::string kDaListagem = std::string("(") + kComOperacao + " or " + kComplementares + ")";

// In the entries for Esquerda and Largura the second number is 240 above the first, as in 540 and
// 780, so the objects keep their places relative to each other. The same holds for the graphic
// table.
constexpr TAjustePagina kAjustesTexto[] = {{"EtqLivroFolha", Esquerda, 540, 780},    {"EtqPeriodo", Esquerda, 540, 780},
                                           {"etiDuasPassagens", Esquerda, 714, 954}, {"EtqTitulo", Largura, 756, 996},
                                           {"EtiSemMovimento", Largura, 756, 996},   {"LinhaHorizontal", Largura, 756, 996, 7},
                                           {"ComplHistLinhaVer", Visivel, 0, 1, 5},  {"EtqTituloComplHist", Visivel, 0, 1},
                                           {"EtqComplHist", Visivel, 0, 1},          {"EtqComplHist2", Visivel, 0, 1}};

constexpr TAjustePagina kAjustesGrafico[] = {{"EtqLivroFolha", Esquerda, 546, 786},    {"EtqPeriodo", Esquerda, 546, 786},
                                             {"etiDuasPassagens", Esquerda, 713, 953}, {"LinhaVertical1", Esquerda, 786, 1026},
                                             {"EtqTitulo", Largura, 750, 990},         {"EtiSemMovimento", Largura, 747, 987},
                                             {"LinhaHTotal", Largura, 756, 996},       {"LinhaHorizontal", Largura, 756, 996, 15},
                                             {"ComplHistLinhaVer", Visivel, 0, 1, 17}, {"EtqTituloComplHist", Visivel, 0, 1},
                                             {"EtqComplHist", Visivel, 0, 1},          {"EtqComplHist2", Visivel, 0, 1}};

// Prints one period at a time: CarregarSaidas fetches the postings, PreencherCabecalho sets the
// header, PrepararSaidas separates documents from listing, and ImprimirMovimento prints both and
// then the summaries. The observations follow, also in a period without movement.
class TRptBookOut : public TLivroRegistro {
 public:
  explicit TRptBookOut(TnrwReport& report)
      : TLivroRegistro(report,
                       {.TipoLivro = kTipoNormal,
                        .PaginaRiscada = {.Secao = 16, .Rotulo = "EtiSemMovimento", .Valor = "pDescricao", .Fim = 14},
                        .DatasAntesDaPergunta = true,
                        .AssinaturasPorTermo = true},
                       {.Titulo = "R E G I S T R O   D E   S A Í D A S",
                        .OcultasRetrato = {},
                        .OcultasPaisagem = {"LinhaVertical76", "LinhaVertical95"},
                        .AjustesTexto = kAjustesTexto,
                        .AjustesGrafico = kAjustesGrafico}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  void LerParametros() override;
  void IniciarEstab() override;
  bool ImprimeInativo() override;
  void ImprimirPeriodo() override;
  void ImprimirTitulos() override;

  TnClientDataSet& CarregarSaidas();
  void PreencherCabecalho(bool com_ipi) const;
  void PrepararSaidas(TnClientDataSet& saidas);
  void ImprimirMovimento(TnClientDataSet& saidas, bool com_ipi);
  bool ApuraIPIPorProduto() const;
  bool ListaComplementares() const { return RepParamBoolean("pImprimirComplementar") && !FSimplificado; }
  // Tells something about the current period only after PrepararSaidas has separated its postings.
  bool TemComplementares() { return ListaComplementares() && !FComplementares.Lancamentos().IsEmpty(); }
  // A period with nothing but complementary values counts as one with movement, provided that the
  // listing is printed.
  bool TemMovimento(const TnClientDataSet& saidas) { return !saidas.IsEmpty() || TemComplementares(); }

  bool FSimplificado = false, FListarCFAgrupado = false;
  bool FTemSubs = false;  // the establishment has had substitution tax in this print
  TCupons FCupons;
  TDetalheIPI FDetalheIPI;
  // The printing members below keep references to this line and to FDetalheIPI, so both stay
  // declared ahead of them: members are built in the order of declaration.
  TLinhaSaida FLinha{*this};
  TDocumentos FDocumentos{*this, FLinha, FDetalheIPI};
  TComplementares FComplementares{*this, FLinha};
  TResumosSaida FResumos{*this, FLinha, FDetalheIPI};
  TObservacoesLivro FObservacoes{*this, {.Valor = "pDescricao", .Rotulo = "etiObservacao", .Linha = 25, .Medida = 22, .Fim = 14, .LinhaTexto = 15}};
};

void TRptBookOut::LerParametros() {
  FSimplificado = RepParamBoolean("pSimplificado");
  FListarCFAgrupado = RepParamBoolean("pListarCFAgrupado");
  TLivroRegistro::LerParametros();
  // A simplified book printed on its own takes type 23 instead of 2; within a composite report the
  // type isn't touched here.
  if (FSimplificado && !FRelatorioComposto) RepParam("pTipoLivro", kTipoSimplificado);
  FLinha.LerParametros(Paisagem());
  PedirLancamentos({"pSaida", "pListarICMS", "pListarIPI", "pListarSUBTRIBUT", "pListarCompl"});
  FDMFisco.SetParam("pAgruparCF", RepParam("pListarCFAgrupado"));
}

void TRptBookOut::IniciarEstab() {
  // ImprimirPeriodo only ever turns this on, so it must be reset here, or one establishment would
  // pass it to the next.
  FTemSubs = false;
  AtribuirDadosEstab();
}

// --- One period ---

bool TRptBookOut::ImprimeInativo() {
  // Goes through the same loading and filtering as ImprimirPeriodo, since TemMovimento judges what
  // PrepararSaidas leaves behind.
  TnClientDataSet& saidas = CarregarSaidas();
  PrepararSaidas(saidas);
  return TemMovimento(saidas);
}

void TRptBookOut::ImprimirPeriodo() {
  TnClientDataSet& saidas = CarregarSaidas();
  const bool com_ipi = TemIPI();
  // Searched before PrepararSaidas narrows the dataset, and before the header, which reads the
  // flag. Once set, it holds for the later periods of the establishment and the search is skipped.
  FTemSubs = FTemSubs || saidas.Locate("TIPOIMPOSTO", {kSubTribut});
  PreencherCabecalho(com_ipi);
  PrepararSaidas(saidas);
  if (TemMovimento(saidas)) ImprimirMovimento(saidas, com_ipi);
  else ImprimirPeriodoSemMovimentacao();
  // The layout is the index: false picks 14, true picks 24.
  ImprimirObservacoes(FObservacoes, kInicioObservacoes[ModoGrafico()]);
}

// The provider runs for each period, and groups its totals for it.
TnClientDataSet& TRptBookOut::CarregarSaidas() {
  TnClientDataSet& lancamentos = LerLancamentos(FPeriodo.Ativo);
  if (!FListarCFAgrupado) return lancamentos;
  // The filter is set before the grouping, so that postings meant for neither the documents nor
  // the listing stay out of the groups. Callers go on with the dataset that Agrupar returns.
  lancamentos.SetFilter(kDoLivro + " or " + kComplementares);
  return FCupons.Agrupar(lancamentos, FCodigoEmpresa, FPeriodo.Ativo);
}

void TRptBookOut::PreencherCabecalho(bool com_ipi) const {
  RepParam("pModelo", com_ipi ? "Modelo P2" : "Modelo P2-A");
  RepParam("pImposto", "");
  if (ModoGrafico()) {
    // Without IPI the caption is empty. With it, ST joins from the first period that has
    // substitution tax, as FTemSubs then stays set.
    RepObjCaption("etiImposto", !com_ipi ? "" : FTemSubs ? "ICMS\r\nIPI\r\nST" : "ICMS\r\nIPI");
    for (int i = 1; i <= 5; ++i) Relatorio().ShapeByName("etiSep" + IntToStr(i)).SetVisible(com_ipi);
  } else {
    RepParam("pSep1", com_ipi ? "|" : "");
    RepObjCaption("etiImposto", com_ipi ? "ICMS" : "");
    RepObjCaption("etiIPI", com_ipi ? "IPI" : "");
  }
}

// Leaves the period's documents in their order.
void TRptBookOut::PrepararSaidas(TnClientDataSet& saidas) {
  const std::string documentos = NoPeriodo() + " and " + kDoLivro;
  SepararLancamentos(saidas, documentos, FComplementares, ListaComplementares() ? NoPeriodo() + " and " + kDaListagem : "");
  if (FListarCFAgrupado) FCupons.UnirDocumentos();
  // Brings the postings of a document together, and sorts them within it by CFOP, then tax, then
  // rate.
  saidas.SetIndexFieldNames("DATALCTOFIS;NUMERONF;ESPECIENF;SERIENF;SUBSERIENF;CODIGOPESSOA;CHAVELCTO;CODIGOCFOP;TIPOIMPOSTO;ALIQIMPOSTO");
  // Set after the listing has taken its postings, so that what goes on to FDocumentos is the
  // documents of the period alone.
  saidas.SetFilter(documentos);
}

void TRptBookOut::ImprimirMovimento(TnClientDataSet& saidas, bool com_ipi) {
  std::optional<TPedidoMovimentoIPI> pedido;
  // The movement of products is requested only if it lowers the ICMS or the IPI is assessed by
  // product; otherwise the request stays empty. The option is queried only when the first
  // condition fails.
  if (DeduzProdutosDoICMS() || ApuraIPIPorProduto()) {
    pedido = PedidoMovimentoIPI();
    pedido->EhSaida = true;
  }
  // Must come before the documents and the summaries, as both work with FDetalheIPI.
  FDetalheIPI.Iniciar(pedido, saidas, FListarCFAgrupado ? FCupons.Juntos() : TLancamentosJuntos());
  // The pointer to the coupons is null where they aren't grouped. The tax is named only if the
  // book can show more than ICMS.
  FDocumentos.Imprimir(saidas,
                       {.Simplificado = FSimplificado, .Cupons = FListarCFAgrupado ? &FCupons : nullptr, .NomearImposto = com_ipi || FTemSubs});
  if (TemComplementares()) {
    // The listing runs as a block of documents, so its pages get the same titles as theirs.
    IniciarBloco(TBlocoRegistro::Documentos);
    FComplementares.Imprimir();
  }
  ImprimirResumos(FResumos);
}

// The IPI option in force in the period.
bool TRptBookOut::ApuraIPIPorProduto() const {
  // Sorted with the newest first and cut to one row, this finds the last option that starts on or
  // before the end of the period. With options from January and July, a period that ends in June
  // takes the one from January.
  const TnClientDataSet opcao = ExecutarSQL(
      "select first 1 TIPOAPURACAO from OPCAOIPI where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
      " and DATAIPI <= :pDataFinal order by DATAIPI desc",
      {FCodigoEmpresa, FCodigoEstab, FPeriodo.Ativo.Final});
  return opcao["TIPOAPURACAO"].AsInteger() == 1;
}

// --- Pages ---

void TRptBookOut::ImprimirTitulos() {
  switch (FBloco) {
    case TBlocoRegistro::Resumos: return ImprimirTitulosResumo({"LinhaVTotal1", "LinhaVTotal2"});
    case TBlocoRegistro::Observacoes:
      // In the text layout the observations get no titles from here.
      if (ModoGrafico()) RepPrintSection(kTitulosObservacoes);
      return;
    default: return RepPrintSection(kTitulosDocumentos);
  }
}

ReportClass<TRptBookOut> FClassDll;

}  // namespace RptBookOut
