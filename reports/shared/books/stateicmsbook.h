// The ICMS assessment book in the form that eleven states share: the grid of entries and exits, the blocks of
// the assessment, the tax to pay, and a page for each state with substitution tax or DIFAL/FCP. A state's book
// gives its settings and prints its movement and its assessment.
#pragma once

#include "reports/shared/books/cfopgrid.h"
#include "reports/shared/books/legalbook.h"
#include "reports/shared/books/statetaxes.h"

struct TConfigLivroEstado {
  const char* Estado;
  const char* Provedor;       // assesses a period
  std::vector<int> Titulos;   // of the grid, at the top of each of its pages
  int DescricaoLivre;         // longer descriptions of the grid wrap to their label
  int LinhaLivre;             // the same for the lines of the states' pages
  const char* TituloTexto;    // over the columns of an assessment block
  const char* TituloAuxiliar;
  const char* TituloValor;
  int Asteriscos;             // lines of each diagonal of a page without movement
  int PaginasRecolher;        // on how many further pages the tax to pay repeats its title
};

class TLivroICMSEstado : public TLivroFiscal {
 protected:
  TLivroICMSEstado(TnrwReport& report, TConfigLivroEstado estado);

  // The sections that these books have in common.
  static constexpr int kTituloGrade = 8, kLinhaGrade = 9, kTituloBloco = 10, kLinhaBloco = 11, kFimBloco = 12, kTexto = 13,
                       kColunasGrade = 14, kTituloRecolher = 19, kLinhaRecolher = 20, kFim = 21;

  // Both find the period's assessment in FDM.
  virtual void ImprimirMovimento() = 0;
  virtual void ImprimirApuracao() = 0;
  // The pages of the states with substitution tax or DIFAL/FCP.
  virtual void ImprimirTributos();

  void LerParametros() override;
  void IniciarEstab() override;
  void ImprimirPeriodo() override;
  void ImprimirTitulos() override;

  // The sections that the next pages begin with, on as many of them as given.
  void RepetirTitulos(std::vector<int> secoes, int paginas = kTodas);
  // The titles of a direction's grid: under the lines of the other one, else on the page that its first line opens.
  void IniciarGrade(std::string_view operacao, std::string_view imposto);
  TGradeCFOP Grade() const;
  void ImprimirPaginaSemMovimento(std::string_view titulo);
  void ImprimirCabecalhoResumo(std::string_view titulo);
  void ImprimirLinhaBloco(std::string_view texto, std::string_view valor, std::string_view auxiliar = {}) const;
  // `preencher` sets the values of the current row.
  void ListarImpostoRecolher(TnClientDataSet& impostos, const std::function<void()>& preencher);

  static constexpr int kTodas = 1 << 30;
  TConfigLivroEstado FConfigEstado;
  int FImpMovimento = 0;  // 1 prints entries and exits apart
  TnDMPowerParam FDM;

 private:
  void ImprimirLinhaResumo(const std::string& texto, std::string valor) const;

  TTributosPorEstado FTributos;
  std::vector<int> FTitulos;
  int FPaginasComTitulos = 0;
};
