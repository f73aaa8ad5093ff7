// Checks that print a line for each posting to a cost centre, under the accounting posting that it belongs to.
#pragma once

#include <functional>

#include "reports/conference/postingcheck.h"

// A generated posting to a cost centre: of the debit account when NATURLCTOCTB is 1, else of the credit account.
struct TMapLctoFisGer {
  MAP_FIELDS(NATURLCTOCTB, CODIGOCENTROCUSTO, VALORLCTOGER)
};

class TConferenciaLctoGer : public TConferenciaLctos {
 public:
  using TConferenciaLctos::TConferenciaLctos;

 protected:
  // Prints the postings of the last run and counts them for their company. `descrever` is asked for each line.
  using TDescreverLcto = std::function<TTextosLcto(const TMapLctoFisCtb& lcto, const TMapLctoFisGer& gerencial)>;
  void ImprimirLctosGerados(const TDescreverLcto& descrever);

 private:
  void ImprimirLcto(const TMapLctoFisCtb& lcto, const TMapLctoFisGer& gerencial, const TTextosLcto& textos);
};
