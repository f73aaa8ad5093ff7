// Check of the accounting postings that the fiscal postings of a period would generate.
#include <tuple>

#include "reports/shared/postings/postingcheck.h"

namespace RptCheckEntryAcct {

class TRptCheckEntryAcct : public TConferenciaLctoCtb {
 public:
  using TConferenciaLctoCtb::TConferenciaLctoCtb;
  std::string Versao() const override { return "[versao: 1.1.22.0]"; }
  void ImprimirInterno() override;

 private:
  void ImprimirEstabelecimento() override;
  bool GerarLctos();

  TnDMPowerParam FDM{"TkTaxDPContabilizacao"};
};

void TRptCheckEntryAcct::ImprimirInterno() {
  LerParametros();
  ConfigurarContabilizacao(FDM);
  ImprimirEmpresas();
}

void TRptCheckEntryAcct::ImprimirEstabelecimento() {
  if (!GerarLctos()) return;
  TnClientDataSet& lctos = LctosGerados();
  const auto lcto = MapearFields<TMapLctoFisCtb>(lctos);
  // A posting that repeats another one in all that the line shows is listed once.
  std::set<std::tuple<std::string, std::string, TDateTime, double, double, double, int, std::string, std::string>> listados;
  for (lctos.First(); !lctos.Eof(); lctos.Next()) {
    const TOrigemLcto chave = LerChaveOrigem(lcto.CHAVEORIGEM.AsString(), FConferencia);
    const std::string origem = (lcto.INFORMAR.AsInteger() == 1 ? "*" : "") + chave.Origem;
    const bool novo = listados
                          .emplace(origem, chave.ChaveLcto, lcto.DATALCTOCTB.AsDateTime(), lcto.CONTACTBDEB.AsFloat(),
                                   lcto.CONTACTBCRED.AsFloat(), lcto.VALORLCTOCTB.AsFloat(), lcto.CODIGOHISTCTB.AsInteger(),
                                   lcto.COMPLHIST.AsString(), chave.CodTabCtb)
                          .second;
    if (!novo) continue;
    RepParam("R2", chave.Movimento ? "" : chave.ChaveLcto);
    ImprimirLcto(lcto, origem, FConferencia ? chave.CodTabCtb : lcto.INFORMAR.AsInteger() == 2 ? "Sim" : "Não");
  }
}

// The provider writes while it generates, also for a check. What a failed run has written is undone, and its
// establishment is not listed: the posting module may hold part of its postings, or those of another one.
bool TRptCheckEntryAcct::GerarLctos() {
  FDM.SetParam("pCodigoEmpresa", DataSetSelecao()["CODIGOEMPRESA"].Value());
  FDM.SetParam("pCodigoEstab", DataSetSelecao()["CODIGOESTAB"].Value());
  bool gerou = true;
  nDMConexao().CommitAll();
  nDMConexao().StartTransaction();
  try {
    FDM.Executar();
    nDMConexao().CommitAll();
  } catch (const std::exception& erro) {
    gerou = false;
    nDMConexao().RollBack();
    Relatorio().MsgConfigurar({"Mensagem"});
    Relatorio().MsgMensagem(TnTipoMensagem::Advertencia,
                            CriarTextoItemEmpresa(DataSetSelecao()) + ": os lançamentos contábeis não foram gerados: " + erro.what());
  }
  nDMConexao().StartTransactionRO();
  return gerou;
}

ReportClass<TRptCheckEntryAcct> FClassDll;

}  // namespace RptCheckEntryAcct
