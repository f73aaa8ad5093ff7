/*
 * Rounds decimal values, prints them by mask and reads Brazilian number text. Rounding goes
 * through RoundedUnits, which turns a size without sign into a whole count of the last decimal's
 * units; callers pass the absolute value and put the sign back afterwards. Printing then works on
 * the digits of that whole number, so no second rounding can creep in. Reading comes in strict
 * forms that raise EConvertError and in Def forms that return a fallback, both built on the same
 * parsers.
 */
#include "platform/rtl/numbers.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "platform/rtl/object.h"
#include "platform/rtl/text.h"

namespace {

constexpr std::array<double, 16> kPowers = {1e0, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15};

// The clamp keeps the index inside the table.
double Power(int decimals) { return kPowers[static_cast<std::size_t>(std::clamp(decimals, 0, 15))]; }

// The size of the number in units of the last decimal, rounded on its decimal digits. A double holds
// 15 of them for certain, so the noise behind them is cut first: 1.005 is a tie, and so is a sum that
// should have been 1.005.
std::uint64_t RoundedOnDigits(double size, int decimals) {
  // The text has a fixed layout: one digit, the point, fourteen digits, then "e" at 16 and the
  // exponent with its sign from 17. The positions below depend on it.
  std::array<char, 32> text;
  std::snprintf(text.data(), text.size(), "%.14e", size);
  std::uint64_t digits = static_cast<std::uint64_t>(text[0] - '0');
  for (std::size_t i = 2; i < 16; ++i) digits = digits * 10 + static_cast<std::uint64_t>(text[i] - '0');
  // How many of the 15 digits lie behind the last decimal wanted. For 1.005 and 2 decimals that is
  // 12: eleven are cut, which leaves 1005, and the last one rounds it to 101.
  int drop = 14 - std::atoi(text.data() + 17) - decimals;
  // More decimals are wanted than there are digits, so zeros are added.
  for (; drop < 0; ++drop) digits *= 10;
  for (; drop > 1 && digits; --drop) digits /= 10;
  // The digits ran out before the cut was complete: the number is far below half a unit.
  if (drop > 1) return 0;
  return drop == 1 ? (digits + 5) / 10 : digits;
}

std::uint64_t RoundedUnits(double size, int decimals) {
  const double scaled = size * Power(decimals);
  // The negated test also refuses NaN. The limit lies below the largest signed 64-bit number, so
  // Currency can cast the result.
  if (!(scaled < 9e18)) throw Exception("Número fora do intervalo: " + std::to_string(size));
  const double whole = std::floor(scaled), rest = scaled - whole;
  // Only values close to a tie need the slower way through text: 1.005 * 100 comes out just under
  // 100.5 and would round down here. From 1e15 units on, 15 digits no longer reach the last unit,
  // so those are rounded directly.
  if (scaled < 1e15 && std::fabs(rest - 0.5) <= scaled * 1e-14 + 1e-15) return RoundedOnDigits(size, decimals);
  return static_cast<std::uint64_t>(whole) + (rest > 0.5 ? 1 : 0);
}

// One section of a mask: what to print around and between its digits.
struct Mask {
  // The decimals are the most that print, and the least ones print even as zeros: 0.00## gives 4
  // and 2. The least whole digits run from the first 0 to the point.
  int decimals = 0, least_decimals = 0, least_whole = 0;
  bool groups = false;
};

bool IsDigitPlace(char c) { return c == '0' || c == '#'; }

// Length of the quoted text that starts here, with its quotes; 0 when none does.
std::size_t Quoted(std::string_view mask, std::size_t at) {
  if (mask[at] != '"' && mask[at] != '\'') return 0;
  return std::min(mask.find(mask[at], at + 1), mask.size() - 1) - at + 1;
}

Mask ReadMask(std::string_view mask) {
  Mask result;
  bool behind_point = false, zero_seen = false;
  for (std::size_t i = 0; i < mask.size(); ++i) {
    if (const auto quoted = Quoted(mask, i)) {
      i += quoted - 1;
    } else if (IsDigitPlace(mask[i])) {
      if (behind_point) {
        ++result.decimals;
        // A 0 also makes the # places before it obligatory.
        if (mask[i] == '0') result.least_decimals = result.decimals;
      } else {
        zero_seen = zero_seen || mask[i] == '0';
        // Once a 0 was seen, a later # counts as well, since a place to its right cannot stay
        // empty.
        if (zero_seen) ++result.least_whole;
      }
    } else if (mask[i] == '.') {
      behind_point = true;
    } else if (mask[i] == ',') {
      // The comma's position does not matter; one anywhere outside quotes turns grouping on.
      result.groups = true;
    }
  }
  return result;
}

// The digits before and behind the comma, as many as the mask asks for.
std::pair<std::string, std::string> DigitsFor(const Mask& shape, std::uint64_t units) {
  std::string digits = std::to_string(units);
  const auto decimals = static_cast<std::size_t>(shape.decimals);
  // Fills up to one digit more than the decimals, so the split below always has a whole part: 5
  // units with 2 decimals become 005, then 0 and 05.
  if (digits.size() <= decimals) digits.insert(0, decimals + 1 - digits.size(), '0');
  std::string whole = digits.substr(0, digits.size() - decimals), fraction = digits.substr(digits.size() - decimals);
  // A lone zero is dropped and comes back only if the mask has a 0 there: with #.## the value 0.5
  // prints as ",5".
  if (whole == "0") whole.clear();
  while (static_cast<int>(fraction.size()) > shape.least_decimals && fraction.back() == '0') fraction.pop_back();
  return {PreencherEsquerda(whole, shape.least_whole, "0"), fraction};
}

int WholePlaces(std::string_view mask) {
  int places = 0;
  for (std::size_t i = 0; i < mask.size() && mask[i] != '.'; ++i) {
    if (const auto quoted = Quoted(mask, i)) i += quoted - 1;
    else places += IsDigitPlace(mask[i]);
  }
  return places;
}

// Gives an empty view when the mask has no such section, which FormatFloat takes as a sign to stay
// with the first one.
std::string_view Section(std::string_view mask, int index) {
  for (; index > 0; --index) {
    const auto end = mask.find(';');
    if (end == std::string_view::npos) return {};
    mask.remove_prefix(end + 1);
  }
  return mask.substr(0, mask.find(';'));
}

}  // namespace

// Keeps four decimals as a whole number. The sign is set aside first, so ties go away from zero on
// both sides: -1.00005 becomes -10001 units.
Currency::Currency(double value) {
  const auto units = static_cast<std::int64_t>(RoundedUnits(std::fabs(value), 4));
  units_ = value < 0 ? -units : units;
}

double RoundValor(double value, int decimals) {
  const double size = static_cast<double>(RoundedUnits(std::fabs(value), decimals)) / Power(decimals);
  // The test for zero avoids a negative zero when a small negative value rounds away.
  return value < 0 && size != 0 ? -size : size;
}

// Reports print little else, so that it is written without a mask, from the last digit to the first.
std::string Dinheiro(double value) {
  const std::uint64_t units = RoundedUnits(std::fabs(value), 2);
  std::array<char, 32> text;
  char *const end = text.data() + text.size(), *start = end;
  std::uint64_t left = units;
  // At least three digits are written, so 5 cents print as 0,05. Separators go in before the digit
  // to their left: 1234567 units give 12.345,67.
  for (int digits = 0; digits < 3 || left > 0; ++digits, left /= 10) {
    if (digits == 2) *--start = ',';
    else if (digits > 2 && digits % 3 == 2) *--start = '.';
    *--start = static_cast<char>('0' + left % 10);
  }
  // The sign depends on the rounded amount, so -0.001 prints as 0,00.
  if (value < 0 && units != 0) *--start = '-';
  return {start, end};
}

// Above the limit the grouping points are left out to save width: with a limit of 999999, a
// million prints as 1000000,00.
std::string Dinheiro(double value, int limit) { return value > limit ? FormatFloat("0.00", value) : Dinheiro(value); }

std::string FormatFloat(std::string_view whole_mask, double value) {
  if (whole_mask == "#,##0.00") return Dinheiro(value);
  const std::string_view first = Section(whole_mask, 0);
  std::string_view mask = first;
  Mask shape = ReadMask(mask);
  std::uint64_t units = RoundedUnits(std::fabs(value), shape.decimals);
  bool negative = value < 0 && units != 0;
  // The section is chosen after rounding, so -0.004 under a mask of two decimals counts as zero.
  // An empty section falls back to the first: with 0.00;;- a zero prints as "-" and a negative
  // number keeps its minus.
  const std::string_view special = units == 0 ? Section(whole_mask, 2) : negative ? Section(whole_mask, 1) : std::string_view();
  if (!special.empty()) {
    mask = special;
    shape = ReadMask(mask);
    // The chosen section may have other decimals, so the value is rounded again from the start.
    // Its own text stands for the sign: 0.00;(0.00) prints -5 as (5,00).
    units = RoundedUnits(std::fabs(value), shape.decimals);
    negative = false;
  }

  const auto [whole, fraction] = DigitsFor(shape, units);
  int places = WholePlaces(mask);  // digits beyond them stand before the first one
  std::string result;
  std::size_t next_whole = 0, next_fraction = 0;
  bool behind_point = false, digits_started = false;
  // Writes whole digits until the given number of them is left, and nothing when the number is
  // shorter than that. A grouping point follows wherever a multiple of three remains.
  const auto put_whole = [&](std::size_t left_after) {
    while (whole.size() - next_whole > left_after) {
      result += whole[next_whole++];
      const auto left = whole.size() - next_whole;
      if (shape.groups && left && left % 3 == 0) result += '.';
    }
  };
  for (std::size_t i = 0; i < mask.size(); ++i) {
    const char c = mask[i];
    if (const auto quoted = Quoted(mask, i)) {
      result += mask.substr(i + 1, quoted - 2);
      i += quoted - 1;
    } else if (IsDigitPlace(c) && !behind_point) {
      digits_started = true;
      // Leaves as many digits as there are places still to come, which aligns the number to the
      // right: 1234 under 00/00 gives 12/34.
      put_whole(static_cast<std::size_t>(--places));
    } else if (IsDigitPlace(c)) {
      if (next_fraction < fraction.size()) result += fraction[next_fraction++];
    } else if (c == '.' && !behind_point) {
      // Writes out whole digits not yet placed, as in .00, which has no whole places: 12.5 still
      // prints as 12,50.
      put_whole(0);
      behind_point = true;
      // No comma without decimals behind it: 3 under 0.## prints as 3.
      if (!fraction.empty()) result += ',';
    } else if (c == ' ' && digits_started && places > 0) {
      // A blank among the digit places is a slip of the mask's author, not a text.
    } else if (c != ',') {
      result += c;
    }
  }
  return negative ? "-" + result : result;
}

int ToInteger(std::int64_t value) {
  // A value that does not fit changes in the cast, and the comparison finds it: 2147483648 comes
  // back negative.
  const int result = static_cast<int>(value);
  if (result != value) throw EConvertError("Número inteiro fora do intervalo: " + std::to_string(value));
  return result;
}

std::string IntToStr(std::int64_t value) { return std::to_string(value); }

std::string FloatToStr(double value) {
  std::array<char, 400> text;
  // Fifteen significant digits cut the binary noise, so 0.1 + 0.2 prints as 0,3.
  std::snprintf(text.data(), text.size(), "%.15g", value);
  std::string result = text.data();
  if (result.find('e') != std::string::npos) {
    // Very large and very small numbers are written out without an exponent. They are read back
    // from the rounded text, not taken from the value, so the noise stays cut.
    const auto end = std::to_chars(text.data(), text.data() + text.size(), std::strtod(text.data(), nullptr), std::chars_format::fixed);
    result.assign(text.data(), end.ptr);
  }
  std::replace(result.begin(), result.end(), '.', ',');
  return result == "-0" ? "0" : result;
}

namespace {

template <class Number>
bool ReadWhole(const std::string& text, Number& result) {
  const char *start = text.data(), *end = start + text.size();
  if (start != end && *start == '+') ++start;
  // The parse must reach the end of the text, so "12a" is refused, and so is a number too large
  // for the type.
  const auto [stop, error] = std::from_chars(start, end, result);
  return error == std::errc() && stop == end && start != end;
}

// A point is read only where it parts groups of three, so that "1.5" is an error and not 15. Nobody writes a thousand
// with a leading zero: "0.125" is no Brazilian number either.
bool ReadFloat(std::string_view text, double& result) {
  std::string number = Trim(text);
  const auto comma = std::min(number.find(','), number.size());
  for (auto point = number.find('.'); point != std::string::npos; point = number.find('.', point + 1)) {
    // Each point must stand a multiple of four characters before the comma or the end: in
    // 1.234.567,8 the distances are 8 and 4. A point behind the comma is refused.
    if (point > comma || (comma - point) % 4 != 0) return false;
  }
  const auto first_digit = number.find_first_of("0123456789"), first_point = number.find('.');
  // One to three digits must come before the first point, so 1234.567 is refused.
  if (first_point != std::string::npos && (first_point <= first_digit || first_point > first_digit + 3 || number[first_digit] == '0')) return false;
  std::erase(number, '.');
  std::replace(number.begin(), number.end(), ',', '.');
  // The parser below would also take "inf", "nan" and exponents; this check keeps them out.
  if (number.find_first_not_of("+-0123456789.") != std::string::npos) return false;
  return ReadWhole(number, result);
}

template <class Number>
Number StrictWhole(std::string_view text) {
  Number result = 0;
  if (Trim(text).empty()) throw EConvertError("Falta um número");
  if (!ReadWhole(Trim(text), result)) throw EConvertError("'" + std::string(text) + "' não é um número inteiro válido");
  return result;
}

// Text that is empty, malformed or too large for the type gives the fallback: 3000000000 does so
// for an int but not for a 64-bit number.
template <class Number>
Number WholeOr(std::string_view text, Number fallback) {
  Number result = 0;
  return ReadWhole(Trim(text), result) ? result : fallback;
}

}  // namespace

int StrToInt(std::string_view text) { return StrictWhole<int>(text); }
int StrToIntDef(std::string_view text, int fallback) { return WholeOr(text, fallback); }
std::int64_t StrToInt64(std::string_view text) { return StrictWhole<std::int64_t>(text); }
std::int64_t StrToInt64Def(std::string_view text, std::int64_t fallback) { return WholeOr(text, fallback); }

double StrToFloat(std::string_view text) {
  double result = 0;
  if (Trim(text).empty()) throw EConvertError("Falta um número");
  // The message quotes the text as it came, before trimming.
  if (!ReadFloat(text, result)) throw EConvertError("'" + std::string(text) + "' não é um número válido");
  return result;
}

double StrToFloatDef(std::string_view text, double fallback) {
  double result = 0;
  return ReadFloat(text, result) ? result : fallback;
}

// A zero divisor gives 0 instead of infinity or NaN, so a share of an empty total prints as zero.
double Dividir(double dividend, double divisor) { return divisor == 0 ? 0 : dividend / divisor; }
