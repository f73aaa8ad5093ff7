/*
 * Prints a period of the assessment book in a fixed order: grids of entries and exits, the
 * assessment, complementary information, observations and the pages of the states. FDMFisco
 * supplies the grids and FDMTotalICMS the assessment, and both run before the first section
 * prints. FTitulos is shared by all the parts, so ImprimirPeriodo ends its repeated titles between
 * them. Lines of the assessment and of the state pages first ask for room, which may break the
 * page, and only then print. The state books step in through the virtual methods.
 */
#include "reports/icmsbooks/icmsassessment.h"

#include "reports/shared/hiddenshapes.h"

// FObservacoes and FTributos take settings from FApuracao, which must stay declared before them so
// that it is already built. The settings of FTributos hold callbacks to this book, through which
// its virtual methods decide how lines look and how many rows a text takes.
TLivroApuracaoICMS::TLivroApuracaoICMS(TnrwReport& report, TConfigApuracaoICMS apuracao, TConfigLivro livro)
    : TLivroICMS(report, DeApuracao(std::move(livro))),
      FApuracao(std::move(apuracao)),
      FObservacoes(*this, {.Valor = "pTexto",
                           .Rotulo = "etiTexto",
                           .Linha = kTexto,
                           .Medida = kTituloBloco,
                           .Fim = kFimPagina,
                           .LinhaTexto = kFimGrade,
                           .TextoLivre = FApuracao.ObservacaoLivre}),
      FTributos(*this, {.Titulos = TTributosPorEstado::kEspacados,
                        .SecoesTitulo = {kTituloBloco},
                        .Linha = kLinhaBloco,
                        .Fim = kFimBloco,
                        .ImprimirLinha = [this](const std::string& texto, const std::string& valor) { ImprimirLinhaTributo(texto, valor); },
                        .LinhasDoTexto = [this](const std::string& texto) { return LinhasDoTexto(texto); },
                        .TemNoEstado = FApuracao.SubTributPropria ? [this] { return TemSubTributNoEstado(); } : std::function<bool()>(),
                        .ImprimirNoEstado = [this](const std::string& titulo) { ImprimirSubTributNoEstado(titulo); },
                        .IgnorarIcmsDifa = FApuracao.IgnorarIcmsDifa}) {}

TConfigLivro TLivroApuracaoICMS::DeApuracao(TConfigLivro config) {
  TPaginaRiscada& pagina = config.PaginaRiscada;
  pagina.Secao = kTexto;
  pagina.Fim = kFimPagina;
  return config;
}

void TLivroApuracaoICMS::LerParametros() {
  TLivroICMS::LerParametros();
  FEstado = RepParam("pEstado");
  // A provider named in the settings wins; otherwise the name is built from the state, so "PR"
  // gives TkTaxDPListarTotalICMSPR. This needs FEstado, which is read just above.
  FDMTotalICMS.emplace(FApuracao.Provedor ? FApuracao.Provedor : "TkTaxDPListarTotalICMS" + FEstado);
  // Starts every pass with no names kept, so that changed data of a party are read again.
  FPessoas.clear();
}

void TLivroApuracaoICMS::ImprimirPeriodo() {
  // Before anything of the period prints, both providers run.
  FDMFisco.Executar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado);
  ApurarImposto();
  // The grid titles return on each page until the movement is complete; Encerrar then stops them
  // before the assessment.
  FTitulos.Repetir({{kTitulosGrade}});
  ListarMovimento(LerMovimento());
  FTitulos.Encerrar();
  ListarResumo();
  ListarInfoCompl();
  FTitulos.Encerrar();
  ImprimirObservacao();
  FTitulos.Encerrar();
  FTributos.Imprimir(FEstado, FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado);
}

void TLivroApuracaoICMS::ImprimirPeriodoSemMovimentacao(bool reservado) {
  // Turned on here too, since this notice can also print outside ListarMovimento, where nothing
  // has set the titles to repeat.
  FTitulos.Repetir({{kTitulosGrade}});
  TLivroICMS::ImprimirPeriodoSemMovimentacao(reservado);
}

// --- Entries and exits ---

void TLivroApuracaoICMS::DefinirTitulos(const TDirecaoGrade& direcao) const {
  MostrarTitulos(FImpMovimento == EmUmaGrade ? kTituloConjunto : direcao.Titulo, direcao.Operacao, direcao.Imposto);
}

void TLivroApuracaoICMS::ListarMovimento(const TMovimentoCFOP& movimento) {
  if (FImpMovimento == EmUmaGrade) return ListarEmUmaGrade(movimento);
  ListarEmPaginas(FApuracao.Entradas, movimento.Entradas);
  ListarEmPaginas(FApuracao.Saidas, movimento.Saidas);
}

void TLivroApuracaoICMS::ListarEmPaginas(const TDirecaoGrade& direcao, const TLinhasCFOP& linhas) {
  // The titles are set before the page break, so that those returning on the new page already
  // belong to this direction.
  DefinirTitulos(direcao);
  if (FImpMovimento == EmPaginas) RepEndOfPage(true);
  if (linhas.empty()) ImprimirPeriodoSemMovimentacao();
  else ImprimirGrade(direcao, linhas);
}

void TLivroApuracaoICMS::ListarEmUmaGrade(const TMovimentoCFOP& movimento) {
  const auto& [entradas, saidas] = movimento;
  if (!entradas.empty()) {
    DefinirTitulos(FApuracao.Entradas);
    ImprimirGrade(FApuracao.Entradas, entradas);
  }
  DefinirTitulos(FApuracao.Saidas);
  // If both directions are empty, one notice stands for the whole period. If only the exits are,
  // their notice follows the grid of entries. If only the entries are, the exits print first and
  // the notice for the entries comes last.
  if (saidas.empty()) return entradas.empty() ? ImprimirPeriodoSemMovimentacao() : ImprimirSemMovimento("Saídas Sem Movimento");
  RepetirTitulosGrade(saidas);
  ImprimirGrade(FApuracao.Saidas, saidas);
  if (entradas.empty()) ImprimirSemMovimento("Entradas Sem Movimento");
}

void TLivroApuracaoICMS::RepetirTitulosGrade(const TLinhasCFOP& linhas) {
  FTitulos.Repetir({{kTitulosGrade}});
  // The titles and the first line must fit together; otherwise the grid begins on a new page.
  if (!Grade().CabeSob(linhas.front(), {kTitulosGrade})) RepEndOfPage(true);
  // With a page end pending, the new page brings the titles through FTitulos, and printing them
  // here as well would show them twice.
  if (!Relatorio().FimPaginaPendente()) RepPrintSection(kTitulosGrade);
}

TGradeCFOP TLivroApuracaoICMS::Grade() const {
  return {*this,
          {.Linha = kLinhaGrade,
           .Rotulo = "etiDescrCFOP",
           .CodigoComPonto = true,
           .DescricaoLivre = FApuracao.DescricaoLivre,
           .Medida = {kMedida},
           .FimPagina = ModoGrafico() ? kFimGrade : kLinhaGrade,
           .LinhaEmBranco = TGradeCFOP::TEmBranco::AposOrigem}};
}

void TLivroApuracaoICMS::ImprimirGrade(const TDirecaoGrade& direcao, const TLinhasCFOP& linhas) const {
  Grade().Imprimir(linhas, direcao.TotalGeral);
  ImprimirSeCouber(ModoGrafico() ? kFimGrade : kFimBloco);
}

void TLivroApuracaoICMS::ImprimirSemMovimento(const char* aviso) const {
  RepParam("pSemMov", aviso);
  RepPrintSection(kSemMovimento);
}

// --- Assessment ---

void TLivroApuracaoICMS::ApurarImposto() {
  FDMTotalICMS->Executar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado);
  TnClientDataSet& resumo = FDMTotalICMS->FindComponent("cdsDados");
  resumo.SetFilter("");  // of the period before
  // Puts the line of an operation, with class 0, ahead of its details with higher classes: 1750/0,
  // 1750/1, 1754/0. ImprimirResumo relies on this order, since it prints the rows as they come and
  // opens a block at the line.
  if (!resumo.IsEmpty()) resumo.SetIndexFieldNames("CODIGOOPERACAOFIS;CLASSIF;SEQUENCIA");
}

void TLivroApuracaoICMS::ListarResumo() {
  TnClientDataSet& resumo = FDMTotalICMS->FindComponent("cdsDados");
  // Tested before the page break, so that a period without an assessment doesn't leave an empty
  // page.
  if (resumo.IsEmpty()) return;
  // Runs before the break and the first line, so a state's book can still change the rows or their
  // order.
  PrepararResumo(resumo);
  RepEndOfPage(true);
  ImprimirResumo(resumo);
}

void TLivroApuracaoICMS::ImprimirResumo(TnClientDataSet& resumo) {
  FTitulos.Encerrar();
  RepParam("pTipoMovimento", "");
  // ImprimirObservacao hides this line on its continuation pages, so it has to be shown again for
  // the next assessment.
  if (ModoGrafico()) Relatorio().ShapeByName("Linha1D11").SetVisible(true);
  for (resumo.First(); !resumo.Eof(); resumo.Next()) {
    const std::string descricao = RetirarSinais(resumo["DESCROPERACAOFIS"].AsString()), valor = Dinheiro(resumo["VALORTOTAL"].AsFloat());
    const bool detalhe = EhDetalhe(resumo["CLASSIF"].AsInteger());
    // Without a text the detail and its amount are left out, but the party of that row can still
    // print.
    const std::optional<std::string> texto = detalhe ? TextoDetalhe(resumo, descricao) : descricao;
    const std::string pessoa = FApuracao.ListarPessoas ? TextoPessoa(resumo) : "";
    // An amount stays with the party behind it.
    const int linhas = (texto ? LinhasDoTexto(*texto) : 0) + (pessoa.empty() ? 0 : LinhasDoTexto(pessoa));
    bool com_titulo = false;
    // Details never open a block. The search goes on after a match, so an operation listed twice
    // in the settings gets both titles.
    for (const TTituloOperacao& titulo : FApuracao.Titulos) {
      if (detalhe || titulo.Operacao != resumo["CODIGOOPERACAOFIS"].AsInteger()) continue;
      // Closes the block above; at the first row there is none.
      if (resumo.RecNo() > 1) ImprimirSeCouber(kFimBloco);
      // The title reserves its own room together with the lines of the row. By default, a text and
      // a party take one line each, so a row with both needs the title and two lines to fit.
      ImprimirTituloResumo(titulo, {kLinhaBloco, linhas});
      com_titulo = true;
    }
    // Without a title, the room for the whole row is asked for here, before its first line prints;
    // the check for each line comes later, in ImprimirLinhaResumo, and can't keep text and party
    // together.
    if (!com_titulo) AbrirEspacoResumo(linhas);
    if (texto) ImprimirLinhaResumo(*texto, detalhe ? "" : valor, detalhe ? valor : "");
    if (!pessoa.empty()) ImprimirLinhaResumo(pessoa, "");
  }
  ImprimirSeCouber(kFimBloco);
}

void TLivroApuracaoICMS::ImprimirTituloResumo(const TTituloOperacao& titulo, TVezes linhas) {
  QuebrarSeNaoCouber({{kTituloBloco}, linhas});
  RepParam("pTipoResumo", titulo.Titulo);
  RepPrintSection(kTituloBloco);
}

void TLivroApuracaoICMS::AbrirEspacoResumo(int linhas) const {
  // The continuation header belongs only to a page that was just broken, and only to the graphic
  // layout.
  if (QuebrarSeNaoCouber({{kLinhaBloco, linhas}}, kFimBloco) && ModoGrafico()) RepPrintSection(kContinuacao);
}

void TLivroApuracaoICMS::ImprimirLinhaResumo(const std::string& texto, const std::string& valor, const std::string& auxiliar) {
  AbrirEspacoResumo(1);
  ImprimirLinhaBloco(texto, valor, auxiliar);
}

// Only companies and rural producers are named.
std::string TLivroApuracaoICMS::TextoPessoa(const TnClientDataSet& resumo) {
  // A row needs both a party and a positive sequence number to be named.
  if (resumo["CODIGOPESSOA"].IsNull() || resumo["SEQUENCIA"].AsInteger() <= 0) return "";
  const int codigo = resumo["CODIGOPESSOA"].AsInteger();
  // The entry is made even if the query finds nobody, and then stays empty. A party is thus looked
  // up once per pass, whether or not it is to be named.
  const auto [pessoa, nova] = FPessoas.try_emplace(codigo);
  if (nova) {
    const auto dados =
        PegarValoresCampos("PESSOA", "NOMEPESSOA, INSCRESTAD", "CODIGOPESSOA = " + IntToStr(codigo) + " and (TIPOINSCR > 1 or PRODUTRURAL = 1)");
    if (!dados.empty()) pessoa->second = dados[0].AsString() + "  " + dados[1].AsString();
  }
  if (pessoa->second.empty()) return "";
  // The document and its date differ from row to row, so they are added here and not kept with the
  // name.
  return pessoa->second + " pela NF Nr. " + resumo["NUMERONF"].AsString() + "  " + resumo["DATALCTOFIS"].AsString();
}

void TLivroApuracaoICMS::AbrirEspacoTributo(int linhas) const {
  // Counts the closing section as well as the lines, so that the block can still be closed on the
  // same page.
  if (QuebrarSeNaoCouber({{kLinhaBloco, linhas}, {kFimBloco}}, kFimBloco)) RepPrintSection(kFimPagina);
}

void TLivroApuracaoICMS::ImprimirLinhaTributo(const std::string& texto, const std::string& valor) {
  AbrirEspacoTributo(1);
  ImprimirLinhaBloco(texto, valor, "");
}

// --- Observations ---

void TLivroApuracaoICMS::ImprimirObservacao() {
  // Without observations nothing prints, not even the heading.
  if (!FObservacoes.Carregar(FConfig.TipoLivro, FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado)) return;
  // Room for twice the height of the title, so that it doesn't end up alone at the foot of the
  // page.
  QuebrarSeNaoCouber({{kTituloBloco, 2}});
  if (ModoGrafico()) Relatorio().LabelByName("etiTexto").SetAlignment(TAlignment::Left);
  // Bound to this scope, like the event below: both have to be alive while FObservacoes.Imprimir
  // runs.
  const TFormasOcultas ocultas(*this, {"etiLinhaVerticalResumo"});
  RepParam("pTipoResumo", "O B S E R V A Ç Õ E S");
  RepPrintSection(kTituloBloco);
  // Set after the heading has printed, so the continuation appears only from the next page on.
  // ImprimirPeriodo ends it before the state pages.
  if (ModoGrafico()) FTitulos.Repetir({{kContinuacao}});
  // They go on under the heading of the assessment, without its line between the columns.
  const TScopedEvent na_continuacao(Relatorio().OnBeforeSection, [this](int secao) {
    if (secao == kContinuacao) Relatorio().ShapeByName("Linha1D11").SetVisible(false);
  });
  FObservacoes.Imprimir();
}
