// The suppliers from whom each establishment has the largest purchases.
#include "reports/totals/partyranking.h"

namespace RptPurchaseParty {

// Sets up TMaioresPessoas to rank suppliers by purchases, per establishment; it adds only the
// options and the version, and leaves the reading of the data and the printing to the base class.
class TRptPurchaseParty : public TMaioresPessoas {
 public:
  explicit TRptPurchaseParty(TnrwReport& report)
      : TMaioresPessoas(report, {.Titulo = "Fornecedores",
                                 .TextoTotal = "VALOR TOTAL",
                                 .Provedor = "TkTaxDPGerarCompraPessoa",
                                 .Resultado = "cdsCompra",
                                 .Tipo = "pTipoCompra",
                                 .PorEstab = true}) {}
  std::string Versao() const override { return "[versao: 1.1.25.0]"; }
};

ReportClass<TRptPurchaseParty> FClassDll;

}  // namespace RptPurchaseParty
