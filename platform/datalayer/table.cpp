/*
 * Shows the rows of the store through a view: row pointers in an order, filtered, of which the
 * stretch from range_start_ up to range_end_ counts as the dataset. Other orders get indexes over
 * all rows, built on demand and dropped after many changes without use. Posting writes the cells
 * at once but lets misplaced rows wait in moved_. Searches and new starts post a pending edit,
 * follow the master and then settle those rows. Details learn from the moves_ counter that their
 * master has moved.
 */
#include "platform/datalayer/table.h"

#include <algorithm>

#include "platform/rtl/object.h"

TTable::~TTable() {
  for (TTable* detail : details_) detail->master_ = nullptr;
  if (master_) std::erase(master_->details_, this);
}

// --- Loading ---

void TTable::StartLoad(const std::vector<TFieldDef>& columns, std::string_view default_order, std::string_view descending) {
  if (columns != Definitions()) {
    // Order and filter hold column numbers, which mean nothing among other columns. They go first,
    // since Clear gives order_ to the view.
    order_.clear();
    filter_ = TFilter();
    Clear();
    SetColumns(columns);
    if (order_held_ && !HasColumns(*this, order_text_)) order_text_ = descending_text_ = "";
    order_ = ReadOrder(order_text_, descending_text_);
    order_held_ = order_held_ || ColumnCount() > 0;
  }
  Clear();
  default_order_ = ReadOrder(default_order, descending);
}

void TTable::FinishLoad() {
  // SetFilter keeps just the text while there are no columns, and StartLoad drops a filter with
  // its columns; both are built again here.
  if (filter_.IsEmpty() && !filter_text_.empty()) filter_ = TFilter(*this, filter_text_);
  ShowRows();
  First();
}

void TTable::CopyFrom(const TTable& source) {
  LoadFrom(source);
  CopyColumns(source);
  SetOrder(source.order_text_, source.descending_text_);
  First();
}

void TTable::LoadFrom(const TTable& source) {
  StartLoad(source.Definitions());
  for (const TRow from : source.AllRows()) {
    const TRow to = NewRow();
    for (int i = 0; i < ColumnCount(); ++i) to[i] = CopyCell(i, from[i]);
  }
  // StartLoad has reset it, and FinishLoad may need it: for a detail, First sets the range, whose
  // order SearchOrder picks.
  default_order_ = source.default_order_;
  FinishLoad();
}

void TTable::TakeFrom(TTable& source) noexcept {
  TakeRows(source);
  static_cast<TShownRows&>(*this) = std::exchange(static_cast<TShownRows&>(source), {});
  if (master_) ranged_ = false;  // the range comes back from the master
  ++moves_;
  ++source.moves_;
}

// --- What the dataset shows ---

// Builds the view from all rows: in the set order, in that of a range, else in that of arrival.
void TTable::ShowRows() {
  moved_.clear();
  misfits_.clear();
  const TOrder order = order_.empty() && ranged_ ? range_order_ : order_;
  by_arrival_ = order.empty();
  TRows rows = by_arrival_ ? AllRows() : Sorted(order).Rows();
  if (!filter_.IsEmpty()) std::erase_if(rows, [this](TRow row) { return !filter_.Accepts(*this, row); });
  view_.Assign(std::move(rows), order);
  FindRangeEnds();
}

TTable::TIndex* TTable::FindIndex(const TOrder& order) {
  const auto known = std::find_if(indexes_.begin(), indexes_.end(), [&](const TIndex& index) { return index.rows.Order() == order; });
  return known == indexes_.end() ? nullptr : &*known;
}

TOrderedRows& TTable::Sorted(const TOrder& order) {
  TIndex* index = FindIndex(order);
  if (!index) {
    TRows rows = AllRows();
    if (!IsSorted(order, rows)) Sort(order, rows);
    index = &indexes_.emplace_back();
    index->rows.Assign(std::move(rows), order);
    unordered_searches_ = 0;
  }
  index->changes = 0;
  return index->rows;
}

template <class TChange>
void TTable::UpdateIndexes(TChange change) {
  constexpr int kPatience = 64;  // a walk that changes all rows shouldn't pay for each
  // Sorted sets the count back, so an index goes with its 65th change since it was last used.
  // Changes that don't touch its order aren't counted.
  std::erase_if(indexes_, [&](TIndex& index) { return change(index.rows) && ++index.changes > kPatience; });
}

void TTable::ForgetIndexes() {
  indexes_.clear();
  unordered_searches_ = 0;
}

void TTable::AddMoved(TRow row) {
  moved_.insert(row);
  if (Shows(row)) misfits_.erase(row);
  else misfits_.insert(row);
}

// Brings rows that were added or changed since to their place, before anything searches or starts anew. The
// dataset stays on its row as long as it shows that.
void TTable::Settle() {
  if (moved_.empty()) return;
  // In a view of 6400 rows up to 100 are placed singly, and 101 have the view built anew; in small
  // views the limit is 8.
  if (moved_.size() > 8 && moved_.size() > view_.Rows().size() / 64) ShowRows();
  else PutInPlace(std::exchange(moved_, {}));
  misfits_.clear();
  const bool eof = eof_, bof = bof_;
  // If the row is gone from view, the position stays, but at most on the last row: with a range
  // from 10 up to 20, 25 becomes 19. An empty range at 10 gives 10, where Place finds no row.
  if (!PlaceOnRow(current_)) Place(std::min(position_, std::max(range_end_, range_start_ + 1) - 1));
  eof_ = eof;
  bof_ = bof;
}

void TTable::PutInPlace(const std::set<TRow>& moved) {
  // PlaceOf goes by the range's order, so rows may leave that of arrival; CancelRange then builds
  // the view again.
  if (ranged_) by_arrival_ = false;
  for (const TRow row : moved) {
    // Mostly it is the current one, or was added at the end, which the search from behind finds at once.
    const TRows& rows = view_.Rows();
    const bool current = position_ < rows.size() && rows[position_] == row;
    // The place behind the row: found at index 4 it is 5, and 0 means that the view lacks it.
    const std::size_t behind = current ? position_ + 1 : static_cast<std::size_t>(rows.rend() - std::find(rows.rbegin(), rows.rend(), row));
    if (behind > 0) view_.Erase(behind - 1);
  }
  // Inserted after all have been taken out, as a row still at its old place with new values would
  // mislead the search.
  for (const TRow row : moved)
    if (filter_.Accepts(*this, row)) view_.Insert(view_.PlaceOf(row), row);
  FindRangeEnds();
}

// The master may be a detail itself. A new order or new rows take the range away, which comes back here.
void TTable::FollowMaster() {
  if (!master_ || ColumnCount() == 0) return;
  master_->FollowMaster();
  // An unchanged counter means that the master has neither moved nor posted a change since the
  // range was set.
  if (ranged_ && master_moves_ == master_->moves_) return;
  master_moves_ = master_->moves_;
  std::vector<Variant> values;
  for (const TOrderColumn& part : master_->ReadOrder(master_fields_)) values.push_back(TField(master_, master_->FieldOf(part.column)).Value());
  // The master's values go by position to the leading columns of this table's own search order;
  // the names aren't compared.
  SetRange(values, values);
}

bool TTable::Shows(const TCell* row) const {
  return filter_.Accepts(*this, row) && (!ranged_ || (CompareToKey(row, range_from_) >= 0 && CompareToKey(row, range_to_) <= 0));
}

void TTable::FindRangeEnds() {
  range_start_ = ranged_ ? view_.FirstNotBelow(range_from_) : 0;
  // Keys the wrong way round give an empty range: if the start is 6 and the end comes out as 2, it
  // becomes 6.
  range_end_ = ranged_ ? std::max(range_start_, view_.FirstAbove(range_to_)) : view_.Rows().size();
}

// --- Position ---

void TTable::Place(std::size_t position) {
  position_ = position;
  current_ = position < range_end_ ? view_.Rows()[position] : nullptr;
  ++moves_;
}

bool TTable::PlaceOnRow(const TCell* row) {
  if (!row) return false;
  const TRows& rows = view_.Rows();
  const auto start = rows.begin() + static_cast<std::ptrdiff_t>(range_start_), end = rows.begin() + static_cast<std::ptrdiff_t>(range_end_);
  std::size_t place = view_.PlaceOf(row);
  // A row that waits for its place stands elsewhere.
  if (place >= rows.size() || rows[place] != row) place = static_cast<std::size_t>(std::find(start, end, row) - rows.begin());
  if (place < range_start_ || place >= range_end_) return false;
  eof_ = bof_ = false;
  Place(place);
  return true;
}

const TCell* TTable::Current() {
  if (editing_) return Editing();
  FollowMaster();
  return current_;
}

void TTable::First() {
  // Posted before the master is followed, as a new range changes current_, the row that
  // PostChanged writes to.
  PostPending();
  FollowMaster();
  Settle();
  bof_ = true;
  eof_ = range_start_ == range_end_;
  Place(range_start_);
}

void TTable::Last() {
  PostPending();
  FollowMaster();
  Settle();
  eof_ = true;
  bof_ = range_start_ == range_end_;
  Place(bof_ ? range_start_ : range_end_ - 1);
}

// One step forwards or backwards. Beyond an end the position stays, and that end is reported.
void TTable::Move(int step) {
  // No Settle here: in a walk that changes the order's own column the position would follow the
  // row to its new place, past rows not yet visited.
  PostPending();
  FollowMaster();
  if (range_start_ == range_end_) return;
  if (step > 0) {
    bof_ = false;
    if (position_ + 1 >= range_end_) eof_ = true;
    else Place(position_ + 1);
  } else {
    eof_ = false;
    if (position_ <= range_start_) bof_ = true;
    else Place(position_ - 1);
  }
}

bool TTable::Eof() {
  FollowMaster();
  return eof_;
}

bool TTable::Bof() {
  FollowMaster();
  return bof_;
}

// A posted row stays in view until the next search or new start, but counts only where it belongs.
int TTable::RecordCount() {
  FollowMaster();
  return static_cast<int>(range_end_ - range_start_ - misfits_.size());
}

int TTable::RecNo() {
  FollowMaster();
  return current_ ? static_cast<int>(position_ - range_start_) + 1 : 0;
}

int TTable::Bookmark() {
  PostPending();
  return Current() ? static_cast<int>(RowNumber(current_)) : -1;
}

void TTable::GotoBookmark(int row) {
  PostPending();
  PlaceOnRow(RowAt(row));
}

// --- Order, range, search, filter ---

TOrder TTable::SearchOrder(std::size_t values) const {
  // A set order wins even if it is too short, and MakeKey then raises. Two values with a default
  // order of one column search by columns 0 and 1.
  if (!order_.empty() || default_order_.size() >= values) return order_.empty() ? default_order_ : order_;
  TOrder first_columns;
  for (int i = 0; i < std::min(static_cast<int>(values), ColumnCount()); ++i) first_columns.push_back({i, false, Column(i).storage});
  return first_columns;
}

TKey TTable::MakeKey(const TOrder& order, const std::vector<Variant>& values) const {
  if (ColumnCount() == 0) return {};  // a result without rows needs no columns
  if (values.size() > order.size()) throw Exception("A chave tem mais valores que a ordem \"" + order_text_ + "\"");
  return ::MakeKey(*this, order, values);
}

// Rows that stand as they arrived can happen to be in an order, which then serves searches.
bool TTable::ArrivedInOrder(const TOrder& order) {
  if (!by_arrival_ || !IsSorted(order, view_.Rows())) return false;
  view_.SetOrder(order);
  return true;
}

bool TTable::StandsIn(const TOrder& order) const {
  const TOrder& of_view = view_.Order();
  return order.size() <= of_view.size() && std::equal(order.begin(), order.end(), of_view.begin());
}

void TTable::SetOrder(std::string_view names, std::string_view descending) {
  PostPending();
  const TCell* row = Current();
  TOrder order = ReadOrder(names, descending);
  const bool stands = !order.empty() && order == order_;
  order_ = std::move(order);
  order_held_ = ColumnCount() > 0;
  order_text_ = names;
  descending_text_ = descending;
  // The view is kept here, so waiting rows must still be put in their places; ShowRows would start
  // from all rows instead.
  if (stands) Settle();
  ranged_ = false;
  if (stands) FindRangeEnds();
  else ShowRows();
  if (!PlaceOnRow(row)) First();
}

void TTable::SetRange(const std::vector<Variant>& from, const std::vector<Variant>& to) {
  PostPending();
  Settle();
  TOrder order = SearchOrder(std::max(from.size(), to.size()));
  // Both keys are made before the members change, so a value that can't be converted leaves the
  // former range.
  TKey from_key = MakeKey(order, from), to_key = MakeKey(order, to);
  range_from_ = std::move(from_key);
  range_to_ = std::move(to_key);
  range_order_ = std::move(order);
  ranged_ = true;
  if (view_.Order() == range_order_ || ArrivedInOrder(range_order_)) FindRangeEnds();
  else ShowRows();
  bof_ = true;
  eof_ = range_start_ == range_end_;
  Place(range_start_);
}

void TTable::CancelRange() {
  PostPending();
  if (!ranged_) return;
  const TCell* row = Current();
  Settle();
  ranged_ = false;
  // The range had brought its own order, and without a set one the rows must return to that of
  // arrival.
  if (order_.empty() && !by_arrival_) ShowRows();
  else FindRangeEnds();
  if (!PlaceOnRow(row)) First();
}

std::size_t TTable::FindUnordered(const TOrder& order, const TKey& key) {
  constexpr int kPatience = 16;  // searches between two changes, before an order of their own pays
  const TRows& rows = view_.Rows();
  const auto start = rows.begin(), end = start + static_cast<std::ptrdiff_t>(range_end_);
  auto found = end;
  // Inside a range, and for the first 16 searches outside one, rows are compared one by one; the
  // 17th builds an index. Outside a range, an index that exists already is used at once.
  if (ranged_ || (!FindIndex(order) && ++unordered_searches_ <= kPatience)) {
    found = std::find_if(start + static_cast<std::ptrdiff_t>(range_start_), end, [&](const TCell* row) { return CompareToKey(row, key) == 0; });
  } else {
    TOrderedRows& sorted = Sorted(order);
    auto row = sorted.Rows().begin() + static_cast<std::ptrdiff_t>(sorted.FirstNotBelow(key));
    // The index also holds rows that the filter hides, so the walk goes on to the first one with
    // the key that is shown.
    const auto has_key = [&] { return row != sorted.Rows().end() && CompareToKey(*row, key) == 0; };
    while (has_key() && !filter_.Accepts(*this, *row)) ++row;
    // With neither range nor set order the view stands by row number, which lets the place be
    // found by halving.
    if (has_key()) found = std::lower_bound(start, end, *row, [&](const TCell* a, const TCell* b) { return RowNumber(a) < RowNumber(b); });
  }
  return static_cast<std::size_t>(found - start);
}

bool TTable::FindKey(const std::vector<Variant>& values) {
  if (ColumnCount() == 0) return false;
  PostPending();
  FollowMaster();
  Settle();
  const TOrder order = SearchOrder(values.size());
  const TKey key = MakeKey(order, values);
  const std::size_t found = StandsIn(order) ? std::max(view_.FirstNotBelow(key), range_start_) : FindUnordered(order, key);
  if (found >= range_end_ || CompareToKey(view_.Rows()[found], key) != 0) return false;
  eof_ = bof_ = false;
  Place(found);
  return true;
}

void TTable::FindNearest(const std::vector<Variant>& values) {
  PostPending();
  FollowMaster();
  Settle();
  if (range_start_ == range_end_) return;
  const TOrder order = SearchOrder(values.size());
  const TKey key = MakeKey(order, values);
  // In a range the view is bound to the range's order, so it can't take on another that its rows
  // happen to follow.
  if (!StandsIn(order) && (ranged_ || !ArrivedInOrder(order))) throw Exception("FindNearest: o conjunto não tem ordem");
  eof_ = bof_ = false;
  Place(std::clamp(view_.FirstNotBelow(key), range_start_, range_end_ - 1));
}

bool TTable::Locate(std::string_view names, const std::vector<Variant>& values) {
  PostPending();
  FollowMaster();
  Settle();
  const TKey key = MakeKey(ReadOrder(names), values);
  for (std::size_t i = range_start_; i < range_end_; ++i) {
    if (CompareToKey(view_.Rows()[i], key) != 0) continue;
    eof_ = bof_ = false;
    Place(i);
    return true;
  }
  return false;
}

void TTable::SetFilter(std::string_view condition) {
  if (condition == filter_text_) return First();
  PostPending();
  // Built before the old one is replaced, so a faulty condition leaves that in force.
  TFilter filter = ColumnCount() == 0 ? TFilter() : TFilter(*this, condition);
  filter_ = std::move(filter);
  filter_text_ = condition;
  ShowRows();
  First();
}

void TTable::SetMaster(TTable& master, std::string_view master_fields) {
  if (master_) std::erase(master_->details_, this);
  master_ = &master;
  master.details_.push_back(this);
  master_fields_ = master_fields;
  // This makes FollowMaster set the range at the next access.
  ranged_ = false;
}

// --- Editing ---

void TTable::Edit() {
  if (editing_) return;
  if (!Current()) throw Exception("Não há registro para alterar");
  // Copied with the number before the first cell, so the buffer is laid out like a row and can be
  // compared as one.
  edit_row_.assign(current_ - 1, current_ + ColumnCount());
  editing_ = true;
  appending_ = false;
}

void TTable::Append() {
  PostPending();
  edit_row_.assign(static_cast<std::size_t>(ColumnCount()) + 1, kNull);
  editing_ = appending_ = true;
}

void TTable::Cancel() { editing_ = false; }

void TTable::Post() {
  if (!editing_) return;
  editing_ = false;
  if (appending_) PostAdded();
  else PostChanged();
}

// A change can end the order in which rows happened to arrive.
void TTable::EndArrivedOrder() {
  if (by_arrival_ && order_.empty() && !ranged_) view_.SetOrder({});
}

void TTable::PostAdded() {
  const TRow row = NewRow();
  std::copy(edit_row_.begin() + 1, edit_row_.end(), row);
  UpdateIndexes([&](TOrderedRows& index) { return index.Insert(index.PlaceOf(row), row), true; });
  EndArrivedOrder();
  const TRows& rows = view_.Rows();
  // The new row stands at the end for now. Once others wait, the last row no longer proves where
  // this one belongs, so it waits too.
  const bool misplaced = ranged_ || !filter_.IsEmpty() || !moved_.empty() || (!rows.empty() && !Before(view_.Order(), rows.back(), row));
  view_.Insert(range_end_++, row);
  if (misplaced) AddMoved(row);
  eof_ = bof_ = false;
  Place(range_end_ - 1);
}

void TTable::PostChanged() {
  const TCell* changed = edit_row_.data() + 1;
  // Neither before the other means that the order's columns are unchanged, and the row can stay.
  const auto moves_in = [&](const TOrder& order) { return Before(order, current_, changed) || Before(order, changed, current_); };
  // Done before the cells are overwritten: the old place is searched by the old values, the new
  // one by the buffer's.
  UpdateIndexes([&](TOrderedRows& index) {
    if (!moves_in(index.Order())) return false;
    index.Erase(index.PlaceOf(current_));
    index.Insert(index.PlaceOf(changed), current_);
    return true;
  });
  const bool moves = moves_in(view_.Order());
  std::copy_n(changed, ColumnCount(), current_);
  if (moves) {
    view_.ForgetKeys();
    EndArrivedOrder();
  }
  const bool misplaced = (moves && !view_.Order().empty()) || !filter_.Accepts(*this, current_);
  if (misplaced || moved_.contains(current_)) AddMoved(current_);
  // The position is the same, but details must take their range from the new values.
  ++moves_;
}

void TTable::Delete() {
  // An appended row is still just the buffer, so dropping the edit is all there is to delete.
  const bool not_yet_there = editing_ && appending_;
  Cancel();
  if (not_yet_there) return;
  if (!Current()) throw Exception("Não há registro para excluir");
  moved_.erase(current_);
  misfits_.erase(current_);
  UpdateIndexes([&](TOrderedRows& index) { return index.Erase(index.PlaceOf(current_)), true; });
  RemoveRow(current_);
  view_.Erase(position_);
  --range_end_;
  eof_ = position_ >= range_end_;
  bof_ = range_start_ == range_end_;
  // The next row has moved up to this position. Deleting position 4 of five rows leaves the end at
  // 4, so the position goes back to 3; with no rows left current_ becomes null.
  Place(eof_ && !bof_ ? range_end_ - 1 : position_);
}

void TTable::Clear() {
  Cancel();
  RemoveRows();
  ForgetIndexes();
  moved_.clear();
  misfits_.clear();
  view_.Assign({}, order_);
  by_arrival_ = order_.empty();
  ranged_ = false;
  range_start_ = range_end_ = 0;
  eof_ = bof_ = true;
  Place(0);
}

int TTable::GetSavePoint() {
  PostPending();
  return KeepRows();
}

void TTable::RestoreSavePoint(int save_point) {
  Cancel();
  RestoreRows(save_point);
  // The rows have their former values again and may lie elsewhere in memory, so indexes and view
  // are built anew.
  ForgetIndexes();
  ShowRows();
  First();
}
