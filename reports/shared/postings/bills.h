// Trade bills (duplicatas) as reports name them and as users ask for them.
#pragma once

#include "platform/platform.h"

// "123/A"; the number alone where there is no series.
std::string NumeroDuplicata(const std::string& numero, const std::string& serie);

// A list of bill numbers (12;34) as their tables store them: each quoted, with blanks before it up to 25 characters.
// A list that is already so stays as it is.
std::string FiltroNumeroDuplicata(const std::string& numeros);
