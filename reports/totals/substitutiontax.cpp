/*
 * Reads the amounts of substitution tax and finds the ICMS that goes with them. Abrir must come
 * before Contar: it loads the tax lines, orders them for the search and forgets what was counted.
 */
#include "reports/totals/substitutiontax.h"

#include "reports/shared/sqlitecopy.h"

TRecTotalImposto LerValoresST(const TMapValoresImposto& linha) {
  TRecTotalImposto valores;
  valores[TValor::ValorContabil] = linha.VALORCONTABIL.AsCurrency();
  valores[TValor::BaseCalculoSubTribut] = linha.BASEIMPOSTO.AsCurrency();
  valores[TValor::ValorSubTribut] = linha.VALORIMPOSTO.AsCurrency();
  valores[TValor::ValorSTDeduzido] = linha.VALORSTDEDUZIDO.AsCurrency();
  valores[TValor::ValorFCPST] = linha.VALORFCPST.AsCurrency();
  return valores;
}

void TICMSDaST::Abrir(TnDMPowerParam& provedor, const std::string& sufixo) {
  FLstChave.clear();
  cdsImpostoICMS = AbrirSegundoCursor(provedor, "DataSetImposto", sufixo);
  // The first four fields are the key that Contar receives, in this order; it adds the type
  // itself.
  cdsImpostoICMS.SetIndexFieldNames("ORIGEM;CODIGOCFOP;CHAVELCTOFIS;ALIQIMPOSTO;TIPOIMPOSTO");
}

TRecTotalImposto TICMSDaST::Contar(const TKeyValues& linha) {
  TStrings chave;
  for (const auto& valor : linha) chave.push_back(valor.AsString());
  TRecTotalImposto valores;
  // The key is noted before the search. A second line with the same four values gets no amounts,
  // or its ICMS would count twice.
  if (!FLstChave.insert(Join(chave, ";")).second) return valores;
  for (const int tipo : {kICMS, kICMSeISSQN}) {
    TKeyValues do_icms = linha;
    do_icms.push_back(tipo);
    if (!cdsImpostoICMS.FindKey(do_icms)) continue;
    valores[TValor::BaseImposto] += cdsImpostoICMS["BASEIMPOSTO"].AsCurrency();
    valores[TValor::ValorImposto] += cdsImpostoICMS["VALORIMPOSTO"].AsCurrency();
  }
  return valores;
}
