// Second datasets on the results of a data provider. Those that it keeps in an SQLite file are read from a
// copy of the file, which stays beside it.
#pragma once

#include "platform/platform.h"

// A dataset with the rows and the order that the provider's result has now. Range, filter, position and
// later changes of one don't reach the other. The suffix names the copy of the file.
TnClientDataSet AbrirSegundoCursor(TnDMPowerParam& provedor, std::string_view resultado, const std::string& sufixo);
