// Titles that return at the top of each page on which their rows go on. Any report can use them: it calls
// IniciarPagina once the page header has printed, Imprimir where the rows begin, and Encerrar behind them.
#pragma once

#include <limits>

#include "reports/shared/columns.h"

class TTitulosRepetidos {
 public:
  // A section, and the report values that it shows. On a new page it shows them again, not those of the row that
  // follows.
  struct TTitulo {
    int Secao;
    TValores Valores = {};
    bool Negrito = false;
  };
  using TLista = std::vector<TTitulo>;

  static constexpr int kTodasAsPaginas = std::numeric_limits<int>::max();

  explicit TTitulosRepetidos(const TnrwBaseDll& report) : report_(report) {}

  // Prints them with the line that follows, and on each new page or on as many as given. They take the place of the titles
  // before.
  void Imprimir(TLista titulos, int paginas = kTodasAsPaginas);
  // On new pages only.
  void Repetir(TLista titulos, int paginas = kTodasAsPaginas);
  // Behind the rows. Titles that still wait print alone.
  void Encerrar();
  void IniciarPagina();

 private:
  const TnrwBaseDll& report_;
  TLista titulos_;
  int paginas_ = 0;  // on which they still return
  int espera_ = 0;   // the first of them, until it has printed
};
