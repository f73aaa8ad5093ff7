/*
 * Prints a state's ICMS assessment period by period. ImprimirPeriodo sets the order: compute the
 * assessment, load the notes, print the grids of entries and exits, then the assessment itself,
 * and last the taxes by state. Derived books fill in these steps with the reading and listing
 * methods here, and FConfigEstado adjusts titles, notes and bold print. FTitulos is shared by the
 * steps, so it is ended after the movement and after the assessment.
 */
#include "reports/icmsbooks/stateicmsbook.h"

#include "reports/shared/columns.h"
#include "reports/shared/wrappedtext.h"

namespace {

constexpr TDirecaoGrade kEntradasEspacadas{"E N T R A D A S", "Crédito", "Creditado", "Total Geral Entradas"};
constexpr TDirecaoGrade kSaidasEspacadas{"S A Í D A S", "Débito", "Debitado", "Total Geral Saídas"};

// Their amounts stand in the auxiliary column.
constexpr TFaixa kOperacoesAuxiliares{23290, 23330};

}  // namespace

// FDM and FNotas are built from FConfigEstado, not from the parameter, which has been moved from
// by then. FConfigEstado must therefore be declared before them in the class.
TLivroICMSEstado::TLivroICMSEstado(TnrwReport& report, TConfigLivroEstado estado, TConfigLivro livro)
    : TLivroICMS(report, DeEstado(std::move(livro))),
      FConfigEstado(std::move(estado)),
      FDM(FConfigEstado.Provedor),
      FNotas(FConfigEstado.Estado, FConfigEstado.Notas) {}

// These settings win over those of the derived book. The label and parameter of the crossed-out
// page are added afterwards by TLivroICMS.
TConfigLivro TLivroICMSEstado::DeEstado(TConfigLivro config) {
  TPaginaRiscada& pagina = config.PaginaRiscada;
  pagina.Secao = kTexto;
  pagina.FimNoTexto = true;
  pagina.Primeira = 2;
  config.AvisarPorPeriodo = true;
  config.DatasAntesDaPergunta = true;
  config.ErroDatas = "A data inicial deve ser inferior a data final.";
  config.CortarFim = true;
  config.NovoLivro = TNovoLivro::Nunca;
  config.CompletarVerso = false;
  config.AssinaturasPorTermo = true;
  config.ModoTexto = 0;
  return config;
}

void TLivroICMSEstado::IniciarEstab() {
  AtribuirCabecalho();
  FCFOPs.SetEstab(FCodigoEmpresa, FCodigoEstab);
}

// The notes are loaded after the assessment has run and before the blocks that list them. The
// titles of the grid end before the page does, or they would head the first page of the
// assessment, and the title of the movement is cleared for the same reason.
void TLivroICMSEstado::ImprimirPeriodo() {
  ApurarPeriodo();
  FNotas.Carregar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Ativo);
  ImprimirMovimento();
  FTitulos.Encerrar();
  RepEndOfPage(true);
  RepParam("pTipoMovimento", "");
  ImprimirApuracao();
  FTitulos.Encerrar();
  ImprimirTributos();
}

void TLivroICMSEstado::ImprimirTributos() {
  // Built at the first period and used again for later ones, as its settings don't change between
  // periods.
  if (!FTributos)
    FTributos.emplace(*this, TTributosPorEstado::TConfig{
                                 .Titulos = TTributosPorEstado::kCorridos,
                                 .SecoesTitulo = {kTituloBloco},
                                 .Linha = kLinhaBloco,
                                 .Fim = kFim,
                                 .ImprimirLinha = [this](const std::string& texto, const std::string& valor) { ImprimirLinhaTributo(texto, valor); },
                                 .OmitirDoLivro = FConfigEstado.OmitirEstado,
                                 .IgnorarIcmsDifa = true});
  FTributos->Imprimir(FConfigEstado.Estado, FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado);
}

// --- Entries and exits ---

// Whole months, as the activity can begin or end within one, but nothing outside the report's range. The last period
// can go beyond that.
TMovimentoCFOP TLivroICMSEstado::LerTotaisDosMeses() {
  // With activity from the 10th to the 20th and a report over the whole month, this reads from the
  // 1st to the last day. If the report starts on the 5th, it reads from the 5th. The end is cut at
  // the later of the report's last day and that of the assessed period.
  return LerTotais({std::max(StartOfTheMonth(FPeriodo.Ativo.Inicial), FDataInicial),
                    std::min(EndOfTheMonth(FPeriodo.Ativo.Final), std::max(FDataFinal, FPeriodo.Apurado.Final))},
                   FPeriodo.Livres);
}

TMovimentoCFOP TLivroICMSEstado::LerTotais(const TDatasPeriodo& dias, const TDatasPeriodo& livres) {
  TMovimentoCFOP movimento = LerTotaisCFOP(FCodigoEmpresa, FCodigoEstab, dias, livres);
  FCFOPs.Descrever(movimento.Entradas);
  FCFOPs.Descrever(movimento.Saidas);
  return movimento;
}

// For books whose provider returns the lines of the grid: the descriptions come from FCFOPs, which
// IniciarEstab has set to the establishment.
TLinhasCFOP TLivroICMSEstado::LerLinhasDescritas(const char* resultado, const TColunasCFOP& colunas) {
  TLinhasCFOP linhas = LerLinhas(FDM.FindComponent(resultado), colunas);
  FCFOPs.Descrever(linhas);
  return linhas;
}

void TLivroICMSEstado::ImprimirGrades(const TMovimentoCFOP& movimento) {
  const auto& [entradas, saidas] = movimento;
  const bool separados = Separados();
  if (movimento.Vazio()) return ImprimirMesSemMovimento();
  const auto imprimir = [&](const TDirecaoGrade& direcao, const TLinhasCFOP& linhas) {
    // In a joint grid a direction without lines is passed over. With pages for each direction it
    // still gets one if PaginaSemLinhas is set.
    if (linhas.empty() && !(separados && FConfigEstado.PaginaSemLinhas)) return;
    if (separados) RepEndOfPage(true);
    MostrarTitulos(separados ? direcao.Titulo : kTituloConjunto, direcao.Operacao, direcao.Imposto);
    const TGradeCFOP grade = Grade();
    IniciarGrade(grade, linhas);
    grade.Imprimir(linhas, direcao.TotalGeral);
    // An empty page always gets its closing section, while after lines it is printed only if there
    // is room.
    if (linhas.empty()) RepPrintSection(kFim);
    else if (separados) ImprimirSeCouber(kFim);
  };
  imprimir(kEntradasEspacadas, entradas);
  imprimir(kSaidasEspacadas, saidas);
  // A joint grid is closed once, after both directions. If it has entries alone, FecharSemSaidas
  // decides.
  if (!separados && (!saidas.empty() || FConfigEstado.FecharSemSaidas)) ImprimirSeCouber(kFim);
}

void TLivroICMSEstado::ImprimirMesSemMovimento() {
  if (!Separados()) return ImprimirPaginaSemMovimento(kTituloConjunto);
  ImprimirPaginaSemMovimento(kEntradasEspacadas.Titulo);
  ImprimirPaginaSemMovimento(kSaidasEspacadas.Titulo);
}

void TLivroICMSEstado::IniciarGrade(const TGradeCFOP& grade, const TLinhasCFOP& linhas) {
  FTitulos.Repetir(TitulosNoAlto());
  // With a page end pending, the titles set above come with the new page, and printing them here
  // would double them. The test for no lines also guards the front() below.
  if (Relatorio().FimPaginaPendente() || linhas.empty()) return;
  // Goes on below the earlier grid only if the titles and the first line fit there; otherwise the
  // new page brings the titles.
  if (!grade.CabeSob(linhas.front(), {kTituloGrade}, {kColunasGrade})) return RepEndOfPage(true);
  for (const auto& titulo : FConfigEstado.Titulos) RepPrintSection(titulo.Secao);
}

TGradeCFOP TLivroICMSEstado::Grade() const {
  return {*this,
          {.Linha = kLinhaGrade,
           .Rotulo = "pDescrCFOP",
           .DescricaoLivre = FConfigEstado.DescricaoLivre,
           .Medida = {kTituloBloco, 2},
           .FimPagina = kFim,
           .RestoEmBranco = true,
           .TotaisEmNegrito = FConfigEstado.Destaques && ModoGrafico()}};
}

void TLivroICMSEstado::ImprimirPaginaSemMovimento(std::string_view titulo) {
  MostrarTitulos(titulo);
  ImprimirPaginaVazia({kTituloGrade, kTexto});
}

// --- Assessment ---

void TLivroICMSEstado::ListarResumoComTitulos(TnClientDataSet& apuracao, std::string_view operacao, std::string_view valor,
                                              const std::function<bool()>& titulo) {
  // Tells whether the last row was a line and not a heading, as only then there is something to
  // close at the end.
  bool aberto = false;
  for (apuracao.First(); !apuracao.Eof(); apuracao.Next()) {
    const std::string descricao = apuracao["Descricao"].AsString();
    // Without `titulo`, a row whose amount is null is a heading. An amount of zero still makes a
    // line.
    aberto = titulo ? !titulo() : !apuracao[valor].IsNull();
    if (!aberto) {
      ImprimirCabecalhoResumo(descricao);
      continue;
    }
    const int codigo = apuracao[operacao].AsInteger();
    const std::string quantia = Dinheiro(apuracao[valor].AsFloat());
    // Operation 23300, for example, leaves pValor empty and puts its amount in pAuxiliar.
    const bool auxiliar = kOperacoesAuxiliares.Contem(codigo);
    ImprimirLinhaBloco(descricao, auxiliar ? "" : quantia, auxiliar ? quantia : "");
    ImprimirNotas(codigo);
  }
  if (aberto) ImprimirSeCouber(kFimBloco);
}

void TLivroICMSEstado::ListarBlocosNumerados(TnClientDataSet& apuracao, std::string_view numero, std::span<const TBlocoApuracao> blocos) {
  if (!apuracao.Active()) return;
  // The ranges below work on the fields of the index, so it has to be set first.
  apuracao.SetIndexFieldNames("operacao");
  for (const auto& [operacoes, titulo] : blocos) {
    apuracao.SetRange({operacoes.De}, {operacoes.Ate});
    // A block without operations in its range gets no heading either.
    if (apuracao.IsEmpty()) continue;
    ImprimirCabecalhoResumo(titulo);
    for (apuracao.First(); !apuracao.Eof(); apuracao.Next()) {
      // The number is filled up to three digits: 7 becomes "007 - " and the description.
      ImprimirLinhaBloco(Format("%.3d - %s", {apuracao[numero].AsInteger(), apuracao["Descricao"].AsString()}),
                         Dinheiro(apuracao["VALOR"].AsFloat()));
      ImprimirNotas(apuracao["operacao"].AsInteger());
    }
    ImprimirSeCouber(kFimBloco);
  }
}

// The amounts of notes go to the auxiliary column, apart from the amount of the operation they
// explain.
void TLivroICMSEstado::ImprimirNotas(int operacao) {
  FNotas.Listar(operacao, [this](const std::string& nota, const std::string& valor) { ImprimirLinhaBloco(nota, "", valor); });
}

// The column names are printed with the section and parameters of an ordinary line. Bold is
// therefore switched on for the heading and off again, or the amounts below would be bold too.
void TLivroICMSEstado::ImprimirCabecalhoResumo(std::string_view titulo) {
  const auto destacar = [&](bool negrito) {
    if (!FConfigEstado.Destaques || !ModoGrafico()) return;
    EtiquetasEmNegrito(FConfigEstado.Colunas.Valores, negrito);
  };
  RepParam("pTipoResumo", titulo);
  RepParam("pTexto", FConfigEstado.Colunas.Texto);
  RepParam("pAuxiliar", FConfigEstado.Colunas.Auxiliar);
  RepParam("pValor", FConfigEstado.Colunas.Valor);
  // Two lines are asked for: the column names and the first line of the block.
  QuebrarSeNaoCouber({{kTituloBloco}, {kLinhaBloco, 2}, {kFimBloco}});
  destacar(true);
  RepPrintSections({kTituloBloco, kLinhaBloco, kFimBloco});
  destacar(false);
}

void TLivroICMSEstado::ListarImpostoRecolher(std::string_view resultado, const char* valor, bool com_variacao) {
  TnClientDataSet& impostos = FDM.FindComponent(resultado);
  const TColuna colunas[] = {{"CodigoImposto", "pNumero", TForma::Texto}, {"DataVencimento", "pData", TForma::Data}, {valor, "pValorInf"}};
  ListarImpostoRecolher(impostos, [&] {
    PreencherValores(*this, impostos, colunas);
    // Must follow PreencherValores, as it extends the code just filled in: code 10 with variation
    // 2 becomes "10 - 2".
    if (com_variacao) RepParam("pNumero", RepParam("pNumero") + " - " + impostos["VariacaoImposto"].AsString());
  });
}

// `preencher` fills the parameters from the current row, so it must read the same dataset that is
// moved here. Without taxes the block above is closed and no title is printed.
void TLivroICMSEstado::ListarImpostoRecolher(TnClientDataSet& impostos, const std::function<void()>& preencher) {
  if (impostos.IsEmpty()) return ImprimirSeCouber(kFim);
  QuebrarSeNaoCouber({{kTituloRecolher}, {kLinhaRecolher}}, kFim);
  FTitulos.Imprimir({{kTituloRecolher}}, FConfigEstado.PaginasRecolher);
  // Emptied before the rows, so that an origin from earlier printing doesn't show where
  // `preencher` sets none.
  RepParam("pOrigem", "");
  for (impostos.First(); !impostos.Eof(); impostos.Next()) {
    preencher();
    RepPrintSection(kLinhaRecolher);
  }
}

// A text too long for the line is wrapped. If it takes two lines, they stay together, the first
// with the amount and the second with an empty one.
void TLivroICMSEstado::ImprimirLinhaTributo(const std::string& texto, const std::string& valor) const {
  ImprimirLinhasBloco(QuebrarTexto(Relatorio(), texto, "pTexto", FConfigEstado.LinhaLivre), valor);
}
