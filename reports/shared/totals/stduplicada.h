// Substitution tax that a data provider lists twice.
#pragma once

#include "platform/platform.h"

// Lines of operation 11403 may come a second time as 11407: each takes out one with the same document, CFOP
// and value from the provider's tax lines, as far as their filter shows them. `ao_excluir` receives the tax lines
// standing on the repeated one, before that goes. The suffix names the copy that is made of a result in an SQLite file.
void RemoverSTDuplicada(TnDMPowerParam& provedor, const std::string& sufixo,
                        const std::function<void(const TnClientDataSet& linha)>& ao_excluir = {});
