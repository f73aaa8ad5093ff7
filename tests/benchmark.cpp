// Speed and memory of the dataset and of printing, measured by hand: build/print/benchmark
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>

#include "host/log.h"
#include "platform/appcore/sql.h"

namespace {

constexpr int kRows = 200'000, kColumns = 30;

template <class TWork>
double Seconds(TWork work) {
  // The steady clock isn't moved by changes of the system time.
  const auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// The eight columns of the order, as a program without a dataset would hold them.
struct TPlainKey {
  int company, establishment;
  double date;
  int cfop, number;
  std::string series;
  double rate;
  int person;
  // Compares in the order of declaration, which has to stay that of the columns given to
  // SetIndexFieldNames, or the two sorts do different work.
  auto operator<=>(const TPlainKey&) const = default;
};

void CreateRows(const std::string& file) {
  std::string columns = "EMPRESA integer, ESTAB integer, DIA date, CFOP integer, NUMERO integer, SERIE varchar(5), ALIQ numeric(9,4), PESSOA integer";
  // Columns 8, 12, 16, 20, 24 and 28 are texts, the other ones from 8 to 29 amounts. The values
  // below repeat this test and must change with it.
  for (int i = 8; i < kColumns; ++i) columns += ", V" + std::to_string(i) + (i % 4 == 0 ? " varchar(40)" : " numeric(14,2)");
  std::string values;
  for (int i = 8; i < kColumns; ++i) values += i % 4 == 0 ? ", 'Texto da coluna ' || :i" : ", mod(:i * 7919, 100000) / 100.00";
  std::filesystem::remove(file);
  // The block contains semicolons, so ^ ends the statement instead. The values are computed from
  // i, which makes the rows the same in each run.
  TnDMConexao::CriarBanco(file, "create table L (" + columns + ");\nset term ^;\nexecute block as declare i integer = 0; begin while (i < " +
                                    std::to_string(kRows) +
                                    ") do begin insert into L values (1, mod(:i, 5), date '2024-01-01' + mod(:i * 31, 366), 1101 + mod(:i * 13, 40),"
                                    " mod(:i * 7907, 99991), mod(:i, 3), mod(:i, 4) * 6, mod(:i * 17, 900)" +
                                    values + "); i = i + 1; end end^\n");
  nDMConexao().Configurar(file);
}

}  // namespace

int main() {
  const std::string folder = std::filesystem::temp_directory_path() / "reports-benchmark";
  std::filesystem::create_directories(folder);
  CreateRows(folder + "/rows.fdb");

  const auto before = mallinfo2();
  TnClientDataSet rows;
  const double load = Seconds([&] { rows = ExecutarSQL("select * from L"); });
  const auto after = mallinfo2();
  // Blocks that malloc maps directly are counted in hblkhd and not in uordblks, so the difference
  // needs both.
  const double bytes = static_cast<double>(after.uordblks + after.hblkhd - before.uordblks - before.hblkhd);
  // The lengths of the texts are taken off, which leaves what the dataset itself needs for its 6
  // million fields.
  double texts = 0;
  for (rows.First(); !rows.Eof(); rows.Next())
    for (int i = 0; i < kColumns; ++i)
      if (rows.Fields(i).DataType() == ftString) texts += static_cast<double>(rows.Fields(i).AsString().size());
  std::printf("load %d rows of %d columns: %.0f ms, %.1f bytes a column besides the texts' own (limit 16)\n", kRows, kColumns, load * 1e3,
              (bytes - texts) / kRows / kColumns);

  // Filled before the dataset is ordered, so both sorts begin with the rows as loaded.
  std::vector<TPlainKey> plain;
  for (rows.First(); !rows.Eof(); rows.Next())
    plain.push_back({rows.Fields(0).AsInteger(), rows.Fields(1).AsInteger(), rows.Fields(2).AsFloat(), rows.Fields(3).AsInteger(),
                     rows.Fields(4).AsInteger(), rows.Fields(5).AsString(), rows.Fields(6).AsFloat(), rows.Fields(7).AsInteger()});
  const double plain_sort = Seconds([&] { std::sort(plain.begin(), plain.end()); });
  // SetRange below depends on this order: it searches by the first four columns.
  const double order = Seconds([&] { rows.SetIndexFieldNames("EMPRESA;ESTAB;DIA;CFOP;NUMERO;SERIE;ALIQ;PESSOA"); });
  std::printf("order by 8 columns: %.0f ms, std::sort of plain structs %.0f ms (limit 3 times)\n", order * 1e3, plain_sort * 1e3);

  const TDateTime start = EncodeDate(2024, 1, 1);
  std::int64_t found = 0;
  const double search = Seconds([&] {
    for (int i = 0; i < kRows; ++i) {
      // The formulas are those of CreateRows, so each search has at least row i to find. The four
      // values repeat every 7320 rows, which gives 27 or 28 hits.
      rows.SetRange({1, i % 5, start + i * 31 % 366, 1101 + i * 13 % 40});
      found += rows.RecordCount();
    }
  });
  std::printf("range by 4 of them: %.2f microseconds a search (limit 2), %.1f rows each\n", search / kRows * 1e6, static_cast<double>(found) / kRows);

  // Each of these takes minutes where one step costs a walk.
  TnClientDataSet totals({{"CHAVE", ftInteger}, {"SOMA", ftInteger}});
  // 7907 and 200000 have no common factor, so each key from 0 to 199999 comes once, in scattered
  // order: 0, 7907, 15814. The product stays within an int up to some 271,000 rows.
  const auto key = [](int i) { return i * 7907 % kRows; };
  const double added = Seconds([&] {
    for (int i = 0; i < kRows; ++i)
      if (!totals.FindKey({key(i)})) totals.AppendRecord({key(i), totals.RecordCount()});
  });
  const double searched = Seconds([&] {
    for (int i = 0; i < kRows; ++i) totals.FindKey({i});
  });
  totals.SetIndexFieldNames("CHAVE");
  const double moved = Seconds([&] {
    for (totals.First(); !totals.Eof(); totals.Next()) {
      totals.Edit();
      // SOMA holds the number of rows before this one was added, so key 7907 becomes 1. The row's
      // place in the order changes while the walk goes on.
      totals["CHAVE"].SetValue(totals["SOMA"].AsInteger());
      totals.Post();
      found += totals.RecordCount();
    }
  });
  std::printf("without an order, find or append %d rows: %.2f s, find them: %.2f s; change their order in a walk: %.2f s (limit 3 each)\n", kRows,
              added, searched, moved);

  constexpr int kValues = 20;
  std::vector<std::string> names, texts_to_print;
  for (int i = 0; i < kValues; ++i) {
    names.push_back("RValor" + std::to_string(i));
    texts_to_print.push_back("1.234," + std::to_string(10 + i));
  }
  std::FILE* file = std::fopen((folder + "/print.txt").c_str(), "w");
  const double by_hand = Seconds([&] {
    for (int i = 0; i < kRows; ++i) {
      std::fprintf(file, "%4d", 10);
      for (int v = 0; v < kValues; ++v)
        std::fprintf(file, "  %s=%s%d", names[static_cast<std::size_t>(v)].c_str(), texts_to_print[static_cast<std::size_t>(v)].c_str(), i % 10);
      std::fprintf(file, "\n");
    }
  });
  // Writes to the same file as the loop above, so that must stay open until the report has
  // printed.
  TPageOutput output(file);
  TnrwReport report(output);
  const double printed = Seconds([&] {
    std::string text;
    for (int i = 0; i < kRows; ++i) {
      for (std::size_t v = 0; v < kValues; ++v) {
        text = texts_to_print[v];
        text += static_cast<char>('0' + i % 10);
        report.GetParams().SetValues(names[v], text);
      }
      report.RepPrintSection(10);
    }
  });
  std::fclose(file);
  std::printf("print %d sections of %d values: %.0f ms, fprintf of the same %.0f ms (limit twice)\n", kRows, kValues, printed * 1e3, by_hand * 1e3);
  // The database file lies in this folder, so the connection is closed before the folder is
  // removed.
  nDMConexao().Fechar();
  std::filesystem::remove_all(folder);
}
