/*
 * Turns amounts into column texts and adds up the columns of a tax.
 */
#include "reports/books/registeramounts.h"

std::string TextoValor(Currency valor, std::string_view zero, int maior_com_pontos) {
  return valor == Currency() ? std::string(zero) : Dinheiro(valor.AsFloat(), maior_com_pontos);
}

TTotalImposto& TTotalImposto::operator+=(const TTotalImposto& outro) {
  ValorContabil += outro.ValorContabil;
  BaseCalculo += outro.BaseCalculo;
  ValorImposto += outro.ValorImposto;
  Isentas += outro.Isentas;
  Outras += outro.Outras;
  ValorExcAdic += outro.ValorExcAdic;
  Deduzido += outro.Deduzido;
  return *this;
}

// Tests the rounded sum of the columns, so 50 and -50 count as no value; an amount in Deduzido
// alone does not count either.
bool TTotalImposto::TemValor() const {
  return RoundValor((ValorContabil + BaseCalculo + ValorImposto + Isentas + Outras + ValorExcAdic).AsFloat()) != 0;
}
