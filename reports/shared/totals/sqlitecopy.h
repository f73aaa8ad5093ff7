// Second datasets on the results of a data provider. Those that it keeps in an SQLite file are read from a
// copy of the file, which stays beside it.
#pragma once

#include "platform/platform.h"

// The path of the copy: every "temp" of the file's own name becomes "temp_" and the suffix. A name without
// one gets "_" and the suffix at its end, so that a copy never has the name of its source.
std::string NomeDaCopiaSQLite(const std::string& arquivo, const std::string& sufixo);

// A dataset with the rows and the order that the provider's result has now. Range, filter, position and
// later changes of one don't reach the other. The suffix names the copy of the file.
TnClientDataSet AbrirSegundoCursor(TnDMPowerParam& provedor, std::string_view resultado, const std::string& sufixo);
