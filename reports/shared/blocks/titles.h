// Titles that return at the top of each page on which their rows go on. Any report can use them: it calls
// IniciarPagina once the page header has printed, Imprimir where the rows begin, and Encerrar behind them.
#pragma once

#include "reports/shared/blocks/columns.h"

class TTitulosRepetidos {
 public:
  // A section, and the report values that it shows. On a new page it shows them again, not those of the row that
  // follows.
  struct TTitulo {
    int Secao;
    TValores Valores = {};
    bool Negrito = false;
  };

  explicit TTitulosRepetidos(const TnrwBaseDll& report) : report_(report) {}

  // Prints them now, and on each new page. They take the place of the titles before.
  void Imprimir(std::vector<TTitulo> titulos);
  // On new pages only.
  void Repetir(std::vector<TTitulo> titulos) { titulos_ = std::move(titulos); }
  void Encerrar() { titulos_.clear(); }
  void IniciarPagina() const;

 private:
  void ImprimirSecao(const TTitulo& titulo) const;

  const TnrwBaseDll& report_;
  std::vector<TTitulo> titulos_;
};
