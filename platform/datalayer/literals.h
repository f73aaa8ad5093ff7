// Values as literals of SQL texts and of dataset filters, and the conditions that users type as
// intervals. No text of a user reaches SQL but through these.
#pragma once

#include <string>
#include <string_view>

#include "platform/datalayer/field.h"

// The SQL literal of a value under a column type; a text that does not suit the type raises. Dates are
// written without a time. The second form takes the type from the value.
std::string ValorParaSQL(const Variant& value, TFieldType type);
std::string ValorParaSQL(const Variant& value);
// The condition that compares the field's column with its current value: "CODIGOEMPRESA = 5".
std::string CondicaoSQL(const TField& field);

// The same for the filter of a dataset.
std::string ValorParaFiltro(const Variant& value, TFieldType type);
std::string ValorParaFiltro(const Variant& value);
std::string CondicaoFiltro(const TField& field);

// What an interval text may hold.
enum class TInclusion {
  Codes = 1,  // whole numbers
  Texts = 2,  // texts and keys, quoted or not
};

// The condition that restricts the column to the user's interval text: "1;2;3", "10..20", "(501;504)",
// "'   12';'   34'". An empty text restricts nothing, nor does "0" for an establishment: the condition
// is then empty behind an "and", and true without one. Anything else that is no interval raises, as do codes
// that run backwards: "9..7".
std::string FilterInterval(std::string_view column, std::string_view interval, TInclusion kind, bool and_prefix = true);

// Whether the interval text includes the value. An empty text includes every value.
bool CheckInInclusion(const Variant& value, std::string_view interval, TInclusion kind);
