// Fichas of the federal statements: titled tables whose value columns are those of the month.
#pragma once

#include "reports/closing/RptMapClosingMonthly/context.h"

namespace RptMapClosingMonthly {

// A column with the caption above it.
struct TColunaFicha {
  const char* Legenda;  // the report value or label of the caption, and its text
  const char* Titulo;
  const char* Coluna = nullptr;  // ".Base" is "Mar2014.Base", and "." the month's own column; none for a caption alone
  const char* Valor = nullptr;
  TForma Forma = TForma::ValorOuVazio;
};

// The first column is the text of the line.
struct TFicha {
  std::span<const TColunaFicha> Colunas;
  int SecaoTitulos = 16;        // lines print in the section behind it
  const char* Recuo = nullptr;  // a line with a value in this column stands indented, below its heading
  bool LinhasSemTexto = false;  // otherwise they are left out
  int Medida = TTitulos().Medida;
  // For fichas whose lines are no rows; they are lines of text and value.
  void (*ImprimirLinhas)(TMapa& mapa, TnClientDataSet& linhas) = nullptr;
};

// As a further table of the present block.
void ImprimirFicha(TMapa& mapa, TnClientDataSet& linhas, const std::string& titulo, const TFicha& ficha);

inline constexpr const char* kRecuo = "    ";

}  // namespace RptMapClosingMonthly
