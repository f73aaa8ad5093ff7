/*
 * Sorts rows by several columns and finds rows by key in a sorted list. The central idea is to map
 * cells to unsigned numbers of the same order and to pack the leading columns of a row into one
 * 64-bit key, so that most of the work is comparing integers. What does not fit is settled by
 * comparing the cells themselves. TOrderedRows keeps rows, order and packed keys together; it
 * drops the keys at every change and builds them again once enough searches have been made.
 * Searches rely on the rows already standing in the stated order.
 */
#include "platform/datalayer/order.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "platform/rtl/object.h"

namespace {

// A text gives its first seven bytes, and whether there are more.
constexpr std::size_t kShortText = 7;
// The marker fills the lowest byte, so of two texts with the same seven bytes the one that ends
// comes before the longer one.
constexpr std::uint64_t kTextEnds = 1, kTextGoesOn = 2;

std::uint64_t TextBits(std::string_view text) {
  std::uint64_t bits = 0;
  // Short texts are filled up with zeros: "AB" gives 0x4142000000000001. The marker keeps even an
  // empty text above the 0 that stands for null.
  for (std::size_t i = 0; i < kShortText; ++i) bits = bits << 8 | (i < text.size() ? static_cast<unsigned char>(text[i]) : 0u);
  return bits << 8 | (text.size() > kShortText ? kTextGoesOn : kTextEnds);
}

bool HasFraction(const Variant& value) {
  return value.GetKind() != Variant::Kind::Integer && static_cast<double>(value.AsLargeInt()) != value.AsFloat();
}

// A cell as an unsigned number of the same order.
std::uint64_t OrderedBits(TStorage storage, TCell cell) {
  if (cell == kNull) return 0;
  switch (storage) {
    case TStorage::Whole:
    // kNull acts as the sign bit: flipping it puts negative numbers below positive ones, so -1
    // lands just under 0.
    case TStorage::Amount: return cell ^ kNull;
    // Negative doubles grow in bits as they fall in value, so all their bits are inverted; the
    // others only get the top bit set.
    case TStorage::Real: return (cell & kNull) ? ~cell : cell | kNull;
    case TStorage::Text: break;
  }
  return TextBits(CellText(cell));
}

int CompareRows(const TOrder& order, const TCell* a, const TCell* b) {
  for (const auto& [column, descending, storage] : order) {
    const int result = CompareCells(storage, a[column], b[column]);
    // Descending turns nulls round as well: they come first in an ascending column and last in a
    // descending one.
    if (result) return descending ? -result : result;
  }
  return 0;
}

}  // namespace

TOrder ReadOrder(const TRowStore& store, std::string_view names, std::string_view descending) {
  const auto downwards = StrToStrArray(descending);
  TOrder order;
  for (const auto& part : StrToStrArray(names)) {
    const std::string name = Trim(part);
    const int column = store.FindColumn(name);
    if (column < 0) {
      // Blank names are skipped, and a store that has no columns yet accepts an order without
      // checking it.
      if (name.empty() || store.ColumnCount() == 0) continue;
      throw Exception("Ordem inválida: não há a coluna \"" + name + "\"");
    }
    const bool down = std::any_of(downwards.begin(), downwards.end(), [&](const auto& other) { return SameText(Trim(other), name); });
    // A column named again could never decide anything after its first place, so only the first is
    // kept.
    const bool repeated = std::any_of(order.begin(), order.end(), [&](const auto& other) { return other.column == column; });
    if (!repeated) order.push_back({column, down, store.Column(column).storage});
  }
  return order;
}

bool HasColumns(const TRowStore& store, std::string_view names) {
  if (store.ColumnCount() == 0) return true;
  for (const auto& part : StrToStrArray(names))
    if (const std::string name = Trim(part); !name.empty() && store.FindColumn(name) < 0) return false;
  return true;
}

int CompareCells(TStorage storage, TCell a, TCell b) {
  if (a == b) return 0;
  if (storage == TStorage::Text && a != kNull && b != kNull) {
    const int order = CellText(a).compare(CellText(b));
    // Reduced to -1, 0 or 1, as for the other storages.
    return order < 0 ? -1 : order > 0;
  }
  if (storage == TStorage::Text) return a == kNull ? -1 : 1;
  return OrderedBits(storage, a) < OrderedBits(storage, b) ? -1 : 1;
}

bool Before(const TOrder& order, const TCell* a, const TCell* b) {
  const int result = CompareRows(order, a, b);
  // Equal rows fall back on their row numbers. This gives std::sort a fixed result though it isn't
  // stable, and lets PlaceOf find one exact place.
  return result ? result < 0 : RowNumber(a) < RowNumber(b);
}

bool IsSorted(const TOrder& order, const TRows& rows) {
  return std::is_sorted(rows.begin(), rows.end(), [&](const TCell* a, const TCell* b) { return Before(order, a, b); });
}

void Sort(const TOrder& order, TRows& rows) {
  const TPackedKeys packed(order, rows);
  std::vector<std::pair<std::uint64_t, TRow>> keys(rows.size());
  for (std::size_t i = 0; i < rows.size(); ++i) keys[i] = {packed[i], rows[i]};
  // Rows with equal packed keys agree in the wholly packed columns, so only the columns after them
  // are compared. A column packed in part stays in the rest.
  const TOrder rest(order.begin() + static_cast<std::ptrdiff_t>(packed.WholeColumns()), order.end());
  std::sort(keys.begin(), keys.end(),
            [&](const auto& a, const auto& b) { return a.first != b.first ? a.first < b.first : Before(rest, a.second, b.second); });
  std::transform(keys.begin(), keys.end(), rows.begin(), [](const auto& key) { return key.second; });
}

// --- Keys ---

TKey MakeKey(const TRowStore& store, const TOrder& order, const std::vector<Variant>& values) {
  TKey key;
  // There may be fewer values than columns in the order, but not more; the key then covers the
  // leading columns.
  for (std::size_t i = 0; i < values.size(); ++i) {
    TKeyPart part{order[i], kNull, {}, false};
    if (!values[i].IsNull()) {
      const bool is_text = order[i].storage == TStorage::Text;
      if (is_text) part.text = store.ColumnText(order[i].column, values[i]);
      // For a text the cell only tells that the part isn't null; the comparison uses part.text.
      part.cell = is_text ? 0 : store.NumberCell(order[i].column, values[i]);
      part.between = order[i].storage == TStorage::Whole && HasFraction(values[i]);
      // With between set, an equal cell counts as below the key, so the cell must be the next
      // whole number down. 2.5 is stored as 2, and -2.5 is cut to -2 and lowered to -3.
      if (part.between && values[i].AsFloat() < 0) --part.cell;  // it was cut towards zero
    }
    key.push_back(std::move(part));
  }
  return key;
}

int CompareToKey(const TCell* row, const TKey& key) {
  for (const auto& [column, value, text, between] : key) {
    const TCell cell = row[column.column];
    const bool texts = column.storage == TStorage::Text && cell != kNull && value != kNull;
    int result = texts ? CellText(cell).compare(text) : CompareCells(column.storage, cell, value);
    // The searched value lies just above this cell. The sign is set before the descending turn, so
    // that it holds for both directions.
    if (result == 0 && between) result = -1;
    if (result) return column.descending ? -result : result;
  }
  // A key for the leading columns alone gives 0 for all rows that share them.
  return 0;
}

TPackedKeys::TPackedKeys(const TOrder& order, const TRows& rows) : keys_(rows.size()) {
  // Bits still free, handed out from the top so that earlier columns weigh more.
  unsigned left = 64;
  for (const auto& [column, descending, storage] : order) {
    if (left == 0) break;
    std::uint64_t least = std::numeric_limits<std::uint64_t>::max(), greatest = 0, differing = 0;
    const std::uint64_t first = rows.empty() ? 0 : OrderedBits(storage, rows[0][column]);
    bool whole = true;
    for (const TRow row : rows) {
      const auto bits = OrderedBits(storage, row[column]);
      least = std::min(least, bits);
      greatest = std::max(greatest, bits);
      // Collects each bit in which some row departs from the first.
      differing |= bits ^ first;
      whole = whole && (storage != TStorage::Text || (bits & 0xFF) != kTextGoesOn);
    }
    // The low bits in which all values agree say nothing: short texts differ in their first bytes only.
    const unsigned equal = differing ? static_cast<unsigned>(std::countr_zero(differing)) : 0;
    // Whole values 100, 200 and 300 agree in their two lowest bits, so equal is 2; the span 200 >>
    // 2 = 50 takes 6 bits and leaves 58. A column with one value throughout takes none.
    const auto width = differing ? static_cast<unsigned>(std::bit_width((greatest - least) >> equal)) : 0;
    // When a column needs more bits than are left, its lowest ones are given up.
    const unsigned cut = width > left ? width - left : 0;
    left -= width - cut;
    const TPart part{descending, least, greatest, equal, left, cut};
    if (width > 0)
      for (std::size_t i = 0; i < rows.size(); ++i) keys_[i] |= part.Bits(OrderedBits(storage, rows[i][column]));
    // A cut value, or the beginning of a text, orders rows but doesn't tell them apart.
    if (cut > 0 || !whole) break;
    parts_.push_back(part);
  }
}

// Needs keys that stand in ascending order, so the rows must have been sorted when they were
// packed. The span is exact when it holds just the matching rows; otherwise the caller must go on
// comparing within it.
TPackedKeys::TSpan TPackedKeys::Narrow(const TKey& key) const {
  const std::size_t columns = std::min(key.size(), parts_.size());
  if (columns == 0) return {0, keys_.size(), key.empty()};
  std::uint64_t bits = 0;
  for (std::size_t i = 0; i < columns; ++i) {
    const TPart& part = parts_[i];
    const TStorage storage = key[i].column.storage;
    const auto value = storage == TStorage::Text && key[i].cell != kNull ? TextBits(key[i].text) : OrderedBits(storage, key[i].cell);
    // Such a value has no packed form, so the whole range is handed back for an ordinary search.
    if (key[i].between || !part.Holds(value)) return {0, keys_.size(), false};
    if (part.least != part.greatest) bits |= part.Bits(value);
  }
  const unsigned free = parts_[columns - 1].shift;
  // The bits under the last key column belong to later columns and may be anything, so the span
  // runs from all zeros to all ones there. With 64 free bits the shift would be undefined, and
  // every key matches.
  const std::uint64_t last = free == 64 ? ~std::uint64_t{0} : bits | ((std::uint64_t{1} << free) - 1);
  const auto from = std::lower_bound(keys_.begin(), keys_.end(), bits), to = std::upper_bound(from, keys_.end(), last);
  return {static_cast<std::size_t>(from - keys_.begin()), static_cast<std::size_t>(to - keys_.begin()), columns == key.size()};
}

// --- Rows in an order ---

void TOrderedRows::Assign(TRows rows, TOrder order) {
  // Taken as they come: nothing here sorts them, so they must already be in the given order.
  rows_ = std::move(rows);
  SetOrder(std::move(order));
}

void TOrderedRows::SetOrder(TOrder order) {
  order_ = std::move(order);
  ForgetKeys();
}

void TOrderedRows::Insert(std::size_t place, TRow row) {
  rows_.insert(rows_.begin() + static_cast<std::ptrdiff_t>(place), row);
  // Packed keys go by position, so a changed list makes them stale.
  ForgetKeys();
}

void TOrderedRows::Erase(std::size_t place) {
  rows_.erase(rows_.begin() + static_cast<std::ptrdiff_t>(place));
  ForgetKeys();
}

void TOrderedRows::ForgetKeys() {
  packed_ = {};
  searches_ = 0;
}

TPackedKeys::TSpan TOrderedRows::Narrow(const TKey& key) {
  constexpr std::size_t kWorthPacking = 1000;
  // Searches between two changes, before packing pays: it walks over all rows.
  const int patience = 16 + static_cast<int>(rows_.size() / 64);
  // With 6400 rows the patience is 116, so the 117th search since the last change packs. Lists of
  // up to 1000 rows are never packed.
  if (packed_.IsEmpty() && rows_.size() > kWorthPacking && ++searches_ > patience) packed_ = TPackedKeys(order_, rows_);
  return packed_.IsEmpty() ? TPackedKeys::TSpan{0, rows_.size(), key.empty()} : packed_.Narrow(key);
}

template <class TBelow>
std::size_t TOrderedRows::FirstNot(TPackedKeys::TSpan span, TBelow below) const {
  // Binary search: within the span, the rows for which below holds must all come before the
  // others.
  const auto start = rows_.begin();
  return static_cast<std::size_t>(
      std::partition_point(start + static_cast<std::ptrdiff_t>(span.from), start + static_cast<std::ptrdiff_t>(span.to), below) - start);
}

std::size_t TOrderedRows::FirstNotBelow(const TKey& key) {
  const auto span = Narrow(key);
  // An exact span already begins at the answer, so no row is read. With FirstAbove this bounds the
  // rows that match the key.
  return span.exact ? span.from : FirstNot(span, [&](const TCell* row) { return CompareToKey(row, key) < 0; });
}

std::size_t TOrderedRows::FirstAbove(const TKey& key) {
  const auto span = Narrow(key);
  return span.exact ? span.to : FirstNot(span, [&](const TCell* row) { return CompareToKey(row, key) <= 0; });
}

std::size_t TOrderedRows::PlaceOf(const TCell* row) const {
  // Searches by the full order with row numbers: a row in the list gets its own index, another the
  // place where it belongs.
  return FirstNot({0, rows_.size(), false}, [&](const TCell* other) { return Before(order_, other, row); });
}
