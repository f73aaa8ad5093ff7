// PIS and COFINS from the statement of EFD Contribuições.
#include "reports/closing/RptMapClosingMonthly/blocks.h"

namespace RptMapClosingMonthly {

namespace {

// --- Operations by CST ---

constexpr int kTitulosCST = 22, kLinhaCST = 23;
// The labels of the line; the first one shows its text.
const TStrings kEtiquetasCST = {"Etiqueta142", "Etiqueta93", "Etiqueta92", "Etiqueta91", "Etiqueta90", "Etiqueta138"};

// Both sums in ImprimirTotaisCST are built from this one list of fields and labels, so a CST's sum
// can be added to the total column by column.
constexpr TColuna kValoresCST[] = {{"Receita", "R4"}, {"BaseCalculo", "R5"}, {"ValorContrib", "R6"}};

// Bold is set at each call, on or off, because the labels are shared: a bold total would otherwise
// leave the CST lines of the next group bold too.
void ImprimirLinhaCST(TImpressora& imp, const std::string& texto, const TSomaColunas& valores, bool total) {
  for (const std::string& etiqueta : kEtiquetasCST) imp.Relatorio().LabelByName(etiqueta).SetBold(total);
  imp.ImprimirSomas(texto, kLinhaCST, valores);
}

// A line for each run of one CST, and their total.
void ImprimirTotaisCST(TImpressora& imp, TnClientDataSet& linhas, const std::string& titulo) {
  if (linhas.IsEmpty()) return;
  const TField cst = linhas["CodigoCST"];
  TSomaColunas total(kValoresCST);
  // There is no step here because the inner loop moves the reader; a second Next would drop the
  // first row of the following CST. Only neighbouring rows are added up, so a code that comes back
  // later gets another line.
  for (linhas.First(); !linhas.Eof();) {
    const std::string codigo = cst.AsString();
    TSomaColunas soma(kValoresCST);
    // Rows with 1, 1 and 6 give a line "01" with the sum of two rows, a line "06" with one, and a
    // total of all three.
    for (; !linhas.Eof() && cst.AsString() == codigo; linhas.Next()) soma.Somar(linhas);
    ImprimirLinhaCST(imp, PreencherEsquerda(codigo, 2, "0"), soma, false);
    total += soma;
  }
  ImprimirLinhaCST(imp, "TOTAL " + titulo, total, true);
}

// Both contributions show their titles as soon as one of them has operations.
void ImprimirOperacoesCSTEFD(TMapa& mapa, TnDMPowerParam& provedor) {
  constexpr const char* kContribuicoes[][2] = {{"PIS", "PIS/PASEP"}, {"COFINS", "COFINS"}};
  constexpr const char* kGrupos[][2] = {{"cdsTotalCSTSai", "RECEITAS/SAÍDAS"}, {"cdsTotalCSTEnt", "AQUIS/CUSTOS/ENTRADAS"}};
  bool vazio = true;
  // The names are joined from both tables: "cdsTotalCSTSai" and "PIS" make "cdsTotalCSTSaiPIS".
  // One row in any of the four data sets is enough to print.
  for (const auto& [contribuicao, nome] : kContribuicoes)
    for (const auto& [dados, titulo] : kGrupos) vazio = vazio && provedor.FindComponent(std::string(dados) + contribuicao).IsEmpty();
  if (vazio) return;

  TImpressora& imp = mapa.Impressora;
  // Etiqueta18 belongs to the titles, not to the line, but its alignment is changed below, so it
  // has to be among the labels handed to the scoped object before the first change.
  TStrings etiquetas = kEtiquetasCST;
  etiquetas.push_back("Etiqueta18");
  const TScopedValores do_layout(imp.Relatorio(), etiquetas);
  for (const char* etiqueta : {"Etiqueta18", "Etiqueta142"}) imp.Relatorio().LabelByName(etiqueta).SetAlignment(TAlignment::Centred);
  for (const auto& [contribuicao, nome] : kContribuicoes) {
    imp.IniciarBloco(std::string("OPERAÇÕES CST CONSOLIDADO - EFD - ") + nome, {kTitulosCST,
                                                                                {{"Etiqueta18", "CST"},
                                                                                 {"Etiqueta15", ""},
                                                                                 {"Etiqueta16", ""},
                                                                                 {"Etiqueta17", "Valor Total do Item"},
                                                                                 {"Etiqueta19", std::string("Base Cálculo ") + nome},
                                                                                 {"Etiqueta20", std::string("Valor ") + nome}}});
    imp.ImprimirTitulos(kLinhaCST);
    for (const auto& [dados, titulo] : kGrupos) ImprimirTotaisCST(imp, provedor.FindComponent(std::string(dados) + contribuicao), titulo);
    imp.FinalizarBloco();
  }
}

// --- Consolidation, proportions and credits: a text, and up to two values as the provider words them ---

constexpr int kTitulos = 42, kLinha = 43;

TTitulos TitulosEFD(const char* pis, const char* cofins) { return {kTitulos, {{"Etiqueta114", ""}, {"Etiqueta137", pis}, {"Etiqueta72", cofins}}}; }

// PIS goes to R4 and COFINS to R3, in step with the titles Etiqueta137 and Etiqueta72. The values
// pass as the provider's text, so an empty one stays empty.
void ImprimirLinhaEFD(TMapa& mapa, const TField& texto, const TField& pis, const TField& cofins) {
  mapa.Impressora.ImprimirColunas(kLinha, {{"R1", texto.AsString()}, {"R4", pis.AsString()}, {"R3", cofins.AsString()}});
}

struct TMapConsContrib {
  MAP_FIELDS(TIPOREG, DESCRICAO, VALORPIS, VALORCOFINS)
};

void ImprimirConsolidacaoEFD(TMapa& mapa, TnClientDataSet& linhas) {
  enum TTipoReg { Destaque = 1 };
  // A data set with fewer than two fields cannot have the columns read below, so this test comes
  // before the mapping.
  if (linhas.IsEmpty() || linhas.FieldCount() < 2) return;
  const TStrings etiquetas{"Etiqueta73", "Etiqueta152", "Etiqueta36"};
  TnrwReport& relatorio = mapa.Impressora.Relatorio();
  const TScopedValores do_layout(relatorio, etiquetas);
  const auto linha = MapearFields<TMapConsContrib>(linhas);
  mapa.Impressora.IniciarBloco("CONSOLIDAÇÃO DA CONTRIBUIÇÃO NO PERÍODO - EFD", TitulosEFD("PIS/PASEP R$", "COFINS R$"));
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    const bool sem_valores = linha.VALORPIS.AsString().empty() && linha.VALORCOFINS.AsString().empty();
    // A row with a description and no values is left out, while one with neither is kept and
    // prints as an empty line. A zero that the provider words as text counts as a value.
    if (sem_valores && !linha.DESCRICAO.AsString().empty()) continue;
    for (const std::string& etiqueta : etiquetas) relatorio.LabelByName(etiqueta).SetBold(linha.TIPOREG.AsInteger() == Destaque);
    ImprimirLinhaEFD(mapa, linha.DESCRICAO, linha.VALORPIS, linha.VALORCOFINS);
  }
  mapa.Impressora.FinalizarBloco();
}

void ImprimirProporcaoCreditoEFD(TMapa& mapa, TnClientDataSet& linhas) {
  constexpr TColuna kColunas[] = {{"DESCRICAO", "R1", TForma::Texto}, {"VALOR", "R3", TForma::Texto}};
  TTitulos titulos = TitulosEFD("", "");
  titulos.Legendas.emplace_back("Etiqueta74", "");
  mapa.Impressora.IniciarBloco("PROPORÇÕES DE CRÉDITO", titulos);
  mapa.Impressora.ImprimirTabela(kLinha, linhas, kColunas);
  mapa.Impressora.FinalizarBloco();
}

// A solid line closes each type of credit.
void ImprimirCreditoApuradoEFD(TMapa& mapa, TnClientDataSet& linhas) {
  if (linhas.IsEmpty() || linhas.FieldCount() < 2) return;
  const TField tipo = linhas["CodTipoCred"];
  mapa.Impressora.IniciarBloco("CRÉDITO APURADO PERÍODO - EFD", TitulosEFD("PIS/Pasep", "COFINS"));
  for (linhas.First(); !linhas.Eof();) {
    const int do_grupo = tipo.AsInteger();
    for (; !linhas.Eof() && tipo.AsInteger() == do_grupo; linhas.Next())
      ImprimirLinhaEFD(mapa, linhas["Descricao"], linhas["ValorPis"], linhas["ValorCofins"]);
    // The block starts once but is finished after each run of one type: rows of types 1, 1 and 2
    // get two closing lines.
    mapa.Impressora.FinalizarBloco();
  }
}

// The company assesses presumed or actual profit in the month, or takes part in EFD Contribuições.
bool ApuraContribuicoesEFD(const TMapa& mapa) {
  TnOpcaoFiscal presumido("ControleLucroPresumido"), real("ControleLucroReal");
  for (TnOpcaoFiscal* leitor : {&presumido, &real}) mapa.SetFaixa(*leitor, mapa.FDataInicial, mapa.FDataFinal);
  if (presumido.AsBoolean("ApuraLucroPresumido")) return true;
  // The same for the date of the option for actual profit.
  presumido.SetChave("Data", IrParaOpcao(real, mapa.FDataFinal));
  // IrParaOpcao has moved the reader of actual profit by now, so it answers for the option in
  // force on the last day, while the other reader is asked again, for the date of that option.
  if (presumido.AsBoolean("ApuraLucroPresumido") || real.AsBoolean("ApuraLucroReal")) return true;
  return TnOpcaoFiscal("ControleOpcaoEFD", mapa.FCodigoEmpresa, mapa.FCodigoEstab, mapa.FDataFinal).AsBoolean("GetEhOptanteEFD");
}

}  // namespace

void ImprimirEFDContribuicoes(TMapa& mapa) {
  if (mapa.FResumoApuracao != tResumoEFD || !ApuraContribuicoesEFD(mapa)) return;
  // The result is kept for the company under these parameters: establishments with the same
  // CodigoEstabSCP share one run for the month, and the blocks below all read from it.
  TnDMPowerParam& provedor = mapa.DaEmpresa.Executar("TkTaxDPGerarEFDContribuicoes", {{"pCompetenciaIni", mapa.FDataInicial},
                                                                                      {"pCodigoEmpresa", mapa.FCodigoEmpresa},
                                                                                      {"pCodigoEstabSCP", mapa.CodigoEstabSCP(mapa.FCodigoEstab)},
                                                                                      {"pDetalhar", mapa.FImprimirDetalhamento}});
  if (mapa.FImprimirOperCSTConsEFD) ImprimirOperacoesCSTEFD(mapa, provedor);
  ImprimirConsolidacaoEFD(mapa, provedor.FindComponent("cdsConsContrib"));
  ImprimirProporcaoCreditoEFD(mapa, provedor.FindComponent("cdsProporcao"));
  // Opcao is asked rather than Apura, so an option for presumed profit keeps the credits out even
  // while its assessment is not closed.
  if (mapa.FImprimirCredApurPerEFD && !mapa.Opcao(kLucroPresumido)) ImprimirCreditoApuradoEFD(mapa, provedor.FindComponent("cdsCredApuRel"));
}

}  // namespace RptMapClosingMonthly
