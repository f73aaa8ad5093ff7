#include "platform/datalayer/field.h"

#include "platform/datalayer/table.h"
#include "platform/rtl/object.h"

namespace {

const TCell* CellOf(TTable* table, int column) {
  const TCell* row = table ? table->Current() : nullptr;
  return row && row[column] != kNull ? row + column : nullptr;
}

std::int64_t Whole(TCell cell) { return static_cast<std::int64_t>(cell); }

}  // namespace

bool TField::IsNull() const { return CellOf(table_, column_) == nullptr; }

std::int64_t TField::AsLargeInt() const {
  const TCell* cell = CellOf(table_, column_);
  if (!cell) return 0;
  return table_->Column(column_).storage == TStorage::Whole ? Whole(*cell) : Value().AsLargeInt();
}

double TField::AsFloat() const {
  const TCell* cell = CellOf(table_, column_);
  if (!cell) return 0;
  switch (table_->Column(column_).storage) {
    case TStorage::Whole: return static_cast<double>(Whole(*cell));
    case TStorage::Amount: return static_cast<double>(Whole(*cell)) / 10000.0;
    case TStorage::Real: return CellReal(*cell);
    case TStorage::Text: break;
  }
  return Value().AsFloat();
}

Currency TField::AsCurrency() const { return Value().AsCurrency(); }
TDateTime TField::AsDateTime() const { return Value().AsDateTime(); }

std::string TField::AsString() const {
  const TCell* cell = CellOf(table_, column_);
  if (!cell) return {};
  return table_->Column(column_).storage == TStorage::Text ? std::string(CellText(*cell)) : Value().AsString();
}

Variant TField::Value() const {
  const TCell* cell = CellOf(table_, column_);
  if (!cell) return {};
  const TColumn& column = table_->Column(column_);
  switch (column.storage) {
    case TStorage::Whole: return Whole(*cell);
    case TStorage::Amount: return Currency::FromUnits(Whole(*cell));
    case TStorage::Real:
      return column.def.Type == ftFloat ? Variant(CellReal(*cell)) : Variant(TDateTime(CellReal(*cell)));
    case TStorage::Text: break;
  }
  return CellText(*cell);
}

std::string TField::DisplayText() const {
  if (!table_ || IsNull()) return {};
  const TColumn& column = table_->Column(column_);
  if (column.display_format.empty() || column.storage == TStorage::Text) return AsString();
  const bool date = column.def.Type == ftDate || column.def.Type == ftDateTime;
  return date ? FormatDateTime(column.display_format, AsDateTime()) : FormatFloat(column.display_format, AsFloat());
}

void TField::SetValue(const Variant& value) const {
  if (!table_) throw Exception("Campo sem coluna");
  const TColumn& column = table_->Column(column_);
  TCell* row = table_->Editing();
  if (!row) throw Exception("O conjunto não está em edição: " + column.def.Name);
  TCell& cell = row[column_];
  if (value.IsNull() || (column.storage != TStorage::Text && value.IsText() && Trim(value.Text()).empty())) {
    cell = kNull;
    return;
  }
  switch (column.storage) {
    case TStorage::Whole: cell = static_cast<TCell>(value.AsLargeInt()); break;
    case TStorage::Amount: cell = static_cast<TCell>(value.AsCurrency().Units()); break;
    case TStorage::Real: {
      double number = column.def.Type == ftFloat ? value.AsFloat() : value.AsDateTime().Days();
      if (column.def.Type == ftFloat && column.def.Size > 0) number = RoundValor(number, column.def.Size);
      if (column.def.Type == ftDate) number = TDateTime(number).Date().Days();
      cell = RealCell(number);
      break;
    }
    case TStorage::Text: {
      const std::string text = value.AsString();
      cell = table_->TextCell(column.def.Size > 0 ? Copy(text, 1, column.def.Size) : text);
    }
  }
}

const std::string& TField::FieldName() const { return table_->Column(column_).def.Name; }
TFieldType TField::DataType() const { return table_->Column(column_).def.Type; }
int TField::Size() const { return table_->Column(column_).def.Size; }
const std::string& TField::DisplayLabel() const { return table_->Column(column_).label; }
void TField::SetDisplayLabel(const std::string& label) const { table_->Column(column_).label = label; }
bool TField::Visible() const { return table_->Column(column_).visible; }
void TField::SetVisible(bool visible) const { table_->Column(column_).visible = visible; }
void TField::SetDisplayFormat(const std::string& mask) const { table_->Column(column_).display_format = mask; }
const TStrings& TField::Definition() const { return table_->Column(column_).choices; }
void TField::SetDefinition(const TStrings& choices) const { table_->Column(column_).choices = choices; }
