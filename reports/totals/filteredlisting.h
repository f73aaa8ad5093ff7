// A register printed straight from the selection rows, as far as a text occurs in one of its columns.
#pragma once

#include "platform/platform.h"

// Prints section 8 for each row whose column holds the filter text, in any case; a blank filter shows all.
void ListarComFiltro(const TnrwBaseDll& report, const TField& column, const std::string& filter);
