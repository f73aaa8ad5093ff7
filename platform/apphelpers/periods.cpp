/*
 * Works out calendar periods and checks ranges of dates. StartOf and EndOf give the first and last
 * day of the period around a date; GerarDataPeriodo, ValidarDataPeriodo and DefinirPeriodo rest on
 * them, so the two must agree for each kind.
 */
#include "platform/apphelpers/periods.h"

#include <algorithm>

#include "platform/rtl/object.h"

namespace {

TDateTime StartOf(TPeriodicidade kind, TDateTime date) {
  switch (kind) {
    case TPeriodicidade::Dia: return date.Date();
    // Day 11 gives 10 / 10 = 1 and so starts on the 11th. Day 31 would give 3; the limit of 2
    // keeps it in the part that starts on the 21st.
    case TPeriodicidade::Decendio: return StartOfTheMonth(date) + std::min((DayOf(date) - 1) / 10, 2) * 10;
    case TPeriodicidade::Quinzena: return StartOfTheMonth(date) + (DayOf(date) > 15 ? 15 : 0);
    case TPeriodicidade::Mes: break;
    // August gives (8 - 1) / 3 * 3 + 1 = 7, so its quarter starts in July.
    case TPeriodicidade::Trimestre: return EncodeDate(YearOf(date), (MonthOf(date) - 1) / 3 * 3 + 1, 1);
    case TPeriodicidade::Ano: return StartOfTheYear(date);
  }
  return StartOfTheMonth(date);
}

TDateTime EndOf(TPeriodicidade kind, TDateTime date) {
  switch (kind) {
    case TPeriodicidade::Dia: return date.Date();
    // The third part runs to the end of the month whatever its length; only the first two have ten
    // days.
    case TPeriodicidade::Decendio: return DayOf(date) > 20 ? EndOfTheMonth(date) : StartOf(kind, date) + 9;
    case TPeriodicidade::Quinzena: return DayOf(date) > 15 ? EndOfTheMonth(date) : StartOfTheMonth(date) + 14;
    case TPeriodicidade::Mes: break;
    case TPeriodicidade::Trimestre: return EndOfTheMonth(IncMonth(StartOf(kind, date), 2));
    case TPeriodicidade::Ano: return EndOfTheYear(date);
  }
  return EndOfTheMonth(date);
}

}  // namespace

TPeriodicidade LerPeriodicidade(int number) {
  // The cast accepts any number, so the cases decide which are valid: 6 matches none and ends at
  // the throw.
  switch (const auto kind = static_cast<TPeriodicidade>(number)) {
    case TPeriodicidade::Dia:
    case TPeriodicidade::Quinzena:
    case TPeriodicidade::Mes:
    case TPeriodicidade::Trimestre:
    case TPeriodicidade::Ano:
    case TPeriodicidade::Decendio: return kind;
  }
  throw Exception("Totalização inválida: " + IntToStr(number));
}

TnClientDataSet GerarDataPeriodo(TDateTime start, TDateTime end, TPeriodicidade kind) {
  TnClientDataSet periods({{"Seq", ftInteger}, {"DataInicial", ftDate}, {"DataFinal", ftDate}});
  int seq = 0;
  for (TDateTime from = start.Date(); from <= end;) {
    // By months, 10/01/2024 to 15/02/2024 gives two rows: 10/01 to 31/01 and 01/02 to 15/02. An
    // end on a day before the start gives no rows.
    const TDateTime to = std::min(EndOf(kind, from), end.Date());
    periods.AppendRecord({++seq, from, to});
    from = to + 1;
  }
  periods.First();
  return periods;
}

std::string TextoDatas(TDateTime start, TDateTime end) { return DateToStr(start) + " a " + DateToStr(end); }

void VerificarPeriodo(TDateTime start, TDateTime end, const char* wrong_order) {
  // Both dates are tested before their order, so wrong_order is reported only when both are given.
  // Equal dates pass.
  if (!start) throw Exception("Data inicial inválida.");
  if (!end) throw Exception("Data final inválida.");
  if (end < start) throw Exception(wrong_order);
}

bool ValidarDataPeriodo(TPeriodicidade kind, TDateTime start, TDateTime end) {
  // Testing the two limits is enough, since the periods between them adjoin. By months, 01/01/2024
  // to 29/02/2024 passes, and an end on 15/02 fails because EndOf gives 29/02.
  return start <= end && StartOf(kind, start) == start.Date() && EndOf(kind, end) == end.Date();
}

TDatasPeriodo DefinirPeriodo(TDateTime date, TPeriodicidade kind) { return {StartOf(kind, date), EndOf(kind, date)}; }
