// Amounts of the document registers: their texts, and the total of a tax.
#pragma once

#include "platform/platform.h"

inline const char* NomeDoImposto(int tipo) { return tipo == kIPI ? "IPI" : tipo == kSubTribut ? "ST" : "ICMS"; }

// Greater amounts are written without points, for which their column has no room.
inline constexpr int kMaiorComPontos = 99'999'999;
std::string TextoValor(Currency valor, std::string_view zero = "0,00", int maior_com_pontos = kMaiorComPontos);

// The columns that a register has for totals.
struct TColunasTotal {
  int MaiorComPontos = kMaiorComPontos;
  bool Excluidos = true;           // one for what is excluded from the added value
  bool SubTributCompleta = false;  // substitution tax shows 0,00 where it has no amount
};

struct TTotalImposto {
  Currency ValorContabil = {}, BaseCalculo = {}, ValorImposto = {}, Isentas = {}, Outras = {}, ValorExcAdic = {};

  TTotalImposto& operator+=(const TTotalImposto& outro);
  bool TemValor() const;
};
