// Monthly ICMS statement of Rio de Janeiro. Its lists come in groups, each under a heading of its own.
#include <utility>

#include "reports/icmsstatements/blocks.h"
#include "reports/shared/statement.h"

namespace RptStatementIcmsRJ {

// Prints the statement from constant tables: kGrupos holds groups, a group holds lists, and a list
// names its dataset, title, sections and columns. ImprimirEstab() walks them in order and ends
// with the tax to be paid, which stands outside the groups because its pages repeat other titles.
// For a list with rows, Abrir() prints the headings and sets those for further pages;
// ImprimirLinhas() then prints the rows and any total and ends the titles. Abrir() relies on that
// end, since a page that breaks before the next list must not carry the old headings.
constexpr int kGrupo = 9, kTitulo = 10, kAbaixoGrupo = 15;

// These tables tie a dataset field to a print parameter. The parameter names are reused from list
// to list, so what pValor5 means depends on the section that prints it.
constexpr TColuna kColunasCFOP[] = {{"CodigoCFOP", "pValor1", TForma::CFOP},
                                    {"ValorContabil", "pValor2"},
                                    {"BaseCalculo", "pValor3"},
                                    {"ValorImposto", "pValor4"},
                                    {"Isentas", "pValor5"},
                                    {"Outras", "pValor6"}};
constexpr TColuna kColunasCFOPST[] = {{"CodigoCFOP", "pValor1", TForma::CFOP},
                                      {"ValorContabil", "pValor2"},
                                      {"BaseCalculo", "pValor3"},
                                      {"ValorImposto", "pValor4"},
                                      {"Isentas", "pValor5"},
                                      {"Outras", "pValor6"},
                                      {"BaseCalculoST", "pValor7"},
                                      {"Retido", "pValor8"}};
constexpr TColuna kColunasAjuste[] = {{"Descricao", "pValor1", TForma::Texto},
                                      {"Dado1", "pValor2", TForma::Texto},
                                      {"Dado2", "pValor3", TForma::Texto},
                                      {"Valor", "pValor4"},
                                      {"DescrComplementar", "pValor5", TForma::Texto}};
constexpr TColuna kColunasOutros[] = {{"Descricao", "pValor1", TForma::Texto},
                                      {"Dado1", "pValor2", TForma::Texto},
                                      {"Dado2", "pValor3", TForma::Texto},
                                      {"Dado3", "pValor4", TForma::Texto},
                                      {"Valor", "pValor5"},
                                      {"DescrComplementar", "pValor6", TForma::Texto}};
constexpr TColuna kColunasEntradaUF[] = {{"SiglaEstado", "pValor1", TForma::Texto},
                                         {"ValorContabil", "pValor2"},
                                         {"BaseCalculo", "pValor3"},
                                         {"ValorImposto", "pValor4"},
                                         {"Isentas", "pValor5"},
                                         {"Outras", "pValor6"},
                                         {"PetroleEnergia", "pValor7"},
                                         {"OutrosProdutos", "pValor8"}};
// The order is not that of the entries: the NaoContrib amounts stand before the plain ones, and
// Isentas moves from pValor5 to pValor6.
constexpr TColuna kColunasSaidaUF[] = {{"SiglaEstado", "pValor1", TForma::Texto},
                                       {"ValorContabilNaoContrib", "pValor2"},
                                       {"ValorContabil", "pValor3"},
                                       {"BaseCalculoNaoContrib", "pValor4"},
                                       {"BaseCalculo", "pValor5"},
                                       {"Isentas", "pValor6"},
                                       {"Outras", "pValor7"},
                                       {"ImpostoST", "pValor8"}};
// pValor7 is missing because the list's Par fills it with Serie and SubSerie.
constexpr TColuna kColunasZonaFranca[] = {{"CodigoCFOP", "pValor1", TForma::CFOP},
                                          {"NomeMunicipio", "pValor2", TForma::Texto},
                                          {"NrSuframaDestino", "pValor3", TForma::Texto},
                                          {"InscrFederal", "pValor4", TForma::Texto},
                                          {"DataEmissao", "pValor5", TForma::Texto},
                                          {"NumeroNF", "pValor6", TForma::Texto},
                                          {"ValorICMSAbatido", "pValor8"},
                                          {"Valor", "pValor9"}};
constexpr TColuna kColunasProprio[] = {{"Descricao", "pValor1", TForma::Texto}, {"Valor", "pValor2"}, {"DadoComplementar", "pValor3", TForma::Texto}};
constexpr TColuna kColunasEstab[] = {{"Descricao", "pValor1", TForma::Texto},
                                     {"NumeroNF", "pValor3", TForma::Texto},
                                     {"IscrFederalDest", "pValor4", TForma::Texto},
                                     {"Valor", "pValor5"},
                                     {"DadoComplementar", "pValor6", TForma::Texto}};
constexpr TColuna kColunasRecebidos[] = {{"Descricao", "pValor1", TForma::Texto},       {"NumeroNF", "pValor3", TForma::Texto},
                                         {"IscrFederalDest", "pValor4", TForma::Texto}, {"Valor", "pValor5"},
                                         {"Processo", "pValor6", TForma::Texto},        {"DadoComplementar", "pValor7", TForma::Texto}};
// Goes into the same sections as kColunasLinha, but shows Valor as text and not in the default
// form.
constexpr TColuna kColunasTexto[] = {{"Descricao", "pValor1", TForma::Texto}, {"Valor", "pValor2", TForma::Texto}};
constexpr TColuna kColunasLinha[] = {{"Descricao", "pValor1", TForma::Texto}, {"Valor", "pValor2"}};
// pValor1 is left free for the tax code and its variation, joined by the Par of kRecolher.
constexpr TColuna kColunasRecolher[] = {{"Descricao", "pValor2", TForma::Texto}, {"DataVencimento", "pValor3", TForma::Data}, {"Valor", "pValor4"}};

// Two columns that show as one value: "1/2".
struct TPar {
  const char* Valor = nullptr;  // null for none
  const char* Coluna = nullptr;
  const char* Segunda = nullptr;
};
struct TLista {
  TBloco Bloco;
  TPar Par = {};
  int Tipo = 0;  // of the rows that print, in TipoRegistro; 0 where all do
  bool ComTotal = false;
  const char* Continuacao = nullptr;  // its title on further pages, where that differs
};
struct TGrupo {
  const char* Titulo;
  std::span<const TLista> Listas;
};

// Only the first two lists have a total, and their columns suit ImprimirTotal(): pValor1 is a
// CFOP, whose place the word TOTAL can take.
constexpr TLista kInternas[] = {{.Bloco = {"cdsOperInternaEntrada", "Entradas", 11, 12, kColunasCFOP}, .ComTotal = true},
                                {.Bloco = {"cdsOperInternaSaida", "Saídas", 11, 12, kColunasCFOP}, .ComTotal = true},
                                {{"cdsOperInternaOutrosCreditos", "Outros Créditos", 13, 14, kColunasAjuste}},
                                {{"cdsOperInternaOutrosDebitos", "Outros Débitos", 13, 14, kColunasAjuste}},
                                {{"cdsOperInternaEstornoCreditos", "Estornos Créditos", 13, 14, kColunasAjuste}},
                                {{"cdsOperInternaEstornoDebitos", "Estornos Débitos", 13, 14, kColunasAjuste}},
                                {{"cdsOperInternaDeducoes", "Deduções", 13, 14, kColunasAjuste}},
                                {{"cdsOperInternaPrazosEspeciais", "Prazos Especiais", 13, 14, kColunasAjuste}}};
constexpr TLista kSubstituicao[] = {{{"cdsSTEntrada", "Entradas", 16, 17, kColunasCFOPST}},
                                    {{"cdsSTSaida", "Saídas", 16, 17, kColunasCFOPST}},
                                    {{"cdsSTOutrosCreditos", "Outros Créditos", 13, 14, kColunasAjuste}},
                                    {{"cdsSTOutrosDebitos", "Outros Débitos", 13, 14, kColunasAjuste}},
                                    {{"cdsSTEstornoCreditos", "Estorno Créditos", 13, 14, kColunasAjuste}},
                                    {.Bloco = {"cdsSTEstornoDebitos", "Estorno Débitos", 13, 14, kColunasAjuste}, .Continuacao = "Estorno Déditos"},
                                    {{"cdsSTDeducao", "Deduções", 13, 14, kColunasAjuste}},
                                    {{"cdsSTPrazosEspeciais", "Prazos Especiais", 13, 14, kColunasAjuste}}};
// An empty title still takes its row, since Abrir() prints kTitulo whatever the text.
constexpr TLista kOutros[] = {{{"cdsOutrosICMSDevidos", "", 18, 19, kColunasOutros}}};
constexpr TLista kInterestaduais[] = {{{"cdsOperInterEstaduaisEntrada", "Entradas", 20, 21, kColunasEntradaUF}},
                                      {{"cdsOperInterEstaduaisSaida", "Saída", 22, 23, kColunasSaidaUF}}};
// With Tipo 1, rows of another TipoRegistro are neither printed nor summed.
constexpr TLista kZonaFranca[] = {{{"cdsZonaFranca", "", 24, 25, kColunasZonaFranca}, {"pValor7", "Serie", "SubSerie"}, 1}};
constexpr TLista kSaldoCredor[] = {
    {{"cdsCompensacaoProprio", "Compensação do Próprio", 26, 27, kColunasProprio}},
    {{"cdsCompensacaoEstab", "Compensação Entre Estabelecimentos", 28, 29, kColunasEstab}, {"pValor2", "SerieNF", "SubSerieNF"}},
    {{"cdsCreditosRecebidos", "Créditos Recebidos", 30, 31, kColunasRecebidos}, {"pValor2", "SerieNF", "SubSerieNF"}},
    {{"cdsApuracaoSaldos", "Apuração dos Saldos", 32, 33, kColunasTexto}}};
constexpr TLista kResumo[] = {{{"cdsOperacoesProprias", "Operações Próprias", 32, 33, kColunasLinha}},
                              {{"cdsOperacoesST", "Substituição Tributária Interna", 32, 33, kColunasLinha}}};
constexpr TGrupo kGrupos[] = {{"OPERAÇÕES INTERNAS", kInternas},
                              {"SUBSTITUIÇÃO TRIBUTÁRIA INTERNAS", kSubstituicao},
                              {"OUTROS ICMS DEVIDOS", kOutros},
                              {"OPERAÇÕES INTERESTADUAIS", kInterestaduais},
                              {"ZONA FRANCA E ALC", kZonaFranca},
                              {"SALDO CREDOR EXPORTAÇÃO", kSaldoCredor},
                              {"RESUMO", kResumo}};
constexpr TLista kRecolher{{"cdsICMRecolher", "", 34, 35, kColunasRecolher}, {"pValor1", "CodigoImposto", "VariacaoImposto"}};

class TRptStatementIcmsRJ : public TDemonstrativo {
 public:
  using TDemonstrativo::TDemonstrativo;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  std::string Provedor() const override { return "TkTaxDPGerarICMSRJ"; }
  void LerParametros() override;
  void PrepararProvedor() override { FDM->SetParam("pDataInicial", RepParamDate("pDataInicial")); }
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}}; }
  void IniciarPagina() override { Blocos.Titulos.IniciarPagina(); }
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  void ImprimirEstab() override;

  void ImprimirGrupo(const TGrupo& grupo);
  void ImprimirRecolher();
  void Abrir(const char* grupo, const TLista& lista, bool primeira);
  void ImprimirLinhas(const TLista& lista);
  void ImprimirTotal(const TBloco& bloco, const TSomaColunas& somas);

  TBlocos Blocos{*this, {.Titulo = kTitulo, .ValorTitulo = "pTitulo"}};
};

void TRptStatementIcmsRJ::LerParametros() {
  // The end is derived from the start, so the two dates stay within one month: a start in February
  // of a leap year gives the 29th.
  RepParam("pDataFinal", DateToStr(EndOfTheMonth(RepParamDate("pDataInicial"))));
  // Leaves no titles to repeat from before, since IniciarPagina() hands each new page to
  // Blocos.Titulos.
  Blocos.Titulos.Encerrar();
}

void TRptStatementIcmsRJ::ImprimirEstab() {
  for (const TGrupo& grupo : kGrupos) ImprimirGrupo(grupo);
  ImprimirRecolher();
}

void TRptStatementIcmsRJ::ImprimirGrupo(const TGrupo& grupo) {
  bool primeira = true;
  for (const TLista& lista : grupo.Listas) {
    if (Dados(lista.Bloco.Dados).IsEmpty()) continue;
    // primeira turns false only here, after the empty lists were skipped, so the group's heading
    // goes to the first list with rows: without Entradas, Saídas gets it. A group whose lists are
    // all empty prints nothing.
    Abrir(grupo.Titulo, lista, std::exchange(primeira, false));
    ImprimirLinhas(lista);
    // An empty title row parts the list from what follows.
    ImprimirEmBranco(kTitulo, {"pTitulo"});
  }
}

// New pages repeat the column titles alone.
void TRptStatementIcmsRJ::ImprimirRecolher() {
  if (Dados(kRecolher.Bloco.Dados).IsEmpty()) return;
  Abrir("ICMS A RECOLHER", kRecolher, true);
  // Has to come after Abrir(), which has just set the full headings for new pages; this call
  // replaces them. In the other order the full headings would win.
  Blocos.Titulos.Repetir({{kRecolher.Bloco.SecaoTitulos}});
  ImprimirLinhas(kRecolher);
}

// The first list of a group stands under the group's heading, and so does one that begins a page. New pages repeat all of it.
void TRptStatementIcmsRJ::Abrir(const char* grupo, const TLista& lista, bool primeira) {
  const TBloco& bloco = lista.Bloco;
  // Room is asked for all that goes above the list plus two of its rows. For a first list that is
  // two rows of kTitulo, an empty one and the list's title, and one each of kGrupo and
  // kAbaixoGrupo; for a later list it is a single kTitulo.
  const int do_grupo = primeira ? 1 : 0;
  const bool nova_pagina =
      QuebrarSeNaoCouber({{kTitulo, 1 + do_grupo}, {kGrupo, do_grupo}, {kAbaixoGrupo, do_grupo}, {bloco.SecaoTitulos}, {bloco.SecaoLinha, 2}});
  // The sections share the parameter pTitulo, so each title carries its own text along with its
  // section.
  const auto com_titulo = [](int secao, const char* titulo) { return TTitulosRepetidos::TTitulo{secao, {{"pTitulo", titulo}}}; };
  const char* continuacao = lista.Continuacao ? lista.Continuacao : bloco.Titulo;
  // A break just now began a page without titles, as ImprimirLinhas() had ended those of the list
  // before, so a later list needs the group's heading printed here too.
  if (primeira || nova_pagina) Blocos.Titulos.Imprimir({com_titulo(kTitulo, ""), com_titulo(kGrupo, grupo), com_titulo(kAbaixoGrupo, grupo)});
  Blocos.Titulos.Imprimir({com_titulo(kTitulo, bloco.Titulo), {bloco.SecaoTitulos}});
  // Has to follow the printing: it replaces the titles just printed as the ones to repeat, with
  // the group's heading added and the continuation title in place of the first.
  Blocos.Titulos.Repetir({com_titulo(kTitulo, ""), com_titulo(kGrupo, grupo), com_titulo(kAbaixoGrupo, grupo), com_titulo(kTitulo, continuacao),
                          com_titulo(bloco.SecaoTitulos, continuacao)});
}

void TRptStatementIcmsRJ::ImprimirLinhas(const TLista& lista) {
  const TBloco& bloco = lista.Bloco;
  TnClientDataSet& linhas = Dados(bloco.Dados);
  RepParams({"pValor1", "pValor2", "pValor3", "pValor4", "pValor5", "pValor6", "pValor7", "pValor8", "pValor9"});
  TSomaColunas somas(bloco.Colunas);
  Blocos.ImprimirLinhas(linhas, bloco, [&](auto& linha) {
    // This test stands first, so that a row of another type leaves before it can enter the sums or
    // cause a page break.
    if (lista.Tipo != 0 && linhas["TipoRegistro"].AsInteger() != lista.Tipo) {
      linha.Secao = 0;
      return;
    }
    const auto& [valor, coluna, segunda] = lista.Par;
    // Series 1 with subseries 2 shows as "1/2"; with an empty subseries the slash stays, as "1/".
    if (valor) linha.Valores.emplace_back(valor, linhas[coluna].AsString() + "/" + linhas[segunda].AsString());
    somas.Somar(linhas);
    // A row goes on the page only where a second would fit as well. Where it does not, the titles
    // set by Abrir() head the new page.
    QuebrarSeNaoCouber({{bloco.SecaoLinha, 2}});
  });
  // Sums are kept for every list but shown only here. The titles end after the total, so that a
  // total pushed onto a new page still stands under them.
  if (lista.ComTotal) ImprimirTotal(bloco, somas);
  Blocos.Titulos.Encerrar();
}

void TRptStatementIcmsRJ::ImprimirTotal(const TBloco& bloco, const TSomaColunas& somas) {
  const TStrings etiquetas{"Etiqueta14", "Etiqueta15", "Etiqueta16", "Etiqueta17", "Etiqueta18", "Etiqueta19"};
  // The total prints in the section of the ordinary rows, so it shares their labels. The guard
  // takes them before they turn bold and lives until the row has printed, so that the bold does
  // not pass on to later lists.
  const TScopedValores em_negrito(*this, etiquetas);
  EtiquetasEmNegrito(etiquetas, true);
  // TOTAL stands where the rows have their CFOP. A page break below leaves these values alone,
  // since the repeated titles set pTitulo only.
  RepParam("pValor1", "TOTAL");
  MostrarValores(*this, somas.Valores());
  QuebrarSeNaoCouber({{bloco.SecaoLinha, 2}});
  RepPrintSection(bloco.SecaoLinha);
}

ReportClass<TRptStatementIcmsRJ> FClassDll;

}  // namespace RptStatementIcmsRJ
