/*
 * Prints the return that the provider in FDM computes for a month. IniciarPeriodo runs the
 * provider and tells whether there is something to print; ImprimirPeriodo then prints the blocks
 * of the derived book and the pages of taxes by state. LerParametros has to run earlier, as it
 * creates FTributos. The printing methods take most section numbers from Secoes(), which picks one
 * of two tables by layout.
 */
#include "reports/icmsbooks/returnbook.h"

const TLivroDeclaracaoICMS::TSecoes TLivroDeclaracaoICMS::kGrafico{
    .TituloGrade = 8,
    .ColunasGrade = kFim,
    .LinhaGrade = 9,
    .Separador = 13,
    .TituloBloco = {10, kFim},
    .LinhaBloco = 11,
    .FimBloco = kFim,
    .TituloTabela = 15,
    .LinhaTabela = 16,
    .PaginaRiscada = {.Secao = 17, .Rotulo = "etiTexto", .Valor = "pTexto", .Fim = kFim, .FimNoTexto = true, .Primeira = 2}};
// Here section 15 closes both the columns of the grid and a block, while the graphic layout uses
// kFim for both.
const TLivroDeclaracaoICMS::TSecoes TLivroDeclaracaoICMS::kTexto{
    .TituloGrade = 9,
    .ColunasGrade = 15,
    .LinhaGrade = 10,
    .Separador = 0,
    .TituloBloco = {13},
    .LinhaBloco = 14,
    .FimBloco = 15,
    .TituloTabela = 20,
    .LinhaTabela = 21,
    .PaginaRiscada = {.Secao = 24, .Rotulo = "etiTexto", .Valor = "pTexto", .Linhas = 20}};

TLivroDeclaracaoICMS::TLivroDeclaracaoICMS(TnrwReport& report, TConfigDeclaracao declaracao, TConfigLivro livro)
    : TLivroICMS(report, DeDeclaracao(std::move(livro))), FDeclaracao(std::move(declaracao)) {
  // Without a provider FDM stays empty, and IniciarPeriodo skips each period until the derived
  // book has set it.
  if (FDeclaracao.Provedor) FDM.emplace(FDeclaracao.Provedor);
}

// These settings replace what the derived book passes in; others, such as ModoTexto, go through
// unchanged.
TConfigLivro TLivroDeclaracaoICMS::DeDeclaracao(TConfigLivro config) {
  config.AvisarPorPeriodo = true;
  config.CortarFim = true;
  config.NovoLivro = TNovoLivro::Nunca;
  config.CompletarVerso = false;
  config.AssinaturasPorTermo = true;
  return config;
}

void TLivroDeclaracaoICMS::LerParametros() {
  TLivroICMS::LerParametros();
  // Built here and not in the constructor because Secoes() depends on the mode of the report.
  // Another call builds it anew with the sections then valid.
  FTributos.emplace(*this, TTributosPorEstado::TConfig{
                               .Titulos = TTributosPorEstado::kEspacados,
                               .SecoesTitulo = Secoes().TituloBloco,
                               .Linha = Secoes().LinhaBloco,
                               .Fim = kFim,
                               .ImprimirLinha = [this](const std::string& texto, const std::string& valor) { ImprimirLinhaBloco(texto, valor); },
                               .IgnorarIcmsDifa = true,
                               .OrdemDifal = FDeclaracao.OrdemDifal});
}

bool TLivroDeclaracaoICMS::IniciarPeriodo() {
  if (!FDM) return false;
  if (FDeclaracao.PodeFaltar) FDM->SetParam("pExisteApuracao", "");  // the answer for the month before
  FDM->Executar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado.Inicial);
  // Only the answer "0" means not assessed. An empty answer, as left by the reset above, counts as
  // assessed.
  const bool existe = !FDeclaracao.PodeFaltar || FDM->Parametros().GetValues("pExisteApuracao") != "0";
  if (!existe) AvisarNaoApurado(FPeriodo.Ativo);
  return existe;
}

void TLivroDeclaracaoICMS::ImprimirPeriodo() {
  ImprimirBlocos();
  // Ends the titles of the last block, which would otherwise be repeated on the pages of the
  // taxes.
  FTitulos.Encerrar();
  const std::string estado = FDeclaracao.Estado ? FDeclaracao.Estado : RepParam("pEstado");
  FTributos->Imprimir(estado, FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado);
}

// --- Entries and exits ---

void TLivroDeclaracaoICMS::ImprimirGrade(const TDirecaoGrade& direcao, const TLinhasCFOP& linhas) {
  const TSecoes& secoes = Secoes();
  const bool grafico = !SecoesDeTexto();
  MostrarTitulos(Separados() ? direcao.Titulo : kTituloConjunto, direcao.Operacao, direcao.Imposto);
  const TGradeCFOP grade(*this, {.Linha = secoes.LinhaGrade,
                                 .Rotulo = "etiDescrCFOP",
                                 .CodigoComPonto = FDeclaracao.CodigoComPonto,
                                 .DescricaoLivre = FDeclaracao.DescricaoLivre,
                                 .Medida = {MedidaGrade()},
                                 .FimPagina = grafico ? kFim : 0,
                                 .LinhaEmBranco = FDeclaracao.LinhaEmBranco});
  // Checked before the titles are printed, so that they don't stand alone at the foot of a page.
  if (!grade.CabeSob(linhas.front(), {secoes.TituloGrade}, {secoes.ColunasGrade})) RepEndOfPage(true);
  FTitulos.Imprimir({{secoes.TituloGrade}, {secoes.ColunasGrade}});
  // Ending the titles right after their first print leaves further pages of this grid without
  // them.
  if (!FDeclaracao.RepetirTitulos || !grafico) FTitulos.Encerrar();
  grade.Imprimir(linhas, direcao.TotalGeral);
  FTitulos.Encerrar();
}

void TLivroDeclaracaoICMS::SepararGrades(bool com_saidas) const {
  ImprimirSeCouber(kFim);
  if (Separados()) RepEndOfPage(true);
  else if (com_saidas) ImprimirSeparador(Secoes().Separador);
}

void TLivroDeclaracaoICMS::ImprimirSeparador(int secao) const {
  const TSecoes& secoes = Secoes();
  // The second number of a pair is how often the section must fit. Separator 13 gives {13, 1}; a
  // layout without one gives {0, 0}, which asks for no room.
  QuebrarSeNaoCouber({{secao, secao > 0}, {secoes.TituloGrade}, {secoes.ColunasGrade}, {MedidaGrade()}});
  ImprimirSeCouber(secao);
}

void TLivroDeclaracaoICMS::ImprimirMesSemMovimento() {
  if (Separados()) {
    ImprimirSemMovimento(FDeclaracao.Entradas);
    ImprimirSemMovimento(FDeclaracao.Saidas);
  } else {
    MostrarTitulos(kTituloConjunto);
    ImprimirPaginaVazia({8, kFim, 17});
  }
}

void TLivroDeclaracaoICMS::ImprimirSemMovimento(const TDirecaoGrade& direcao) {
  // The direction is told by its address, so the argument must be the member of FDeclaracao
  // itself. A copy of the entries would get the title of the exits.
  MostrarTitulos(&direcao == &FDeclaracao.Entradas ? "E N T R A D A S" : "S A Í D A S", direcao.Operacao, direcao.Imposto);
  ImprimirPaginaVazia({8, kFim, 17});
}

// --- Blocks ---

void TLivroDeclaracaoICMS::ImprimirTituloBloco(std::string_view titulo) const {
  QuebrarSeNaoCouber({{Secoes().TituloBloco.front()}, {Secoes().LinhaBloco}, {Secoes().FimBloco}});
  RepParam("pTipoResumo", titulo);
  RepPrintSections(Secoes().TituloBloco);
}

void TLivroDeclaracaoICMS::FecharBlocos() const {
  ImprimirSeCouber(kFim);
  // In the graphic layout both are section 12, and the test keeps it from being printed twice. The
  // text layout goes on to 15.
  if (Secoes().FimBloco != kFim) ImprimirSeCouber(Secoes().FimBloco);
}
