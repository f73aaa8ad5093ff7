// Codes of fiscal operations (CFOP).
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "platform/datalayer/dataset.h"

// The printed form of a CFOP: "5.102", "5.102.001". Shorter codes stay as they are.
std::string FormatarCFOP(std::string_view code);
bool EhCFOPExportacao(std::string_view code);
// The CFOP itself, without the sub-code of three digits that can stand behind it.
std::string QuatroDigitos(std::string_view code);
// Where the other party is. The first digit tells it: 1 and 5 within the state, 2 and 6 in another one, 3 and 7 abroad.
enum class TOrigem { Estado, OutroEstado, Exterior, Nenhuma };
TOrigem OrigemDoCFOP(std::string_view code);
// Cuts the codes of a provider's CFOP rows from seven characters to four.
void AjustarCFOPcom7para4(TnClientDataSet& cfops);
// Whether the list (taxrules/cfoplists.h) holds a code, whatever sub-code stands behind it.
bool EhCFOPDaLista(std::string_view code, std::span<const int> list);
// The condition that restricts a column to a list of CFOPs, with and without sub-codes; false for an empty list.
std::string MontarFiltroCFOP(std::span<const int> codes, std::string_view column);
