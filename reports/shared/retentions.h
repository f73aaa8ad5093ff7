// Taxes withheld at source, as the providers of PIS and COFINS list them for EFD Contribuições (cdsRetidosNaFonte).
#pragma once

#include "reports/shared/columns.h"

inline constexpr TColuna kColunasRetencoes[] = {{"DataLctoFis", "R1", TForma::Texto},
                                                {"IndNatRet", "R2", TForma::Escolha},
                                                {"PrRecRet", "R3", TForma::Texto},
                                                {"TipoDebito", "R4", TForma::Texto},
                                                {"VlRetApu", "R5"},
                                                {"VlRetDed", "R6"},
                                                {"VlRetPer", "R7"},
                                                {"VlRetDComp", "R8"},
                                                {"SldRet", "R9"}};
