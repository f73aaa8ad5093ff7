// The names of the columns in which data providers give the figures of a month or of a quarter.
#pragma once

#include <string>
#include <string_view>

#include "platform/rtl/datetime.h"

// "Mar2012". Further values of the month stand in columns behind a point: "Mar2012.Base".
std::string NomeColunaMes(TDateTime date);
// Where a month has several figures, each has its prefix: "ReceitaMar2012".
std::string NomeFieldMes(std::string_view prefix, TDateTime date);
// "Trim1_2012".
std::string NomeFieldTrimestreAno(TDateTime date);
