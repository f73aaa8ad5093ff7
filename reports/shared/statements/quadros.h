// The quadros of a state's return: a heading with the quadro's name and title, column titles, and a line for each
// row of a result. A return lists its quadros in a table.
#pragma once

#include "reports/shared/blocks/columns.h"

// A title that a quadro gives to one of its columns.
struct TTituloColuna {
  const char* Valor;
  const char* Texto;
};

struct TQuadro {
  const char* Dados;
  const char* Nome;
  const char* Titulo;
  int SecaoTitulos;  // 0 for a quadro without column titles
  int SecaoLinha;
  std::span<const TColuna> Colunas;
  const char* Ordem = "";     // empty for the provider's own
  bool OmiteZerados = false;  // the user can leave out the rows without an amount above 0
  std::span<const TTituloColuna> TitulosProprios = {};
};

class TQuadros {
 public:
  struct TCabecalho {
    int Secao;
    const char* ValorNome;
    const char* ValorTitulo;
  };

  TQuadros(const TnrwBaseDll& report, TCabecalho cabecalho) : report_(report), cabecalho_(cabecalho) {}
  void SetOmitirZerados(bool omitir) { omitir_zerados_ = omitir; }

  // Prints the rows. The heading comes with the first one, so that nothing shows a quadro without rows. The hook
  // may change the values of the current row before it prints.
  void Imprimir(TnClientDataSet& linhas, const TQuadro& quadro, const std::function<void()>& ajustar = {}) const;
  // Prints the heading and the column titles.
  void Abrir(const TQuadro& quadro) const;

 private:
  const TnrwBaseDll& report_;
  TCabecalho cabecalho_;
  bool omitir_zerados_ = false;
};
