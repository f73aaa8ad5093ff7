// Simplified register of services rendered: for each closed period and ISS rate one line a day, with the assessment of
// the month, the ISS withheld at source, the other operations and the observations.
#include "reports/service/RptBookServiceShort/book.h"

namespace RptBookServiceShort {

constexpr TPaginaPautada kPaginasPautadas[] = {{"pListarAutorizacaoNF", "AUTORIZAÇÃO DE IMPRESSÃO DE DOCUMENTOS FISCAIS", 21, 22},
                                               {"pListarTermoOcorrencia", "TERMO DE OCORRÊNCIA", 23, 24}};

void TRptBookServiceShort::LerParametros() {
  RepParam("ReportFor", RepParamInteger("ReportFor", 1));  // unlike other books, graphic unless told otherwise
  const auto opcao = [this](const char* nome) { return StrToInt(RepParam(nome)); };
  FAssinSocio = opcao("pAssinSocio");
  FImpContador = opcao("pAssinCont") == 1;
  FListarRetencao = opcao("pListarRetidos") == 1;
  FListarApuracaoISSQN = opcao("pListarApuracaoISSQN") == 1;
  FPaginasPautadas.clear();
  for (const TPaginaPautada& pagina : kPaginasPautadas)
    if (opcao(pagina.Opcao) == 1) FPaginasPautadas.push_back(pagina);
  FConsiderarImpostoPago = RepParamBoolean("pConsiderarImpostoPago");
  ConfigurarColunas();
}

// The layout is made for another register too.
void TRptBookServiceShort::ConfigurarColunas() const {
  RepObjCaption("Etiqueta13", "Doc. Comprobatórios");
  RepObjCaption("Etiqueta16", "Total");
  RepObjCaption("Etiqueta17", "Dedução");
  MostrarObjetos({"Etiqueta15", "Etiqueta23"}, false);
  if (ModoGrafico()) MostrarObjetos({"Linha Vertical38", "Linha Vertical39", "Linha Vertical40"}, false);
  else MostrarObjetos({"Etiqueta65", "Etiqueta69"}, false);
}

// An establishment without a closed period gets its crossed-out page for the whole range.
TnClientDataSet& TRptBookServiceShort::CarregarPeriodos() {
  TnClientDataSet& periodos = TLivroServico::CarregarPeriodos();
  FApurado = !periodos.IsEmpty();
  if (!FApurado) {
    AvisarNaoApurado({FDataInicial, FDataFinal});
    periodos.AppendRecord({FDataInicial, FDataFinal});
  }
  return periodos;
}

void TRptBookServiceShort::IniciarEstab() {
  TLivroServico::IniciarEstab();
  FImprimiu = false;
  FFaltaAssinatura.clear();
}

bool TRptBookServiceShort::IniciarPeriodo() {
  if (!FApurado) {
    FPeriodo.Ativo = FPeriodo.Apurado;  // the warning has named these days, those behind the end of the activity too
    return false;
  }
  FApuracoes = Apuracoes();
  FServicos.Executar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado);
  FRetencoes.Executar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado);
  FTemObservacoes = FObs.Carregar(TipoLivro(), FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado);
  return true;
}

void TRptBookServiceShort::ImprimirPeriodo() {
  ImprimirServicos();
  if (FListarRetencao) ImprimirRetencoes();
  ImprimirOutrasOperacoes();
  if (FTemObservacoes) ImprimirObservacoes();
  if (FListarApuracaoISSQN)
    for (const TDatasPeriodo& apuracao : FApuracoes) ImprimirDemonstrativoISS(apuracao);
  // The report's last day has to be one of activity: a later month that was closed prints too.
  if (CortarNaAtividade(FPeriodo.Apurado).Final == FDataFinal)
    for (const TPaginaPautada& pagina : FPaginasPautadas) ImprimirPaginaPautada(pagina);
  MostrarLinhaVertical(true);
}

void TRptBookServiceShort::FinalizarEstab() {
  if (!FImprimiu) ImprimirPeriodoSemMovimentacao();
}

void TRptBookServiceShort::ImprimirPeriodoSemMovimentacao(bool reservado) {
  FTitulos.Repetir({{kTitulosDia}});
  RepParam("etiAliq", "");
  TLivroServico::ImprimirPeriodoSemMovimentacao(reservado);
}

// --- Lines ---

// A title and column titles. A page that begins here has the column titles at its top, like those that follow.
void TRptBookServiceShort::IniciarBloco(const char* titulo, int colunas) {
  FImprimiu = true;
  QuebrarSeNaoCouber({{kTexto, 2}, {colunas}, {kMedida}});
  const bool pagina_nova = Relatorio().FimPaginaPendente();
  FTitulos.Repetir({{colunas}});
  ImprimirTexto(titulo, true);
  if (pagina_nova) return;
  ImprimirLinhaTracejada();
  RepPrintSection(colunas);
}

void TRptBookServiceShort::ImprimirTexto(std::string_view texto, bool negrito) const {
  RepParam("pTexto", texto);
  if (negrito && ModoGrafico()) ImprimirEmNegrito(kTexto, {"etiTexto"});
  else RepPrintSection(kTexto);
}

void TRptBookServiceShort::ImprimirLinhaTracejada() const {
  if (ModoGrafico()) return;
  RepParam("pTexto", StringOfChar("-", 200));
  ImprimirSeCouber(kTexto);
}

void TRptBookServiceShort::MostrarLinhaVertical(bool visivel) const {
  if (ModoGrafico()) Relatorio().ShapeByName("etiLinhaVerticalResumo").SetVisible(visivel);
}

ReportClass<TRptBookServiceShort> FClassDll;

}  // namespace RptBookServiceShort
