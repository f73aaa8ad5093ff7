// The texts of tax-situation codes (CST). Each begins with its code: "01 - Operação Tributável ...".
#pragma once

#include <string>
#include <string_view>

#include "platform/rtl/text.h"

extern const TStrings LstCSTCxPIS;  // PIS and COFINS
extern const TStrings LstCSTCxIPI;
extern const TStrings LstCSTCxISS;
// The origin of the goods is the first of three digits; it has had more values since 2013. The codes of the
// Simples Nacional (CSOSN) stand here too. Where both tables have a code, as with 500, it reads as a CST.
extern const TStrings LstCSTCxICMS;
extern const TStrings LstCSTCxICMS_2013;

// The list's entry of a code, which has all its digits; empty when there is none.
std::string TextoCST(const TStrings& list, std::string_view code);
