// The amounts of money of a line or of a running total, each by its name: TAmounts<TValor, TValor::Last>. Starts at 0.
#pragma once

#include <array>
#include <numeric>

#include "platform/rtl/numbers.h"

template <class TNome, TNome kUltimo>
class TAmounts {
 public:
  Currency& operator[](TNome valor) { return valores_[static_cast<std::size_t>(valor)]; }
  Currency operator[](TNome valor) const { return valores_[static_cast<std::size_t>(valor)]; }
  TAmounts& operator+=(const TAmounts& outro) {
    for (std::size_t i = 0; i < valores_.size(); ++i) valores_[i] += outro.valores_[i];
    return *this;
  }
  Currency Soma() const { return std::accumulate(valores_.begin(), valores_.end(), Currency()); }

 private:
  std::array<Currency, static_cast<std::size_t>(kUltimo) + 1> valores_{};
};
