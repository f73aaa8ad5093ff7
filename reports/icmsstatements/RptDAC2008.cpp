// The monthly ICMS return of Alagoas, in its layout of 2008.
#include <utility>

#include "reports/icmsstatements/icmsreturn.h"

namespace RptDAC2008 {

// Section numbers of the report's layout that the code prints by name; the other sections stand in
// the tables of quadros below.
constexpr int kCabecalho = 8, kTituloQuadro = 10, kTotalEntradas = 22;

// Each entry pairs a field of the provider's result with the report value that shows it. Valor
// goes out as text here, and the answers "Sim" and "Não" of the initial data go to the same
// RValor.
constexpr TColuna kLista[] = {{"Seq", "RSequencia", TForma::Texto}, {"Descr", "RDescricao", TForma::Texto}, {"Valor", "RValor", TForma::Texto}};
constexpr TColuna kCFOP[] = {{"CodigoCFOP", "RCFOP", TForma::Texto},
                             {"VlrContabil", "RValorContabil"},
                             {"OperacaoImposto.BaseCalculo", "RBaseCalculo"},
                             {"OperacaoImposto.ValorImposto", "RImpCredDeb"},
                             {"OperacaoSemImposto.Isentas", "RNaoCreditado"},
                             {"OperacaoSemImposto.Outras", "ROutras"},
                             {"VlrSubstTrib", "RSubstTrib"}};
// Fills the same report values as kCFOP, apart from RCFOP, but from a result that names its fields
// differently. A column added to the grid of entries needs its counterpart here to have a total.
constexpr TColuna kTotalCFOP[] = {{"ValorContabil", "RValorContabil"}, {"BaseCalculo", "RBaseCalculo"}, {"CreditoImposto", "RImpCredDeb"},
                                  {"Isentas", "RNaoCreditado"},        {"Outras", "ROutras"},           {"SubsTribut", "RSubstTrib"}};
constexpr TColuna kMunicipios[] = {{"CodigoMunicipio", "RCodigoMunicipio", TForma::Texto},
                                   {"Municipio", "RMunicipio", TForma::Texto},
                                   {"CodigoProduto", "RCodigoProduto", TForma::Texto},
                                   {"Quantidade", "RQuantidade", TForma::Quantidade},
                                   {"Unidade", "RUnidade", TForma::Texto},
                                   {"ValorTotal", "RValor"}};
// The state's abbreviation goes to RCFOP, the value that holds the operation code in the CFOP
// grids, so these values can't be taken by their names.
constexpr TColuna kEntradasPorUF[] = {{"SiglaEstado", "RCFOP", TForma::Texto}, {"VlrContabil", "RValorContabil"},
                                      {"BaseCalculo", "RBaseCalculo"},         {"VlrOutras", "ROutras"},
                                      {"VlrPetroleoEnergia", "RPetroleo"},     {"VlrOutrosProdutos", "ROutros"}};
constexpr TColuna kSaidasPorUF[] = {{"SiglaEstado", "RCFOP", TForma::Texto},
                                    {"VlrOutras", "ROutras"},
                                    {"VlrSubstTributaria", "RSubstTrib"},
                                    {"ValorContabil.VCNaoContribuinte", "RValorContabilNao"},
                                    {"ValorContabil.VCContribuinte", "RValorContabil"},
                                    {"VlrBaseCalculo.BCNaoContribuinte", "RBaseCalculoNao"},
                                    {"VlrBaseCalculo.BCContribuinte", "RBaseCalculo"}};
constexpr TColuna kObrigacoes[] = {
    {"Data", "RData", TForma::Data}, {"Receita", "RReceita", TForma::Texto}, {"Vencimento", "RVencimento", TForma::Data}, {"Valor", "RValor"}};
// The date of payment is shown through RVencimento, which holds the due date in kObrigacoes.
constexpr TColuna kPagamentos[] = {{"Data", "RData", TForma::Data},
                                   {"Receita", "RReceita", TForma::Texto},
                                   {"Pagamento", "RVencimento", TForma::Data},
                                   {"Valor", "RValor"},
                                   {"Agente", "RAgente", TForma::Texto},
                                   {"DescrAgente", "RDescrAgente", TForma::Texto}};
constexpr TColuna kBalanco[] = {
    {"Seq", "RSequencia", TForma::Texto}, {"Descr", "RDescricao", TForma::Texto}, {"ValorInicial", "RValorInicial"}, {"ValorFinal", "RValorFinal"}};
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
// Cuts by position: of nine columns the first eight remain, without QuantidadeCanceladas. A column
// added behind that one would bring it into the list of cancelled documents.
constexpr auto kNotasCanceladas = std::span(kNotas).first(std::size(kNotas) - 1);
constexpr TColuna kInscritos[] = {
    {"InscrEstadual", "RCFOP", TForma::Texto}, {"VlrBaseCalculo", "RBaseCalculo"},     {"VlrICMS", "RImpCredDeb"},
    {"VlrDevolucoes", "RValorDeducoes"},       {"VlrICMSDevolucoes", "RICMSDeducoes"}, {"VlrRessarcimentos", "RRessarcimento"}};
// Prints through the same sections as kInscritos, yet the values shift: RValorDeducoes takes the
// text of GNER_DAR, so the returns move on to RICMSDeducoes and their ICMS to RRessarcimento.
constexpr TColuna kNaoInscritos[] = {
    {"IncrFederal", "RCFOP", TForma::Texto},       {"VlrBaseCalculo", "RBaseCalculo"}, {"VlrICMS", "RImpCredDeb"},
    {"GNER_DAR", "RValorDeducoes", TForma::Texto}, {"VlrDevolucoes", "RICMSDeducoes"}, {"VlrICMSDevolucoes", "RRessarcimento"}};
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
constexpr TColuna kEstoqueFisico[] = {
    {"TANQUE", "RTanque", TForma::Texto},  {"TIPOCOMBUST", "RCodCombustivel", TForma::Texto}, {"DESCRCOMBUST", "RCombustivel", TForma::Texto},
    {"ESTOQABERTURA", "REstoqueAbertura"}, {"ESTOQFECHAMENTO", "REstoqueFechamento"},         {"VOLUMERECEB", "RVolumeRecebido"}};

// The first column of section 33 serves both lists of suppliers, so each quadro brings its own
// title for RInscricao.
constexpr TTituloColuna kInscrEstadual[] = {{"RInscricao", "Inscrição Estadual"}};
constexpr TTituloColuna kInscrFederal[] = {{"RInscricao", "Inscrição Federal"}};

// The two numbers are the section of the column titles and that of a line. This quadro shares
// title section 11 with the other lists but has a line section of its own, 15 instead of 12.
constexpr TQuadroICMS kInformacoesIniciais{"Quadro I", {"cdsQI", "Informações Iniciais", 11, 15, kLista, {.Ordem = "SEQ"}}};
// Stands outside kQuadros because ImprimirEntradas adds a total under its lines.
constexpr TQuadroICMS kEntradas{
    "Quadro II PI",
    {"cdsQIIPI", "Entrada de Bens e Mercadorias e/ou Aquisição de Serviços de Transportes e de Comunicação", 13, 14, kCFOP, {.Ordem = "CODIGOCFOP"}}};
constexpr TQuadroICMS kSaidas{
    "Quadro II PII",
    {"cdsQIIPII", "Saídas de Bens e Mercadorias e/ou Aquisição de Serviços de Transportes e de Comunicação", 13, 14, kCFOP, {.Ordem = "CODIGOCFOP"}}};
// Printed from first to last, so the order here is the order on the return. Quadros of the same
// shape share their sections, such as 11 and 12 for the lists or 20 and 21 for both balances; a
// change to such a section in the layout touches them all.
constexpr TQuadroICMS kQuadros[] = {
    {"Quadro III", {"cdsQIII", "Detalhamento das Operações por Município das Operações Internas", 27, 28, kMunicipios, {.Ordem = "CODIGOMUNICIPIO"}}},
    {"Quadro V PI", {"cdsQVPI", "Operações Realizadas por UF - Entradas", 29, 30, kEntradasPorUF, {.Ordem = "SIGLAESTADO"}}},
    {"Quadro V PII", {"cdsQVPII", "Operações Realizadas por UF - Saídas", 31, 32, kSaidasPorUF, {.Ordem = "SIGLAESTADO"}}},
    {"Quadro VI PI", {"cdsQVIPI", "Débitos do Imposto", 11, 12, kLista, {.Ordem = "INDICE"}}},
    {"Quadro VI PII", {"cdsQVIPII", "Créditos do Imposto", 11, 12, kLista, {.Ordem = "INDICE"}}},
    {"Quadro VI PIII", {"cdsQVIPIII", "Apuração do Saldo", 11, 12, kLista, {.Ordem = "SEQ"}}},
    {"Quadro IX PI",
     {"cdsQIXPI",
      "Obrigações Fiscais Apuradas no Período de Referência (para Posterior Pagamento)",
      16,
      17,
      kObrigacoes,
      {.Ordem = "SEQ", .OmiteNegativos = true}}},
    {"Quadro IX PII", {"cdsQIXPII", "Obrigações Fiscais Pagas no Período de Referência", 18, 19, kPagamentos, {.Ordem = "SEQ"}}},
    {"Quadro X PI", {"cdsQXPI", "Balanço Estoque", 20, 21, kBalanco, {.Ordem = "SEQ", .OmiteZerados = true}}},
    {"Quadro X PII", {"cdsQXPII", " Balanço Patrimonial", 20, 21, kBalanco, {.Ordem = "SEQ", .OmiteZerados = true}}},
    {"Quadro X PIII", {"cdsQXPIII", "Informações Complementares", 11, 12, kLista, {.Ordem = "SEQ"}}},
    {"Quadro XI", {"cdsQXI", "Outras Despesas no Período", 11, 12, kLista, {.Ordem = "SEQ"}}},
    {"Quadro XII PI", {"cdsQXIIPI", "Relatório de Notas Fiscais", 23, 24, kNotas, {.Ordem = "SEQ"}}},
    {"Quadro XII PII", {"cdsQXIIPII", "Relatório de Notas Fiscais Canceladas", 25, 26, kNotasCanceladas, {.Ordem = "SEQ"}}},
    {"Quadro XIII PI", {"cdsQXIIIPI", "Fornecedores Inscritos no CACEAL", 33, 34, kInscritos, {.Ordem = "SEQ", .TitulosProprios = kInscrEstadual}}},
    {"Quadro XIII PII",
     {"cdsQXIIIPII", "Fornecedores Não Inscritos no CACEAL", 33, 34, kNaoInscritos, {.Ordem = "SEQ", .TitulosProprios = kInscrFederal}}},
};
// Title section 0 means that no column titles print. The columns are empty because ImprimirBombas
// composes its lines itself; it takes only the result, the order and the line section from here.
constexpr TQuadroICMS kBombas{
    "Quadro XIV PI",
    {"cdsQXIVPIBombas", "Informações Mensais dos Estoques de Combustíveis - Bombas, Bicos e Lacres da Bomba", 0, 35, {}, {.Ordem = "SERIE"}}};
// Kept apart from kQuadros because the pumps print between the two.
constexpr TQuadroICMS kQuadrosCombustivel[] = {
    {"Quadro XIV PII",
     {"cdsQXIVPII", "Informações Mensais dos Estoques de Combustíveis - Movimentação", 36, 37, kMovimentacao, {.Ordem = "SEQBOMBA;SERIE;NUMBICO"}}},
    {"Quadro XIV PIII",
     {"cdsQXIVPIII", "Informações Mensais dos Estoques de Combustíveis - Estoque Físico", 38, 39, kEstoqueFisico, {.Ordem = "TANQUE;TIPOCOMBUST"}}},
};

// Tells TDemonstrativo which provider, parameters and header to use, and prints an establishment
// quadro by quadro. Whatever prints goes through AbrirQuadro, which writes the heading and, for
// the first quadro of an establishment, also sees to the page and the header. The rows are then
// printed by Blocos from the constant tables above, except for the pumps.
class TRptDAC2008 : public TDemonstrativo {
 public:
  explicit TRptDAC2008(TnrwReport& report) : TDemonstrativo(report), Blocos(*this, {.Titulo = kTituloQuadro, .ValorTitulo = "RDescQuadro"}) {}
  std::string Versao() const override { return "[versao: 1.1.40.0]"; }

 private:
  std::string Provedor() const override { return "TkTaxDPGerarDACAL"; }
  // Only the value 1 leaves out lines with zero; any other number prints them.
  void LerParametros() override { Blocos.SetOmitirZerados(RepParamInteger("pOmitirValorZerado", 1) == 1); }
  void PrepararProvedor() override { FDM->SetParam("pDataInicial", RepParamDate("pDataInicial")); }
  // The header section is listed twice, and AbrirQuadro asks for the room of two. The two places
  // must change together.
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {kCabecalho, kCabecalho}, .CodigoEstab = IntToStr(FCodigoEstab)}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void ImprimirEstab() override;
  void ImprimirInformacoesIniciais();
  void ImprimirEntradas();
  void ImprimirQuadro(const TQuadroICMS& quadro, const TBlocos::TAjuste& ajustar = {});
  void AbrirQuadro(const TQuadroICMS& quadro);
  void ImprimirBombas();
  void ImprimirLinhaBomba(std::string_view primeiro, std::string_view segundo, std::string_view terceiro) const;

  TBlocos Blocos;
  bool FNovoEstab = false;  // nothing of it has printed yet
};

// Sets FNovoEstab before anything prints, so that the first quadro with content, whichever it is,
// opens the establishment. The calls follow the order of the return, and a quadro without rows is
// passed over by its own method.
void TRptDAC2008::ImprimirEstab() {
  FNovoEstab = true;
  ImprimirInformacoesIniciais();
  ImprimirEntradas();
  ImprimirQuadro(kSaidas);
  for (const TQuadroICMS& quadro : kQuadros) {
    // ImprimirInformacoesIniciais hides this label. It comes back with the first of these quadros
    // that has rows, before the titles of that quadro print; otherwise it would stay hidden for
    // the rest of the return.
    if (!Dados(quadro.Bloco.Dados).IsEmpty()) Relatorio().LabelByName("etD3Valor").SetVisible(true);
    ImprimirQuadro(quadro);
  }
  ImprimirBombas();
  for (const TQuadroICMS& quadro : kQuadrosCombustivel) ImprimirQuadro(quadro);
}

// A quadro whose rows are all left out shows no heading either.
void TRptDAC2008::ImprimirQuadro(const TQuadroICMS& quadro, const TBlocos::TAjuste& ajustar) {
  TnClientDataSet& linhas = Dados(quadro.Bloco.Dados);
  // Must come before AbrirQuadro, which already prints the heading and uses up FNovoEstab.
  // TemLinhas gets the block as well as the rows, since options such as OmiteZerados decide what
  // counts as a line.
  if (!Blocos.TemLinhas(linhas, quadro.Bloco)) return;
  AbrirQuadro(quadro);
  Blocos.ImprimirLinhas(linhas, quadro.Bloco, ajustar);
}

// The return runs on without a test for room. Only a further establishment begins where its header and first lines fit.
void TRptDAC2008::AbrirQuadro(const TQuadroICMS& quadro) {
  const TBloco& bloco = quadro.Bloco;
  // A count of 0 asks for no room when the quadro has no column titles, as with kBombas.
  const int com_titulos = bloco.SecaoTitulos > 0 ? 1 : 0;
  // Reads the flag and clears it in one step, so the later quadros of the establishment skip the
  // break and the header. An establishment without any content never gets here and so causes
  // neither.
  if (std::exchange(FNovoEstab, false)) {
    QuebrarSeNaoCouber({{kCabecalho, 2}, {kTituloQuadro}, {bloco.SecaoTitulos, com_titulos}, {bloco.SecaoLinha}});
    // Follows the break, so that the header lands on the page where the quadro begins.
    RepetirCabecalho();
  }
  RepParam("RNomeQuadro", quadro.Nome);
  RepParam("RDescQuadro", bloco.Titulo);
  RepPrintSection(kTituloQuadro);
  // Set before the title section prints, which shows them. For most quadros the list is empty and
  // nothing happens.
  for (const auto& [valor, titulo] : bloco.Opcoes.TitulosProprios) RepParam(valor, titulo);
  if (com_titulos) RepPrintSection(bloco.SecaoTitulos);
}

// The indicators among the initial data are answers.
void TRptDAC2008::ImprimirInformacoesIniciais() {
  // The same result that ImprimirQuadro steps through, so the function below reads the row being
  // printed from it.
  const TnClientDataSet& linhas = Dados(kInformacoesIniciais.Bloco.Dados);
  if (linhas.IsEmpty()) return;
  Relatorio().LabelByName("etD3Valor").SetVisible(false);
  ImprimirQuadro(kInformacoesIniciais, [&](auto& linha) {
    // Tells an indicator by its description alone. "0" becomes "Não" and anything else "Sim", even
    // an empty value. Rows without "Indicador" in the description keep their value.
    if (Pos("Indicador", linhas["Descr"].AsString()) > 0) linha.Valores.emplace_back("RValor", linhas["Valor"].AsString() == "0" ? "Não" : "Sim");
  });
}

// The total comes in a result of its own, and prints also without lines above it.
void TRptDAC2008::ImprimirEntradas() {
  TnClientDataSet &entradas = Dados(kEntradas.Bloco.Dados), &total = Dados("cdsQIIPIReg25");
  // ImprimirQuadro would return when there are no entries and lose the total with them, so its
  // steps are repeated here with a test of both results.
  if (entradas.IsEmpty() && total.IsEmpty()) return;
  AbrirQuadro(kEntradas);
  Blocos.ImprimirLinhas(entradas, kEntradas.Bloco);
  // Filled only after the lines, because they use the same report values and would overwrite the
  // total.
  PreencherValores(*this, total, kTotalCFOP);
  RepPrintSection(kTotalEntradas);
}

// The pumps, each with its nozzles and seals.
void TRptDAC2008::ImprimirBombas() {
  // Three results hold the pumps, their nozzles and their seals. Nothing links them but the serial
  // number, manufacturer and model that the nozzles and seals repeat.
  TnClientDataSet &bombas = Dados(kBombas.Bloco.Dados), &bicos = Dados("cdsQXIVPIBicos"), &lacres = Dados("cdsQXIVPILacres");
  if (bombas.IsEmpty()) return;
  AbrirQuadro(kBombas);
  // Blocos doesn't print these rows, so the order of kBombas is applied here by hand.
  bombas.SetIndexFieldNames(kBombas.Bloco.Opcoes.Ordem);
  bicos.SetIndexFieldNames("NUMBICO");
  lacres.SetIndexFieldNames("NUMLACRE");
  // Fetched once before the loop; they read the row on which `bombas` stands at the time.
  const TField serie = bombas["SERIE"], fabricante = bombas["FABRICANTE"], modelo = bombas["MODELO"];
  for (bombas.First(); !bombas.Eof(); bombas.Next()) {
    ImprimirLinhaBomba("Bomba: Número de Série: " + serie.AsString(), "Fabricante: " + fabricante.AsString(), "Modelo: " + modelo.AsString());
    // All three fields together identify a pump. With the serial number alone, two makes that
    // share a number would show each other's nozzles and seals.
    const std::string da_bomba = CondicaoFiltro(serie) + " and " + CondicaoFiltro(fabricante) + " and " + CondicaoFiltro(modelo);
    // Replaces the filter of the previous pump, and First then goes to the first nozzle of this
    // one. A pump without nozzles goes straight on to its seals.
    bicos.SetFilter(da_bomba);
    for (bicos.First(); !bicos.Eof(); bicos.Next())
      ImprimirLinhaBomba("     Num Bico: " + bicos["NUMBICO"].AsString(),
                         "Combustível: " + bicos["TIPOCOMBUST"].AsString() + " - " + bicos["DESCRCOMBUST"].AsString(),
                         "Tanque: " + bicos["NUMTANQUE"].AsString());
    lacres.SetFilter(da_bomba);
    for (lacres.First(); !lacres.Eof(); lacres.Next()) ImprimirLinhaBomba("     Lacre Sefaz: " + lacres["NUMLACRE"].AsString(), "", "");
  }
}

// Prints a line of three texts through the one section that pumps, nozzles and seals share. All
// three values are set each time, so a seal passes empty texts to keep the fuel and tank of the
// nozzle before it from showing again.
void TRptDAC2008::ImprimirLinhaBomba(std::string_view primeiro, std::string_view segundo, std::string_view terceiro) const {
  RepParam("RDescrBBL1", primeiro);
  RepParam("RDescrBBL2", segundo);
  RepParam("RDescrBBL3", terceiro);
  RepPrintSection(kBombas.Bloco.SecaoLinha);
}

ReportClass<TRptDAC2008> FClassDll;

}  // namespace RptDAC2008
