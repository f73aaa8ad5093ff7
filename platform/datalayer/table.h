// The rows behind a dataset: storage, order, filter, range and position.
//
// A value takes eight bytes. Whole numbers, amounts and flags are integers, dates and floats are
// doubles, texts point into the table's own memory; one bit pattern stands for null in all of them.
#pragma once

#include <bit>
#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/datalayer/field.h"
#include "platform/datalayer/filter.h"

using TCell = std::uint64_t;
using TRow = TCell*;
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
  explicit TColumn(const TFieldDef& definition)
      : def(definition), label(definition.Name), storage(StorageOf(definition.Type)) {}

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

struct TOrderColumn {
  int column;
  bool descending;
  bool operator==(const TOrderColumn&) const = default;
};
using TOrder = std::vector<TOrderColumn>;

class TTable {
 public:
  TTable() = default;
  TTable(const TTable&) = delete;
  TTable& operator=(const TTable&) = delete;
  ~TTable();

  // Columns.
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

  // Loading: the columns, then row by row. Equal columns keep their titles and formats; order and
  // filter stay, a range goes. `default_order` is the query's own "order by".
  void StartLoad(const std::vector<TFieldDef>& columns, std::string_view default_order = {}, std::string_view descending = {});
  TRow NewRow();
  TCell TextCell(std::string_view text);
  // A cell of another table's column of the same type.
  TCell CopyCell(int column, TCell cell) {
    return Column(column).storage == TStorage::Text && cell != kNull ? TextCell(CellText(cell)) : cell;
  }
  void FinishLoad();
  // The rows of another table, in place of a query's.
  void LoadFrom(const TTable& source);
  // The same with its titles, formats and order.
  void CopyFrom(const TTable& source);

  // The row that fields read; null in an empty set.
  const TCell* Current();
  TCell* Editing() { return editing_ ? edit_row_.data() : nullptr; }

  void First();
  void Last();
  void Move(int step);
  bool Eof();
  bool Bof();
  int RecordCount();
  int RecNo();
  int Bookmark();
  void GotoBookmark(int row);

  void SetOrder(std::string_view names, std::string_view descending);
  const std::string& OrderText() const { return order_text_; }
  void SetRange(const std::vector<Variant>& from, const std::vector<Variant>& to);
  void CancelRange();
  bool FindKey(const std::vector<Variant>& values);
  void FindNearest(const std::vector<Variant>& values);
  bool Locate(std::string_view names, const std::vector<Variant>& values);
  void SetFilter(std::string_view condition);
  const std::string& FilterText() const { return filter_text_; }
  void SetMaster(TTable& master, std::string_view master_fields);

  void Edit();
  void Append();
  void Post();
  void Cancel();
  void Delete();
  void Clear();
  int GetSavePoint();
  void RestoreSavePoint(int save_point);

 private:
  using TRows = std::vector<TRow>;
  struct TBoundField {
    std::string name;
    int column;
  };
  struct TKeyPart {
    TOrderColumn column;
    TCell cell;
    std::string text;
  };
  using TKey = std::vector<TKeyPart>;
  // The leading columns of an order as one number per row.
  struct TPacking {
    struct TPart {
      int column;
      bool descending;
      std::uint64_t least, greatest;
      unsigned equal;       // low bits in which all values agree
      unsigned shift, cut;  // the free bits behind the part, and those that it had to leave out
      std::uint64_t Bits(std::uint64_t value) const { return ((descending ? greatest - value : value - least) >> (equal + cut)) << shift; }
      // Whether one of the rows could have the value.
      bool Holds(std::uint64_t value) const { return value >= least && value <= greatest && (value - least) >> equal << equal == value - least; }
    };
    std::vector<TPart> whole_parts;
    std::vector<std::uint64_t> keys;
  };
  struct TSpan {
    std::size_t from, to;
    bool exact;  // all rows of the span have the key
  };

  void SetColumns(const std::vector<TFieldDef>& columns);
  TOrder ReadOrder(std::string_view names, std::string_view descending) const;
  // The order that serves a search by that many values.
  TOrder SearchOrder(std::size_t values) const;
  TKey MakeKey(const TOrder& order, const std::vector<Variant>& values) const;
  int CompareCells(int column, TCell a, TCell b) const;
  int CompareRows(const TOrder& order, const TCell* a, const TCell* b) const;
  int CompareToKey(const TCell* row, const TKey& key) const;
  bool Before(const TOrder& order, const TCell* a, const TCell* b) const;
  bool IsSorted(const TOrder& order, const TRows& rows) const;
  TPacking Pack(const TOrder& order, const TRows& rows) const;
  void Sort(const TOrder& order, TRows& rows) const;

  bool ArrivedInOrder(const TOrder& order);
  bool CanSearchBy(const TOrder& order);
  void ShowRows();
  const TRows& Sorted(const TOrder& order);
  void Settle();
  void PutInPlace(const std::set<TRow>& moved);
  void ViewChanges();
  void FollowMaster();
  void FindRangeEnds();
  // Whether the filter and the range show the row.
  bool Shows(const TCell* row) const;
  void Place(std::size_t position);
  // False when the row isn't shown.
  bool PlaceOnRow(const TCell* row);
  void PostPending() {
    if (editing_) Post();
  }
  TSpan Narrow(const TKey& key);
  std::size_t FirstNotBelow(const TKey& key);
  std::size_t FirstAbove(const TKey& key);
  // The same without an order to search by; the end of the range when there is no such row.
  std::size_t FirstUnordered(const TOrder& order, const TKey& key);
  TRow MakeRow(TCell number);

  std::vector<TColumn> columns_;
  std::vector<TBoundField> fields_;
  TArena memory_;
  TRows rows_;  // by number; null once deleted

  std::string order_text_, descending_text_;
  TOrder order_;
  TOrder default_order_;

  std::string filter_text_;
  TFilter filter_;

  // What the dataset shows, and the order in which it is known to be. An empty order is that of arrival.
  TRows view_;
  TOrder view_order_;
  bool view_by_arrival_ = true;
  std::map<std::string, TRows> sorted_;  // whole orders built since rows last changed
  std::set<TRow> moved_;                 // posted rows whose place in the view is not yet right

  TPacking packing_;  // of the view, once searches repeat
  int searches_ = 0;

  bool ranged_ = false;
  TOrder range_order_;
  TKey range_from_, range_to_;
  std::size_t range_start_ = 0, range_end_ = 0;

  std::size_t position_ = 0;
  TRow current_ = nullptr;
  bool eof_ = true, bof_ = true;

  bool editing_ = false, appending_ = false;
  std::vector<TCell> edit_row_;

  TTable* master_ = nullptr;
  std::string master_fields_;
  std::vector<TTable*> details_;
  std::uint64_t moves_ = 0, master_moves_ = 0;

  std::vector<std::vector<std::vector<TCell>>> save_points_;
};
