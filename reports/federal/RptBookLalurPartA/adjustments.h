// The register of the adjustments of a period's net profit: the additions and exclusions among the totals of the
// LALUR, of the general and of the rural activity.
#pragma once

#include "platform/platform.h"

namespace RptBookLalurPartA {

enum TImposto { IRPJ = 1, CSLL = 2 };

// False when the period has no adjustments: nothing has printed then.
bool ImprimirRegistroAjustes(const TnrwBaseDll& livro, int imposto, int empresa, const TDatasPeriodo& periodo);

}  // namespace RptBookLalurPartA
