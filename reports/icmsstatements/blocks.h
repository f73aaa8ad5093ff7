// The blocks of a statement: the rows of a result under a title and column titles. A report lists its blocks in a
// table and prints them with Imprimir or ImprimirSeparado; one that differs is put together from the parts.
#pragma once

#include "reports/shared/titles.h"

// A report value with the text that a block gives it: for column titles that several blocks share.
using TTituloColuna = std::pair<const char*, const char*>;

// What few blocks need.
struct TOpcoesBloco {
  const char* Ordem = "";       // of the rows; empty for the order in which they come
  bool OmiteZerados = false;    // the user can have its rows without amounts left out
  bool OmiteNegativos = false;  // and with them those that only have amounts below 0
  std::span<const TTituloColuna> TitulosProprios = {};
  std::span<const char* const> Etiquetas = {};  // the labels that make a row bold; none for all those of its section
};

//   constexpr TBloco kEstoque{"cdsEstoque", "Estoque", 12, 13, kColunasEstoque, {.Ordem = "CODIGO"}};
struct TBloco {
  const char* Dados;  // the name of the result
  const char* Titulo;
  int SecaoTitulos;  // 0 for a block without column titles
  int SecaoLinha;
  std::span<const TColuna> Colunas;
  TOpcoesBloco Opcoes = {};
};

class TBlocos {
 public:
  // What a page begins with when the rows of a block go on there.
  enum class TRepeticao { Colunas, TituloEColunas, Nada };

  struct TSecoes {
    int Titulo;
    int Espaco = 0;  // a spacer, which neither begins a page nor turns one; 0 for none
    const char* ValorTitulo = "pTexto";
    TRepeticao Repeticao = TRepeticao::Colunas;
    int Medida = 0;                         // never printed: where it doesn't fit, neither a block opens nor a further row prints; 0 for none
    int AcimaTitulo = 0, AbaixoTitulo = 0;  // lines that always print; 0 for none
    int Fecho = 0;                          // a line under the rows, where it still fits; 0 for none
  };

  TBlocos(const TnrwBaseDll& report, TSecoes secoes) : Titulos(report), report_(report), secoes_(secoes) {}

  // Whether the user wants rows without amounts left out, in the blocks that allow it.
  void SetOmitirZerados(bool omitir) { omitir_ = omitir; }

  // How the current row prints.
  struct TLinha {
    int Secao;  // 0 leaves it out
    bool Negrito = false;
    bool ComEspaco = false;      // under a spacer, unless it is the first one
    bool ComSeguinte = false;    // a heading: it stands on the page of the next line
    bool EsperaProxima = false;  // such a heading that never prints without a line under it
    TValores Valores = {};       // those of its columns; what is added behind them counts
  };
  // A report's own rules for a row.
  using TAjuste = std::function<void(TLinha& linha)>;

  // The whole block, with its titles on the page of the first row; nothing of one without rows.
  void ImprimirSemEspaco(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar = {});
  // The same with a spacer behind it.
  void Imprimir(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar = {});
  // The same under a spacer.
  void ImprimirSeparado(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar = {});
  // With the title as a bold line among the rows, in their first column. Several can stand under the same column titles.
  void ImprimirEntreLinhas(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar = {});
  // Under a title line of the report's own, which new pages repeat while the rows go on. Column titles print once.
  void ImprimirSobLinha(const TTitulosRepetidos::TTitulo& titulo, TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar = {});
  // Whether any row is left to print. Ask this first where titles are not to stand alone.
  bool TemLinhas(TnClientDataSet& linhas, const TBloco& bloco) const;

  // The parts: title and column titles, then the rows.
  void Abrir(const TBloco& bloco);
  // What opens the block may be left to the first row that prints.
  using TAbertura = std::function<void()>;
  void ImprimirLinhas(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar = {}, const TAbertura& abrir = {}) const;
  void Fechar(const TBloco& bloco);
  void ImprimirTitulo(std::string_view texto) const;
  // A spacer. It neither begins a page nor turns one.
  void ImprimirLinhaEmBranco() const;

  // The column titles that new pages begin with.
  TTitulosRepetidos Titulos;

 private:
  bool Omite(const TnClientDataSet& row, const TBloco& bloco) const;
  void ImprimirLinha(const TLinha& linha, const TBloco& bloco, bool primeira) const;
  void VerificarMedida() const;

  const TnrwBaseDll& report_;
  TSecoes secoes_;
  bool omitir_ = false;
};
