// Numbers in Brazilian form: "1.234,56". Rounding is half away from zero on the decimal value,
// and a rounded zero has no sign.
#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

// An exact amount with four decimals, for sums that must not drift.
class Currency {
 public:
  constexpr Currency() = default;
  explicit Currency(double value);
  static constexpr Currency FromUnits(std::int64_t ten_thousandths) {
    Currency result;
    result.units_ = ten_thousandths;
    return result;
  }

  constexpr std::int64_t Units() const { return units_; }
  constexpr double AsFloat() const { return static_cast<double>(units_) / 10000.0; }

  constexpr Currency operator+(Currency o) const { return FromUnits(units_ + o.units_); }
  constexpr Currency operator-(Currency o) const { return FromUnits(units_ - o.units_); }
  constexpr Currency operator-() const { return FromUnits(-units_); }
  constexpr Currency& operator+=(Currency o) { return units_ += o.units_, *this; }
  constexpr Currency& operator-=(Currency o) { return units_ -= o.units_, *this; }
  constexpr auto operator<=>(const Currency&) const = default;

 private:
  std::int64_t units_ = 0;
};

double RoundValor(double value, int decimals = 2);

// Masks of 0 (digit always), # (digit if any), one decimal point, a comma anywhere before it for
// groups of three. Other characters, and text in quotes, stand as they are. A second and a third
// section behind ";" serve negative numbers and zero. The text has comma and point as in Brazil.
std::string FormatFloat(std::string_view mask, double value);
// An amount of money: "1.234,56", the mask "#,##0.00".
std::string Dinheiro(double value);
inline std::string Dinheiro(Currency value) { return Dinheiro(value.AsFloat()); }
// The same for narrow columns, which have no room for the points of amounts above a limit: "123456789,00".
std::string Dinheiro(double value, int limit);

// The same number as an int; one that is too large raises EConvertError.
int ToInteger(std::int64_t value);

std::string IntToStr(std::int64_t value);
// The shortest text of the number: "1234,5".
std::string FloatToStr(double value);

// The strict forms raise EConvertError; "1.234,56" is read with and without its points,
// which part thousands and nothing else: "0.125" is refused.
int StrToInt(std::string_view text);
int StrToIntDef(std::string_view text, int fallback);
std::int64_t StrToInt64(std::string_view text);
std::int64_t StrToInt64Def(std::string_view text, std::int64_t fallback);
double StrToFloat(std::string_view text);
double StrToFloatDef(std::string_view text, double fallback);

// Quotient, or 0 when the divisor is 0.
double Dividir(double dividend, double divisor);
