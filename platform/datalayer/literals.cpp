/*
 * Writes values as literals for SQL or for dataset filters, and turns interval texts into SQL
 * conditions or tests a value against them. Both literal forms share Literal and differ in the
 * date writer they pass to it. Both interval functions parse with TIntervalReader, which yields
 * pairs of bounds where a single value is a pair of equals. Codes leave the reader as rewritten
 * whole numbers, while texts are quoted when FilterInterval puts them into SQL.
 */
#include "platform/datalayer/literals.h"

#include <algorithm>
#include <array>
#include <charconv>

#include "platform/rtl/object.h"
#include "platform/rtl/textreader.h"

namespace {

// A quote inside the text is doubled so that it doesn't end the literal: D'Oeste becomes
// 'D''Oeste'.
std::string Quoted(std::string_view text) { return "'" + StringReplace(text, "'", "''") + "'"; }

// The shortest text that reads back as the same number, with a decimal point.
std::string PointNumber(double value) {
  // Fixed form has no exponent, so the smallest doubles need more than 300 characters.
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
  // Tested before the type, so null is written the same way for every column type.
  if (value.IsNull()) return "null";
  switch (type) {
    case ftCurrency:
    case ftFloat: return PointNumber(value.AsFloat());
    case ftDate:
    case ftDateTime: return date(value.AsDateTime());
    case ftString: return Quoted(value.AsString());
    // Text is parsed as a whole number and rewritten, so nothing but a number can come out
    // unquoted.
    default: return IntToStr(value.IsText() ? StrToInt64(value.Text()) : value.AsWhole());
  }
}

std::string SqlDate(TDateTime date) { return "date '" + FormatDateTime("yyyy-mm-dd", date) + "'"; }
// The filter takes a date as quoted text, and its reader converts it back when it is compared with
// a date column.
std::string FilterDate(TDateTime date) { return "'" + DateToStr(date) + "'"; }

struct TInterval {
  std::string from, to;
};

// Strict: what is not one of the known forms raises.
class TIntervalReader {
 public:
  TIntervalReader(std::string_view text, TInclusion kind) : reader_(text, "Intervalo inválido"), kind_(kind) {}

  std::vector<TInterval> Read() {
    std::vector<TInterval> result;
    const bool bracket = reader_.Take("(");
    // Ending on a bracket or at the end of the text also permits a trailing separator, as in
    // "1;2;".
    while (!reader_.AtEnd() && !reader_.IsNext(")")) {
      const std::string from = ReadValue();
      const std::string to = reader_.Take("..") ? ReadValue() : from;
      if (kind_ == TInclusion::Codes && StrToInt64(to) < StrToInt64(from)) reader_.Fail();
      result.push_back({from, to});
      if (!reader_.Take(";")) break;
    }
    // The closing bracket is taken first and must match the opening one; "()" is refused as well.
    if (reader_.Take(")") != bracket || !reader_.AtEnd() || (bracket && result.empty())) reader_.Fail();
    return result;
  }

 private:
  std::string ReadValue() {
    std::string value;
    if (auto quoted = reader_.TakeQuoted('\'')) {
      // Kept untrimmed, since leading blanks can be part of a key.
      value = std::move(*quoted);
    } else {
      value = Trim(reader_.TakeBefore({";", "..", ")"}));
      if (value.empty() || value.find_first_of("'(\"") != std::string::npos) reader_.Fail();
    }
    if (kind_ == TInclusion::Texts) return value;
    try {
      // Codes are normalized, so "007" becomes "7" and can stand in SQL without quotes.
      return IntToStr(StrToInt64(value));
    } catch (const EConvertError&) {
      reader_.Fail();
    }
  }

  TTextReader reader_;
  TInclusion kind_;
};

}  // namespace

std::string ValorParaSQL(const Variant& value, TFieldType type) { return Literal(value, type, SqlDate); }
std::string ValorParaSQL(const Variant& value) { return ValorParaSQL(value, TypeOf(value)); }
std::string ValorParaFiltro(const Variant& value, TFieldType type) { return Literal(value, type, FilterDate); }
std::string ValorParaFiltro(const Variant& value) { return ValorParaFiltro(value, TypeOf(value)); }

std::string CondicaoSQL(const TField& field) {
  // In SQL "= null" is never true, so a null field needs its own form.
  return field.FieldName() + (field.IsNull() ? " is null" : " = " + ValorParaSQL(field.Value(), field.DataType()));
}

std::string CondicaoFiltro(const TField& field) {
  return "[" + field.FieldName() + "]" + (field.IsNull() ? " is null" : " = " + ValorParaFiltro(field.Value(), field.DataType()));
}

std::string FilterInterval(std::string_view column, std::string_view interval, TInclusion kind, bool and_prefix) {
  const bool every = Trim(interval).empty() || (Trim(interval) == "0" && ContainsText(column, "CODIGOESTAB"));
  // Without a prefix the result must still be a complete condition.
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
    // A full list is closed and a new one begun; the lists are joined by "or" like the ranges.
    if (values.size() == kLongestList) list_values();
  }
  list_values();
  // The outer brackets keep the "or" from mixing with conditions before it. Codes "1;2;10..20" on
  // CODIGO give " and (CODIGO between 10 and 20 or CODIGO in (1, 2))".
  return (and_prefix ? " and (" : "(") + Join(conditions, " or ") + ")";
}

bool CheckInInclusion(const Variant& value, std::string_view interval, TInclusion kind) {
  const auto intervals = TIntervalReader(interval, kind).Read();
  return intervals.empty() || std::any_of(intervals.begin(), intervals.end(), [&](const TInterval& item) {
           // Codes are compared by value but texts by characters, so the text "10" lies within
           // "1..2".
           if (kind == TInclusion::Codes) return value.AsLargeInt() >= StrToInt64(item.from) && value.AsLargeInt() <= StrToInt64(item.to);
           const std::string text = value.AsString();
           return text >= item.from && text <= item.to;
         });
}
