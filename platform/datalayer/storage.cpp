/*
 * Holds a dataset's columns and its rows, whose cells and texts come from an arena that frees them
 * together. A row's number is its index in rows_, so a removed row leaves a null there and the
 * others keep their numbers. Fields have numbers of their own and are bound to columns by name
 * again when these change. Save points copy the cells but not the texts, so they end when the
 * arena is emptied or handed over.
 */
#include "platform/datalayer/storage.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "platform/rtl/object.h"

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
  // The cell must not be null: its bits are taken as an address.
  const char* text = std::bit_cast<const char*>(cell);
  std::uint32_t size;
  std::memcpy(&size, text, sizeof size);
  return {text + sizeof size, size};
}

char* TArena::Take(std::size_t bytes) {
  // Rounded up to eight, 13 bytes take 16, so that the next piece is aligned for cells again.
  bytes = (bytes + 7) & ~std::size_t{7};
  if (bytes > left_) {
    constexpr std::size_t kSmallest = 1024, kLargest = 1 << 20;
    // Blocks double from 1024 bytes: the third has 4096, and from the eleventh on they have 1 MiB.
    // A larger request gets a block of its own size. What was left of the block before stays
    // unused.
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

// --- Columns and fields ---

int TRowStore::FindColumn(std::string_view name) const {
  for (std::size_t i = 0; i < columns_.size(); ++i)
    if (SameText(columns_[i].def.Name, name)) return static_cast<int>(i);
  return -1;
}

std::vector<TFieldDef> TRowStore::Definitions() const {
  std::vector<TFieldDef> result;
  for (const auto& column : columns_) result.push_back(column.def);
  return result;
}

int TRowStore::FieldOf(int column) {
  const auto known = std::find_if(fields_.begin(), fields_.end(), [&](const TBoundField& field) { return field.column == column; });
  if (known == fields_.end()) return fields_.push_back({Column(column).def.Name, column}), static_cast<int>(fields_.size()) - 1;
  return static_cast<int>(known - fields_.begin());
}

int TRowStore::FieldOf(std::string_view name) {
  if (const int column = FindColumn(name); column >= 0) return FieldOf(column);
  // No column has the name yet, so the field waits with -1 until BindFields finds one.
  const auto known = std::find_if(fields_.begin(), fields_.end(), [&](const TBoundField& field) { return SameText(field.name, name); });
  if (known == fields_.end()) return fields_.push_back({std::string(name), -1}), static_cast<int>(fields_.size()) - 1;
  return static_cast<int>(known - fields_.begin());
}

void TRowStore::SetColumns(const std::vector<TFieldDef>& columns) {
  columns_.clear();
  for (const auto& definition : columns) columns_.emplace_back(definition);
  BindFields();
}

// Fields go with their names. Of two columns with one name each field keeps its own, if that is still there.
void TRowStore::BindFields() {
  for (TBoundField& field : fields_) {
    // With two columns of one name at 2 and 5, the field of 5 stays at 5, where FindColumn would
    // send it to 2.
    const bool in_place = field.column >= 0 && field.column < ColumnCount() && SameText(Column(field.column).def.Name, field.name);
    if (!in_place) field.column = FindColumn(field.name);
  }
}

void TRowStore::TakeRows(TRowStore& source) noexcept {
  columns_ = std::exchange(source.columns_, {});
  // A plain move would copy next_ and left_, and the source would go on writing into memory that
  // it gave away.
  memory_ = std::exchange(source.memory_, {});
  rows_ = std::exchange(source.rows_, {});
  kept_.clear();
  source.kept_.clear();
  BindFields();
  source.BindFields();
}

// --- Rows ---

TRow TRowStore::MakeRow(TCell number) {
  // One cell more than the columns, for the number; the row points behind it, so that row[-1]
  // reaches it.
  const auto row = reinterpret_cast<TRow>(memory_.Take((columns_.size() + 1) * sizeof(TCell))) + 1;
  row[-1] = number;
  return row;
}

TRow TRowStore::NewRow() {
  const TRow row = MakeRow(rows_.size());
  std::fill_n(row, columns_.size(), kNull);
  rows_.push_back(row);
  return row;
}

TCell TRowStore::TextCell(std::string_view text) {
  const auto size = static_cast<std::uint32_t>(text.size());
  char* place = memory_.Take(sizeof size + text.size());
  std::memcpy(place, &size, sizeof size);
  // An empty view may have no address, which memcpy must not get even for no bytes. The cell still
  // differs from null.
  if (size) std::memcpy(place + sizeof size, text.data(), size);
  return std::bit_cast<TCell>(place);
}

TCell TRowStore::NumberCell(int column, const Variant& value) const {
  const TColumn& to = Column(column);
  TCell cell = 0;
  switch (to.storage) {
    case TStorage::Whole: cell = static_cast<TCell>(value.AsLargeInt()); break;
    case TStorage::Amount: cell = static_cast<TCell>(value.AsCurrency().Units()); break;
    // Doubles return without the null check below, as RealCell turns -0 into 0 and no other double
    // has that pattern.
    case TStorage::Real: {
      if (to.def.Type == ftDate) return RealCell(value.AsDateTime().Date().Days());
      if (to.def.Type == ftDateTime) return RealCell(value.AsDateTime().Days());
      const double number = value.AsFloat();
      return RealCell(to.def.Size > 0 ? RoundValor(number, to.def.Size) : number);
    }
    case TStorage::Text: break;
  }
  // The least of all numbers would read as null.
  if (cell == kNull) throw EConvertError("\"" + value.AsString() + "\" é grande demais para a coluna " + to.def.Name);
  return cell;
}

std::string TRowStore::ColumnText(int column, const Variant& value) const {
  const auto size = static_cast<std::size_t>(Column(column).def.Size);
  std::string text = value.AsString();
  return size > 0 && text.size() > size ? Copy(text, 1, static_cast<int>(size)) : text;
}

TRows TRowStore::AllRows() const {
  TRows rows;
  rows.reserve(rows_.size());
  std::copy_if(rows_.begin(), rows_.end(), std::back_inserter(rows), [](TRow row) { return row != nullptr; });
  return rows;
}

TRow TRowStore::RowAt(int number) const {
  return number >= 0 && static_cast<std::size_t>(number) < rows_.size() ? rows_[static_cast<std::size_t>(number)] : nullptr;
}

void TRowStore::RemoveRows() {
  rows_.clear();
  // Kept cells point to texts in the memory released next.
  kept_.clear();
  memory_ = TArena();
}

int TRowStore::KeepRows() {
  auto& rows = kept_[++last_kept_];
  // A removed row is kept as an empty vector, by which RestoreRows knows to leave it null.
  for (const TRow row : rows_) rows.push_back(row ? std::vector<TCell>(row, row + columns_.size()) : std::vector<TCell>());
  return last_kept_;
}

// Texts are never overwritten, so that the kept cells still point to theirs.
void TRowStore::RestoreRows(int kept) {
  const auto found = kept_.find(kept);
  if (found == kept_.end()) throw Exception("O ponto de retorno não existe mais: os registros foram lidos de novo");
  const auto& rows = found->second;
  // Rows that came after the save point are cut off; if fewer are there now, the new places start
  // as null.
  rows_.resize(rows.size());
  for (std::size_t i = 0; i < rows.size(); ++i) {
    if (rows[i].empty()) {
      rows_[i] = nullptr;
      continue;
    }
    // A row that was removed since gets new memory under its old number. The others are
    // overwritten where they lie, so pointers to them stay good.
    if (!rows_[i]) rows_[i] = MakeRow(i);
    std::copy(rows[i].begin(), rows[i].end(), rows_[i]);
  }
}
