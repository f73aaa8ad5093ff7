// Book of fiscal-printer readings, graphic layout: month by month, from the table of Z readings where it has any.
#include "reports/conference/readingbook.h"

namespace RptBookListCheckEntryTaxOutECFGraphic {

// Loads both tables for the whole period once, then narrows them by filter to one month after
// another.
class TRptBookListCheckEntryTaxOutECFGraphic : public TLivroLeituras {
 public:
  explicit TRptBookListCheckEntryTaxOutECFGraphic(TnrwReport& report) : TLivroLeituras(report, TLayout::Grafico) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  bool IniciarPeriodo() override;
  void ImprimirMovimento() override;
};

// Both tables are loaded because the choice between them is made later, for each month. Rows in
// either one are enough to go on.
bool TRptBookListCheckEntryTaxOutECFGraphic::IniciarPeriodo() {
  Carregar(cdsDadosReducaoSped);
  Carregar(cdsDadosReducao);
  return !cdsDadosReducaoSped.IsEmpty() || !cdsDadosReducao.IsEmpty();
}

void TRptBookListCheckEntryTaxOutECFGraphic::ImprimirMovimento() {
  TnClientDataSet meses = GerarDataPeriodo(FPeriodo.Ativo.Inicial, FPeriodo.Ativo.Final);
  for (meses.First(); !meses.Eof(); meses.Next()) {
    // The report's own date parameters take the month's bounds and keep those of the last month
    // after the loop.
    RepParam("pDataInicial", meses["DataInicial"].AsString());
    RepParam("pDataFinal", meses["DataFinal"].AsString());
    const std::string do_mes =
        "DATALCTOFIS >= " + ValorParaFiltro(meses["DataInicial"].Value()) + " and DATALCTOFIS <= " + ValorParaFiltro(meses["DataFinal"].Value());
    for (TLeituras* leituras : {&cdsDadosReducaoSped, &cdsDadosReducao}) leituras->SetFilter(do_mes);
    // IsEmpty sees the filtered rows. If the first table starts in March, February comes from the
    // older one and March from the first.
    ImprimirLeituras(cdsDadosReducaoSped.IsEmpty() ? cdsDadosReducao : cdsDadosReducaoSped);
    Relatorio().CSLShowProgress(meses);
  }
}

ReportClass<TRptBookListCheckEntryTaxOutECFGraphic> FClassDll;

}  // namespace RptBookListCheckEntryTaxOutECFGraphic
