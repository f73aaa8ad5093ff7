// The accounting postings that fiscal postings and trade bills generate, through the provider TkTaxDPContabilizacao.
#pragma once

#include "reports/conference/postingcheck.h"

// Chooses what the provider posts: `contabilizar` holds the codes of the user's choices.
void EscolherOrigens(TnDMPowerParam& provedor, const std::string& contabilizar);

// The parts of such a posting's CHAVEORIGEM.
struct TOrigemLcto {
  std::string Origem;     // two letters
  std::string ChaveLcto;  // key of the fiscal posting or the trade bill; none for a movement
  std::string CodTabCtb;  // accounting table
};
// Only keys generated for checking end with the accounting table behind the fiscal key.
TOrigemLcto LerChaveOrigem(const std::string& chave, bool conferencia);
// What a line tells of the posting.
TTextosLcto TextosDaOrigem(const TOrigemLcto& origem, const TMapLctoFisCtb& lcto, bool conferencia);
