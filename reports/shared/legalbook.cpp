#include "reports/shared/legalbook.h"

#include "platform/printengine/print.h"

TLivroFiscal::TLivroFiscal(TnrwReport& report, TConfigLivro config)
    : TnrwBaseDll(report), FConfig(std::move(config)), FAntesDoRelatorio(report.OnBeforeReport, [this] { IniciarImpressao(); }) {
  TStrings impostos;
  for (const int imposto : FConfig.ImpostosApurados) impostos.push_back(IntToStr(imposto));
  cdsApurados.SetSQL(
      "select distinct DATAINICIAL, DATAFINAL from PERIODOAPURADOFIS where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
      " and TIPOIMPOSTO in (" +
      Join(impostos, ", ") + ") and DATAINICIAL between :pDataInicial and :pDataFinal");
  cdsApurados.SetIndexFieldNames("DATAINICIAL");
}

// An open parameter form prints again and again on this instance.
void TLivroFiscal::IniciarImpressao() {
  FNumeracao.reset();
  FCancelado = false;
  RepObjCaption(FConfig.RotuloPassagens, RepParamBoolean("pImprimirTermos") ? "@PageCount" : "");
}

void TLivroFiscal::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty() || FCancelado) return;
  FDataInicial = RepParamDate("pDataInicial");
  FDataFinal = RepParamDate("pDataFinal");
  FAtualizarControleLivro = RepParamBoolean("pAtualizarControleLivro");
  if (!FNumeracao) FRelatorioComposto = TomarMarcaComposto();
  LerParametros();
  if (!FNumeracao) {
    if (!FRelatorioComposto && !ConfirmarImpressao()) return;
    FNumeracao.emplace(*this, FPeriodo.Registro, RepParamBoolean("pImprimirTermos") ? ModuloTermo() : "");
  }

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
  FEstab = MapearFields<TMapEstab>(selecao);
  PrepararSelecao();
  for (const int parte : Partes()) {
    FParte = parte;
    ImprimirParte();
  }
  if (!FAtualizarControleLivro || FRelatorioComposto || !IsDrawNormal()) return;
  if (PrintCancelled()) Relatorio().MsgMensagem(TnTipoMensagem::Aviso, "A impressão foi cancelada: a numeração não foi atualizada.");
  else GravarNumeracao();
}

void TLivroFiscal::ImprimirParte() {
  TnClientDataSet& selecao = DataSetSelecao();
  std::optional<std::pair<int, int>> anterior;
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    FCodigoEmpresa = FEstab.CodigoEmpresa.AsInteger();
    FCodigoEstab = EstabDoLivro();
    const std::pair atual(FCodigoEmpresa, FCodigoEstab);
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
  if (FDataFinal < FDataInicial) throw Exception(FConfig.ErroDatas);
}

bool TLivroFiscal::ConfirmarImpressao() {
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
  const bool imprime = !termos || RepParamBoolean(item.Name());
  if (termos) {
    for (const auto campo : {"pAssinCont", "pAssinSocio"}) form.EdEnabledField(campo, imprime);
    if (form.IsDeclared("pDataEncExercSocial")) form.EdEnabledField("pDataEncExercSocial", imprime);
  }
  form.EdEnabledField("pCodigoCont", imprime && RepParamBoolean("pAssinCont"));
}

// --- One establishment ---

TnClientDataSet& TLivroFiscal::CarregarPeriodos() {
  if (!FConfig.ImpostosApurados.empty()) {
    cdsApurados.Executar(Chave({FDataInicial, FDataFinal}));
    return cdsApurados;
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

void TLivroFiscal::AtribuirDadosEstab() const {
  RepParam("pNomeEstab", FEstab.NomeEstab.AsString());
  RepParam("pInscrFed", FormatarInscrFederal(FEstab.TipoInscr, FEstab.InscrFederal));
  RepParam("pInscrEstad", "Inscrição Estadual: " + FormatarInscricaoEstadual(FEstab.InscrEstad.AsString()));
}

void TLivroFiscal::AtribuirCabecalho() const {
  TnCabecalhoRelatorio(Relatorio(), {}).Executar(FCodigoEmpresa);
  AtribuirDadosEstab();
}

void TLivroFiscal::ImprimirEstab() {
  TnClientDataSet& periodos = CarregarPeriodos();
  if (periodos.IsEmpty()) return AvisarNaoApurado({FDataInicial, FDataFinal});
  periodos.First();
  IniciarLivro(periodos);
  IniciarEstab();
  ImprimirPeriodos(periodos);
  FinalizarEstab();
  RepEndOfPage(true);
  if (FParte != Partes().back()) return;
  FNumeracao->Encerrar();
  if (!FConfig.AvisarPorPeriodo) AvisarNumeracao();
}

TDatasPeriodo TLivroFiscal::CortarNaAtividade(const TDatasPeriodo& faixa) const {
  const TDateTime encerramento = FEstab.DataEncerAtiv.AsDateTime();
  return {std::max(faixa.Inicial, FEstab.DataInicioAtiv.AsDateTime()), encerramento ? std::min(faixa.Final, encerramento) : faixa.Final};
}

void TLivroFiscal::IniciarLivro(const TnClientDataSet& periodos) {
  TNumeracaoLivro::TLivro livro{.Tipo = TipoLivro(),
                                .Empresa = FCodigoEmpresa,
                                .Estab = FCodigoEstab,
                                .Inicio = FDataInicial,
                                .Fim = FDataFinal,
                                .PorMes = PodeComecarLivro(periodos["DataFinal"].AsDateTime())};
  if (FConfig.TermoDaAtividade) {
    const TDatasPeriodo ativa = CortarNaAtividade({FDataInicial, FDataFinal});
    livro.Inicio = ativa.Inicial;
    livro.Fim = ativa.Final;
  }
  DefinirLivro(livro);
  FNumeracao->IniciarLivro(livro);
}

bool TLivroFiscal::PodeComecarLivro(TDateTime periodo_final) const {
  switch (FConfig.NovoLivro) {
    case TNovoLivro::Nunca: return false;
    case TNovoLivro::NoMes: return true;
    case TNovoLivro::NoFimDoMes: return periodo_final.Date() == EndOfTheMonth(periodo_final).Date();
    case TNovoLivro::NoUltimoMes: return periodo_final.Date() == EndOfTheMonth(FDataFinal).Date();
  }
  return false;
}

void TLivroFiscal::ImprimirPeriodos(TnClientDataSet& periodos) {
  const TField inicial = periodos["DataInicial"], final = periodos["DataFinal"];
  const TDateTime inicio_ativ = FEstab.DataInicioAtiv.AsDateTime(), encer_ativ = FEstab.DataEncerAtiv.AsDateTime();
  if (FConfig.AvisarDiasAnteriores && inicial.AsDateTime() > FDataInicial) AvisarNaoApurado({FDataInicial, inicial.AsDateTime() - 1});
  for (bool primeiro = true; !periodos.Eof(); primeiro = false) {
    const TDatasPeriodo apurado{inicial.AsDateTime(), final.AsDateTime()};
    const auto no_periodo = [&](TDateTime data) { return data >= apurado.Inicial && data <= apurado.Final; };
    const TDatasPeriodo ativo{no_periodo(inicio_ativ) ? inicio_ativ : apurado.Inicial,
                              FConfig.CortarFim && no_periodo(encer_ativ) ? encer_ativ : apurado.Final};
    FPeriodo = {.Apurado = apurado, .Ativo = ativo, .Primeiro = primeiro, .Registro = ativo.Final};
    RepParam("pDataPeriodoIni", DateToStr(FPeriodo.Ativo.Inicial));
    RepParam("pDataPeriodoFim", DateToStr(FPeriodo.Ativo.Final));
    const bool imprime = IniciarPeriodo();
    if (imprime) ImprimirPeriodo();
    periodos.Next();
    if (imprime && FConfig.AvisarPorPeriodo) AvisarNumeracao();
    FinalizarPeriodo(periodos);  // a new book can also be due behind a period that was left out
  }
  if (FPeriodo.Ativo.Final < FDataFinal) AvisarNaoApurado({FPeriodo.Ativo.Final + 1, FDataFinal});
}

// The next period is current, or the last one still at the end. Each period begins on a new page.
void TLivroFiscal::FinalizarPeriodo(const TnClientDataSet& periodos) {
  const TDateTime proximo = periodos["DataFinal"].AsDateTime();
  const bool outro_livro = !periodos.Eof() && FNumeracao->ComecaLivro(FPeriodo.Ativo.Final, proximo, PodeComecarLivro(proximo));
  if (FConfig.CompletarVerso && !outro_livro) FNumeracao->CompletarVerso([this] { ImprimirPeriodoSemMovimentacao(true); });
  RepEndOfPage(true);
  if (FConfig.CompletarVerso || FConfig.NovoLivro != TNovoLivro::Nunca) FNumeracao->ReiniciarContagem();
  if (outro_livro) FNumeracao->Quebrar();
}

// --- Warnings ---

void TLivroFiscal::Avisar(const std::string& texto) const {
  if (IsDrawNormal()) Relatorio().MsgMensagem(TnTipoMensagem::Advertencia, CriarTextoItemEmpresa(DataSetSelecao()) + " : " + texto);
}

void TLivroFiscal::AvisarNaoApurado(const TDatasPeriodo& dias) const {
  if (!FConfig.ImpostosApurados.empty())
    Avisar(Format("Não foi efetuada a apuração %s no período (%s a %s)", {FConfig.ImpostoDoAviso, DateToStr(dias.Inicial), DateToStr(dias.Final)}));
}

void TLivroFiscal::AvisarNumeracao() const {
  if (FNumeracao->ExisteNumeracao()) return;
  Avisar("Não foi encontrada a implantação da numeração das páginas para este livro.");
  if (FAtualizarControleLivro) Avisar("Adicionada implantação da numeração das páginas para este livro (valores padrão).");
}
