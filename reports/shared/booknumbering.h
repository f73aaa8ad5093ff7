// Books and sheets of a legal book, with the terms that open and close each of them.
//
// A print with terms runs twice: the counting pass learns how many sheets each book takes, and the drawing
// pass states them on the opening terms. A book opens with its first page and is closed exactly once: when
// its last sheet is full, when a new book is due, or when its establishment ends. A register inside a composite
// book leaves all of this to that book.
#pragma once

#include "platform/platform.h"
#include "platform/taxrules/bookcontrol.h"

class TNumeracaoLivro : private TnPaginasLivro {
 public:
  // What the terms of a book say beside its numbers.
  struct TLivro {
    int Tipo;
    int Empresa;
    int Estab;
    TDateTime Inicio, Fim;
    bool Anexo = false;          // numbered apart from the book of that type
    bool PorMes;                 // the first period of a month begins a new book if the register names the month
    bool VersoNumerado = false;  // where only sheets are numbered, their backs repeat the number
  };

  // `periodo_final` is read as each page begins. `modulo_termo` is the report module that prints the terms; empty
  // for a book without.
  TNumeracaoLivro(const TnrwBaseDll& livro, const TDateTime& periodo_final, std::string_view modulo_termo);

  // Each pass numbers from the register anew, for as long as the caller keeps the result.
  [[nodiscard]] std::shared_ptr<TnDMControleLivro> IniciarPassagem();
  // A book that was left open goes on.
  void IniciarLivro(const TLivro& livro);

  // From the before-section handler of section 1: opens a book when none is open, and numbers the page.
  void NumerarPagina() { paginas_do_livro_->NumerarPagina(livro_); }
  // From the after-page handler: closes a book whose last sheet is full.
  void FinalizarPagina() { paginas_do_livro_->FinalizarPagina(livro_); }

  // Prints the closing term of the open book, if there is one.
  void Encerrar();
  // The next page begins a new book.
  void Quebrar();
  // Whether the register names the month of the later period for a new book, and the earlier one ended in another month.
  bool ComecaLivro(TDateTime periodo_anterior, TDateTime periodo_final);

  // Where sheets are printed on both sides and the last one is still empty on its back, has it filled. No term
  // comes between.
  void CompletarVerso(const std::function<void()>& preencher);
  // A period that begins without terms counts its pages anew.
  void ReiniciarContagem();
  // The next page is the front of a sheet.
  void ComecarFolha() { paginas_ = 0; }

  // Whether the book has any page so far.
  bool TemPaginas() const { return numerou_; }
  // Stores the numbering, once a print has ended well.
  void Gravar() { controle_->InserirPeriodoBanco(termo_.has_value()); }
  // Whether the register knows the book; a composite one answers for itself.
  bool ExisteNumeracao() const { return Embutido() || controle_->GetExisteNumeracaoLivro(); }

 private:
  enum class TTermo { Abertura = 1, Encerramento = 2 };

  void NumerarPagina(const TnrwBaseDll& relatorio) override;
  void FinalizarPagina(const TnrwBaseDll& relatorio) override;
  bool FaltaVerso() const override;
  void SetReservado(bool reservado) override { reservado_ = reservado; }

  void Encerrar(const TnrwBaseDll& relatorio);
  void ImprimirTermo(const TnrwBaseDll& relatorio, TTermo termo, int livro, int folhas);
  bool Embutido() const { return paginas_do_livro_ != this; }

  const TnrwBaseDll& livro_;
  const TDateTime& periodo_final_;
  std::optional<TnDMReport> termo_;
  TnDMControleLivro* controle_ = nullptr;               // of the pass
  TnPaginasLivro* paginas_do_livro_ = nullptr;          // this object's, or those of the composite book around it
  std::map<std::array<int, 3>, int> folhas_contadas_;   // by company, establishment and book
  std::map<std::array<int, 2>, TLivroFolha> deixados_;  // books left open, by company and establishment
  TLivro dados_{};
  TLivroFolha atual_;
  int paginas_ = 0;  // since the book began, or the period where no terms print
  bool aberto_ = false;
  bool numerou_ = false;
  bool reservado_ = false;
};
