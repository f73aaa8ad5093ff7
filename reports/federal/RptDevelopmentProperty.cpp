// Real-estate developments under the special taxation regime (RET): the selected rows, with totals by group.
#include "reports/shared/columns.h"

namespace RptDevelopmentProperty {

// Prints the selected rows one line each, with a total after each group and a grand total at the
// end. ImprimirInterno sorts the selection by the group field and then by the chosen order, and
// detects a group's end by comparing neighbouring rows, so the sort must come first. Each print
// method checks the room left on the page before it fills values and prints.
constexpr int kLinha = 8, kTotal = 9, kFecho = 10;

constexpr TColuna kColunas[] = {{"CNPJINCIMOB", "pCnpj", TForma::Texto},
                                {"INCIMOB", "pDescricao", TForma::Texto},
                                {"RECRECEBRET", "pRecRecebidas"},
                                {"RECFINRET", "pRecFinanceiras"},
                                {"BCRET", "pBsCalculo"},
                                {"ALIQRET", "pAliq"},
                                {"VLRECUNI", "pValorImposto"},
                                {"CODIGOIMPOSTO", "pCodigoImposto", TForma::Texto}};
constexpr TColuna kTotais[] = {
    {"RECRECEBRET", "pTotalRecebidas"}, {"RECFINRET", "pTotalFinanceiras"}, {"BCRET", "pTotalBsCalculo"}, {"VLRECUNI", "pTotalValorImposto"}};

// The user's choices, from 1 on. Any other number stands for none.
constexpr const char* kAgrupar[] = {"CNPJINCIMOB", "INCIMOB", "CODIGOIMPOSTO", "DATALCTOFIS"};
constexpr const char* kOrdenar[] = {"CNPJINCIMOB", "INCIMOB"};
// Counted from 1, 4 picks DATALCTOFIS, while 3 lies past the two entries of kOrdenar and so means
// no further order.
constexpr int kAgruparPadrao = 4, kOrdenarPadrao = 3;

class TRptDevelopmentProperty : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.2.0]"; }
  void ImprimirInterno() override;

 private:
  void ImprimirLinha() const;
  void ImprimirTotais(const TSomaColunas& total) const;
};

void TRptDevelopmentProperty::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  const std::string agrupar = TextoPorNumero(kAgrupar, RepParamInteger("pAgrupar", kAgruparPadrao));
  selecao.SetIndexFieldNames(agrupar + ";" + TextoPorNumero(kOrdenar, RepParamInteger("pOrdenar", kOrdenarPadrao)));
  // Without a grouping field this is the same empty text for every row, so the whole selection
  // forms one group.
  const auto grupo = [&] { return agrupar.empty() ? "" : selecao[agrupar].AsString(); };

  TSomaColunas total(kTotais), total_geral(kTotais);
  for (selecao.First(); !selecao.Eof();) {
    // Taken before Next moves the cursor, to compare with the following row.
    const std::string grupo_atual = grupo();
    ImprimirLinha();
    total.Somar(selecao);
    total_geral.Somar(selecao);
    selecao.Next();
    // The end of the selection closes the last group too, since no differing row comes after it.
    if (!selecao.Eof() && grupo() == grupo_atual) continue;
    ImprimirTotais(total);
    total.Zerar();
  }
  ImprimirTotais(total_geral);
  RepPrintSection(kFecho);
}

// A line leaves room for its group's total and for what closes the page, however high it is.
void TRptDevelopmentProperty::ImprimirLinha() const {
  QuebrarSeNaoCouber({{kFecho, 3}}, kFecho);
  QuebrarSeNaoCouber({{kLinha}, {kFecho}}, kFecho);
  PreencherValores(*this, DataSetSelecao(), kColunas);
  RepParam("pCompetencia", DataSetSelecao()["DATALCTOFIS"].AsString());
  RepPrintSection(kLinha);
  // Empties the column values once printed, so that they do not linger for later sections.
  LimparValores(*this, kColunas);
}

void TRptDevelopmentProperty::ImprimirTotais(const TSomaColunas& total) const {
  QuebrarSeNaoCouber({{kTotal}, {kFecho}}, kFecho);
  MostrarValores(*this, total.Valores());
  RepPrintSection(kTotal);
}

ReportClass<TRptDevelopmentProperty> FClassDll;

}  // namespace RptDevelopmentProperty
