// Books and sheets of a legal book, with the terms that open and close each of them.
//
// A print with terms runs twice: the counting pass learns how many sheets each book takes, and the drawing
// pass states them on the opening terms. A book opens with its first page and is closed exactly once: when
// its last sheet is full, when a new book is due, or when its establishment ends.
#pragma once

#include "platform/platform.h"
#include "platform/taxrules/bookcontrol.h"

class TNumeracaoLivro {
 public:
  // What the terms of a book say beside its numbers.
  struct TLivro {
    int Tipo;
    int Empresa;
    int Estab;
    TDateTime Inicio, Fim;
    bool PorMes;  // the register can name months that begin a new book
  };

  // `modulo_termo` is the report module that prints the terms; empty for a book without.
  TNumeracaoLivro(const TnrwBaseDll& livro, std::string_view modulo_termo);

  // Each pass numbers from the register anew, for as long as the caller keeps the result.
  [[nodiscard]] std::shared_ptr<TnDMControleLivro> IniciarPassagem();
  void IniciarLivro(const TLivro& livro);

  // From the before-section handler of section 1: opens a book when none is open, and numbers the page.
  void NumerarPagina(TDateTime periodo_final);
  // From the after-page handler: closes a book whose last sheet is full.
  void FinalizarPagina();

  // Prints the closing term of the open book, if there is one.
  void Encerrar();
  // The next page begins a new book.
  void Quebrar();
  // Whether the register has a new book begin between these two periods.
  bool ComecaLivro(TDateTime periodo_anterior, TDateTime periodo_final) const { return controle_->ComecaLivro(periodo_anterior, periodo_final); }

  // Sheets are printed on both sides, and the last one is still empty on its back.
  bool FaltaVerso() const;
  // While the back of a sheet is filled, no term comes between.
  void SetReservado(bool reservado) { reservado_ = reservado; }
  // A period that begins without terms counts its pages anew.
  void ReiniciarContagem();

  // Stores the numbering, once a print has ended well.
  void Gravar() { controle_->InserirPeriodoBanco(termo_.has_value()); }
  bool ExisteNumeracao() const { return controle_->GetExisteNumeracaoLivro(); }

 private:
  enum class TTermo { Abertura = 1, Encerramento = 2 };
  void ImprimirTermo(TTermo termo, int livro, int folhas);

  const TnrwBaseDll& livro_;
  std::optional<TnDMReport> termo_;
  TnDMControleLivro* controle_ = nullptr;  // of the pass
  std::map<std::array<int, 3>, int> folhas_contadas_;  // by company, establishment and book
  TLivro dados_{};
  TLivroFolha atual_;
  int paginas_ = 0;  // since the book began, or the period where no terms print
  bool aberto_ = false;
  bool reservado_ = false;
};
