// Monthly statement of the federal Simples, the regime before the Simples Nacional: a sheet for each month, or a grid
// of the months of the range.
#include "reports/shared/companywalk.h"
#include "reports/shared/competences.h"
#include "reports/shared/monthline.h"

namespace RptStatementSimplesFederal {

// Prints one result of the provider in either of two layouts: FImpFichaIndiv gives a page for each
// month, otherwise the months stand side by side. The provider has a column for each month, named
// as in FMeses. ImprimirLinhas walks the rows for both layouts, with one month for a sheet and all
// of them for the grid, and drops groups without values. On the sheet the number format of a row
// can depend on the rows before it, so they have to be visited in order.
struct TMapDados {
  MAP_FIELDS(CODIGO, SEQ, DESCRICAO)
};

// On the sheet of a month.
constexpr int kLinha = 8, kLinhaDetalhe = 9, kTituloFicha = 10, kSobOsTitulos = 11;
// In the grid.
constexpr int kLinhaGrade = 12, kLinhaDetalheGrade = 13, kGrupo = 15;
constexpr TLinhaMensal kTitulosGrade = {14, {"C1", "C2", "C3", "C4", "C5"}};
constexpr std::array<const char*, 5> kValoresGrade = {"R1", "R2", "R3", "R4", "R5"};

// Lines of the computation, by CODIGO.
constexpr int kLinhasTitulo[] = {10, 15, 22, 25, 32, 35, 42, 45, 52, 60, 66};
constexpr int kAliquotasMajoradas[] = {15, 35, 45};
constexpr int kUltimaReceita = 13, kPrimeiroImposto = 60;

class TRptStatementSimplesFederal : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.19.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.CodigoEstab = ""}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void IniciarPagina() override;
  void ImprimirEmpresa() override;
  void ImprimirLinhas(const TStrings& meses);
  bool PularGrupoSemValor(const TStrings& meses);
  void ImprimirNaFicha(const std::string& mes);
  void ImprimirNaGrade(const TStrings& meses) const;
  bool EhLinhaTitulo() const;
  bool EhValorMonetario(double valor) const;
  // The levels are those of SEQ: "2.1" has two and is a detail, "2" has one and is not.
  bool EhDetalhe() const { return FDetalharItems && QtdNiveis(FDados.SEQ.AsString()) > 1; }
  std::string Descricao() const;

  TDatasPeriodo FCompetencias;
  bool FDetalharItems = false, FImpFichaIndiv = false;
  bool FMonetario = true;  // the format of the line before, which some lines go on with
  TStrings FMeses;         // the provider's columns of the range
  TnDMPowerParam FDM{"TkTaxDPGerarSimplesFederal"};
  // Belongs to FDM, which has to be declared before it; FDados in turn needs cdsDados.
  TnClientDataSet& cdsDados = FDM.FindComponent("cdsDados");
  TMapDados FDados = MapearFields<TMapDados>(cdsDados);
};

void TRptStatementSimplesFederal::LerParametros() {
  FCompetencias = LerCompetencias(*this);
  // Starts anew for each print, as the value would otherwise remain from the last line of the one
  // before.
  FMonetario = true;
  FMeses.clear();
  for (TDateTime mes = FCompetencias.Inicial; mes <= FCompetencias.Final; mes = IncMonth(mes)) FMeses.push_back(NomeColunaMes(mes));
  FDetalharItems = RepParamBoolean("pDetalhar");
  FImpFichaIndiv = RepParamBoolean("pImpFichaIndiv");
  RepParam("pAnoBase", YearOf(FCompetencias.Inicial));
  RepParam("pNomeMes", "");  // the grid has none
  FDM.SetParam("pCompetenciaIni", RepParam("pCompetInicial"));
  FDM.SetParam("pCompetenciaFim", RepParam("pCompetFinal"));
  FDM.SetParam("pDetalhar", FDetalharItems ? 1 : 0);
}

void TRptStatementSimplesFederal::IniciarPagina() {
  if (FImpFichaIndiv) {
    RepPrintSection(kTituloFicha);
  } else {
    TStrings titulos;
    // The grid heads its columns with the first three characters of the month's name.
    for (const std::string& mes : FMeses) titulos.push_back(Copy(mes, 1, 3));
    ImprimirMeses(*this, kTitulosGrade, "Discriminação", titulos);
  }
  RepPrintSection(kSobOsTitulos);
}

void TRptStatementSimplesFederal::ImprimirEmpresa() {
  FDM.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  // One run covers the whole range; the sheets below just read different columns of it.
  FDM.Executar();
  if (!FImpFichaIndiv) return ImprimirLinhas(FMeses);
  // Advances together with FMeses, which was filled from the same start in the same steps, so the
  // name on the sheet matches the column printed.
  TDateTime data = FCompetencias.Inicial;
  for (const std::string& mes : FMeses) {
    RepParam("pNomeMes", NomeMes(MonthOf(data)));
    ImprimirLinhas({mes});
    RepEndOfPage(true);
    data = IncMonth(data);
  }
}

// The lines with their values of these months.
void TRptStatementSimplesFederal::ImprimirLinhas(const TStrings& meses) {
  // The sheets walk the same rows again for each month, so each walk has to go back to the start.
  cdsDados.First();
  while (!cdsDados.Eof()) {
    // No Next here: the skip has already moved the cursor, and the row it stopped on may be
    // another header to test.
    if (PularGrupoSemValor(meses)) continue;
    if (FImpFichaIndiv) ImprimirNaFicha(meses.front());
    else ImprimirNaGrade(meses);
    cdsDados.Next();
  }
}

// The first line under a group's header tells whether the group has a value. Without one the next row to print is the
// header behind it, or the first line of the tax.
bool TRptStatementSimplesFederal::PularGrupoSemValor(const TStrings& meses) {
  // A row without SEQ is the header of a group; other rows are printed whatever their values.
  if (!FDados.SEQ.IsNull()) return false;
  const int grupo = cdsDados.GetBookmark();
  cdsDados.Next();
  const auto tem_valor = [&](const std::string& mes) { return cdsDados[mes].AsFloat() != 0; };
  // One month with a value keeps the group. In the grid that is any month of the range, on a sheet
  // just its own. A header that is the last row has nothing under it and is dropped.
  if (!cdsDados.Eof() && std::any_of(meses.begin(), meses.end(), tem_valor)) {
    // The look ahead must leave no trace: the caller still has to print the header.
    cdsDados.GotoBookmark(grupo);
    return false;
  }
  while (!cdsDados.Eof() && !FDados.SEQ.IsNull() && StrToIntDef(FDados.SEQ.AsString(), 0) != kPrimeiroImposto) cdsDados.Next();
  return true;
}

void TRptStatementSimplesFederal::ImprimirNaFicha(const std::string& mes) {
  const double valor = cdsDados[mes].AsFloat();
  // Kept for the next row. A header sets it to false, so a group doesn't inherit the format of the
  // one before.
  FMonetario = EhValorMonetario(valor);
  EtiquetasEmNegrito({"Etiqueta9", "Etiqueta10"}, EhLinhaTitulo());
  RepParam("R1", Descricao());
  RepParam("R2", FormatFloat(FMonetario ? "#,##0.00" : "#,###.##", valor));
  if (FDados.SEQ.IsNull()) ImprimirComSeguinte(kLinha);
  else RepPrintSection(EhDetalhe() ? kLinhaDetalhe : kLinha);
}

void TRptStatementSimplesFederal::ImprimirNaGrade(const TStrings& meses) const {
  EtiquetasEmNegrito({"R1", "R2", "R3", "R4", "R5", "R12"}, EhLinhaTitulo());
  if (FDados.SEQ.IsNull()) {
    // Clears what the line before left in these parameters. R1 is among them, so the description
    // has to be set afterwards.
    for (const auto valor : kValoresGrade) RepParam(valor, "");
    RepParam("R1", Descricao());
    ImprimirComSeguinte(kGrupo);
    return;
  }
  TStrings valores;
  // The grid shows every value as money and doesn't use FMonetario.
  for (const std::string& mes : meses) valores.push_back(Dinheiro(cdsDados[mes].AsFloat()));
  ImprimirMeses(*this, {EhDetalhe() ? kLinhaDetalheGrade : kLinhaGrade, kValoresGrade}, Descricao(), valores);
}

std::string TRptStatementSimplesFederal::Descricao() const {
  const std::string descricao = FDados.DESCRICAO.AsString();
  // A SEQ of "2.1" is put before the text as "2.1.", while a header has its text alone.
  return FDados.SEQ.IsNull() ? descricao : FDados.SEQ.AsString() + "." + descricao;
}

bool TRptStatementSimplesFederal::EhLinhaTitulo() const { return FDados.SEQ.IsNull() || Contem(kLinhasTitulo, FDados.CODIGO.AsInteger()); }

bool TRptStatementSimplesFederal::EhValorMonetario(double valor) const {
  if (FDados.SEQ.IsNull()) return false;
  const int codigo = FDados.CODIGO.AsInteger();
  if (codigo <= kUltimaReceita || codigo >= kPrimeiroImposto) return true;
  // These codes switch the format for the rows after them. Under a header the format starts as not
  // monetary: if code 15 is 0, code 16 stays so; if code 15 has a value, both are shown with two
  // fixed decimals.
  if (Contem(kAliquotasMajoradas, codigo)) return valor != 0;
  return FMonetario;
}

ReportClass<TRptStatementSimplesFederal> FClassDll;

}  // namespace RptStatementSimplesFederal
