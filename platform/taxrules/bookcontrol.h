// The register that numbers legal books and their sheets, per company, establishment and book type.
//
// Sheet 1 of a book is its opening term, so that content begins on sheet 2. The closing term takes the
// sheet behind the last one with content, at the latest the one behind UltimaFolha.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "platform/rtl/datetime.h"

struct TLivroFolha {
  int Livro = 0;
  int Folha = 0;
};

class TnrwBaseDll;

// What numbers the pages of the book being printed. A composite book does so for the registers inside it too, so
// that its terms stand where a book ends among their pages.
class TnPaginasLivro {
 public:
  // A page of the book begins, or has ended, in this report.
  virtual void NumerarPagina(const TnrwBaseDll& relatorio) = 0;
  virtual void FinalizarPagina(const TnrwBaseDll& relatorio) = 0;
  // The last sheet is still empty on its back, which is to be filled before any term.
  virtual bool FaltaVerso() const = 0;
  virtual void SetReservado(bool reservado) = 0;

 protected:
  ~TnPaginasLivro() = default;
};

class TnDMControleLivro {
 public:
  // The key. A key starts the numbering from the register, and goes on with it when it returns.
  void SetChave(int tipo_livro, int empresa, int estab, bool anexo = false);
  // Whether this kind of book minds the months that the register names for a new book.
  void SetLivroPorMes(bool por_mes) { por_mes_ = por_mes; }

  // Book and sheet of the page being started, in the period that ends on this date.
  TLivroFolha PegarLivroFolha(TDateTime periodo_final);
  // The next page begins a new book.
  void QuebrarLivro() { quebra_ = true; }
  // Whether a period begins a new book behind the one that ended on the earlier date.
  bool ComecaLivro(TDateTime periodo_anterior, TDateTime periodo_final) const;

  // The last sheet with content that a book of this company can have.
  int UltimaFolha() const { return ultima_folha_; }
  // The caption before a sheet's number.
  const std::string& RotuloFolha() const { return rotulo_; }
  // False when only every other page carries a number.
  bool GetImpressaoTodasPaginas() const { return todas_paginas_; }
  // Sheets are printed on both sides.
  bool GetFrenteVerso() const { return frente_verso_; }
  // Whether the register knows this book.
  bool GetExisteNumeracaoLivro() const { return existe_; }

  // The book whose print this object serves.
  TnPaginasLivro* Paginas() const { return paginas_; }
  void SetPaginas(TnPaginasLivro* paginas) { paginas_ = paginas; }

  // Stores the numbers given to all keys since this object was made, each period with its first and last
  // ones. With terms printed, the last book of each key is closed.
  void InserirPeriodoBanco(bool imprimiu_termos);

 private:
  struct TChave {
    int tipo = 0, empresa = 0, estab = 0;
    bool anexo = false;
    auto operator<=>(const TChave&) const = default;
    std::string Condicao() const;
  };
  struct TFolhas {
    TLivroFolha inicial, final;
  };
  struct TNumeracao {
    TLivroFolha atual;
    std::map<TDateTime, TFolhas> periodos;
  };
  TLivroFolha PrimeiraFolha(TDateTime periodo_final) const;

  TnPaginasLivro* paginas_ = nullptr;
  TChave chave_;
  std::map<TChave, TNumeracao> livros_;
  bool quebra_ = false;
  bool por_mes_ = false;
  std::string meses_;  // that begin a new book: "1;7"
  int ultima_folha_ = 0;
  std::string rotulo_;
  bool todas_paginas_ = true, frente_verso_ = false, existe_ = false;
};

// The company's word for a sheet, in the singular: "Folha" unless it has one of its own.
std::string PalavraFolha(int empresa);

// The control of a book's pass. A register printed inside a composite book gets the composite book's own.
std::shared_ptr<TnDMControleLivro> CriarControleLivro();
