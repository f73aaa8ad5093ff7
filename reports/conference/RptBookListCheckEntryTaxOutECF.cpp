// Book of fiscal-printer readings, text layout: from the table of Z readings for an establishment that files its books
// digitally, else from the older one.
#include "reports/conference/readingbook.h"

namespace RptBookListCheckEntryTaxOutECF {

class TRptBookListCheckEntryTaxOutECF : public TLivroLeituras {
 public:
  explicit TRptBookListCheckEntryTaxOutECF(TnrwReport& report) : TLivroLeituras(report, TLayout::Texto) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  bool IniciarPeriodo() override;
  void ImprimirMovimento() override { ImprimirLeituras(*FLeituras); }

  TLeituras* FLeituras = nullptr;
};

bool TRptBookListCheckEntryTaxOutECF::IniciarPeriodo() {
  const TnOpcaoFiscal sped("ControleSPEDFis", FCodigoEmpresa, FCodigoEstab, FDataFinal);
  FLeituras = sped.AsBoolean("GetEhOpetanteSPED") ? &cdsDadosReducaoSped : &cdsDadosReducao;
  Carregar(*FLeituras);
  return !FLeituras->IsEmpty();
}

ReportClass<TRptBookListCheckEntryTaxOutECF> FClassDll;

}  // namespace RptBookListCheckEntryTaxOutECF
