// Register of entries, model P1: the entry documents of each period with ICMS and IPI side by side, and after them the
// listings and summaries that the user asks for.
#include "reports/books/RptBookInP1/complementary.h"
#include "reports/books/RptBookInP1/documents.h"
#include "reports/books/RptBookInP1/summaries.h"
#include "reports/books/entrybook.h"

namespace RptBookInP1 {

// Section numbers and titles for the text layout. They are used only through Blocos, which picks
// this set or the graphic one.
const TBlocosEntradas::TSecoes kBlocosTexto{.FimAnexos = 0,
                                            .TitulosPaginaGO = 15,
                                            .TituloGO = 23,
                                            .LinhaGO = 24,
                                            .TituloAnexoXV = " Anexo XV - Outros Déditos",
                                            .BrancosEntreAnexos = 2,
                                            .TitulosEmitentes = {18, 17},
                                            .TitulosNovaPagina = {18, 17},
                                            .LinhaEmitente = 21,
                                            .FimEmitentes = 17};
// The graphic layout prints section 26 both before and after the column titles, and closes the
// list of issuers with it as well.
const TBlocosEntradas::TSecoes kBlocosGrafico{.FimAnexos = 25,
                                              .TitulosPaginaGO = 29,
                                              .TituloGO = 27,
                                              .LinhaGO = 28,
                                              .TituloAnexoXV = " Anexo XV - Outros Déditos",
                                              .BrancosEntreAnexos = 2,
                                              .TitulosEmitentes = {26, 17, 26},
                                              .TitulosNovaPagina = {26, 17, 26},
                                              .LinhaEmitente = 18,
                                              .FimEmitentes = 26};

// The base class supplies the general course of an entry book; this class adds its own documents,
// listing and summaries. FLinha and FFiscais are shared among them, so they have to be prepared
// before the parts that use them run.
class TRptBookInP1 : public TLivroEntradas {
 public:
  explicit TRptBookInP1(TnrwReport& report)
      : TLivroEntradas(report,
                       {.TipoLivro = 1,
                        .PaginaRiscada = {.Secao = 16,
                                          .Rotulo = "EtiSemMovimento",
                                          .Valor = "pDescricao",
                                          .Fim = 14,
                                          .Linhas = 15,
                                          .SegundasLinhas = 18,
                                          .Passo = 6,
                                          .Deslocamento = 10,
                                          .SegundoPasso = 4}},
                       {.Titulo = "L I V R O  R E G I S T R O   D E   E N T R A D A S",
                        .OcultasRetrato = {},
                        .OcultasPaisagem = {},
                        .AjustesTexto = {},
                        .AjustesGrafico = {},
                        .RepeteTituloObservacoes = false},
                       {"LinhaVTotal1"}) {}
  std::string Versao() const override { return "[versao: 1.1.101.0]"; }

 private:
  std::string ModuloTermo() const override { return ModoGrafico() ? "RptTermOpeningClosingRRGraphicP1" : "RptTermOpeningClosingRRTextP1"; }
  void LerParametros() override;
  void IniciarEstab() override;
  void ImprimirMovimento() override;
  TListagemOperacoes& Listagem() override { return FComplementares; }
  // Built anew at each call, so the sections follow the mode in force at that moment.
  TBlocosEntradas Blocos() override { return {*this, FLinha, ModoGrafico() ? kBlocosGrafico : kBlocosTexto}; }

  // Declared before the members that take references to it and to FLinha: members are built in
  // this order and destroyed in reverse, so the references stay valid throughout.
  TLinhasFiscais FFiscais;
  TLinhaEntrada FLinha{*this};
  TDocumentos FDocumentos{*this, FLinha, FFiscais};
  TComplementares FComplementares{*this, FLinha};
  TResumosEntrada FResumos{*this, FFiscais};
};

void TRptBookInP1::LerParametros() {
  TLivroEntradas::LerParametros();
  RepParam("pDetalhe", "");
  // Comes after the base class has read the parameters, since the line depends on the orientation.
  FLinha.LerParametros(Paisagem());
}

// Leaves the book's documents in their order. Of the substitution tax only that of these operations stands among them.
void TRptBookInP1::IniciarEstab() {
  // Tax 13 with operation 11403 stays among the documents and with 11500 does not; both limits,
  // 11402 and 11413, are included. Another tax, or none, stays only if the row has no operation
  // code.
  const std::string documentos = std::string(kImpostosDoLivro) +
                                 " and ((CodigoOperacaoFis is null and (TipoImposto is null or TipoImposto <> 13))"
                                 " or (TipoImposto = 13 and CodigoOperacaoFis >= 11402 and CodigoOperacaoFis <= 11413))";
  TLivroEntradas::IniciarEstab();
  // Receives the same condition that becomes the filter below, so the listing and the documents
  // divide the postings by one rule.
  SepararLancamentos(cdsEntrada, documentos, FComplementares, Complementares());
  // Date, person and the number fields come first, which keeps the postings of a document
  // together; within it they run by CFOP, tax and rate.
  cdsEntrada.SetIndexFieldNames("DATALCTOFIS;CODIGOPESSOA;NUMERONF;ESPECIENF;SERIENF;SUBSERIENF;CODIGOCFOP;TIPOIMPOSTO;ALIQIMPOSTO");
  cdsEntrada.SetFilter(documentos);
  RepParam("pImposto", "");
  FResumos.SetNomearImposto(TemIPI());
}

void TRptBookInP1::ImprimirMovimento() {
  // Read as of the first day of the active period, so a setting that changes over time is looked
  // up again for each period.
  const TnOpcaoFiscal opcao("ControleIPI", FCodigoEmpresa, FCodigoEstab, FPeriodo.Ativo.Inicial);
  // Stays empty unless the option is 1, and FFiscais is started with it in either case.
  std::optional<TPedidoMovimentoIPI> produtos;
  if (opcao.AsInteger("GetTipoApuracao") == 1) {
    produtos = PedidoMovimentoIPI();
    produtos->QuebrarPorAliquota = false;
  }
  // Must precede both the documents and the summaries, which read from FFiscais by reference.
  FFiscais.Iniciar(produtos, cdsEntrada);
  FDocumentos.Imprimir(cdsEntrada, Chave(FPeriodo.Ativo));
  // The complementary operations follow the documents, and the summaries close the period.
  ImprimirComplementares();
  ImprimirResumos(FResumos);
}

ReportClass<TRptBookInP1> FClassDll;

}  // namespace RptBookInP1
