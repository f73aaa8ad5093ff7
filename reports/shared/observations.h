// The observation lines that the book register keeps for a book and a period.
#pragma once

#include "platform/platform.h"

class TObservacoesLivro {
 public:
  struct TSecoes {
    const char* Valor;   // the report value of a line
    const char* Rotulo;  // its label, to whose width the graphic layout wraps a text
    int Linha;           // graphic layout: a line, what must fit for one, and the closing rule
    int Medida;
    int Fim;
    int LinhaTexto;            // text layout: one whole text; 0 where it wraps like the graphic one
    int TextoLivre = 0;        // a text of up to so many characters, its line break included, is not wrapped
    int Branco = 0;            // the blank line behind a text, where it is another section
    bool FimPorTexto = false;  // the closing rule stands behind each text, in place of the blank line
  };

  TObservacoesLivro(const TnrwBaseDll& livro, TSecoes secoes) : livro_(livro), secoes_(secoes) {}

  // Reads the observations of a period; false when there are none.
  bool Carregar(int tipo_livro, int empresa, int estab, const TDatasPeriodo& dias);
  void Imprimir();

 private:
  void ImprimirQuebrado(const std::string& texto) const;

  const TnrwBaseDll& livro_;
  TSecoes secoes_;
  TnDMPowerParam FDMObs{"TkMgtDPListarControleLivroObs"};
};
