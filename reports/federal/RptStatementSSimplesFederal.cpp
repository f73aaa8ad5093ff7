// Monthly statement of the Simples Nacional: for each company and month the lines of the computation, under the
// revenue and the payroll of the twelve months before.
#include "reports/federal/simplesaccess.h"
#include "reports/shared/companywalk.h"
#include "reports/shared/competences.h"

namespace RptStatementSSimplesFederal {

// Runs the computation once for each company and prints its months in ascending order from the
// result. Each month shows the revenue and payroll of the twelve months before it, and then its
// own lines. cdsMesesAnteriores works as a sliding window: once a month is printed, its revenue
// and payroll replace the oldest row, so the next month finds the right twelve. The order of
// months, and of printing before updating, can't be changed without shifting those figures.
struct TMapDados {
  MAP_FIELDS(SEQ, DESCRICAO, TIPO, CODIGOOPERACAOFIS)
};

constexpr int kLinha = 8, kLinhaDetalhe = 9, kTitulos[] = {10, 11}, kTituloMeses = 15, kQuatroMeses = 16, kSeparador = 17;
constexpr int kItemDetalhe = 3;  // TIPO of a line that details another one

// Lines of the computation, by CODIGOOPERACAOFIS.
constexpr int kLinhasTitulo[] = {2600, 2620, 2645, 2650, 2660, 2661, 2670, 2680, 2685, 2690, 2695, 2760};
constexpr int kReceitaBruta = 2686, kFolhaSalarios = 2687;

// The month's columns of a line, behind the month's name.
struct TColunaMes {
  const char* Sufixo;
  const char* Valor;
  const char* Mascara;
};
// The full column name is the month's name plus the suffix, and the value goes to the parameter
// beside it. The rate has four decimals, the amounts two.
constexpr TColunaMes kColunas[] = {{".Base", "R2", "#,##0.00"}, {".Simples", "R3", "#,##0.00"}, {".Aliquota", "R4", "#,##0.0000"}};

class TRptStatementSSimplesFederal : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.27.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.CodigoEstab = ""}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void IniciarPagina() override { ImprimirTitulos(); }
  void ImprimirEmpresa() override;
  void ImprimirMes(TDateTime mes);
  void SepararMes();
  void ImprimirTitulos() const;
  void ImprimirMesesAnteriores();
  void ImprimirDozeMeses(std::string_view titulo, std::string_view coluna);
  void ImprimirLinha(const std::string& mes) const;
  bool EhLinhaTitulo() const;
  void IncluirNosMesesAnteriores(const std::string& mes);
  double ValorDaLinha(int codigo, const std::string& mes);

  TDatasPeriodo FCompetencias;
  bool FDetalharItems = false, FImpFichaIndiv = false;
  TnDMPowerParam FDM{"TkTaxDPGerarSSimplesFederal"};
  // This and the next dataset belong to FDM, so FDM has to be declared before them, and FDados
  // after cdsDados.
  TnClientDataSet& cdsDados = FDM.FindComponent("cdsDados");
  TnClientDataSet& cdsMesesAnteriores = FDM.FindComponent("cdsMesesAnteriores");
  TMapDados FDados = MapearFields<TMapDados>(cdsDados);
};

void TRptStatementSSimplesFederal::LerParametros() {
  FCompetencias = LerCompetencias(*this);
  FDetalharItems = RepParamBoolean("pDetalhar");
  FImpFichaIndiv = RepParamBoolean("pImpFichaIndiv");
  RepParam("pAnoBase", YearOf(FCompetencias.Inicial));
  FDM.SetParam("pOcultar", 1);
  FDM.SetParam("pMesesAntAvaliarCompetFinal", 1);
  FDM.SetParam("pDetalhar", FDetalharItems ? 1 : 0);
}

void TRptStatementSSimplesFederal::ImprimirEmpresa() {
  // The months to print come from what was computed for the company, not straight from the range
  // asked for. A company without any is left out before the provider runs.
  const auto apurado = PegarApurado(FCodigoEmpresa, FCompetencias, {kSimplesNacional});
  if (!apurado) return;
  FDM.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  FDM.SetParam("pCompetInicial", apurado->Inicial);
  FDM.SetParam("pCompetFinal", apurado->Final);
  FDM.Executar();
  MostrarAcessoSimples(*this, FCodigoEmpresa, FDM);
  // Starting on the first day keeps the last month in: from 15/01 to 10/03, steps from the 15th
  // would reach 15/03 and miss March, while 01/03 is still within the range.
  for (TDateTime mes = StartOfTheMonth(apurado->Inicial); mes <= apurado->Final; mes = IncMonth(mes)) ImprimirMes(mes);
}

void TRptStatementSSimplesFederal::ImprimirMes(TDateTime mes) {
  RepParam("pNomeMes", NomeMes(MonthOf(mes)));
  // With a page end pending, the next section opens a page that brings its own titles.
  if (!Relatorio().FimPaginaPendente()) SepararMes();
  ImprimirMesesAnteriores();
  const std::string coluna = NomeColunaMes(mes);
  for (cdsDados.First(); !cdsDados.Eof(); cdsDados.Next()) ImprimirLinha(coluna);
  Relatorio().ImprimirPendentes();  // a heading without lines ends the month, and doesn't begin the next one
  // Has to follow both the twelve months, which must not yet include this one, and the loop over
  // cdsDados, whose cursor it moves.
  IncluirNosMesesAnteriores(coluna);
  if (FImpFichaIndiv) RepEndOfPage(true);
}

// New pages have the titles already.
void TRptStatementSSimplesFederal::SepararMes() {
  // Asks for room for the separator, the titles and the whole first block of twelve months, so
  // that a month doesn't begin at the foot of a page with its figures on the next.
  if (QuebrarSeNaoCouber({{kSeparador}, {kTitulos[0]}, {kTitulos[1]}, {kTituloMeses}, {kQuatroMeses, 3}})) return;
  RepPrintSection(kSeparador);
  ImprimirTitulos();
}

void TRptStatementSSimplesFederal::ImprimirTitulos() const { RepPrintSections(kTitulos); }

// --- The twelve months before ---

void TRptStatementSSimplesFederal::ImprimirMesesAnteriores() {
  ImprimirDozeMeses("Receita Bruta", "RECEITA");
  ImprimirDozeMeses("Folha de salários", "FOLHA");
}

void TRptStatementSSimplesFederal::ImprimirDozeMeses(std::string_view titulo, std::string_view coluna) {
  // Three rows of four take the twelve rows of the dataset in order.
  constexpr int kLinhas = 3, kMesesPorLinha = 4;
  RepParam("R1", titulo);
  ImprimirComSeguinte(kTituloMeses);
  cdsMesesAnteriores.First();
  for (int linha = 1; linha <= kLinhas; ++linha) {
    for (int i = 1; i <= kMesesPorLinha; ++i, cdsMesesAnteriores.Next()) {
      RepParam("R" + IntToStr(i), cdsMesesAnteriores["MES"].AsString());
      // Names fill R1 to R4 and values R5 to R8: the seventh month is the third of row two, with
      // its name in R3 and its value in R7.
      RepParam("R" + IntToStr(i + kMesesPorLinha), Dinheiro(cdsMesesAnteriores[coluna].AsFloat()));
    }
    // The first two rows wait for the one behind them, and the last releases them, which keeps the
    // block on one page.
    if (linha < kLinhas) ImprimirComSeguinte(kQuatroMeses);
    else RepPrintSection(kQuatroMeses);
  }
  ImprimirEmBranco(kTituloMeses, {"R1"});
}

// The month just printed takes the place of the oldest one.
void TRptStatementSSimplesFederal::IncluirNosMesesAnteriores(const std::string& mes) {
  // The oldest month is the first row and the new one goes to the end, so the count stays at
  // twelve. When March is printed after January and February, those two are the last rows.
  cdsMesesAnteriores.First();
  cdsMesesAnteriores.Delete();
  cdsMesesAnteriores.Append();
  cdsMesesAnteriores["MES"].SetValue(mes);
  cdsMesesAnteriores["RECEITA"].SetValue(ValorDaLinha(kReceitaBruta, mes));
  cdsMesesAnteriores["FOLHA"].SetValue(ValorDaLinha(kFolhaSalarios, mes));
  cdsMesesAnteriores.Post();
}

// Of several lines the last one counts.
double TRptStatementSSimplesFederal::ValorDaLinha(int codigo, const std::string& mes) {
  // Stays zero when the computation has no line with this code. The search leaves cdsDados at its
  // end, so it can't be called while its lines are being walked.
  double valor = 0;
  for (cdsDados.First(); !cdsDados.Eof(); cdsDados.Next())
    if (FDados.CODIGOOPERACAOFIS.AsInteger() == codigo) valor = cdsDados[mes + ".Simples"].AsFloat();
  return valor;
}

// --- The computation ---

bool TRptStatementSSimplesFederal::EhLinhaTitulo() const { return Contem(kLinhasTitulo, FDados.CODIGOOPERACAOFIS.AsInteger()); }

// A line without any value in the month is left out, unless it is a heading.
void TRptStatementSSimplesFederal::ImprimirLinha(const std::string& mes) const {
  const bool titulo = EhLinhaTitulo();
  // Set for ordinary lines too, or the bold of a heading would carry over to them.
  EtiquetasEmNegrito({"Etiqueta9", "Etiqueta2"}, titulo);
  bool imprime = titulo;
  for (const auto& [sufixo, nome, mascara] : kColunas) {
    // A heading shows no amounts, even if its row has some.
    const double valor = titulo ? 0 : cdsDados[mes + sufixo].AsFloat();
    // Zero and negative values are left blank. With a base of 1000 and a tax of 0, the line is
    // printed with R3 empty.
    RepParam(nome, valor > 0 ? FormatFloat(mascara, valor) : "");
    imprime = imprime || valor > 0;
  }
  RepParam("R1", imprime ? FDados.SEQ.AsString() + " - " + FDados.DESCRICAO.AsString() : "");
  const int secao = FDetalharItems && FDados.TIPO.AsInteger() == kItemDetalhe ? kLinhaDetalhe : kLinha;
  // A heading waits for the line behind it, so it isn't left alone at the foot of a page.
  if (titulo) ImprimirComSeguinte(secao);
  else if (imprime) RepPrintSection(secao);
}

ReportClass<TRptStatementSSimplesFederal> FClassDll;

}  // namespace RptStatementSSimplesFederal
