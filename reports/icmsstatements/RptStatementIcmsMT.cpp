// Monthly ICMS statement of Mato Grosso.
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsMT {

// Prints the monthly statement block by block, in the order set by ImprimirBlocos. Most blocks are
// plain table entries, each with a data set, a title, a section for column titles, a section for
// lines and the columns, and go unchanged to Blocos.Imprimir. Three kinds need more: the initial
// data keep their titles even when empty, the assessment lists turn some rows into headings, and
// the taxes to be paid get a code joined from two fields. The blocks share sections and
// parameters, so a change to the columns of one has to be checked against the others that use the
// same section numbers.
constexpr TColuna kColunasTexto[] = {{"Descricao", "pDescricao", TForma::Texto}, {"Valor", "pValor", TForma::Texto}};
constexpr TColuna kColunasLinha[] = {{"Descricao", "pDescricao", TForma::Texto}, {"Valor", "pValor"}};
// The stock amounts are taken as text, so they are shown as the provider delivers them.
constexpr TColuna kColunasEstoque[] = {{"Descricao", "pDescricao", TForma::Texto},
                                       {"TributacaoNormal", "pValor1", TForma::Texto},
                                       {"IsentaNaoTributada", "pValor2", TForma::Texto},
                                       {"Outras", "pValor3", TForma::Texto}};
constexpr TColuna kColunasCFOP[] = {{"CodigoCFOP", "pCFOP", TForma::Texto},
                                    {"ValorContabil", "pValorContabil"},
                                    {"BaseCalculo", "pBaseCalculo"},
                                    {"ValorImposto", "pValorImposto"},
                                    {"Isentas", "pIsentas"},
                                    {"Outras", "pOutras"},
                                    {"IPI", "pIPI"},
                                    {"Retido", "pRetido"}};
constexpr TColuna kColunasMunicipio[] = {{"Descricao", "pDescricao", TForma::Texto}, {"Municipio", "pMunicipio", TForma::Texto}, {"Valor", "pValor"}};
// The amounts start at pValor2, because the section is shared with the exits, whose first amount
// has no counterpart here. The titles for entries blank both pDescrValor1 and pValor1 to keep that
// place empty.
constexpr TColuna kColunasEntradaUF[] = {
    {"SiglaEstado", "pUF", TForma::Texto}, {"ValorContabil", "pValor2"},  {"BaseCalculo", "pValor3"},   {"Outras", "pValor4"},
    {"DemaisValores", "pValor5"},          {"PetroleEnergia", "pValor6"}, {"OutrosProdutos", "pValor7"}};
// Uses all seven amounts of the shared section; the first four are book value and tax base, each
// for contributors and then for non-contributors.
constexpr TColuna kColunasSaidaUF[] = {
    {"SiglaEstado", "pUF", TForma::Texto}, {"ValorContabil", "pValor1"}, {"ValorContabilNaoContr", "pValor2"}, {"BaseCalculo", "pValor3"},
    {"BaseCalculoNaoContr", "pValor4"},    {"Outras", "pValor5"},        {"DemaisValores", "pValor6"},         {"ICMSST", "pValor7"}};
constexpr TColuna kColunasMeio[] = {{"Descricao", "pDescricao", TForma::Texto},
                                    {"CodigoMeio", "pCodigo", TForma::Texto},
                                    {"Quantidade", "pQuantidade", TForma::Texto},
                                    {"ValorTotalCusto", "pValorTotal", TForma::Texto},
                                    {"InformacaoAdicional", "pInfAdicional", TForma::Texto}};
// The description goes to pValor1 in this section, so the amounts begin at pValor2.
constexpr TColuna kColunasCredito[] = {{"Descricao", "pValor1", TForma::Texto}, {"CredPeriodoAnt", "pValor2"},   {"CredAproPeriodo", "pValor3"},
                                       {"CredRecebTranf", "pValor4"},           {"CredUtilizadoPer", "pValor5"}, {"CredFiscalTransp", "pValor6"}};
constexpr TColuna kColunasRecolher[] = {
    {"Descricao", "pDescricao", TForma::Texto}, {"DataVencimento", "pVencimento", TForma::Data}, {"Valor", "pValor"}};

constexpr TTituloColuna kTitulosEstoque[] = {
    {"pDescrValor1", "Tributação Normal"}, {"pDescrValor2", "Isentas e Não Trib."}, {"pDescrValor3", "Outras"}};
// Entries have no first amount.
constexpr TTituloColuna kTitulosEntradaUF[] = {{"pDescrValor1", ""},
                                               {"pDescrValor2", "Valor Contábil"},
                                               {"pDescrValor3", "Base de Cálculo"},
                                               {"pDescrValor4", "Outras"},
                                               {"pDescrValor5", "Demais Valores"},
                                               {"pDescrValor6", "Petróleo/Energia"},
                                               {"pDescrValor7", "Outros Produtos"},
                                               {"pValor1", ""}};
// The order has to follow kColunasSaidaUF: pDescrValor1 stands over pValor1, and so on up to 7.
constexpr TTituloColuna kTitulosSaidaUF[] = {{"pDescrValor1", "Valor Contr."},
                                             {"pDescrValor2", "Valor Não Contr."},
                                             {"pDescrValor3", "Base Contr."},
                                             {"pDescrValor4", "Base Não Contr."},
                                             {"pDescrValor5", "Outras"},
                                             {"pDescrValor6", "Demais Valores"},
                                             {"pDescrValor7", "ICMS Cobrado Substituição"}};

constexpr TBloco kDadosIniciais{"cdsDadosIniciais", "Dados Iniciais", 10, 11, kColunasTexto};
constexpr TBloco kMovimento[] = {{"cdsEstoque", "Estoque", 12, 13, kColunasEstoque, {.TitulosProprios = kTitulosEstoque}},
                                 {"cdsEntradaSaida", "Entradas e Saídas", 14, 15, kColunasCFOP}};
// Sections 19 and 20 are also used by kGiaST and by the list of exempt amounts.
constexpr TBloco kApuracao{"cdsApuracao", "Apuração / Recolhimento", 19, 20, kColunasLinha};
// The two annexes share one pair of sections, and so do the two lists by state. The lists by state
// differ in what their columns mean, so both bring titles of their own; otherwise one would show
// those of the other.
constexpr TBloco kAnexos[] = {{"cdsAnexoI", "Anexo I", 21, 22, kColunasMunicipio},
                              {"cdsAnexoII", "Anexo II", 21, 22, kColunasMunicipio},
                              {"cdsGI_ICMS_Ent", "GI - ICMS - Entradas", 23, 24, kColunasEntradaUF, {.TitulosProprios = kTitulosEntradaUF}},
                              {"cdsGI_ICMS_SAI", "GI - ICMS - Saídas", 23, 24, kColunasSaidaUF, {.TitulosProprios = kTitulosSaidaUF}}};
constexpr TBloco kGiaST{"cdsGiaST", "Substituição Tributária - GIA - ST", 19, 20, kColunasLinha};
// The exempt amounts have the layout of the assessment but are printed directly, without its
// treatment of headings and omitted operations.
constexpr TBloco kInformacoes[] = {{"cdsIsencao", "Detalhamento do Valor das Isentas ou Não Tributadas", 19, 20, kColunasLinha},
                                   {"cdsMeioProducao", "Meios de Produção", 25, 26, kColunasMeio},
                                   {"cdsCredFiscais", "Controle de Créditos Fiscais", 29, 30, kColunasCredito}};
// pCodigo is missing from these columns because it is joined from two fields; ImprimirRecolher
// adds it row by row.
constexpr TBloco kRecolher{"cdsICMRecolher", "ICMS a Recolher", 27, 28, kColunasRecolher};

class TRptStatementIcmsMT : public TDemonstrativoICMS {
 public:
  explicit TRptStatementIcmsMT(TnrwReport& report)
      : TDemonstrativoICMS(
            report, {.Provedor = "TkTaxDPGerarICMSMT",
                     .Secoes = {.Titulo = 16, .ValorTitulo = "pTitulo", .Repeticao = TBlocos::TRepeticao::Nada, .AbaixoTitulo = 18, .Fecho = 17}}) {}
  std::string Versao() const override { return "[versao: 1.1.96.0]"; }

 private:
  void LerParametros() override;
  void ImprimirBlocos() override;
  void ImprimirDadosIniciais();
  void ImprimirApuracao(const TBloco& bloco);
  void ImprimirRecolher();
};

// This statement has no end date of its own to show.
void TRptStatementIcmsMT::LerParametros() {
  // The guard covers just the reading done by the base class, so that pDataFinal comes out of it
  // as it went in.
  const TScopedValores intocada(*this, {"pDataFinal"});
  TDemonstrativoICMS::LerParametros();
}

void TRptStatementIcmsMT::ImprimirBlocos() {
  // The assessment, the GIA-ST and the taxes to be paid stand between the table-driven groups,
  // which is why the blocks are split over several tables and not held in one.
  ImprimirDadosIniciais();
  for (const TBloco& bloco : kMovimento) Blocos.Imprimir(Dados(bloco.Dados), bloco);
  ImprimirApuracao(kApuracao);
  for (const TBloco& bloco : kAnexos) Blocos.Imprimir(Dados(bloco.Dados), bloco);
  ImprimirApuracao(kGiaST);
  for (const TBloco& bloco : kInformacoes) Blocos.Imprimir(Dados(bloco.Dados), bloco);
  ImprimirRecolher();
}

// Its titles stand also where there are none.
void TRptStatementIcmsMT::ImprimirDadosIniciais() {
  // The three steps are called one by one, in place of Blocos.Imprimir, so that the title is
  // opened whether or not there are rows.
  Blocos.Abrir(kDadosIniciais);
  Blocos.ImprimirLinhas(Dados(kDadosIniciais.Dados), kDadosIniciais);
  Blocos.Fechar(kDadosIniciais);
  // With no rows, nothing has followed the titles and they are still waiting; this prints them
  // before the next block begins.
  Relatorio().ImprimirPendentes();
}

// A line without an operation code is a heading.
void TRptStatementIcmsMT::ImprimirApuracao(const TBloco& bloco) {
  TnClientDataSet& linhas = Dados(bloco.Dados);
  Blocos.Imprimir(linhas, bloco, [&](auto& linha) {
    // Section 0 takes the place of the line section for an operation that is to be left out.
    if (OmiteOperacao(linhas["CodigoOperacao"], linhas["Valor"])) linha.Secao = 0;
    // A heading is held for the line after it, so that it does not end a page alone. A row with
    // code 0 is held and shows no amount; a row with any other code is an ordinary line with its
    // value.
    linha.ComSeguinte = linhas["CodigoOperacao"].AsInteger() == 0;
    // Added after the value from the column, to put a blank in place of the amount of the heading.
    if (linha.ComSeguinte) linha.Valores.emplace_back("pValor", "");
  });
}

void TRptStatementIcmsMT::ImprimirRecolher() {
  TnClientDataSet& impostos = Dados(kRecolher.Dados);
  Blocos.Imprimir(impostos, kRecolher, [&](auto& linha) {
    // Reads the row being printed. Code 1234 with variation 5 becomes "1234 - 5".
    linha.Valores.emplace_back("pCodigo", impostos["CodigoImposto"].AsString() + " - " + impostos["VariacaoImposto"].AsString());
  });
}

ReportClass<TRptStatementIcmsMT> FClassDll;

}  // namespace RptStatementIcmsMT
