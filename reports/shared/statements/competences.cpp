/*
 * Reads the range of months that a statement covers and finds its closed periods in
 * PERIODOAPURADOFIS. Both queries select a period by its start, so one that begins in the range
 * counts even if it ends later.
 */
#include "reports/shared/statements/competences.h"

TCompetencias LerCompetencias(const TnrwBaseDll& report) {
  const TDateTime inicial = report.RepParamDate("pCompetInicial");
  const TDateTime final = report.RepParamDate("pCompetFinal");
  // From 15/03 to 10/05 becomes 01/03 to 31/05. Empty dates are tested on the values as read,
  // before widening.
  const TCompetencias faixa{StartOfTheMonth(inicial), EndOfTheMonth(final)};
  if (!inicial || !final || faixa.Inicial > faixa.Final) throw Exception("Competência Inválida!");
  if (YearOf(inicial) != YearOf(final)) throw Exception("A Competência Inicial e Final devem estar no mesmo Ano!");
  return faixa;
}

std::optional<TCompetencias> PegarApurado(int empresa, const TCompetencias& faixa, const std::vector<int>& impostos) {
  TStrings codigos;
  for (const int imposto : impostos) codigos.push_back(ValorParaSQL(imposto));
  // The list of taxes must not be empty, as it becomes the SQL "in" list.
  const auto periodos = ExecutarSQL(
      "select min(DATAINICIAL) DATAINICIAL, max(DATAFINAL) MAIOR_DATA from PERIODOAPURADOFIS"
      " where CODIGOEMPRESA = :pCodigoEmpresa and DATAINICIAL between :pDataIni and :pDataFinal and TIPOIMPOSTO in (" +
          Join(codigos, ", ") + ")",
      {empresa, faixa.Inicial, faixa.Final});
  // An aggregate query returns a row even when nothing matches, so null is what tells that no
  // period is closed.
  if (periodos["DATAINICIAL"].IsNull()) return {};
  return TCompetencias{periodos["DATAINICIAL"].AsDateTime(), periodos["MAIOR_DATA"].AsDateTime()};
}

std::vector<TCompetencias> PegarPeriodosApurados(int empresa, const TCompetencias& faixa, int imposto) {
  auto periodos = ExecutarSQL(
      "select distinct DATAINICIAL, DATAFINAL from PERIODOAPURADOFIS where CODIGOEMPRESA = :pCodigoEmpresa"
      " and DATAINICIAL between :pDataIni and :pDataFinal and TIPOIMPOSTO = :pTipoImposto order by DATAINICIAL",
      {empresa, faixa.Inicial, faixa.Final, imposto});
  std::vector<TCompetencias> apurados;
  for (; !periodos.Eof(); periodos.Next()) apurados.push_back({periodos["DATAINICIAL"].AsDateTime(), periodos["DATAFINAL"].AsDateTime()});
  return apurados;
}
