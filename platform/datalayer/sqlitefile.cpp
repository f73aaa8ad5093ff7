/*
 * Copies whole tables between an SQLite file and the row store of a dataset. Opening turns the
 * declared column types into field definitions, then fills the store row by row between StartLoad
 * and FinishLoad. Writing replaces the table within one transaction and binds cells by their
 * storage kind. A thin wrapper owns the connection and turns failing results into exceptions; its
 * statements must be gone before it closes.
 */
#include "platform/datalayer/sqlitefile.h"

#include <sqlite3.h>

#include <memory>

#include "platform/datalayer/table.h"
#include "platform/rtl/object.h"

namespace {

// Names can't be bound as parameters, so they go into the SQL text quoted, with inner quotes
// doubled: a"b becomes "a""b".
std::string Name(std::string_view name) { return "\"" + StringReplace(name, "\"", "\"\"") + "\""; }

class TSQLite {
 public:
  TSQLite(const std::string& file, int flags) {
    sqlite3* connection = nullptr;
    const int result = sqlite3_open_v2(file.c_str(), &connection, flags, nullptr);
    // SQLite gives back a connection even when opening fails. Taking it over first lets Fail read
    // its message and has it closed when the constructor throws.
    connection_.reset(connection);
    if (result != SQLITE_OK) Fail(file);
  }

  void Execute(const std::string& sql) {
    if (sqlite3_exec(connection_.get(), sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK) Fail(sql);
  }

  using TStatement = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;
  TStatement Prepare(const std::string& sql) {
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v2(connection_.get(), sql.c_str(), -1, &statement, nullptr) != SQLITE_OK) Fail(sql);
    // Callers declare statements after the database, so they are finalized first; sqlite3_close
    // refuses a connection that still has some.
    return {statement, sqlite3_finalize};
  }

  // False at the end.
  bool Step(const TStatement& statement) {
    const int result = sqlite3_step(statement.get());
    if (result != SQLITE_ROW && result != SQLITE_DONE) Fail(sqlite3_sql(statement.get()));
    return result == SQLITE_ROW;
  }

 private:
  [[noreturn]] void Fail(const std::string& what) { throw Exception(std::string(sqlite3_errmsg(connection_.get())) + "\n" + what); }

  std::unique_ptr<sqlite3, decltype(&sqlite3_close)> connection_{nullptr, sqlite3_close};
};

// The column types of a dataset, as the names of types in the file.
constexpr std::string_view kTypes[] = {"SMALLINT", "INTEGER", "BIGINT", "BOOLEAN", "CURRENCY", "FLOAT", "DATE", "DATETIME", "VARCHAR"};

// VARCHAR(30) has its bracket at 7, so the size is the 11 - 7 - 2 = 2 characters from 8 on. A type
// that is not in the list stays a string.
TFieldDef ReadColumn(std::string_view name, std::string_view type) {
  TFieldDef result{std::string(name), ftString, 0};
  const auto bracket = type.find('(');
  if (bracket != std::string_view::npos) result.Size = StrToIntDef(type.substr(bracket + 1, type.size() - bracket - 2), 0);
  // The place in kTypes is the number of the field type, here as in Gravar, so the list must keep
  // the order of the enumeration.
  for (std::size_t i = 0; i < std::size(kTypes); ++i)
    if (SameText(kTypes[i], type.substr(0, bracket))) result.Type = static_cast<TFieldType>(i);
  return result;
}

std::string_view Text(const unsigned char* text) { return text ? reinterpret_cast<const char*>(text) : ""; }

void ReadRow(sqlite3_stmt* from, TTable& table) {
  const TRow row = table.NewRow();
  for (int i = 0; i < table.ColumnCount(); ++i) {
    if (sqlite3_column_type(from, i) == SQLITE_NULL) continue;
    switch (table.Column(i).storage) {
      case TStorage::Whole:
      case TStorage::Amount: row[i] = static_cast<TCell>(sqlite3_column_int64(from, i)); break;
      case TStorage::Real: row[i] = RealCell(sqlite3_column_double(from, i)); break;
      // SQLite's text lasts until the next step, so TextCell has to copy it into the store.
      case TStorage::Text: row[i] = table.TextCell(Text(sqlite3_column_text(from, i)));
    }
  }
}

}  // namespace

void TnFDTableSQLite::Abrir(const std::string& file, std::string_view name) {
  file_ = file;
  table_name_ = name;
  TSQLite database(file, SQLITE_OPEN_READONLY);
  std::vector<TFieldDef> columns;
  const auto info = database.Prepare("pragma table_info(" + Name(name) + ")");
  while (database.Step(info)) columns.push_back(ReadColumn(Text(sqlite3_column_text(info.get(), 1)), Text(sqlite3_column_text(info.get(), 2))));
  if (columns.empty()) throw Exception("Não há a tabela " + std::string(name) + " em " + file);

  TTable& table = Table();
  table.StartLoad(columns);
  // Gravar inserts into a new table, where rowids rise, so this brings back the order in which it
  // wrote.
  const auto rows = database.Prepare("select * from " + Name(name) + " order by rowid");
  try {
    while (database.Step(rows)) ReadRow(rows.get(), table);
  } catch (...) {
    table.Clear();  // a part of the rows would be taken for all of them
    throw;
  }
  table.FinishLoad();
}

// Values go as the dataset keeps them: amounts in ten-thousandths, dates in days.
void TnFDTableSQLite::Gravar(const std::string& file, std::string_view name, const TnClientDataSet& dataset) {
  TSQLite database(file, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
  TStrings columns, marks;
  for (const TFieldDef& column : dataset.FieldDefs()) {
    const std::string size = column.Size > 0 ? "(" + std::to_string(column.Size) + ")" : "";
    columns.push_back(Name(column.Name) + " " + std::string(kTypes[column.Type]) + size);
    marks.push_back("?");
  }
  // If a statement below throws, the connection closes without a commit and SQLite rolls back, so
  // the earlier table survives.
  database.Execute("begin");
  database.Execute("drop table if exists " + Name(name));
  database.Execute("create table " + Name(name) + " (" + Join(columns, ", ") + ")");
  const auto insert = database.Prepare("insert into " + Name(name) + " values (" + Join(marks, ", ") + ")");
  TnClientDataSet rows = CloneCDS(dataset);
  for (rows.First(); !rows.Eof(); rows.Next()) {
    const TCell* row = rows.Table().Current();
    // A statement that has been stepped takes new values after a reset. The reset keeps the old
    // ones, which is why nulls are bound too.
    sqlite3_reset(insert.get());
    for (int i = 0; i < rows.FieldCount(); ++i) {
      const TStorage storage = rows.Table().Column(i).storage;
      if (row[i] == kNull) {
        sqlite3_bind_null(insert.get(), i + 1);
      } else if (storage == TStorage::Text) {
        const auto text = CellText(row[i]);
        // SQLite keeps the pointer instead of a copy, which holds because the text stays in the
        // store of rows past the step below.
        sqlite3_bind_text(insert.get(), i + 1, text.data(), static_cast<int>(text.size()), SQLITE_STATIC);
      } else if (storage == TStorage::Real) {
        sqlite3_bind_double(insert.get(), i + 1, CellReal(row[i]));
      } else {
        sqlite3_bind_int64(insert.get(), i + 1, static_cast<sqlite3_int64>(row[i]));
      }
    }
    database.Step(insert);
  }
  database.Execute("commit");
}
