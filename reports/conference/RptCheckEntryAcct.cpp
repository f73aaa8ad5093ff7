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
  // A posting that repeats another one is listed once. The whole key tells them apart: a line shows less of it, such as the
  // bill and instalment of a payment without the supplier.
  std::set<std::tuple<std::string, bool, TDateTime, std::int64_t, std::int64_t, Currency, int, std::string>> listados;
  for (lctos.First(); !lctos.Eof(); lctos.Next()) {
    const std::string chave = lcto.CHAVEORIGEM.AsString();
    const bool novo =
        listados
            .emplace(chave, lcto.INFORMAR.AsInteger() == 1, lcto.DATALCTOCTB.AsDateTime(), lcto.CONTACTBDEB.AsLargeInt(),
                     lcto.CONTACTBCRED.AsLargeInt(), lcto.VALORLCTOCTB.AsCurrency(), lcto.CODIGOHISTCTB.AsInteger(), lcto.COMPLHIST.AsString())
            .second;
    if (novo) ImprimirLcto(lcto, TextosDaOrigem(LerChaveOrigem(chave, FConferencia), lcto, FConferencia));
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
