#include "reports/shared/totalsprovider.h"

namespace {

// The provider's switch for the lines of each tax.
constexpr std::pair<int, const char*> kImpostos[] = {{kICMS, "pListarICMS"},
                                                     {kISSQN, "pListarISS"},
                                                     {kIPI, "pListarIPI"},
                                                     {kFunRural, "pListarFunRural"},
                                                     {kComplementar, "pListarComplementar"},
                                                     {kSubTribut, "pListarSubTribut"},
                                                     {kPisCofins, "pListarPISCOFINS"}};

}  // namespace

void PedirTotais(TnDMPowerParam& provedor, const TPedidoTotais& pedido) {
  provedor.ReiniciarParametros();
  provedor.SetParam("pDataInicial", pedido.DataInicial);
  provedor.SetParam("pDataFinal", pedido.DataFinal);
  provedor.SetParam("pTipoTotal", pedido.TipoTotal);
  for (const auto& [imposto, parametro] : kImpostos) provedor.SetParam(parametro, Contem(pedido.Impostos, imposto));
  provedor.SetParam("pEntrada", pedido.Entradas);
  provedor.SetParam("pSaida", pedido.Saidas);
}

void ExpandirCFOP(TnClientDataSet& totais) {
  const std::string ordem = totais.GetIndexFieldNames();
  totais.SetIndexFieldNames("");
  const TField cfop = totais["CODIGOCFOP"];
  for (totais.First(); !totais.Eof(); totais.Next()) {
    if (Length(cfop.AsString()) != 4) continue;
    totais.Edit();
    cfop.SetValue(cfop.AsString() + "000");
    totais.Post();
  }
  totais.SetIndexFieldNames(ordem);
}
