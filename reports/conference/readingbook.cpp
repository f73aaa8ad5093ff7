/*
 * Prints the book of fiscal-printer readings period by period. For each one ImprimirPeriodo clears
 * the sums, lets the derived report print its readings, closes them with a rule and adds the
 * observations. Carregar sorts the readings by the same field that Grupo compares, and
 * ImprimirLeituras relies on this to print totals between them. FTotais and FTaxas gather each
 * reading and are emptied after each total.
 */
#include "reports/conference/readingbook.h"

namespace {

constexpr int kTitulos = 8, kLeitura = 9, kTaxas = 10, kValoresTotais = 12, kTituloTotal = 13, kFim = 14;
constexpr int kTituloObservacoes = 16, kObservacao = 17;
constexpr int kMedida = 18;  // in the graphic layout it also stands above the observations

constexpr TColuna kValores[] = {{"TOTALBRUTO", "pTotalbruto"},   {"VALORCANCELADO", "pValorcancelado"}, {"VALORDESCONTO", "pValordesconto"},
                                {"VALORISENTO", "pValorisento"}, {"VALORSUBTRIBUT", "pValorsubtribut"}, {"VALORNAOINCIDENCIA", "pValornaoincidencia"},
                                {"TOTALGERAL", "pTotalgeral"}};
// Leaves out the seventh column, TOTALGERAL, so the order of kValores matters: a column to be
// summed must stand before it.
constexpr auto kSomados = std::span(kValores).first<6>();  // a printer's grand total already adds up its readings

TConfigLivro Configurar(bool grafico) {
  return {.TipoLivro = 7,
          .PaginaRiscada = {.Secao = kTituloTotal,
                            .Rotulo = "pDescrTotal",
                            .Valor = "pDescrTotal",
                            .Fim = grafico ? kFim : 0,
                            .FimNoTexto = true,
                            .DestacarVerso = false},
          .PeriodoUnico = true,
          .AvisarPorPeriodo = true,
          .PerguntarNaNuvem = !grafico,
          .NovoLivro = TNovoLivro::Nunca,
          .Termo = grafico ? "RptTermOpeningClosingRRGraphic" : "RptTermOpeningClosingRR",
          .AssinaturasPorTermo = !grafico,
          .ModoTexto = grafico ? 0 : 208,
          .ProgressoPorEstab = false};
}

}  // namespace

// FObservacoes uses FGrafico in its options, so FGrafico must stay declared before it in the
// class, since members are initialized in the order of declaration.
TLivroLeituras::TLivroLeituras(TnrwReport& report, TLayout layout)
    : TLivroFiscal(report, Configurar(layout == TLayout::Grafico)),
      FGrafico(layout == TLayout::Grafico),
      FObservacoes(
          *this,
          {.Valor = "pTexto", .Rotulo = "pTexto", .Linha = kObservacao, .Medida = kMedida, .Fim = kFim, .LinhaTexto = FGrafico ? 0 : kObservacao}),
      FTotais(kSomados) {}

// The page header shows the dates at work in the parameters of the range, which the next pass reads again.
void TLivroLeituras::ImprimirInterno() {
  // A named variable, so that it lasts until the whole print has ended.
  const TScopedValores faixa(*this, {"pDataInicial", "pDataFinal"});
  TLivroFiscal::ImprimirInterno();
}

void TLivroLeituras::ImprimirTitulos() { RepPrintSection(kTitulos); }

void TLivroLeituras::ImprimirPeriodo() {
  // Nothing of an earlier period may enter the first total of this one.
  FTotais.Zerar();
  FTaxas = {};
  RepParam("pDataInicial", DateToStr(FPeriodo.Ativo.Inicial));
  ImprimirMovimento();
  if (FGrafico) ImprimirSeCouber(kFim);
  else RepPrintSection(kFim);
  ImprimirObservacoes();
}

// --- Readings ---

// Only those of registered printers. In the newer table each amount has a part for either tax.
TLivroLeituras::TLeituras::TLeituras(const TTabelaLeituras& tabela) : Tabela(tabela), Taxas(tabela) {
  // Both forms end in the same column name, so kValores reads either table. For VALORDESCONTO the
  // newer one gives VALORDESCONTOICMS plus VALORDESCONTOISSQN under the name VALORDESCONTO;
  // coalesce keeps a null in one part from making the sum null.
  std::string valores;
  for (const std::string valor : {"VALORCANCELADO", "VALORDESCONTO", "VALORISENTO", "VALORSUBTRIBUT", "VALORNAOINCIDENCIA"})
    valores += tabela.PorImposto ? ", coalesce(L." + valor + "ICMS, 0) + coalesce(L." + valor + "ISSQN, 0) " + valor : ", L." + valor;
  SetSQL("select L." + std::string(tabela.Chave) +
         ", L.DATALCTOFIS, L.CODIGOIMPRESSORAFISCAL, L.CONTADORREDUCAOZ, L.CONTADORREINICIOOPERACAO, L.TOTALBRUTO, L.TOTALGERAL" + valores +
         " from " + tabela.Nome +
         " L join IMPRESSORAFISCAL I on L.CODIGOEMPRESA = I.CODIGOEMPRESA and L.CODIGOESTAB = I.CODIGOESTAB"
         " and L.CODIGOIMPRESSORAFISCAL = I.CODIGOIMPRESSORAFISCAL where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab"
         " and L.DATALCTOFIS between :pDataIni and :pDataFim");
}

void TLivroLeituras::Carregar(TLeituras& leituras) {
  leituras.SetFilter("");
  // The leading field must be the one that Grupo returns. Otherwise the readings of a printer or
  // day would lie scattered and the graphic layout would print several totals for it.
  leituras.SetIndexFieldNames(PorData() ? "DATALCTOFIS;CODIGOIMPRESSORAFISCAL;CONTADORREDUCAOZ"
                                        : "CODIGOIMPRESSORAFISCAL;DATALCTOFIS;CONTADORREDUCAOZ");
  leituras.Executar(Chave(FPeriodo.Ativo));
}

void TLivroLeituras::ImprimirLeituras(TLeituras& leituras) {
  // An empty text means that no reading has come since the last total.
  std::string primeiro;  // since the last total
  for (leituras.First(); !leituras.Eof();) {
    ImprimirLeitura(leituras);
    // Taken before Next, as afterwards the cursor stands on the following reading.
    const std::string ultimo = Grupo(leituras);
    if (primeiro.empty()) primeiro = ultimo;
    if (!FGrafico) Relatorio().CSLShowProgress(leituras);
    leituras.Next();
    // The end is tested first, so Grupo is not asked without a current reading. In the text layout
    // only the end brings a total, so printers 1 to 3 are captioned "001 a 003"; in the graphic
    // one both ends of the range are the same group. The exchange empties primeiro for the next
    // group.
    if (leituras.Eof() || (FGrafico && Grupo(leituras) != ultimo)) ImprimirTotais(DescreverTotal(std::exchange(primeiro, {}), ultimo));
  }
}

void TLivroLeituras::ImprimirLeitura(TLeituras& leituras) {
  // The rates are read before anything prints, because their number decides how much room to
  // reserve.
  const TTaxasLeitura taxas = leituras.Taxas.Ler(FCodigoEmpresa, FCodigoEstab, leituras[leituras.Tabela.Chave].Value());
  // The count of 0 adds no height: a reading has its values in its own section, while a total has
  // them in a second one.
  ReservarLugar({kLeitura}, {kLeitura, 0}, taxas);
  const auto contador = [&](const char* coluna, int largura) { return FmtNumero(leituras[coluna].AsString(), largura); };
  RepParam("pCodigoimpressorafiscal", contador("CODIGOIMPRESSORAFISCAL", 4));
  RepParam("pContadorreducaoz", contador("CONTADORREDUCAOZ", 6));
  RepParam("pContadorreiniciooperacao", contador("CONTADORREINICIOOPERACAO", FGrafico ? 6 : 0));
  PreencherValores(*this, leituras, kValores);
  // Clears the caption that the last total has left, which would otherwise show beside this
  // reading's rates.
  RepParam("pDescrTotal", "");
  RepPrintSection(kLeitura);
  ImprimirTaxas(*this, {.Secao = kTaxas, .ZerosISS = false, .ZerosICMS = !FGrafico, .Medida = FGrafico ? kMedida : 0, .Fim = kFim}, taxas);
  // Only the sums of the columns and rates are kept; the next total prints from them without
  // reading the data again.
  FTotais.Somar(leituras);
  FTaxas.Somar(taxas);
}

// The text layout leaves the end of a page to the engine.
void TLivroLeituras::ReservarLugar(TVezes secao, TVezes valores, const TTaxasLeitura& taxas) const {
  if (!FGrafico) return;
  // The last rate is measured by kMedida instead of kTaxas: three rates count as two kTaxas and
  // one kMedida.
  if (taxas.Vazias()) QuebrarSeNaoCouber({secao, {kMedida}}, kFim);
  else QuebrarSeNaoCouber({secao, valores, {kTaxas, taxas.Linhas() - 1}, {kMedida}}, kFim);
}

// --- Totals ---

std::string TLivroLeituras::Grupo(const TLeituras& leituras) const {
  // Three digits at least, so printer 7 shows as "007" in the caption.
  return PorData() ? leituras["DATALCTOFIS"].AsString() : FormatFloat("000", leituras["CODIGOIMPRESSORAFISCAL"].AsFloat());
}

std::string TLivroLeituras::DescreverTotal(const std::string& primeiro, const std::string& ultimo) const {
  // A single printer or day is named once, not as a range from itself to itself.
  const std::string faixa = primeiro == ultimo ? primeiro : primeiro + " a " + ultimo;
  if (PorData()) return (FGrafico ? "Total em " : "Total em: ") + faixa;
  return "Total da Impressora Fiscal: " + faixa + (FGrafico ? "" : " ");
}

void TLivroLeituras::ImprimirTotais(const std::string& descricao) {
  // Must come before the title, so that title, values and rates move to a new page together.
  ReservarLugar({kTituloTotal}, {kValoresTotais}, FTaxas);
  RepParam("pDescrTotal", descricao);
  RepPrintSection(kTituloTotal);
  int numero = 0;
  // Numbers the sums from T1 to T6 in the order of kSomados.
  for (const auto& [nome, total] : FTotais.Valores()) RepParam("T" + IntToStr(++numero), total);
  RepPrintSection(kValoresTotais);
  // The parameter is used twice: the title above has printed the description, and the rate lines
  // below show this text.
  RepParam("pDescrTotal", "Totais:");
  // Unlike in the single readings, sums of 0 are printed here in both lists and both layouts.
  ImprimirTaxas(*this, {.Secao = kTaxas, .Medida = FGrafico ? kMedida : 0, .Fim = kFim}, FTaxas);
  // Emptied only after printing, so that the next group starts from zero.
  FTotais.Zerar();
  FTaxas = {};
}

// --- Observations ---

void TLivroLeituras::ImprimirObservacoes() {
  // Without observations for this book and period not even their title is printed.
  if (!FObservacoes.Carregar(FConfig.TipoLivro, FCodigoEmpresa, FCodigoEstab, FPeriodo.Ativo)) return;
  RepParam("pTipoResumo", "O B S E R V A Ç Õ E S");
  if (FGrafico) {
    // Counts kMedida twice, once for the one printed next and once for a first line below the
    // title. No closing rule is given here.
    QuebrarSeNaoCouber({{kMedida, 2}, {kTituloObservacoes}});  // the readings have just ended with the rule
    RepPrintSection(kMedida);
  }
  RepPrintSection(kTituloObservacoes);
  FObservacoes.Imprimir();
}
