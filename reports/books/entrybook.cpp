/*
 * Drives a register of entries through an establishment: its postings are loaded once, each period
 * then shows its own range of them, and the issuers are listed at the end. The listed postings,
 * the operations of Goiás and the issuers begin their block only after rows were found for them,
 * so an empty one takes no page. The titles of a page come from ImprimirTitulos, which goes by
 * FBloco.
 */
#include "reports/books/entrybook.h"

TLivroEntradas::TLivroEntradas(TnrwReport& report, TConfigLivro config, TConfigRegistro registro, std::initializer_list<const char*> linhas_resumo)
    : TLivroRegistro(report, std::move(config), std::move(registro)), FLinhasResumo(linhas_resumo) {}

void TLivroEntradas::LerParametros() {
  TLivroRegistro::LerParametros();
  PedirLancamentos({"pEntrada", "pListarICMS", "pListarIPI", "pListarSubTribut", "pListarPISCOFINS", "pListarCompl"});
}

// --- One establishment ---

void TLivroEntradas::IniciarEstab() {
  LerLancamentos({FDataInicial, FDataFinal});
  AtribuirDadosEstab();
  RepParam("pNomeEstab", FEstab.NomeEmpresa.AsString());  // these registers name the company
}

void TLivroEntradas::FinalizarEstab() {
  if (!RepParamBoolean("pListarEmitentes")) return;
  TnClientDataSet emitentes = TBlocosEntradas::LerEmitentes(Chave({FDataInicial, FDataFinal}));
  if (emitentes.IsEmpty()) return;
  RepParam("pDataPeriodoIni", DateToStr(FDataInicial));
  RepParam("pDataPeriodoFim", DateToStr(FDataFinal));
  IniciarBloco(TBlocoRegistro::Emitentes);
  Blocos().ImprimirEmitentes(emitentes);
}

// --- One period ---

void TLivroEntradas::ImprimirPeriodo() {
  constexpr int kInicioObservacoes[] = {13, 23};  // in the text layout, in the graphic one
  // TemMovimento also sets the range of cdsEntrada that ImprimirMovimento prints from, so it has
  // to run first.
  if (!TemMovimento()) ImprimirPeriodoSemMovimentacao();
  else ImprimirMovimento();
  ImprimirObservacoes(FObservacoes, kInicioObservacoes[ModoGrafico()]);
  if (FEstab.SiglaEstado.AsString() != "GO") return;
  TnClientDataSet operacoes = TBlocosEntradas::LerOperacoesGO(Chave(FPeriodo.Apurado));
  if (operacoes.IsEmpty()) return;
  IniciarBloco(TBlocoRegistro::OperacoesGO);
  Blocos().ImprimirOperacoesGO(operacoes);
}

std::string TLivroEntradas::Complementares() const {
  return RepParamBoolean("pImprimirComplementar") ? FiltroComplementares(FEstab.SiglaEstado.AsString()) : "";
}

// An annex can tell of documents of other months.
bool TLivroEntradas::TemMovimento() {
  cdsEntrada.SetRange({FPeriodo.Apurado.Inicial}, {FPeriodo.Apurado.Final});
  if (!cdsEntrada.IsEmpty()) return true;
  if (!RepParamBoolean("pImprimirComplementar")) return false;
  // The query for the annexes runs only if nothing else was found. It takes the same dates as
  // ImprimirComplementares; with others, a period could count as having movement and print
  // nothing.
  return FiltrarPeriodo(Listagem().Lancamentos()) || !TBlocosEntradas::LerAnexosRS(Chave(FPeriodo.Ativo)).IsEmpty();
}

void TLivroEntradas::ImprimirComplementares() {
  if (!RepParamBoolean("pImprimirComplementar")) return;
  if (FiltrarPeriodo(Listagem().Lancamentos())) {
    IniciarBloco(TBlocoRegistro::Documentos);
    Listagem().Imprimir();
  }
  TnClientDataSet anexos = TBlocosEntradas::LerAnexosRS(Chave(FPeriodo.Ativo));
  if (!anexos.IsEmpty()) Blocos().ImprimirAnexosRS(anexos);
}

// --- Pages ---

void TLivroEntradas::ImprimirTitulos() {
  constexpr int kTitulosDocumentos = 8, kTitulosObservacoes = 15;
  switch (FBloco) {
    case TBlocoRegistro::Documentos: return RepPrintSection(kTitulosDocumentos);
    case TBlocoRegistro::Resumos: return ImprimirTitulosResumo(FLinhasResumo);
    case TBlocoRegistro::OperacoesGO: return Blocos().ImprimirTitulosGO();
    case TBlocoRegistro::Observacoes:
      if (ModoGrafico()) RepPrintSection(kTitulosObservacoes);
      return;
    // ImprimirEmitentes prints the headings itself, on the first page and on further ones.
    case TBlocoRegistro::Emitentes: return;
  }
}
