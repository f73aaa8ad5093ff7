// The other party of a document, as the legal books show it under the document.
#pragma once

#include "platform/platform.h"

// Its registrations and state. Empty for a kind that the graphic layout has no name for.
std::string TextoInscricoes(const TField& tipo, const TField& federal, const TField& estadual, const TField& estado, bool grafico);
