#include "platform/datalayer/table.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <limits>
#include <numeric>
#include <utility>

#include "platform/rtl/object.h"

namespace {

// A text gives its first seven bytes, and whether there are more.
constexpr std::size_t kShortText = 7;
constexpr std::uint64_t kTextEnds = 1, kTextGoesOn = 2;

std::uint64_t TextBits(std::string_view text) {
  std::uint64_t bits = 0;
  for (std::size_t i = 0; i < kShortText; ++i) bits = bits << 8 | (i < text.size() ? static_cast<unsigned char>(text[i]) : 0u);
  return bits << 8 | (text.size() > kShortText ? kTextGoesOn : kTextEnds);
}

// A cell as an unsigned number of the same order.
std::uint64_t OrderedBits(TStorage storage, TCell cell) {
  if (cell == kNull) return 0;
  switch (storage) {
    case TStorage::Whole:
    case TStorage::Amount: return cell ^ kNull;
    case TStorage::Real: return (cell & kNull) ? ~cell : cell | kNull;
    case TStorage::Text: break;
  }
  return TextBits(CellText(cell));
}

}  // namespace

TStorage StorageOf(TFieldType type) {
  switch (type) {
    case ftCurrency: return TStorage::Amount;
    case ftFloat:
    case ftDate:
    case ftDateTime: return TStorage::Real;
    case ftString: return TStorage::Text;
    default: return TStorage::Whole;
  }
}

// A text cell points to the text's size and its bytes behind it.
std::string_view CellText(TCell cell) {
  const char* text = std::bit_cast<const char*>(cell);
  std::uint32_t size;
  std::memcpy(&size, text, sizeof size);
  return {text + sizeof size, size};
}

char* TArena::Take(std::size_t bytes) {
  bytes = (bytes + 7) & ~std::size_t{7};
  if (bytes > left_) {
    constexpr std::size_t kSmallest = 1024, kLargest = 1 << 20;
    const std::size_t block = std::max(bytes, std::min(kSmallest << std::min<std::size_t>(blocks_.size(), 10), kLargest));
    blocks_.push_back(std::make_unique_for_overwrite<char[]>(block));
    next_ = blocks_.back().get();
    left_ = block;
  }
  char* taken = next_;
  next_ += bytes;
  left_ -= bytes;
  return taken;
}

TTable::~TTable() {
  for (TTable* detail : details_) detail->master_ = nullptr;
  if (master_) std::erase(master_->details_, this);
}

int TTable::FindColumn(std::string_view name) const {
  for (std::size_t i = 0; i < columns_.size(); ++i)
    if (SameText(columns_[i].def.Name, name)) return static_cast<int>(i);
  return -1;
}

std::vector<TFieldDef> TTable::Definitions() const {
  std::vector<TFieldDef> result;
  for (const auto& column : columns_) result.push_back(column.def);
  return result;
}

int TTable::FieldOf(int column) {
  const auto known = std::find_if(fields_.begin(), fields_.end(), [&](const TBoundField& field) { return field.column == column; });
  if (known == fields_.end()) return fields_.push_back({Column(column).def.Name, column}), static_cast<int>(fields_.size()) - 1;
  return static_cast<int>(known - fields_.begin());
}

int TTable::FieldOf(std::string_view name) {
  if (const int column = FindColumn(name); column >= 0) return FieldOf(column);
  const auto known = std::find_if(fields_.begin(), fields_.end(), [&](const TBoundField& field) { return SameText(field.name, name); });
  if (known == fields_.end()) return fields_.push_back({std::string(name), -1}), static_cast<int>(fields_.size()) - 1;
  return static_cast<int>(known - fields_.begin());
}

// Fields go with their names. Of two columns with one name each field keeps its own, if that is still there.
void TTable::SetColumns(const std::vector<TFieldDef>& columns) {
  columns_.clear();
  for (const auto& definition : columns) columns_.emplace_back(definition);
  for (TBoundField& field : fields_) {
    const bool in_place = field.column >= 0 && field.column < ColumnCount() && SameText(Column(field.column).def.Name, field.name);
    if (!in_place) field.column = FindColumn(field.name);
  }
}

// --- Loading ---

void TTable::StartLoad(const std::vector<TFieldDef>& columns, std::string_view default_order, std::string_view descending) {
  if (columns != Definitions()) {
    order_.clear();
    filter_ = TFilter();
    Clear();
    SetColumns(columns);
    order_ = ReadOrder(order_text_, descending_text_);
  }
  Clear();
  default_order_ = ReadOrder(default_order, descending);
}

TRow TTable::MakeRow(TCell number) {
  const auto row = reinterpret_cast<TRow>(memory_.Take((columns_.size() + 1) * sizeof(TCell))) + 1;
  row[-1] = number;
  return row;
}

TRow TTable::NewRow() {
  const TRow row = MakeRow(rows_.size());
  std::fill_n(row, columns_.size(), kNull);
  rows_.push_back(row);
  return row;
}

TCell TTable::TextCell(std::string_view text) {
  const auto size = static_cast<std::uint32_t>(text.size());
  char* place = memory_.Take(sizeof size + text.size());
  std::memcpy(place, &size, sizeof size);
  if (size) std::memcpy(place + sizeof size, text.data(), size);
  return std::bit_cast<TCell>(place);
}

void TTable::FinishLoad() {
  if (filter_.IsEmpty() && !filter_text_.empty()) filter_ = TFilter(*this, filter_text_);
  ShowRows();
  First();
}

void TTable::CopyFrom(const TTable& source) {
  LoadFrom(source);
  columns_ = source.columns_;
  SetOrder(source.order_text_, source.descending_text_);
}

void TTable::LoadFrom(const TTable& source) {
  StartLoad(source.Definitions());
  rows_.reserve(source.rows_.size());
  for (const TRow from : source.rows_) {
    if (!from) continue;
    const TRow to = NewRow();
    for (int i = 0; i < ColumnCount(); ++i) to[i] = CopyCell(i, from[i]);
  }
  default_order_ = source.default_order_;
  FinishLoad();
}

// --- Orders ---

TOrder TTable::ReadOrder(std::string_view names, std::string_view descending) const {
  const auto downwards = StrToStrArray(descending);
  TOrder order;
  for (const auto& part : StrToStrArray(names)) {
    const std::string name = Trim(part);
    const int column = FindColumn(name);
    if (column < 0) {
      if (name.empty() || columns_.empty()) continue;
      throw Exception("Ordem inválida: não há a coluna \"" + name + "\"");
    }
    const bool down = std::any_of(downwards.begin(), downwards.end(), [&](const auto& other) { return SameText(Trim(other), name); });
    const bool repeated = std::any_of(order.begin(), order.end(), [&](const auto& other) { return other.column == column; });
    if (!repeated) order.push_back({column, down});
  }
  return order;
}

int TTable::CompareCells(int column, TCell a, TCell b) const {
  if (a == b) return 0;
  const TStorage storage = Column(column).storage;
  if (storage == TStorage::Text && a != kNull && b != kNull) {
    const int order = CellText(a).compare(CellText(b));
    return order < 0 ? -1 : order > 0;
  }
  if (storage == TStorage::Text) return a == kNull ? -1 : 1;
  return OrderedBits(storage, a) < OrderedBits(storage, b) ? -1 : 1;
}

int TTable::CompareRows(const TOrder& order, const TCell* a, const TCell* b) const {
  for (const auto& [column, descending] : order) {
    const int result = CompareCells(column, a[column], b[column]);
    if (result) return descending ? -result : result;
  }
  return 0;
}

bool TTable::Before(const TOrder& order, const TCell* a, const TCell* b) const {
  const int result = CompareRows(order, a, b);
  return result ? result < 0 : RowNumber(a) < RowNumber(b);
}

bool TTable::IsSorted(const TOrder& order, const TRows& rows) const {
  return std::is_sorted(rows.begin(), rows.end(), [&](const TCell* a, const TCell* b) { return Before(order, a, b); });
}

// Most orders begin with columns of few values: company, establishment, date. Packed into one number per
// row, each in as many bits as its values span, they order and find rows without looking at these.
TTable::TPacking TTable::Pack(const TOrder& order, const TRows& rows) const {
  TPacking packing;
  packing.keys.resize(rows.size());
  unsigned left = 64;
  for (const auto& [column, descending] : order) {
    if (left == 0) break;
    const TStorage storage = Column(column).storage;
    std::uint64_t least = std::numeric_limits<std::uint64_t>::max(), greatest = 0, differing = 0;
    const std::uint64_t first = rows.empty() ? 0 : OrderedBits(storage, rows[0][column]);
    bool whole = true;
    for (const TRow row : rows) {
      const auto bits = OrderedBits(storage, row[column]);
      least = std::min(least, bits);
      greatest = std::max(greatest, bits);
      differing |= bits ^ first;
      whole = whole && (storage != TStorage::Text || (bits & 0xFF) != kTextGoesOn);
    }
    // The low bits in which all values agree say nothing: short texts differ in their first bytes only.
    const unsigned equal = differing ? static_cast<unsigned>(std::countr_zero(differing)) : 0;
    const auto width = differing ? static_cast<unsigned>(std::bit_width((greatest - least) >> equal)) : 0;
    const unsigned cut = width > left ? width - left : 0;
    left -= width - cut;
    const TPacking::TPart part{column, descending, least, greatest, equal, left, cut};
    if (width > 0)
      for (std::size_t i = 0; i < rows.size(); ++i) packing.keys[i] |= part.Bits(OrderedBits(storage, rows[i][column]));
    // A cut value, or the beginning of a text, orders rows but doesn't tell them apart.
    if (cut > 0 || !whole) break;
    packing.whole_parts.push_back(part);
  }
  return packing;
}

void TTable::Sort(const TOrder& order, TRows& rows) const {
  const TPacking packing = Pack(order, rows);
  std::vector<std::pair<std::uint64_t, TRow>> keys(rows.size());
  for (std::size_t i = 0; i < rows.size(); ++i) keys[i] = {packing.keys[i], rows[i]};
  const TOrder rest(order.begin() + static_cast<std::ptrdiff_t>(packing.whole_parts.size()), order.end());
  std::sort(keys.begin(), keys.end(), [&](const auto& a, const auto& b) { return a.first != b.first ? a.first < b.first : Before(rest, a.second, b.second); });
  std::transform(keys.begin(), keys.end(), rows.begin(), [](const auto& key) { return key.second; });
}

// --- What the dataset shows ---

// Builds the view from all rows: in the set order, in that of a range, else in that of arrival.
void TTable::ShowRows() {
  packing_ = {};
  searches_ = 0;
  moved_.clear();
  view_order_ = order_.empty() && ranged_ ? range_order_ : order_;
  view_by_arrival_ = view_order_.empty();
  if (view_by_arrival_) {
    view_.clear();
    view_.reserve(rows_.size());
    std::copy_if(rows_.begin(), rows_.end(), std::back_inserter(view_), [](TRow row) { return row != nullptr; });
  } else {
    view_ = Sorted(view_order_);
  }
  if (!filter_.IsEmpty()) std::erase_if(view_, [this](TRow row) { return !filter_.Accepts(*this, row); });
  FindRangeEnds();
}

// All rows in an order, which is kept until rows change.
const TTable::TRows& TTable::Sorted(const TOrder& order) {
  std::string name;
  for (const auto& [column, descending] : order) name += (descending ? '-' : '+') + std::to_string(column);
  auto& sorted = sorted_[name];
  if (sorted.empty()) {
    std::copy_if(rows_.begin(), rows_.end(), std::back_inserter(sorted), [](TRow row) { return row != nullptr; });
    if (!IsSorted(order, sorted)) Sort(order, sorted);
  }
  return sorted;
}

// Brings rows that were added or changed since to their place, before anything searches or starts anew. The
// dataset stays on its row as long as it shows that.
void TTable::Settle() {
  if (moved_.empty()) return;
  if (moved_.size() > 8 && moved_.size() > view_.size() / 64) ShowRows();
  else PutInPlace(std::exchange(moved_, {}));
  const bool eof = eof_, bof = bof_;
  if (!PlaceOnRow(current_)) Place(std::min(position_, std::max(range_end_, range_start_ + 1) - 1));
  eof_ = eof;
  bof_ = bof;
}

void TTable::PutInPlace(const std::set<TRow>& moved) {
  packing_ = {};
  if (ranged_) view_by_arrival_ = false;
  for (const TRow row : moved) {
    // An added row stands at the end, which the search from behind finds at once.
    const auto found = std::find(view_.rbegin(), view_.rend(), row);
    if (found != view_.rend()) view_.erase(std::next(found).base());
  }
  for (const TRow row : moved) {
    if (!filter_.Accepts(*this, row)) continue;
    const auto place = std::lower_bound(view_.begin(), view_.end(), row, [&](const TCell* a, const TCell* b) { return Before(view_order_, a, b); });
    view_.insert(place, row);
  }
  FindRangeEnds();
}

// The master may be a detail itself. A new order or new rows take the range away, which comes back here.
void TTable::FollowMaster() {
  if (!master_ || columns_.empty()) return;
  master_->FollowMaster();
  if (ranged_ && master_moves_ == master_->moves_) return;
  master_moves_ = master_->moves_;
  std::vector<Variant> values;
  for (const auto& [column, descending] : master_->ReadOrder(master_fields_, {})) {
    const TField field(master_, master_->FieldOf(column));
    values.push_back(field.Value());
  }
  SetRange(values, values);
}

TOrder TTable::SearchOrder(std::size_t values) const {
  if (!order_.empty() || default_order_.size() >= values) return order_.empty() ? default_order_ : order_;
  TOrder first_columns;
  for (std::size_t i = 0; i < std::min(values, columns_.size()); ++i) first_columns.push_back({static_cast<int>(i), false});
  return first_columns;
}

TTable::TKey TTable::MakeKey(const TOrder& order, const std::vector<Variant>& values) const {
  if (values.size() > order.size()) throw Exception("A chave tem mais valores que a ordem \"" + order_text_ + "\"");
  TKey key;
  for (std::size_t i = 0; i < values.size(); ++i) {
    TKeyPart part{order[i], kNull, {}};
    if (!values[i].IsNull()) {
      switch (Column(order[i].column).storage) {
        case TStorage::Whole: part.cell = static_cast<TCell>(values[i].AsLargeInt()); break;
        case TStorage::Amount: part.cell = static_cast<TCell>(values[i].AsCurrency().Units()); break;
        case TStorage::Real: {
          const auto type = Column(order[i].column).def.Type;
          part.cell = RealCell(type == ftDate || type == ftDateTime ? values[i].AsDateTime().Days() : values[i].AsFloat());
          break;
        }
        case TStorage::Text:
          part.text = values[i].AsString();
          part.cell = 0;
      }
    }
    key.push_back(std::move(part));
  }
  return key;
}

int TTable::CompareToKey(const TCell* row, const TKey& key) const {
  for (const auto& part : key) {
    const TCell cell = row[part.column.column];
    int result;
    if (cell != kNull && part.cell != kNull && Column(part.column.column).storage == TStorage::Text) {
      result = CellText(cell).compare(part.text);
    } else {
      result = CompareCells(part.column.column, cell, part.cell);
    }
    if (result) return part.column.descending ? -result : result;
  }
  return 0;
}

// The rows that may have this key; those before them are below it, those behind them above it.
TTable::TSpan TTable::Narrow(const TKey& key) {
  constexpr std::size_t kWorthPacking = 1000;
  // Searches between two changes, before packing pays: it walks over all rows.
  const int patience = 16 + static_cast<int>(view_.size() / 64);
  if (packing_.keys.empty() && view_.size() > kWorthPacking && ++searches_ > patience) packing_ = Pack(view_order_, view_);
  const std::size_t parts = std::min(key.size(), packing_.whole_parts.size());
  if (parts == 0) return {0, view_.size(), key.empty()};
  std::uint64_t bits = 0;
  for (std::size_t i = 0; i < parts; ++i) {
    const auto& part = packing_.whole_parts[i];
    const TStorage storage = Column(part.column).storage;
    const auto value = storage == TStorage::Text && key[i].cell != kNull ? TextBits(key[i].text) : OrderedBits(storage, key[i].cell);
    if (!part.Holds(value)) return {0, view_.size(), false};
    if (part.least != part.greatest) bits |= part.Bits(value);
  }
  const unsigned free = packing_.whole_parts[parts - 1].shift;
  const std::uint64_t last = free == 64 ? ~std::uint64_t{0} : bits | ((std::uint64_t{1} << free) - 1);
  const auto begin = packing_.keys.begin();
  const auto from = std::lower_bound(begin, packing_.keys.end(), bits), to = std::upper_bound(from, packing_.keys.end(), last);
  return {static_cast<std::size_t>(from - begin), static_cast<std::size_t>(to - begin), parts == key.size()};
}

std::size_t TTable::FirstNotBelow(const TKey& key) {
  const auto [from, to, exact] = Narrow(key);
  if (exact) return from;
  const auto start = view_.begin();
  return static_cast<std::size_t>(std::partition_point(start + static_cast<std::ptrdiff_t>(from), start + static_cast<std::ptrdiff_t>(to),
                                                       [&](const TCell* row) { return CompareToKey(row, key) < 0; }) -
                                  start);
}

std::size_t TTable::FirstAbove(const TKey& key) {
  const auto [from, to, exact] = Narrow(key);
  if (exact) return to;
  const auto start = view_.begin();
  return static_cast<std::size_t>(std::partition_point(start + static_cast<std::ptrdiff_t>(from), start + static_cast<std::ptrdiff_t>(to),
                                                       [&](const TCell* row) { return CompareToKey(row, key) <= 0; }) -
                                  start);
}

std::size_t TTable::FirstUnordered(const TOrder& order, const TKey& key) {
  constexpr int kPatience = 16;  // searches between two changes, before an order of their own pays
  const auto start = view_.begin(), end = start + static_cast<std::ptrdiff_t>(range_end_);
  auto found = end;
  if (ranged_ || ++searches_ <= kPatience) {
    found = std::find_if(start + static_cast<std::ptrdiff_t>(range_start_), end, [&](const TCell* row) { return CompareToKey(row, key) == 0; });
  } else {
    const TRows& rows = Sorted(order);
    auto row = std::partition_point(rows.begin(), rows.end(), [&](const TCell* other) { return CompareToKey(other, key) < 0; });
    while (row != rows.end() && CompareToKey(*row, key) == 0 && !filter_.Accepts(*this, *row)) ++row;
    if (row != rows.end() && CompareToKey(*row, key) == 0)
      found = std::lower_bound(start, end, *row, [&](const TCell* a, const TCell* b) { return RowNumber(a) < RowNumber(b); });
  }
  return static_cast<std::size_t>(found - start);
}

bool TTable::Shows(const TCell* row) const {
  return filter_.Accepts(*this, row) && (!ranged_ || (CompareToKey(row, range_from_) >= 0 && CompareToKey(row, range_to_) <= 0));
}

void TTable::FindRangeEnds() {
  range_start_ = ranged_ ? FirstNotBelow(range_from_) : 0;
  range_end_ = ranged_ ? std::max(range_start_, FirstAbove(range_to_)) : view_.size();
}

// --- Position ---

void TTable::Place(std::size_t position) {
  position_ = position;
  current_ = position < range_end_ ? view_[position] : nullptr;
  ++moves_;
}

bool TTable::PlaceOnRow(const TCell* row) {
  const auto start = view_.begin() + static_cast<std::ptrdiff_t>(range_start_);
  const auto end = view_.begin() + static_cast<std::ptrdiff_t>(range_end_);
  auto found = end;
  if (row) {
    const auto place = std::lower_bound(start, end, row, [&](const TCell* a, const TCell* b) { return Before(view_order_, a, b); });
    found = place != end && *place == row ? place : std::find(start, end, row);
  }
  if (found == end) return false;
  eof_ = bof_ = false;
  Place(static_cast<std::size_t>(found - view_.begin()));
  return true;
}

const TCell* TTable::Current() {
  if (editing_) return edit_row_.data();
  FollowMaster();
  return current_;
}

void TTable::First() {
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
  const auto misfits = std::count_if(moved_.begin(), moved_.end(), [this](const TCell* row) { return !Shows(row); });
  return static_cast<int>(range_end_ - range_start_) - static_cast<int>(misfits);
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
  if (row >= 0 && static_cast<std::size_t>(row) < rows_.size()) PlaceOnRow(rows_[static_cast<std::size_t>(row)]);
}

// --- Order, range, search, filter ---

// Rows that stand as they arrived can happen to be in an order, which then serves searches.
bool TTable::ArrivedInOrder(const TOrder& order) {
  if (!view_by_arrival_ || !IsSorted(order, view_)) return false;
  view_order_ = order;
  packing_ = {};
  return true;
}

bool TTable::CanSearchBy(const TOrder& order) {
  const bool leads = order.size() <= view_order_.size() && std::equal(order.begin(), order.end(), view_order_.begin());
  return leads || (!ranged_ && ArrivedInOrder(order));
}

void TTable::SetOrder(std::string_view names, std::string_view descending) {
  PostPending();
  const TCell* row = Current();
  order_ = ReadOrder(names, descending);
  order_text_ = names;
  descending_text_ = descending;
  ranged_ = false;
  ShowRows();
  if (!PlaceOnRow(row)) First();
}

void TTable::SetRange(const std::vector<Variant>& from, const std::vector<Variant>& to) {
  PostPending();
  Settle();
  TOrder order = SearchOrder(std::max(from.size(), to.size()));
  TKey from_key = MakeKey(order, from), to_key = MakeKey(order, to);
  range_from_ = std::move(from_key);
  range_to_ = std::move(to_key);
  range_order_ = std::move(order);
  ranged_ = true;
  if (view_order_ == range_order_ || ArrivedInOrder(range_order_)) FindRangeEnds();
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
  if (order_.empty() && !view_by_arrival_) ShowRows();
  else FindRangeEnds();
  if (!PlaceOnRow(row)) First();
}

bool TTable::FindKey(const std::vector<Variant>& values) {
  if (columns_.empty()) return false;
  PostPending();
  FollowMaster();
  Settle();
  const TOrder order = SearchOrder(values.size());
  const TKey key = MakeKey(order, values);
  const std::size_t found = CanSearchBy(order) ? std::max(FirstNotBelow(key), range_start_) : FirstUnordered(order, key);
  if (found >= range_end_ || CompareToKey(view_[found], key) != 0) return false;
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
  if (!CanSearchBy(order)) throw Exception("FindNearest: o conjunto não tem ordem");
  eof_ = bof_ = false;
  Place(std::clamp(FirstNotBelow(key), range_start_, range_end_ - 1));
}

bool TTable::Locate(std::string_view names, const std::vector<Variant>& values) {
  PostPending();
  FollowMaster();
  const TKey key = MakeKey(ReadOrder(names, {}), values);
  for (std::size_t i = range_start_; i < range_end_; ++i) {
    if (CompareToKey(view_[i], key) != 0) continue;
    eof_ = bof_ = false;
    Place(i);
    return true;
  }
  return false;
}

void TTable::SetFilter(std::string_view condition) {
  PostPending();
  TFilter filter = columns_.empty() ? TFilter() : TFilter(*this, condition);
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
  ranged_ = false;
}

// --- Editing ---

// A change can end the order in which rows happened to arrive.
void TTable::ViewChanges() {
  packing_ = {};
  searches_ = 0;
  if (order_.empty() && view_by_arrival_ && !ranged_) view_order_.clear();
}

void TTable::Edit() {
  if (editing_) return;
  if (!Current()) throw Exception("Não há registro para alterar");
  edit_row_.assign(current_, current_ + columns_.size());
  editing_ = true;
  appending_ = false;
}

void TTable::Append() {
  PostPending();
  edit_row_.assign(columns_.size(), kNull);
  editing_ = appending_ = true;
}

void TTable::Post() {
  if (!editing_) return;
  editing_ = false;
  if (appending_) {
    const TRow row = NewRow();
    std::copy(edit_row_.begin(), edit_row_.end(), row);
    ViewChanges();
    const bool misplaced = ranged_ || !filter_.IsEmpty() || !moved_.empty() || (!view_.empty() && !Before(view_order_, view_.back(), row));
    view_.insert(view_.begin() + static_cast<std::ptrdiff_t>(range_end_), row);
    ++range_end_;
    if (misplaced) moved_.insert(row);
    sorted_.clear();
    eof_ = bof_ = false;
    Place(range_end_ - 1);
    return;
  }
  const auto differs = [&](const TOrderColumn& part) {
    return CompareCells(part.column, current_[part.column], edit_row_[static_cast<std::size_t>(part.column)]) != 0;
  };
  const bool moves = std::any_of(view_order_.begin(), view_order_.end(), differs);
  const bool changes_other_orders = !sorted_.empty() && !std::equal(edit_row_.begin(), edit_row_.end(), current_);
  std::copy(edit_row_.begin(), edit_row_.end(), current_);
  if (changes_other_orders) sorted_.clear();
  if (moves || view_order_.empty()) ViewChanges();
  if ((moves && !view_order_.empty()) || (!filter_.IsEmpty() && !filter_.Accepts(*this, current_))) moved_.insert(current_);
  ++moves_;
}

void TTable::Cancel() { editing_ = false; }

void TTable::Delete() {
  Cancel();
  if (!Current()) throw Exception("Não há registro para excluir");
  packing_ = {};
  searches_ = 0;
  moved_.erase(current_);
  rows_[RowNumber(current_)] = nullptr;
  view_.erase(view_.begin() + static_cast<std::ptrdiff_t>(position_));
  --range_end_;
  sorted_.clear();
  eof_ = position_ >= range_end_;
  bof_ = range_start_ == range_end_;
  Place(eof_ && !bof_ ? range_end_ - 1 : position_);
}

void TTable::Clear() {
  Cancel();
  rows_.clear();
  packing_ = {};
  memory_ = TArena();
  view_.clear();
  moved_.clear();
  sorted_.clear();
  save_points_.clear();
  view_order_ = order_;
  view_by_arrival_ = order_.empty();
  ranged_ = false;
  range_start_ = range_end_ = 0;
  eof_ = bof_ = true;
  Place(0);
}

int TTable::GetSavePoint() {
  PostPending();
  auto& rows = save_points_.emplace_back();
  for (const TRow row : rows_)
    rows.push_back(row ? std::vector<TCell>(row, row + columns_.size()) : std::vector<TCell>());
  return static_cast<int>(save_points_.size()) - 1;
}

// Texts are never overwritten, so that the kept cells still point to theirs.
void TTable::RestoreSavePoint(int save_point) {
  Cancel();
  const auto& rows = save_points_.at(static_cast<std::size_t>(save_point));
  rows_.resize(rows.size());
  for (std::size_t i = 0; i < rows.size(); ++i) {
    if (rows[i].empty()) {
      rows_[i] = nullptr;
      continue;
    }
    if (!rows_[i]) rows_[i] = MakeRow(i);
    std::copy(rows[i].begin(), rows[i].end(), rows_[i]);
  }
  sorted_.clear();
  ShowRows();
  First();
}
