// What all ICMS assessment books have in common. A state's book starts from one of the three classes on it: TLivroICMSEstado,
// TLivroApuracaoICMS or TLivroDeclaracaoICMS, which differ in what follows what on their pages.
#pragma once

#include "reports/icmsbooks/statetaxes.h"
#include "reports/shared/cfopgrid.h"
#include "reports/shared/legalbook.h"

class TLivroICMS : public TLivroFiscal {
 protected:
  TLivroICMS(TnrwReport& report, TConfigLivro config) : TLivroFiscal(report, DeICMS(std::move(config))) {}

  void LerParametros() override { FImpMovimento = RepParamInteger("pImprimirMovimento"); }

  // pImprimirMovimento; any other value gives neither a page for each direction nor a grid for both.
  enum { EmPaginas = 1, EmUmaGrade = 2 };
  int FImpMovimento = 0;
  bool Separados() const { return FImpMovimento == EmPaginas; }

  // What stands over the grid of entries and exits.
  void MostrarTitulos(std::string_view titulo, std::string_view operacao = {}, std::string_view imposto = {}) const;
  // Goes on with a direction that has no grid, but lines of the assessment: under its title, and on a page of its own where
  // it has pages.
  void IniciarSemGrade(const TDirecaoGrade& direcao, int secao_titulo);
  // A page of its own under these sections, crossed out.
  void ImprimirPaginaVazia(std::initializer_list<int> secoes);

  // A line of the assessment. Few layouts have a column for details.
  void ImprimirLinhaBloco(std::string_view texto, std::string_view valor, std::string_view auxiliar = {}, std::string_view detalhe = {}) const;
  // A text in several lines that stay together, with the amount on the first one.
  void ImprimirLinhasBloco(const TStrings& textos, std::string_view valor) const;
  virtual int SecaoLinhaBloco() const = 0;
  // Whether any of these lines has an amount, one that doesn't print as 0,00. `conta` tells whether the current one counts.
  static bool TemQuantia(TnClientDataSet& linhas, const std::function<bool()>& conta = {});

 private:
  static TConfigLivro DeICMS(TConfigLivro config);
  void PreencherLinhaBloco(std::string_view texto, std::string_view valor, std::string_view auxiliar = {}, std::string_view detalhe = {}) const;
};
