// Check of the postings to cost centres that the fiscal postings of a period would generate.
#include "reports/conference/costcentercheck.h"
#include "reports/conference/fiscalpostings.h"

namespace RptCheckEntryMgmt {

// Lists the postings to cost centres that the fiscal postings of a period would generate.
// LerParametros chooses the origins on FDM, ImprimirEmpresa generates from that same FDM for the
// company at hand, and the callback turns the origin key of a posting into its texts. The choice
// must therefore come before the generation.
class TRptCheckEntryMgmt : public TConferenciaLctoGer {
 public:
  using TConferenciaLctoGer::TConferenciaLctoGer;
  std::string Versao() const override { return "[versao: 1.1.22.0]"; }

 private:
  void LerParametros() override;
  void ImprimirEmpresa() override;

  TnDMPowerParam FDM{"TkTaxDPContabilizacao"};
};

void TRptCheckEntryMgmt::LerParametros() {
  TConferenciaLctoGer::LerParametros();
  EscolherOrigens(FDM, RepParam("pContabilizar"));
}

void TRptCheckEntryMgmt::ImprimirEmpresa() {
  GerarLctos(FDM, FDataInicial, FDataFinal);
  ImprimirLctosGerados([this](const TMapLctoFisCtb& lcto, const TMapLctoFisGer&) {
    // The texts depend on the fiscal side alone, so the cost centre posting goes unused.
    return TextosDaOrigem(LerChaveOrigem(lcto.CHAVEORIGEM.AsString(), FConferencia), lcto, FConferencia);
  });
}

ReportClass<TRptCheckEntryMgmt> FClassDll;

}  // namespace RptCheckEntryMgmt
