/*
 * Prints a tax computation company by company, as a matrix of periods or as sheets. LerParametros
 * has to run first, since it gives the provider its first date; ImprimirEmpresa adds the company
 * and the last closed date, and leaves the rest to ImprimirApurado. Calcular must come before
 * MostrarPeriodo and ImprimirLinhas, because both read the FPeriodos that it fills. Titles wait
 * for the line that they head, and FEsperaTitulos tells a new page whether they still do.
 */
#include "reports/shared/periodstatement.h"

#include "reports/shared/monthline.h"

namespace {

constexpr int kTituloFicha = 10, kLinhaSimples = 11, kSobOsTitulos = 12;
constexpr TLinhaMensal kTitulos = {8, {"C1", "C2", "C3", "C4", "C5"}};
constexpr TLinhaMensal kLinha = {9, {"R1", "R2", "R3", "R4", "R5"}};

std::string TextoDaLinha(const TnClientDataSet& dados) {
  const std::string descricao = dados["DESCRICAO"].AsString();
  // A row without SEQ is a heading and shows its description alone. Others get their number in
  // front, indented by five blanks below the first level.
  if (dados["SEQ"].IsNull()) return descricao;
  const std::string seq = dados["SEQ"].AsString();
  return (QtdNiveis(seq) == 1 ? "" : "     ") + seq + "." + descricao;
}

}  // namespace

void TDemonstrativoPeriodos::LerParametros() {
  const TDateTime inicial = RepParamDate("pDataInicial"), final = RepParamDate("pDataFinal");
  FDataInicial = inicial;
  FDataFinal = EndOfTheMonth(final);
  // The final date already stands at the end of its month, so 20 March to 1 March passes as a
  // single month. Both dates must share a year, because MesesDoAno finds the columns by the year
  // of the first.
  if (!inicial || !final || FDataInicial > FDataFinal || YearOf(inicial) != YearOf(final)) throw Exception("Competência Inválida!");
  FImpFichaIndiv = ParametroInteiro("pImpFichaIndiv") == 1;
  ParametroInteiro("pImpressaoIndividual");  // must be a number, though each company begins a page in any case
  FDM.SetParam("pCompetenciaIni", FDataInicial);
}

void TDemonstrativoPeriodos::IniciarPagina() {
  // Titles that still wait will print with their next line; setting them again here would show
  // them twice.
  if (!Relatorio().AindaEspera(FEsperaTitulos)) ImprimirTitulos();
}

void TDemonstrativoPeriodos::ImprimirTitulos() {
  if (!FImpFichaIndiv && !FPeriodos.empty()) {
    TStrings titulos;
    for (const TPeriodo& periodo : FPeriodos) titulos.push_back(periodo.Titulo);
    FEsperaTitulos = ImprimirTitulosMeses(*this, kTitulos, "Discriminação", titulos);
  } else {
    RepParam("C1", FTituloFicha);
    FEsperaTitulos = ImprimirComSeguinte(kTituloFicha);
  }
  ImprimirComSeguinte(kSobOsTitulos);
}

void TDemonstrativoPeriodos::ImprimirEmpresa() {
  // A company without closed periods prints nothing and doesn't reach the provider.
  const auto apurado = PegarApurado(FCodigoEmpresa, {FDataInicial, FDataFinal}, impostos_);
  if (!apurado) return;
  FDM.SetParam("pCompetenciaFim", apurado->Final);
  FDM.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  ImprimirApurado(*apurado);
}

bool TDemonstrativoPeriodos::Calcular() {
  FDM.Executar();
  // Leaves before the periods change, so FPeriodos still describes the last run that gave lines.
  if (cdsDados.IsEmpty()) return false;
  std::vector<TPeriodo> periodos;
  for (const TField& coluna : MesesDoAno(cdsDados, FDataInicial)) periodos.push_back({coluna.FieldName(), coluna.DisplayLabel()});
  // Has to be compared before the move below replaces the earlier periods.
  FOutrosPeriodos = periodos != FPeriodos;
  FPeriodos = std::move(periodos);
  FTituloFicha.clear();
  return true;
}

void TDemonstrativoPeriodos::MostrarPeriodo() {
  // The titles of the first and last column name the period. Without columns the dates asked for
  // do, and a single column drops the "a" part.
  const std::string inicio = FPeriodos.empty() ? MesAno(FDataInicial) : FPeriodos.front().Titulo;
  const std::string fim = FPeriodos.empty() ? MesAno(FDataFinal) : FPeriodos.back().Titulo;
  RepParam("pPeriodo", "Período de " + inicio + (FPeriodos.size() == 1 ? "" : " a " + fim));
  if (FImpFichaIndiv) RepEndOfPage(true);
  else if (FOutrosPeriodos && !Relatorio().FimPaginaPendente()) ImprimirTitulos();
}

void TDemonstrativoPeriodos::ImprimirLinhas() {
  // The unbound field makes ImprimirFicha leave the values empty.
  if (FPeriodos.empty()) ImprimirFicha({});
  else if (FImpFichaIndiv) ImprimirFichas();
  else ImprimirMatriz();
  Relatorio().ImprimirPendentes();  // a heading without lines doesn't begin what follows
}

void TDemonstrativoPeriodos::ImprimirFichas() {
  for (const auto& [campo, titulo] : FPeriodos) {
    // Set before the lines, because the titles of the sheet's page are printed from it.
    FTituloFicha = titulo;
    ImprimirFicha(cdsDados[campo]);
    RepEndOfPage(true);
  }
}

void TDemonstrativoPeriodos::ImprimirMatriz() {
  for (cdsDados.First(); !cdsDados.Eof(); cdsDados.Next()) {
    EtiquetasEmNegrito(kLinha.Valores, cdsDados["TIPO"].AsInteger() == 1);
    if (EhTitulo()) {
      // With no months this prints the text alone, and holds it back until the line below it
      // prints.
      ImprimirTitulosMeses(*this, kLinha, TextoDaLinha(cdsDados), {});
      continue;
    }
    TStrings valores;
    for (const TPeriodo& periodo : FPeriodos) valores.push_back(Dinheiro(cdsDados[periodo.Campo].AsFloat()));
    ImprimirMeses(*this, kLinha, TextoDaLinha(cdsDados), valores);
  }
}

// Without a period the lines have no values.
void TDemonstrativoPeriodos::ImprimirFicha(const TField& periodo) {
  for (cdsDados.First(); !cdsDados.Eof(); cdsDados.Next()) {
    EtiquetasEmNegrito({"R11", "R21"}, cdsDados["TIPO"].AsInteger() == 1);
    RepParam("R1", TextoDaLinha(cdsDados));
    // Set for headings too, so that no value of the line before stays beside them.
    RepParam("R2", periodo.IsBound() && !EhTitulo() ? Dinheiro(periodo.AsFloat()) : "");
    ImprimirLinhaSimples(EhTitulo());
  }
}

void TDemonstrativoPeriodos::ImprimirLinhaSimples(bool titulo) const {
  if (titulo) ImprimirComSeguinte(kLinhaSimples);
  else RepPrintSection(kLinhaSimples);
}

void TDemonstrativoPeriodosEstab::LerParametros() {
  TDemonstrativoPeriodos::LerParametros();
  // Any number other than 1 counts as 0.
  FDM.SetParam("pDetalhar", ParametroInteiro("pDetalhar") == 1 ? 1 : 0);
}

void TDemonstrativoPeriodosEstab::ImprimirApurado(const TDatasPeriodo& apurado) {
  // Replaces the start that LerParametros set with the first closed period of the company.
  if (inicio_ == TInicio::DoPrimeiroPeriodo) FDM.SetParam("pCompetenciaIni", apurado.Inicial);
  FDM.SetParam("pCodigoEstab", FCodigoEstab);
  // Comes before the page ends, so that an establishment without lines neither begins a page nor
  // restarts the numbering.
  if (!Calcular()) return;
  RepEndOfPage(true);
  Relatorio().SetPageNo(0);
  MostrarPeriodo();
  ImprimirLinhas();
}
