// The lines of a document in a register: the first one shows the document, those below it further taxes. The
// party's data and the complementary history run down beside the taxes, and on by themselves when they are longer.
#pragma once

#include <deque>
#include <span>

#include "reports/books/fiscalrows.h"

class TLinhaDocumento {
 public:
  static constexpr int kPrimeira = 9, kSeguinte = 10;  // sections

  // What wraps to the label of the texts: the history alone, or with it the party's data above it.
  enum class TQuebra { Historico, PessoaEHistorico };

  // `valores` are the report values of a line.
  TLinhaDocumento(const TnrwBaseDll& livro, std::span<const char* const> valores, TQuebra quebra = TQuebra::Historico)
      : livro_(livro), valores_(valores), quebra_(quebra) {}
  virtual ~TLinhaDocumento() = default;

  // Reads the user's choices from the report's parameters. `paisagem` tells that the page lies in landscape.
  void LerParametros(bool paisagem);

  // Empties all values of a line.
  void Limpar() const;
  // Date, number, series and state of a posting.
  void Preencher(const TMapLancamento& lancamento) const;

  // The next line is the first one of this posting's document. Party and history run down beside it, the party
  // alone, or neither.
  void IniciarDocumento(const TMapLancamento& lancamento);
  void IniciarSemHistorico(const TMapLancamento& lancamento);
  void IniciarSemTextos();
  // Adds a text below the document, or one that wraps to its label.
  void Acrescentar(std::string texto) { detalhes_.push_back(std::move(texto)); }
  void AcrescentarQuebrado(const std::string& texto);
  // Prints a line with the values as they stand; true when it was the document's first.
  bool Imprimir();
  // Prints the texts that are left, line by line.
  bool TemPendentes() const { return !detalhes_.empty() || !historico_.empty(); }
  void ImprimirPendente();
  // How many lines they take below the document's first one.
  int LinhasAbaixo() const { return static_cast<int>(std::max(detalhes_.size() + 1, historico_.size())) - 1; }

  // Whether the next line fits on the page above a total and the rule that goes with it.
  bool CabeAcimaDe(TVezes total, TVezes regua) const;
  // Whether a line stands on the page already.
  bool TemLinhaAcima() const { return linha_acima_; }

  // Prints a line that shows only this text.
  void ImprimirTexto(std::string_view texto) const;
  // The same with a total's base and tax.
  void ImprimirTotal(std::string_view texto, const std::string& base, const std::string& imposto) const;
  // The same for a title, which stays with the line below it.
  void ImprimirTitulo(std::string_view texto) const;
  // A blank line, where it fits.
  void ImprimirEmBranco() const;

  // No line stands above the next one, from which a rule would divide its document.
  void IniciarPagina() { linha_acima_ = false; }

 protected:
  const TnrwBaseDll& livro_;

 private:
  static constexpr int kRegua = 17;
  // A rule stands between two documents of a page.
  virtual bool DivideDocumentos() const { return livro_.ModoGrafico() && com_regua_; }
  bool ComRegua() const { return novo_documento_ && linha_acima_ && DivideDocumentos(); }

  static std::string Retirar(std::deque<std::string>& textos);
  std::deque<std::string> Quebrar(const TStrings& linhas, const char* rotulo) const;

  std::span<const char* const> valores_;
  TQuebra quebra_;
  bool paisagem_ = false, lista_pessoa_ = false, com_regua_ = false;
  std::deque<std::string> detalhes_, historico_;
  bool novo_documento_ = false;
  bool linha_acima_ = false;
};
