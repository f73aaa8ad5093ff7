// A printed line of values by month, four to a line.
#pragma once

#include "platform/platform.h"

// A line's section, and the report values that show its text and its four months.
struct TLinhaMensal {
  int Secao;
  std::array<const char*, 5> Valores;
};

// Prints the text and one value for each month. Further months follow on lines without the text, on the same page; fewer
// than four stand on the given side. Without a month the text stands alone.
void ImprimirMeses(const TnrwBaseDll& report, const TLinhaMensal& linha, std::string_view texto, const TStrings& meses,
                   TAlignment lado = TAlignment::Left);
// The same for titles, which belong to what prints next. The result tells AindaEspera which section is meant.
int ImprimirTitulosMeses(const TnrwBaseDll& report, const TLinhaMensal& linha, std::string_view texto, const TStrings& meses);

// The months of a result: its visible columns whose names hold the year of the date.
std::vector<TField> MesesDoAno(const TnClientDataSet& dados, TDateTime data);
// What a line shows of months that are columns of a result: their titles, and their amounts in the current row.
TStrings TitulosDosMeses(const std::vector<TField>& meses);
TStrings ValoresDosMeses(const std::vector<TField>& meses);
