#include "platform/taxrules/assessment.h"

#include "platform/appcore/sql.h"

// Looks for a row of PERIODOAPURADOFIS that starts within the range, both ends included, and
// doesn't end before it starts.
bool ExisteApuracaoPeriodo(int company, int establishment, int tax, TDateTime start, TDateTime end) {
  return PegarTemRegistro(
      "PERIODOAPURADOFIS",
      Format("CODIGOEMPRESA = %d and CODIGOESTAB = %d and TIPOIMPOSTO = %d and DATAINICIAL between %s and %s and DATAFINAL >= DATAINICIAL",
             {company, establishment, tax, ValorParaSQL(start), ValorParaSQL(end)}));
}
