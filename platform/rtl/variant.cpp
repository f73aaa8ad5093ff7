/*
 * Converts the stored value on request, depending on its kind. AsFloat is the common path: whole
 * numbers, currency, dates and truth values fall back on it where no exact route exists. Integers,
 * currency units and texts of plain digits have such routes, because a double holds only about 15
 * digits safely.
 */
#include "platform/rtl/variant.h"

#include <charconv>
#include <cmath>

#include "platform/rtl/object.h"
#include "platform/rtl/text.h"

std::int64_t Variant::AsLargeInt() const {
  switch (kind_) {
    case Kind::Null: return 0;
    case Kind::Integer: return integer_;
    case Kind::Text: {
      // Keys of more than 15 digits don't survive as floats.
      std::int64_t result = 0;
      const auto [stop, error] = std::from_chars(text_.data(), text_.data() + text_.size(), result);
      // The whole text must be digits with an optional minus. "1.234" stops at the point and is
      // read by AsFloat as 1234.
      if (error == std::errc() && stop == text_.data() + text_.size()) return result;
      break;
    }
    default: break;
  }
  const double number = AsFloat();
  // Written as a negation so that NaN is refused too; the cast below is defined only inside this
  // range.
  if (!(std::fabs(number) < 0x1p63)) throw EConvertError("Número inteiro fora do intervalo: " + AsString());
  return static_cast<std::int64_t>(number);
}

std::int64_t Variant::AsWhole() const {
  const std::int64_t whole = AsLargeInt();
  // "12,5" is cut to 12, differs from 12.5 and raises.
  if (kind_ != Kind::Integer && static_cast<double>(whole) != AsFloat()) throw EConvertError("'" + AsString() + "' não é um número inteiro válido");
  return whole;
}

double Variant::AsFloat() const {
  switch (kind_) {
    case Kind::Null: return 0;
    case Kind::Integer: return static_cast<double>(integer_);
    case Kind::Currency: return AsCurrency().AsFloat();
    case Kind::Text: return Trim(text_).empty() ? 0 : StrToFloat(text_);
    default: return float_;
  }
}

// Currency keeps its ten-thousandths in integer_, so it returns without passing through a double.
Currency Variant::AsCurrency() const { return kind_ == Kind::Currency ? ::Currency::FromUnits(integer_) : ::Currency(AsFloat()); }

TDateTime Variant::AsDateTime() const {
  if (kind_ == Kind::Text) return Trim(text_).empty() ? TDateTime() : StrToDate(text_);
  return TDateTime(AsFloat());
}

std::string Variant::AsString() const {
  switch (kind_) {
    case Kind::Null: return {};
    case Kind::Integer: return IntToStr(integer_);
    case Kind::Date: return DateTimeToStr(TDateTime(float_));
    case Kind::Text: return text_;
    default: return FloatToStr(AsFloat());
  }
}

bool Variant::AsBoolean() const { return AsFloat() != 0; }
