#include "platform/apphelpers/periods.h"

#include <algorithm>

namespace {

TDateTime StartOf(TPeriodicidade kind, TDateTime date) {
  switch (kind) {
    case TPeriodicidade::Dia: return date.Date();
    case TPeriodicidade::Quinzena: return StartOfTheMonth(date) + (DayOf(date) > 15 ? 15 : 0);
    case TPeriodicidade::Mes: break;
    case TPeriodicidade::Trimestre: return EncodeDate(YearOf(date), (MonthOf(date) - 1) / 3 * 3 + 1, 1);
    case TPeriodicidade::Ano: return StartOfTheYear(date);
  }
  return StartOfTheMonth(date);
}

TDateTime EndOf(TPeriodicidade kind, TDateTime date) {
  switch (kind) {
    case TPeriodicidade::Dia: return date.Date();
    case TPeriodicidade::Quinzena: return DayOf(date) > 15 ? EndOfTheMonth(date) : StartOfTheMonth(date) + 14;
    case TPeriodicidade::Mes: break;
    case TPeriodicidade::Trimestre: return EndOfTheMonth(IncMonth(StartOf(kind, date), 2));
    case TPeriodicidade::Ano: return EndOfTheYear(date);
  }
  return EndOfTheMonth(date);
}

}  // namespace

TnClientDataSet GerarDataPeriodo(TDateTime start, TDateTime end, TPeriodicidade kind) {
  TnClientDataSet periods({{"Seq", ftInteger}, {"DataInicial", ftDate}, {"DataFinal", ftDate}});
  int seq = 0;
  for (TDateTime from = start.Date(); from <= end;) {
    const TDateTime to = std::min(EndOf(kind, from), end.Date());
    periods.AppendRecord({++seq, from, to});
    from = to + 1;
  }
  periods.First();
  return periods;
}

bool ValidarDataPeriodo(TPeriodicidade kind, TDateTime start, TDateTime end) {
  return start <= end && StartOf(kind, start) == start.Date() && EndOf(kind, end) == end.Date();
}
