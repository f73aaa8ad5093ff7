// The complementary operations of each CFOP, with the accounting tables that post them.
#include "reports/totals/cfopoperations.h"

namespace RptCFOPSupplement {

// Hands the base class a table, its columns and a join, and fills the one value that this report
// has of its own.
class TRptCFOPSupplement : public TOperacoesPorCFOP {
 public:
  // With a left join, an operation whose accounting table isn't registered for the company is
  // still listed, without a description.
  explicit TRptCFOPSupplement(TnrwReport& report)
      : TOperacoesPorCFOP(report, {.Tabela = "CFOPCOMPL",
                                   .Colunas = "R.CODIGOTABCTBFIS, T.DESCRTABCTBFIS",
                                   .Juncao = " left join TABELACTBFIS T on T.CODIGOEMPRESA = R.CODIGOEMPRESA"
                                             " and T.CODIGOTABCTBFIS = R.CODIGOTABCTBFIS"}) {}
  std::string Versao() const override { return "[versao: 1.1.18.0]"; }

 private:
  void PreencherOperacao(const TnClientDataSet& operacao) const override {
    const std::string descricao = operacao["DESCRTABCTBFIS"].AsString();
    // Gives "12  Vendas", or "12" alone without the blanks when there is no description.
    RepParam("RTabelaContabil", operacao["CODIGOTABCTBFIS"].AsString() + (descricao.empty() ? "" : "  " + descricao));
  }
};

ReportClass<TRptCFOPSupplement> FClassDll;

}  // namespace RptCFOPSupplement
