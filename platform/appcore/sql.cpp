/*
 * Runs SQL on the connection that nDMConexao() gives and returns the rows in datasets. The one-row
 * helpers rest on each other: PegarValoresCampos writes the select, PegarValorCampo takes its
 * first value, and the existence and count checks pass a constant or a count() as the field.
 * Table, field and condition go into the text as they stand, so values in them must already be SQL
 * literals.
 */
#include "platform/appcore/sql.h"

TnClientDataSet ExecutarSQL(std::string_view sql, const std::vector<Variant>& values) {
  TnClientDataSet result;
  nDMConexao().Abrir(result, sql, values);
  return result;
}

TConsulta::TConsulta(std::string sql, std::string_view order, std::string_view descending) : sql_(std::move(sql)) {
  SetIndexFieldNames(order, descending);
}

void TConsulta::SetSQL(std::string sql) {
  if (sql == sql_) return;
  sql_ = std::move(sql);
  // The prepared statement belongs to the old text, so the next Executar must start without it. An
  // equal text has returned above and keeps it.
  comando_.reset();
}

void TConsulta::Executar(const std::vector<Variant>& values) { nDMConexao().Abrir(*this, sql_, values, comando_); }

std::vector<Variant> PegarValoresCampos(std::string_view table, std::string_view fields, std::string_view condition) {
  const std::string where = Trim(condition).empty() ? "" : " where " + std::string(condition);
  const auto rows = ExecutarSQL("select first 1 " + std::string(fields) + " from " + std::string(table) + where);
  std::vector<Variant> result;
  if (rows.IsEmpty()) return result;
  for (int i = 0; i < rows.FieldCount(); ++i) result.push_back(rows.Fields(i).Value());
  return result;
}

Variant PegarValorCampo(std::string_view table, std::string_view field, std::string_view condition) {
  const auto values = PegarValoresCampos(table, field, condition);
  return values.empty() ? Variant() : values.front();
}

// Selecting the constant 1 yields one value per row found, so an empty list means no row.
bool PegarTemRegistro(std::string_view table, std::string_view condition) { return !PegarValoresCampos(table, "1", condition).empty(); }

int PegarQtdRegistro(std::string_view table, std::string_view field, std::string_view condition) {
  return PegarValorCampo(table, "count(" + std::string(field) + ")", condition).AsInteger();
}
