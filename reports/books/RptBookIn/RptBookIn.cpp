// Register of entries, model P1-A: the entry documents of each period with ICMS, IPI and substitution tax, and
// after them the listings and summaries that the user asks for.
#include "reports/books/RptBookIn/complementary.h"
#include "reports/books/RptBookIn/documents.h"
#include "reports/shared/registers/entryblocks.h"
#include "reports/shared/registers/registerbook.h"

namespace RptBookIn {

using enum TAjustePagina::TPropriedade;

constexpr int kTitulosDocumentos = 8, kTitulosObservacoes = 15;
constexpr int kInicioObservacoes[] = {13, 23}, kTitulosOperacoesGO[] = {25, 31};  // in the text layout, in the graphic one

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

class TRptBookIn : public TLivroRegistro {
 public:
  explicit TRptBookIn(TnrwReport& report)
      : TLivroRegistro(report, {.TipoLivro = 1,
                                .Titulo = "L I V R O  R E G I S T R O   D E   E N T R A D A S",
                                .PaginaRiscada = {.Secao = 16, .Rotulo = "EtiSemMovimento", .Valor = "pDescricao", .Fim = 14},
                                .OcultasRetrato = {"LinhaVerticalSemMovimento", "LinhaVertical76"},
                                .OcultasPaisagem = {},
                                .AjustesTexto = kAjustesTexto,
                                .AjustesGrafico = kAjustesGrafico}) {}
  std::string Versao() const override { return "[versao: 1.1.101.0]"; }

 private:
  void LerParametros() override;
  void IniciarEstab() override;
  void ImprimirPeriodo() override;
  void FinalizarEstab() override;
  void ImprimirTitulos() override;

  bool PrepararLancamentos();
  void PreencherCabecalho(bool com_ipi, bool com_substituicao) const;
  void ImprimirMovimento();
  TBlocosEntradas Blocos();
  std::vector<Variant> Chave(TDateTime inicio, TDateTime fim) const { return {FCodigoEmpresa, FCodigoEstab, inicio, fim}; }

  TnClientDataSet& cdsEntrada = FDMFisco.FindComponent("nClientDataSet");
  TDetalheIPI FDetalheIPI;
  TLinhaEntrada FLinha{*this};
  TDocumentos FDocumentos{*this, FLinha, FDetalheIPI};
  TComplementares FComplementares{*this, FLinha};
  TResumos FResumos{*this, FDetalheIPI};
  TObservacoesLivro FObservacoes{*this,
                                 {.Valor = "pDescricao", .Rotulo = "etiObservacao", .Linha = 24, .Medida = 22, .Fim = 14, .LinhaTexto = 14}};
};

void TRptBookIn::LerParametros() {
  TLivroRegistro::LerParametros();
  RepParam("pAno", YearOf(FDataInicial));
  FLinha.IniciarPassagem();
  PedirLancamentos({"pEntrada", "pListarICMS", "pListarIPI", "pListarSubTribut", "pListarPISCOFINS", "pListarCompl"});
}

// --- One establishment: one run of the provider serves all its periods ---

void TRptBookIn::IniciarEstab() {
  constexpr int kTotal = 20, kTotalRS = 28;
  cdsEntrada.SetFilter("");
  cdsEntrada.SetIndexFieldNames("");
  FDMFisco.Executar(FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal);
  const bool com_ipi = FDMFisco.Parametros().GetValues("pResultTemIPI") == "1";
  const bool com_substituicao = PrepararLancamentos();
  PreencherCabecalho(com_ipi, com_substituicao);
  FDocumentos.IniciarEstab(FEstab.SiglaEstado.AsString() == "RS" ? kTotalRS : kTotal, com_ipi || com_substituicao);
  FResumos.SetNomearImposto(com_ipi || com_substituicao);
}

// Leaves the book's documents in their order, and tells whether there is substitution tax.
bool TRptBookIn::PrepararLancamentos() {
  const std::string documentos = "(CodigoOperacaoFis is null or CodigoOperacaoFis = 11404)";
  const bool com_substituicao = cdsEntrada.Locate("TIPOIMPOSTO", {kSubTribut});
  cdsEntrada.SetFilter("TIPOIMPOSTO = 13 and " + documentos);
  JuntarSubstituicao(cdsEntrada);
  if (RepParamBoolean("pImprimirComplementar")) {
    cdsEntrada.SetFilter(FiltroComplementares(FEstab.SiglaEstado.AsString()));
    FComplementares.Separar(cdsEntrada, FDMFisco.FindComponent("cdsOperacaoFis"));
  }
  const bool por_pessoa = RepParamInteger("pOrdenar", 1) == 1;
  cdsEntrada.SetIndexFieldNames(std::string("DATALCTOFIS;") + (por_pessoa ? "CODIGOPESSOA" : "CHAVELCTO") +
                                ";NUMERONF;ESPECIENF;SERIENF;SUBSERIENF;CODIGOCFOP;TIPOIMPOSTO;ALIQIMPOSTO");
  cdsEntrada.SetFilter(documentos);
  return com_substituicao;
}

void TRptBookIn::PreencherCabecalho(bool com_ipi, bool com_substituicao) const {
  RepParam("pModelo", "Modelo P1-A");
  if (ModoGrafico())
    RepObjCaption("etiImposto", !com_ipi ? "ICMS\r\nST" : com_substituicao ? "ICMS\r\nIPI\r\nST" : "ICMS\r\nIPI");
  else
    RepObjCaption("etiIPI", com_ipi || com_substituicao ? "IPI" : "");
  AtribuirDadosEstab();
  RepParam("pNomeEstab", FEstab.NomeEmpresa.AsString());  // this register names the company
}

void TRptBookIn::FinalizarEstab() {
  if (!RepParamBoolean("pListarEmitentes")) return;
  TnClientDataSet emitentes = TBlocosEntradas::LerEmitentes(Chave(FDataInicial, FDataFinal));
  if (emitentes.IsEmpty()) return;
  RepParam("pDataPeriodoIni", DateToStr(FDataInicial));
  RepParam("pDataPeriodoFim", DateToStr(FDataFinal));
  IniciarBloco(TBloco::Emitentes);
  Blocos().ImprimirEmitentes(emitentes);
}

// --- One period ---

void TRptBookIn::ImprimirPeriodo() {
  cdsEntrada.SetRange({FPeriodo.DataInicial}, {FPeriodo.DataFinal});
  if (cdsEntrada.IsEmpty())
    ImprimirPeriodoSemMovimentacao();
  else
    ImprimirMovimento();
  ImprimirObservacoes(FObservacoes, kInicioObservacoes[ModoGrafico()]);
  if (FEstab.SiglaEstado.AsString() != "GO") return;
  TnClientDataSet operacoes = TBlocosEntradas::LerOperacoesGO(Chave(FPeriodo.DataInicial, FPeriodo.DataFinal));
  if (operacoes.IsEmpty()) return;
  IniciarBloco(TBloco::OperacoesGO);
  Blocos().ImprimirOperacoesGO(operacoes);
}

void TRptBookIn::ImprimirMovimento() {
  const auto periodo = Chave(FPeriodo.Inicio, FPeriodo.Fim);
  FDetalheIPI.Iniciar(DeduzProdutosDoICMS() ? std::optional(PedidoMovimentoIPI()) : std::nullopt);
  FDocumentos.Imprimir(cdsEntrada, periodo);
  if (RepParamBoolean("pImprimirComplementar")) {
    if (FiltrarPeriodo(FComplementares.Lancamentos())) {
      IniciarBloco(TBloco::Documentos);
      FComplementares.Imprimir();
    }
    TnClientDataSet anexos = TBlocosEntradas::LerAnexosRS(periodo);
    if (!anexos.IsEmpty()) Blocos().ImprimirAnexosRS(anexos);
  }
  ImprimirResumos(FResumos);
}

// --- Pages ---

TBlocosEntradas TRptBookIn::Blocos() {
  if (ModoGrafico())
    return {*this,
            FLinha,
            {.FimAnexos = 27,
             .TituloGO = 29,
             .LinhaGO = 30,
             .TitulosEmitentes = {14, 24, 25},
             .TitulosNovaPagina = {27, 25, 27},
             .LinhaEmitente = 26,
             .FimEmitentes = 27}};
  return {*this,
          FLinha,
          {.FimAnexos = 0,
           .TituloGO = 23,
           .LinhaGO = 24,
           .TitulosEmitentes = {16, 15, 17, 15},
           .TitulosNovaPagina = {17, 15},
           .LinhaEmitente = 18,
           .FimEmitentes = 15}};
}

void TRptBookIn::ImprimirTitulos() {
  switch (FTipoCabecalho) {
    case TBloco::Documentos: return RepPrintSection(kTitulosDocumentos);
    case TBloco::Resumos: return ImprimirTitulosResumo({"LinhaVTotal1", "LinhaVTotal2"});
    case TBloco::OperacoesGO: return RepPrintSection(kTitulosOperacoesGO[ModoGrafico()]);
    case TBloco::Observacoes:
      if (ModoGrafico()) RepPrintSection(kTitulosObservacoes);
      return;
    case TBloco::Emitentes: return;
  }
}

ReportClass<TRptBookIn> FClassDll;

}  // namespace RptBookIn
