// Random walks over a dataset, compared step by step with a plain list of rows.
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <map>
#include <optional>
#include <random>

#include "platform/datalayer/dataset.h"
#include "platform/datalayer/fieldmap.h"

namespace {

// The id stays with a row through all its changes. The model relies on that when it keeps the rows
// it shows as a list of ids.
struct TRecord {
  int id;
  std::optional<int> code;
  std::string name;
  bool operator==(const TRecord&) const = default;
};

// The text goes to the dataset and the function to the model, so both must accept the same rows.
// That includes nulls: "Code <> 2" fails for a row without a code.
struct TCondition {
  const char* text;
  std::function<bool(const TRecord&)> accepts;
};
const TCondition kConditions[] = {
    {"", [](const TRecord&) { return true; }},
    {"Code <> 2", [](const TRecord& row) { return row.code && row.code != 2; }},
    {"Name >= 'b' or Code is null", [](const TRecord& row) { return row.name >= "b" || !row.code; }},
    {"Code = 999", [](const TRecord&) { return false; }},
};

// The second text names one column at most, since the model compares it as a whole with the name
// of a column.
struct TOrdering {
  const char *names, *descending;
};
constexpr TOrdering kOrderings[] = {{"", ""}, {"Code", ""}, {"Name;Code", "Code"}, {"Code;Name", "Code"}};

// Any column but Name is taken for Code; Id is in none of the orders.
Variant ValueOf(const TRecord& row, const std::string& column) {
  return column == "Name" ? Variant(row.name) : row.code ? Variant(*row.code) : Variant();
}

int Compare(const Variant& a, const Variant& b) {
  // A null comes before any value. The codes are small, so their difference below cannot overflow.
  if (a.IsNull() || b.IsNull()) return b.IsNull() - a.IsNull();
  return a.IsText() ? a.Text().compare(b.Text()) : a.AsInteger() - b.AsInteger();
}

// What a dataset should show. After a row was posted, it stays where it is until the next search or new start.
class TModel {
 public:
  std::vector<TRecord> rows;  // by arrival
  const TCondition* condition = &kConditions[0];
  TOrdering ordering = kOrderings[0];
  std::optional<std::pair<TKeyValues, TKeyValues>> range;

  std::vector<int> shown;  // by id
  std::size_t position = 0;
  bool eof = true, bof = true;

  // The pointer goes straight into the rows and holds only until a row is added or removed.
  TRecord* Find(int id) {
    const auto row = std::find_if(rows.begin(), rows.end(), [&](const TRecord& other) { return other.id == id; });
    return row == rows.end() ? nullptr : &*row;
  }
  TRecord* Current() { return shown.empty() ? nullptr : Find(shown[position]); }

  // Without an order, ranges and searches take the leading columns.
  int CompareToKey(const TRecord& row, const TKeyValues& key) const {
    const TStrings names = StrToStrArray(*ordering.names ? ordering.names : "Code;Name");
    // A key may be shorter than the order; the columns it leaves out don't count. In the falling
    // column the result is turned, so the ends of a range are meant in the direction of the order.
    for (std::size_t i = 0; i < key.size(); ++i)
      if (const int result = Compare(ValueOf(row, names[i]), key[i])) return names[i] == ordering.descending ? -result : result;
    return 0;
  }

  bool Belongs(const TRecord& row) const {
    return condition->accepts(row) && (!range || (CompareToKey(row, range->first) >= 0 && CompareToKey(row, range->second) <= 0));
  }
  int Count() {
    // This goes through the rows shown, not through all. A row that was just posted and no longer
    // fits is still shown, but it isn't counted.
    return static_cast<int>(std::count_if(shown.begin(), shown.end(), [this](int id) { return Belongs(*Find(id)); }));
  }

  // Each row to its place. False when the current one is no longer shown.
  bool Settle() {
    const int id = shown.empty() ? -1 : shown[position];
    std::vector<TRecord> sorted;
    std::copy_if(rows.begin(), rows.end(), std::back_inserter(sorted), [this](const TRecord& row) { return Belongs(row); });
    // Without order and range no column is compared, all rows are equal, and the stable sort
    // leaves them as they arrived. A range alone sorts by as many columns as its key has.
    const std::size_t columns = *ordering.names ? StrToStrArray(ordering.names).size() : range ? range->first.size() : 0;
    std::stable_sort(sorted.begin(), sorted.end(),
                     [&](const TRecord& a, const TRecord& b) { return CompareToKey(a, TKeyValues{KeyOf(b, columns)}) < 0; });
    shown.clear();
    for (const TRecord& row : sorted) shown.push_back(row.id);
    const auto found = std::find(shown.begin(), shown.end(), id);
    position = found == shown.end() ? 0 : static_cast<std::size_t>(found - shown.begin());
    return found != shown.end();
  }

  void First() {
    Settle();
    position = 0;
    bof = true;
    // With no rows both ends are reached at once.
    eof = shown.empty();
  }

  void GoTo(std::size_t place) {
    position = place;
    eof = bof = false;
  }

  // As after a new order or the end of a range.
  void StayOrStart() {
    // A current row that is still shown keeps its place, and neither end is reported even if it is
    // the first or last row.
    if (Settle()) eof = bof = false;
    else First();
  }

  TKeyValues KeyOf(const TRecord& row, std::size_t columns) const {
    const TStrings names = StrToStrArray(*ordering.names ? ordering.names : "Code;Name");
    TKeyValues key;
    for (std::size_t i = 0; i < columns; ++i) key.push_back(ValueOf(row, names[i]));
    return key;
  }
};

// Makes the same random move on the dataset and on the model, after which Check compares what both
// show. The random numbers are drawn once for each move and shared, and they depend on the seed
// alone, so a failing walk can be run again.
class TWalk {
 public:
  explicit TWalk(unsigned seed) : random_(seed), rising_(seed % 2 == 0) {
    // Code and Name have to come first, since the model takes them as the leading columns when
    // there is no order.
    set_.CreateDataSet({{"Code", ftInteger}, {"Name", ftString}, {"Id", ftInteger}});
    map_ = MapearFields<TMap>(set_);
  }

  void Step() {
    // The numbers 18 to 21 fall to Append, so rows are added more often than the one case for
    // Delete removes them.
    switch (Random(22)) {
      case 0: return Order();
      case 1: return Range();
      case 2: return set_.CancelRange(), EndRange();
      case 3: return Filter();
      case 4:
      case 5: return Search();
      case 6: return Nearest();
      case 7: return set_.First(), model_.First();
      case 8: return Last();
      case 9: return Prior();
      case 10:
      case 11: return Next();
      case 12:
      case 13:
      case 14: return Change();
      case 15: return Delete();
      case 16: return SavePoint();
      // Copy and Empty begin anew and drop the save points. Each comes about once in 132 steps,
      // which leaves the walk time to build something up.
      case 17: return Random(3) ? Next() : Random(2) ? Copy() : Empty();
      default: return Append();
    }
  }

  void Check() {
    ASSERT_EQ(set_.RecordCount(), model_.Count());
    ASSERT_EQ(set_.Eof(), model_.eof);
    ASSERT_EQ(set_.Bof(), model_.bof);
    const TRecord* row = model_.Current();
    // RecNo counts from 1, and 0 means that there is no current row.
    ASSERT_EQ(set_.RecNo(), row ? static_cast<int>(model_.position) + 1 : 0);
    ASSERT_EQ(map_.Id.IsNull(), !row);
    if (row) {
      ASSERT_EQ(Read(), *row);
    }
  }

  void CheckAll() {
    model_.First();
    std::vector<int> ids;
    for (set_.First(); !set_.Eof(); set_.Next()) ids.push_back(map_.Id.AsInteger());
    ASSERT_EQ(ids, model_.shown);
    // The walk has left the dataset at its end. The model stands on the first row, so the dataset
    // must go back there too.
    set_.First();
  }

 private:
  struct TMap {
    MAP_FIELDS(Code, Name, Id)
  };

  unsigned Random(unsigned below) { return static_cast<unsigned>(random_() % below); }
  // In every other walk most rows arrive in the order of their codes.
  TRecord RandomRecord(int id) {
    // Four ids in a row share a code, for instance 8 to 11 the code 2. About one row in thirty
    // breaks the rising order, so that its end is tested as well.
    const int code = rising_ && Random(30) ? id / 4 : static_cast<int>(Random(5));
    return {id, rising_ || Random(6) ? std::optional<int>(code) : std::nullopt, std::string(1, static_cast<char>('a' + Random(4)))};
  }
  TKeyValues RandomKey(std::size_t columns) {
    // The key is taken from a row as it might have arrived so far, so it often matches one, but
    // not always.
    return model_.KeyOf(RandomRecord(static_cast<int>(Random(static_cast<unsigned>(last_id_) + 1))), columns);
  }
  std::size_t RandomColumns() { return model_.ordering.names == std::string("Code") ? 1 : 1 + Random(2); }
  TRecord Read() const {
    return {map_.Id.AsInteger(), map_.Code.IsNull() ? std::nullopt : std::optional<int>(map_.Code.AsInteger()), map_.Name.AsString()};
  }
  void Write(const TRecord& row) {
    map_.Code.SetValue(ValueOf(row, "Code"));
    map_.Name.SetValue(row.name);
    map_.Id.SetValue(row.id);
    if (Random(2)) set_.Post();
    else set_.GetBookmark();  // which posts too
  }

  void Order() {
    // One draw in three takes the first entry outright, so about half of all changes lead back to
    // the order of arrival.
    model_.ordering = kOrderings[Random(3) ? Random(std::size(kOrderings)) : 0];
    model_.range.reset();
    set_.SetIndexFieldNames(model_.ordering.names, model_.ordering.descending);
    model_.StayOrStart();
  }

  void Range() {
    const std::size_t columns = RandomColumns();
    // Half of the ranges have equal ends. The others are drawn independently, so the first end may
    // lie behind the second, and then no row fits.
    const TKeyValues from = RandomKey(columns), to = Random(2) ? from : RandomKey(columns);
    set_.SetRange(from, to);
    model_.range = {from, to};
    model_.First();
  }

  void EndRange() {
    // Ending a range that isn't there must change nothing. Settling the model here would move a
    // row that was just posted too early.
    if (!model_.range) return;
    model_.range.reset();
    model_.StayOrStart();
  }

  void Filter() {
    model_.condition = &kConditions[Random(std::size(kConditions))];
    set_.SetFilter(model_.condition->text);
    model_.First();
  }

  // A search that fails stays on the row. When that isn't shown any more, the next start tells where to go on.
  void Search() {
    const TKeyValues key = RandomKey(RandomColumns());
    // A search sorts the rows again even if it finds nothing, so the model settles first and
    // remembers whether its current row is still shown.
    const bool stays = model_.Settle();
    const auto row = std::find_if(model_.shown.begin(), model_.shown.end(), [&](int id) { return model_.CompareToKey(*model_.Find(id), key) == 0; });
    ASSERT_EQ(set_.FindKey(key), row != model_.shown.end());
    if (row != model_.shown.end()) model_.GoTo(static_cast<std::size_t>(row - model_.shown.begin()));
    else if (!stays) set_.First(), model_.First();
  }

  void Nearest() {
    if (!*model_.ordering.names) return;
    const TKeyValues key = RandomKey(RandomColumns());
    set_.FindNearest(key);
    model_.Settle();
    if (model_.shown.empty()) return set_.First(), model_.First();
    const auto row = std::find_if(model_.shown.begin(), model_.shown.end(), [&](int id) { return model_.CompareToKey(*model_.Find(id), key) >= 0; });
    // When no row reaches the key, the result of the search lies one past the end, and the last
    // row is taken.
    model_.GoTo(std::min(static_cast<std::size_t>(row - model_.shown.begin()), model_.shown.size() - 1));
  }

  void Last() {
    set_.Last();
    model_.First();
    if (model_.shown.empty()) return;
    model_.GoTo(model_.shown.size() - 1);
    // GoTo has just cleared the mark, but Last reports the end at once, without another Next.
    model_.eof = true;
  }

  void Next() {
    set_.Next();
    if (model_.shown.empty()) return;
    model_.bof = false;
    // On the last row only the mark changes and the row stays current. The rows aren't settled
    // here, as a step doesn't sort them again.
    if (model_.position + 1 < model_.shown.size()) ++model_.position;
    else model_.eof = true;
  }

  void Prior() {
    set_.Prior();
    if (model_.shown.empty()) return;
    model_.eof = false;
    if (model_.position > 0) --model_.position;
    else model_.bof = true;
  }

  void Append() {
    model_.rows.push_back(RandomRecord(++last_id_));
    set_.Append();
    Write(model_.rows.back());
    // The new row is shown at the end whether it fits there or not, and remains there until the
    // rows are settled.
    model_.shown.push_back(last_id_);
    model_.GoTo(model_.shown.size() - 1);
  }

  void Change() {
    TRecord* row = model_.Current();
    if (!row) return;
    // The new contents overwrite the id too, and they may be drawn for another id to get a distant
    // code. The row has to get its own id back before it is written.
    const int id = row->id;
    *row = RandomRecord(Random(2) ? id : static_cast<int>(Random(100)));
    row->id = id;
    set_.Edit();
    Write(*row);
  }

  void Delete() {
    if (model_.shown.empty()) return;
    set_.Delete();
    // The row goes first, because its id is read from the list of shown rows, from which the next
    // line takes it.
    std::erase_if(model_.rows, [&](const TRecord& row) { return row.id == model_.shown[model_.position]; });
    model_.shown.erase(model_.shown.begin() + static_cast<std::ptrdiff_t>(model_.position));
    // The following row moves up into the same position. After the last row there is none, so the
    // end is reported and the row before becomes current.
    model_.eof = model_.position >= model_.shown.size();
    model_.bof = model_.shown.empty();
    if (model_.eof && !model_.bof) --model_.position;
  }

  void SavePoint() {
    if (kept_.empty() || Random(4)) {
      // The rows are copied, so later changes don't reach them. Filter, order and range aren't
      // part of a save point and stay as they are when it is restored.
      kept_.emplace(set_.GetSavePoint(), model_.rows);
      return;
    }
    const auto& [number, rows] = *std::next(kept_.begin(), Random(static_cast<unsigned>(kept_.size())));
    set_.RestoreSavePoint(number);
    model_.rows = rows;
    model_.First();
  }

  // A new result in place of the old one; the map goes on reading it.
  void Copy() {
    set_ = CloneCDS(set_);
    kept_.clear();
    // The copy has all rows, also those that the filter hid, but neither filter nor range. The
    // order remains.
    model_.condition = &kConditions[0];
    model_.range.reset();
    model_.First();
  }

  void Empty() {
    set_.EmptyDataSet();
    kept_.clear();
    model_.rows.clear();
    model_.range.reset();
    model_.First();
  }

  std::mt19937 random_;
  bool rising_;
  TnClientDataSet set_;
  TMap map_;
  TModel model_;
  std::map<int, std::vector<TRecord>> kept_;
  // It never goes back, not even with a save point or an emptied set, so no id is given twice.
  int last_id_ = 0;
};

}  // namespace

TEST(DataSetWalk, ShowsWhatAPlainListWould) {
  for (unsigned seed = 1; seed <= 50; ++seed) {
    TWalk walk(seed);
    for (int step = 0; step < 600; ++step) {
      SCOPED_TRACE("seed " + std::to_string(seed) + ", step " + std::to_string(step));
      walk.Step();
      walk.Check();
      // CheckAll goes to the first row on both sides. After each step it would keep the walk from
      // ever getting far, so it comes only after every twentieth.
      if (step % 20 == 0) walk.CheckAll();
      // A failed ASSERT leaves only the method it stands in. Without this the walk would go on
      // with two sides that differ and report the same fault again and again.
      if (testing::Test::HasFailure()) return;
    }
  }
}
