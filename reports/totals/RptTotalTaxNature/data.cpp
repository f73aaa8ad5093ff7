/*
 * Loads a company's totals one sub-period at a time and merges them into a single table, then
 * corrects, filters and hands them on for printing. CarregarEmpresa sets the order: first all
 * sub-periods, then the IPI that can't be credited and the repeated substitution tax, then the
 * filter, and last the documents. The lookup lists have to be completed along the way, because
 * each run of the provider brings only its own sub-period. One filter text serves for the totals,
 * the document lines and the totals by operation.
 */
#include "reports/shared/cancelledexit.h"
#include "reports/shared/repeatedst.h"
#include "reports/shared/sqlitecopy.h"
#include "reports/shared/totalsprovider.h"
#include "reports/totals/RptTotalTaxNature/RptTotalTaxNature.h"

namespace RptTotalTaxNature {

// A sub-period may name only what it has itself: adds what those before it had, and keeps all for the next one.
void CompletarLista(TnClientDataSet& lista, TnClientDataSet& anteriores) {
  // The list's own index serves as its key, so it must be set before the call.
  const std::string ordem = lista.GetIndexFieldNames();
  for (anteriores.First(); !anteriores.Eof(); anteriores.Next()) {
    // The record of the current sub-period wins over an earlier one. If January had CFOPs 1101 and
    // 5102 and February has 5102 and 6102, only 1101 is added, and March starts from all three.
    if (lista.FindKey(ValoresDaOrdem(anteriores, ordem))) continue;
    lista.Append();
    CopiarRegistro(anteriores, lista);
    lista.Post();
  }
  anteriores = CloneCDS(lista);
}

bool TRptTotalTaxNature::CarregarEmpresa() {
  // Drops the totals of the previous company. MesclarTotal creates the table again at the first
  // result that has rows.
  cdsTotal = TnClientDataSet();
  TnClientDataSet filiais, naturezas, operacoes;
  for (cdsPeriodo.First(); !cdsPeriodo.Eof(); cdsPeriodo.Next()) {
    ADM.SetParam("pDataInicial", cdsPeriodo["DataInicial"].Value());
    ADM.SetParam("pDataFinal", cdsPeriodo["DataFinal"].Value());
    ExecutarProvedor();
    MesclarTotal(ADM.FindComponent("cdsTotal"));
    CompletarLista(cdsFilial, filiais);
    CompletarLista(cdsNatureza, naturezas);
    if (FQuebraInicialPorOperacao) CompletarLista(cdsOperacao, operacoes);
  }
  // Without rows in any sub-period the table was never created, and the steps below need its
  // columns.
  if (cdsTotal.IsEmpty()) return false;
  // Needs the natures of all sub-periods, so it waits for the end of the loop.
  if (FEhIpiSP) SepararIPINaoCreditado();
  if (FTipoImposto == SubTribut) RemoverSTRepetida();
  // Set only now, so that the corrections above have seen every row.
  cdsTotal.SetFilter(Filtro());
  AjustarTotais();
  PrepararTotais();
  PrepararDocumentos();
  // Asked again, because the filter and the adjustments may have left nothing.
  return !cdsTotal.IsEmpty();
}

void TRptTotalTaxNature::RemoverSTRepetida() { RemoverSTDuplicada(ADM, "Subs", cdsTotal, "CODIGOCFOP"); }

// Adds the totals of a sub-period to those before it.
void TRptTotalTaxNature::MesclarTotal(const TnClientDataSet& resultado) {
  if (resultado.IsEmpty()) return;
  // Works on a copy, so that the provider's own result stays as it came.
  TnClientDataSet periodo = CloneCDS(resultado);
  ReunirICMSeISS(ADM, periodo);
  if (!cdsTotal.Active()) {
    std::vector<TFieldDef> colunas = periodo.FieldDefs();
    // The provider has no such column; SepararIPINaoCreditado fills it.
    colunas.push_back({"VALORIPINAOCREDITADO", ftCurrency});
    cdsTotal.CreateDataSet(colunas);
  }
  // The IPI of a nature is one sum over the months, whatever operation each of them names.
  const bool por_operacao = !FEhIpiSP || FTipoImposto == SubTribut || FQuebraInicialPorOperacao;
  // Rows that agree in these fields become one. With the operation in the key, operations 10 and
  // 20 of one CFOP stay two rows; without it their amounts are added together.
  const std::string ordem = std::string("ORIGEM;TIPOIMPOSTO;CODIGOESTAB;CODIGOCFOP") + (por_operacao ? ";CODIGOOPERACAOFIS" : "") +
                            (FDetalharNoEstado ? ";SIGLAESTADOORIGEM;ALIQIMPOSTO" : "");
  cdsTotal.SetIndexFieldNames(ordem);
  for (periodo.First(); !periodo.Eof(); periodo.Next()) SomarNaTabela(cdsTotal, ValoresDaOrdem(periodo, ordem), periodo);
}

// The IPI of each document's products, apart by whether their CFOP assesses IPI; a cancelled exit has none. A fault in the
// establishments shows before anything prints.
void TRptTotalTaxNature::PrepararLctoIPI() {
  // A document gets one row for each APURAIPI value among its products. The inner join leaves out
  // products whose CFOP is not registered for their establishment.
  const auto selecionar = [this](const std::string& origem, const std::string& tabela) {
    return "select L.CODIGOEMPRESA, L.CODIGOESTAB, cast('" + origem + "' as varchar(1)) ORIGEM, L.CHAVE" + tabela +
           " CHAVE, coalesce(C.APURAIPI, 0) APURAIPI, sum(L.VALORIPI) VALORIPI from " + tabela +
           "PRODUTO L join CFOP C on C.CODIGOEMPRESA = L.CODIGOEMPRESA and C.CODIGOESTAB = L.CODIGOESTAB and C.CODIGOCFOP = L.CODIGOCFOP"
           " where L.DATALCTOFIS between :pDataInicial and :pDataFinal and L.CODIGOEMPRESA = :pCodigoEmpresa" +
           FilterInterval("L.CODIGOESTAB", Trim(RepParam("pCodigoEstab")), TInclusion::Codes) + " and L.VALORIPI > 0" +
           (tabela == "LCTOFISSAI" ? " and not " + DeSaidaCancelada("L") : "") + " group by L.CODIGOEMPRESA, L.CODIGOESTAB, L.CHAVE" + tabela +
           ", coalesce(C.APURAIPI, 0)";
  };
  // A plain union removes equal rows, but there are none to lose: each half is grouped by all its
  // key columns, and ORIGEM differs between the halves.
  cdsLcto.SetSQL(selecionar("A", "LCTOFISENT") + " union " + selecionar("B", "LCTOFISSAI"));
  cdsLcto.SetIndexFieldNames("CODIGOESTAB;ORIGEM;CHAVE;APURAIPI");
}

// --- IPI in the manner of São Paulo ---

bool TRptTotalTaxNature::CFOPSemApuracaoIPI(const TField& cfop, const TField& estab) {
  // The order of the tests matters, since APURAIPI is read from the record that FindKey has just
  // found. A CFOP that is not in the list counts as one that assesses IPI.
  return FTipoImposto == IPI && cdsNatureza.FindKey({cfop.Value(), estab.Value()}) && cdsNatureza["APURAIPI"].AsInteger() == 0;
}

void TRptTotalTaxNature::SepararIPINaoCreditado() {
  // The fields are fetched once and follow the current record as the loop moves.
  const TField cfop = cdsTotal["CODIGOCFOP"], estab = cdsTotal["CODIGOESTAB"], imposto = cdsTotal["VALORIMPOSTO"],
               nao_creditado = cdsTotal["VALORIPINAOCREDITADO"];
  for (cdsTotal.First(); !cdsTotal.Eof(); cdsTotal.Next()) {
    if (!CFOPSemApuracaoIPI(cfop, estab)) continue;
    cdsTotal.Edit();
    // Copied before it is cleared: a tax of 120 becomes 120 not credited and a tax of 0.
    nao_creditado.SetValue(imposto.Value());
    imposto.SetValue(0);
    cdsTotal.Post();
  }
}

// What counts of the totals rows, and of the tax lines behind them. Of substitution tax it is what its operations have.
std::string TRptTotalTaxNature::Filtro() const {
  TStrings condicoes;
  if (FTipoImposto == SubTribut) condicoes.push_back("TIPOIMPOSTO = 13 and CODIGOOPERACAOFIS > 0");
  // Only the synthetic model leaves out the rows under this operation code; the others still show
  // them.
  if (FTipoImposto == SubTribut && FModelo == Sintetico) condicoes.push_back("CODIGOOPERACAOFIS <> " + IntToStr(kOperacaoSTRepetida));
  if (FExisteExValorAdicionado) condicoes.push_back("VALOREXVALORADICIONAL <> 0");
  return Join(condicoes, " and ");
}

// --- Documents ---

void TRptTotalTaxNature::PrepararDocumentos() {
  if (!UsaDocumentos()) return;
  // This query names the dates before the company, so the values come in that order, unlike in the
  // other reports.
  cdsLcto.Executar({FDataInicial, FDataFinal, FCodigoEmpresa});
  if (FDetalharOperacao && FTipoImposto == SubTribut) {
    // A cursor of its own, with its own index and filter, so that walking it does not move the one
    // that others read.
    cdsTotalOperacao = AbrirSegundoCursor(ADM, "DataSetImposto", "TotOpe");
    cdsTotalOperacao.SetIndexFieldNames("ORIGEM;TIPOIMPOSTO;CODIGOOPERACAOFIS");
    cdsTotalOperacao.SetFilter(Filtro());
  }
  cdsPessoa.SetIndexFieldNames("CODIGOPESSOA");
  if (FTipoImposto == SubTribut) FICMS.Abrir(ADM, "ImpICMS");
  CarregarDocumentos();
  cdsLinhas.SetFilter(Filtro());
}

std::string TRptTotalTaxNature::OrdemDocumentos() const {
  // Lines of substitution tax are also ordered by rate in the first two choices, as one document
  // may have several. The remaining choices give no fields for it.
  const bool st = FTipoImposto == SubTribut;
  switch (FOrdenar) {
    case 1: return st ? "DATALCTOFIS;CHAVELCTOFIS;ALIQIMPOSTO" : "DATALCTOFIS;CHAVELCTOFIS";
    case 2: return st ? "CHAVELCTOFIS;ALIQIMPOSTO" : "CHAVELCTOFIS";
    case 3: return st ? "" : "ALIQIMPOSTO;CHAVELCTOFIS";
    default: return st ? "" : "NUMERONF;CHAVELCTOFIS";
  }
}

}  // namespace RptTotalTaxNature
