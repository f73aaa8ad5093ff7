// What changes in a register's layout between portrait and landscape.
#pragma once

#include <span>

#include "platform/platform.h"

struct TAjustePagina {
  enum TPropriedade { Esquerda, Largura, Visivel };
  const char* Objeto;
  TPropriedade Propriedade;
  int Retrato, Paisagem;
  int Numerados = 0;  // objects of this name and a number from 1 to this; 0 for the one object of this name
};

// Sets orientation, paper and objects. Landscape prints on letter paper. Portrait turns it upright again and leaves
// any other paper as it is, or takes letter paper too.
void AjustarPagina(TnrwReport& report, bool paisagem, bool sempre_carta, std::span<const TAjustePagina> ajustes);
