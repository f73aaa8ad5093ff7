/*
 * Turns what the user asked for into the state the print works from, the look of the column titles
 * and the parameters of the provider. LerParametros works out the taxes, the layout, the levels
 * and the totalizations, and ends by handing the request to ConfigurarProvedor. ImprimirInterno
 * wraps the base class's print so that moved or hidden labels can go back afterwards.
 * MapearValores ties amounts to columns, and needs the FImpostos and FImposto that LerParametros
 * has set.
 */
#include "reports/totals/RptTotalTaxProduct/RptTotalTaxProduct.h"

namespace RptTotalTaxProduct {

struct TImpostoListado {
  TImposto imposto;
  const char* parametro;  // of the report, and of the provider
  const char* coluna;     // completes the names of its columns
};
// The order counts: the first tax in this table that is asked for gives FImposto its name.
constexpr TImpostoListado kImpostos[] = {{ICMS, "pListarICMS", "ICMS"},
                                         {ISS, "pListarISS", "ISS"},
                                         {IPI, "pListarIPI", "IPI"},
                                         {SubTribut, "pListarSUBTRIBUT", "SUBTRIBUT"},
                                         {PisCofins, "pListarPISCOFINS", "PISCOFINS"}};

void TRptTotalTaxProduct::LerParametros() {
  TTotaisPorProduto::LerParametros();
  VerificarOrdem();
  // Starts from zero because the loop below only adds bits, and those of an earlier print would
  // stay.
  FImpostos = 0;
  for (const auto& [imposto, parametro, coluna] : kImpostos) {
    if (!RepParamBoolean(parametro)) continue;
    // With ICMS and IPI both asked for, FImposto stays "ICMS" while FImpostos holds the bits of
    // both. The columns of base and tax are then those of ICMS.
    if (FImpostos == 0) FImposto = coluna;
    FImpostos |= imposto;
  }
  // With no tax there would be no name to complete the columns with, and no amounts to map.
  if (FImpostos == 0) throw Exception("O tipo de imposto não foi definido nos parâmetros do relatório.");
  FImprimeNovo = FModelo == Detalhado && DeclaraCst();
  // pModeloImpressao chooses between two variants: 1 adds CFOP, CST and rate of ICMS to the item
  // lines, and 2 prints in landscape. With another value both flags are false.
  FICMSProdPaissagem = RepParamInteger("pModeloImpressao") == 1;
  FPaisagem = RepParamInteger("pModeloImpressao") == 2;
  FValor = RepParamBoolean("pValor");
  FSoPorCST = AgrupaSoPorCST();
  MontarNiveis();
  FTotalizacoes.clear();  // an earlier print may have failed
  FChavesTotalizadas.clear();
  // Each chosen key is kept as a pointer into the constant table, with its column in cdsDetalhe.
  // Without item lines none is kept, so no totalization prints. The order here doesn't matter for
  // printing, which follows kQuadros.
  for (const TChave& chave : kChaves)
    if (LeItens() && InStrArray(IntToStr(chave.opcao), FTotalizar)) FChavesTotalizadas.emplace_back(&chave, cdsDetalhe.FindField(chave.coluna));
  RepParams({"RQuantidade", "RReceita", "RBaseCalculo", "RVlrImposto", "RIsentas", "ROutras", "RAliqPIS", "RValorPIS", "RAliqCOFINS", "RValorCOFINS",
             "RCFOP", "RCSTICMS", "RAliqICMS"});
  // Comes last because it reads FImpostos and FNiveis, which are settled above.
  ConfigurarProvedor();
}

bool TRptTotalTaxProduct::Agrupa(int opcao) const { return InStrArray(IntToStr(opcao), FAgrupar); }

// A classification beside them changes nothing.
bool TRptTotalTaxProduct::AgrupaSoPorCST() const {
  // Stays false when nothing is grouped, or only by kNCM. Options 1 and kNCM together give true;
  // options 1 and 2 give false, as 2 groups by CFOP.
  bool por_cst = false;
  for (const TChave& chave : kChaves) {
    if (!Agrupa(chave.opcao) || chave.opcao == kNCM) continue;
    if (chave.criterio != TCriterio::Cst) return false;
    por_cst = true;
  }
  return por_cst;
}

int TRptTotalTaxProduct::SecaoTitulos() const {
  // The newer layout goes first, whatever the grouping. Otherwise section 21 serves groups, unless
  // they are only by CST, and 9 the rest.
  if (FImprimeNovo) return 16;
  return !FNiveis.empty() && !FSoPorCST ? 21 : 9;
}

std::span<const char* const> TRptTotalTaxProduct::TiposDebito() const {
  // Static because the returned span only points at the array, which has to outlive the call.
  static constexpr const char* kTipos[] = {"4.3.05"};
  return kTipos;
}

// --- Column titles ---

// The titles over item lines.
constexpr const char* kTitulosLancamento[] = {"etiNrLcto", "etiDataLcto", "etiNumero", "etiEspecie", "etiSerie", "etiPessoa"};
constexpr const char* kTitulosCst[] = {"etiCstPis", "etiCstCofins"};

// The values of PIS/COFINS take the place of the columns that a model doesn't have.
struct TLugar {
  // A row applies only when both flags match the print at hand.
  bool detalhado, paisagem;
  const char* etiqueta;
  int left;
  const char* largura = nullptr;  // the label whose width it takes
};
// A label may stand here several times, once for each layout that moves it: etiValorContabil goes
// to 605 in landscape, but to 527 when that is also detailed.
constexpr TLugar kLugares[] = {{false, true, "etiValorContabil", 605},
                               {false, true, "etiTotContabil", 605},
                               {false, true, "etiBaseCalculo", 715},
                               {false, true, "etiTotBaseCalculo", 715},
                               {false, true, "etiValorPIS", 820},
                               {false, true, "etiTotalPIS", 820},
                               {false, false, "etiValorContabil2", 470, "etiValorContabil"},
                               {false, false, "etiBaseCalculo2", 550, "etiBaseCalculo"},
                               {false, false, "etiValorPIS2", 635},
                               {true, true, "etiValorContabil", 527},
                               {true, true, "etiTotContabil", 527},
                               {true, true, "etiBaseCalculo", 629},
                               {true, true, "etiTotBaseCalculo", 629},
                               {true, true, "etiValorPIS", 772},
                               {true, true, "etiTotalPIS", 772},
                               {true, true, "Etiqueta29", 930},
                               {true, false, "etiValorContabil2", 174, "etiValorContabil"},
                               {true, false, "etiBaseCalculo2", 282, "etiBaseCalculo"},
                               {true, false, "etiValorPIS2", 480}};

// A further print from the same form may list another tax: the labels show again, and go back to their places.
void TRptTotalTaxProduct::ImprimirInterno() {
  // These two labels are shown or hidden but not moved, so kLugares doesn't have them and they are
  // named here.
  TStrings etiquetas = {"etiAliqPIS", "etiAliqCOFINS"};
  for (const TLugar& lugar : kLugares) etiquetas.push_back(lugar.etiqueta);
  // The newer layout of item lines shows its titles as it finds them.
  if (DeclaraCst()) {
    etiquetas.insert(etiquetas.end(), std::begin(kTitulosLancamento), std::end(kTitulosLancamento));
    etiquetas.insert(etiquetas.end(), std::begin(kTitulosCst), std::end(kTitulosCst));
    etiquetas.push_back("etiCFOP");
  }
  // Has to be a named local that lives until the method ends. A temporary would be gone before the
  // print below starts.
  const TScopedValores lugares(*this, etiquetas);
  TTotaisPorProduto::ImprimirInterno();
}

void TRptTotalTaxProduct::ConfigurarEtiquetas() {
  const bool detalhado = FModelo == Detalhado;
  // The newer layout keeps its own titles, so this block and MoverEtiquetas are left out for it.
  if (!FImprimeNovo) {
    MostrarObjetos({"etiProduto"}, !detalhado);
    MostrarObjetos(kTitulosLancamento, detalhado);
    if (DeclaraCst()) MostrarObjetos(kTitulosCst, detalhado);
    // Not every layout has this label, so its presence is checked before it is touched.
    if (Relatorio().ObjectNameExists("etiqCst")) MostrarObjetos({"etiqCst"}, Agrupa(kCstIPI));
    MostrarObjetos({"etiCFOP"}, Agrupa(kCfopIPI));
  }
  if (FImpostos & PisCofins) {
    MostrarObjetos({"etiAliqPIS"}, detalhado);
    // In landscape the visibility of this label is left as it is.
    if (!FPaisagem) MostrarObjetos({"etiAliqCOFINS"}, detalhado);
    if (!FImprimeNovo) MoverEtiquetas();
  }
  if (!detalhado) RepObjCaption("etiProduto", FModelo == PorNCM ? "Classificação Fiscal" : "Produto");
}

void TRptTotalTaxProduct::MoverEtiquetas() const {
  for (const auto& [detalhado, paisagem, etiqueta, left, largura] : kLugares) {
    if (detalhado != (FModelo == Detalhado) || paisagem != FPaisagem) continue;
    TnpqLabel rotulo = Relatorio().LabelByName(etiqueta);
    rotulo.SetLeft(left);
    // The width is copied from another label, so in portrait etiBaseCalculo2 becomes as wide as
    // etiBaseCalculo.
    if (largura) rotulo.SetWidth(Relatorio().LabelByName(largura).Width());
  }
}

// --- The provider ---

void TRptTotalTaxProduct::ConfigurarProvedor() {
  // Has to come before the other settings. pListarSomenteDACON, for one, is set in a single case,
  // and a value from an earlier print would otherwise carry over to this one.
  FDP.ReiniciarParametros();
  FDP.SetParam("pDataInicial", FDataInicial);
  FDP.SetParam("pDataFinal", FDataFinal);
  // All the taxes are sent, also those not asked for, under the same names that LerParametros
  // reads.
  for (const auto& imposto : kImpostos) FDP.SetParam(imposto.parametro, RepParamInteger(imposto.parametro));
  for (const auto nome : {"pLancamentoIni", "pLancamentoFim"}) FDP.SetParam(nome, RepParamLargeInt(nome));
  FDP.SetParam("pEntrada", ListaMovimento(1));
  FDP.SetParam("pSaida", ListaMovimento(2));
  // This and the next parameter are opposites: the provider is asked either for totals alone or
  // for the item lines as well.
  FDP.SetParam("pSomenteTotais", !LeItens());
  FDP.SetParam("pDetalharLancamentos", LeItens());
  FDP.SetParam("pListarDescrProduto", !FNiveis.empty());
  FDP.SetParam("pAgruparPorCodigoNCM", FModelo == PorNCM);
  FDP.SetParam("pListarCFOP", 1);
  FDP.SetParam("pTotalizaAliqPC", 1);
  FDP.SetParam("pListarSiglaEstado", (FImpostos & SubTribut) != 0);
  if (RepParamInteger("pDetalharProdutos", 1) == 2) FDP.SetParam("pListarSomenteDACON", 1);

  // The user's filters, under the provider's names.
  constexpr std::pair<const char*, const char*> kFiltros[] = {{"pCodigoEstab", "pCodigoEstab"},
                                                              {"pCodigoProduto", "pCodigoProduto"},
                                                              {"pCodigoServico", "pCodigoServico"},
                                                              {"pEspecie", "pEspecie"},
                                                              {"pSerie", "pSerie"},
                                                              {"pCodigoCST", "pCST"},
                                                              {"pTipoCredito", "pTipoCredito"},
                                                              {"pTipoDebito", "pTipoDebito"},
                                                              {"pCodigoCSTICMS", "pCstIcms"},
                                                              {"pAliquotaICMS", "pAliqIcms"},
                                                              {"pCFOP", "pCfop"},
                                                              {"pCodigoCSTISS", "pCodigoCSTISS"},
                                                              {"pCodigoSubTribut", "pCodigoSubTribut"},
                                                              {"pCodigoCSTIpi", "pCodigoCstIpi"},
                                                              {"pSiglaEstado", "pSiglaEstado"}};
  // The first name is the provider's and the second the report's: pCodigoCST takes what the user
  // gave in pCST. Blanks around the value are cut off.
  for (const auto& [filtro, parametro] : kFiltros) FDP.SetParam(filtro, Trim(RepParam(parametro)));
  // Sent as it was entered, without the trimming of the filters above.
  FDP.SetParam("pClassifFiscal", RepParam("pClassifFiscal"));
}

TRptTotalTaxProduct::TColunasValor TRptTotalTaxProduct::MapearValores(const TnClientDataSet& linhas) const {
  // Each amount comes with its column and the taxes that have it. With FImposto "ICMS" the base is
  // read from BASECALCULOICMS and the tax from VALORICMS, while the columns of PIS, COFINS and
  // total have fixed names.
  const std::tuple<TValorProduto, std::string, int> colunas[] = {{BaseImposto, "BASECALCULO" + FImposto, kTodos},
                                                                 {ValorImposto, "VALOR" + FImposto, kComValor},
                                                                 {IsentasImposto, "ISENTAS" + FImposto, kComIsentas},
                                                                 {OutrasImposto, "OUTRAS" + FImposto, kComIsentas},
                                                                 {ValorTotal, "VALORTOTAL", kComValor},
                                                                 {ValorContabil, "RECEITAPISCOFINS", PisCofins},
                                                                 {ValorPIS, "VALORPIS", PisCofins},
                                                                 {ValorCOFINS, "VALORCOFINS", PisCofins}};
  TColunasValor mapa;
  if (FImpostos & kComValor) mapa.Quantidade = linhas["QUANTIDADE"];
  // Only columns of the taxes asked for are looked up. A single tax in common with the mask is
  // enough.
  for (const auto& [valor, coluna, impostos] : colunas)
    if (FImpostos & impostos) mapa.Valores.emplace_back(valor, linhas[coluna]);
  return mapa;
}

}  // namespace RptTotalTaxProduct
