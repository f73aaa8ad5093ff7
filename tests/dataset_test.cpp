// What reports rely on when they walk, order, search and change rows.
#include <gtest/gtest.h>

#include "platform/datalayer/dataset.h"
#include "platform/datalayer/fieldmap.h"
#include "platform/datalayer/literals.h"
#include "platform/datalayer/sqlitefile.h"
#include "platform/rtl/object.h"

namespace {

// Rows of code, name and value, in this order of arrival.
TnClientDataSet Rows() {
  // Nome holds five characters at most, and the second row has no Valor and the fourth no Codigo,
  // so that tests of order, filter and search meet nulls. The code 2 comes twice, with "b" before
  // "a", which tells an order that keeps equal keys as they arrived from one that doesn't.
  TnClientDataSet rows({{"Codigo", ftInteger}, {"Nome", ftString, 5}, {"Valor", ftCurrency}});
  rows.AppendRecord({2, "b", 20.5});
  rows.AppendRecord({1, "a", Variant()});
  rows.AppendRecord({2, "a", 30});
  rows.AppendRecord({Variant(), "z", -1});
  rows.AppendRecord({3, "c", 0});
  // An appended row becomes the current one. This goes back to 2, "b", 20.5, on which tests rely
  // that read before they walk.
  rows.First();
  return rows;
}

// The names in the order in which a walk meets them.
std::string Walk(TnClientDataSet& rows) {
  std::string names;
  for (rows.First(); !rows.Eof(); rows.Next()) names += rows["Nome"].AsString();
  return names;
}

}  // namespace

TEST(DataSet, LastRowStaysReadablePastTheEnd) {
  auto rows = Rows();
  EXPECT_EQ(Walk(rows), "baazc");
  EXPECT_TRUE(rows.Eof());
  // Eof only marks the end: the fields go on reading the last row, code 3. They read null once no
  // row is shown at all, as under the filter below, and a null amount reads as 0.
  EXPECT_EQ(rows["Codigo"].AsInteger(), 3);
  rows.SetFilter("Codigo = 9");
  EXPECT_TRUE(rows["Codigo"].IsNull());
  EXPECT_EQ(rows["Valor"].AsFloat(), 0);
  EXPECT_EQ(rows.RecordCount(), 0);
}

TEST(DataSet, OrdersWithNullsFirstAndKeepsEqualKeys) {
  auto rows = Rows();
  // Case, blanks and a trailing semicolon don't matter in the list of columns. The two rows of
  // code 2 keep their order of arrival, "b" before "a", hence "zabac".
  rows.SetIndexFieldNames("codigo ;");
  EXPECT_EQ(Walk(rows), "zabac");
  // Only Codigo falls here, Nome still rises within equal codes: 3c, 2a, 2b, 1a. The null, first
  // in a rising order, comes last in a falling one.
  rows.SetIndexFieldNames("Codigo;Nome", "Codigo");
  EXPECT_EQ(Walk(rows), "cabaz");
  rows.SetIndexFieldNames("");
  EXPECT_EQ(Walk(rows), "baazc");
  EXPECT_THROW(rows.SetIndexFieldNames("Outro"), Exception);
}

TEST(DataSet, AnOrderEndsWithItsColumns) {
  auto rows = Rows();
  const std::vector<TFieldDef> columns = rows.FieldDefs(), others = {{"Nome", ftString, 5}, {"Data", ftDate}};
  rows.SetIndexFieldNames("Codigo;Nome", "Codigo");
  rows.CreateDataSet({});  // an empty result may come without any
  rows.CreateDataSet(columns);
  // The order has survived the run without columns, because the next one brought its columns back.
  EXPECT_EQ(rows.GetIndexFieldNames(), "Codigo;Nome");
  rows.CreateDataSet({});
  // These columns lack Codigo, so the order is dropped as a whole. It doesn't shrink to Nome,
  // which would show the rows below as "ab".
  rows.CreateDataSet(others);
  EXPECT_EQ(rows.GetIndexFieldNames(), "");
  for (const auto name : {"b", "a"}) rows.AppendRecord({name, Variant()});
  EXPECT_EQ(Walk(rows), "ba");

  // An order that was set before there were any columns is checked against the first ones that
  // come. Here a missing column is an error, whereas an order that was once valid just ends.
  TnClientDataSet unloaded;
  unloaded.SetIndexFieldNames("Codigo");
  EXPECT_THROW(unloaded.CreateDataSet(others), Exception);
}

// The packed keys of the sort must order like plain comparisons, whatever the columns hold.
TEST(DataSet, OrderOfManyColumnsIsThatOfPlainComparison) {
  TnClientDataSet rows({{"A", ftInteger}, {"T", ftString}, {"F", ftFloat}, {"D", ftDate}, {"Id", ftInteger}, {"S", ftString}});
  // A fixed seed and a generator of its own give the same rows in each run, so a failure can be
  // repeated. The product wraps around, as unsigned arithmetic may, and the division drops the low
  // bits, which vary least in such a generator.
  unsigned seed = 7;
  const auto random = [&](unsigned below) { return (seed = seed * 1103515245 + 12345) / 65536 % below; };
  // Two of the texts differ only in their tenth character, so a key that packs just the beginning
  // of a text must still tell them apart.
  const char* texts[] = {"", "a", "aaaaaaaaab", "aaaaaaaaaa", "é", "z"};
  // The rows draw from the first four only. "ABC" is left for the searches below, which must also
  // cope with a text that no row has.
  const char* short_texts[] = {"", "A", "B", "AB", "ABC"};
  for (int id = 0; id < 3000; ++id)
    rows.AppendRecord({random(3) ? Variant(static_cast<int>(random(4)) - 2) : Variant(), texts[random(6)], random(5) * 0.5 - 1,
                       TDateTime(45000 + random(3)), id, random(4) ? Variant(short_texts[random(4)]) : Variant()});
  for (const std::string order : {"A;T;F;D", "F;A;D;T", "T;D;A", "D;F;T;A", "S;D;T"}) {
    rows.SetIndexFieldNames(order, "D");
    std::vector<Variant> last;
    int last_id = -1;
    for (rows.First(); !rows.Eof(); rows.Next()) {
      std::vector<Variant> now;
      for (const auto& name : StrToStrArray(order)) now.push_back(rows[name].Value());
      int comparison = 0;
      // For the first row "last" is still empty, so the loop doesn't run and the comparison stays
      // 0.
      for (std::size_t i = 0; i < last.size() && comparison == 0; ++i) {
        const Variant &a = last[i], &b = now[i];
        // A null stands before any value: with only a null this gives 0 - 1 = -1, with both null
        // 0, and the next column decides.
        if (a.IsNull() || b.IsNull()) comparison = b.IsNull() - a.IsNull();
        else if (a.IsText()) comparison = a.Text().compare(b.Text());
        else comparison = (a.AsFloat() > b.AsFloat()) - (a.AsFloat() < b.AsFloat());
        // D is the falling column in each of these orders. The sign turns for it alone, after the
        // plain comparison.
        if (StrToStrArray(order)[i] == "D") comparison = -comparison;
      }
      ASSERT_LE(comparison, 0) << order;
      // Ids rise with arrival, so rows with equal keys must show rising ids. That is how the test
      // sees that the sort is stable.
      if (comparison == 0 && !last.empty()) {
        ASSERT_LT(last_id, rows["Id"].AsInteger()) << order;
      }
      last = now;
      last_id = rows["Id"].AsInteger();
    }
  }

  // Searches that repeat take a shorter way; they must find the same rows.
  rows.SetIndexFieldNames("S;F;A;D;T", "A;S");
  for (int i = 0; i < 300; ++i) {
    // This reaches from -1 to 1.5 while the rows end at 1, and the codes on the next line reach
    // from -3 to 2 while the rows have -2 to 1. Some ranges are therefore empty, also beyond
    // either end.
    const double f = random(6) * 0.5 - 1;
    const int a = static_cast<int>(random(6)) - 3;
    const char *text = texts[random(6)], *short_text = short_texts[random(5)];
    const TDateTime day(45000 + random(3));
    // One key serves as both ends, so the range holds just the rows that equal it in all five
    // columns. The filter then counts the same rows by another way. An empty text must not match a
    // null S in either.
    rows.SetRange({short_text, f, a, day, text});
    const int found = rows.RecordCount();
    rows.SetFilter(Format("S = '%s' and F = %s and A = %d and D = %s and T = '%s'", {short_text, ValorParaFiltro(f), a, ValorParaFiltro(day), text}));
    rows.CancelRange();
    ASSERT_EQ(found, rows.RecordCount());
    rows.SetFilter("");
    // The results are not looked at here. The calls repeat searches in this order, so that the
    // ranges of later rounds are checked after many of them.
    for (int search = 0; search < 20; ++search) rows.FindKey({short_text, f});
  }
}

TEST(DataSet, RangesAndSearchesTakePrefixesAndConvert) {
  auto rows = Rows();
  rows.SetIndexFieldNames("Codigo;Nome");
  // The text "2" is converted to the column's type, and a key of one column covers each row that
  // begins with it, whatever its name.
  rows.SetRange({"2"});
  EXPECT_EQ(Walk(rows), "ab");
  EXPECT_FALSE(rows.FindKey({1}));  // outside the range
  EXPECT_EQ(rows["Nome"].AsString(), "b");
  rows.CancelRange();
  EXPECT_TRUE(rows.FindKey({2.0, "b"}));
  EXPECT_EQ(rows["Valor"].AsFloat(), 20.5);
  EXPECT_FALSE(rows.FindKey({2, "x"}));
  EXPECT_EQ(rows["Nome"].AsString(), "b");  // a failed search leaves the row
  // No row is 2, "aa", so the search takes the first one behind it: 2, "b". When every row lies
  // before the key, as with 9 below, it takes the last row.
  rows.FindNearest({2, "aa"});
  EXPECT_EQ(rows["Nome"].AsString(), "b");
  rows.FindNearest({9});
  EXPECT_EQ(rows["Codigo"].AsInteger(), 3);
  rows.SetFilter("Nome <> 'a'");
  // The filter hides 2, "a", which comes first in this order, so the search has to go on to 2,
  // "b".
  EXPECT_TRUE(rows.FindKey({2}));
  EXPECT_EQ(rows["Nome"].AsString(), "b");
}

// Codigo is the first column, so a key of one value is compared with it. Rows of equal code stay
// in order of arrival, "ba" and not "ab".
TEST(DataSet, WithoutAnOrderRangesUseTheLeadingColumns) {
  auto rows = Rows();
  rows.SetRange({2});
  EXPECT_EQ(Walk(rows), "ba");
  rows.CancelRange();
  EXPECT_EQ(Walk(rows), "baazc");
  EXPECT_TRUE(rows.FindKey({3}));
  EXPECT_EQ(rows["Nome"].AsString(), "c");
}

TEST(DataSet, FilterLanguage) {
  // If "or" were bound first, the first condition would give "b" alone. "Codigo <> null" shows the
  // rows that have a code, unlike a comparison with a null found in a row, which fails.
  const struct {
    const char* condition;
    const char* names;
  } cases[] = {
      {"Codigo=2 or Codigo=1 and Nome='b'", "ba"},   // "and" binds before "or"
      {"(Codigo=2 or Codigo=1)and Nome='a'", "aa"},  // no blank needed after a literal
      {"Valor is null", "a"},
      {"Valor <> 0", "baz"},  // null fails every comparison
      {"[Valor] >= 20.5 and Codigo is not null", "ba"},
      {"Codigo in (1, 3)", "ac"},
      {"Upper(Nome) = 'B'", "b"},
      {"Codigo = '2'", "ba"},
      {"Codigo <> null", "baac"},
      {"", "baazc"},
  };
  for (const auto& [condition, names] : cases) {
    auto rows = Rows();
    rows.SetFilter(condition);
    EXPECT_EQ(Walk(rows), names) << condition;
  }
  auto rows = Rows();
  // A flat chain of 100001 terms has to work, while 200000 open parentheses must end in an
  // exception. A parser that goes one call deeper for each parenthesis needs a limit, or the stack
  // runs out first.
  std::string many = "Codigo = 2";
  for (int i = 0; i < 100000; ++i) many += " or Codigo = 7";
  rows.SetFilter(many);
  EXPECT_EQ(rows.RecordCount(), 2);
  const std::string deep(200000, '(');
  for (const std::string_view wrong :
       std::initializer_list<std::string_view>{"Codigo =", "Outro = 1", "Codigo = 1 2", "Nome = 'a", "(Codigo = 1", "[Codigo", deep})
    EXPECT_THROW(rows.SetFilter(wrong), Exception) << wrong;
}

TEST(DataSet, FilterMeetsTextsThatAreNumbersAsNumbers) {
  // The name of the first column contains a dot, so the filter has to read it as one name, with
  // brackets or without.
  TnClientDataSet rows({{"Mar2024.Base", ftString}, {"Dia", ftDate}});
  rows.AppendRecord({"98", StrToDate("01/02/2024")});
  rows.AppendRecord({"098", StrToDate("10/01/2024")});
  rows.AppendRecord({"A1", Variant()});
  const auto count = [&](const char* condition) {
    rows.SetFilter(condition);
    return rows.RecordCount();
  };
  // Without quotes 98 is a number, which both "98" and "098" equal. "A1" is no number and
  // therefore counts as different. With quotes the texts themselves are compared, and only "98" is
  // left.
  EXPECT_EQ(count("[Mar2024.Base] = 98"), 2);
  EXPECT_EQ(count("Mar2024.Base <> 98"), 1);
  EXPECT_EQ(count("Mar2024.Base = '98'"), 1);
  // Dates are read with the day first: 10 January lies before 1 February, so one row passes.
  // Compared as texts both would, since "10" comes behind "01".
  EXPECT_EQ(count("Dia >= '01/02/2024'"), 1);
  EXPECT_EQ(count("Dia in ('10/01/2024', '11/01/2024')"), 1);
}

// Keys of documents have more digits than a double.
TEST(DataSet, FilterComparesLongWholeNumbersExactly) {
  constexpr std::int64_t kEven = 9007199254740992;  // 2^53
  TnClientDataSet rows({{"Chave", ftLargeint}, {"Texto", ftString}});
  // As a double, 2^53 + 1 becomes 2^53. A comparison that goes through doubles would then find two
  // rows where one is right, or none for the condition with ">".
  for (const std::int64_t key : {kEven, kEven + 1, -kEven - 1}) rows.AppendRecord({key, key});
  const auto count = [&](const char* condition) {
    rows.SetFilter(condition);
    return rows.RecordCount();
  };
  for (const char* condition : {"Chave = 9007199254740993", "Chave = '9007199254740993'", "Texto = 9007199254740993", "Chave > 9007199254740992",
                                "Chave in (1, 9007199254740993 )", "Chave = -9007199254740993"})
    EXPECT_EQ(count(condition), 1) << condition;
  EXPECT_EQ(count("Chave = Texto"), 3);
}

TEST(DataSet, WholeNumbersAreNotFoundByFractions) {
  TnClientDataSet rows({{"Codigo", ftInteger}});
  for (const int code : {-2, -1, 0, 1, 2}) rows.AppendRecord({code});
  for (const char* descending : {"", "Codigo"}) {
    rows.SetIndexFieldNames("Codigo", descending);
    // Converted to the column's type, 1.9 would become 1 or 2 and -0.5 would become 0, and each of
    // these is there. The key has to be compared as it is, also when it is a text with a decimal
    // comma.
    for (const Variant& key : std::initializer_list<Variant>{1.9, "1,9", -1.5, -0.5}) {
      EXPECT_FALSE(rows.FindKey({key})) << key.AsString();
      EXPECT_FALSE(rows.Locate("Codigo", {key})) << key.AsString();
    }
    EXPECT_TRUE(rows.FindKey({1.0}));
  }
  rows.SetIndexFieldNames("Codigo");
  // The first whole number behind -1.5 is -1. In the same way the range from -0.5 to 1.9 holds 0
  // and 1.
  rows.FindNearest({-1.5});
  EXPECT_EQ(rows["Codigo"].AsInteger(), -1);
  rows.SetRange({-0.5}, {1.9});
  EXPECT_EQ(rows.RecordCount(), 2);
}

TEST(DataSet, DeleteDuringAnAppendTakesThatRowBack) {
  auto rows = Rows();
  rows.Next();
  rows.Append();
  rows["Nome"].SetValue("n");
  // The appended row was never posted, so Delete only discards it and returns to the row that was
  // current before Append. No row of the table is lost.
  rows.Delete();
  EXPECT_EQ(rows["Nome"].AsString(), "a");
  EXPECT_EQ(Walk(rows), "baazc");
}

TEST(DataSet, WalksThatDeleteAndEditAreSafe) {
  auto rows = Rows();
  rows.SetIndexFieldNames("Nome");
  for (rows.First(); !rows.Eof();) {
    if (rows["Nome"].AsString() == "a" || rows["Nome"].AsString() == "z") {
      // Delete makes the following row current, or sets Eof after the last one. A call of Next
      // here would skip a row.
      rows.Delete();
      continue;
    }
    rows.Edit();
    rows["Nome"].SetValue(rows["Nome"].AsString() == "b" ? "x" : "d");  // "b" moves behind the others
    rows.Post();
    // After "b" became "x" the walk goes on with "c" and doesn't meet "x" a second time. If it
    // did, the row would become "d" and the result "dd".
    rows.Next();
  }
  EXPECT_EQ(Walk(rows), "dx");
  EXPECT_TRUE(rows.FindKey({"x"}));
}

// A row that no longer fits stays current until the next search, but it counts and stands only where it belongs.
TEST(DataSet, ChangedRowsCountAndStandWhereTheyBelong) {
  auto rows = Rows();
  rows.SetIndexFieldNames("Nome");
  rows.AppendRecord({5, "y", 0});
  rows.Edit();
  rows["Nome"].SetValue("0");  // the same row again
  rows.Post();
  rows.AppendRecord({6, "b", 0});
  // Both rows of name "b" are found side by side, the older one first, and the row that was
  // appended as "y" stands in front under its later name.
  EXPECT_EQ(Walk(rows), "0aabbcz");

  rows.SetRange({"b"});
  // The new row is current but outside the range, so the count stays at the two rows named "b".
  // The filter below shows the same for a set that was empty before.
  rows.AppendRecord({7, "x", 0});
  EXPECT_EQ(rows.RecordCount(), 2);
  rows.CancelRange();
  rows.SetFilter("Codigo = 9");
  rows.AppendRecord({8, "x", 0});
  EXPECT_TRUE(rows.IsEmpty());

  rows.SetFilter("");
  rows.FindKey({"a"});
  rows.Edit();
  rows["Nome"].SetValue("w");
  rows.Post();
  // The failed search puts the rows in order again but stays on "w". Next then has to go to "x",
  // the name behind "w", and not to the second "a", which followed the row at its old place.
  EXPECT_FALSE(rows.FindKey({"none"}));
  rows.Next();  // goes on behind the row's new place
  EXPECT_EQ(rows["Nome"].AsString(), "x");
}

TEST(DataSet, ARangeWithoutAnOrderOutlivesFiltersAndChanges) {
  auto rows = Rows();
  rows.SetRange({2});
  rows.SetFilter("Nome <> 'x'");
  EXPECT_EQ(Walk(rows), "ba");
  const int before = rows.GetSavePoint();
  // Of these nine rows those with i = 2, 5 and 8 have the code 2, so three more names appear in
  // the range.
  for (int i = 0; i < 9; ++i) rows.AppendRecord({i % 3, "n", 0});
  EXPECT_EQ(Walk(rows), "bannn");
  rows.RestoreSavePoint(before);
  EXPECT_EQ(Walk(rows), "ba");
  rows.CancelRange();
  EXPECT_EQ(Walk(rows), "baazc");
}

// Rows that arrive in order are searched as they stand; a change ends that, but not the order of arrival.
TEST(DataSet, AChangeEndsTheOrderInWhichRowsArrived) {
  TnClientDataSet rows({{"Codigo", ftInteger}, {"Nome", ftString}});
  for (const char* name : {"a", "b", "c", "d"}) rows.AppendRecord({name[0] - 'a', name});
  // This makes the dataset search its rows while their codes still rise from 0 to 3. Whatever it
  // has learned about their order is out of date once "b" gets the code 9.
  rows.SetRange({1});
  rows.CancelRange();
  rows.Edit();
  rows["Codigo"].SetValue(9);
  rows.Post();
  EXPECT_EQ(Walk(rows), "abcd");
  // In the range the rows go by code: "c" with 2, "d" with 3, "b" with 9. The walk before it,
  // without a range, still shows them as they arrived.
  rows.SetRange({2}, {9});
  EXPECT_EQ(Walk(rows), "cdb");
}

TEST(DataSet, AddedRowsAreFoundAtOnceAndInOrder) {
  TnClientDataSet totals({{"Chave", ftInteger}, {"Soma", ftCurrency}});
  totals.SetIndexFieldNames("Chave");
  for (int i = 0; i < 500; ++i) {
    // 7 and 50 have no common factor, so the 500 rounds meet each of the 50 keys ten times. A row
    // that is not found right after it was appended would be added twice and spoil the count
    // below.
    if (totals.FindKey({i * 7 % 50})) {
      totals.Edit();
      totals["Soma"].SetValue(totals["Soma"].AsFloat() + 0.1);
      totals.Post();
    } else {
      totals.AppendRecord({i * 7 % 50, 0.1});
    }
  }
  ASSERT_EQ(totals.RecordCount(), 50);
  int expected = 0;
  for (totals.First(); !totals.Eof(); totals.Next()) {
    EXPECT_EQ(totals["Chave"].AsInteger(), expected++);
    // Ten times 0.1 adds up to 0.9999999999999999 in doubles. The total of a currency column must
    // still read as 1.
    EXPECT_EQ(totals["Soma"].AsString(), "1");
  }
}

TEST(DataSet, CutsTextsByCharactersAndRoundsDecimals) {
  TnClientDataSet rows({{"Texto", ftString, 18}, {"Fator", ftFloat, 8}});
  // The text has 19 characters, so only the exclamation mark goes. In UTF-8 the "é" takes two
  // bytes, and a cut after 18 bytes would lose the last letter too. For the ftFloat column the 8
  // is a number of decimals.
  rows.AppendRecord({"Périodo Trimestral!", 1.0 / 3});
  EXPECT_EQ(rows["Texto"].AsString(), "Périodo Trimestral");
  EXPECT_EQ(rows["Fator"].AsFloat(), 0.33333333);
}

TEST(DataSet, AValueThatItsColumnCannotHoldLeavesNoHalfRow) {
  auto rows = Rows();
  // A text that is no number, numbers too large for the integer or the currency column, also when
  // written with dots between the thousands, and a record with more values than columns.
  const std::vector<std::vector<Variant>> wrong = {{"x", "n", 0},  {"99999999999999999999", "n", 0},  {1e30, "n", 0},
                                                   {7, "n", 1e15}, {7, "n", "1.000.000.000.000.000"}, {7, "n", 0, 0}};
  for (const auto& record : wrong) EXPECT_THROW(rows.AppendRecord(record), Exception);
  EXPECT_THROW(rows.FindKey({"99999999999999999999"}), Exception);  // which isn't null either
  rows.First();
  rows.Edit();
  rows["Nome"].SetValue("n");
  // The refused value ends the whole edit. The name "n", set just before, isn't kept either, so
  // the walk still begins with "b".
  EXPECT_THROW(rows["Valor"].SetValue("x"), Exception);
  EXPECT_EQ(Walk(rows), "baazc");
}

TEST(DataSet, KeysConvertAsTheColumnDoes) {
  TnClientDataSet rows({{"Dia", ftDate}, {"Fator", ftFloat, 2}, {"Texto", ftString, 3}});
  // The time of day, the decimals after the second and the fourth letter are lost when the row is
  // stored. The search must convert its key in the same way, or a row could not be found by the
  // values it was made from.
  const TKeyValues values = {EncodeDate(2024, 1, 31) + 0.99, 1.0 / 3, "ação"};
  rows.AppendRecord(values);
  EXPECT_TRUE(rows.FindKey(values));
}

// Reports read a result into a dataset that their maps already know.
TEST(DataSet, AssignmentBringsRowsIntoTheTableThatIsThere) {
  struct TMap {
    MAP_FIELDS(Codigo, Nome)
  };
  TnClientDataSet rows, lines = Rows();
  // The map is bound while the dataset has no columns yet. Its fields have to find them after each
  // assignment, though the result below has them in another order.
  const auto map = MapearFields<TMap>(rows);
  lines.SetMaster(rows, "Codigo");
  for (const int code : {1, 3}) {
    TnClientDataSet result({{"Nome", ftString}, {"Codigo", ftInteger}});
    result.AppendRecord({"x", 9});
    result.AppendRecord({"r", code});
    // The filter moves along with the rows and hides the one with 9. The map therefore reads "r",
    // and the detail follows its code.
    result.SetFilter("Codigo < 9");
    rows = std::move(result);
    EXPECT_FALSE(result.Active());
    EXPECT_EQ(map.Nome.AsString(), "r");
    EXPECT_EQ(map.Codigo.AsInteger(), code);
    EXPECT_EQ(Walk(lines), code == 1 ? "a" : "c");
  }
  // An empty dataset takes rows, columns and filter away, and the fields of the map read null
  // again.
  rows = TnClientDataSet();
  EXPECT_TRUE(map.Nome.IsNull());
  EXPECT_EQ(rows.GetFilter(), "");
}

TEST(DataSet, CopiesAreTheirOwn) {
  auto rows = Rows();
  rows.SetIndexFieldNames("Nome");
  auto copy = CloneCDS(rows);
  // The copy has rows of its own and keeps the order by Nome. The emptied dataset still has its
  // columns and can take new rows.
  rows.EmptyDataSet();
  EXPECT_EQ(Walk(copy), "aabcz");
  EXPECT_EQ(rows.RecordCount(), 0);
  rows.AppendRecord({7, "n", 0});
  EXPECT_EQ(Walk(rows), "n");
}

TEST(DataSet, DetailFollowsItsMaster) {
  auto master = Rows(), detail = Rows();
  detail.SetIndexFieldNames("Codigo");
  detail.SetMaster(master, "Codigo");
  EXPECT_EQ(Walk(detail), "ba");
  master.Last();
  // The detail is read without a call of First: moving the master is enough to bring it to the
  // rows of code 3. A new order, set below, doesn't cut the link.
  EXPECT_EQ(detail["Nome"].AsString(), "c");
  detail.SetIndexFieldNames("Codigo;Nome");
  EXPECT_EQ(detail.RecordCount(), 1);

  auto grandchild = Rows();
  grandchild.SetMaster(detail, "Codigo");
  // One move passes through two links: the detail goes to code 2, and the grandchild follows the
  // detail's new row.
  master.First();
  EXPECT_EQ(Walk(grandchild), "ba");

  // Results are linked before their provider's first run, and filled again by each.
  TnClientDataSet head, lines;
  lines.SetIndexFieldNames("Codigo");
  lines.SetMaster(head, "Codigo");
  for (const int code : {1, 2}) {
    lines.CreateDataSet({{"Codigo", ftInteger}});
    // One line has the code 1 and two have the code 2, so the number of lines shown equals the
    // code of the head.
    for (const int line : {1, 2, 2}) lines.AppendRecord({line});
    head.CreateDataSet({{"Codigo", ftInteger}});
    head.AppendRecord({code});
    EXPECT_EQ(lines.RecordCount(), code);
  }
}

TEST(DataSet, MapsBindByNameAndLeaveMissingColumnsUnbound) {
  struct TMap {
    MAP_FIELDS(CODIGO, Ausente)
  };
  auto rows = Rows();
  const auto map = MapearFields<TMap>(rows);
  // Names are matched without regard to case. A field without a column can still be read, as null
  // or an empty text.
  EXPECT_EQ(map.CODIGO.AsInteger(), 2);
  EXPECT_TRUE(map.Ausente.IsNull());
  EXPECT_EQ(map.Ausente.AsString(), "");
}

// Providers give a column per month: a run for other months must not shift what a report reads.
TEST(DataSet, FieldsFindTheirColumnsAgainByName) {
  TnClientDataSet rows;
  const TField total = rows.FindField("Total"), january = rows.FindField("Jan");
  EXPECT_TRUE(total.IsNull());
  rows.CreateDataSet({{"Seq", ftInteger}, {"Jan", ftCurrency}, {"Total", ftCurrency}});
  rows.AppendRecord({1, 10, 100});
  EXPECT_EQ(total.AsFloat(), 100);
  EXPECT_EQ(january.AsFloat(), 10);
  // Total moves from the third place to the second. A field that remembered its place instead of
  // its name would read the wrong column or none.
  rows.CreateDataSet({{"Seq", ftInteger}, {"Total", ftCurrency}});
  rows.AppendRecord({1, 200});
  EXPECT_EQ(total.AsFloat(), 200);
  EXPECT_FALSE(january.IsBound());
  EXPECT_TRUE(january.IsNull());
  EXPECT_THROW(january.FieldName(), Exception);
}

TEST(DataSet, SavePointsBringRowsBack) {
  auto rows = Rows();
  const int before = rows.GetSavePoint();
  rows.Delete();
  rows.AppendRecord({9, "n", 9});
  const int later = rows.GetSavePoint();
  // Going back doesn't discard the later save point, so both states can be restored in turn. New
  // columns end them all, even when they equal the old ones, as the last lines show.
  rows.RestoreSavePoint(before);
  EXPECT_EQ(Walk(rows), "baazc");
  rows.RestoreSavePoint(later);
  EXPECT_EQ(Walk(rows), "aazcn");
  rows.CreateDataSet(rows.FieldDefs());
  const int of_new_rows = rows.GetSavePoint();
  EXPECT_THROW(rows.RestoreSavePoint(before), Exception);
  EXPECT_NO_THROW(rows.RestoreSavePoint(of_new_rows));
}

TEST(DataSet, JoinsEachRowWithItsFirstPartner) {
  TnClientDataSet lines({{"Chave", ftInteger}, {"Valor", ftCurrency}}), documents({{"Chave", ftInteger}, {"Valor", ftCurrency}, {"Nome", ftString}});
  for (const int key : {2, 9, 1, 2}) lines.AppendRecord({key, key * 10});
  documents.AppendRecord({2, 0, "dois"});
  documents.AppendRecord({1, 0, "um"});
  documents.AppendRecord({2, 0, "outro"});
  // The line with key 9 has no partner and is left out. Of the two documents with key 2 the first
  // one counts, and Valor, which both sides have, comes from the lines: 20 and not 0.
  auto joined = JuntarCDS(lines, documents, "chave");
  std::string text;
  for (joined.First(); !joined.Eof(); joined.Next()) text += joined["Valor"].AsString() + joined["Nome"].AsString() + " ";
  EXPECT_EQ(text, "20dois 10um 20dois ");
}

TEST(SQLiteFile, KeepsValuesAndTypes) {
  const std::string file = testing::TempDir() + "result.db";
  auto rows = Rows();
  rows.SetFilter("Codigo = 2");  // which hides rows, but loses none
  TnFDTableSQLite::Gravar(file, "DataSetImposto", rows);
  // The name of the table is found without regard to case. All five rows come back, since the
  // filter of the source doesn't limit what is written, and the missing amount is still null and
  // not 0.
  TnFDTableSQLite table(file, "datasetimposto");
  EXPECT_EQ(table.FieldDefs(), rows.FieldDefs());
  EXPECT_EQ(Walk(table), "baazc");
  EXPECT_TRUE(table.FindKey({1}));
  EXPECT_TRUE(table["Valor"].IsNull());
}

TEST(Literals, UserTextNeverBecomesSql) {
  EXPECT_EQ(FilterInterval("C", "", TInclusion::Codes), "");
  // With false as the last argument, an empty choice becomes a condition that holds for each row,
  // so that the result can stand where SQL needs one.
  EXPECT_EQ(FilterInterval("C", " ", TInclusion::Codes, false), "1 = 1");
  // For this column 0 means no restriction. For others, as the next line shows, it is a code like
  // any other.
  EXPECT_EQ(FilterInterval("L.CODIGOESTAB", "0", TInclusion::Codes), "");
  EXPECT_EQ(FilterInterval("C", "0", TInclusion::Codes), " and (C in (0))");
  // Blanks and the outer parentheses are dropped, and intervals are written before the list of
  // single codes. In texts, blanks and semicolons within quotes belong to the value.
  EXPECT_EQ(FilterInterval("C", "(501;10..20 ; 504)", TInclusion::Codes), " and (C between 10 and 20 or C in (501, 504))");
  EXPECT_EQ(FilterInterval("C", "'   12';a b", TInclusion::Texts), " and (C in ('   12', 'a b'))");
  EXPECT_EQ(FilterInterval("C", "'O''Neil; or'", TInclusion::Texts), " and (C in ('O''Neil; or'))");
  // Only whole numbers and rising intervals pass as codes. The rest must raise an exception
  // instead of being left out, as a shorter list would silently choose other rows.
  for (const auto hostile : {"1) or (1=1", "1;drop table X", "1 or 1", "--", "1..", "x", "1'", "()", "99999999999999999999", "9..7", "1;10..9"})
    EXPECT_THROW(FilterInterval("C", hostile, TInclusion::Codes), Exception) << hostile;
  for (const auto hostile : {"a' or 'a'='a", "'a", "a') or ('1'='1", "'a' or 'b'"})
    EXPECT_THROW(FilterInterval("C", hostile, TInclusion::Texts), Exception) << hostile;
  EXPECT_TRUE(CheckInInclusion(15, "1;10..20", TInclusion::Codes));
  // Eleven digits are more than 32 bits hold but are still a valid code, unlike the twenty digits
  // refused above.
  EXPECT_FALSE(CheckInInclusion(5, "1;10..20;99999999999", TInclusion::Codes));
}

TEST(Literals, ValuesByType) {
  EXPECT_EQ(ValorParaSQL("d'água"), "'d''água'");
  EXPECT_EQ(ValorParaSQL(1234.5), "1234.5");
  // The part of the day is cut off and not rounded up, which would give 1 February.
  EXPECT_EQ(ValorParaSQL(EndOfTheMonth(EncodeDate(2024, 1, 5)) + 0.99), "date '2024-01-31'");
  EXPECT_EQ(ValorParaSQL(Variant()), "null");
  // The type decides, not the look of the value: a text given for an integer column has to be a
  // number.
  EXPECT_THROW(ValorParaSQL("1 or 1", ftInteger), EConvertError);
  auto rows = Rows();
  EXPECT_EQ(CondicaoSQL(rows["Valor"]), "Valor = 20.5");
  // The condition is made from the current row, the first one, whose name "b" no other row has.
  rows.SetFilter(CondicaoFiltro(rows["Nome"]));
  EXPECT_EQ(rows.RecordCount(), 1);
}
