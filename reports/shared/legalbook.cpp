/*
 * Drives the print of a legal book: parts run over the selected establishments, and these over
 * their periods. ImprimirInterno runs once for each pass. The first pass creates FNumeracao, after
 * the question and the date check unless the book is inside a composite one; the drawing pass
 * finds it there and skips these steps. FEstab and FPeriodo carry the current row and period to
 * the methods that a book overrides. Page events number the sheets and print headers and titles
 * while the periods run. Warnings that had to wait, and the storing of the numbering, come at the
 * end of the pass.
 */
#include "reports/shared/legalbook.h"

#include <utility>

#include "platform/printengine/print.h"

namespace {

bool Vazio(const TDatasPeriodo& dias) { return dias.Final < dias.Inicial; }
bool Contem(const TDatasPeriodo& dias, TDateTime data) { return data >= dias.Inicial && data <= dias.Final; }

// Makes one period of those that overlap.
TnClientDataSet JuntarSobrepostos(TnClientDataSet& apurados) {
  TnClientDataSet periodos({{"DataInicial", ftDate}, {"DataFinal", ftDate}});
  const TField fim = periodos["DataFinal"];
  for (apurados.First(); !apurados.Eof(); apurados.Next()) {
    const TDatasPeriodo dias{apurados["DATAINICIAL"].AsDateTime(), apurados["DATAFINAL"].AsDateTime()};
    // Relies on rows sorted by their start, so that comparing with the last merged period is
    // enough. 1 to 15, 10 to 20 and 21 to 31 become 1 to 20 and 21 to 31: periods that merely
    // touch stay apart.
    if (periodos.IsEmpty() || dias.Inicial > fim.AsDateTime()) {
      periodos.AppendRecord({dias.Inicial, dias.Final});
    } else if (dias.Final > fim.AsDateTime()) {
      periodos.Edit();
      fim.SetValue(dias.Final);
      periodos.Post();
    }
  }
  return periodos;
}

}  // namespace

TLivroFiscal::TLivroFiscal(TnrwReport& report, TConfigLivro config)
    : TnrwBaseDll(report), FConfig(std::move(config)), FAntesDoRelatorio(report.OnBeforeReport, [this] { IniciarImpressao(); }) {
  TStrings impostos;
  for (const int imposto : FConfig.ImpostosApurados) impostos.push_back(IntToStr(imposto));
  // Without any tax the list is empty and the statement can't run; CarregarPeriodos executes it
  // only when ImpostosApurados has entries.
  cdsApurados.SetSQL(
      "select distinct DATAINICIAL, DATAFINAL from PERIODOAPURADOFIS where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
      " and TIPOIMPOSTO in (" +
      Join(impostos, ", ") + ") and DATAINICIAL between :pDataInicial and :pDataFinal and DATAFINAL >= DATAINICIAL");
  // JuntarSobrepostos and LerPeriodos both compare a row with the one before it, so they need this
  // order.
  cdsApurados.SetIndexFieldNames("DATAINICIAL");
}

// An open parameter form prints again and again on this instance.
void TLivroFiscal::IniciarImpressao() {
  // An empty FNumeracao is what makes ImprimirInterno take the next pass for the first one and ask
  // its questions again.
  FNumeracao.reset();
  FCancelado = false;
  FAvisosAdiados.clear();
  // Only a print with terms puts the page count on this label, and so asks for the second pass.
  RepObjCaption(FConfig.RotuloPassagens, RepParamBoolean("pImprimirTermos") ? "@PageCount" : "");
}

void TLivroFiscal::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  // After a refusal in the first pass, the drawing pass ends here without asking again.
  if (selecao.IsEmpty() || FCancelado) return;
  FDataInicial = RepParamDate("pDataInicial");
  FDataFinal = RepParamDate("pDataFinal");
  // Read in the first pass only: TomarMarcaComposto clears the parameter, so a second reading
  // would take a composite book for a single one.
  if (!FNumeracao) FRelatorioComposto = TomarMarcaComposto();
  FAtualizarControleLivro = RepParamBoolean("pAtualizarControleLivro") && !FRelatorioComposto;
  if (FConfig.LimparPassagens) RepObjCaption(FConfig.RotuloPassagens, "");
  LerParametros();
  if (!FNumeracao) {
    if (!FRelatorioComposto && !ConfirmarImpressao()) return;
    FNumeracao.emplace(*this, FPeriodo.Registro, RepParamBoolean("pImprimirTermos") ? ModuloTermo() : "");
  }

  // Section 1 stands at the head of the page. The page gets its number before anything of the book
  // prints on it, and the titles follow once the section is out. The handlers are locals, so each
  // pass installs its own.
  const TScopedEvent antes_da_secao(Relatorio().OnBeforeSection, [this](int secao) {
    if (secao != 1) return;
    FNumeracao->NumerarPagina();
    if (FConfig.ModoTexto > 0 && !ModoGrafico()) Relatorio().SetValorModoTexto(FConfig.ModoTexto);
    ImprimirCabecalho();
  });
  const TScopedEvent depois_da_secao(Relatorio().OnAfterSection, [this](int secao) {
    if (secao == 1) ImprimirTitulos();
  });
  const TScopedEvent depois_da_pagina(Relatorio().OnAfterPage, [this] { FNumeracao->FinalizarPagina(); });
  const auto controle = FNumeracao->IniciarPassagem();  // released with the pass: the next book gets its own
  // The fields are bound to the selection, so FEstab follows its cursor as ImprimirParte moves
  // through the rows.
  FEstab = MapearFields<TMapEstab>(selecao);
  PrepararSelecao();
  for (const int parte : Partes()) {
    FParte = parte;
    ImprimirParte();
  }
  MostrarAvisosAdiados();
  // Only the drawing pass goes further, so the numbering isn't stored once for each pass. A print
  // that was broken off gets a message instead of GravarNumeracao.
  if (!FAtualizarControleLivro || !IsDrawNormal()) return;
  if (Interrompido()) Relatorio().MsgMensagem(TnTipoMensagem::Aviso, "A impressão foi cancelada: a numeração não foi atualizada.");
  else GravarNumeracao();
}

bool TLivroFiscal::Interrompido() const { return FConfig.PodeCancelar && PrintCancelled(); }

void TLivroFiscal::ImprimirParte() {
  TnClientDataSet& selecao = DataSetSelecao();
  std::optional<std::pair<int, int>> anterior;
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    FCodigoEmpresa = FEstab.CodigoEmpresa.AsInteger();
    FCodigoEstab = EstabDoLivro();
    const std::pair atual(FCodigoEmpresa, FCodigoEstab);
    // Only neighbouring rows are compared, so those of one book must stand together. If
    // EstabDoLivro gives 1 for the rows 1, 2 and 3, the book prints once, at the first of them.
    // The empty optional differs from any pair, so the first row prints.
    if (anterior != atual) ImprimirEstab();
    anterior = atual;
    if (FConfig.ProgressoPorEstab) Relatorio().CSLShowProgress(selecao);
  }
}

// --- Start of the print ---

// The mark is for one print, both its passes: the next one from an open form stands alone.
bool TLivroFiscal::TomarMarcaComposto() const {
  const bool composto = RepParamBoolean("pRelatorioComposto");
  if (composto) RepParam("pRelatorioComposto", 0);
  return composto;
}

void TLivroFiscal::ValidarParametros() {
  // A missing end date counts as zero and fails here when the start is given. A missing start
  // passes this test, and needs the next one.
  if (FDataFinal < FDataInicial) throw Exception(FConfig.ErroDatas);
  if (!FDataInicial) throw Exception("Data inicial inválida.");
}

bool TLivroFiscal::ConfirmarImpressao() {
  // The setting only moves the check before or behind the question. Checked behind it, wrong dates
  // raise only once the user has agreed.
  if (FConfig.DatasAntesDaPergunta) ValidarParametros();
  if (!ConfirmarAtualizacao()) {
    // The answer holds for the drawing pass too.
    FCancelado = true;
    Relatorio().MsgMensagem(TnTipoMensagem::Aviso, FConfig.AvisoCancelado);
    return false;
  }
  if (!FConfig.DatasAntesDaPergunta) ValidarParametros();
  return true;
}

bool TLivroFiscal::ConfirmarAtualizacao() const {
  // True here means going on without a question: either there is nothing to store, or a hosted
  // installation stores the numbering unasked.
  if (!FAtualizarControleLivro || (EhCloud() && !FConfig.PerguntarNaNuvem)) return true;
  return nMessageDlg(FConfig.Pergunta) == 0;
}

std::string TLivroFiscal::ModuloTermo() const {
  const char* do_layout = ModoGrafico() ? "RptTermOpeningClosingRRGraphic" : "RptTermOpeningClosingRR";
  return FConfig.Termo ? FConfig.Termo : do_layout;
}

// --- The parameter form ---

void TLivroFiscal::DoParamChange(TObject*, TnpqParamItem& item) {
  const bool termos = SameText(item.Name(), "pImprimirTermos");
  if (!FConfig.AssinaturasPorTermo || (!termos && !SameText(item.Name(), "pAssinCont"))) return;
  TnpqPowerParam& form = Relatorio().GetParams();
  // A change of pAssinCont itself doesn't look at the terms, since that field is enabled only
  // while they print.
  const bool imprime = !termos || RepParamBoolean(item.Name());
  if (termos) {
    for (const auto campo : {"pAssinCont", "pAssinSocio"}) form.EdEnabledField(campo, imprime);
    if (form.IsDeclared("pDataEncExercSocial")) form.EdEnabledField("pDataEncExercSocial", imprime);
  }
  // The accountant's code needs both: without terms it stays disabled even if pAssinCont is still
  // ticked.
  form.EdEnabledField("pCodigoCont", imprime && RepParamBoolean("pAssinCont"));
}

// --- One establishment ---

TnClientDataSet& TLivroFiscal::CarregarPeriodos() {
  // The result refers to a member, so the next call replaces its rows. Closed periods come from
  // the database for the current establishment; without taxes the chosen range is used whole or
  // divided by the calendar.
  if (!FConfig.ImpostosApurados.empty()) {
    cdsApurados.Executar(Chave({FDataInicial, FDataFinal}));
    if (FConfig.ImpostosApurados.size() == 1) return cdsApurados;
    return cdsPeriodo = JuntarSobrepostos(cdsApurados);  // taxes can be closed for different days
  }
  if (FConfig.PeriodoUnico) {
    cdsPeriodo = TnClientDataSet({{"DataInicial", ftDate}, {"DataFinal", ftDate}});
    cdsPeriodo.AppendRecord({FDataInicial, FDataFinal});
  } else {
    const int tipo = RepParamInteger("pTotalizacao", static_cast<int>(TPeriodicidade::Mes));
    cdsPeriodo = GerarDataPeriodo(FDataInicial, FDataFinal, LerPeriodicidade(tipo));
  }
  return cdsPeriodo;
}

// Looks only within FPeriodo, which must therefore be set before a book calls this.
std::vector<TDatasPeriodo> TLivroFiscal::Apuracoes() const {
  std::vector<TDatasPeriodo> apuracoes;
  for (const int imposto : FConfig.ImpostosApurados) {
    TnClientDataSet apurados = ExecutarSQL(
        "select DATAINICIAL, DATAFINAL from PERIODOAPURADOFIS where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
        " and DATAINICIAL between :pDataInicial and :pDataFinal and DATAFINAL >= DATAINICIAL and TIPOIMPOSTO = " +
            IntToStr(imposto) + " order by DATAINICIAL",
        Chave(FPeriodo.Apurado));
    for (; !apurados.Eof(); apurados.Next()) apuracoes.push_back({apurados["DATAINICIAL"].AsDateTime(), apurados["DATAFINAL"].AsDateTime()});
    // The first tax in the list with a closed period decides alone. If it has 1 to 31 and the next
    // one 1 to 15, only 1 to 31 is returned.
    if (!apuracoes.empty()) break;
  }
  return apuracoes;
}

void TLivroFiscal::AtribuirDadosEstab() const {
  RepParam("pNomeEstab", FEstab.NomeEstab.AsString());
  RepParam("pInscrFed", FormatarInscrEstab(FEstab.TipoInscr, FEstab.InscrFederal));
  RepParam("pInscrEstad", "Inscrição Estadual: " + FormatarInscricaoEstadual(FEstab.InscrEstad.AsString()));
}

void TLivroFiscal::AtribuirCabecalho() const {
  TnCabecalhoRelatorio(Relatorio(), {}).Executar(FCodigoEmpresa);
  AtribuirDadosEstab();
}

void TLivroFiscal::ImprimirEstab() {
  // AvisarNaoApurado drops days it has just told, and the same days must be told again for another
  // establishment.
  FNaoApurado = {};
  TPeriodos periodos = LerPeriodos();
  if (periodos.empty()) {
    AvisarNaoApurado({FDataInicial, FDataFinal});
    if (!FConfig.NumeracaoSemPeriodos) return;
    // The book has to be started even though nothing prints, so that AvisarNumeracao asks about
    // this one.
    IniciarLivro(periodos);
    return AvisarNumeracao();
  }
  IniciarEstab();
  EscolherPeriodos(periodos);
  IniciarLivro(periodos);
  // EscolherPeriodos may have removed all of them. The page and the book are still closed below.
  if (!periodos.empty()) {
    ImprimirPeriodos(periodos);
    FinalizarEstab();
  }
  RepEndOfPage(true);
  // With parts {1, 2}, an establishment comes by twice; its book closes, and a missing numbering
  // is told, behind part 2 only.
  if (FParte != Partes().back()) return;
  FNumeracao->Encerrar();
  if (!FConfig.AvisarPorPeriodo) AvisarNumeracao();
}

TLivroFiscal::TPeriodos TLivroFiscal::LerPeriodos() {
  TnClientDataSet& linhas = CarregarPeriodos();
  const TDateTime encer_ativ = FEstab.DataEncerAtiv.AsDateTime();
  TPeriodos periodos;
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    const TDatasPeriodo apurado{linhas["DataInicial"].AsDateTime(), linhas["DataFinal"].AsDateTime()};
    // A missing end of activity is zero and lies in no period, so nothing is cut then.
    const bool encerra = FConfig.CortarFim && Contem(apurado, encer_ativ);
    const TDatasPeriodo ativo{apurado.Inicial, encerra ? encer_ativ : apurado.Final};
    const TDateTime anterior = periodos.empty() ? TDateTime() : periodos.back().Apurado.Final;
    // Days between two periods count as free for both. With 5 to 10 and 16 to 31 March, the first
    // is free until the 15th and the second from the 11th; the first has no real lower limit, and
    // the last runs to the year 9999.
    if (!periodos.empty()) periodos.back().Livres.Final = apurado.Inicial - 1;
    periodos.push_back({.Apurado = apurado, .Livres = {anterior + 1, EncodeDate(9999, 12, 31)}, .Ativo = ativo, .Registro = ativo.Final});
  }
  return periodos;
}

// Leaves those that print; a composite book has decided for the registers inside it. The first one begins with the activity.
void TLivroFiscal::EscolherPeriodos(TPeriodos& periodos) {
  std::erase_if(periodos, [this](const TPeriodo& periodo) {
    // ImprimeInativo judges the period in FPeriodo, so it is set before the test. It is asked only
    // about periods without an active day.
    FPeriodo = periodo;
    return !FRelatorioComposto && Vazio(CortarNaAtividade(periodo.Apurado)) && !ImprimeInativo();
  });
  if (periodos.empty()) return;
  TPeriodo& primeiro = periodos.front();
  const TDateTime inicio_ativ = FEstab.DataInicioAtiv.AsDateTime();
  if (Contem(primeiro.Apurado, inicio_ativ)) primeiro.Ativo.Inicial = inicio_ativ;
  // Both marks are set after the removal, so they belong to periods that remain. ImprimirPeriodos
  // relies on Ultimo to avoid reading behind the end of the vector.
  primeiro.Primeiro = true;
  periodos.back().Ultimo = true;
}

TDatasPeriodo TLivroFiscal::CortarNaAtividade(const TDatasPeriodo& faixa) const {
  const TDateTime encerramento = FEstab.DataEncerAtiv.AsDateTime();
  // A missing start is zero and never wins the maximum, but a missing end would always win the
  // minimum, hence its test. An activity that ended on 10/03 turns April into 01/04 to 10/03,
  // which Vazio takes for empty.
  return {std::max(faixa.Inicial, FEstab.DataInicioAtiv.AsDateTime()), encerramento ? std::min(faixa.Final, encerramento) : faixa.Final};
}

void TLivroFiscal::IniciarLivro(const TPeriodos& periodos) {
  const TDatasPeriodo faixa{FDataInicial, FDataFinal}, ativa = CortarNaAtividade(faixa);
  // An establishment that was active on none of the days would give terms with reversed dates, so
  // these state the whole range.
  const TDatasPeriodo& termo = FConfig.TermoDaAtividade && !Vazio(ativa) ? ativa : faixa;
  TNumeracaoLivro::TLivro livro{.Tipo = TipoLivro(),
                                .Empresa = FCodigoEmpresa,
                                .Estab = FCodigoEstab,
                                .Inicio = termo.Inicial,
                                .Fim = termo.Final,
                                .PorMes = FConfig.NovoLivro == TNovoLivro::NoMes};
  // Must come before the numbering starts and before PorMes is read below, since a book can change
  // both in its override.
  DefinirLivro(livro);
  FNumeracao->IniciarLivro(livro);
  if (!livro.PorMes && !periodos.empty() && ComecaLivro({}, periodos.front().Apurado.Final)) FNumeracao->Quebrar();
}

// Whether the register has a period begin a new book. The one that ends the month does so whatever of the month has
// printed before it.
bool TLivroFiscal::ComecaLivro(TDateTime periodo_anterior, TDateTime periodo_final) {
  // Compares days without the time, because EndOfTheMonth gives the last moment of the day.
  const auto fecha_mes = [&](TDateTime data) { return periodo_final.Date() == EndOfTheMonth(data).Date(); };
  switch (FConfig.NovoLivro) {
    case TNovoLivro::Nunca: return false;
    case TNovoLivro::NoMes: return FNumeracao->ComecaLivro(periodo_anterior, periodo_final);
    case TNovoLivro::NoFimDoMes: return fecha_mes(periodo_final) && FNumeracao->ComecaLivro({}, periodo_final);
    // With a report that ends on 20/05, a period up to 31/05 can begin a book and one up to 30/04
    // can't.
    case TNovoLivro::NoUltimoMes: return fecha_mes(FDataFinal) && FNumeracao->ComecaLivro({}, periodo_final);
  }
  return false;
}

void TLivroFiscal::ImprimirPeriodos(const TPeriodos& periodos) {
  const TDateTime primeiro = periodos.front().Apurado.Inicial;
  if (FConfig.AvisarDiasAnteriores && primeiro > FDataInicial) AvisarNaoApurado({FDataInicial, primeiro - 1});
  // Starts on the day before the first period, so the first turn of the loop finds no gap.
  TDateTime apurado_ate = primeiro - 1;
  for (auto periodo = periodos.begin(); periodo != periodos.end(); ++periodo) {
    // Closed periods of 1 to 10 and 16 to 31 March give a warning about 11 to 15, but none if the
    // activity began on the 16th.
    const TDatasPeriodo lacuna = CortarNaAtividade({apurado_ate + 1, periodo->Apurado.Inicial - 1});
    if (!Vazio(lacuna)) AvisarNaoApurado(lacuna);
    // A period can end before an earlier one does; the maximum keeps days already covered from
    // being told as a gap.
    apurado_ate = std::max(apurado_ate, periodo->Apurado.Final);
    FPeriodo = *periodo;
    RepParam("pDataPeriodoIni", DateToStr(FPeriodo.Ativo.Inicial));
    RepParam("pDataPeriodoFim", DateToStr(FPeriodo.Ativo.Final));
    const bool imprime = IniciarPeriodo();
    if (imprime) ImprimirPeriodo();
    if (imprime && FConfig.AvisarPorPeriodo) AvisarNumeracao();
    FinalizarPeriodo(periodo->Ultimo ? nullptr : &periodo[1]);  // a new book can also be due behind a period that was left out
  }
  if (FPeriodo.Ativo.Final < FDataFinal) AvisarNaoApurado({FPeriodo.Ativo.Final + 1, FDataFinal});
}

// Each period begins on a new page. `proximo` is null behind the last one.
void TLivroFiscal::FinalizarPeriodo(const TPeriodo* proximo) {
  // Behind the last period no new book is due, so its empty back is crossed out as well.
  const bool outro_livro = proximo && ComecaLivro(FPeriodo.Ativo.Final, proximo->Apurado.Final);
  if (FConfig.CompletarVerso && !outro_livro) FNumeracao->CompletarVerso([this] { ImprimirPeriodoSemMovimentacao(true); });
  RepEndOfPage(true);
  if (FConfig.CompletarVerso || FConfig.NovoLivro != TNovoLivro::Nunca) FNumeracao->ReiniciarContagem();
  // Comes behind the end of the page, whose closing still goes through FNumeracao for the book
  // that is ending.
  if (outro_livro) FNumeracao->Quebrar();
}

// --- Warnings ---

void TLivroFiscal::Avisar(const std::string& texto, bool da_gravacao) {
  if (!IsDrawNormal()) return;
  const std::string aviso = CriarTextoItemEmpresa(DataSetSelecao()) + " : " + texto;
  // A warning about the storing waits until it is known whether the print was cancelled. Once one
  // waits, the later ones queue behind it, which keeps their order.
  if ((da_gravacao && FConfig.PodeCancelar) || !FAvisosAdiados.empty()) FAvisosAdiados.push_back({aviso, da_gravacao});
  else Relatorio().MsgMensagem(TnTipoMensagem::Advertencia, aviso);
}

void TLivroFiscal::MostrarAvisosAdiados() {
  // The exchange empties the list before the first message shows, so none is shown twice.
  for (const auto& [aviso, da_gravacao] : std::exchange(FAvisosAdiados, {}))
    if (!da_gravacao || !Interrompido()) Relatorio().MsgMensagem(TnTipoMensagem::Advertencia, aviso);
}

void TLivroFiscal::AvisarNaoApurado(const TDatasPeriodo& dias) {
  // Books by the calendar have no closed periods to miss. After 1 to 31 March has been told, 11 to
  // 15 March is dropped; only the last range told is remembered.
  if (FConfig.ImpostosApurados.empty() || (dias.Inicial >= FNaoApurado.Inicial && dias.Final <= FNaoApurado.Final)) return;
  FNaoApurado = dias;
  Avisar(Format("Não foi efetuada a apuração %s no período (%s a %s)", {FConfig.ImpostoDoAviso, DateToStr(dias.Inicial), DateToStr(dias.Final)}));
}

void TLivroFiscal::AvisarNumeracao() {
  if (FNumeracao->ExisteNumeracao()) return;
  Avisar("Não foi encontrada a implantação da numeração das páginas para este livro.");
  constexpr bool kDaGravacao = true;
  // Default values are announced only if there are pages to store. The mark lets a cancelled print
  // drop this message, while the one above still shows.
  if (FAtualizarControleLivro && FNumeracao->TemPaginas())
    Avisar("Adicionada implantação da numeração das páginas para este livro (valores padrão).", kDaGravacao);
}
