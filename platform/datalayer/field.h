// A column of a dataset, read and written at the dataset's current row.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/rtl/text.h"
#include "platform/rtl/variant.h"

enum TFieldType : unsigned char {
  ftSmallint,
  ftInteger,
  ftLargeint,
  ftBoolean,
  ftCurrency,  // exact, four decimals
  ftFloat,
  ftDate,
  ftDateTime,
  ftString,
};

struct TFieldDef {
  std::string Name;
  TFieldType Type = ftString;
  // Characters of a text, decimals of a float; 0 sets no limit.
  int Size = 0;

  bool operator==(const TFieldDef&) const = default;
};

class TTable;

// A light handle. It stays valid while its dataset lives, also when the rows are read anew. One that
// is bound to no column reads null.
class TField {
 public:
  TField() = default;
  TField(TTable* table, int column) : table_(table), column_(column) {}

  bool IsBound() const { return table_ != nullptr; }
  bool IsNull() const;
  int AsInteger() const { return static_cast<int>(AsLargeInt()); }
  std::int64_t AsLargeInt() const;
  double AsFloat() const;
  Currency AsCurrency() const;
  TDateTime AsDateTime() const;
  std::string AsString() const;
  bool AsBoolean() const { return AsFloat() != 0; }
  Variant Value() const;
  // The value under the field's display format, or as plain text without one.
  std::string DisplayText() const;

  // Converts to the column's type and cuts a text to its size. The dataset must be in edit.
  void SetValue(const Variant& value) const;

  const std::string& FieldName() const;
  TFieldType DataType() const;
  int Size() const;
  // Position among the dataset's columns, from 0.
  int Index() const { return column_; }
  // Title of the column; its name unless set.
  const std::string& DisplayLabel() const;
  void SetDisplayLabel(const std::string& label) const;
  bool Visible() const;
  void SetVisible(bool visible) const;
  void SetDisplayFormat(const std::string& mask) const;
  // The column's list of choices, each "description=code".
  const TStrings& Definition() const;
  void SetDefinition(const TStrings& choices) const;

 private:
  TTable* table_ = nullptr;
  int column_ = -1;
};
