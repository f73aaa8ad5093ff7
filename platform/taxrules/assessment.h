// The periods for which a tax has been assessed.
#pragma once

#include "platform/rtl/datetime.h"

// The assessment of a tax (TIPOIMPOSTO) that starts in the range is closed.
bool ExisteApuracaoPeriodo(int company, int establishment, int tax, TDateTime start, TDateTime end);
