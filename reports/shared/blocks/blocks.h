// The blocks of a statement: the rows of a result under a title and column titles, which return at the top of each
// page on which the block goes on. A report lists its blocks in a table and prints them with Imprimir; one that
// differs is put together from the parts.
#pragma once

#include "reports/shared/blocks/columns.h"

// A report value with the text that a block gives it: for column titles that several blocks share.
using TTituloColuna = std::pair<const char*, const char*>;

struct TBloco {
  const char* Dados;  // the name of the result
  const char* Titulo;
  int SecaoTitulos;  // 0 for a block without column titles
  int SecaoLinha;
  std::span<const TColuna> Colunas;
  const char* Ordem = "";     // of the rows; empty for the order in which they come
  bool OmiteZerados = false;  // the user can have its rows without amounts left out
  std::span<const TTituloColuna> TitulosProprios = {};
};

class TBlocos {
 public:
  struct TSecoes {
    int Titulo;
    int Espaco = 0;  // 0 where blocks follow each other without a spacer
    const char* ValorTitulo = "pTexto";
  };

  TBlocos(const TnrwBaseDll& report, TSecoes secoes) : report_(report), secoes_(secoes) {}

  // Which rows the user wants left out: TudoZerado, SemValorPositivo, or null for none.
  using TTeste = bool (*)(const TnClientDataSet& row, std::span<const TColuna> colunas);
  void SetOmitir(TTeste teste) { omitir_ = teste; }

  // The whole block, with a spacer behind it; nothing of one without rows. The hook may change the values and labels
  // of the current row before it prints.
  using TAjuste = std::function<void()>;
  void Imprimir(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar = {});
  // Whether any row is left to print. Ask this first where titles are not to stand alone.
  bool TemLinhas(TnClientDataSet& linhas, const TBloco& bloco) const;

  // The parts: title, spacer and column titles, then the rows.
  void Abrir(const TBloco& bloco);
  void ImprimirLinhas(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar = {}) const;
  void ImprimirTitulo(std::string_view texto) const;
  // Printed only where it still fits; it never turns the page.
  void ImprimirEspaco() const;
  // Prints a section with its labels in bold.
  void ImprimirEmNegrito(int secao) const;

  // Ends the page unless these sections still fit on it together, or the titles of the block and a first row.
  void VerificarQuebra(std::initializer_list<TVezes> secoes) const;
  void VerificarQuebra(const TBloco& bloco) const;

  // Prints column titles, and again at the top of each new page. There they show these values, not those of the row
  // that follows.
  using TValores = std::vector<std::pair<const char*, std::string>>;
  void ImprimirTitulosColunas(int secao, TValores valores = {});
  // The same for a title that is a line among the rows, in bold.
  void ImprimirLinhaTitulo(int secao, TValores valores);
  // The section that new pages begin with, as it stands; 0 for none.
  void RepetirEmCadaPagina(int secao) { repetida_ = {secao, {}, false}; }
  // Called when the page header has printed, by reports whose new pages repeat titles.
  void ImprimirRepetidos() const;

 private:
  struct TRepetida {
    int Secao = 0;
    TValores Valores;
    bool Negrito = false;
  };
  bool Omite(const TnClientDataSet& row, const TBloco& bloco) const { return omitir_ && bloco.OmiteZerados && omitir_(row, bloco.Colunas); }

  const TnrwBaseDll& report_;
  TSecoes secoes_;
  TTeste omitir_ = nullptr;
  TRepetida repetida_;
};
