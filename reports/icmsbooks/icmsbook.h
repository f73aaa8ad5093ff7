// What all ICMS assessment books have in common. A state's book starts from one of the three classes on it: TLivroICMSEstado,
// TLivroApuracaoICMS or TLivroDeclaracaoICMS, which differ in what follows what on their pages.
#pragma once

#include "reports/icmsbooks/statetaxes.h"
#include "reports/shared/cfopgrid.h"
#include "reports/shared/legalbook.h"
#include "reports/shared/operations.h"

// Where a provider has the amounts of an assessment and of the tax to pay.
struct TQuantiaICMS {
  const char* Resultado;
  const char* Coluna = "Valor";
  std::span<const TBlocoApuracao> Blocos = {};  // the rows of other operations are no lines of the book; none for all rows
};
using TQuantiasICMS = std::vector<TQuantiaICMS>;
bool TemQuantia(TnDMPowerParam& provedor, const TQuantiasICMS& quantias);

class TLivroICMS : public TLivroFiscal {
 protected:
  TLivroICMS(TnrwReport& report, TConfigLivro config) : TLivroFiscal(report, DeICMS(std::move(config))) {}

  void LerParametros() override { FImpMovimento = RepParamInteger("pImprimirMovimento"); }
  // Asks IniciarPeriodo too, which runs once more where the period prints.
  bool ImprimeInativo() override;

  // Runs the providers of the period in FPeriodo,
  virtual void ApurarPeriodo() = 0;
  // reads from them what the establishment moved in it,
  virtual TMovimentoCFOP LerMovimento() = 0;
  // and tells whether there is an amount in its assessment or in the tax to pay,
  virtual bool TemImposto() = 0;
  // or on the page of a state with substitution tax or DIFAL/FCP.
  virtual bool TemTributos() = 0;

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

 private:
  static TConfigLivro DeICMS(TConfigLivro config);
  void PreencherLinhaBloco(std::string_view texto, std::string_view valor, std::string_view auxiliar = {}, std::string_view detalhe = {}) const;
};
