// Combo boxes of the parameter form whose choices depend on another parameter.
#pragma once

#include "platform/platform.h"

// Offers these choices, each "description=code". A value that is not among them gives way to the first one.
inline void OferecerEscolhas(TnFraControle editor, const TStrings& escolhas) {
  editor.SetChoices(escolhas);
  const auto codigo = [](const std::string& escolha) { return escolha.substr(escolha.find('=') + 1); };
  const auto escolhida = [&](const std::string& escolha) { return codigo(escolha) == editor.GetAsString(); };
  if (std::none_of(escolhas.begin(), escolhas.end(), escolhida)) editor.SetAsString(codigo(escolhas.front()));
}
