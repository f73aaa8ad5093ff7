/*
 * Writes amounts as text for the registers' columns and adds up their totals.
 */
#include "reports/shared/registers/totals.h"

std::string TextoValor(Currency valor, std::string_view zero, int maior_com_pontos) {
  if (valor == Currency()) return std::string(zero);
  // The limit itself still goes through Dinheiro; with the default one, 99,999,999.50 is already
  // written without points.
  return valor > Currency(maior_com_pontos) ? FormatFloat("0.00", valor.AsFloat()) : Dinheiro(valor);
}

TTotalImposto& TTotalImposto::operator+=(const TTotalImposto& outro) {
  ValorContabil += outro.ValorContabil;
  BaseCalculo += outro.BaseCalculo;
  ValorImposto += outro.ValorImposto;
  Isentas += outro.Isentas;
  Outras += outro.Outras;
  ValorExcAdic += outro.ValorExcAdic;
  return *this;
}

bool TTotalImposto::TemValor() const {
  // Rounding comes last, so fractions too small to print don't make a total count.
  return RoundValor((ValorContabil + BaseCalculo + ValorImposto + Isentas + Outras + ValorExcAdic).AsFloat()) != 0;
}
