/*
 * Walks the selection rows once, testing each against the filter, and reports progress for the
 * rows it leaves out too.
 */
#include "reports/totals/filteredlisting.h"

void ListarComFiltro(const TnrwBaseDll& report, const TField& column, const std::string& filter) {
  TnClientDataSet& rows = report.DataSetSelecao();
  constexpr int kLinha = 8;
  const bool todos = Trim(filter).empty();
  for (rows.First(); !rows.Eof(); rows.Next()) {
    if (todos || ContainsText(column.AsString(), filter)) report.RepPrintSection(kLinha);
    report.Relatorio().CSLShowProgress(rows);
  }
}
