#include "reports/totals/RptTotalTaxNature/RptTotalTaxNature.h"

namespace RptTotalTaxNature {

constexpr TValorImpresso kValores[] = {{TValor::ValorContabil, "RValorContabil"},
                                       {TValor::BaseImposto, "RBaseImposto"},
                                       {TValor::ValorImposto, "RValorImposto"},
                                       {TValor::IsentasImposto, "RIsentasImposto"},
                                       {TValor::OutrasImposto, "ROutrasImposto"},
                                       {TValor::BaseCalculoSubTribut, "RBaseCalculoSubTribut"},
                                       {TValor::ValorSubTribut, "RValorSubTribut"},
                                       {TValor::ValorSTDeduzido, "RValorSTDeduzido"},
                                       {TValor::ValorFCPST, "RValorFCPST"},
                                       {TValor::ValorIpiNaoCreditado, "RValorIPINaoCreditado"},
                                       {TValor::ValorExAdicional, "RValorAdicional"}};  // the last one on request

TRptTotalTaxNature::TRptTotalTaxNature(TnrwReport& report) : TTotaisPorNatureza(report, kValores) {}

void TRptTotalTaxNature::LerParametros() {
  LerPeriodo();
  LerModelo();
  FEhIpiSP = RepParamBoolean("pEhIpiSP");
  LerImposto();
  if (FModelo == Sintetico && FEhIpiSP) {
    cdsPeriodo = GerarDataPeriodo(FDataInicial, FDataFinal, TPeriodicidade::Mes);
  } else {
    cdsPeriodo = TnClientDataSet({{"Seq", ftInteger}, {"DataInicial", ftDate}, {"DataFinal", ftDate}});
    cdsPeriodo.AppendRecord({1, FDataInicial, FDataFinal});
  }
  FDetalharOperacao = RepParamBoolean("pDetalharOperacao");
  FQuebraInicialPorOperacao = RepParamBoolean("pQuebraInicialPorOperacao");
  FQuebraPorMovimento = RepParamBoolean("pQuebraPorMovimento");
  if (FQuebraInicialPorOperacao && FDetalharOperacao)
    throw Exception("Opções de inválidas. Não é possível Quebra Inicial Por Operação e Detalhar Operação, simultaneamente.");
  FDetalharOperacao = FDetalharOperacao && FModelo == Detalhado;
  LerFilial();
  LerDetalhes();
  FExisteExValorAdicionado = RepParamBoolean("pExValorAdicionado");
  FValores = std::span(kValores).first(std::size(kValores) - (FExisteExValorAdicionado ? 0 : 1));
}

void TRptTotalTaxNature::AjustarColunas() {
  TTotaisPorNatureza::AjustarColunas();
  if (FTipoImposto == Complementar) MostrarColunas({"etiAliqImposto"}, FModelo == Detalhado);
  if (FTipoImposto == SubTribut)
    MostrarColunas({"etiBaseICMS", "etiValorICMS", "etqTotalBaseImposto", "etqTotalValorImposto"}, FModelo == Detalhado);
}

void TRptTotalTaxNature::PrepararProvedor() {
  TTotaisPorNatureza::PrepararProvedor();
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
