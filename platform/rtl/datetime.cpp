/*
 * Converts between a day count and calendar fields, and reads and writes dates as Brazilian text.
 * What needs the fields of a date goes through DecodeDate and its range check in Calendar; what
 * builds a date from fields goes through EncodeDate, which rejects days that do not exist. The
 * time of day travels as a fraction, which Seconds turns back into whole seconds for printing. The
 * one shared state is the fixed moment that SetNow stores and Now returns in place of the system
 * clock.
 */
#include "platform/rtl/datetime.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <cstdio>

#include "platform/rtl/object.h"
#include "platform/rtl/text.h"
#include "platform/rtl/textreader.h"
#include "platform/rtl/variant.h"

namespace {

// Days between 30/12/1899 and 01/01/1970.
constexpr int kEpoch = 25569;

constexpr std::array<std::string_view, 12> kMonths = {"Janeiro", "Fevereiro", "Março",    "Abril",   "Maio",     "Junho",
                                                      "Julho",   "Agosto",    "Setembro", "Outubro", "Novembro", "Dezembro"};

// Date zero means that the clock runs, as a zero date converts to false.
TDateTime fixed_now;

// Floor, not truncation, finds the day of dates before day zero: -0.25 lies on day -1, 29/12/1899,
// at 18:00.
std::chrono::year_month_day Calendar(TDateTime date) {
  using std::chrono::sys_days, std::chrono::year;
  constexpr sys_days first = year::min() / 1 / 1, last = year::max() / 12 / 31;
  const double day = std::floor(date.Days()) - kEpoch;
  // Written as a negated range test so that NaN, which fails both comparisons, is refused too. The
  // cast to int below depends on this check.
  if (!(day >= first.time_since_epoch().count() && day <= last.time_since_epoch().count()))
    throw EConvertError("Data fora do intervalo: " + FloatToStr(date.Days()) + " dias");
  return sys_days{std::chrono::days{static_cast<int>(day)}};
}

// Seconds since midnight, rounded because most of them have no exact fraction of a day. The last
// half second would round to 86400 and print as 24:00:00 on the old day, so it stays at 86399.
int Seconds(TDateTime date) { return static_cast<int>(std::min(86399.0, std::round((date.Days() - std::floor(date.Days())) * 86400))); }

std::string Padded(int number, std::size_t width) {
  std::string digits = std::to_string(number);
  if (digits.size() < width) digits.insert(0, width - digits.size(), '0');
  return digits;
}

// A number of one digit or two.
bool TakeShort(TTextReader& reader, int& number) {
  // The length is tested as well as the value: no digits at all would otherwise pass as 0, and
  // "012" as 12.
  const auto digits = reader.TakeDigits();
  number = StrToIntDef(digits, 0);
  return digits.size() == 1 || digits.size() == 2;
}

// Reads a date text; false when it is none.
bool Parse(std::string_view text, TDateTime& result) {
  TTextReader reader(text, "");
  int day = 0, month = 0, hour = 0, minute = 0, second = 0;
  if (!TakeShort(reader, day) || !reader.Take("/") || !TakeShort(reader, month) || !reader.Take("/")) return false;
  const auto digits = reader.TakeDigits();
  int year = StrToIntDef(digits, 0);
  // Two digits are placed between 1950 and 2049: 49 becomes 2049 and 50 becomes 1950.
  if (digits.size() == 2) year += year < 50 ? 2000 : 1900;
  else if (digits.size() != 4) return false;
  // An hour needs its minutes, while the seconds may be left out and then stay 0.
  if (!reader.AtEnd()) {
    if (!TakeShort(reader, hour) || !reader.Take(":") || !TakeShort(reader, minute)) return false;
    if (reader.Take(":") && !TakeShort(reader, second)) return false;
  }
  // The month is tested before DaysInMonth is called, which needs one from 1 to 12.
  if (!reader.AtEnd() || day < 1 || month < 1 || month > 12 || day > DaysInMonth(year, month)) return false;
  if (hour > 23 || minute > 59 || second > 59) return false;
  // All fields are checked by now, so the encoding does not throw and StrToDateDef can rely on a
  // plain false for bad text.
  result = EncodeDateTime(year, month, day, hour, minute, second);
  return true;
}

}  // namespace

TDateTime TDateTime::Date() const { return TDateTime(std::floor(days_)); }

TDateTime EncodeDate(int year, int month, int day) {
  // The calendar's year type is narrower than int, so a year too large for it comes back changed.
  // Without this comparison it would pass as some other, valid year.
  const bool far = year != static_cast<int>(std::chrono::year{year});  // beyond what a year can hold
  if (far || month < 1 || month > 12 || day < 1 || day > DaysInMonth(year, month))
    throw EConvertError(Format("%d/%d/%d não é uma data válida", {day, month, year}));
  const std::chrono::sys_days days = std::chrono::year{year} / month / day;
  return TDateTime(static_cast<double>(days.time_since_epoch().count() + kEpoch));
}

TDateTime EncodeDateTime(int year, int month, int day, int hour, int minute, int second) {
  // The time is not checked here: 6 hours add 0.25, and 24 hours would carry into the next day.
  return EncodeDate(year, month, day) + (hour * 3600 + minute * 60 + second) / 86400.0;
}

TDateParts DecodeDate(TDateTime date) {
  const auto parts = Calendar(date);
  return {static_cast<int>(parts.year()), static_cast<int>(static_cast<unsigned>(parts.month())),
          static_cast<int>(static_cast<unsigned>(parts.day()))};
}

int YearOf(TDateTime date) { return DecodeDate(date).year; }
int MonthOf(TDateTime date) { return DecodeDate(date).month; }
int DayOf(TDateTime date) { return DecodeDate(date).day; }

// Takes leap years from the calendar, so 2024 and 2 give 29. The month must be from 1 to 12.
int DaysInMonth(int year, int month) {
  const std::chrono::year_month_day_last last = std::chrono::year{year} / month / std::chrono::last;
  return static_cast<int>(static_cast<unsigned>(last.day()));
}

// Goes back by the days already passed, 14 for the 15th, and drops the time.
TDateTime StartOfTheMonth(TDateTime date) { return date.Date() - (DayOf(date) - 1); }

TDateTime EndOfTheMonth(TDateTime date) {
  const auto parts = DecodeDate(date);
  return EncodeDate(parts.year, parts.month, DaysInMonth(parts.year, parts.month));
}

TDateTime StartOfTheYear(TDateTime date) { return EncodeDate(YearOf(date), 1, 1); }
TDateTime EndOfTheYear(TDateTime date) { return EncodeDate(YearOf(date), 12, 31); }

TDateTime IncMonth(TDateTime date, int months) {
  const auto parts = DecodeDate(date);
  // Counts months from year 0 with January as 0, so that years carry by themselves: November 2023
  // plus 3 is 24289, which is 2024 * 12 + 1, February 2024. The wide type keeps a large step from
  // overflowing.
  const std::int64_t total = std::int64_t{parts.year} * 12 + parts.month - 1 + months;
  const int year = static_cast<int>(total / 12), month = static_cast<int>(total % 12) + 1;
  // 31/01/2024 plus one month gives 29/02/2024, and the time of day is added back.
  return EncodeDate(year, month, std::min(parts.day, DaysInMonth(year, month))) + (date - date.Date());
}

TDateTime Date() { return Now().Date(); }

TDateTime Now() {
  if (fixed_now) return fixed_now;
  const std::time_t seconds = std::time(nullptr);
  std::tm local{};
  localtime_r(&seconds, &local);
  // The system may report second 60 for a leap second; it is held at 59 to stay within the minute.
  return EncodeDateTime(local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, std::min(local.tm_sec, 59));
}

void SetNow(TDateTime moment) { fixed_now = moment; }

// The days play no part: 30/11/2023 to 01/02/2024 gives 12 + 2 - 11 + 1 = 4. An end in an earlier
// month gives zero or less.
int MonthsBetween(TDateTime start, TDateTime end) {
  const auto a = DecodeDate(start), b = DecodeDate(end);
  return (b.year - a.year) * 12 + b.month - a.month + 1;
}

std::string MesAno(TDateTime date) { return FormatDateTime("mm/yyyy", date); }

std::string NomeMes(int month) { return month >= 1 && month <= 12 ? std::string(kMonths[static_cast<std::size_t>(month) - 1]) : ""; }

std::string DateToStr(TDateTime date) {
  const auto parts = DecodeDate(date);
  return Padded(parts.day, 2) + "/" + Padded(parts.month, 2) + "/" + Padded(parts.year, 4);
}

// The test is on rounded seconds, so a fraction below half a second counts as no time.
std::string DateTimeToStr(TDateTime date) { return Seconds(date) == 0 ? DateToStr(date) : FormatDateTime("dd/mm/yyyy hh:nn:ss", date); }

std::string FormatDateTime(std::string_view mask, TDateTime date) {
  const auto parts = DecodeDate(date);
  const int seconds = Seconds(date);
  std::string result;
  // Tells minutes from months for the letter m: after an hour it means minutes, as in hh:mm.
  // Separators and quoted text leave the flag alone, while the next date or time letter sets it
  // anew.
  bool after_hour = false;
  for (std::size_t i = 0; i < mask.size();) {
    const char letter = FoldByte(mask[i], '\0');
    std::size_t count = 1;
    while (i + count < mask.size() && FoldByte(mask[i + count], '\0') == letter) ++count;
    const std::size_t width = count > 1 ? 2 : 1;
    if (letter == '"' || letter == '\'') {
      // A quote that is never closed runs to the end of the mask, and the step past it then ends
      // the loop.
      const auto end = std::min(mask.find(mask[i], i + 1), mask.size());
      result += mask.substr(i + 1, end - i - 1);
      i = end + 1;
      continue;
    }
    if (letter == 'd') {
      result += Padded(parts.day, width);
    } else if (letter == 'm' && !after_hour) {
      // One to four letters print February as 2, 02, fev and fevereiro.
      if (count < 3) result += Padded(parts.month, width);
      else result += Copy(LowerCase(NomeMes(parts.month)), 1, count == 3 ? 3 : 9);
    } else if (letter == 'y') {
      result += count > 2 ? Padded(parts.year, 4) : Padded(parts.year % 100, 2);
    } else if (letter == 'h') {
      result += Padded(seconds / 3600, width);
    } else if (letter == 'n' || letter == 'm') {
      // An m gets here only behind an hour, as the month branch above takes the others.
      result += Padded(seconds / 60 % 60, width);
    } else if (letter == 's') {
      result += Padded(seconds % 60, width);
    } else {
      result += mask.substr(i, count);
      i += count;
      continue;
    }
    after_hour = letter == 'h';
    i += count;
  }
  return result;
}

TDateTime StrToDate(std::string_view text) {
  TDateTime result;
  if (Trim(text).empty()) throw EConvertError("Falta uma data");
  if (!Parse(text, result)) throw EConvertError("'" + std::string(text) + "' não é uma data válida");
  return result;
}

TDateTime StrToDateDef(std::string_view text, TDateTime fallback) {
  TDateTime result;
  // Empty text gives the fallback as well, where StrToDate raises.
  return Parse(text, result) ? result : fallback;
}
