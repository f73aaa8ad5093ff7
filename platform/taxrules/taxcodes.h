// The tax code that a user picks on the parameter form.
#pragma once

#include "platform/parameters/form.h"

// Keeps the editors of a tax code and of its variation to the taxes of some groups ("2.18").
class TnControleImposto {
 public:
  explicit TnControleImposto(TStrings groups) : groups_(std::move(groups)) {}

  // Takes hold of the editors, as far as the form has them.
  void CriarControleImposto(TnFraControle code, TnFraControle variation) const;

 private:
  TStrings groups_;
};
