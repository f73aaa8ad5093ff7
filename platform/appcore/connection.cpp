/*
 * Runs SQL through Firebird's client library and brings the rows into tables. Configurar just
 * notes where the database is; the first transaction connects. Abrir reads in the writing
 * transaction if one is open, else in the reading one: it prepares a TComando or takes the
 * caller's, binds the values and turns the fetched rows into cells. Executar needs
 * StartTransaction before it, and CommitAll after it to keep what it stored. Statements share the
 * connection's handle, which turns 0 when the connection closes, and so they know that they have
 * ended with it.
 */
#include "platform/appcore/connection.h"

#include <ibase.h>

#include <algorithm>
#include <array>
#include <clocale>
#include <cmath>
#include <cstring>
#include <random>
#include <utility>

#include "platform/appcore/sqltext.h"
#include "platform/datalayer/table.h"
#include "platform/rtl/object.h"
#include "platform/rtl/win1252.h"

namespace {

using TStatus = std::array<ISC_STATUS, 20>;

// The client library takes no const pointer to what it only reads.
char* Bytes(std::string_view text) { return const_cast<char*>(text.data()); }

// The server has ended the connection, or can't be reached any more.
class EConnectionLost : public Exception {
 public:
  using Exception::Exception;
};

bool TellsLostConnection(const TStatus& status) {
  constexpr std::array kLost = {isc_network_error, isc_net_read_err, isc_net_write_err, isc_lost_db_connection,
                                isc_shutdown,      isc_att_shutdown, isc_bad_db_handle};
  // The status holds pairs of kind and value, but a counted string takes three places: kind,
  // length and address. So {gds, code, cstring, length, address, gds, code, end} is read at 0, 2
  // and 5, and the walk stops at 7. A lost connection may be told behind the first code.
  for (std::size_t i = 0; i + 1 < status.size() && status[i] != isc_arg_end; i += status[i] == isc_arg_cstring ? 3 : 2)
    if (status[i] == isc_arg_gds && std::find(kLost.begin(), kLost.end(), status[i + 1]) != kLost.end()) return true;
  return false;
}

void Check(const TStatus& status, std::string_view what = {}) {
  // An error begins with 1 and a code other than 0. The next call writes over the status, so a
  // check has to come right after the call that it is for.
  if (status[0] != 1 || status[1] == 0) return;
  std::string message;
  const ISC_STATUS* next = status.data();
  std::array<char, 1024> line;
  while (fb_interpret(line.data(), line.size(), &next)) message += (message.empty() ? "" : "; ") + std::string(line.data());
  if (!what.empty()) message += "\n" + std::string(what);
  if (TellsLostConnection(status)) throw EConnectionLost(message);
  throw Exception(message);
}

std::string Buffer(std::initializer_list<int> bytes) {
  std::string result;
  for (const int byte : bytes) result += static_cast<char>(byte);
  return result;
}

// One byte for the option, one for the length, then the value: "UTF8" adds six bytes. The single
// byte of length holds up to 255.
void AddOption(std::string& buffer, int option, std::string_view value) {
  buffer += static_cast<char>(option);
  buffer += static_cast<char>(value.size());
  buffer += value;
}

// The values of a row on their way to or from the database.
class TSqlda {
 public:
  TSqlda() { Resize(40); }

  XSQLDA* Get() { return reinterpret_cast<XSQLDA*>(memory_.data()); }
  int Count() { return Get()->sqld; }
  bool TooSmall() { return Get()->sqld > Get()->sqln; }
  XSQLVAR& operator[](int index) { return Get()->sqlvar[index]; }

  void Resize(int count) {
    // Whole words of eight bytes keep the structure aligned. The old content is gone afterwards,
    // so the values have to be described again.
    memory_.assign((static_cast<std::size_t>(XSQLDA_LENGTH(count)) + 7) / 8, 0);
    Get()->version = SQLDA_VERSION1;
    Get()->sqln = static_cast<ISC_SHORT>(count);
  }

  // Gives every value its place in memory.
  void Bind() {
    // A value takes eight bytes for its null indicator and then its data: sqllen, two more for the
    // length in front of a varying text, rounded up to a multiple of eight. A sqllen of 10 takes
    // (10 + 2 + 7) & ~7 = 16, so 24 with the indicator. The pointers lead into values_, so Bind
    // has to run once the lengths are final, and again in a copy.
    std::size_t bytes = 0;
    for (int i = 0; i < Count(); ++i) bytes += ((static_cast<std::size_t>((*this)[i].sqllen) + 2 + 7) & ~std::size_t{7}) + 8;
    values_.assign(bytes / 8, 0);
    char* place = reinterpret_cast<char*>(values_.data());
    for (int i = 0; i < Count(); ++i) {
      XSQLVAR& value = (*this)[i];
      value.sqlind = reinterpret_cast<ISC_SHORT*>(place);
      value.sqldata = place + 8;
      place += ((static_cast<std::size_t>(value.sqllen) + 2 + 7) & ~std::size_t{7}) + 8;
    }
  }

 private:
  std::vector<std::uint64_t> memory_, values_;
};

constexpr double kModifiedJulian = 15018;  // days from 17/11/1858, where the database counts from, to date zero

// What the database counts from its own first day. A date that no calendar holds raises.
ISC_DATE DayOfDatabase(TDateTime date) {
  DecodeDate(date);
  return static_cast<ISC_DATE>(std::floor(date.Days()) + kModifiedJulian);
}

constexpr ISC_SHORT kNoCharacterSet = 0, kOctets = 1, kUtf8 = 4;

// A text without a character set comes and goes as its bytes are stored, which older systems wrote in their code page.
// The database converts all others from and to UTF-8.
bool HasNoCharacterSet(const XSQLVAR& value) {
  // A blob has its character set in sqlscale and its kind in sqlsubtype; other texts have the set
  // in the low byte of sqlsubtype. The lowest bit of sqltype says whether null is allowed and is
  // masked out. A blob that isn't text answers false, so its bytes aren't converted from the code
  // page.
  constexpr int kTextBlob = 1;
  if ((value.sqltype & ~1) == SQL_BLOB) return value.sqlsubtype == kTextBlob && value.sqlscale == kNoCharacterSet;
  const int character_set = value.sqlsubtype & 0xFF;
  return character_set == kNoCharacterSet || character_set == kOctets;
}

TCell TextCellOf(const XSQLVAR& value, std::string_view text, TTable& table) {
  return HasNoCharacterSet(value) ? table.TextCell(DeWin1252(text)) : table.TextCell(text);
}

template <class T>
T Read(const XSQLVAR& value) {
  T result;
  std::memcpy(&result, value.sqldata, sizeof result);
  return result;
}

template <class T>
void Write(XSQLVAR& value, T data) {
  std::memcpy(value.sqldata, &data, sizeof data);
}

TFieldDef DefinitionOf(const XSQLVAR& value) {
  TFieldDef result{std::string(value.aliasname, static_cast<std::size_t>(value.aliasname_length)), ftString, 0};
  // The scale is zero or negative: a NUMERIC(9,2) comes as a whole number with scale -2 and
  // becomes an amount. Types without a case of their own, such as blobs, stay texts of size 0.
  switch (value.sqltype & ~1) {
    case SQL_SHORT: result.Type = value.sqlscale ? ftCurrency : ftSmallint; break;
    case SQL_LONG: result.Type = value.sqlscale ? ftCurrency : ftInteger; break;
    case SQL_INT64: result.Type = value.sqlscale ? ftCurrency : ftLargeint; break;
    case SQL_FLOAT:
    case SQL_DOUBLE: result.Type = ftFloat; break;
    case SQL_TYPE_DATE: result.Type = ftDate; break;
    case SQL_TYPE_TIME:
    case SQL_TIMESTAMP: result.Type = ftDateTime; break;
    case SQL_BOOLEAN: result.Type = ftBoolean; break;
    case SQL_TEXT:
    // A VARCHAR(30) in UTF-8 has a sqllen of 120 and gets size 30.
    case SQL_VARYING: result.Size = value.sqllen / (HasNoCharacterSet(value) ? 1 : 4); break;  // UTF-8 takes up to four bytes a character
    default: break;
  }
  // Amounts keep four decimals exactly; numbers with more are floats.
  if (result.Type == ftCurrency && value.sqlscale < -4) result.Type = ftFloat;
  return result;
}

// Gives a fraction of a day: noon comes as 432000000 ten-thousandths of a second and becomes 0.5.
double TimeOf(ISC_TIME time) { return time / (86400.0 * ISC_TIME_SECONDS_PRECISION); }

}  // namespace

struct TnDMConexao::TImpl {
  std::string database, user, password;
  TStatus status{};
  std::shared_ptr<isc_db_handle> connection = std::make_shared<isc_db_handle>(0);  // 0 once it is closed
  isc_tr_handle reading = 0, writing = 0;

  void Connect() {
    // An open connection is used as it is, before the name is looked at: CriarBanco relies on
    // this, since it sets no name.
    if (*connection) return;
    if (database.empty()) throw Exception("Nenhum banco de dados configurado");
    std::string options = Buffer({isc_dpb_version1});
    AddOption(options, isc_dpb_lc_ctype, "UTF8");
    AddOption(options, isc_dpb_user_name, user.empty() ? "SYSDBA" : user);
    if (!password.empty()) AddOption(options, isc_dpb_password, password);
    isc_attach_database(status.data(), 0, Bytes(database), connection.get(), static_cast<short>(options.size()), Bytes(options));
    Check(status, database);
  }

  void Start(isc_tr_handle& transaction, bool writes) {
    if (transaction) return;
    Connect();
    // Reports read in a snapshot, so that lines and totals agree while others store.
    const std::string options = writes ? Buffer({isc_tpb_version3, isc_tpb_write, isc_tpb_read_committed, isc_tpb_rec_version, isc_tpb_nowait})
                                       : Buffer({isc_tpb_version3, isc_tpb_read, isc_tpb_concurrency, isc_tpb_nowait});
    isc_start_transaction(status.data(), &transaction, 1, connection.get(), static_cast<short>(options.size()), Bytes(options));
    Run([&] { Check(status); });
  }

  void Commit(isc_tr_handle& transaction) {
    if (!transaction) return;
    // Success sets the handle to 0, so that the next Start begins a new transaction.
    isc_commit_transaction(status.data(), &transaction);
    Run([&] { Check(status); });
  }

  // Runs a step that needs the connection. One that is gone is closed here, so that the next step opens another.
  template <class TStep>
  void Run(TStep step) {
    try {
      step();
    } catch (const EConnectionLost&) {
      // The exception holds its message already, so Close may write over the status. The step
      // isn't repeated: its transaction is gone, and the caller has to begin again.
      Close();
      throw;
    }
  }

  void Close() {
    // The transactions end first, since the library refuses to detach while one is active.
    Undo(reading);
    Undo(writing);
    if (*connection) isc_detach_database(status.data(), connection.get());
    *connection = 0;
    // The old handle, now 0, stays with the statements that were prepared on it, and IsOpen tells
    // them that they have ended. If the next connection used the same handle, they would seem open
    // again.
    connection = std::make_shared<isc_db_handle>(0);
  }

  // What can't be undone any more is gone with the connection.
  void Undo(isc_tr_handle& transaction) {
    if (transaction) isc_rollback_transaction(status.data(), &transaction);
    transaction = 0;
  }

  void Load(TTable& table, std::string_view sql, const std::vector<Variant>& values, std::shared_ptr<TComando>& comando);

  std::string ReadBlob(ISC_QUAD id, isc_tr_handle& transaction) {
    isc_blob_handle blob = 0;
    isc_open_blob2(status.data(), connection.get(), &transaction, &blob, &id, 0, nullptr);
    Check(status);
    std::string text;
    std::array<char, 16384> part;
    unsigned short size = 0;
    for (;;) {
      const ISC_STATUS result = isc_get_segment(status.data(), &blob, &size, static_cast<unsigned short>(part.size()), part.data());
      if (result == isc_segstr_eof) break;
      // isc_segment is no error: the segment is longer than the buffer and goes on in the next
      // call. A segment of 40000 bytes comes as 16384, 16384 and 7232.
      if (result != isc_segment) Check(status);
      text.append(part.data(), size);
    }
    isc_close_blob(status.data(), &blob);
    return text;
  }

  // A value that is not null, as the table's column keeps it.
  TCell ReadCell(const XSQLVAR& value, TTable& table, int column, isc_tr_handle& transaction) {
    const auto number = [&](std::int64_t units) {
      if (table.Column(column).storage == TStorage::Real) return RealCell(static_cast<double>(units) / std::pow(10, -value.sqlscale));
      // An amount counts ten-thousandths, so a missing decimal is a factor of ten: 123.45 comes as
      // 12345 with scale -2 and becomes 1234500 after two rounds. An overflow in one round stays
      // noted through the others.
      bool too_large = false;
      if (table.Column(column).storage == TStorage::Amount)
        for (int scale = value.sqlscale; scale > -4; --scale) too_large |= __builtin_mul_overflow(units, 10, &units);
      const auto cell = static_cast<TCell>(units);
      // kNull marks a missing value, so a number that happens to equal it can't be kept and raises
      // like one that is too large.
      if (too_large || cell == kNull) throw Exception("Valor fora do intervalo na coluna " + table.Column(column).def.Name);
      return cell;
    };
    switch (value.sqltype & ~1) {
      case SQL_SHORT: return number(Read<ISC_SHORT>(value));
      case SQL_LONG: return number(Read<ISC_LONG>(value));
      case SQL_INT64: return number(Read<ISC_INT64>(value));
      case SQL_FLOAT: return RealCell(static_cast<double>(Read<float>(value)));
      case SQL_DOUBLE: return RealCell(Read<double>(value));
      case SQL_BOOLEAN: return Read<FB_BOOLEAN>(value) != 0;
      case SQL_TYPE_DATE: return RealCell(Read<ISC_DATE>(value) - kModifiedJulian);
      case SQL_TYPE_TIME: return RealCell(TimeOf(Read<ISC_TIME>(value)));
      case SQL_TIMESTAMP: {
        const auto moment = Read<ISC_TIMESTAMP>(value);
        return RealCell(moment.timestamp_date - kModifiedJulian + TimeOf(moment.timestamp_time));
      }
      case SQL_TEXT: {
        // Texts of fixed length come filled up with blanks.
        const std::string_view text(value.sqldata, static_cast<std::size_t>(value.sqllen));
        // In a text of blanks alone the search gives npos, and npos + 1 is 0, so the cell gets an
        // empty text.
        return TextCellOf(value, text.substr(0, text.find_last_not_of(' ') + 1), table);
      }
      case SQL_VARYING: return TextCellOf(value, {value.sqldata + sizeof(ISC_SHORT), static_cast<std::size_t>(Read<ISC_SHORT>(value))}, table);
      case SQL_BLOB: return TextCellOf(value, ReadBlob(Read<ISC_QUAD>(value), transaction), table);
      default: throw Exception("Coluna de tipo desconhecido: " + table.Column(column).def.Name);
    }
  }
};

namespace {

// The order of the query's own text, as far as it names columns of the result.
struct TDefaultOrder {
  std::string names, descending;
};

TDefaultOrder DefaultOrderOf(std::string_view sql, const std::vector<TFieldDef>& columns) {
  TDefaultOrder result;
  for (const auto& [column, descending] : ReadSqlOrder(sql)) {
    std::string name;
    const int position = StrToIntDef(column, 0);
    for (std::size_t i = 0; i < columns.size(); ++i)
      if (static_cast<int>(i) + 1 == position || SameText(columns[i].Name, column)) name = columns[i].Name;
    // Stops at the first item that is no column of the result, since later ones order just the
    // rows that are equal in it: "order by A, A + B, C" keeps "A;".
    if (name.empty()) break;
    result.names += name + ";";
    if (descending) result.descending += name + ";";
  }
  return result;
}

}  // namespace

// A prepared statement, which can run many times, each time in another transaction.
class TnDMConexao::TComando {
 public:
  TComando(const std::shared_ptr<isc_db_handle>& connection, isc_tr_handle& transaction, std::string_view sql)
      : connection_(connection), sql_(sql), text_(ReadSqlText(sql)) {
    isc_dsql_allocate_statement(status_.data(), connection_.get(), &handle_);
    Check(status_);
    try {
      isc_dsql_prepare(status_.data(), &transaction, &handle_, 0, text_.text.c_str(), SQL_DIALECT_V6, result_.Get());
      Check(status_, sql_);
      // With more than 40 columns, prepare tells their number in sqld but has no room to describe
      // them, so they are described again with enough.
      if (result_.TooSmall()) {
        result_.Resize(result_.Count());
        isc_dsql_describe(status_.data(), &handle_, SQLDA_VERSION1, result_.Get());
        Check(status_, sql_);
      }
      result_.Bind();
      if (const int count = static_cast<int>(text_.values.size()); count > 40) expected_.Resize(count);
      isc_dsql_describe_bind(status_.data(), &handle_, SQLDA_VERSION1, expected_.Get());
      Check(status_, sql_);
      if (expected_.Count() != static_cast<int>(text_.values.size())) throw Exception("O SQL tem parâmetros sem nome\n" + sql_);
    } catch (...) {
      // The destructor doesn't run when the constructor throws, so the statement is freed here.
      Free(DSQL_drop);
      throw;
    }
    for (int i = 0; i < result_.Count(); ++i) columns_.push_back(DefinitionOf(result_[i]));
    order_ = DefaultOrderOf(sql, columns_);
  }
  TComando(const TComando&) = delete;
  TComando& operator=(const TComando&) = delete;
  ~TComando() { Free(DSQL_drop); }

  // It ends with its connection.
  bool IsOpen() const { return *connection_ != 0; }
  TSqlda& Result() { return result_; }
  const std::vector<TFieldDef>& Columns() const { return columns_; }
  const TDefaultOrder& Order() const { return order_; }

  void Execute(isc_tr_handle& transaction, const std::vector<Variant>& values) {
    // One value may serve several places of the SQL, so the values are counted apart from the
    // places.
    if (text_.value_count != static_cast<int>(values.size()))
      throw Exception("O SQL tem " + std::to_string(text_.value_count) + " parâmetros e recebeu " + std::to_string(values.size()) + " valores\n" +
                      sql_);
    BindValues(values);
    isc_dsql_execute(status_.data(), &transaction, &handle_, SQLDA_VERSION1, parameters_.Get());
    Check(status_, sql_);
  }

  // The next row of the result. Behind the last one the statement can run again.
  bool Fetch() {
    const ISC_STATUS result = isc_dsql_fetch(status_.data(), &handle_, SQLDA_VERSION1, result_.Get());
    // 100 tells the end of the rows. DSQL_close ends the cursor and keeps the prepared statement,
    // which can't execute again while its cursor is open.
    if (result == 100) return Free(DSQL_close), false;
    Check(status_, sql_);
    return true;
  }

 private:
  void Free(unsigned short what) {
    // Once the connection has closed, the handle means nothing to the library any more.
    if (IsOpen() && handle_) isc_dsql_free_statement(status_.data(), &handle_, what);
  }

  void BindValues(const std::vector<Variant>& values) {
    // Begins from the database's description each time, since the loop writes types and lengths
    // for the present values over it.
    parameters_ = expected_;
    const auto value_of = [&](int parameter) -> const Variant& {
      // With text_.values {0, 1, 0}, the first and the third place both take the first value.
      return values[static_cast<std::size_t>(text_.values[static_cast<std::size_t>(parameter)])];
    };
    for (int i = 0; i < parameters_.Count(); ++i) {
      // Texts and whole numbers go as long as they are; the database refuses one that its column can't hold.
      const Variant& value = value_of(i);
      XSQLVAR& parameter = parameters_[i];
      const int type = parameter.sqltype & ~1;
      if (type == SQL_TEXT || type == SQL_VARYING || type == SQL_BLOB) {
        constexpr std::size_t kLongest = 32765;
        // Has to come before the type changes: HasNoCharacterSet looks for the set in sqlscale
        // just as long as the type says blob. From here on sqlsubtype holds it, so TextFor
        // converts alike for the size below and for the text in SetValue, and the text fits its
        // place.
        parameter.sqlsubtype = HasNoCharacterSet(parameter) ? kNoCharacterSet : kUtf8;
        parameter.sqltype = SQL_VARYING;
        const std::size_t size = TextFor(parameter, value).size();
        if (size > kLongest) throw Exception("Texto longo demais para um parâmetro\n" + sql_);
        parameter.sqllen = static_cast<ISC_SHORT>(std::max<std::size_t>(1, size));
      } else if (type == SQL_SHORT || type == SQL_LONG) {
        parameter.sqltype = SQL_INT64;
        parameter.sqllen = sizeof(ISC_INT64);
      }
      parameter.sqltype |= 1;
    }
    // Needs the final lengths, and SetValue needs the places that it gives.
    parameters_.Bind();
    for (int i = 0; i < parameters_.Count(); ++i) SetValue(parameters_[i], value_of(i));
  }

  static std::string TextFor(const XSQLVAR& parameter, const Variant& value) {
    return HasNoCharacterSet(parameter) ? ParaWin1252(value.AsString()) : value.AsString();
  }

  // Converts to the type that the database expects at this place. Dates lose their time there.
  void SetValue(XSQLVAR& parameter, const Variant& value) {
    *parameter.sqlind = value.IsNull() ? -1 : 0;
    if (value.IsNull()) return;
    // Rounded, not cut: 0.29 * 100 comes out slightly below 29 in binary, and a cut would store
    // 28.
    const auto scaled = [&] { return std::llround(RoundValor(value.AsFloat(), -parameter.sqlscale) * std::pow(10, -parameter.sqlscale)); };
    switch (parameter.sqltype & ~1) {
      case SQL_INT64: Write(parameter, static_cast<ISC_INT64>(parameter.sqlscale ? scaled() : value.AsWhole())); break;
      case SQL_FLOAT: Write(parameter, static_cast<float>(value.AsFloat())); break;
      case SQL_DOUBLE: Write(parameter, value.AsFloat()); break;
      case SQL_BOOLEAN: Write(parameter, static_cast<FB_BOOLEAN>(value.AsBoolean())); break;
      case SQL_TYPE_DATE: Write(parameter, DayOfDatabase(value.AsDateTime())); break;
      case SQL_TIMESTAMP: {
        const TDateTime moment = value.AsDateTime();
        const double time = moment - moment.Date();
        // The time is rounded to whole seconds and held below midnight: 23:59:59.7 rounds to 86400
        // and is stored as 86399, since 86400 is no time of that day.
        Write(parameter, ISC_TIMESTAMP{DayOfDatabase(moment),
                                       static_cast<ISC_TIME>(std::min(std::llround(time * 86400), 86399ll) * ISC_TIME_SECONDS_PRECISION)});
        break;
      }
      case SQL_VARYING: {
        const std::string text = TextFor(parameter, value);
        Write(parameter, static_cast<ISC_SHORT>(text.size()));
        std::memcpy(parameter.sqldata + sizeof(ISC_SHORT), text.data(), text.size());
        break;
      }
      default: throw Exception("Parâmetro de tipo desconhecido\n" + sql_);
    }
  }

  std::shared_ptr<isc_db_handle> connection_;
  TStatus status_{};
  isc_stmt_handle handle_ = 0;
  std::string sql_;
  TSqlText text_;
  TSqlda result_, parameters_;
  TSqlda expected_;  // the parameters as the database describes them
  std::vector<TFieldDef> columns_;
  TDefaultOrder order_;
};

// The client library reads paths by the program's locale. Ours are UTF-8, whatever the user's is.
TnDMConexao::TnDMConexao() : impl_(std::make_unique<TImpl>()) { std::setlocale(LC_CTYPE, "C.UTF-8"); }
TnDMConexao::~TnDMConexao() { Fechar(); }

void TnDMConexao::Configurar(std::string database, std::string user, std::string password) {
  Fechar();
  impl_->database = std::move(database);
  impl_->user = std::move(user);
  impl_->password = std::move(password);
}

void TnDMConexao::Fechar() { impl_->Close(); }

void TnDMConexao::StartTransactionRO() { impl_->Start(impl_->reading, false); }
void TnDMConexao::CommitRO() { impl_->Commit(impl_->reading); }
void TnDMConexao::StartTransaction() { impl_->Start(impl_->writing, true); }

void TnDMConexao::CommitAll() {
  // Writing goes first: if it fails, the exception leaves the reading transaction open.
  impl_->Commit(impl_->writing);
  impl_->Commit(impl_->reading);
}

void TnDMConexao::RollBack() { impl_->Undo(impl_->writing); }

void TnDMConexao::Abrir(TnClientDataSet& dataset, std::string_view sql, const std::vector<Variant>& values) {
  std::shared_ptr<TComando> comando;
  Abrir(dataset, sql, values, comando);
}

void TnDMConexao::Abrir(TnClientDataSet& dataset, std::string_view sql, const std::vector<Variant>& values, std::shared_ptr<TComando>& comando) {
  impl_->Run([&] { impl_->Load(dataset.Table(), sql, values, comando); });
}

void TnDMConexao::TImpl::Load(TTable& table, std::string_view sql, const std::vector<Variant>& values, std::shared_ptr<TComando>& comando) {
  // An open writing transaction serves for reading too, so that a query sees what has been stored
  // in it and not yet committed.
  if (!writing) Start(reading, false);
  isc_tr_handle& transaction = writing ? writing : reading;
  // One that fails is not kept.
  const auto kept = std::exchange(comando, nullptr);
  // The SQL of a kept statement isn't compared with sql, so a caller has to pass it with the text
  // that it was prepared for. One whose connection has closed is prepared anew.
  const auto statement = kept && kept->IsOpen() ? kept : std::make_shared<TComando>(connection, transaction, sql);
  statement->Execute(transaction, values);
  TSqlda& result = statement->Result();
  table.StartLoad(statement->Columns(), statement->Order().names, statement->Order().descending);
  TRows rows;
  try {
    while (statement->Fetch()) {
      const TRow row = table.NewRow();
      rows.push_back(row);
      for (int i = 0; i < result.Count(); ++i) {
        // The indicator counts just where the type allows null. A null cell stays as NewRow made
        // it.
        const bool null = (result[i].sqltype & 1) && *result[i].sqlind < 0;
        if (!null) row[i] = ReadCell(result[i], table, i, transaction);
      }
    }
  } catch (...) {
    // A part of the rows would be taken for all of them.
    table.Clear();
    table.FinishLoad();
    throw;
  }
  // Without an order the database may hand over the rows in any. The tests have them shuffled.
  if (std::getenv("FISCAL_SHUFFLE_ROWS") && !ContainsText(sql, "order by")) {
    std::minstd_rand random;
    // The generator starts from its default seed, so the same rows are shuffled alike in each run.
    // The partner is drawn from the rows before i - 1, so no row is swapped with itself: of three
    // rows, the third swaps with the first or second, then the second with the first.
    for (std::size_t i = rows.size(); i > 1; --i) std::swap_ranges(rows[i - 1], rows[i - 1] + result.Count(), rows[random() % (i - 1)]);
  }
  table.FinishLoad();
  comando = statement;
}

void TnDMConexao::Executar(std::string_view sql, const std::vector<Variant>& values) {
  if (!impl_->writing) throw Exception("Sem transação de gravação\n" + std::string(sql));
  impl_->Run([&] { TComando(impl_->connection, impl_->writing, sql).Execute(impl_->writing, values); });
}

void TnDMConexao::CriarBanco(const std::string& file, std::string_view script) {
  // A connection of its own, so that nDMConexao keeps its database. It closes when this function
  // ends, by an exception too.
  TnDMConexao database;
  TImpl& impl = *database.impl_;
  isc_tr_handle none = 0;
  const std::string create = "create database '" + StringReplace(file, "'", "''") + "' user 'SYSDBA' default character set UTF8";
  // The statement creates the database and attaches to it, which fills the connection's handle;
  // there is no transaction that it could run in.
  isc_dsql_execute_immediate(impl.status.data(), impl.connection.get(), &none, 0, create.c_str(), SQL_DIALECT_V6, nullptr);
  Check(impl.status, file);
  std::string mark = ";", statement;
  for (const std::string& line : TextLines(script)) {
    const std::string trimmed = Trim(line);
    if (StartsText("--", trimmed)) continue;
    if (StartsText("set term ", trimmed)) {
      // "set term ^ ;" leaves "^ ;" behind its first nine characters; without the old mark and the
      // blanks, the new mark is "^". "set term ; ^" goes back in the same way.
      mark = Trim(StringReplace(trimmed.substr(9), mark, ""));
      continue;
    }
    statement += line + "\n";
    // A mark ends a statement at the end of a line; elsewhere in the line it is part of the
    // statement.
    if (trimmed.size() < mark.size() || trimmed.substr(trimmed.size() - mark.size()) != mark) continue;
    statement.erase(statement.rfind(mark));
    database.StartTransaction();
    isc_dsql_execute_immediate(impl.status.data(), impl.connection.get(), &impl.writing, 0, statement.c_str(), SQL_DIALECT_V6, nullptr);
    Check(impl.status, statement);
    // Committed one by one, since a statement may need a table that an earlier one created.
    database.CommitAll();
    statement.clear();
  }
}

TnDMConexao& nDMConexao() {
  static TnDMConexao connection;
  return connection;
}
