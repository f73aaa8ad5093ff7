/*
 * Spells an amount of money in Portuguese. ValorPorExtenso rounds it to cents and splits it into
 * reais and centavos; NumeroPorExtenso cuts each into groups of three digits, from trillions down,
 * and AteMil names a group. After the rounding all work is done in whole numbers, so binary
 * fractions cannot disturb the split.
 */
#include "platform/apphelpers/amountwords.h"

#include <cstdlib>

#include "platform/rtl/numbers.h"
#include "platform/rtl/text.h"

namespace {

constexpr const char* kAteDezenove[] = {"",    "UM",   "DOIS", "TRÊS",  "QUATRO",   "CINCO",  "SEIS",      "SETE",      "OITO",    "NOVE",
                                        "DEZ", "ONZE", "DOZE", "TREZE", "QUATORZE", "QUINZE", "DEZESSEIS", "DEZESSETE", "DEZOITO", "DEZENOVE"};
constexpr const char* kDezenas[] = {"", "", "VINTE", "TRINTA", "QUARENTA", "CINQUENTA", "SESSENTA", "SETENTA", "OITENTA", "NOVENTA"};
constexpr const char* kCentenas[] = {"",           "CENTO",      "DUZENTOS",   "TREZENTOS",  "QUATROCENTOS",
                                     "QUINHENTOS", "SEISCENTOS", "SETECENTOS", "OITOCENTOS", "NOVECENTOS"};

constexpr std::int64_t kMil = 1000, kMilhao = 1'000'000;

struct TClasse {
  std::int64_t Valor;
  const char *Uma, *Varias;
};
constexpr TClasse kClasses[] = {{kMilhao * kMilhao, " TRILHÃO", " TRILHÕES"},
                                {kMilhao * kMil, " BILHÃO", " BILHÕES"},
                                {kMilhao, " MILHÃO", " MILHÕES"},
                                {kMil, " MIL", " MIL"},
                                {1, "", ""}};

// A number from 1 to 999.
std::string AteMil(int numero) {
  // CEM is exactly 100; from 101 to 199 the table's CENTO is used.
  if (numero == 100) return "CEM";
  const int resto = numero % 100;
  TStrings partes = {kCentenas[numero / 100]};
  if (resto < 20) {
    partes.push_back(kAteDezenove[resto]);
  } else {
    partes.push_back(kDezenas[resto / 10]);
    partes.push_back(kAteDezenove[resto % 10]);
  }
  // A zero digit gives an empty part, which would leave a loose " E ". For 120 the parts are
  // CENTO, VINTE and "", and the result is "CENTO E VINTE".
  std::erase(partes, "");
  return Join(partes, " E ");
}

std::string NumeroPorExtenso(std::int64_t numero) {
  if (numero == 0) return "ZERO";
  std::string texto;
  for (const TClasse& classe : kClasses) {
    // For 1,234,567 the thousands are 1234 % 1000 = 234. The classes cover numbers below 10^15.
    const int quantos = static_cast<int>(numero / classe.Valor % 1000);
    if (quantos == 0) continue;
    // Only the last part is joined by "e", and only a short one.
    const bool ultima = numero % classe.Valor == 0, curta = quantos < 100 || quantos % 100 == 0;
    // 1100 becomes "MIL E CEM", but 1234 becomes "MIL DUZENTOS E TRINTA E QUATRO", since 234 is
    // not short.
    if (!texto.empty()) texto += ultima && curta ? " E " : " ";
    // One thousand is plain "MIL", while the larger classes keep their "UM", as in "UM MILHÃO".
    const bool so_mil = classe.Valor == kMil && quantos == 1;
    texto += so_mil ? "MIL" : AteMil(quantos) + (quantos == 1 ? classe.Uma : classe.Varias);
  }
  return texto;
}

}  // namespace

std::string ValorPorExtenso(double valor) {
  constexpr std::int64_t kUnidadesDoCentavo = 100;  // of a Currency
  const std::int64_t total = std::abs(Currency(RoundValor(valor)).Units()) / kUnidadesDoCentavo;
  const std::int64_t reais = total / 100, centavos = total % 100;
  TStrings partes;
  // Zero reais are named only when there are no centavos either: 0 gives "ZERO REAIS", 0.50 just
  // "CINQUENTA CENTAVOS". Whole millions take " DE", as in "UM MILHÃO DE REAIS".
  if (reais > 0 || centavos == 0)
    partes.push_back(NumeroPorExtenso(reais) + (reais > 0 && reais % kMilhao == 0 ? " DE" : "") + (reais == 1 ? " REAL" : " REAIS"));
  if (centavos > 0) partes.push_back(NumeroPorExtenso(centavos) + (centavos == 1 ? " CENTAVO" : " CENTAVOS"));
  // The test of total keeps an amount that rounds to zero, such as -0.001, from being called
  // negative.
  return (valor < 0 && total > 0 ? "MENOS " : "") + Join(partes, " E ");
}
