// What the blocks of a statement have in common: a title, a spacer, and column titles that return at the
// top of each page on which the block goes on.
#pragma once

#include "reports/shared/blocks/columns.h"

class TBlocos {
 public:
  struct TSecoes {
    int Titulo;
    int Espaco;
    const char* ValorTitulo = "pTexto";
  };

  TBlocos(const TnrwBaseDll& report, TSecoes secoes) : report_(report), secoes_(secoes) {}

  void ImprimirTitulo(std::string_view texto) const;
  // Title and spacer, on a page that also takes the column titles and a first row.
  void AbrirBloco(std::string_view titulo, int secao_titulos, int secao_linha) const;
  // Printed only where it still fits; it never turns the page.
  void ImprimirEspaco() const;
  // Ends the page unless these sections still fit on it together.
  void VerificarQuebra(std::initializer_list<TVezes> secoes) const;

  // Prints column titles, and again under the header of each new page.
  void ImprimirTitulosColunas(int secao);
  // The same for a title that is a line of the block itself, in bold: on a new page it shows its own values
  // again, not those of the row that follows.
  using TValores = std::vector<std::pair<const char*, std::string>>;
  void ImprimirLinhaTitulo(int secao, TValores valores);
  // The section that new pages begin with; 0 for none.
  void RepetirEmCadaPagina(int secao, TValores valores = {});
  // Called from the after-section handler of section 1.
  void ImprimirRepetidos();

  // Prints a section with its labels in bold.
  void ImprimirEmNegrito(int secao) const;

 private:
  const TnrwBaseDll& report_;
  TSecoes secoes_;
  int repetida_ = 0;
  TValores valores_;  // of the repeated line
};
