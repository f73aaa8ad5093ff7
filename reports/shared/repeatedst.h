// Substitution tax that a data provider lists twice.
#pragma once

#include "platform/platform.h"

// The fiscal operation that repeats lines of operation 11403.
inline constexpr int kOperacaoSTRepetida = 11407;

// Takes out of the provider's tax lines, as far as their filter shows them, what repeats a line of the same document, CFOP
// and value. The suffix names the copy that is made of a result in an SQLite file.
void RemoverSTDuplicada(TnDMPowerParam& provedor, const std::string& sufixo);

// Takes it off the totals rows too: each line off that of its direction and establishment which has in `coluna` what the
// line has in `coluna_da_linha`. A totals row that held nothing else goes with it.
void RemoverSTDuplicada(TnDMPowerParam& provedor, const std::string& sufixo, TnClientDataSet& totais, const std::string& coluna,
                        const std::string& coluna_da_linha);
