// Descriptions of operations as assessment books print them.
#pragma once

#include "platform/platform.h"

// Without the mark of its sign: "(-) Por entradas" prints as "Por entradas".
inline std::string RetirarSinais(const std::string& descricao) {
  const std::string sinal = Copy(descricao, 1, 3);
  return sinal == "(=)" || sinal == "(-)" || sinal == "(+)" ? Trim(Copy(descricao, 4, Length(descricao))) : descricao;
}
