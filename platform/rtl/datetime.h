// Calendar dates held as days since 30/12/1899, the date zero, with the time of day as a fraction.
#pragma once

#include <compare>
#include <string>
#include <string_view>

class TDateTime {
 public:
  constexpr TDateTime() = default;
  explicit constexpr TDateTime(double days) : days_(days) {}

  constexpr double Days() const { return days_; }
  // The date without its time.
  TDateTime Date() const;
  // False for date zero, which stands for "no date".
  explicit constexpr operator bool() const { return days_ != 0; }

  constexpr TDateTime operator+(double days) const { return TDateTime(days_ + days); }
  constexpr TDateTime operator-(double days) const { return TDateTime(days_ - days); }
  constexpr double operator-(TDateTime other) const { return days_ - other.days_; }
  constexpr auto operator<=>(const TDateTime&) const = default;

 private:
  double days_ = 0;
};

// The days from one date to another, both of them counted.
struct TDatasPeriodo {
  TDateTime Inicial, Final;
};

// Raises EConvertError when there is no such day.
TDateTime EncodeDate(int year, int month, int day);
TDateTime EncodeDateTime(int year, int month, int day, int hour, int minute, int second);
struct TDateParts {
  int year, month, day;
};
// Raises for a date farther away than a calendar's years reach, as does all that needs the parts of a date.
TDateParts DecodeDate(TDateTime date);
int YearOf(TDateTime date);
int MonthOf(TDateTime date);
int DayOf(TDateTime date);
int DaysInMonth(int year, int month);

TDateTime StartOfTheMonth(TDateTime date);
// The last day of the month, without a time: as the end of a range it holds the whole day.
TDateTime EndOfTheMonth(TDateTime date);
TDateTime StartOfTheYear(TDateTime date);
TDateTime EndOfTheYear(TDateTime date);
// The same day of another month, or that month's last day when it is shorter.
TDateTime IncMonth(TDateTime date, int months = 1);
TDateTime Date();
TDateTime Now();
// Fixes the clock, for a print that must come out the same again; date zero lets it run.
void SetNow(TDateTime moment);

// Months of the range, both end months counted.
int MonthsBetween(TDateTime start, TDateTime end);
// "Janeiro" to "Dezembro"; empty for any other number.
std::string NomeMes(int month);

// dd/mm/yyyy; date zero gives "30/12/1899". The second form adds the time when there is one.
std::string DateToStr(TDateTime date);
std::string DateTimeToStr(TDateTime date);
// mm/yyyy.
std::string MesAno(TDateTime date);
// Masks of d, dd, m, mm, mmm, mmmm, yy, yyyy, hh, nn, ss in any case; text in double quotes stays.
std::string FormatDateTime(std::string_view mask, TDateTime date);
// Reads dd/mm/yyyy (or yy), with an optional time. The strict form raises EConvertError.
TDateTime StrToDate(std::string_view text);
TDateTime StrToDateDef(std::string_view text, TDateTime fallback);
