// Queries on the default connection.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/appcore/connection.h"
#include "platform/datalayer/dataset.h"
#include "platform/datalayer/literals.h"

// Runs a query. The values stand in the order in which their names first appear in the text.
TnClientDataSet ExecutarSQL(std::string_view sql, const std::vector<Variant>& values = {});

// A query that is run again and again: for the first establishment, the next, and so on. Fields, maps,
// order and filter of its dataset stay valid, and it may be ordered before its first run. Reports declare
// it with its text:
//   TConsulta curEstab{"select ... where CODIGOEMPRESA = :pCodigoEmpresa", "CODIGOESTAB"};
//   curEstab.Executar({FCodigoEmpresa});
class TConsulta : public TnClientDataSet {
 public:
  TConsulta() = default;
  explicit TConsulta(std::string sql, std::string_view order = {}, std::string_view descending = {});

  // Runs the text with these values.
  void Executar(const std::vector<Variant>& values = {});
  // Changes the text; the next run uses it.
  void SetSQL(std::string sql);
  const std::string& SQL() const { return sql_; }

 private:
  std::string sql_;
  std::shared_ptr<TnDMConexao::TComando> comando_;  // the text, prepared
};

// The value of the first row that meets the condition, which is written without "where" and may end in an
// "order by"; null when there is none. `table` may be a join.
Variant PegarValorCampo(std::string_view table, std::string_view field, std::string_view condition);
// The values of several columns, in the order of the list; empty when no row meets the condition.
std::vector<Variant> PegarValoresCampos(std::string_view table, std::string_view fields, std::string_view condition);
bool PegarTemRegistro(std::string_view table, std::string_view condition);
int PegarQtdRegistro(std::string_view table, std::string_view field, std::string_view condition);
