// One value of any column type. Null is kept apart from 0 and "", and reads as 0, "" or date zero.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

#include "platform/rtl/datetime.h"
#include "platform/rtl/numbers.h"

class Variant {
 public:
  enum class Kind : std::uint8_t { Null, Integer, Float, Currency, Date, Text };

  Variant() = default;
  template <class T>
  requires std::is_integral_v<T> Variant(T value) : kind_(Kind::Integer), integer_(static_cast<std::int64_t>(value)) {}
  Variant(double value) : kind_(Kind::Float), float_(value) {}
  Variant(::Currency value) : kind_(Kind::Currency), integer_(value.Units()) {}
  Variant(TDateTime value) : kind_(Kind::Date), float_(value.Days()) {}
  Variant(std::string value) : kind_(Kind::Text), text_(std::move(value)) {}
  Variant(std::string_view value) : kind_(Kind::Text), text_(value) {}
  Variant(const char* value) : kind_(Kind::Text), text_(value) {}

  Kind GetKind() const { return kind_; }
  bool IsNull() const { return kind_ == Kind::Null; }
  bool IsText() const { return kind_ == Kind::Text; }

  // Texts convert in Brazilian form; a text that is no number or date raises EConvertError, an
  // empty one reads as 0 or date zero.
  int AsInteger() const { return ToInteger(AsLargeInt()); }
  std::int64_t AsLargeInt() const;
  // The same for a value that must be whole, such as a key: AsLargeInt cuts decimals, here they raise.
  std::int64_t AsWhole() const;
  double AsFloat() const;
  ::Currency AsCurrency() const;
  TDateTime AsDateTime() const;
  std::string AsString() const;
  bool AsBoolean() const;

  // The text without a copy; for values of kind Text only.
  const std::string& Text() const { return text_; }

 private:
  Kind kind_ = Kind::Null;
  union {
    std::int64_t integer_ = 0;
    double float_;
  };
  std::string text_;
};
