/*
 * Prints section 8 for the selected rows whose column contains the filter; a blank one takes all,
 * and skipped rows advance the progress too.
 */
#include "reports/shared/listings/filteredlisting.h"

void ListarComFiltro(const TnrwBaseDll& report, const TField& column, const std::string& filter) {
  TnClientDataSet& rows = report.DataSetSelecao();
  const bool todos = Trim(filter).empty();
  for (rows.First(); !rows.Eof(); rows.Next()) {
    if (todos || ContainsText(column.AsString(), filter)) report.RepPrintSection(8);
    report.Relatorio().CSLShowProgress(rows);
  }
}
