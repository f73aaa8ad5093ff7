// Substitution tax that a data provider lists twice.
#pragma once

#include "platform/platform.h"

// The second fiscal operation repeats lines of the first.
inline constexpr int kOperacaoST = 11403, kOperacaoSTRepetida = 11407;

// Takes out of the provider's tax lines, as far as their filter shows them, what repeats a line of the same document, CFOP
// and value. The suffix names the copy that is made of a result in an SQLite file.
void RemoverSTDuplicada(TnDMPowerParam& provedor, const std::string& sufixo);

// Takes it off the totals rows too: each line off that of its direction and establishment which has in `coluna` what the
// line has there, or its document. A totals row that held nothing else goes with it.
void RemoverSTDuplicada(TnDMPowerParam& provedor, const std::string& sufixo, TnClientDataSet& totais, const std::string& coluna);
