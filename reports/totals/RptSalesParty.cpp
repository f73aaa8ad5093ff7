// The customers from whom a company has the largest revenue.
#include "reports/totals/partyranking.h"

namespace RptSalesParty {

// Supplies TMaioresPessoas with what makes its ranking one of customers: the texts, the provider,
// the name of its result set and the parameter for the kind of revenue. Nothing is computed here.
class TRptSalesParty : public TMaioresPessoas {
 public:
  explicit TRptSalesParty(TnrwReport& report)
      : TMaioresPessoas(report, {.Titulo = "Clientes",
                                 .TextoTotal = "*** Total do Faturamento",
                                 .Provedor = "TkTaxDPGerarFaturamentoPessoa",
                                 .Resultado = "cdsFaturamento",
                                 .Tipo = "pTipoFaturamento"}) {}
  std::string Versao() const override { return "[versao: 1.1.25.0]"; }
};

ReportClass<TRptSalesParty> FClassDll;

}  // namespace RptSalesParty
