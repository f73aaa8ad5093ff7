// The monthly ICMS return of Alagoas, in its layout of 2008.
#include "reports/shared/statements/quadros.h"
#include "reports/shared/statements/statement.h"

namespace RptDAC2008 {

constexpr int kTotalEntradas = 22;

constexpr TColuna kLista[] = {{"Seq", "RSequencia", TForma::Texto}, {"Descr", "RDescricao", TForma::Texto}, {"Valor", "RValor", TForma::Texto}};
constexpr TColuna kCFOP[] = {{"CodigoCFOP", "RCFOP", TForma::Texto},
                             {"VlrContabil", "RValorContabil"},
                             {"OperacaoImposto.BaseCalculo", "RBaseCalculo"},
                             {"OperacaoImposto.ValorImposto", "RImpCredDeb"},
                             {"OperacaoSemImposto.Isentas", "RNaoCreditado"},
                             {"OperacaoSemImposto.Outras", "ROutras"},
                             {"VlrSubstTrib", "RSubstTrib"}};
constexpr TColuna kTotalCFOP[] = {{"ValorContabil", "RValorContabil"}, {"BaseCalculo", "RBaseCalculo"}, {"CreditoImposto", "RImpCredDeb"},
                                  {"Isentas", "RNaoCreditado"},        {"Outras", "ROutras"},           {"SubsTribut", "RSubstTrib"}};
constexpr TColuna kMunicipios[] = {{"CodigoMunicipio", "RCodigoMunicipio", TForma::Texto},
                                   {"Municipio", "RMunicipio", TForma::Texto},
                                   {"CodigoProduto", "RCodigoProduto", TForma::Texto},
                                   {"Quantidade", "RQuantidade", TForma::Quantidade},
                                   {"Unidade", "RUnidade", TForma::Texto},
                                   {"ValorTotal", "RValor"}};
constexpr TColuna kEntradasPorUF[] = {{"SiglaEstado", "RCFOP", TForma::Texto},    {"VlrContabil", "RValorContabil"},
                                      {"BaseCalculo", "RBaseCalculo"},            {"VlrOutras", "ROutras"},
                                      {"VlrPetroleoEnergia", "RPetroleo"},        {"VlrOutrosProdutos", "ROutros"}};
constexpr TColuna kSaidasPorUF[] = {{"SiglaEstado", "RCFOP", TForma::Texto},
                                    {"VlrOutras", "ROutras"},
                                    {"VlrSubstTributaria", "RSubstTrib"},
                                    {"ValorContabil.VCNaoContribuinte", "RValorContabilNao"},
                                    {"ValorContabil.VCContribuinte", "RValorContabil"},
                                    {"VlrBaseCalculo.BCNaoContribuinte", "RBaseCalculoNao"},
                                    {"VlrBaseCalculo.BCContribuinte", "RBaseCalculo"}};
constexpr TColuna kObrigacoes[] = {{"Data", "RData", TForma::Texto},
                                   {"Receita", "RReceita", TForma::Texto},
                                   {"Vencimento", "RVencimento", TForma::Texto},
                                   {"Valor", "RValor"}};
constexpr TColuna kPagamentos[] = {{"Data", "RData", TForma::Texto},
                                   {"Receita", "RReceita", TForma::Texto},
                                   {"Pagamento", "RVencimento", TForma::Texto},
                                   {"Valor", "RValor"},
                                   {"Agente", "RAgente", TForma::Texto},
                                   {"DescrAgente", "RDescrAgente", TForma::Texto}};
constexpr TColuna kBalanco[] = {{"Seq", "RSequencia", TForma::Texto},
                                {"Descr", "RDescricao", TForma::Texto},
                                {"ValorInicial", "RValorInicial"},
                                {"ValorFinal", "RValorFinal"}};
// Cancelled documents have all but the last of these columns.
constexpr TColuna kNotas[] = {{"Seq", "RSequencia", TForma::Texto},
                              {"NroADIF", "RNumeroAIDF", TForma::Texto},
                              {"Modelo", "RModelo", TForma::Texto},
                              {"Especie", "REspecie", TForma::Texto},
                              {"Serie", "RSerie", TForma::Texto},
                              {"SubSerie", "RSubSerie", TForma::Texto},
                              {"NotaInicial", "RNotaInicial", TForma::Texto},
                              {"NotaFinal", "RNotaFinal", TForma::Texto},
                              {"QuantidadeCanceladas", "RCanceladas", TForma::Contagem}};
constexpr auto kNotasCanceladas = std::span(kNotas).first(std::size(kNotas) - 1);
constexpr TColuna kInscritos[] = {{"InscrEstadual", "RCFOP", TForma::Texto}, {"VlrBaseCalculo", "RBaseCalculo"},
                                  {"VlrICMS", "RImpCredDeb"},                {"VlrDevolucoes", "RValorDeducoes"},
                                  {"VlrICMSDevolucoes", "RICMSDeducoes"},    {"VlrRessarcimentos", "RRessarcimento"}};
constexpr TColuna kNaoInscritos[] = {{"IncrFederal", "RCFOP", TForma::Texto},
                                     {"VlrBaseCalculo", "RBaseCalculo"},
                                     {"VlrICMS", "RImpCredDeb"},
                                     {"GNER_DAR", "RValorDeducoes", TForma::Texto},
                                     {"VlrDevolucoes", "RICMSDeducoes"},
                                     {"VlrICMSDevolucoes", "RRessarcimento"}};
constexpr TColuna kMovimentacao[] = {{"SEQBOMBA", "RBomba", TForma::Texto},
                                     {"SERIE", "RNumSerial", TForma::Texto},
                                     {"NUMBICO", "RBico", TForma::Texto},
                                     {"DESCRCOMBUST", "RCombustivel", TForma::Texto},
                                     {"ESTABERTURA", "RAbertura"},
                                     {"ESTFECHAMENTO", "RFechamento"},
                                     {"SEMINTERVENCAO", "RSemInterv"},
                                     {"COMINTERVENCAO", "RComInterv"},
                                     {"NOVOLACRE", "RNovoLacre", TForma::Texto},
                                     {"AFERICAO", "RAfericao"},
                                     {"PERDAGANHO", "RPerdaGanho"}};
constexpr TColuna kEstoqueFisico[] = {{"TANQUE", "RTanque", TForma::Texto},
                                      {"TIPOCOMBUST", "RCodCombustivel", TForma::Texto},
                                      {"DESCRCOMBUST", "RCombustivel", TForma::Texto},
                                      {"ESTOQABERTURA", "REstoqueAbertura"},
                                      {"ESTOQFECHAMENTO", "REstoqueFechamento"},
                                      {"VOLUMERECEB", "RVolumeRecebido"}};

constexpr TTituloColuna kInscrEstadual[] = {{"RInscricao", "Inscrição Estadual"}};
constexpr TTituloColuna kInscrFederal[] = {{"RInscricao", "Inscrição Federal"}};

constexpr TQuadro kInformacoesIniciais = {"cdsQI", "Quadro I", "Informações Iniciais", 11, 15, kLista, "SEQ"};
constexpr TQuadro kEntradas = {
    "cdsQIIPI", "Quadro II PI",
    "Entrada de Bens e Mercadorias e/ou Aquisição de Serviços de Transportes e de Comunicação", 13, 14, kCFOP, "CODIGOCFOP"};
constexpr TQuadro kSaidas = {
    "cdsQIIPII", "Quadro II PII",
    "Saídas de Bens e Mercadorias e/ou Aquisição de Serviços de Transportes e de Comunicação", 13, 14, kCFOP, "CODIGOCFOP"};
constexpr TQuadro kQuadros[] = {
    {"cdsQIII", "Quadro III", "Detalhamento das Operações por Município das Operações Internas", 27, 28, kMunicipios, "CODIGOMUNICIPIO"},
    {"cdsQVPI", "Quadro V PI", "Operações Realizadas por UF - Entradas", 29, 30, kEntradasPorUF, "SIGLAESTADO"},
    {"cdsQVPII", "Quadro V PII", "Operações Realizadas por UF - Saídas", 31, 32, kSaidasPorUF, "SIGLAESTADO"},
    {"cdsQVIPI", "Quadro VI PI", "Débitos do Imposto", 11, 12, kLista, "INDICE"},
    {"cdsQVIPII", "Quadro VI PII", "Créditos do Imposto", 11, 12, kLista, "INDICE"},
    {"cdsQVIPIII", "Quadro VI PIII", "Apuração do Saldo", 11, 12, kLista, "SEQ"},
    {"cdsQIXPI", "Quadro IX PI",
     "Obrigações Fiscais Apuradas no Período de Referência (para Posterior Pagamento)", 16, 17, kObrigacoes, "SEQ", true},
    {"cdsQIXPII", "Quadro IX PII", "Obrigações Fiscais Pagas no Período de Referência", 18, 19, kPagamentos, "SEQ"},
    {"cdsQXPI", "Quadro X PI", "Balanço Estoque", 20, 21, kBalanco, "SEQ", true},
    {"cdsQXPII", "Quadro X PII", " Balanço Patrimonial", 20, 21, kBalanco, "SEQ", true},
    {"cdsQXPIII", "Quadro X PIII", "Informações Complementares", 11, 12, kLista, "SEQ"},
    {"cdsQXI", "Quadro XI", "Outras Despesas no Período", 11, 12, kLista, "SEQ"},
    {"cdsQXIIPI", "Quadro XII PI", "Relatório de Notas Fiscais", 23, 24, kNotas, "SEQ"},
    {"cdsQXIIPII", "Quadro XII PII", "Relatório de Notas Fiscais Canceladas", 25, 26, kNotasCanceladas, "SEQ"},
    {"cdsQXIIIPI", "Quadro XIII PI", "Fornecedores Inscritos no CACEAL", 33, 34, kInscritos, "SEQ", false, kInscrEstadual},
    {"cdsQXIIIPII", "Quadro XIII PII", "Fornecedores Não Inscritos no CACEAL", 33, 34, kNaoInscritos, "SEQ", false, kInscrFederal},
};
constexpr TQuadro kBombas = {
    "cdsQXIVPIBombas", "Quadro XIV PI",
    "Informações Mensais dos Estoques de Combustíveis - Bombas, Bicos e Lacres da Bomba", 0, 35, {}, "SERIE"};
constexpr TQuadro kQuadrosCombustivel[] = {
    {"cdsQXIVPII", "Quadro XIV PII",
     "Informações Mensais dos Estoques de Combustíveis - Movimentação", 36, 37, kMovimentacao, "SEQBOMBA;SERIE;NUMBICO"},
    {"cdsQXIVPIII", "Quadro XIV PIII",
     "Informações Mensais dos Estoques de Combustíveis - Estoque Físico", 38, 39, kEstoqueFisico, "TANQUE;TIPOCOMBUST"},
};

class TRptDAC2008 : public TDemonstrativo {
 public:
  explicit TRptDAC2008(TnrwReport& report) : TDemonstrativo(report), Quadros(*this, {10, "RNomeQuadro", "RDescQuadro"}) {}
  std::string Versao() const override { return "[versao: 1.1.40.0]"; }

 private:
  std::string Provedor() const override { return "TkTaxDPGerarDACAL"; }
  void Preparar() override;
  void ImprimirEstab() override;
  void ImprimirInformacoesIniciais();
  void ImprimirEntradas();
  void ImprimirBombas();
  void ImprimirLinhaBomba(std::string_view primeiro, std::string_view segundo, std::string_view terceiro) const;

  TQuadros Quadros;
};

void TRptDAC2008::Preparar() {
  FDM->SetParam("pDataInicial", StrToDateDef(RepParam("pDataInicial"), TDateTime()));
  Quadros.SetOmitirZerados(StrToIntDef(RepParam("pOmitirValorZerado"), 1) == 1);
}

void TRptDAC2008::ImprimirEstab() {
  ImprimirInformacoesIniciais();
  ImprimirEntradas();
  Quadros.Imprimir(Dados(kSaidas.Dados), kSaidas);
  for (const TQuadro& quadro : kQuadros) {
    TnClientDataSet& linhas = Dados(quadro.Dados);
    if (linhas.IsEmpty()) continue;
    Relatorio().LabelByName("etD3Valor").SetVisible(true);
    Quadros.Imprimir(linhas, quadro);
  }
  ImprimirBombas();
  for (const TQuadro& quadro : kQuadrosCombustivel) Quadros.Imprimir(Dados(quadro.Dados), quadro);
}

// The indicators among the initial data are answers.
void TRptDAC2008::ImprimirInformacoesIniciais() {
  TnClientDataSet& linhas = Dados(kInformacoesIniciais.Dados);
  if (linhas.IsEmpty()) return;
  Relatorio().LabelByName("etD3Valor").SetVisible(false);
  Quadros.Imprimir(linhas, kInformacoesIniciais, [&] {
    if (Pos("Indicador", linhas["Descr"].AsString()) > 0) RepParam("RValor", linhas["Valor"].AsString() == "0" ? "Não" : "Sim");
  });
}

// The total comes in a result of its own, and prints also without lines above it.
void TRptDAC2008::ImprimirEntradas() {
  TnClientDataSet &entradas = Dados(kEntradas.Dados), &total = Dados("cdsQIIPIReg25");
  if (entradas.IsEmpty() && total.IsEmpty()) return;
  if (entradas.IsEmpty()) Quadros.Abrir(kEntradas);
  Quadros.Imprimir(entradas, kEntradas);
  PreencherValores(*this, total, kTotalCFOP);
  RepPrintSection(kTotalEntradas);
}

// The pumps, each with its nozzles and seals.
void TRptDAC2008::ImprimirBombas() {
  TnClientDataSet &bombas = Dados(kBombas.Dados), &bicos = Dados("cdsQXIVPIBicos"), &lacres = Dados("cdsQXIVPILacres");
  if (bombas.IsEmpty()) return;
  Quadros.Abrir(kBombas);
  bombas.SetIndexFieldNames(kBombas.Ordem);
  bicos.SetIndexFieldNames("NUMBICO");
  lacres.SetIndexFieldNames("NUMLACRE");
  const TField serie = bombas["SERIE"], fabricante = bombas["FABRICANTE"], modelo = bombas["MODELO"];
  for (bombas.First(); !bombas.Eof(); bombas.Next()) {
    ImprimirLinhaBomba("Bomba: Número de Série: " + serie.AsString(), "Fabricante: " + fabricante.AsString(), "Modelo: " + modelo.AsString());
    const std::string da_bomba = CondicaoFiltro(serie) + " and " + CondicaoFiltro(fabricante) + " and " + CondicaoFiltro(modelo);
    bicos.SetFilter(da_bomba);
    for (bicos.First(); !bicos.Eof(); bicos.Next())
      ImprimirLinhaBomba("     Num Bico: " + bicos["NUMBICO"].AsString(),
                         "Combustível: " + bicos["TIPOCOMBUST"].AsString() + " - " + bicos["DESCRCOMBUST"].AsString(),
                         "Tanque: " + bicos["NUMTANQUE"].AsString());
    lacres.SetFilter(da_bomba);
    for (lacres.First(); !lacres.Eof(); lacres.Next()) ImprimirLinhaBomba("     Lacre Sefaz: " + lacres["NUMLACRE"].AsString(), "", "");
  }
}

void TRptDAC2008::ImprimirLinhaBomba(std::string_view primeiro, std::string_view segundo, std::string_view terceiro) const {
  RepParam("RDescrBBL1", primeiro);
  RepParam("RDescrBBL2", segundo);
  RepParam("RDescrBBL3", terceiro);
  RepPrintSection(kBombas.SecaoLinha);
}

ReportClass<TRptDAC2008> FClassDll;

}  // namespace RptDAC2008
