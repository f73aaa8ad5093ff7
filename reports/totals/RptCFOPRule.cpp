// The fiscal operations that each CFOP has by a rule.
#include "reports/totals/cfopoperations.h"

namespace RptCFOPRule {

class TRptCFOPRule : public TOperacoesPorCFOP {
 public:
  explicit TRptCFOPRule(TnrwReport& report) : TOperacoesPorCFOP(report, {.Tabela = "CFOPREGRA", .Colunas = "R.REGRAOPERACAOFIS"}) {}
  std::string Versao() const override { return "[versao: 1.1.18.0]"; }

 private:
  void PreencherOperacao(const TnClientDataSet& operacao) const override { RepParam("RRegra", operacao["REGRAOPERACAOFIS"].AsString()); }
};

ReportClass<TRptCFOPRule> FClassDll;

}  // namespace RptCFOPRule
