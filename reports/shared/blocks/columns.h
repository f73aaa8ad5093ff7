// Rows of a dataset as report values, described by a table of columns.
#pragma once

#include <span>

#include "platform/platform.h"

enum class TForma {
  Texto,         // as the provider gives it; dates as dd/mm/yyyy
  Valor,         // "#,##0.00"
  ValorOuVazio,  // the same, and empty where the column is null
  Quantidade,    // "#,##0.000"
  Contagem,      // "#,##0"
};

struct TColuna {
  const char* Coluna;
  const char* Valor;  // the report value that shows it
  TForma Forma = TForma::Valor;
};

std::string TextoDaColuna(const TField& field, TForma forma);

// Sets a report value from each column of the current row. A column that the dataset lacks raises.
void PreencherValores(const TnrwBaseDll& report, const TnClientDataSet& row, std::span<const TColuna> colunas);
// Sets all of them empty.
void LimparValores(const TnrwBaseDll& report, std::span<const TColuna> colunas);

// Whether all amounts of the row are exactly 0; texts don't count.
bool TudoZerado(const TnClientDataSet& row, std::span<const TColuna> colunas);
// Whether no amount of the row is above 0.
bool SemValorPositivo(const TnClientDataSet& row, std::span<const TColuna> colunas);
