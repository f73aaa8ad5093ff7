/*
 * Adds up the amounts of rows and shows them under the report values of their columns. Amounts and
 * columns are matched by position alone, so reading and showing must use the same table.
 */
#include "reports/shared/blocks/sums.h"

TSomasColunas& TSomasColunas::operator+=(const TSomasColunas& outras) {
  // An empty total first grows to the length of the other: nothing plus 10 and 5 gives 10 and 5.
  if (Valores.size() < outras.Valores.size()) Valores.resize(outras.Valores.size());
  for (std::size_t i = 0; i < outras.Valores.size(); ++i) Valores[i] += outras.Valores[i];
  return *this;
}

TSomasColunas LerSomas(const TnClientDataSet& row, std::span<const TColuna> colunas) {
  TSomasColunas somas;
  for (const TColuna& coluna : colunas) somas.Valores.push_back(row[coluna.Coluna].AsCurrency());
  return somas;
}

void MostrarSomas(const TnrwBaseDll& report, const TSomasColunas& somas, std::span<const TColuna> colunas) {
  // Positions without a sum show zero, so a total that no row reached still prints.
  for (std::size_t i = 0; i < colunas.size(); ++i)
    report.RepParam(colunas[i].Valor, Dinheiro(i < somas.Valores.size() ? somas.Valores[i] : Currency()));
}
