/*
 * Turns the report's parameters into its working state and then tells the provider what to select
 * and calculate. LerParametros has to run first, because PrepararProvedor decides by the tax and
 * the flags it stored. The value table ties each amount to the report value that shows it, and
 * FValores is the part of it in use.
 */
#include "reports/totals/RptTotalTaxNature/RptTotalTaxNature.h"

namespace RptTotalTaxNature {

constexpr TValorImpresso kValores[] = {{TValor::ValorContabil, "RValorContabil"},    {TValor::BaseImposto, "RBaseImposto"},
                                       {TValor::ValorImposto, "RValorImposto"},      {TValor::IsentasImposto, "RIsentasImposto"},
                                       {TValor::OutrasImposto, "ROutrasImposto"},    {TValor::BaseCalculoSubTribut, "RBaseCalculoSubTribut"},
                                       {TValor::ValorSubTribut, "RValorSubTribut"},  {TValor::ValorSTDeduzido, "RValorSTDeduzido"},
                                       {TValor::ValorFCPST, "RValorFCPST"},          {TValor::ValorIpiNaoCreditado, "RValorIPINaoCreditado"},
                                       {TValor::ValorExAdicional, "RValorAdicional"}};  // the last one on request

TRptTotalTaxNature::TRptTotalTaxNature(TnrwReport& report) : TTotaisPorNatureza(report, kValores, "CHAVELCTOFIS") {}

void TRptTotalTaxNature::LerParametros() {
  LerPeriodo();
  LerModelo();
  FEhIpiSP = RepParamBoolean("pEhIpiSP");
  LerImposto();
  // The model and FEhIpiSP must be read by now, as they decide the periods. Only this combination
  // is split into months; otherwise one record covers the whole interval.
  if (FModelo == Sintetico && FEhIpiSP) {
    cdsPeriodo = GerarDataPeriodo(FDataInicial, FDataFinal, TPeriodicidade::Mes);
  } else {
    cdsPeriodo = TnClientDataSet({{"Seq", ftInteger}, {"DataInicial", ftDate}, {"DataFinal", ftDate}});
    cdsPeriodo.AppendRecord({1, FDataInicial, FDataFinal});
  }
  // A form that offers the detail disables it in the synthetic model, and leaves its tick.
  const bool desabilitado = RepParamBoolean("pDetalhar") && FModelo == Sintetico;
  // LerOperacoes stands on the left so that it runs in every model; with the sides swapped, the
  // short circuit would skip it outside the detailed one.
  FDetalharOperacao = LerOperacoes(!desabilitado) && FModelo == Detalhado;
  LerFilial();
  LerDetalhes();
  if (FDetalharOperacao) FOrdemDosTotais = "CODIGOOPERACAOFIS";
  FExisteExValorAdicionado = RepParamBoolean("pExValorAdicionado");
  // Blanked because nothing fills this value when its column is left out below.
  RepParam("RValorAdicional", "");
  // Drops the last of the 11 entries unless it is asked for, leaving 10. This cuts by position, so
  // a new amount must go before the last one.
  FValores = std::span(kValores).first(std::size(kValores) - (FExisteExValorAdicionado ? 0 : 1));
}

void TRptTotalTaxNature::PrepararProvedor() {
  TTotaisPorNatureza::PrepararProvedor();
  PrepararLctoIPI();
  ADM.SetParam("pListarAgropecuario", RepParamInteger("pListarAgropecuario"));
  if (FEhIpiSP) {
    ADM.SetParam("pEhTotalIPISP", true);
    ADM.SetParam("pApurarIPIDetProd", 1);
  }
  if (FTipoImposto == SubTribut) {
    ADM.SetParam("pListarICMS", 1);  // for the ICMS of the same documents
    ADM.SetParam("pOperacaoFisST", RepParam("pOperacaoFiscal"));
  }
  if (FExisteExValorAdicionado) ADM.SetParam("pCalcularVlrAdicional", RepParamInteger("pCalcularVlrAdicional"));
}

}  // namespace RptTotalTaxNature
