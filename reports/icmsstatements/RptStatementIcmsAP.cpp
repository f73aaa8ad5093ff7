// Monthly ICMS statement of Amapá, from the state's return (DIAP).
#include "reports/icmsstatements/icmscolumns.h"
#include "reports/icmsstatements/icmsreturn.h"

namespace RptStatementIcmsAP {

// Prints the Amapá return as a fixed sequence of blocks, each described by a constant that joins a
// group name, a dataset, a title, two section numbers and a column list. ImprimirBlocos sets the
// sequence. Plain blocks go straight to the inherited ImprimirQuadro, while blocks whose rows need
// a decision pass it a callback that may change the line before it prints. In these callbacks
// Secao = 0 leaves the row out, and an added entry in Valores sets a report parameter for that
// row. FOmitirVlrZerado is the shared switch for leaving out rows without amounts.
constexpr int kTitulosEstoque = 11, kSubtituloApuracao = 15, kMedida = 38;

// Valor is text here and not an amount, because the answers include the letters S and N, which
// ImprimirDadosDIAP turns into words.
constexpr TColuna kColunasDIAP[] = {{"Descr", "pDescrDIAP", TForma::Texto}, {"Valor", "pValorDIAP", TForma::Texto}};
constexpr TColuna kColunasEstoque[] = {{"Descr", "pDescricaoEstoq", TForma::Texto},
                                       {"ValTribNormal", "pValTribNormal"},
                                       {"ValIsentNTrib", "pValIsentNTrib"},
                                       {"ValOutras", "pValOutras"}};
constexpr std::array<TColuna, 9> kColunasSaida{{{"CodigoCFOP", "pCodigoCFOP", TForma::Texto},
                                                {"SiglaEstado", "pSiglaEstado", TForma::Texto},
                                                {"ValorContabilImposto", "pValorContabilImposto"},
                                                {"BaseCalculoImposto", "pBaseCalculoImposto"},
                                                {"ValorImposto", "pValorImposto"},
                                                {"IsentasImposto", "pIsentasImposto"},
                                                {"OutrasImposto", "pOutrasImposto"},
                                                {"ValorIPI", "pValorIPI"},
                                                {"ValorSubtribut", "pValorSubtribut"}}};
// Entries reuse the column list of exits, so a column added to kColunasSaida appears in both
// blocks. The one difference is how BaseCalculoImposto is counted.
constexpr auto kColunasEntrada = SemContar(kColunasSaida, {"BaseCalculoImposto"});
constexpr TColuna kColunasApuracao[] = {{"Descr", "pDescrApuracao", TForma::Texto}, {"Valor", "pValApuracao"}};
constexpr TColuna kColunasOutrosCred[] = {
    {"Codigo", "pCodigoOutrosCred", TForma::Texto}, {"Descricao", "pDescrOutrosCred", TForma::Texto}, {"Valor", "pValOutrosCred"}};
constexpr TColuna kColunasRecolhimento[] = {{"Descr", "pDescrRecol", TForma::Texto},   {"ValNormal", "pValNormalRecol"},
                                            {"ValDifAliqImob", "pValDifAliquotaImob"}, {"ValDifAliqMat", "pValDifAliqMat"},
                                            {"ValSubsTrib", "pValSubsTrib"},           {"ValImportacao", "pValorImportacaoRecol"}};
constexpr TColuna kColunasAnexo[] = {{"Codigo", "pCodigoAnexo", TForma::Texto},
                                     {"Descr", "pDescrAnexo", TForma::Texto},
                                     {"Municipio", "pNomeMunic", TForma::Texto},
                                     {"Valor", "pValorAnexo"}};
constexpr TColuna kColunasIsenRed[] = {
    {"Codigo", "pCodigoIsenRed", TForma::Texto}, {"Descr", "pDescrIsenRed", TForma::Texto}, {"Valor", "pValIsenRed"}};
constexpr TColuna kColunasEntradaUF[] = {{"SiglaEstado", "pSiglaEstGIICMSEnt", TForma::Texto},
                                         {"ValorContabilImposto", "pValContabImpGIICMSEnt"},
                                         {"BaseCalculoImposto", "pBaseCalcImpGIICMSEnt"},
                                         {"OutrasImposto", "pOutrImpGIICMSEnt"},
                                         {"DemaisValores", "pDemaisValGIICMSEnt"},
                                         {"Petroleo", "pPetroleoGIICMSEnt", TForma::Valor, kNaoConta},
                                         {"OutrosProd", "pOutrosProdGIICMSEnt"}};
constexpr TColuna kColunasSaidaUF[] = {{"SiglaEstado", "pSiglaEstGIICMSSai", TForma::Texto},
                                       {"ValorContabilImposto", "pValContabImpGIICMSSai"},
                                       {"ValorContNao", "pValContNaoGIICMSSai"},
                                       {"BaseCalculoImposto", "pBaseCalcImpGIICMSSai"},
                                       {"BaseCalculoNao", "pBaseCalcNaoGIICMSSai"},
                                       {"OutrasImposto", "pOutrImpGIICMSSai"},
                                       {"DemaisValores", "pDemaisValGIICMSSai"},
                                       {"ValorSubTribut", "pValorSubTribGIICMSSai"}};
constexpr TColuna kColunasST[] = {
    {"Descr", "pDescrST", TForma::Texto}, {"ValSTEstado", "pValSTEstado"}, {"ValRetEntrada", "pValRetEntrada"}, {"ValRetFonte", "pValRetFonte"}};
constexpr TColuna kColunasDI[] = {{"NumeroDI", "pNumeroDI", TForma::Texto},
                                  {"DataLCTOFIS", "pDataLCTOFIS", TForma::Data},
                                  {"VlrOriMoeda", "pVlrOriMoeda"},
                                  {"VlrConvMoeda", "pConvMoeda"}};
constexpr TColuna kColunasTotaisDI[] = {{"Descr", "pDescrDI", TForma::Texto}, {"ValFOB", "pValFOB"}, {"ValCIF", "pValCIF"}};

// The groups of the return. A block that is a group of its own shows no name.
constexpr const char *kMovimento = "Entradas/Saídas e Apuracão - ", *kAnexos = "Anexo I/AnexoII, Isenções/Redução e GI/ICMS - ",
                     *kImportacao = "Importação - ";

constexpr TQuadroICMS kDadosDIAP{"", {"cdsDadosDIAP", "Dados DIAP", 33, 34, kColunasDIAP}};
// OmiteZerados is not set here: ImprimirEstoque drops zeroed rows itself, as it must also know
// which row is the first of the final stock to print.
constexpr TQuadroICMS kEstoque{"", {"cdsEstoque", "Estoque", kTitulosEstoque, 12, kColunasEstoque}};
// Both blocks print through sections 13 and 14, so a change to either section in the layout shows
// in entries and exits alike.
constexpr TQuadroICMS kOperacoes[] = {
    {kMovimento,
     {"cdsEntradas", "Entradas de Mercadorias, Produtos e Serviços de Transporte e Comunicação", 13, 14, kColunasEntrada, {.OmiteZerados = true}}},
    {kMovimento,
     {"cdsSaidas", "Saídas de Mercadorias, Produtos e Serviços de Transporte e Comunicação", 13, 14, kColunasSaida, {.OmiteZerados = true}}}};
// OmiteZerados is not set here either. The callback in ImprimirApuracao makes that choice, after
// it has looked at Tipo to spare the subheadings.
constexpr TQuadroICMS kApuracao{kMovimento, {"cdsApuracao", "Apuração Normal/Estimativa", 37, 16, kColunasApuracao, {.Ordem = "Ordem"}}};
// The order here is the print order. The first entry belongs to kMovimento and continues the group
// of kApuracao, which prints just before this table. The two annexes share sections 21 and 22 and
// one column list, and differ in dataset and title.
constexpr TQuadroICMS kDemaisQuadros[] = {
    {kMovimento, {"cdsOutrosCred", "Outros Créditos", 17, 18, kColunasOutrosCred, {.OmiteZerados = true}}},
    {"", {"cdsRecolhimento", "Recolhimento", 19, 20, kColunasRecolhimento, {.OmiteZerados = true}}},
    {kAnexos,
     {"cdsAnexo1",
      "ANEXO I - Compra ou Venda de Mercadorias e/ou Aquisição ou Prestação de Serviços",
      21,
      22,
      kColunasAnexo,
      {.OmiteZerados = true}}},
    {kAnexos,
     {"cdsAnexo2",
      "ANEXO II - Devoluções de Compras /Venda de Mercadorias /Anulações de Valores de Serviços",
      21,
      22,
      kColunasAnexo,
      {.OmiteZerados = true}}},
    {kAnexos,
     {"cdsIsenRed",
      "Isenções e Reduções da Base de Cálc - Det. Valor Reduz. na Base de Cálc. nas Saídas de Mercad.",
      23,
      24,
      kColunasIsenRed,
      {.OmiteZerados = true}}},
    {kAnexos,
     {"cdsGIICMSEnt",
      "Entradas/UF - Guia de Informação das Operações e Prestações Interrestaduais",
      25,
      26,
      kColunasEntradaUF,
      {.OmiteZerados = true}}},
    {kAnexos,
     {"cdsGIICMSSai", "Saídas/UF - Guia de Informação das Operações e Prestações Interrestaduais", 27, 28, kColunasSaidaUF, {.OmiteZerados = true}}},
    {"", {"cdsOperacSubs", "Operações/Substituição Tributária", 29, 30, kColunasST, {.OmiteZerados = true}}}};
constexpr TQuadroICMS kDetalheDI{kImportacao, {"cdsDetalhaDI", "Detalhamento D.I", 31, 32, kColunasDI, {.OmiteZerados = true}}};
constexpr TQuadroICMS kTotaisDI{kImportacao, {"cdsTotaisDI", "Totais D.I", 35, 36, kColunasTotaisDI, {.OmiteZerados = true}}};

class TRptStatementIcmsAP : public TDeclaracaoICMS {
 public:
  // kMedida goes to the base class and is used again in ImprimirEstoque, as part of the room asked
  // for before the final stock.
  explicit TRptStatementIcmsAP(TnrwReport& report) : TDeclaracaoICMS(report, "TkTaxDPGerarDIAP", kMedida) {}
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  void ImprimirBlocos() override;
  void ImprimirDadosDIAP();
  void ImprimirEstoque();
  void ImprimirApuracao();
  void ImprimirDetalheDI();
};

// The two tables are split around the assessment because it needs a callback of its own. A new
// plain block can simply join the table at the place where it should print.
void TRptStatementIcmsAP::ImprimirBlocos() {
  ImprimirDadosDIAP();
  ImprimirEstoque();
  for (const TQuadroICMS& quadro : kOperacoes) ImprimirQuadro(quadro);
  ImprimirApuracao();
  for (const TQuadroICMS& quadro : kDemaisQuadros) ImprimirQuadro(quadro);
  ImprimirDetalheDI();
  ImprimirQuadro(kTotaisDI);
}

void TRptStatementIcmsAP::ImprimirDadosDIAP() {
  // The field is looked up once, before the loop, and read inside the callback, where it gives the
  // value of the row being printed.
  const TField valor = Dados(kDadosDIAP.Bloco.Dados)["Valor"];
  ImprimirQuadro(kDadosDIAP, [&](auto& linha) {
    // Upper case lets "s" and "S" both print as SIM. Another text, such as "15", matches neither
    // test and prints as the column list delivers it.
    const std::string resposta = UpperCase(valor.AsString());
    if (resposta == "S") linha.Valores.emplace_back("pValorDIAP", "SIM");
    if (resposta == "N") linha.Valores.emplace_back("pValorDIAP", "NÃO");
    // An unanswered row is left out just when zeroed values are to be omitted. The test is on
    // empty text, so an answer of "0" stays.
    if (FOmitirVlrZerado && resposta.empty()) linha.Secao = 0;
  });
}

// The initial stock, and from one operation on the final one.
void TRptStatementIcmsAP::ImprimirEstoque() {
  constexpr int kPrimeiraFinal = 12535;
  constexpr const char *kInicial = "Estoque Inventariado Inicial", *kFinal = "Estoque Inventariado Final";
  // The same dataset that ImprimirQuadro walks, so that the callback sees the current row.
  const TnClientDataSet& estoque = Dados(kEstoque.Bloco.Dados);
  // final records that the rows have reached the final stock, com_titulo that its heading has been
  // dealt with. Both live outside the callback because they must last from row to row.
  bool final = false, com_titulo = false;
  // Set before the block opens, so that its first column titles carry the name of the initial
  // stock.
  RepParam("pTituloTipEstoq", kInicial);
  ImprimirQuadro(kEstoque, [&](auto& linha) {
    // Once true it stays true, so the rows after the marking one also count as final stock. This
    // relies on the dataset listing the initial stock first. It is worked out before the zero
    // test, so a marking row that is itself left out still starts the final part.
    final = final || estoque["OpeFisTribNormal"].AsInteger() == kPrimeiraFinal;
    if (FOmitirVlrZerado && TudoZerado(estoque, kColunasEstoque)) {
      // A dropped row does not use up the heading. If row 12535 is all zero and the next one has
      // amounts, the heading prints above that next row.
      linha.Secao = 0;
    } else if (final && !std::exchange(com_titulo, true)) {
      // The name changes before the break test, because a new page opens with these titles and
      // must already show the final stock.
      RepParam("pTituloTipEstoq", kFinal);
      // Asks for room for the titles and one more section, so that the titles do not end up alone
      // at the foot of a page.
      QuebrarSeNaoCouber({{kTitulosEstoque}, {kMedida}});
      if (!Relatorio().FimPaginaPendente()) RepPrintSection(kTitulosEstoque);  // a new page begins with it
    }
  });
}

// Subheadings stay when zeroed lines are left out.
void TRptStatementIcmsAP::ImprimirApuracao() {
  enum TTipo { Titulo = 1 };
  const TnClientDataSet& apuracao = Dados(kApuracao.Bloco.Dados);
  ImprimirQuadro(kApuracao, [&](auto& linha) {
    // Headings are recognised before the zero test; in the other order, a heading without an
    // amount would be dropped with the zeroed rows.
    if (apuracao["Tipo"].AsInteger() == Titulo) {
      // The whole line is replaced, not just its section: the values are now the heading text
      // alone, and ComSeguinte ties it to the row below.
      linha = {.Secao = kSubtituloApuracao, .ComSeguinte = true, .Valores = {{"pDescrApuracaoTit", apuracao["Descr"].AsString()}}};
    } else if (FOmitirVlrZerado && TudoZerado(apuracao, kColunasApuracao)) {
      linha.Secao = 0;
    }
  });
}

void TRptStatementIcmsAP::ImprimirDetalheDI() {
  const TField moeda = Dados(kDetalheDI.Bloco.Dados)["TipoMoeda"];
  ImprimirQuadro(kDetalheDI, [&](auto& linha) {
    const int tipo = moeda.AsInteger();
    // 1 prints Dólar and 2 prints Euro. Any other code sends an empty text, so the row shows no
    // currency name.
    linha.Valores.emplace_back("pTipoMoeda", tipo == 1 ? "Dólar" : tipo == 2 ? "Euro" : "");
  });
}

ReportClass<TRptStatementIcmsAP> FClassDll;

}  // namespace RptStatementIcmsAP
