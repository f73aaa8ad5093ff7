// Amounts of the document registers: their texts, and the totals of a page, a period or a group.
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

// The totals of the three taxes.
struct TTotais {
  TTotalImposto ICMS, IPI, SubTribut;

  bool TemValor() const { return ICMS.TemValor() || IPI.TemValor() || SubTribut.TemValor(); }
  TTotalImposto& Do(int tipo_imposto) { return tipo_imposto == kIPI ? IPI : tipo_imposto == kSubTribut ? SubTribut : ICMS; }
};

// Sets the values of a total line; those of a tax without total are empty.
void PreencherTotais(const TnrwBaseDll& livro, const TTotais& totais, const TColunasTotal& colunas = {});
