#include "reports/totals/substitutiontax.h"

#include "reports/shared/sqlitecopy.h"
#include "reports/shared/totalsprovider.h"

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
  ZerarNulos(cdsImpostoICMS, "ALIQIMPOSTO");
  cdsImpostoICMS.SetIndexFieldNames("ORIGEM;CODIGOCFOP;CHAVELCTOFIS;ALIQIMPOSTO;TIPOIMPOSTO");
}

TRecTotalImposto TICMSDaST::Contar(TKeyValues linha) {
  if (linha.back().IsNull()) linha.back() = 0;  // a missing rate is rate 0
  TStrings chave;
  for (const auto& valor : linha) chave.push_back(valor.AsString());
  TRecTotalImposto valores;
  if (!FLstChave.insert(Join(chave, ";")).second) return valores;
  const TField operacao = cdsImpostoICMS.FindField("CODIGOOPERACAOFIS");
  for (const int tipo : {kICMS, kICMSeISSQN}) {
    TKeyValues do_icms = linha;
    do_icms.push_back(tipo);
    cdsImpostoICMS.SetRange(do_icms);
    const std::string primeira = operacao.AsString();  // another operation would repeat it
    for (; !cdsImpostoICMS.Eof(); cdsImpostoICMS.Next()) {
      if (operacao.AsString() != primeira) continue;
      valores[TValor::BaseImposto] += cdsImpostoICMS["BASEIMPOSTO"].AsCurrency();
      valores[TValor::ValorImposto] += cdsImpostoICMS["VALORIMPOSTO"].AsCurrency();
    }
  }
  return valores;
}
