// Trade bills (duplicatas) as reports name them and as users ask for them.
#pragma once

#include "platform/platform.h"

// "123/A"; the number alone where there is no series.
std::string NumeroDuplicata(const std::string& numero, const std::string& serie);

// "123/A-2": an instalment, from the columns NUMERODUPLICATA, SERIEDUPLICATA and NUMEROPARCELA of the current row.
std::string DocumentoParcela(const TnClientDataSet& parcelas);

// A list of bill numbers (12;34;50..60) as their tables store them: each quoted, with blanks before it up to 25 characters.
// A list that is already so stays as it is.
std::string FiltroNumeroDuplicata(const std::string& numeros);

// CHAVEORIGEM of the accounting posting of a payment. The keys of bills to pay ("E") are their supplier's; those of
// bills to receive ("F") hold no party.
std::string PegarChaveOrigemDup(std::string_view tipo, std::int64_t chave_duplicata, int parcela, int seq, int estab, int pessoa);
