// The fiscal operations that make up an assessment, as books and summaries list them: their ranges, titles and
// descriptions.
#pragma once

#include "platform/platform.h"

// Operations from one code to another.
struct TFaixa {
  int De, Ate;
  bool Contem(int codigo) const { return codigo >= De && codigo <= Ate; }
  bool operator==(const TFaixa&) const = default;
};

// A block of an assessment: a title, and the lines of these operations.
struct TBlocoApuracao {
  TFaixa Operacoes;
  const char* Titulo;
};
// A title over the line of an operation, where the next title ends the block.
struct TTituloOperacao {
  int Operacao;
  const char* Titulo;
};

inline constexpr const char* kDebitoImposto = "D É B I T O   D O   I M P O S T O";
inline constexpr const char* kCreditoImposto = "C R É D I T O   D O  I M P O S T O";
inline constexpr const char* kApuracaoSaldos = "A P U R A Ç Ã O   D O S   S A L D O S";

// Without the mark of its sign: "(-) Por entradas" prints as "Por entradas".
inline std::string RetirarSinais(const std::string& descricao) {
  const std::string sinal = Copy(descricao, 1, 3);
  return sinal == "(=)" || sinal == "(-)" || sinal == "(+)" ? Trim(Copy(descricao, 4, Length(descricao))) : descricao;
}
