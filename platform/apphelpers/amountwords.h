// Amounts of money in words.
#pragma once

#include <string>

// "TRINTA E SETE REAIS E CINQUENTA CENTAVOS", of the amount rounded to cents.
std::string ValorPorExtenso(double valor);
