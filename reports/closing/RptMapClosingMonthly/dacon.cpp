// PIS and COFINS of a company with actual profit, from the fichas of the DACON.
#include "platform/taxrules/periodcolumns.h"
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/fichas.h"

namespace RptMapClosingMonthly {

namespace {

// --- Kinds of fichas ---

constexpr TColunaFicha kProdutosPorAliquota[] = {{"C1", "Discriminação", "Descricao", "R1", TForma::Texto},
                                                 {"C3", "Aliquota Pis", "AliqPIS", "R4"},
                                                 {"C4", "Aliquotas Cofins", "AliqCOFINS", "R5"}};

// The unit of measure takes C4 and R5, which moves both rates one column to the left of where
// kProdutosPorAliquota has them. It is text and must not be formatted as a value.
constexpr TColunaFicha kProdutosPorUnidade[] = {{"C1", "Discriminação", "Descricao", "R1", TForma::Texto},
                                                {"C2", "Aliquota Pis", "AliqPIS", "R3"},
                                                {"C3", "Aliquotas Cofins", "AliqCOFINS", "R4"},
                                                {"C4", "Unidade de Medida", "UnidadeMedida", "R5", TForma::Texto}};

constexpr TColunaFicha kApuracaoCreditos[] = {{"C1", "Discriminação", "DISCRIMINACAO", "R1", TForma::Texto},
                                              {"C2", "Tributada", ".Tributada", "R3"},
                                              {"C3", "Não-Tributada", ".NaoTributada", "R4"},
                                              {"C4", "Exportação", ".Exportacao", "R5"},
                                              {"C5", "Seq", "SEQUENCIA", "R2", TForma::Texto}};

// The fichas with this set of title labels, from RSubTitulo to etqOutras, are the ones that carry
// 30 in kFichas; those titled by C1 to C5 do not. A ficha that changes from one set to the other
// needs both changed together. Entries with an empty title and no field only blank a label that
// the ficha does not use.
constexpr TColunaFicha kCalculoCumulativo[] = {{"RSubTitulo", "Discriminação", "DISCRIMINACAO", "R1", TForma::Texto},
                                               {"Etiqueta110", ""},
                                               {"etqBase", ""},
                                               {"etqValor", "Receita", ".Receita", "R4"},
                                               {"etqIsentas", "Base Calc.", ".Base", "R5"},
                                               {"etqOutras", "Vlr Apurado", ".Valor", "R6"}};

// Only the last column has a value, so the four labels between it and the text are blanked.
constexpr TColunaFicha kResumoCumulativo[] = {{"RSubTitulo", "Discriminação", "DISCRIMINACAO", "R1", TForma::Texto},
                                              {"Etiqueta110", ""},
                                              {"etqBase", ""},
                                              {"etqValor", ""},
                                              {"etqIsentas", ""},
                                              {"etqOutras", "Vlr Apurado", ".", "R6", TForma::Valor}};

constexpr TColunaFicha kCalculo[] = {{"C1", "Discriminação", "DISCRIMINACAO", "R1", TForma::Texto},
                                     {"C2", "Receita", ".Receita", "R3"},
                                     {"C3", "Base de Cálculo", ".Base", "R4"},
                                     {"C4", "Contribuição", ".Contribuicao", "R5"},
                                     {"C5", "Seq", "SEQUENCIA", "R2", TForma::Texto}};

constexpr TColunaFicha kCalculoPorAliquota[] = {{"RSubTitulo", "Discriminação", "DISCRIMINACAO", "R1", TForma::Texto},
                                                {"Etiqueta110", ""},
                                                {"etqBase", "Receita", ".Receita", "R3"},
                                                {"etqValor", "Base Calc.", ".BaseQuant", "R4"},
                                                {"etqIsentas", "Alíquota", ".Aliq", "R5"},
                                                {"etqOutras", "Vlr Apurado", ".Valor", "R6"}};

// Same places and fields as kCalculoPorAliquota. Only the title over .BaseQuant differs, since
// that field holds a quantity here and a calculation base there.
constexpr TColunaFicha kCalculoPorUnidade[] = {{"RSubTitulo", "Discriminação", "DISCRIMINACAO", "R1", TForma::Texto},
                                               {"Etiqueta110", ""},
                                               {"etqBase", "Receita", ".Receita", "R3"},
                                               {"etqValor", "Quantidade", ".BaseQuant", "R4"},
                                               {"etqIsentas", "Alíquota", ".Aliq", "R5"},
                                               {"etqOutras", "Vlr Apurado", ".Valor", "R6"}};

// Titles alone, without fields: the rows of this ficha are printed by ImprimirCreditosDescontados,
// two lines for each, which a list of columns cannot express.
constexpr TColunaFicha kCreditosDescontados[] = {{"C1", "Origem/Tipo de Crédito"}, {"C4", "Crédito"}};

// The fields are missing here too, because ImprimirUtilizacaoCreditos has to look at a whole group
// of rows before it prints the first.
constexpr TColunaFicha kUtilizacaoCreditos[] = {{"C1", "Discriminação"}, {"C4", "Valor"}};

// Replaces kResumoMisto when the company is under the non-cumulative regime alone. The single
// value then stands under C4 in R5, the place that the cumulative value has in the mixed summary.
constexpr TColunaFicha kResumoNaoCumulativo[] = {{"C1", "Discriminação", "DISCRIMINACAO", "R1", TForma::Texto},
                                                 {"C4", "Não-Cumulativo", ".NaoCumulativo", "R5"},
                                                 {"C5", "Seq", "SEQUENCIA", "R2", TForma::Texto}};

constexpr TColunaFicha kResumoMisto[] = {{"C1", "Discriminação", "DISCRIMINACAO", "R1", TForma::Texto},
                                         {"C3", "Não-Cumulativo", ".NaoCumulativo", "R4"},
                                         {"C4", "Cumulativo", ".Cumulativo", "R5"},
                                         {"C5", "Seq", "SEQUENCIA", "R2", TForma::Texto}};

constexpr TColunaFicha kCreditosDisponiveis[] = {{"C1", "Tipo", "TIPO", "R1", TForma::Texto},
                                                 {"C3", "Data de Crédito", "DATACREDITO", "R4", TForma::Texto},
                                                 {"C4", "Valor do Crédito", "VALORCREDITO", "R5"}};

constexpr TColunaFicha kProporcao[] = {{"C1", "Descrição", "DESCRICAO", "R1", TForma::Texto}, {"C4", "Proporção(%)", "VALOR", "R5"}};

// Each credit in two lines: its period, then where it comes from and its value.
void ImprimirCreditosDescontados(TMapa& mapa, TnClientDataSet& linhas) {
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    mapa.Impressora.ImprimirComSeguinte(kLinhaValor, {linhas["PERIODO"].AsString()});
    // The second line is indented under the period and joins origin and type, as in "A - B", with
    // the value beside it.
    mapa.Impressora.ImprimirValores(kLinhaValor, {kRecuo + linhas["ORIGEM"].AsString() + " - " + linhas["TIPOCRED"].AsString(),
                                                  TextoDaColuna(linhas["VALORCRED"], TForma::ValorOuVazio)});
  }
}

// The rows come in groups of twelve lines and a last row that closes the group. Those without a value in the
// month are left out.
void ImprimirUtilizacaoCreditos(TMapa& mapa, TnClientDataSet& linhas) {
  constexpr std::size_t kLinhasDoGrupo = 12;
  constexpr int kRecuada = 2;
  // The provider has a column for each month, and the name of the one to print is worked out from
  // the first day. The field is taken once and follows the reader from row to row.
  const TField valor = linhas[NomeColunaMes(mapa.FDataInicial)];
  bool primeiro = true;
  // The step of this loop passes over the row that closes a group: of 26 rows, the inner loop
  // takes 1 to 12 and 14 to 25, and this step drops 13 and 26. Changing the group size without the
  // provider's layout would shift every later group.
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    // The lines are held back until the group is complete, because only then is it known whether
    // any has a value, and because a title is recognised by the line after it.
    std::vector<TStrings> grupo;
    std::vector<bool> recuadas;
    bool tem_valor = false;
    for (; !linhas.Eof() && grupo.size() < kLinhasDoGrupo; linhas.Next()) {
      recuadas.push_back(linhas["TIPO"].AsInteger() == kRecuada);
      grupo.push_back({(recuadas.back() ? kRecuo : "") + linhas["DISCRIMINACAO"].AsString(), TextoDaColuna(valor, TForma::ValorOuVazio)});
      // Null is what counts as no value. A zero in the month is a value and makes the whole group
      // print, including its lines without one.
      tem_valor = tem_valor || !valor.IsNull();
    }
    if (!tem_valor) continue;
    // The blank line goes between printed groups only. The flag is cleared after printing, so
    // groups left out at the start don't cause a blank line at the top.
    if (!primeiro) mapa.Impressora.ImprimirLinhaEmBranco();
    for (std::size_t i = 0; i < grupo.size(); ++i) {
      // A line is a title when it is not indented and the next one is. With TIPO 1, 2, 2, 1, 1
      // only the first line qualifies; the last line of a group has no next one, hence the test of
      // the size.
      const bool titulo = i + 1 < grupo.size() && !recuadas[i] && recuadas[i + 1];
      mapa.Impressora.ImprimirValores(kLinhaValor, grupo[i], titulo);
    }
    primeiro = false;
  }
}

// --- The fichas in their order ---

struct TFichaDACON {
  // One name serves both taxes, since the provider is run for each of them: cdsFicha13 holds Ficha
  // 13 in the run for PIS and Ficha 23 in the run for COFINS.
  const char* Dados;
  const char* TituloPIS;  // null where a tax doesn't have the ficha
  const char* TituloCOFINS;
  bool ComSubtitulo;  // it belongs to the part of its tax, which begins with the first one of this kind
  TFicha Ficha;
  // The columns for companies under the non-cumulative regime alone, where they differ.
  std::span<const TColunaFicha> SoNaoCumulativo = {};
};

// The order of this table is the order of printing. The titles decide which tax prints an entry:
// 04A and 05A list products with the rates of both taxes, and having a title for PIS only, they
// print once.
constexpr TFichaDACON kFichas[] = {
    {"cdsFicha04A", "Ficha 04A - Cadastro de Produtos Sujeitos a Alíquotas Diferenciadas", nullptr, false, {kProdutosPorAliquota}},
    {"cdsFicha05A", "Ficha 05A - Cadastro de Produtos Sujeitos a Alíquotas por Unidade de Medida", nullptr, false, {kProdutosPorUnidade}},
    {"cdsFicha06A",
     "Ficha 06A - Apuração dos Créditos de PIS/PASEP - Aquisições no Mercado Interno - Regime Não-Cumulativo",
     "Ficha 16A - Apuração dos Créditos da Cofins - Aquisições no Mercado Interno - Regime Não-Cumulativo",
     true,
     {kApuracaoCreditos}},
    {"cdsFicha06B",
     "Ficha 06B - Apuração dos Créditos de PIS/PASEP - Importação - Regime Não-Cumulativo",
     "Ficha 16B - Apuração dos Créditos da Cofins - Importação - Regime Não-Cumulativo",
     true,
     {kApuracaoCreditos}},
    {"cdsFicha08A", "Ficha 08A - Cálculo da Contribuição para o PIS/PASEP - Regime Cumulativo", nullptr, false, {kCalculoCumulativo, 30}},
    {"cdsFicha15A", "Ficha 15A - Resumo - Contribuição para o PIS/PASEP - Regime Cumulativo", nullptr, false, {kResumoCumulativo, 30}},
    {"cdsFicha18A", nullptr, "Ficha 18A - Cálculo da Cofins - Regime Cumulativo", false, {kCalculoCumulativo, 30}},
    {"cdsFicha25A", nullptr, "Ficha 25A - Resumo - Cofins - Regime Cumulativo", false, {kResumoCumulativo, 30}},
    {"cdsFicha07B",
     "Ficha 07B - Cálculo da Contribuição para o PIS/PASEP - Regimes Não-Cumulativo e Cumulativo",
     "Ficha 17B - Cálculo da Cofins - Regimes Não-Cumulativo e Cumulativo",
     true,
     {kCalculo}},
    {"cdsFicha09A",
     "Ficha 09A - Cálculo da Contribuição para o PIS/Pasep Alíquotas Diferenciadas",
     "Ficha 19A - Cálculo da Contribuição para o COFINS Alíquotas Diferenciadas",
     false,
     {kCalculoPorAliquota, 30}},
    {"cdsFicha10A",
     "Ficha 10A - Cálculo da Contribuição para o PIS/Pasep Aliq. por Unidade de Medida de Produto",
     "Ficha 20A - Cálculo da Contribuição para o COFINS AlÍq. por Unidade de Medida de Produto",
     false,
     {kCalculoPorUnidade, 30}},
    {"cdsFicha13",
     "Ficha 13 - Créditos Descontados no Mês - PIS/PASEP - Regime Não-Cumulativo",
     "Ficha 23 - Créditos Descontados no Mês - Cofins - Regime Não-Cumulativo",
     true,
     {.Colunas = kCreditosDescontados, .ImprimirLinhas = ImprimirCreditosDescontados}},
    {"cdsFicha14",
     "Ficha 14 - Controle de Utilização dos Créditos no Mês - PIS/PASEP - Regime Não-Cumulativo",
     "Ficha 24 - Controle de Utilização dos Créditos no Mês - Cofins - Regime Não-Cumulativo",
     true,
     {.Colunas = kUtilizacaoCreditos, .ImprimirLinhas = ImprimirUtilizacaoCreditos}},
    {"cdsFicha15B",
     "Ficha 15B - Resumo - Contribuição para o PIS/PASEP - Regimes Não-Cumulativo e Cumulativo",
     "Ficha 25B - Resumo - Cofins - Regimes Não-Cumulativo e Cumulativo",
     true,
     {kResumoMisto},
     kResumoNaoCumulativo},
    {"cdsCreditosDisponiveis", "Créditos Disponíveis", "Créditos Disponíveis", true, {.Colunas = kCreditosDisponiveis, .Recuo = "VALORCREDITO"}},
    {"cdsProporcao",
     "Proporção dos Créditos",
     "Proporção dos Créditos",
     true,
     {.Colunas = kProporcao, .Recuo = "VALOR", .LinhasSemTexto = true, .Medida = 12}},
};

// Prints one of the two taxes: runs the provider for it, then goes through kFichas and prints
// those that have a title for this tax and rows in the month.
void ImprimirContribuicao(TMapa& mapa, bool so_nao_cumulativo, bool pis, TnClientDataSet& retencao) {
  TnDMPowerParam& provedor = mapa.ExecutarDaEmpresa("TkTaxDPGerarLRDACON", {{"pTipoImposto", pis ? 1 : 2}});
  // The copy outlives this call, for ImprimirRetencoesEFD reads it when it prints the retentions
  // of both taxes. Without the user's choice of detail the data set is left untouched.
  if (mapa.FDetalhaRetencao) retencao = CloneCDS(provedor.FindComponent("cdsRetidosNaFonte"));
  bool com_subtitulo = false;
  // Starts without a title, so that the first fichas of COFINS don't stand under the title that
  // PIS ended with.
  mapa.Impressora.IniciarParte("");
  for (const TFichaDACON& ficha : kFichas) {
    const char* titulo = pis ? ficha.TituloPIS : ficha.TituloCOFINS;
    if (!titulo) continue;
    TnClientDataSet& linhas = provedor.FindComponent(ficha.Dados);
    if (linhas.IsEmpty()) continue;
    // This comes after the test for rows, so the title appears only with a ficha that prints: if
    // 06A is empty, 06B brings it. Once begun, the part stays open, and later fichas without the
    // flag, such as 08A, print inside it.
    if (ficha.ComSubtitulo && !com_subtitulo) mapa.Impressora.IniciarParte(pis ? "LUCRO REAL - PIS" : "LUCRO REAL  - COFINS");
    com_subtitulo = com_subtitulo || ficha.ComSubtitulo;
    // A copy, because the table is constant and the columns may be exchanged for this company.
    // Everything else about the ficha stays as the table has it.
    TFicha da_empresa = ficha.Ficha;
    if (so_nao_cumulativo && !ficha.SoNaoCumulativo.empty()) da_empresa.Colunas = ficha.SoNaoCumulativo;
    ImprimirFicha(mapa, linhas, titulo, da_empresa);
  }
}

}  // namespace

void ImprimirDACON(TMapa& mapa) {
  // These taxes are assessed per company, so the other establishments print nothing here.
  if (mapa.FResumoApuracao != tResumoDACON || !mapa.FEmpresaMatriz) return;
  // Apura also asks for a closed assessment, so an option for actual profit alone is not enough to
  // print.
  const auto opcao = mapa.Apura(kLucroReal);
  if (!opcao) return;
  // The comparison is exact, with accent and hyphen. A regime worded in any other way gets the
  // columns of the mixed summary.
  const bool so_nao_cumulativo = opcao->RegimeApuracao == "Não-Cumulativo";
  mapa.Impressora.IniciarBloco("");
  // Both taxes share one block, PIS first, and each fills its own data set of retentions.
  ImprimirContribuicao(mapa, so_nao_cumulativo, true, mapa.FCdsRetencaoPIS);
  ImprimirContribuicao(mapa, so_nao_cumulativo, false, mapa.FCdsRetencaoCOFINS);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
