// Searches in the fixed tables of a program.
#pragma once

#include <algorithm>
#include <cstddef>
#include <initializer_list>

// Whether the list holds the value.
template <class TList = std::initializer_list<int>, class TValue>
constexpr bool Contem(const TList& list, const TValue& value) {
  return std::ranges::find(list, value) != std::ranges::end(list);
}

// The text that stands for a number, counted from 1; empty when there is none.
template <std::size_t N>
constexpr const char* TextoPorNumero(const char* const (&texts)[N], int number) {
  return number >= 1 && number <= static_cast<int>(N) ? texts[number - 1] : "";
}
