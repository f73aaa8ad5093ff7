/*
 * Reads and writes one column at a table's current row through a handle that holds only the table
 * and a field number. Getters go through TValue, which finds the column and its cell anew at each
 * call, so a missing table, column or row, or a null cell, ends as null, zero or empty text.
 * Common storages are decoded straight from the cell, and the other conversions go through Value()
 * and the Variant. SetValue needs a row in edit. Names, labels and formats live in the table's
 * column, so handles of one column share them.
 */
#include "platform/datalayer/field.h"

#include "platform/datalayer/table.h"
#include "platform/rtl/object.h"

namespace {

std::int64_t Whole(TCell cell) { return static_cast<std::int64_t>(cell); }

// A value that is not null, and the column that tells how to read it.
struct TValue {
  // Leaves column null when there is nothing to read, and that is what the bool operator tests.
  // The index is checked before the row is asked for, since -1 must not reach row[index].
  TValue(TTable* table, int field) {
    const int index = table ? table->ColumnOf(field) : -1;
    const TCell* row = index < 0 ? nullptr : table->Current();
    if (!row || row[index] == kNull) return;
    column = &table->Column(index);
    cell = row[index];
  }
  explicit operator bool() const { return column != nullptr; }

  const TColumn* column = nullptr;
  TCell cell = kNull;
};

}  // namespace

int TField::Index() const { return table_ ? table_->ColumnOf(field_) : -1; }

TColumn& TField::Column() const {
  // Unlike the getters of values, whatever needs the column itself raises for an unbound field.
  if (!IsBound()) throw Exception("Campo sem coluna");
  return table_->Column(Index());
}

bool TField::IsNull() const { return !TValue(table_, field_); }

std::int64_t TField::AsLargeInt() const {
  const TValue value(table_, field_);
  if (!value) return 0;
  return value.column->storage == TStorage::Whole ? Whole(value.cell) : Value().AsLargeInt();
}

double TField::AsFloat() const {
  const TValue value(table_, field_);
  if (!value) return 0;
  switch (value.column->storage) {
    case TStorage::Whole: return static_cast<double>(Whole(value.cell));
    // The cell counts ten-thousandths: 123456 reads as 12.3456.
    case TStorage::Amount: return static_cast<double>(Whole(value.cell)) / 10000.0;
    case TStorage::Real: return CellReal(value.cell);
    case TStorage::Text: break;
  }
  return Value().AsFloat();
}

Currency TField::AsCurrency() const { return Value().AsCurrency(); }
TDateTime TField::AsDateTime() const { return Value().AsDateTime(); }

std::string TField::AsString() const {
  const TValue value(table_, field_);
  if (!value) return {};
  return value.column->storage == TStorage::Text ? std::string(CellText(value.cell)) : Value().AsString();
}

Variant TField::Value() const {
  const TValue value(table_, field_);
  if (!value) return {};
  switch (value.column->storage) {
    case TStorage::Whole: return Whole(value.cell);
    case TStorage::Amount: return Currency::FromUnits(Whole(value.cell));
    // Real storage serves both floats and dates, so the declared type decides which kind of
    // Variant comes out.
    case TStorage::Real: return value.column->def.Type == ftFloat ? Variant(CellReal(value.cell)) : Variant(TDateTime(CellReal(value.cell)));
    case TStorage::Text: break;
  }
  return CellText(value.cell);
}

std::string TField::DisplayText() const {
  // Comes before Column(), which would raise for an unbound field; such a field shows as empty
  // text.
  if (IsNull()) return {};
  const TColumn& column = Column();
  if (column.display_format.empty() || column.storage == TStorage::Text) return AsString();
  const bool date = column.def.Type == ftDate || column.def.Type == ftDateTime;
  return date ? FormatDateTime(column.display_format, AsDateTime()) : FormatFloat(column.display_format, AsFloat());
}

std::string TField::DisplayText(double number) const {
  const std::string& mask = Column().display_format;
  return mask.empty() ? FloatToStr(number) : FormatFloat(mask, number);
}

void TField::SetValue(const Variant& value) const {
  const TColumn& column = Column();
  TCell* row = table_->Editing();
  // Checked before anything is converted, so a write outside an edit leaves the row as it was.
  if (!row) throw Exception("O conjunto não está em edição: " + column.def.Name);
  const int index = Index();
  const bool is_text = column.storage == TStorage::Text;
  // Blank text empties a number or date column, as when a user clears an input. In a text column
  // it is kept as a text.
  if (value.IsNull() || (!is_text && value.IsText() && Trim(value.Text()).empty())) {
    row[index] = kNull;
    return;
  }
  try {
    row[index] = is_text ? table_->TextCell(table_->ColumnText(index, value)) : table_->NumberCell(index, value);
  } catch (...) {
    table_->Cancel();  // else the next move would post the row half
    throw;
  }
}

const std::string& TField::FieldName() const { return Column().def.Name; }
TFieldType TField::DataType() const { return Column().def.Type; }
int TField::Size() const { return Column().def.Size; }
const std::string& TField::DisplayLabel() const { return Column().label; }
// The setters are const because they change the table's column and not the handle.
void TField::SetDisplayLabel(const std::string& label) const { Column().label = label; }
bool TField::Visible() const { return Column().visible; }
void TField::SetVisible(bool visible) const { Column().visible = visible; }
void TField::SetDisplayFormat(const std::string& mask) const { Column().display_format = mask; }
const TStrings& TField::Definition() const { return Column().choices; }
void TField::SetDefinition(const TStrings& choices) const { Column().choices = choices; }
