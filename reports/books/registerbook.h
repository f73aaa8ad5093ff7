// A register of documents: a legal book over calendar periods whose page can lie in landscape, printed on its own
// or inside a composite book, which then gives its title and book type. Its postings and their sums come from one
// data provider.
//
// The other classes here print what stands in it: TLinhaDocumento the lines of a document, TTotaisDocumentos the totals
// under them, TResumos the monthly summaries, TListagemOperacoes the postings that are listed apart, TBlocosEntradas what
// follows in entries alone. TDetalheIPI knows the IPI within the amounts. Registers of entries alone start from TLivroEntradas.
#pragma once

#include "reports/books/ipi/ipimovement.h"
#include "reports/books/operationlisting.h"
#include "reports/books/pagesetup.h"
#include "reports/books/summaries.h"
#include "reports/shared/legalbook.h"
#include "reports/shared/observations.h"

class TLivroRegistro : public TLivroFiscal {
 public:
  void DepoisConfigurar(TWinControl& parent) override;

 protected:
  struct TConfigRegistro {
    const char* Titulo;  // empty where the layout has it
    // Shapes that cross the lines of a crossed-out page, and are hidden there.
    TStrings OcultasRetrato, OcultasPaisagem;
    // What changes in landscape, in the text and in the graphic layout. Without any, the page stays as the layout has it.
    std::span<const TAjustePagina> AjustesTexto, AjustesGrafico;
    bool SempreCarta = false;  // portrait prints on letter paper too
    // Each page of observations begins with their title, in the graphic layout; else with a rule, and the title stands once.
    bool RepeteTituloObservacoes = true;
  };
  TLivroRegistro(TnrwReport& report, TConfigLivro config, TConfigRegistro registro);

  // The blocks whose column titles each page header repeats.
  enum class TBlocoRegistro { Observacoes, Documentos, Resumos, OperacoesGO, Emitentes };

  int TipoLivro() const override { return RepParamInteger("pTipoLivro", FConfig.TipoLivro); }
  void LerParametros() override;
  void ValidarParametros() override;
  bool ImprimeInativo() override = 0;
  bool IniciarPeriodo() override;
  void ImprimirPeriodoSemMovimentacao(bool reservado = false) override;
  TPaginaRiscada PaginaRiscada(bool reservado) const override;
  std::string ModuloTermo() const override;

  // A register without a layout for it never lies in landscape.
  bool Paisagem() const { return !FRegistro.AjustesGrafico.empty() && RepParamBoolean("pOrientacao"); }

  // Asks the provider for these lists, and for the totals and party data that the user has chosen.
  void PedirLancamentos(std::initializer_list<const char*> listas);
  // Runs it for the establishment, and shows all its postings in the order in which they come, with the accounting values of
  // their CFOPs.
  TnClientDataSet& LerLancamentos(const TDatasPeriodo& dias);
  // Whether there was IPI among them.
  bool TemIPI() { return FDMFisco.Parametros().GetValues(kResultTemIPI) == "1"; }
  // The condition of the period's rows.
  std::string NoPeriodo() const;
  // Shows them; false when there are none.
  bool FiltrarPeriodo(TnClientDataSet& linhas) const;
  // The same for totals, of which the summaries show those of the register's taxes.
  bool FiltrarTotais(TnClientDataSet& totais, const char* impostos = kImpostosDoLivro) const;
  // Joins each posting's substitution tax among the documents into one row, and before that takes out the postings that
  // are listed by operation; `listados` is empty for none. Leaves the postings in another order and filter.
  void SepararLancamentos(TnClientDataSet& lancamentos, const std::string& documentos, TListagemOperacoes& listagem, const std::string& listados);
  // The establishment takes its products' IPI and substitution tax out of the ICMS columns.
  bool DeduzProdutosDoICMS() const;
  // The period's movement of the products, by document, CFOP and rate.
  TPedidoMovimentoIPI PedidoMovimentoIPI() const;

  // Goes on with a block on a new page.
  void IniciarBloco(TBlocoRegistro bloco);
  void ImprimirResumos(const TResumos& resumos);
  void ImprimirObservacoes(TObservacoesLivro& observacoes, int secao_titulo);
  // The column titles of the summaries, in the graphic layout with these lines of theirs.
  void ImprimirTitulosResumo(const std::vector<const char*>& linhas) const;

  TnDMPowerParam FDMFisco{"TkTaxDPListarLctoFisFisco"};
  TBlocoRegistro FBloco = TBlocoRegistro::Documentos;

 private:
  static constexpr const char* kResultTemIPI = "pResultTemIPI";
  static TConfigLivro DeRegistro(TConfigLivro config);

  const TConfigRegistro FRegistro;
  std::optional<TScopedEvent<TnrwReport::TEvent>> FConfigurarPagina;
};
