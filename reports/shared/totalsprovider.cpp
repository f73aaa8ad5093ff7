/*
 * Sets what a provider of totals is asked for and adjusts columns of the rows that it gives. The
 * adjustments share one walk over the rows, TrocarValores, and differ in the function that answers
 * the new value. ReunirICMSeISS reads the tax switches back from the provider, so these must still
 * be the ones that the rows were made with.
 */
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

void TrocarValores(TnClientDataSet& linhas, std::string_view coluna, const std::function<std::optional<Variant>(const TField&)>& novo) {
  const TField campo = linhas.FindField(coluna);
  // A result without this column stays as it is.
  if (!campo.IsBound()) return;
  const std::string ordem = linhas.GetIndexFieldNames();
  // Under an index that holds this column, a changed value would move its row during the walk, and
  // rows could be skipped or met twice.
  linhas.SetIndexFieldNames("");
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    const auto valor = novo(campo);
    if (!valor) continue;
    linhas.Edit();
    campo.SetValue(*valor);
    linhas.Post();
  }
  linhas.SetIndexFieldNames(ordem);
}

void ZerarNulos(TnClientDataSet& linhas, std::string_view coluna) {
  TrocarValores(linhas, coluna, [](const TField& campo) { return campo.IsNull() ? std::optional<Variant>(0) : std::nullopt; });
}

void ExpandirCFOP(TnClientDataSet& totais) {
  // "5102" becomes "5102000"; a code of any other length than four is kept.
  TrocarValores(totais, "CODIGOCFOP",
                [](const TField& cfop) { return Length(cfop.AsString()) == 4 ? std::optional<Variant>(cfop.AsString() + "000") : std::nullopt; });
}

void ReunirICMSeISS(TnDMPowerParam& provedor, TnClientDataSet& linhas) {
  const auto pediu = [&](const char* parametro) { return provedor.Parametros().Param(parametro).GetAsInteger() == 1; };
  // Asked for both taxes, or for neither, the rows go to ICMS.
  const int imposto = pediu("pListarISS") && !pediu("pListarICMS") ? kISSQN : kICMS;
  TrocarValores(linhas, "TIPOIMPOSTO",
                [imposto](const TField& tipo) { return tipo.AsInteger() == kICMSeISSQN ? std::optional<Variant>(imposto) : std::nullopt; });
}
