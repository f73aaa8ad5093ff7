// The in-memory dataset: results of SQL and of data providers, and tables that reports build.
//
// It shows the rows that pass its filter and lie in its range, in its order. Walk it with
//   for (cds.First(); !cds.Eof(); cds.Next())
// Past the end the last row stays readable; an empty set reads null. A move or a key search posts a
// pending edit. Orders are built once and kept until rows change, so searches cost little.
#pragma once

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/datalayer/field.h"

using TKeyValues = std::vector<Variant>;

class TnClientDataSet {
 public:
  TnClientDataSet();
  // A table of these columns, without rows.
  explicit TnClientDataSet(const std::vector<TFieldDef>& columns);
  TnClientDataSet(TnClientDataSet&&) noexcept;
  // Moves the rows of the other set here, with its columns, order and filter: cds = ExecutarSQL(...). Fields,
  // maps and links to masters and details stay with each set, and find their columns by name.
  TnClientDataSet& operator=(TnClientDataSet&&) noexcept;
  ~TnClientDataSet();

  // Columns.
  bool Active() const { return FieldCount() > 0; }
  int FieldCount() const;
  TField Fields(int index) const;
  // The first column of that name, without regard to case. Where there is none, FindField gives a field that is
  // unbound until rows with such a column are read. FieldByName raises, unless the set has no columns at all.
  TField FieldByName(std::string_view name) const;
  TField FindField(std::string_view name) const;
  TField operator[](std::string_view name) const { return FieldByName(name); }
  std::vector<TFieldDef> FieldDefs() const;
  // Gives the table these columns and no rows.
  void CreateDataSet(const std::vector<TFieldDef>& columns);

  // Walking.
  void First();
  void Last();
  void Next();
  void Prior();
  bool Eof() const;
  bool Bof() const;
  bool IsEmpty() const { return RecordCount() == 0; }
  int RecordCount() const;
  // Number of the current row, from 1; 0 in an empty set.
  int RecNo() const;
  // A mark to return to; GotoBookmark does nothing when the row is gone.
  int GetBookmark() const;
  void GotoBookmark(int bookmark);

  // Order: names separated by ";", blanks and a trailing ";" allowed, any case. `descending` names
  // those that run downwards. Rows with equal keys keep the order in which they came. An empty list
  // goes back to that order.
  void SetIndexFieldNames(std::string_view names, std::string_view descending = {});
  const std::string& GetIndexFieldNames() const;

  // Ranges and searches take the leading fields of the order and convert each value to its column's
  // type, but cut no decimals: no whole number is found by 1.9. With no order set they use the columns of
  // the query's "order by", else the first columns.
  void SetRange(const TKeyValues& values) { SetRange(values, values); }
  void SetRange(const TKeyValues& from, const TKeyValues& to);
  void CancelRange();
  // Goes to the first row with this key; when there is none, stays and answers false.
  bool FindKey(const TKeyValues& values);
  // Goes to the first row not below the key, else to the last row.
  void FindNearest(const TKeyValues& values);
  // Like FindKey over any columns, in the present order; a walk, not a search.
  bool Locate(std::string_view names, const TKeyValues& values);

  // Filter: = <> < <= > >=, "and" before "or", brackets, is [not] null, in (...), Upper(), texts and
  // dates in quotes, [names with blanks or dots]. Null fails every comparison. An empty text shows
  // all rows. Each new filter walks over all rows: inside a loop take a range, which costs a binary search.
  void SetFilter(std::string_view condition);
  const std::string& GetFilter() const;

  // Shows only the rows whose leading order fields equal the master's current fields.
  void SetMaster(const TnClientDataSet& master, std::string_view master_fields);

  // Editing. Delete moves to the next row; after the last one the set is at its end. During an Append it takes back that
  // row alone.
  void Edit();
  void Append();
  void Post();
  void Cancel();
  void Delete();
  void AppendRecord(const std::vector<Variant>& values);
  // Removes every row; columns, order and filter stay.
  void EmptyDataSet();

  // Keeps the rows as they are now, to go back to them until they are read anew.
  int GetSavePoint();
  void RestoreSavePoint(int save_point);

  TTable& Table() const { return *table_; }

 private:
  std::unique_ptr<TTable> table_;
};

// The memory table of provider results behaves like every other dataset.
using TnClientDataSetMem = TnClientDataSet;

// A new dataset with the columns, rows and order of this one as they are now. Later changes to one are
// not seen in the other.
TnClientDataSet CloneCDS(const TnClientDataSet& source);

// The rows that `rows` shows, each with the further columns of the row of `others` that has the same key. A
// row without such a partner is left out; of several partners the first one counts. The key lists columns
// that both have, and becomes the order of `others`.
TnClientDataSet JuntarCDS(TnClientDataSet& rows, TnClientDataSet& others, std::string_view key);

// Copies the current row's values into the row of `target` that is in edit, by name.
void CopiarRegistro(const TnClientDataSet& source, TnClientDataSet& target);
