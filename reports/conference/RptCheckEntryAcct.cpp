// Check of the accounting postings that the fiscal postings of a period would generate.
#include <tuple>

#include "reports/conference/accountingcheck.h"
#include "reports/conference/fiscalpostings.h"

namespace RptCheckEntryAcct {

class TRptCheckEntryAcct : public TConferenciaLctoCtb {
 public:
  using TConferenciaLctoCtb::TConferenciaLctoCtb;
  std::string Versao() const override { return "[versao: 1.1.22.0]"; }
  void ImprimirInterno() override;

 private:
  void LerParametros() override;
  void ImprimirEmpresa() override;
  bool ExecutarProvedor();

  TnDMPowerParam FDM{"TkTaxDPContabilizacao"};
};

// The period is checked also when nothing is selected.
void TRptCheckEntryAcct::ImprimirInterno() {
  if (DataSetSelecao().IsEmpty()) LerParametros();
  TConferenciaLctoCtb::ImprimirInterno();
}

void TRptCheckEntryAcct::LerParametros() {
  TConferenciaLctoCtb::LerParametros();
  EscolherOrigens(FDM, RepParam("pContabilizar"));
}

void TRptCheckEntryAcct::ImprimirEmpresa() {
  if (!ExecutarProvedor()) return;
  TnClientDataSet& lctos = LctosGerados();
  const auto lcto = MapearFields<TMapLctoFisCtb>(lctos);
  // A posting that repeats another one in all that the line shows is listed once. Movements show no key, and are
  // told apart by it all the same.
  std::set<std::tuple<std::string, std::string, TDateTime, double, double, double, int, std::string, std::string>> listados;
  for (lctos.First(); !lctos.Eof(); lctos.Next()) {
    const std::string chave = lcto.CHAVEORIGEM.AsString();
    const TOrigemLcto origem = LerChaveOrigem(chave, FConferencia);
    const bool novo = listados
                          .emplace((lcto.INFORMAR.AsInteger() == 1 ? "*" : "") + origem.Origem, origem.Movimento ? chave : origem.ChaveLcto,
                                   lcto.DATALCTOCTB.AsDateTime(), lcto.CONTACTBDEB.AsFloat(), lcto.CONTACTBCRED.AsFloat(),
                                   lcto.VALORLCTOCTB.AsFloat(), lcto.CODIGOHISTCTB.AsInteger(), lcto.COMPLHIST.AsString(), origem.CodTabCtb)
                          .second;
    if (novo) ImprimirLcto(lcto, TextosDaOrigem(origem, lcto, FConferencia));
  }
}

// The provider writes while it generates, also for a check. What a failed run has written is undone, and its
// establishment is not listed: the posting module may hold part of its postings, or those of another one.
bool TRptCheckEntryAcct::ExecutarProvedor() {
  bool gerou = true;
  nDMConexao().CommitAll();
  nDMConexao().StartTransaction();
  try {
    GerarLctos(FDM, FDataInicial, FDataFinal);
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
