/*
 * Reads the range of months a report is asked for and finds closed periods in it. Both queries
 * choose a period by its first day alone, so an end they return can lie past the range.
 */
#include "reports/shared/competences.h"

TDatasPeriodo LerCompetencias(const TnrwBaseDll& report) {
  const TDateTime inicial = report.RepParamDate("pCompetInicial");
  const TDateTime final = report.RepParamDate("pCompetFinal");
  const TDatasPeriodo faixa{StartOfTheMonth(inicial), EndOfTheMonth(final)};
  // The zero test needs the raw dates, since rounding to the bounds of a month makes a real date
  // of a missing one. The order is tested on the rounded bounds: 20/03 to 05/03 passes as the
  // whole of March.
  if (!inicial || !final || faixa.Inicial > faixa.Final) throw Exception("Competência Inválida!");
  if (YearOf(inicial) != YearOf(final)) throw Exception("A Competência Inicial e Final devem estar no mesmo Ano!");
  return faixa;
}

std::optional<TDatasPeriodo> PegarApurado(int empresa, const TDatasPeriodo& faixa, const std::vector<int>& impostos) {
  TStrings codigos;
  // The codes become part of the statement's text. At least one tax is needed, or the condition
  // would read "in ()".
  for (const int imposto : impostos) codigos.push_back(ValorParaSQL(imposto));
  const auto periodos = ExecutarSQL(
      "select min(DATAINICIAL) DATAINICIAL, max(DATAFINAL) MAIOR_DATA from PERIODOAPURADOFIS"
      " where CODIGOEMPRESA = :pCodigoEmpresa and DATAINICIAL between :pDataIni and :pDataFinal and DATAFINAL >= DATAINICIAL and TIPOIMPOSTO in (" +
          Join(codigos, ", ") + ")",
      {empresa, faixa.Inicial, faixa.Final});
  // An aggregate without grouping gives one row even when nothing matches, so the null tells that
  // no period is closed.
  if (periodos["DATAINICIAL"].IsNull()) return {};
  return TDatasPeriodo{periodos["DATAINICIAL"].AsDateTime(), periodos["MAIOR_DATA"].AsDateTime()};
}

std::vector<TDatasPeriodo> PegarPeriodosApurados(int empresa, const TDatasPeriodo& faixa, int imposto) {
  auto periodos = ExecutarSQL(
      "select min(DATAINICIAL) DATAINICIAL, max(DATAFINAL) DATAFINAL from PERIODOAPURADOFIS where CODIGOEMPRESA = :pCodigoEmpresa"
      " and DATAINICIAL between :pDataIni and :pDataFinal and DATAFINAL >= DATAINICIAL and TIPOIMPOSTO = :pTipoImposto"
      " group by extract(year from DATAINICIAL), extract(month from DATAINICIAL) order by 1",
      {empresa, faixa.Inicial, faixa.Final, imposto});
  std::vector<TDatasPeriodo> apurados;
  for (; !periodos.Eof(); periodos.Next()) apurados.push_back({periodos["DATAINICIAL"].AsDateTime(), periodos["DATAFINAL"].AsDateTime()});
  return apurados;
}
