// The titles and the descriptions of operations as assessment books print them.
#pragma once

#include "platform/platform.h"

inline constexpr const char* kDebitoImposto = "D É B I T O   D O   I M P O S T O";
inline constexpr const char* kCreditoImposto = "C R É D I T O   D O  I M P O S T O";
inline constexpr const char* kApuracaoSaldos = "A P U R A Ç Ã O   D O S   S A L D O S";

// Without the mark of its sign: "(-) Por entradas" prints as "Por entradas".
inline std::string RetirarSinais(const std::string& descricao) {
  const std::string sinal = Copy(descricao, 1, 3);
  return sinal == "(=)" || sinal == "(-)" || sinal == "(+)" ? Trim(Copy(descricao, 4, Length(descricao))) : descricao;
}
