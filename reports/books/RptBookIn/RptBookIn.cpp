// Register of entries, model P1-A: the entry documents of each period with ICMS, IPI and substitution tax, and
// after them the listings and summaries that the user asks for.
#include "reports/books/RptBookIn/complementary.h"
#include "reports/books/RptBookIn/documents.h"
#include "reports/books/entrybook.h"

namespace RptBookIn {

using enum TAjustePagina::TPropriedade;

// Each object has one value for each page width. Positions and widths differ by 240 between the
// two, here and in the graphic table, so an object added to either must shift by as much to stay
// in line with the rest.
constexpr TAjustePagina kAjustesTexto[] = {{"EtqLivroFolha", Esquerda, 540, 780},
                                           {"EtqPeriodo", Esquerda, 540, 780},
                                           {"EtqCodigoValoresFiscais", Esquerda, 420, 660},
                                           {"EtqOperacoesComCreditoImposto", Esquerda, 420, 660},
                                           {"EtqOperacoesSemCreditoImpostoIsentas", Esquerda, 420, 660},
                                           {"EtqOperacoesSemCreditoImpostoOutras", Esquerda, 420, 660},
                                           {"EtqTitulo", Largura, 390, 630},
                                           {"EtiSemMovimento", Largura, 756, 996},
                                           {"LinhaHorizontal", Largura, 756, 996, 7},
                                           {"EtqTituloComplHist", Visivel, 0, 1},
                                           {"EtqComplHist", Visivel, 0, 1},
                                           {"EtqComplHist2", Visivel, 0, 1},
                                           {"ComplHistLinhaHor", Visivel, 0, 1, 2}};

constexpr TAjustePagina kAjustesGrafico[] = {{"EtqLivroFolha", Esquerda, 546, 786},
                                             {"EtqPeriodo", Esquerda, 546, 786},
                                             {"EtqCodigoValoresFiscais", Esquerda, 472, 712},
                                             {"EtqOperacoesComCreditoImposto", Esquerda, 472, 712},
                                             {"EtqOperacoesSemCreditoImpostoIsentas", Esquerda, 472, 712},
                                             {"EtqOperacoesSemCreditoImpostoOutras", Esquerda, 472, 712},
                                             {"EtqTitulo", Largura, 429, 669},
                                             {"EtiSemMovimento", Largura, 747, 987},
                                             {"LinhaHorizontal", Largura, 757, 997, 21},
                                             {"LinhaHorizontalValoresFiscais", Esquerda, 471, 711},
                                             {"LinhaVertical1", Esquerda, 786, 1026},
                                             {"Retangulo1", Esquerda, 469, 709},
                                             {"Retangulo2", Largura, 758, 998},
                                             {"LinhaHTotal", Largura, 757, 997},
                                             {"EtqTituloComplHist", Visivel, 0, 1},
                                             {"EtqComplHist", Visivel, 0, 1},
                                             {"EtqComplHist2", Visivel, 0, 1},
                                             {"ComplHistLinhaVer", Visivel, 0, 1, 21}};

const TBlocosEntradas::TSecoes kBlocosTexto{.FimAnexos = 0,
                                            .TitulosPaginaGO = 25,
                                            .TituloGO = 23,
                                            .LinhaGO = 24,
                                            .TituloAnexoXV = " Anexo XV - Outros Débitos",
                                            .BrancosEntreAnexos = 1,
                                            .TitulosEmitentes = {16, 15, 17, 15},
                                            .TitulosNovaPagina = {17, 15},
                                            .LinhaEmitente = 18,
                                            .FimEmitentes = 15};
// Section numbers belong to their layout: 24 is the GO line in the text layout but one of the
// issuers' titles here. The two sets must not be mixed, and a section that is renumbered in one
// layout changes only its own set.
const TBlocosEntradas::TSecoes kBlocosGrafico{.FimAnexos = 27,
                                              .TitulosPaginaGO = 31,
                                              .TituloGO = 29,
                                              .LinhaGO = 30,
                                              .TituloAnexoXV = " Anexo XV - Outros Débitos",
                                              .BrancosEntreAnexos = 1,
                                              .TitulosEmitentes = {14, 24, 25},
                                              .TitulosNovaPagina = {27, 25, 27},
                                              .LinhaEmitente = 26,
                                              .FimEmitentes = 27};

// Prepares an establishment once and then prints its periods from the same rows: IniciarEstab
// splits, sorts and filters cdsEntrada, and ImprimirMovimento hands it to the documents with the
// key of the period. The filter and the order set at the start must therefore hold until the last
// period.
class TRptBookIn : public TLivroEntradas {
 public:
  explicit TRptBookIn(TnrwReport& report)
      : TLivroEntradas(report, {.TipoLivro = 1, .PaginaRiscada = {.Secao = 16, .Rotulo = "EtiSemMovimento", .Valor = "pDescricao", .Fim = 14}},
                       {.Titulo = "L I V R O  R E G I S T R O   D E   E N T R A D A S",
                        .OcultasRetrato = {"LinhaVerticalSemMovimento", "LinhaVertical76"},
                        .OcultasPaisagem = {},
                        .AjustesTexto = kAjustesTexto,
                        .AjustesGrafico = kAjustesGrafico},
                       {"LinhaVTotal1", "LinhaVTotal2"}) {}
  std::string Versao() const override { return "[versao: 1.1.101.0]"; }

 private:
  void LerParametros() override;
  void IniciarEstab() override;
  void ImprimirMovimento() override;
  TListagemOperacoes& Listagem() override { return FComplementares; }
  // Built anew at each call, so it takes the sections of the layout in use at that moment.
  TBlocosEntradas Blocos() override { return {*this, FLinha, ModoGrafico() ? kBlocosGrafico : kBlocosTexto}; }

  void PrepararEntradas();
  void PreencherCabecalho(bool com_ipi, bool com_substituicao) const;

  // FDetalheIPI is shared by the documents and the summaries, FLinha by the documents, the
  // complementary listing and the blocks. Members are built in the order of their declaration, so
  // these two must stay above those that receive them.
  TDetalheIPI FDetalheIPI;
  TLinhaEntrada FLinha{*this};
  TDocumentos FDocumentos{*this, FLinha, FDetalheIPI};
  TComplementares FComplementares{*this, FLinha};
  TResumos FResumos{*this, &FDetalheIPI};
};

void TRptBookIn::LerParametros() {
  TLivroEntradas::LerParametros();
  // Comes after the base has read its parameters, so the line starts with the orientation that
  // holds for this pass.
  FLinha.IniciarPassagem(Paisagem());
}

void TRptBookIn::IniciarEstab() {
  constexpr int kTotal = 20, kTotalRS = 28;
  TLivroEntradas::IniciarEstab();
  // Both questions must be asked before PrepararEntradas narrows the rows, or a tax found only in
  // rows taken out of the documents would be missed. Locate also moves the current row, which does
  // no harm as the rows are sorted and filtered afterwards.
  const bool com_ipi = TemIPI();
  const bool com_substituicao = cdsEntrada.Locate("TIPOIMPOSTO", {kSubTribut});
  PreencherCabecalho(com_ipi, com_substituicao);
  PrepararEntradas();
  // The total of an establishment in RS has a section of its own. The second argument is true when
  // either tax occurs, not only when both do.
  FDocumentos.IniciarEstab(FEstab.SiglaEstado.AsString() == "RS" ? kTotalRS : kTotal, com_ipi || com_substituicao);
  FResumos.SetNomearImposto(com_ipi || com_substituicao);
}

// Leaves the book's documents in their order.
void TRptBookIn::PrepararEntradas() {
  // Documents are the rows without an operation, or with 11404. The brackets are needed because
  // "and" binds before "or": without them a row with 11404 would pass whatever its tax. The same
  // text serves the split and the filter below, so the two agree on what a document is.
  const std::string documentos = std::string(kImpostosDoLivro) + " and (CodigoOperacaoFis is null or CodigoOperacaoFis = 11404)";
  SepararLancamentos(cdsEntrada, documentos, FComplementares, Complementares());
  const bool por_pessoa = RepParamInteger("pOrdenar", 1) == 1;
  // With pOrdenar at 1 the documents of a day go by person and number; otherwise they follow
  // CHAVELCTO straight after the date. In both orders CHAVELCTO stands before CFOP, tax and rate,
  // which keeps the rows of a posting together within its document.
  cdsEntrada.SetIndexFieldNames(std::string("DATALCTOFIS;") + (por_pessoa ? "CODIGOPESSOA;NUMERONF;ESPECIENF;SERIENF;SUBSERIENF;" : "") +
                                "CHAVELCTO;CODIGOCFOP;TIPOIMPOSTO;ALIQIMPOSTO");
  cdsEntrada.SetFilter(documentos);
}

void TRptBookIn::PreencherCabecalho(bool com_ipi, bool com_substituicao) const {
  RepParam("pModelo", "Modelo P1-A");
  // In the graphic layout the caption has a line for each tax: IPI alone gives ICMS and IPI, both
  // taxes give all three, and without IPI it is ICMS and ST, even if no substitution was found.
  if (ModoGrafico()) RepObjCaption("etiImposto", !com_ipi ? "ICMS\r\nST" : com_substituicao ? "ICMS\r\nIPI\r\nST" : "ICMS\r\nIPI");
  else RepObjCaption("etiIPI", com_ipi || com_substituicao ? "IPI" : "");
}

void TRptBookIn::ImprimirMovimento() {
  // Must run first in each period, as the documents and the summaries both use this detail. Where
  // products aren't deducted from the ICMS it gets no request, only the rows.
  FDetalheIPI.Iniciar(DeduzProdutosDoICMS() ? std::optional(PedidoMovimentoIPI()) : std::nullopt, cdsEntrada);
  FDocumentos.Imprimir(cdsEntrada, Chave(FPeriodo.Ativo));
  ImprimirComplementares();
  ImprimirResumos(FResumos);
}

ReportClass<TRptBookIn> FClassDll;

}  // namespace RptBookIn
