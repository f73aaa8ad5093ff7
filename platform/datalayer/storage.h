// The columns and rows of a dataset as they lie in memory.
//
// A value takes eight bytes. Whole numbers, amounts and flags are integers, dates and floats are
// doubles, texts point into the store's own memory; one bit pattern stands for null in all of them.
#pragma once

#include <bit>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/datalayer/field.h"

using TCell = std::uint64_t;
using TRow = TCell*;
using TRows = std::vector<TRow>;
// A row's number, counted in the order of arrival, stands before its first cell.
inline TCell RowNumber(const TCell* row) { return row[-1]; }

// Also the pattern of the double -0, which is never stored.
inline constexpr TCell kNull = 0x8000000000000000u;

enum class TStorage : std::uint8_t { Whole, Amount, Real, Text };
TStorage StorageOf(TFieldType type);

inline double CellReal(TCell cell) { return std::bit_cast<double>(cell); }
inline TCell RealCell(double value) { return std::bit_cast<TCell>(value == 0 ? 0.0 : value); }
std::string_view CellText(TCell cell);

struct TColumn {
  explicit TColumn(const TFieldDef& definition) : def(definition), label(definition.Name), storage(StorageOf(definition.Type)) {}

  TFieldDef def;
  std::string label;
  std::string display_format;
  TStrings choices;
  TStorage storage;
  bool visible = true;
};

// Memory for rows and texts, given back all at once.
class TArena {
 public:
  char* Take(std::size_t bytes);

 private:
  std::vector<std::unique_ptr<char[]>> blocks_;
  std::size_t left_ = 0;
  char* next_ = nullptr;
};

class TRowStore {
 public:
  int ColumnCount() const { return static_cast<int>(columns_.size()); }
  int FindColumn(std::string_view name) const;
  TColumn& Column(int index) { return columns_[static_cast<std::size_t>(index)]; }
  const TColumn& Column(int index) const { return columns_[static_cast<std::size_t>(index)]; }
  std::vector<TFieldDef> Definitions() const;

  // Fields are numbers that keep to a column's name, also when a load brings other columns. The name may
  // be that of a column still to come.
  int FieldOf(std::string_view name);
  int FieldOf(int column);
  // The field's column; -1 while there is none.
  int ColumnOf(int field) const { return fields_[static_cast<std::size_t>(field)].column; }

  // A further row, all null.
  TRow NewRow();
  TCell TextCell(std::string_view text);
  // A value as the column keeps it, but not a text; one that is too large raises.
  TCell NumberCell(int column, const Variant& value) const;
  // A text as the column keeps it, cut to its size.
  std::string ColumnText(int column, const Variant& value) const;
  // A cell of another store's column of the same type.
  TCell CopyCell(int column, TCell cell) { return Column(column).storage == TStorage::Text && cell != kNull ? TextCell(CellText(cell)) : cell; }

 protected:
  void SetColumns(const std::vector<TFieldDef>& columns);
  // Moves the columns and rows of another store here, which is then empty. Kept rows of both are gone.
  void TakeRows(TRowStore& source) noexcept;
  // The columns of a store with equal definitions, with their titles and formats.
  void CopyColumns(const TRowStore& source) { columns_ = source.columns_; }

  // In the order of arrival.
  TRows AllRows() const;
  // The row of that number; null when it is gone.
  TRow RowAt(int number) const;
  void RemoveRow(const TCell* row) { rows_[RowNumber(row)] = nullptr; }
  void RemoveRows();

  // Keeps the rows as they are now under a number, until all are removed. Later ones have other numbers.
  int KeepRows();
  void RestoreRows(int kept);

 private:
  struct TBoundField {
    std::string name;
    int column;
  };
  TRow MakeRow(TCell number);
  void BindFields();

  std::vector<TColumn> columns_;
  std::vector<TBoundField> fields_;
  TArena memory_;
  TRows rows_;  // by number; null once removed
  std::map<int, std::vector<std::vector<TCell>>> kept_;
  int last_kept_ = 0;
};
