// The amounts of a row and running totals of them, for reports whose lines and totals show the same columns.
//
//   TSomasColunas total;                                             // all zeros
//   const TSomasColunas valores = LerSomas(cdsDados, kValores);      // of the current row
//   total += valores;
//   MostrarSomas(*this, total, kValores);
#pragma once

#include "reports/shared/blocks/columns.h"

struct TSomasColunas {
  std::vector<Currency> Valores;  // in the order of the columns; none for zeros

  TSomasColunas& operator+=(const TSomasColunas& outras);
};

TSomasColunas LerSomas(const TnClientDataSet& row, std::span<const TColuna> colunas);
void MostrarSomas(const TnrwBaseDll& report, const TSomasColunas& somas, std::span<const TColuna> colunas);
