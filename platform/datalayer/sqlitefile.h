// Tables kept in SQLite files, where some providers leave results that are too large for memory tables.
#pragma once

#include <string>
#include <string_view>

#include "platform/datalayer/dataset.h"

// A dataset on one table of an SQLite file. It reads the table when it opens, and writes its rows back
// when it is told to.
class TnFDTableSQLite : public TnClientDataSet {
 public:
  TnFDTableSQLite() = default;
  TnFDTableSQLite(const std::string& file, std::string_view table) { Abrir(file, table); }

  void Abrir(const std::string& file, std::string_view table);
  void Gravar() { Gravar(file_, table_name_, *this); }

  // Stores a dataset as a table of the file, in place of an earlier one of that name.
  static void Gravar(const std::string& file, std::string_view table, const TnClientDataSet& dataset);

 private:
  std::string file_, table_name_;
};
