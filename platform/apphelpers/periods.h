// Sub-periods of a report's range.
#pragma once

#include "platform/datalayer/dataset.h"

enum class TPeriodicidade { Dia = 1, Quinzena = 2, Mes = 3, Trimestre = 4, Ano = 5 };

// The sub-periods of a range, as rows of Seq, DataInicial and DataFinal in their order. The first and the
// last one are cut to the range.
TnClientDataSet GerarDataPeriodo(TDateTime start, TDateTime end, TPeriodicidade kind = TPeriodicidade::Mes);
// Whether the range is made of whole sub-periods.
bool ValidarDataPeriodo(TPeriodicidade kind, TDateTime start, TDateTime end);
