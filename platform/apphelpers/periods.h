// Sub-periods of a report's range.
#pragma once

#include "platform/datalayer/dataset.h"

// As the parameter form numbers them. A month has three Decendios: its last one ends with it.
enum class TPeriodicidade { Dia = 1, Quinzena = 2, Mes = 3, Trimestre = 4, Ano = 5, Decendio = 7 };

// The kind behind a number that the user chose; raises when there is none.
TPeriodicidade LerPeriodicidade(int number);

// The sub-periods of a range, as rows of Seq, DataInicial and DataFinal in their order. The first and the
// last one are cut to the range.
TnClientDataSet GerarDataPeriodo(TDateTime start, TDateTime end, TPeriodicidade kind = TPeriodicidade::Mes);
// Whether the range is made of whole sub-periods.
bool ValidarDataPeriodo(TPeriodicidade kind, TDateTime start, TDateTime end);

// "01/01/2024 a 31/01/2024".
std::string TextoDatas(TDateTime start, TDateTime end);

// Raises unless both dates of a range are given, and in their order.
void VerificarPeriodo(TDateTime start, TDateTime end, const char* wrong_order = "Data inicial deve ser inferior a data final.");

// The whole period that holds the date.
TDatasPeriodo DefinirPeriodo(TDateTime date, TPeriodicidade kind);
