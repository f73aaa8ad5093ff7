/*
 * Holds what document registers share: settings, page layout, the provider's run, the selection of
 * its postings and the closing blocks. PedirLancamentos sets what the provider shall deliver, and
 * LerLancamentos then runs it; the methods after that narrow its datasets by filters. These
 * datasets belong to FDMFisco and are shared, so a filter, index or join set here stays in force
 * for the next reader. FBloco holds the current block and changes as the run goes from documents
 * to summaries and observations.
 */
#include "reports/books/registerbook.h"

#include "reports/shared/hiddenshapes.h"

TLivroRegistro::TLivroRegistro(TnrwReport& report, TConfigLivro config, TConfigRegistro registro)
    : TLivroFiscal(report, DeRegistro(std::move(config))), FRegistro(std::move(registro)) {}

// Overrides these three settings whatever the register passes. It is static because it prepares
// the base class's argument, before this object's own members exist.
TConfigLivro TLivroRegistro::DeRegistro(TConfigLivro config) {
  config.PerguntarNaNuvem = false;
  config.ErroDatas = "A Data Inicial deve ser menor que a Data Final!";
  config.CortarFim = true;
  return config;
}

void TLivroRegistro::DepoisConfigurar(TWinControl& parent) {
  TLivroFiscal::DepoisConfigurar(parent);
  if (FRegistro.AjustesGrafico.empty()) return;
  // Orientation and layout are read when the event runs, not here, so a later choice still counts.
  // Empty AjustesGrafico means no handler at all, even if AjustesTexto has entries.
  FConfigurarPagina.emplace(Relatorio().OnPageSetup, [this] {
    AjustarPagina(Relatorio(), Paisagem(), FRegistro.SempreCarta, ModoGrafico() ? FRegistro.AjustesGrafico : FRegistro.AjustesTexto);
  });
}

void TLivroRegistro::LerParametros() {
  if (FRelatorioComposto) return;
  // Titulo may be empty but not null, since its first character is read.
  if (*FRegistro.Titulo) RepParam("pTitulo", FRegistro.Titulo);
  RepParam("pTipoLivro", FConfig.TipoLivro);
}

std::string TLivroRegistro::ModuloTermo() const { return TLivroFiscal::ModuloTermo() + (Paisagem() ? "Landscape" : ""); }

void TLivroRegistro::ImprimirPeriodoSemMovimentacao(bool reservado) {
  FBloco = TBlocoRegistro::Documentos;  // a reserved back can follow another block
  // Has to live until the base class has printed the page, as it hides the shapes for that time.
  const TFormasOcultas ocultas(*this, Paisagem() ? FRegistro.OcultasPaisagem : FRegistro.OcultasRetrato);
  TLivroFiscal::ImprimirPeriodoSemMovimentacao(reservado);
}

TPaginaRiscada TLivroRegistro::PaginaRiscada(bool reservado) const {
  TPaginaRiscada pagina = TLivroFiscal::PaginaRiscada(reservado);
  if (!Paisagem()) return pagina;
  pagina.Linhas = 15;
  pagina.Passo = 4;
  return pagina;
}

void TLivroRegistro::ValidarParametros() { VerificarPeriodo(FDataInicial, FDataFinal, FConfig.ErroDatas); }

bool TLivroRegistro::IniciarPeriodo() {
  RepParam("pAno", YearOf(FPeriodo.Apurado.Inicial));
  FBloco = TBlocoRegistro::Documentos;
  return true;
}

// --- The provider's postings ---

void TLivroRegistro::PedirLancamentos(std::initializer_list<const char*> listas) {
  // Lists are only switched on here; one asked for earlier stays asked for. The user's choices
  // below are also sent as 0, so that an earlier choice does not linger.
  for (const char* lista : listas) FDMFisco.SetParam(lista, 1);
  constexpr std::pair<const char*, const char*> kPedidos[] = {
      {"pTotalEstado", "pTotaisEstado"}, {"pTotalCFOP", "pTotaisNatureza"}, {"pListarDadosPessoa", "pImprimirDadosPessoa"}};
  for (const auto& [do_provedor, do_livro] : kPedidos) FDMFisco.SetParam(do_provedor, RepParamBoolean(do_livro) ? 1 : 0);
  FDMFisco.SetParam("pDetalharIPI", RepParam("pDetalharIPI"));
}

TnClientDataSet& TLivroRegistro::LerLancamentos(const TDatasPeriodo& dias) {
  TnClientDataSet& lancamentos = FDMFisco.FindComponent("nClientDataSet");
  // A filter or index left by the period before would hide or reorder the new rows, also for
  // AtribuirContabil.
  lancamentos.SetFilter("");
  lancamentos.SetIndexFieldNames("");
  FDMFisco.SetParam(kResultTemIPI, "");  // a run without IPI says nothing
  FDMFisco.Executar(FCodigoEmpresa, FCodigoEstab, dias);
  AtribuirContabil(lancamentos);
  return lancamentos;
}

// Uses the dates of Apurado, whereas DeduzProdutosDoICMS and PedidoMovimentoIPI go by Ativo.
std::string TLivroRegistro::NoPeriodo() const {
  return "DataLctoFis >= " + ValorParaFiltro(FPeriodo.Apurado.Inicial) + " and DataLctoFis <= " + ValorParaFiltro(FPeriodo.Apurado.Final);
}

bool TLivroRegistro::FiltrarPeriodo(TnClientDataSet& linhas) const {
  linhas.SetFilter(NoPeriodo());
  return !linhas.IsEmpty();
}

// The filter stays on the dataset, also when the answer is false, and the summaries read the rows
// through it. A condition with "or" needs its own parentheses, because it is joined by "and".
bool TLivroRegistro::FiltrarTotais(TnClientDataSet& totais, const char* impostos) const {
  totais.SetFilter(NoPeriodo() + " and " + impostos);
  return !totais.IsEmpty();
}

// The order of steps matters. Separar copies its rows after the join that keeps operations apart,
// so the second join, which no longer does, cannot change the listing. Joining without that
// distinction first would leave the listing no operations to tell apart.
void TLivroRegistro::SepararLancamentos(TnClientDataSet& lancamentos, const std::string& documentos, TListagemOperacoes& listagem,
                                        const std::string& listados) {
  const std::string substituicao = "TipoImposto = 13 and " + documentos;
  if (!listados.empty()) {
    lancamentos.SetFilter(substituicao);
    JuntarSubstituicao(lancamentos, true);  // the listing tells operations apart
    lancamentos.SetFilter(listados);
    listagem.Separar(lancamentos, FDMFisco.FindComponent("cdsOperacaoFis"));
  }
  lancamentos.SetFilter(substituicao);
  JuntarSubstituicao(lancamentos);
}

bool TLivroRegistro::DeduzProdutosDoICMS() const {
  return TnOpcaoFiscal("ControleICMSSP", FCodigoEmpresa, FCodigoEstab, FPeriodo.Ativo.Final).AsBoolean("DetalharIPIProduto");
}

// EhSaida stays false, which asks for entries; a register of exits has to set it, as it also
// decides the key column that TProdutosDosLancamentos reads.
TPedidoMovimentoIPI TLivroRegistro::PedidoMovimentoIPI() const {
  return {.CodigoEmpresa = FCodigoEmpresa,
          .CodigoEstab = FCodigoEstab,
          .DataInicial = FPeriodo.Ativo.Inicial,
          .DataFinal = FPeriodo.Ativo.Final,
          .QuebrarPorAliquota = true};
}

// --- Blocks ---

void TLivroRegistro::IniciarBloco(TBlocoRegistro bloco) {
  // Comes before the change of block, so this call still works with the old one.
  RepEndOfPage(true);
  FBloco = bloco;
}

void TLivroRegistro::ImprimirResumos(const TResumos& resumos) {
  TnClientDataSet &por_estado = FDMFisco.FindComponent("cdsTotalEstado"), &por_cfop = FDMFisco.FindComponent("cdsTotalCFOP");
  // The filter is tried before the block starts, so a summary without rows costs no empty page.
  if (RepParamBoolean("pTotaisEstado") && FiltrarTotais(por_estado)) {
    IniciarBloco(TBlocoRegistro::Resumos);
    RepParam("pDescrDados", "RESUMO MENSAL DE OPERAÇÕES E PRESTAÇÕES POR ESTADO");
    resumos.ImprimirPorEstado(por_estado, FDMFisco.FindComponent("cdsEstado"));
  }
  if (RepParamBoolean("pTotaisNatureza") && FiltrarTotais(por_cfop)) {
    IniciarBloco(TBlocoRegistro::Resumos);
    RepParam("pDescrDados", "RESUMO MENSAL DE OPERAÇÕES E PRESTAÇÕES POR CFOP");
    resumos.ImprimirPorCFOP(por_cfop, FDMFisco.FindComponent("cdsCFOP"));
  }
}

void TLivroRegistro::ImprimirObservacoes(TObservacoesLivro& observacoes, int secao_titulo) {
  // Without observations the current block stays as it is.
  if (!observacoes.Carregar(TipoLivro(), FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado)) return;
  FBloco = TBlocoRegistro::Observacoes;
  // Never the title alone, nor twice where a new page begins with it.
  QuebrarSeNaoCouber({{secao_titulo}, {ModoGrafico() ? TResumos::kMedida : secao_titulo}});
  // With a page end pending, the header of the next page will bring the title, and printing it
  // here would repeat it.
  const bool no_cabecalho = ModoGrafico() && FRegistro.RepeteTituloObservacoes && Relatorio().FimPaginaPendente();
  if (!no_cabecalho) RepPrintSection(secao_titulo);
  observacoes.Imprimir();
}

void TLivroRegistro::ImprimirTitulosResumo(const std::vector<const char*>& linhas) const {
  const auto mostrar_linhas = [&](bool mostrar) {
    if (!ModoGrafico()) return;
    MostrarObjetos(linhas, mostrar);
  };
  // The lines are visible for this one section alone and hidden again afterwards; the text layout
  // has nothing to switch.
  mostrar_linhas(true);
  RepPrintSection(TResumos::kTitulos);
  mostrar_linhas(false);
}
