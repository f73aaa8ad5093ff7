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
struct TColumn;

// A light handle. It stays valid while its dataset lives, also when the rows are read anew, and then finds
// its column by name. While there is no such column it is unbound and reads null.
class TField {
 public:
  TField() = default;
  TField(TTable* table, int field) : table_(table), field_(field) {}

  bool IsBound() const { return Index() >= 0; }
  bool IsNull() const;
  int AsInteger() const { return ToInteger(AsLargeInt()); }
  std::int64_t AsLargeInt() const;
  double AsFloat() const;
  Currency AsCurrency() const;
  TDateTime AsDateTime() const;
  std::string AsString() const;
  bool AsBoolean() const { return AsFloat() != 0; }
  Variant Value() const;
  // The value under the field's display format, or as plain text without one.
  std::string DisplayText() const;
  // Another number in the same form: a total of the column.
  std::string DisplayText(double number) const;

  // Converts to the column's type and cuts a text to its size. The dataset must be in edit; a value that the
  // column can't hold raises and ends the edit, so that no row is posted half.
  void SetValue(const Variant& value) const;

  const std::string& FieldName() const;
  TFieldType DataType() const;
  int Size() const;
  // Position among the dataset's columns, from 0; -1 for an unbound field.
  int Index() const;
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
  TColumn& Column() const;

  TTable* table_ = nullptr;
  int field_ = -1;
};
