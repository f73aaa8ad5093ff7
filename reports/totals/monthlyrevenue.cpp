/*
 * Checks the range of months, prints the header, month and total lines of a revenue statement, and
 * builds the query for revenue outside the fiscal postings. LerParametros has to run first, since
 * it sets the dates that a derived report walks. The total reuses the section of the months, with
 * its own text and no year.
 */
#include "reports/totals/monthlyrevenue.h"

void TFaturamentoMensal::LerParametros() {
  TDemonstrativoAssinado::LerParametros();
  const TDateTime inicial = RepParamDate("pCompetInicial"), final = RepParamDate("pCompetFinal");
  if (!inicial) throw Exception("Data inicial inválida.");
  if (!final) throw Exception("Data final inválida.");
  FDataInicial = StartOfTheMonth(inicial);
  // Both ends are widened to whole months: 15 March to 10 May becomes 1 March to 31 May.
  FDataFinal = EndOfTheMonth(final);
  VerificarOrdem();
  RepParam("pCompetFinal", DateToStr(FDataFinal));
}

void TFaturamentoMensal::ImprimirLogotipo() const {
  if (RepParamBoolean("pIncluirLogo")) RepPrintSection(8);
}

void TFaturamentoMensal::IniciarEmpresa() {
  QuebrarSeNaoCouber({{kEmpresa, 2}, {kTitulos}, {kMes}});
  RepetirCabecalho();
}

void TFaturamentoMensal::ImprimirMes(TDateTime mes) const {
  RepParam("RMes", UpperCase(NomeMes(MonthOf(mes))));
  RepParam("RAno", YearOf(mes));
  RepPrintSection(kMes);
}

void TFaturamentoMensal::ImprimirTotal() const {
  ReservarAssinaturas(kMes);
  RepParam("RMes", "TOTAL");
  RepParam("RAno", "");
  RepPrintSection(kMes);
}

std::string ConsultaOutrasReceitas(std::string_view operacoes, std::string_view estabs) {
  constexpr struct {
    const char *tabela, *data, *valor;
  } kDocumentos[] = {{"EFDF100DEMAISDOC", "DATALCTOFIS", "VALOROPER"},
                     {"EFDUNIDIMOBVENDIDA", "COMPRECEB", "VLTOTREC"},
                     {"EFDINCORPIMOBRET", "DATALCTOFIS", "RECRECEBRET"}};
  // Ends with the grouping, so it must be the last piece of each select.
  const std::string filtro = FilterInterval("O.CODIGOOPERACAOFIS", operacoes, TInclusion::Codes) +
                             FilterInterval("E.CODIGOESTAB", estabs, TInclusion::Codes) + " group by O.CODIGOOPERACAOFIS";
  TStrings consultas;
  for (const auto& [tabela, data, valor] : kDocumentos)
    consultas.push_back(Format("select O.CODIGOOPERACAOFIS, cast(sum(E.%s) as numeric(14,2)) SOMA from OPERACAOFIS O"
                               " join %s E on E.FORMAFATURAMENTO like '%%' || cast(O.CODIGOOPERACAOFIS as varchar(10)) || '%%'"
                               " where E.CODIGOEMPRESA = :pCodigoEmpresa and E.%s between :pDataInicial and :pDataFinal",
                               {valor, tabela, data}) +
                        filtro);
  // Each select groups only its own table, so an operation found in all three comes back as three
  // rows that the caller has to add up.
  return Join(consultas, " union all ");
}
