// PIS/COFINS statement of a company of actual profit: for each closed period the fichas of the federal return, with
// the withholdings, credits and proportions behind them.
#include "reports/shared/companywalk.h"
#include "reports/shared/competences.h"
#include "reports/shared/retentions.h"

namespace RptStatementProfitActual {

// Ambos is only a choice of the user, kept in FImposto. FTipoImposto holds the tax in print, and
// with Ambos it takes PIS and COFINS in turn.
enum { Ambos = 0, PIS = 1, COFINS = 2 };
enum { NaoCumulativo = 1, NaoCumulativoECumulativo = 2 };  // regimes of assessment

constexpr int kDuasColunas = 9, kLinha = 10, kSubTitulo = 11, kTitulo = 13, kTitulosColunas = 14, kDiferimento = 15, kTitulosRetencoes = 16,
              kRetencao = 17;
constexpr int kMedida = 12;  // never printed: what the column titles of a ficha need to be worth starting
constexpr const char* kRecuo = "    ";

// --- The fichas as tables ---

enum class TTipo {
  Numerada,   // lines of the federal return
  PorOrigem,  // credits by origin and kind
  Uso,        // the use of each credit, in blocks of lines
  Retencoes,
  Recuada,  // lines with a value under headings without one
};

// How the lines of a ficha print. A column that begins with a point is one of the month's: ".Base" stands for
// "Mar2019.Base", the point alone for "Mar2019".
struct TGrade {
  TTipo Tipo;
  // The titles don't share their numbers with the values below them. In a numbered ficha C2, C3
  // and C4 stand for R3, R4 and R5, and C5 for the sequence in R2: kCreditos has "Tributada"
  // second and "Seq" last, while its columns put .Tributada in R3 and SEQUENCIA in R2.
  std::array<const char*, 5> Titulos;  // C1 to C5
  // In an indented grid the order matters: EhTitulo takes a line for a heading when the last of
  // these columns is null.
  std::span<const TColuna> Colunas;    // all but R1, which describes the line
  int Linha = kLinha;
  const char* Descricao = "DISCRIMINACAO";
  bool LinhasVazias = false;  // lines without a description print as well
};

constexpr TColuna Texto(const char* coluna, const char* valor) { return {coluna, valor, TForma::Texto}; }
constexpr TColuna Valor(const char* coluna, const char* valor) { return {coluna, valor, TForma::ValorOuVazio}; }

constexpr TColuna kSequencia = Texto("SEQUENCIA", "R2");
constexpr TColuna kColunasCreditos[] = {kSequencia, Valor(".Tributada", "R3"), Valor(".NaoTributada", "R4"), Valor(".Exportacao", "R5")};
constexpr TColuna kColunasCalculo[] = {kSequencia, Valor(".Receita", "R3"), Valor(".Base", "R4"), Valor(".Contribuicao", "R5")};
constexpr TColuna kColunasCumulativo[] = {Valor(".Receita", "R3"), Valor(".Base", "R4"), Valor(".Valor", "R5")};
constexpr TColuna kColunasResumo[] = {Valor(".", "R5")};
constexpr TColuna kColunasDiferidos[] = {Valor("CONTRIBUICAO", "R2"), Valor("CREDITO", "R3")};
constexpr TColuna kColunasDescontados[] = {Valor("VALORCRED", "R2")};
constexpr TColuna kColunasUso[] = {Valor(".", "R2")};
constexpr TColuna kColunasUmRegime[] = {kSequencia, Valor(".NaoCumulativo", "R5")};
constexpr TColuna kColunasDoisRegimes[] = {kSequencia, Valor(".NaoCumulativo", "R4"), Valor(".Cumulativo", "R5")};
constexpr TColuna kColunasOutroRegime[] = {kSequencia, Valor(".NaoCumulativo", "R4")};
// The value has to stay last, because its absence is what marks a heading. With the date at the
// end, the date would decide instead.
constexpr TColuna kColunasDisponiveis[] = {Texto("DATACREDITO", "R4"), Valor("VALORCREDITO", "R5")};
constexpr TColuna kColunasProporcao[] = {Valor("VALOR", "R5")};
constexpr TColuna kColunasProporcaoCST[] = {Valor("VALOR", "R2")};

// Two of these grids are known by name elsewhere. ImprimirImposto compares addresses with
// kRetencoes to leave out the withholdings, and ImprimirUso prints with kUso whatever grid the
// ficha points to, so a second grid of kind Uso would need a change there.
constexpr TGrade
    kCreditos = {TTipo::Numerada, {"Discriminação", "Tributada", "Não-Tributada", "Exportação", "Seq"}, kColunasCreditos},
    kCalculo = {TTipo::Numerada, {"Discriminação", "Receita", "Base de Cálculo", "Contribuição", "Seq"}, kColunasCalculo},
    kCumulativo = {TTipo::Numerada, {"Discriminação", "Receita", "Base de Cálculo", "Contribuição", ""}, kColunasCumulativo},
    kResumo = {TTipo::Numerada, {"", "", "", "Contribuição", ""}, kColunasResumo},
    kDiferidos = {TTipo::PorOrigem, {"Origem/Tipo de Crédito", "", "Contribuição", "Crédito", ""}, kColunasDiferidos, kDiferimento, "ORIGEM", true},
    kDescontados = {TTipo::PorOrigem, {"Origem/Tipo de Crédito", "", "", "Crédito", ""}, kColunasDescontados, kDuasColunas, "ORIGEM", true},
    kUso = {TTipo::Uso, {"Discriminação", "", "", "Valor", ""}, kColunasUso, kDuasColunas, "DISCRIMINACAO", true},
    kUmRegime = {TTipo::Numerada, {"Discriminação", "", "", "Não-Cumulativo", "Seq"}, kColunasUmRegime},
    kDoisRegimes = {TTipo::Numerada, {"Discriminação", "", "Não-Cumulativo", "Cumulativo", "Seq"}, kColunasDoisRegimes},
    kOutroRegime = {TTipo::Numerada, {"Discriminação", "", "Não-Cumulativo", "Cumulativo", "Seq"}, kColunasOutroRegime},
    kRetencoes = {TTipo::Retencoes, {}, kColunasRetencoes, kRetencao, "DataLctoFis", true},
    kDisponiveis = {TTipo::Recuada, {"Tipo", "", "Data de Crédito", "Valor do Crédito", ""}, kColunasDisponiveis, kLinha, "TIPO"},
    kProporcao = {TTipo::Recuada, {"", "", "", "Proporção(%)", ""}, kColunasProporcao, kLinha, "DESCRICAO", true},
    kProporcaoCST = {TTipo::Recuada, {"", "", "", "Proporção(%)", ""}, kColunasProporcaoCST, kDuasColunas, "DESCRICAO", true};

struct TFicha {
  const char* Dados;
  const TGrade* Grade;                   // null: as the company's regime has it
  const char *TituloPIS, *TituloCOFINS;  // null where the tax has no such ficha
  bool ComSubTitulo = false;             // names the tax where the page header doesn't
  bool ComPeriodo = false;               // each line stands under its period
};
// The fichas print in this order. One entry serves both taxes where the provider uses the same
// dataset for them: cdsFicha06A is Ficha 06A for PIS and Ficha 16A for COFINS. A null title drops
// the entry for that tax, as with cdsFicha08A, which only PIS prints.
constexpr TFicha kFichas[] = {
    {"cdsFicha06A", &kCreditos, "Ficha 06A - Apuração dos Créditos de PIS/PASEP - Aquisições no Mercado Interno - Regime Não-Cumulativo",
     "Ficha 16A - Apuração dos Créditos da Cofins - Aquisições no Mercado Interno - Regime Não-Cumulativo", true},
    {"cdsFicha06B", &kCreditos, "Ficha 06B - Apuração dos Créditos de PIS/PASEP - Importação - Regime Não-Cumulativo",
     "Ficha 16B - Apuração dos Créditos da Cofins - Importação - Regime Não-Cumulativo", true},
    {"cdsFicha07B", &kCalculo, "Ficha 07B - Cálculo da Contribuição para o PIS/PASEP - Regimes Não-Cumulativo e Cumulativo",
     "Ficha 17B - Cálculo da Cofins - Regimes Não-Cumulativo e Cumulativo"},
    {"cdsFicha08A", &kCumulativo, "Ficha 08A - Cálculo da Contribuição para o PIS/PASEP - Regime Cumulativo", nullptr},
    {"cdsFicha15A", &kResumo, "Ficha 15A - Resumo - Contribuição para o PIS/PASEP - Regime Cumulativo", nullptr},
    {"cdsFicha18A", &kCumulativo, nullptr, "Ficha 18A - Cálculo da Contribuição para o Cofins - Regime Cumulativo"},
    {"cdsFicha25A", &kResumo, nullptr, "Ficha 25A - Resumo - Contribuição para o Cofins - Regime Cumulativo"},
    {"cdsFicha11", &kDiferidos, "Ficha 11 - Controle do Diferimento - Valores Adicionados no Mês - PIS/PASEP",
     "Ficha 21 - Controle do Diferimento - Valores Adicionais no Mês - Cofins", false, true},
    {"cdsFicha12", &kDiferidos, "Ficha 12 - Controle do Diferimento - Valores Excluídos no Mês - PIS/PASEP",
     "Ficha 22 - Controle do Diferimento - Valores Excluídos no Mês - Cofins"},
    {"cdsFicha13", &kDescontados, "Ficha 13 - Créditos Descontados no Mês - PIS/PASEP - Regime Não-Cumulativo",
     "Ficha 23 - Créditos Descontados no Mês - Cofins - Regime Não-Cumulativo", false, true},
    {"cdsFicha14", &kUso, "Ficha 14 - Controle de Utilização dos Créditos no Mês - PIS/PASEP - Regime Não-Cumulativo",
     "Ficha 24 - Controle de Utilização dos Créditos no Mês - Cofins - Regime Não-Cumulativo"},
    {"cdsFicha15B", nullptr, "Ficha 15B - Resumo - Contribuição para o PIS/PASEP - Regimes Não-Cumulativo e Cumulativo",
     "Ficha 25B - Resumo - Cofins - Regimes Não-Cumulativo e Cumulativo"},
    {"cdsRetidosNaFonte", &kRetencoes, "Retenções EFD", "Retenções EFD"},
    {"cdsCreditosDisponiveis", &kDisponiveis, "Créditos Disponíveis", "Créditos Disponíveis"},
    {"cdsProporcao", &kProporcao, "Proporção dos Créditos", "Proporção dos Créditos"},
    {"cdsProporcaoCst53", &kProporcaoCST, "Proporção Tributada e Não Tributada - CST 53", "Proporção Tributada e Não Tributada - CST 53"},
    {"cdsProporcaoCst54", &kProporcaoCST, "Proporção Tributada e Exportação - CST 54", "Proporção Tributada e Exportação - CST 54"},
    {"cdsProporcaoCst55", &kProporcaoCST, "Proporção Não Tributada e Exportação - CST 55", "Proporção Não Tributada e Exportação - CST 55"},
};

// Labels that stand elsewhere while a numbered ficha prints.
struct TEtiqueta {
  const char* Nome;
  int NaNumerada, NasOutras;
};
constexpr TEtiqueta kEtiquetas[] = {{"Etiqueta7", 60, 30}, {"Etiqueta24", 60, 30}, {"Etiqueta12", 30, 438}, {"Etiqueta19", 30, 438}};

// --- The report ---

class TRptStatementProfitActual : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  void LerParametros() override;
  bool UmaVezPorEmpresa() const override { return true; }
  void IniciarPagina() override;
  void ImprimirEmpresa() override;
  void ImprimirPeriodo();
  int PegarRegime() const;
  void ImprimirImposto(int imposto);
  void ImprimirFicha(const TFicha& ficha, TnClientDataSet& linhas) const;
  const TGrade& GradeDoRegime() const;
  void ImprimirUso(const TFicha& ficha, TnClientDataSet& linhas) const;
  void ImprimirTitulos(const TFicha& ficha, const TGrade& grade) const;
  void ImprimirPeriodoDaLinha(const TnClientDataSet& linha) const;
  static bool EhTitulo(const TnClientDataSet& linha, const TGrade& grade);
  static std::string DescreverLinha(const TnClientDataSet& linha, const TGrade& grade);
  void ImprimirLinha(const TnClientDataSet& linha, const TGrade& grade) const;
  std::string NomeColuna(std::string_view coluna) const;
  void LimparLinha() const { RepParams({"R1", "R2", "R3", "R4", "R5"}); }

  int FImposto = Ambos;
  bool FQuebra = false, FDetalhaRetencao = false;
  TDatasPeriodo FPeriodo{};  // the one in progress
  int FTipoImposto = PIS;    // the tax in progress
  int FRegime = NaoCumulativo;
  TnDMPowerParam FDMLucroReal{"TkTaxDPGerarLRDACON"};
};

// The page break between taxes has a meaning only when both are printed, so its editor follows the
// choice of tax. Changes of other parameters are ignored.
void TRptStatementProfitActual::DoParamChange(TObject*, TnpqParamItem& item) {
  if (!SameText(item.Name(), "pTipoImposto")) return;
  const bool ambos = RepParamInteger("pTipoImposto") == Ambos;
  Relatorio().GetParams().EdEnabledRequiredField("pQuebra", ambos);
}

void TRptStatementProfitActual::LerParametros() {
  LerDatas();
  // The whole last month counts, whatever day was chosen. This comes before the order check, which
  // therefore sees the end of the month.
  FDataFinal = EndOfTheMonth(FDataFinal);
  VerificarOrdem("A data inicial deve ser inferior a data final.");
  FImposto = RepParamInteger("pTipoImposto");
  FQuebra = FImposto == Ambos && RepParamBoolean("pQuebra");  // a disabled editor keeps its value
  FDetalhaRetencao = RepParamBoolean("pDetalhaRetencao");
  for (const auto nome : {"pDetalhar", "pOcultar"}) FDMLucroReal.SetParam(nome, RepParamInteger(nome));
}

// Where both taxes share a page, they are named among the fichas.
void TRptStatementProfitActual::IniciarPagina() {
  // This is the exact opposite of the condition for com_subtitulo in ImprimirTitulos. Change both
  // together, or the tax would be named twice or not at all.
  if (FImposto != Ambos || FQuebra) RepPrintSection(kSubTitulo);
}

void TRptStatementProfitActual::ImprimirEmpresa() {
  for (const TDatasPeriodo& periodo : PegarPeriodosApurados(FCodigoEmpresa, {StartOfTheMonth(FDataInicial), FDataFinal}, kLucroReal)) {
    // The regime, the provider's dates and the names of the month's columns come from FPeriodo, so
    // it must be set before ImprimirPeriodo.
    FPeriodo = periodo;
    ImprimirPeriodo();
    RepEndOfPage(true);
  }
}

void TRptStatementProfitActual::ImprimirPeriodo() {
  RepParam("RPeriodo", MesAno(FPeriodo.Inicial));
  // Read again for each period, since a company can change its regime between them. GradeDoRegime
  // needs it before the first ficha prints.
  FRegime = PegarRegime();
  FDMLucroReal.SetParam("pCompetenciaIni", FPeriodo.Inicial);
  FDMLucroReal.SetParam("pCompetenciaFim", FPeriodo.Final);
  FDMLucroReal.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  // The dates and the company set above serve both runs of the provider; ImprimirImposto changes
  // only the tax.
  if (FImposto != Ambos) return ImprimirImposto(FImposto);
  for (const int imposto : {PIS, COFINS}) ImprimirImposto(imposto);
}

// Two steps: the option lookup gives the date of the option that applies to the period, and the
// row of that company and date then gives the regime. A null result counts as NaoCumulativo.
int TRptStatementProfitActual::PegarRegime() const {
  TnOpcaoFiscal opcao("TnUtilLucroReal");
  opcao.SetChave("CodigoEmpresa", FCodigoEmpresa);
  opcao.SetChave("Data", FPeriodo.Inicial);
  opcao.SetChave("DataFinal", FPeriodo.Final);
  const Variant regime = PegarValorCampo(
      "OPCAOLUCROREAL", "REGIMEAPUPISCOFINS",
      "CodigoEmpresa = " + ValorParaSQL(FCodigoEmpresa) + " and DataLucroReal = " + ValorParaSQL(opcao.AsDateTime("ProcurarDataOpcao")));
  return regime.IsNull() ? NaoCumulativo : StrToInt(regime.AsString());
}

void TRptStatementProfitActual::ImprimirImposto(int imposto) {
  // ImprimirTitulos picks between the PIS and the COFINS title by this field, so it is set before
  // any ficha prints.
  FTipoImposto = imposto;
  RepParam("RSubTitulo", imposto == PIS ? "LUCRO REAL - PIS" : "LUCRO REAL - COFINS");
  FDMLucroReal.SetParam("pTipoImposto", imposto);
  // The provider runs once for each tax and the fichas are found under the same names both times,
  // so all of one tax has to be printed before the next run.
  FDMLucroReal.Executar();
  for (const TFicha& ficha : kFichas) {
    const bool do_imposto = (imposto == PIS ? ficha.TituloPIS : ficha.TituloCOFINS) != nullptr;
    TnClientDataSet& linhas = FDMLucroReal.FindComponent(ficha.Dados);
    // A ficha needs a title for this tax and at least one line. The withholdings also need the
    // user's consent, even when the provider has filled them. ImprimirTitulos relies on the first
    // test and uses the title without checking for null.
    if (do_imposto && !linhas.IsEmpty() && (ficha.Grade != &kRetencoes || FDetalhaRetencao)) ImprimirFicha(ficha, linhas);
  }
  // FQuebra is true only when both taxes were chosen, so with a single tax the page is left to
  // ImprimirEmpresa to end.
  if (!FQuebra) return;
  ImprimirSeCouber(kTitulo);
  RepEndOfPage(true);
}

// --- One ficha ---

void TRptStatementProfitActual::ImprimirFicha(const TFicha& ficha, TnClientDataSet& linhas) const {
  // Only the entry of cdsFicha15B has no grid of its own; its columns depend on the regime of the
  // period.
  const TGrade& grade = ficha.Grade ? *ficha.Grade : GradeDoRegime();
  // The use of credits is walked in blocks and not line by line, so it has a loop of its own.
  if (grade.Tipo == TTipo::Uso) return ImprimirUso(ficha, linhas);
  // The member pointer picks one of the two positions of each label. Numbered fichas call it
  // before their titles and again at the end; for other kinds it does nothing, and they rely on
  // finding the labels already put back.
  const auto mover = [&](int TEtiqueta::*lugar) {
    if (grade.Tipo != TTipo::Numerada) return;
    for (const TEtiqueta& etiqueta : kEtiquetas) Relatorio().LabelByName(etiqueta.Nome).SetLeft(etiqueta.*lugar);
  };
  mover(&TEtiqueta::NaNumerada);
  ImprimirTitulos(ficha, grade);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (ficha.ComPeriodo) ImprimirPeriodoDaLinha(linhas);
    ImprimirLinha(linhas, grade);
  }
  Relatorio().ImprimirPendentes();  // a heading without lines ends the ficha, and doesn't begin the next one
  mover(&TEtiqueta::NasOutras);
}

// The single regime prints its value in the last column, R5. With both regimes that value moves to
// R4 and the cumulative one takes R5. Any other regime keeps the two titles but fills only R4.
const TGrade& TRptStatementProfitActual::GradeDoRegime() const {
  return FRegime == NaoCumulativo ? kUmRegime : FRegime == NaoCumulativoECumulativo ? kDoisRegimes : kOutroRegime;
}

// Each credit has thirteen lines, of which the last one is not shown. One without any value in the month is left out.
void TRptStatementProfitActual::ImprimirUso(const TFicha& ficha, TnClientDataSet& linhas) const {
  // Visits up to twelve lines and leaves the cursor on the thirteenth, which the Next of the outer
  // loop then steps over. Starting on row 1, it visits rows 1 to 12 and stops on 13, and the next
  // credit begins on row 14. The test for Eof ends a last block that is shorter.
  const auto percorrer = [&](const auto& visitar) {
    for (int i = 0; i < 12 && !linhas.Eof(); ++i, linhas.Next()) visitar();
  };
  // The field is fetched once and read at whatever row the cursor has reached.
  const TField valor = linhas[NomeColuna(".")];
  // The titles wait for the first credit with a value, so a ficha whose credits are all empty in
  // the month leaves no heading behind.
  bool com_titulos = false;
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    // Each block is walked twice, first to look for a value and then to print. The bookmark brings
    // the cursor back to the first line in between; both walks end on the same row, so the outer
    // loop goes on alike whether or not the credit was printed.
    const int inicio = linhas.GetBookmark();
    bool tem_valor = false;
    percorrer([&] { tem_valor = tem_valor || !valor.IsNull(); });
    if (!tem_valor) continue;
    if (!com_titulos) ImprimirTitulos(ficha, kUso);
    com_titulos = true;
    linhas.GotoBookmark(inicio);
    percorrer([&] { ImprimirLinha(linhas, kUso); });
    Relatorio().ImprimirPendentes();  // the last line is no heading of the next credit
  }
}

// They begin a new page where the first lines don't fit under them.
void TRptStatementProfitActual::ImprimirTitulos(const TFicha& ficha, const TGrade& grade) const {
  const bool retencoes = grade.Tipo == TTipo::Retencoes;
  // When each page names its tax in IniciarPagina, the subtitle would repeat it. It is needed only
  // where PIS and COFINS follow each other on the same pages, and only for fichas that ask for it.
  const bool com_subtitulo = ficha.ComSubTitulo && FImposto == Ambos && !FQuebra;
  const int titulos = retencoes ? kTitulosRetencoes : kTitulosColunas;
  // The subtitle is counted zero times or once, so the space asked for matches what is printed
  // below. Withholdings and indented fichas skip this measure and rely only on ImprimirComSeguinte
  // to keep their titles with what follows.
  if (!retencoes && grade.Tipo != TTipo::Recuada) QuebrarSeNaoCouber({{kTitulo}, {kSubTitulo, com_subtitulo}, {kDuasColunas}, {kMedida}});
  // The title uses R1 of the same parameters as the lines, so the values of the last line printed
  // must not remain in R2 to R5.
  LimparLinha();
  RepParam("R1", FTipoImposto == PIS ? ficha.TituloPIS : ficha.TituloCOFINS);
  ImprimirComSeguinte(kTitulo);
  if (com_subtitulo) ImprimirComSeguinte(kSubTitulo);
  ImprimirComSeguinte(kDuasColunas);
  // The withholdings have a title section of their own, and their grid leaves Titulos as null
  // pointers, which must not be handed to RepParam.
  if (!retencoes)
    for (std::size_t i = 0; i < grade.Titulos.size(); ++i) RepParam("C" + std::to_string(i + 1), grade.Titulos[i]);
  ImprimirComSeguinte(titulos);
}

void TRptStatementProfitActual::ImprimirPeriodoDaLinha(const TnClientDataSet& linha) const {
  // The period stands alone on its line, so values of the line before it are cleared. It is held
  // for the line that ImprimirLinha prints next, which keeps the two together.
  LimparLinha();
  RepParam("R1", linha["PERIODO"].AsString());
  ImprimirComSeguinte(kDuasColunas);
}

// A heading stands above the rows that are indented.
bool TRptStatementProfitActual::EhTitulo(const TnClientDataSet& linha, const TGrade& grade) {
  // In the use of credits TIPO 2 marks a line below a heading, and any other value a heading.
  if (grade.Tipo == TTipo::Uso) return linha["TIPO"].AsInteger() != 2;
  // For indented fichas a null in the last column makes the heading: a line of kDisponiveis
  // without VALORCREDITO stands above those that have one. The other kinds have no headings among
  // their lines.
  return grade.Tipo == TTipo::Recuada && linha[grade.Colunas.back().Coluna].IsNull();
}

std::string TRptStatementProfitActual::DescreverLinha(const TnClientDataSet& linha, const TGrade& grade) {
  const std::string texto = linha[grade.Descricao].AsString();
  // Credits by origin join two columns, as in "    " + ORIGEM + " - " + TIPOCRED. In the use of
  // credits a heading is set in by three spaces and its lines by four; in the indented fichas a
  // heading has none. Numbered lines and withholdings keep their text as it is.
  switch (grade.Tipo) {
    case TTipo::PorOrigem: return kRecuo + texto + " - " + linha["TIPOCRED"].AsString();
    case TTipo::Uso: return (EhTitulo(linha, grade) ? "   " : kRecuo) + texto;
    case TTipo::Recuada: return EhTitulo(linha, grade) ? texto : kRecuo + texto;
    case TTipo::Numerada:
    case TTipo::Retencoes: break;
  }
  return texto;
}

void TRptStatementProfitActual::ImprimirLinha(const TnClientDataSet& linha, const TGrade& grade) const {
  // Only grids without LinhasVazias drop a line for its missing description. The use of credits
  // keeps such lines, so the twelve lines of a block all print.
  if (!grade.LinhasVazias && linha[grade.Descricao].AsString().empty()) return;
  // A grid fills only some of R2 to R5, and parameters keep their value, so a column it doesn't
  // set would show that of an earlier line.
  LimparLinha();
  RepParam("R1", DescreverLinha(linha, grade));
  for (const TColuna& coluna : grade.Colunas) RepParam(coluna.Valor, TextoDaColuna(linha[NomeColuna(coluna.Coluna)], coluna.Forma));
  // The test reads back what the columns have just put in R2, so it must come after the loop. A
  // withholding with nothing there stops the report with an exception that carries its IndNatRet,
  // and no line prints without it.
  if (grade.Tipo == TTipo::Retencoes && RepParam("R2").empty())
    throw Exception("Natureza da retenção não encontrada: " + linha["IndNatRet"].AsString());
  // A heading is held until the next section prints, so it doesn't end a page alone. One that
  // nothing follows is released by ImprimirPendentes at the end of the ficha or of the credit's
  // block.
  if (EhTitulo(linha, grade)) ImprimirComSeguinte(grade.Linha);
  else RepPrintSection(grade.Linha);
}

std::string TRptStatementProfitActual::NomeColuna(std::string_view coluna) const {
  if (!coluna.starts_with('.')) return std::string(coluna);
  // The point alone is dropped, because the month's own column has none at its end. The month is
  // that of the start of FPeriodo, whatever its final date.
  return NomeColunaMes(FPeriodo.Inicial) + std::string(coluna == "." ? "" : coluna);
}

ReportClass<TRptStatementProfitActual> FClassDll;

}  // namespace RptStatementProfitActual
