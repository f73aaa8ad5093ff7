// The CFOPs of some kinds of operation, for conditions (MontarFiltroCFOP) and for a look at one code (EhCFOPDaLista),
// both in taxrules/cfop.h.
#pragma once

#include <array>

// Returns, and cancelled services. Among the entries only those that take back revenue: no returns of transfers,
// consignments or lots for export.
inline constexpr std::array LstCFOPDevolucao{1201, 1202, 1203, 1204, 1205, 1206, 1207, 1212, 1214, 1215, 1216, 1503, 1504, 1553, 1660, 1661, 1662,  //
                                             2201, 2202, 2203, 2204, 2205, 2206, 2207, 2212, 2214, 2215, 2216, 2503, 2504, 2553, 2660, 2661, 2662,  //
                                             3201, 3202, 3205, 3206, 3207, 3211, 3212, 3503, 3553,                                                  //
                                             5201, 5202, 5205, 5206, 5207, 5208, 5209, 5210, 5503, 5553, 5555, 5556, 5660, 5661, 5662, 5918, 5919,  //
                                             6201, 6202, 6205, 6206, 6207, 6208, 6209, 6210, 6503, 6553, 6555, 6556, 6660, 6661, 6662, 6918, 6919,  //
                                             7201, 7202, 7205, 7206, 7207, 7210, 7211, 7212, 7553, 7556, 7930};
// Returns of goods under tax substitution, which the list above doesn't hold.
inline constexpr std::array LstCFOPDevolucaoSubTribut{1410, 1411, 2410, 2411, 5410, 5411, 5412, 5413, 6410, 6411, 6412, 6413};

// Services of transport and of communication.
inline constexpr std::array LstCFOPTransporteSai{5351, 5352, 5353, 5354, 5355, 5356, 5357, 5359, 5360, 5932, 6351,
                                                 6352, 6353, 6354, 6355, 6356, 6357, 6359, 6360, 6932, 7358};
inline constexpr std::array LstCFOPComunicacao{5301, 5302, 5303, 5304, 5305, 5306, 5307, 6301, 6302, 6303, 6304, 6305, 6306, 6307, 7301};
// Electricity sold to those who use it, and to those who distribute it.
inline constexpr std::array LstCFOPEnergiaDistr{5252, 5253, 5254, 5255, 5256, 5257, 5258, 6252, 6253, 6254, 6255, 6256, 6257, 6258};
inline constexpr std::array LstCFOPEnergiaGeracao{5251, 6251, 7251};
// Sales outside the establishment, and the goods that come back unsold.
inline constexpr std::array LstCFOPMunicSai{5103, 5104, 6103, 6104};
inline constexpr std::array LstCFOPMunicEnt{1414, 1415, 1904, 2414, 2415, 2904};
