/*
 * Builds column names from a date's month or quarter and its year.
 */
#include "platform/taxrules/periodcolumns.h"

#include "platform/rtl/numbers.h"
#include "platform/rtl/text.h"

std::string NomeColunaMes(TDateTime date) { return Copy(NomeMes(MonthOf(date)), 1, 3) + IntToStr(YearOf(date)); }

std::string NomeFieldMes(std::string_view prefix, TDateTime date) { return std::string(prefix) + NomeColunaMes(date); }

// Integer division rounds down: March gives 5 / 3 = 1, April 6 / 3 = 2.
std::string NomeFieldTrimestreAno(TDateTime date) { return "Trim" + IntToStr((MonthOf(date) + 2) / 3) + "_" + IntToStr(YearOf(date)); }
