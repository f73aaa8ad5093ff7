// Checks that print a line for each accounting posting.
#pragma once

#include "reports/conference/postingcheck.h"

class TConferenciaLctoCtb : public TConferenciaLctos {
 public:
  using TConferenciaLctos::TConferenciaLctos;

 protected:
  // Prints a posting and counts it for its company. One that is to be informed has a star before its origin.
  void ImprimirLcto(const TMapLctoFisCtb& lcto, const TTextosLcto& textos);

 private:
  void CompletarTotal() const override;
};
