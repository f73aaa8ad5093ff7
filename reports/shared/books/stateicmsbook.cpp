/*
 * Takes a period from the provider's assessment to the printed pages: ImprimirPeriodo runs FDM,
 * then the derived book prints its movement and its assessment from it, and the states' tax pages
 * follow. RepetirTitulos stores the sections that ImprimirTitulos prints on new pages, so a block
 * registers its titles and they must be cleared before the next one. Several blocks write to the
 * same report values, which therefore need setting again before a print.
 */
#include "reports/shared/books/stateicmsbook.h"

#include <utility>

#include "reports/shared/books/fitting.h"

// The base reads Asteriscos before estado is moved into FConfigEstado, and FDM takes its provider
// from there, so the order of the members in the class matters.
TLivroICMSEstado::TLivroICMSEstado(TnrwReport& report, TConfigLivroEstado estado)
    : TLivroFiscal(report, {.TipoLivro = 6,
                            .PaginaRiscada = {.Secao = kTexto,
                                              .Rotulo = "etiTexto",
                                              .Valor = "pTexto",
                                              .Fim = kFim,
                                              .Linhas = estado.Asteriscos,
                                              .Primeira = 2},
                            .ImpostosApurados = {kICMS},
                            .AvisarDiasAnteriores = false,
                            .AvisarPorPeriodo = true,
                            .DatasAntesDaPergunta = true,
                            .ErroDatas = "A data inicial deve ser inferior a data final.",
                            .CortarFim = true,
                            .NovoLivro = TNovoLivro::Nunca,
                            .CompletarVerso = false,
                            .AssinaturasPorTermo = true,
                            .ModoTexto = false}),
      FConfigEstado(std::move(estado)),
      FDM(FConfigEstado.Provedor),
      FTributos(*this, {.Titulos = TTributosPorEstado::kCorridos,
                        .SecoesTitulo = {kTituloBloco},
                        .Linha = kLinhaBloco,
                        .Fim = kFim,
                        .ImprimirLinha = [this](const std::string& texto, const std::string& valor) { ImprimirLinhaResumo(texto, valor); }}) {}

void TLivroICMSEstado::LerParametros() { FImpMovimento = RepParamInteger("pImprimirMovimento"); }

void TLivroICMSEstado::IniciarEstab() {
  TnCabecalhoRelatorio(Relatorio(), {}).Executar(FCodigoEmpresa);
  AtribuirDadosEstab();
}

void TLivroICMSEstado::ImprimirPeriodo() {
  FDM.SetParam("pDataInicial", FPeriodo.DataInicial);
  FDM.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  FDM.SetParam("pCodigoEstab", FCodigoEstab);
  FDM.Executar();
  ImprimirMovimento();
  // Cleared before the page ends, or the grid's titles would head the assessment too.
  RepetirTitulos({});
  RepEndOfPage(true);
  ImprimirApuracao();
  RepetirTitulos({});
  ImprimirTributos();
}

void TLivroICMSEstado::ImprimirTributos() {
  FTributos.Imprimir(FConfigEstado.Estado, FCodigoEmpresa, FCodigoEstab, FPeriodo.DataInicial, FPeriodo.DataFinal);
}

void TLivroICMSEstado::RepetirTitulos(std::vector<int> secoes, int paginas) {
  FTitulos = std::move(secoes);
  FPaginasComTitulos = paginas;
}

void TLivroICMSEstado::ImprimirTitulos() {
  // Counts down the new pages: with 2 given, two pages get the titles and the third gets none.
  // RepetirTitulos starts the count again.
  if (FPaginasComTitulos-- <= 0) return;
  for (const int secao : FTitulos) RepPrintSection(secao);
}

void TLivroICMSEstado::IniciarGrade(std::string_view operacao, std::string_view imposto) {
  RepParam("pTipoOp", operacao);
  RepParam("pTipoImposto", imposto);
  // Registered before the room is checked: where the page is ending or too full, the next one
  // prints the titles through ImprimirTitulos. Only where there is room are they printed here, so
  // they stand once in each case.
  RepetirTitulos(FConfigEstado.Titulos);
  if (Relatorio().FimPaginaPendente()) return;
  if (!Relatorio().CanPrintSection({{kTituloGrade}, {kColunasGrade}, {kLinhaGrade}})) return RepEndOfPage(true);
  for (const int secao : FConfigEstado.Titulos) RepPrintSection(secao);
}

TGradeCFOP TLivroICMSEstado::Grade() const {
  return {*this, {.Linha = kLinhaGrade,
                  .Rotulo = "pDescrCFOP",
                  .DescricaoLivre = FConfigEstado.DescricaoLivre,
                  .Medida = {kTituloBloco, 2},
                  .FimPagina = kFim,
                  .FimDescricao = kFim,
                  .DescricaoInteira = true,
                  .TotaisEmNegrito = ModoGrafico()}};
}

void TLivroICMSEstado::ImprimirPaginaSemMovimento(std::string_view titulo) {
  RepEndOfPage(true);
  RepetirTitulos({});
  RepParam("pTexto", "");
  RepParam("pTipoMovimento", titulo);
  RepPrintSection(kTituloGrade);
  // This empty line takes the place of the diagonal's first, which is why Primeira is 2: with
  // Asteriscos at 24 the first diagonal prints 23 lines.
  RepPrintSection(kTexto);
  ImprimirPeriodoSemMovimentacao();
  RepEndOfPage(true);
}

void TLivroICMSEstado::ImprimirCabecalhoResumo(std::string_view titulo) {
  constexpr const char* kColunas[] = {"pTexto", "pAuxiliar", "pValor"};
  const auto destacar = [&](bool negrito) {
    if (!ModoGrafico()) return;
    for (const auto coluna : kColunas) Relatorio().LabelByName(coluna).SetBold(negrito);
  };
  RepParam("pTipoResumo", titulo);
  RepParam("pTexto", FConfigEstado.TituloTexto);
  RepParam("pAuxiliar", FConfigEstado.TituloAuxiliar);
  RepParam("pValor", FConfigEstado.TituloValor);
  if (!Relatorio().CanPrintSection({{kTituloBloco}, {kFimBloco}, {kLinhaBloco}})) RepEndOfPage(true);
  // The column titles go through the same labels as the rows below them, so the bold has to be
  // taken off again.
  destacar(true);
  for (const int secao : {kTituloBloco, kLinhaBloco, kFimBloco}) RepPrintSection(secao);
  destacar(false);
}

// Sets all three values, so that a row without auxiliar doesn't repeat the one before.
void TLivroICMSEstado::ImprimirLinhaBloco(std::string_view texto, std::string_view valor, std::string_view auxiliar) const {
  RepParam("pTexto", texto);
  RepParam("pValor", valor);
  RepParam("pAuxiliar", auxiliar);
  RepPrintSection(kLinhaBloco);
}

void TLivroICMSEstado::ListarImpostoRecolher(TnClientDataSet& impostos, const std::function<void()>& preencher) {
  if (impostos.IsEmpty()) return ImprimirSeCouber(Relatorio(), kFim);
  // Keeps the title on one page with at least the first row.
  QuebrarSeNaoCouber(Relatorio(), {{kTituloRecolher}, {kLinhaRecolher}}, kFim);
  RepPrintSection(kTituloRecolher);
  // Registered after the title has printed; a page opened by that very print would otherwise show
  // it twice.
  RepetirTitulos({kTituloRecolher}, FConfigEstado.PaginasRecolher);
  RepParam("pOrigem", "");
  for (impostos.First(); !impostos.Eof(); impostos.Next()) {
    preencher();
    RepPrintSection(kLinhaRecolher);
  }
}

// The amount stands on the first line of a text.
void TLivroICMSEstado::ImprimirLinhaResumo(const std::string& texto, std::string valor) const {
  // The exchange hands over the amount once and leaves an empty text behind: three wrapped lines
  // with "10,00" get "10,00", "" and "".
  for (const std::string& linha : QuebrarTexto(Relatorio(), texto, "pTexto", FConfigEstado.LinhaLivre))
    ImprimirLinhaBloco(linha, std::exchange(valor, ""));
}
