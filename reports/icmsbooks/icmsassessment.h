// The ICMS assessment book of PR, AL, SC and RS, and that of the states without a book of their own: entries and exits
// by CFOP, the assessment in blocks, complementary information, observations, and a page for each state with
// substitution tax or DIFAL/FCP. A state's book gives its settings and overrides what it prints in another way.
#pragma once

#include "reports/icmsbooks/icmsbook.h"
#include "reports/shared/observations.h"
#include "reports/shared/operations.h"

struct TConfigApuracaoICMS {
  std::vector<TTituloOperacao> Titulos = {{1750, kDebitoImposto}, {1754, kCreditoImposto}, {1760, kApuracaoSaldos}};
  const char* Provedor = nullptr;  // assesses a period; by default one that is named after the state
  TDirecaoGrade Entradas = kGradeEntradas;
  TDirecaoGrade Saidas = kGradeSaidas;
  bool ListarPessoas = false;     // under a line of the assessment, the party and the document behind it
  int DescricaoLivre = 38;        // longer descriptions of CFOPs wrap to their label; the line break counts
  int ObservacaoLivre = 115;      // the same for observations
  bool IgnorarIcmsDifa = false;   // asked of the substitution tax
  bool SubTributPropria = false;  // that of the book's own state does not come from the provider of the others
};

class TLivroApuracaoICMS : public TLivroICMS {
 protected:
  TLivroApuracaoICMS(TnrwReport& report, TConfigApuracaoICMS apuracao, TConfigLivro livro = {.AssinaturasPorTermo = true});

  // The sections that these books have in common. In the text layout kFimBloco closes the grid too, and kFimGrade is a
  // line of an observation.
  static constexpr int kTitulosGrade = 9, kLinhaGrade = 10, kFimGrade = 11, kTexto = 12, kTituloBloco = 13, kLinhaBloco = 14, kFimBloco = 15,
                       kFimPagina = 17, kContinuacao = 19, kSemMovimento = 23;
  static constexpr int kMedida = 18;  // never printed: what one more line needs

  void LerParametros() override;
  int SecaoLinhaBloco() const override { return kLinhaBloco; }
  void IniciarEstab() override { AtribuirDadosEstab(); }
  void ImprimirPeriodo() override;
  void ImprimirPeriodoSemMovimentacao(bool reservado = false) override;

  virtual void ApurarImposto();
  // The lines of the grid, from the postings in FDMFisco.
  virtual TMovimentoCFOP LerMovimento() { return LerLancamentos(FDMFisco, {}); }
  virtual void ListarMovimento(const TMovimentoCFOP& movimento);
  // The assessment: its rows before any of them prints, the title of a block, and the lines.
  virtual void ListarResumo();
  virtual void PrepararResumo(TnClientDataSet&) {}
  // Above so many lines, which stay with it.
  virtual void ImprimirTituloResumo(const TTituloOperacao& titulo, TVezes linhas);
  virtual bool EhDetalhe(int classificacao) const { return classificacao != 0; }
  // None for a detail that doesn't print.
  virtual std::optional<std::string> TextoDetalhe(const TnClientDataSet& /*resumo*/, const std::string& descricao) const { return "- " + descricao; }
  virtual int LinhasDoTexto(const std::string& /*texto*/) const { return 1; }
  // Makes room for lines that stay together. A block goes on below a continuation header.
  virtual void AbrirEspacoResumo(int linhas) const;
  virtual void ImprimirLinhaResumo(const std::string& texto, const std::string& valor, const std::string& auxiliar = {});
  // Between the assessment and the observations.
  virtual void ListarInfoCompl() {}
  // A line on the page of a state, and the room for lines that stay together there.
  void AbrirEspacoTributo(int linhas) const;
  virtual void ImprimirLinhaTributo(const std::string& texto, const std::string& valor);
  // For SubTributPropria: whether there is any in the period, and its block.
  virtual bool TemSubTributNoEstado() { return false; }
  virtual void ImprimirSubTributNoEstado(const std::string& /*titulo*/) {}

  void DefinirTitulos(const TDirecaoGrade& direcao) const;
  // Above a grid of these lines that begins on a page with others.
  void RepetirTitulosGrade(const TLinhasCFOP& linhas);
  void ImprimirGrade(const TDirecaoGrade& direcao, const TLinhasCFOP& linhas) const;
  // The rows that the assessment shows.
  void ImprimirResumo(TnClientDataSet& resumo);

  std::string FEstado;
  const TConfigApuracaoICMS FApuracao;
  TLancamentosICMS FDMFisco;
  std::optional<TnDMPowerParam> FDMTotalICMS;

 private:
  static TConfigLivro DeApuracao(TConfigLivro config);
  TGradeCFOP Grade() const;
  void ListarEmPaginas(const TDirecaoGrade& direcao, const TLinhasCFOP& linhas);
  void ListarEmUmaGrade(const TMovimentoCFOP& movimento);
  void ImprimirSemMovimento(const char* aviso) const;
  std::string TextoPessoa(const TnClientDataSet& resumo);
  void ImprimirObservacao();

  TObservacoesLivro FObservacoes;
  TTributosPorEstado FTributos;
  std::map<int, std::string> FPessoas;  // those named in the pass
};
