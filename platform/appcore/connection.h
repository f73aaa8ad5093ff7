// The application's default database connection. It opens at its first use and is one for the process. When the
// server has ended it, what runs fails and open transactions are lost; the next query connects anew.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/datalayer/dataset.h"

class TnDMConexao {
 public:
  TnDMConexao();
  ~TnDMConexao();

  // The database: a file, opened by the engine inside this process, or host:path for a server. User and
  // password are needed for a server only.
  void Configurar(std::string database, std::string user = {}, std::string password = {});
  // Closes the connection, and rolls back what is open.
  void Fechar();

  // 1 and 3 are the kinds that take LENGTH; this one takes STRLEN.
  int PegarTipoCon() const { return 2; }

  // Queries read in a read-only transaction, which starts by itself: a snapshot. Only committing it lets the next ones
  // see what others have stored since. Texts without a character set are read as WIN1252, and compared so with parameters;
  // accents that stand in the SQL text itself don't meet them.
  void StartTransactionRO();
  void CommitRO();
  // From here all SQL runs in a read-write transaction, until it is committed or rolled back.
  void StartTransaction();
  void CommitAll();
  void RollBack();

  // Runs a query into the dataset, with one value per distinct parameter name.
  void Abrir(TnClientDataSet& dataset, std::string_view sql, const std::vector<Variant>& values);
  // The same for a query that runs again and again. `comando` is empty at first, and then keeps what the database has
  // prepared of the text.
  class TComando;
  void Abrir(TnClientDataSet& dataset, std::string_view sql, const std::vector<Variant>& values, std::shared_ptr<TComando>& comando);
  // Runs a statement that gives no rows, in the read-write transaction.
  void Executar(std::string_view sql, const std::vector<Variant>& values = {});

  // Makes a new database file with the tables of a script, whose statements end with ";" or with the mark
  // that a line "set term" names.
  static void CriarBanco(const std::string& file, std::string_view script);

 private:
  struct TImpl;
  std::unique_ptr<TImpl> impl_;
};

TnDMConexao& nDMConexao();
