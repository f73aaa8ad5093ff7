// The lines of the demonstration of actual profit (DIPJ, ficha 09A), by their code of operation.
#pragma once

// What a line does to the net profit. The sums of both kinds, 3335 and 3364, and what follows them do neither; nor
// does 3308, the adjusted net profit that stands among the additions.
enum class TAjusteLucro { Nenhum, Adicao, Exclusao };

constexpr TAjusteLucro AjusteLucroReal(int codigo_operacao) {
  if (codigo_operacao > 3300 && codigo_operacao < 3335 && codigo_operacao != 3308) return TAjusteLucro::Adicao;
  if (codigo_operacao > 3335 && codigo_operacao < 3364) return TAjusteLucro::Exclusao;
  return TAjusteLucro::Nenhum;
}
