// Monthly revenue from persons, from companies or from both, less the goods that they returned.
#include "platform/taxrules/cfoplists.h"
#include "reports/shared/cfopvalue.h"
#include "reports/totals/monthlyrevenue.h"

namespace RptTotalSalesParty {

// Prints one revenue figure for each month: the sum of what a data provider returns, less the
// value of the returned goods that an SQL query adds up. LerParametros widens the period to whole
// months, reads the person type and the CFOP choice, and only then prepares both sources, since
// their filters depend on these. ImprimirEmpresa walks the months and runs both sources for each
// one, giving them just the company and the bounds of the month.
class TRptSalesFederal : public TFaturamentoMensal {
 public:
  explicit TRptSalesFederal(TnrwReport& report) : TFaturamentoMensal(report) {}
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  void LerParametros() override;
  void PrepararReceita();
  void PrepararDevolucao();
  std::string FiltroDevolucao() const;
  void ImprimirEmpresa() override;
  Currency ValorReceita(TDateTime mes);
  Currency ValorDeducao(TDateTime mes);

  int FTipoPessoa = 0;              // 1 persons, 2 companies, any other both
  bool FConfigFaturamento = false;  // the user names the CFOPs of revenue and of returns
  TnDMPowerParam FDM{"TkTaxDPGerarFaturamentoPessoa"};
  // A reference into FDM, so it has to be declared after it: members are initialised in the order
  // of their declaration.
  TnClientDataSet& cdsFaturamento = FDM.FindComponent("cdsFaturamento");
  TConsulta cdsDevolucao;
};

void TRptSalesFederal::DoParamChange(TObject*, TnpqParamItem& item) {
  if (!SameText(item.Name(), "pConfigFaturamento")) return;
  TnpqPowerParam& form = Relatorio().GetParams();
  const bool configura = RepParamBoolean("pConfigFaturamento");
  // Enabled and required change together, so that a disabled field is never demanded.
  for (const auto campo : {"pFatCFOPReceita", "pFatCFOPDeducao"}) form.EdEnabledRequiredField(campo, configura);
}

void TRptSalesFederal::LerParametros() {
  TDemonstrativoAssinado::LerParametros();
  const TDateTime inicial = RepParamDate("pCompetInicial"), final = RepParamDate("pCompetFinal");
  // Checked before the rounding below, which would turn a missing date into the bounds of some
  // real month.
  if (!inicial || !final) throw Exception("Competência não informada!");
  // From 15/03 to 10/05 becomes 01/03 to 31/05. The loop in ImprimirEmpresa relies on starting at
  // the first day of a month.
  FDataInicial = StartOfTheMonth(inicial);
  FDataFinal = EndOfTheMonth(final);
  VerificarOrdem("A Data Inicial deve ser menor que a Data Final!");
  FTipoPessoa = RepParamInteger("pTipoPessoa");
  FConfigFaturamento = RepParamBoolean("pConfigFaturamento");
  PrepararReceita();
  PrepararDevolucao();
}

void TRptSalesFederal::PrepararReceita() {
  FDM.SetParam("pTipoFaturamento", RepParam("pTipoFaturamento"));
  FDM.SetParam("pCodigoEstab", Trim(RepParam("pCodigoEstab")));
  FDM.SetParam("pTipoPessoa", FTipoPessoa);
  // CFOPs left in the field count only while the user has chosen to name them.
  FDM.SetParam("pCFOP", FConfigFaturamento ? Trim(RepParam("pFatCFOPReceita")) : "");
}

void TRptSalesFederal::PrepararDevolucao() {
  // With a person type set, the condition on P.TIPOINSCR also drops documents without a matching
  // PESSOA. Without one, the left join keeps them.
  cdsDevolucao.SetSQL("select cast(sum(VALORCONTABILIMPOSTO) as numeric(14,2)) VALORCONTABILIMPOSTO from (" +
                      SelecionarCFOPs({"LC.CHAVELCTOFISENT", "LC.CODIGOCFOP"},
                                      "LCTOFISENTCFOP LC"
                                      " join LCTOFISENT L on LC.CODIGOEMPRESA = L.CODIGOEMPRESA and LC.CHAVELCTOFISENT = L.CHAVELCTOFISENT"
                                      " left join PESSOA P on P.CODIGOPESSOA = L.CODIGOPESSOA"
                                      " where LC.CODIGOEMPRESA = :pCodigoEmpresa and LC.DATALCTOFIS between :pDataInicial and :pDataFinal" +
                                          (FTipoPessoa == 1 || FTipoPessoa == 2 ? " and P.TIPOINSCR = " + ValorParaSQL(FTipoPessoa) : "") +
                                          FilterInterval("LC.CODIGOESTAB", RepParam("pCodigoEstab"), TInclusion::Codes) + FiltroDevolucao()) +
                      ")");
}

std::string TRptSalesFederal::FiltroDevolucao() const {
  const std::string cfop = "LC.CODIGOCFOP";
  // The outer parentheses matter, because "and" binds tighter than "or": without them the second
  // list would escape the company, the period and the other conditions.
  if (!FConfigFaturamento)
    return " and (" + MontarFiltroCFOP(LstCFOPDevolucao, cfop) + " or " + MontarFiltroCFOP(LstCFOPDevolucaoSubTribut, cfop) + ")";
  // A user who names no returns has none. An empty interval would take every purchase for one.
  const std::string deducao = Trim(RepParam("pFatCFOPDeducao"));
  return deducao.empty() ? " and 1 = 0" : FilterInterval(cfop, deducao, TInclusion::Codes);
}

void TRptSalesFederal::ImprimirEmpresa() {
  // From 01/01 to 31/03 this makes three passes, on 01/01, 01/02 and 01/03. The next step, 01/04,
  // lies past the end.
  for (TDateTime mes = FDataInicial; mes <= FDataFinal; mes = IncMonth(mes)) {
    RepParam("R5", Dinheiro(ValorReceita(mes) - ValorDeducao(mes)));
    // Only the last month has its successor past the end. The reservation has to come before that
    // month prints.
    if (IncMonth(mes) > FDataFinal) ReservarAssinaturas(kMes);
    ImprimirMes(mes);
  }
}

Currency TRptSalesFederal::ValorReceita(TDateTime mes) {
  // The filters set in PrepararReceita stay in the provider from run to run, so only the company
  // and the month change here.
  FDM.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  FDM.SetParam("pDataInicial", mes);
  FDM.SetParam("pDataFinal", EndOfTheMonth(mes));
  FDM.Executar();
  Currency total;
  for (cdsFaturamento.First(); !cdsFaturamento.Eof(); cdsFaturamento.Next()) total += cdsFaturamento["ValorFat"].AsCurrency();
  return total;
}

Currency TRptSalesFederal::ValorDeducao(TDateTime mes) {
  // The values follow the order in which the query names its parameters: company, first day, last
  // day. A sum over no rows still yields one row, holding null.
  cdsDevolucao.Executar({FCodigoEmpresa, mes, EndOfTheMonth(mes)});
  return cdsDevolucao["VALORCONTABILIMPOSTO"].AsCurrency();
}

ReportClass<TRptSalesFederal> FClassDll;

}  // namespace RptTotalSalesParty
