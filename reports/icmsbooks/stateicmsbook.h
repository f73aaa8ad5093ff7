// The ICMS assessment book in the form that fourteen states share: the grid of entries and exits, the blocks of
// the assessment, the tax to pay, and a page for each state with substitution tax or DIFAL/FCP. A state's book
// gives its settings and prints its movement and its assessment. The book of MS, ES and SE goes on in
// subtotalsbook.h, that of MT and MA in fiefbook.h, that of SP, RN and CE in continuousbook.h, that of MG, DF,
// RJ and BA in postingsbook.h.
#pragma once

#include "reports/icmsbooks/assessmentnotes.h"
#include "reports/icmsbooks/icmsbook.h"

// Most books give a few settings behind the first two.
struct TConfigLivroEstado {
  const char* Estado;
  const char* Provedor;  // assesses a period

  // --- Entries and exits ---
  TTitulosRepetidos::TLista Titulos = {{8}, {14}};  // of the grid
  int DescricaoLivre = 38;                          // longer descriptions of the grid wrap to their label
  bool FecharSemSaidas = true;                      // both in one grid: a rule ends it also where it has only entries
  bool PaginaSemLinhas = false;                     // a page for each direction: one without movement shows its titles

  // --- Assessment ---
  struct TColunas {
    const char *Texto = "Descrição", *Auxiliar = "", *Valor = "Valor";
    std::vector<const char*> Valores = {"pTexto", "pValor"};  // those that show such titles
  };
  TColunas Colunas = {};                                     // what stands over the columns of a block
  bool Destaques = true;                                     // in the graphic layout these titles and the totals of the grid are bold
  TConfigNotas Notas = {};                                   // under the lines
  int PaginasRecolher = TTitulosRepetidos::kTodasAsPaginas;  // on how many further pages the tax to pay repeats its title

  // --- Pages of the states with substitution tax or DIFAL/FCP ---
  int LinhaLivre = 60;        // longer lines wrap to their label
  bool OmitirEstado = false;  // only the other states have pages
};

class TLivroICMSEstado : public TLivroICMS {
 protected:
  // The sections that these books have in common.
  static constexpr int kTituloGrade = 8, kLinhaGrade = 9, kTituloBloco = 10, kLinhaBloco = 11, kFimBloco = 12, kTexto = 13, kColunasGrade = 14,
                       kTituloRecolher = 19, kLinhaRecolher = 20, kFim = 21;

  // `livro` says what closes a crossed-out page and whether days before the first closed period are told.
  TLivroICMSEstado(TnrwReport& report, TConfigLivroEstado estado,
                   TConfigLivro livro = {.PaginaRiscada = {.Fim = kFim}, .AvisarDiasAnteriores = false});

  virtual void ApurarPeriodo() { FDM.Executar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado.Inicial); }
  virtual TMovimentoCFOP LerMovimento() = 0;
  virtual void ImprimirMovimento() { ImprimirGrades(LerMovimento()); }
  // Finds the period's assessment in FDM.
  virtual void ImprimirApuracao() = 0;
  // The pages of the states with substitution tax or DIFAL/FCP.
  virtual void ImprimirTributos();
  // A line of such a page. The amount stands on the first line of a text.
  void ImprimirLinhaTributo(const std::string& texto, const std::string& valor) const;

  int SecaoLinhaBloco() const override { return kLinhaBloco; }
  void IniciarEstab() override;
  void ImprimirPeriodo() override;

  // --- Entries and exits ---

  // What the closing has stored for the months of the period, without what belongs to other periods alone.
  TMovimentoCFOP LerTotaisDosMeses();
  TMovimentoCFOP LerTotais(const TDatasPeriodo& dias) { return LerTotais(dias, dias); }
  TMovimentoCFOP LerTotais(const TDatasPeriodo& dias, const TDatasPeriodo& livres);
  // Or a result of the provider, described by the establishment's table of CFOPs.
  TLinhasCFOP LerLinhasDescritas(const char* resultado, const TColunasCFOP& colunas);
  // Prints both directions, with their totals between the lines.
  void ImprimirGrades(const TMovimentoCFOP& movimento);
  // The crossed-out pages of a month without entries and exits.
  void ImprimirMesSemMovimento();

  // The parts, for a book that prints its movement in another way: the titles of the grid at the top of its next pages,
  virtual TTitulosRepetidos::TLista TitulosNoAlto() const { return FConfigEstado.Titulos; }
  // and its beginning, under the lines of another grid or on the page that the first line opens.
  void IniciarGrade(const TGradeCFOP& grade, const TLinhasCFOP& linhas);
  TGradeCFOP Grade() const;
  void ImprimirPaginaSemMovimento(std::string_view titulo);

  // --- Assessment ---

  // Lines in the order of the provider, among them the titles of blocks: those without an amount, unless `titulo` tells
  // them in another way.
  void ListarResumoComTitulos(TnClientDataSet& apuracao, std::string_view operacao, std::string_view valor, const std::function<bool()>& titulo = {});
  // Blocks in the order given, of lines by their OPERACAO, each behind its number; one without lines is left out.
  void ListarBlocosNumerados(TnClientDataSet& apuracao, std::string_view numero, std::span<const TBlocoApuracao> blocos);
  void ImprimirCabecalhoResumo(std::string_view titulo);
  void ImprimirNotas(int operacao);
  // The tax to pay that the provider has computed, by its code or by code and variation.
  void ListarImpostoRecolher(std::string_view resultado, const char* valor = "ValorDebito", bool com_variacao = false);
  // The same for other rows; `preencher` sets the values of the current one.
  void ListarImpostoRecolher(TnClientDataSet& impostos, const std::function<void()>& preencher);

  const TConfigLivroEstado FConfigEstado;
  TnDMPowerParam FDM;

 private:
  static TConfigLivro DeEstado(TConfigLivro config);

  std::optional<TTributosPorEstado> FTributos;  // made with the first such page: some books have none
  TTabelaCFOP FCFOPs;
  TNotasApuracao FNotas;
};
