// Amounts of the document registers: their texts, and the totals of a page, a period or a group.
#pragma once

#include "platform/platform.h"

enum TTipoImposto { kICMS = 1, kIPI = 10, kSubTribut = 13 };
inline const char* NomeDoImposto(int tipo) { return tipo == kIPI ? "IPI" : tipo == kSubTribut ? "ST" : "ICMS"; }

// An amount with its thousands apart, as long as the column has room for them.
std::string TextoValor(Currency valor, std::string_view zero = "0,00", int limite = 99'999'999);

struct TTotalImposto {
  Currency ValorContabil = {}, BaseCalculo = {}, ValorImposto = {}, Isentas = {}, Outras = {}, ValorExcAdic = {};

  TTotalImposto& operator+=(const TTotalImposto& outro);
  bool TemValor() const;
};

// The totals of the three taxes.
struct TTotais {
  TTotalImposto ICMS, IPI, SubTribut;

  TTotalImposto& Do(int tipo_imposto) { return tipo_imposto == kIPI ? IPI : tipo_imposto == kSubTribut ? SubTribut : ICMS; }
};

// Sets the values of a total line; those of a tax without total are empty.
void PreencherTotais(const TnrwBaseDll& livro, const TTotais& totais);
