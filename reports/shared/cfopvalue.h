// What a CFOP of a fiscal posting is worth (VALORCONTABILIMPOSTO in LCTOFISENTCFOP and LCTOFISSAICFOP), for reports that read
// these tables.
//
// The CFOP has rows of its own for each tax, parted by rate. So the rates of one tax add up to the CFOP's whole value, and each
// further tax repeats it. A question about one tax takes that tax's rows alone; any other one takes the largest of the taxes.
#pragma once

#include "platform/platform.h"

// A select with a row for each CFOP of a posting: the columns, such as "L.NUMERONF" or "L.CHAVELCTOFISENT CHAVELCTOFIS",
// which name posting and CFOP, then the CFOP's value as VALORCONTABILIMPOSTO, and the sum of what its rows hold in
// VALOREXVALORADICIONAL. `origem` goes on from "from", and calls the rows of CFOPs LC.
std::string SelecionarCFOPs(const TStrings& colunas, const std::string& origem);
