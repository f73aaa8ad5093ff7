#include "platform/datalayer/literals.h"

#include <algorithm>
#include <array>
#include <charconv>

#include "platform/rtl/object.h"

namespace {

std::string Quoted(std::string_view text) { return "'" + StringReplace(text, "'", "''") + "'"; }

// The shortest text that reads back as the same number, with a decimal point.
std::string PointNumber(double value) {
  std::array<char, 400> text;
  const auto end = std::to_chars(text.data(), text.data() + text.size(), value, std::chars_format::fixed);
  return {text.data(), end.ptr};
}

TFieldType TypeOf(const Variant& value) {
  switch (value.GetKind()) {
    case Variant::Kind::Integer: return ftLargeint;
    case Variant::Kind::Currency:
    case Variant::Kind::Float: return ftFloat;
    case Variant::Kind::Date: return ftDate;
    default: return ftString;
  }
}

std::string Literal(const Variant& value, TFieldType type, std::string (*date)(TDateTime)) {
  if (value.IsNull()) return "null";
  switch (type) {
    case ftCurrency:
    case ftFloat: return PointNumber(value.AsFloat());
    case ftDate:
    case ftDateTime: return date(value.AsDateTime());
    case ftString: return Quoted(value.AsString());
    default: return IntToStr(value.IsText() ? StrToInt(value.Text()) : value.AsLargeInt());
  }
}

std::string SqlDate(TDateTime date) { return "date '" + FormatDateTime("yyyy-mm-dd", date) + "'"; }
std::string FilterDate(TDateTime date) { return "'" + DateToStr(date) + "'"; }

struct TInterval {
  std::string from, to;
};

// Reads intervals one by one, strictly: what is not one of the known forms raises.
class TIntervalReader {
 public:
  TIntervalReader(std::string_view text, TInclusion kind) : whole_(text), kind_(kind) {
    text_ = Trim(text);
    if (text_.size() > 1 && text_.front() == '(' && text_.back() == ')') text_ = Trim(text_.substr(1, text_.size() - 2));
  }

  std::vector<TInterval> Read() {
    std::vector<TInterval> result;
    if (text_.empty() && !Trim(whole_).empty()) Fail();
    while (at_ < text_.size()) {
      const std::string from = ReadValue();
      std::string to = from;
      if (text_.compare(at_, 2, "..") == 0) {
        at_ += 2;
        to = ReadValue();
      }
      result.push_back({from, to});
      if (at_ < text_.size() && text_[at_++] != ';') Fail();
    }
    return result;
  }

 private:
  [[noreturn]] void Fail() const { throw Exception("Intervalo inválido: " + whole_); }

  void SkipBlanks() {
    while (at_ < text_.size() && static_cast<unsigned char>(text_[at_]) <= ' ') ++at_;
  }

  std::string ReadValue() {
    SkipBlanks();
    std::string value;
    const bool quoted = at_ < text_.size() && text_[at_] == '\'';
    if (quoted) {
      for (++at_;; ++at_) {
        if (at_ >= text_.size()) Fail();
        if (text_[at_] == '\'' && text_.compare(at_, 2, "''") != 0) break;
        if (text_[at_] == '\'') ++at_;
        value += text_[at_];
      }
      ++at_;
    } else {
      const auto end = std::min({text_.find(';', at_), text_.find("..", at_), text_.size()});
      value = Trim(text_.substr(at_, end - at_));
      at_ = end;
      if (value.empty() || value.find_first_of("'()\"") != std::string::npos) Fail();
    }
    SkipBlanks();
    if (kind_ == TInclusion::Codes) {
      std::int64_t code = 0;
      const std::string digits = Trim(value);
      const auto [stop, error] = std::from_chars(digits.data(), digits.data() + digits.size(), code);
      if (error != std::errc() || stop != digits.data() + digits.size()) Fail();
      return std::to_string(code);
    }
    return value;
  }

  std::string whole_, text_;
  TInclusion kind_;
  std::size_t at_ = 0;
};

}  // namespace

std::string ValorParaSQL(const Variant& value, TFieldType type) { return Literal(value, type, SqlDate); }
std::string ValorParaSQL(const Variant& value) { return ValorParaSQL(value, TypeOf(value)); }
std::string ValorParaFiltro(const Variant& value, TFieldType type) { return Literal(value, type, FilterDate); }
std::string ValorParaFiltro(const Variant& value) { return ValorParaFiltro(value, TypeOf(value)); }

std::string CondicaoSQL(const TField& field) {
  return field.FieldName() + (field.IsNull() ? " is null" : " = " + ValorParaSQL(field.Value(), field.DataType()));
}

std::string CondicaoFiltro(const TField& field) {
  return "[" + field.FieldName() + "]" + (field.IsNull() ? " is null" : " = " + ValorParaFiltro(field.Value(), field.DataType()));
}

std::string FilterInterval(std::string_view column, std::string_view interval, TInclusion kind, bool and_prefix) {
  const bool every = Trim(interval).empty() || (Trim(interval) == "0" && ContainsText(column, "CODIGOESTAB"));
  if (every) return and_prefix ? "" : "1 = 1";
  const auto literal = [&](const std::string& value) { return kind == TInclusion::Codes ? value : Quoted(value); };
  TStrings conditions, values;
  const auto list_values = [&] {
    if (!values.empty()) conditions.push_back(std::string(column) + " in (" + Join(values, ", ") + ")");
    values.clear();
  };
  constexpr std::size_t kLongestList = 1000;  // the database takes no more than 1500 values in a list
  for (const auto& [from, to] : TIntervalReader(interval, kind).Read()) {
    if (from != to) conditions.push_back(std::string(column) + " between " + literal(from) + " and " + literal(to));
    else values.push_back(literal(from));
    if (values.size() == kLongestList) list_values();
  }
  list_values();
  return (and_prefix ? " and (" : "(") + Join(conditions, " or ") + ")";
}

bool CheckInInclusion(const Variant& value, std::string_view interval, TInclusion kind) {
  const auto intervals = TIntervalReader(interval, kind).Read();
  return intervals.empty() || std::any_of(intervals.begin(), intervals.end(), [&](const TInterval& item) {
           if (kind == TInclusion::Codes) return value.AsInteger() >= StrToInt(item.from) && value.AsInteger() <= StrToInt(item.to);
           const std::string text = value.AsString();
           return text >= item.from && text <= item.to;
         });
}
