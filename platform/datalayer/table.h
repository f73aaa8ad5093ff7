// The rows that a dataset shows: those that pass its filter and lie in its range, in its order, with a current one.
#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/datalayer/filter.h"
#include "platform/datalayer/order.h"
#include "platform/datalayer/storage.h"

// What a table shows of its rows and where it stands: all that goes with them to another table.
struct TShownRows {
  std::string order_text_, descending_text_;
  TOrder order_;
  bool order_held_ = false;  // the columns that it names have been there
  TOrder default_order_;

  std::string filter_text_;
  TFilter filter_;

  // Rows that stand by arrival may be known to be in another order as well.
  TOrderedRows view_;
  bool by_arrival_ = true;
  // Posted rows whose place in the view is not yet right, and those of them that no longer belong there.
  std::set<TRow> moved_, misfits_;

  // All rows in an order that was asked for. It follows single changes, and is given up after many of them.
  struct TIndex {
    TOrderedRows rows;
    int changes = 0;  // since it was last used
  };
  std::vector<TIndex> indexes_;
  int unordered_searches_ = 0;  // since an index was last built

  bool ranged_ = false;
  TOrder range_order_;
  TKey range_from_, range_to_;
  std::size_t range_start_ = 0, range_end_ = 0;

  std::size_t position_ = 0;
  TRow current_ = nullptr;
  bool eof_ = true, bof_ = true;

  bool editing_ = false, appending_ = false;
  std::vector<TCell> edit_row_;  // the row's number stands first, as in the store
};

class TTable : public TRowStore, private TShownRows {
 public:
  TTable() = default;
  TTable(const TTable&) = delete;
  TTable& operator=(const TTable&) = delete;
  ~TTable();

  // Loading: the columns, then row by row with NewRow. Equal columns keep their titles and formats; order and
  // filter stay, a range goes. An order ends when a column that it had is gone; one that never had it raises.
  // `default_order` is the query's own "order by".
  void StartLoad(const std::vector<TFieldDef>& columns, std::string_view default_order = {}, std::string_view descending = {});
  void FinishLoad();
  // The rows of another table, in place of a query's.
  void LoadFrom(const TTable& source);
  // The same with its titles, formats and order.
  void CopyFrom(const TTable& source);
  // Moves the other table's rows here, with its columns, order, filter and place, and leaves it empty. Fields
  // and links to masters and details stay with each table.
  void TakeFrom(TTable& source) noexcept;

  // The row that fields read; null in an empty set.
  const TCell* Current();
  TCell* Editing() { return editing_ ? edit_row_.data() + 1 : nullptr; }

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
  TOrder ReadOrder(std::string_view names, std::string_view descending = {}) const { return ::ReadOrder(*this, names, descending); }
  // The order that serves a search by that many values.
  TOrder SearchOrder(std::size_t values) const;
  TKey MakeKey(const TOrder& order, const std::vector<Variant>& values) const;

  bool ArrivedInOrder(const TOrder& order);
  // Whether the view can be searched by the order.
  bool StandsIn(const TOrder& order) const;
  void ShowRows();
  TIndex* FindIndex(const TOrder& order);
  TOrderedRows& Sorted(const TOrder& order);
  // Lets each index follow a change of one row; `change` tells whether it concerned the index.
  template <class TChange>
  void UpdateIndexes(TChange change);
  void ForgetIndexes();
  // Notes that the row, which has changed, waits for its place.
  void AddMoved(TRow row);
  void Settle();
  void PutInPlace(const std::set<TRow>& moved);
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
  void PostAdded();
  void PostChanged();
  void EndArrivedOrder();
  // The first row of the range with the key, found without an order of the view; its end when there is none.
  std::size_t FindUnordered(const TOrder& order, const TKey& key);

  TTable* master_ = nullptr;
  std::string master_fields_;
  std::vector<TTable*> details_;
  std::uint64_t moves_ = 0, master_moves_ = 0;
};
