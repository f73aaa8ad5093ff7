#include "reports/totals/substitutiontax.h"

#include "reports/shared/sqlitecopy.h"

TRecTotalImposto LerValoresST(const TMapValoresImposto& linha) {
  TRecTotalImposto valores;
  valores[TValor::ValorContabil] = linha.VALORCONTABIL.AsFloat();
  valores[TValor::BaseCalculoSubTribut] = linha.BASEIMPOSTO.AsFloat();
  valores[TValor::ValorSubTribut] = linha.VALORIMPOSTO.AsFloat();
  valores[TValor::ValorSTDeduzido] = linha.VALORSTDEDUZIDO.AsFloat();
  valores[TValor::ValorFCPST] = linha.VALORFCPST.AsFloat();
  return valores;
}

void TICMSDaST::Abrir(TnDMPowerParam& provedor, const std::string& sufixo) {
  FLstChave.clear();
  cdsImpostoICMS = AbrirSegundoCursor(provedor, "DataSetImposto", sufixo);
  cdsImpostoICMS.SetFilter("TIPOIMPOSTO = " + IntToStr(kICMS));
  cdsImpostoICMS.SetIndexFieldNames("ORIGEM;CODIGOCFOP;CHAVELCTOFIS;ALIQIMPOSTO");
}

TRecTotalImposto TICMSDaST::Contar(const TKeyValues& linha) {
  TStrings chave;
  for (const auto& valor : linha) chave.push_back(valor.AsString());
  TRecTotalImposto valores;
  if (!FLstChave.insert(Join(chave, ";")).second || !cdsImpostoICMS.FindKey(linha)) return valores;
  valores[TValor::BaseImposto] = cdsImpostoICMS["BASEIMPOSTO"].AsFloat();
  valores[TValor::ValorImposto] = cdsImpostoICMS["VALORIMPOSTO"].AsFloat();
  return valores;
}
