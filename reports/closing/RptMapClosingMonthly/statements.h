// Statements that data providers return: lines with the columns SEQ, DESCRICAO (or DESCR) and a value.
#pragma once

#include "reports/closing/RptMapClosingMonthly/context.h"

namespace RptMapClosingMonthly {

struct TDemonstrativo {
  std::string_view TextoColuna = "Descrição";
  // Lines without a positive value are left out; otherwise they show an empty one.
  bool SomentePositivos = false;
  // A further condition on the lines, which headings must meet too.
  std::string FiltroAdicional = {};
  // The sequence numbers print as blanks of their width.
  bool OcultarSequencia = false;
};

// Prints a statement as a table of the present block. A line without a sequence is a heading, and prints when
// another line follows it. The value column is VALOR, or the last one.
void ImprimirDemonstrativo(TMapa& mapa, TnClientDataSet& linhas, const TDemonstrativo& opcoes = {});
// The same lines with the positive values of one column.
void ImprimirDemonstrativo(TMapa& mapa, TnClientDataSet& linhas, const TField& valor);

// The name of the value column of a month, "Mar2015", and of a part of it, "2º Dec. Mar2015" or "1ª Qui. Mar2015".
std::string NomeMesAno(TDateTime data);
std::string NomeColunaPeriodo(TDateTime inicio, TDateTime fim);
// The value column of the part of the month that begins on a date. The parts are the result's last columns:
// three ten-day periods, two fortnights, or the month as a whole.
TField ColunaDoPeriodo(const TnClientDataSet& linhas, TDateTime inicio);

}  // namespace RptMapClosingMonthly
