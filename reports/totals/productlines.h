// What the reports on product lines of fiscal postings show alike.
#pragma once

#include "platform/platform.h"

// The mask for quantities, with as many decimals as the company works with.
std::string MascaraQuantidade(int empresa);

// The rate of PIS or of COFINS: "7,6000".
std::string TextoAliquota(const TField& aliquota);

// The code of a tax situation with all its digits. Without one it is empty.
std::string CodigoCST(const TField& campo, int digitos);
