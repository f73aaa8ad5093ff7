// Check of the ICMS credits on fixed assets (CIAP): the assets whose credit is being appropriated in a span, by the
// number of instalments over which it is spread.
#include "reports/shared/assetcredits.h"

namespace RptCheckEntryAssetCreditFixedProperty {

// Lists the assets whose credit is being appropriated in a span, with totals for each number of
// instalments and for the establishment. LerParametros widens the span to the end of its last
// month, and PrepararEstab loads what the rest relies on: the option for components, which Lista
// reads, and the last earlier instalment of each asset, which ImprimirBem looks up. Quantias
// supplies five amounts that print under the same names on the line of an asset and in both
// totals.
constexpr int kBem = 8, kTotalRegra = 9, kTexto = 10, kTotalEstab = 11;
// In the order of Quantias(). Lines and totals share these parameters, so each sets all five
// before it prints.
constexpr const char* kQuantias[] = {"pTotalCredito", "pSaldoCreditado", "pCreditosNaoUsados", "pSaldoCreditar", "pTotalPeriodo"};

class TRptCheckEntryAssetCreditFixedProperty : public TCreditosBens {
 public:
  explicit TRptCheckEntryAssetCreditFixedProperty(TnrwReport& report)
      : TCreditosBens(report, {.SecaoTexto = kTexto, .ValorTexto = "pDescricao", .SecaoBem = kBem, .Repetidos = TRepetidos::Primeiro}) {}
  std::string Versao() const override { return "[versao: 1.1.25.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {12, 12}}; }
  void PrepararEstab() override;
  bool Lista() const override;
  TQuantias Quantias() const override;
  void ImprimirBem(const TQuantias& quantias) override;
  void FecharRegra(int parcelas, const TQuantias& total) override;
  void FecharEstab(const TQuantias& total) override;

  bool FGeraCredCiapComp = false;
  // One query covers the whole establishment; the second argument names the field by which
  // ImprimirBem finds an asset in it.
  TConsulta curParcelas{
      "select C.CHAVELCTOBEM, max(C.SEQ) PARCELAS from LCTOBEMCREDITO C where C.CODIGOEMPRESA = :pCodigoEmpresa"
      " and C.CODIGOESTAB = :pCodigoEstab and C.DATAAPURACAO < :pDataApuracao group by C.CHAVELCTOBEM",
      "CHAVELCTOBEM"};
};

void TRptCheckEntryAssetCreditFixedProperty::LerParametros() {
  LerDatas();
  // A final date of 10/03 becomes 31/03, so Lista judges entries and sales up to the end of that
  // month.
  FDataFinal = EndOfTheMonth(FDataFinal);
  VerificarOrdem("A data inicial deve ser inferior a data final.");
  if (!FDataInicial) throw Exception("Data inicial inválida.");
  FChaveLctoBem = RepParam("pChaveBem");
  SetOrdem(RepParamInteger("pOrdenar", 1));
}

void TRptCheckEntryAssetCreditFixedProperty::PrepararEstab() {
  FGeraCredCiapComp = OpcaoCIAP().ListaComponentes();
  // Only instalments before the initial date are counted; one dated on that day belongs to the
  // span.
  curParcelas.Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial});
}

// Entered by the end of the span, still held there, with instalments in it and exits that give a credit.
bool TRptCheckEntryAssetCreditFixedProperty::Lista() const {
  // All conditions have to hold: an asset that entered on 10/03 and was sold on 25/03 is left out
  // of a span that ends on 31/03. Components depend also on the option that PrepararEstab has
  // read.
  return EntrouAte(FBem.DataEntrada, FDataFinal) && !VendidoAte(FBem.DataVenda, FDataFinal) && TemParcelasEm(FBem, FDataInicial) &&
         (FGeraCredCiapComp || FBem.IdentificacaoMercadoria.AsInteger() != kComponente) &&
         (FBem.ValorTotalVendas.AsFloat() != 0 || FBem.ValorTotalIsentas.AsFloat() != 0);
}

TCreditosBens::TQuantias TRptCheckEntryAssetCreditFixedProperty::Quantias() const {
  return {FBem.TotalCredito.AsCurrency(), FBem.ValorCreditoCred.AsCurrency(), FBem.ValorCreditoNCred.AsCurrency(),
          FBem.ValorCreditoACred.AsCurrency(), FBem.ValorCreditoPeriodo.AsCurrency()};
}

void TRptCheckEntryAssetCreditFixedProperty::ImprimirBem(const TQuantias& quantias) {
  MostrarBem();
  // The instalment that comes next: one behind the last that was appropriated before the span.
  const int apropriadas = curParcelas.FindKey({FBem.ChaveLctoBem.Value()}) ? curParcelas["PARCELAS"].AsInteger() : 0;
  // If 12 was the last instalment before the span, this shows 13; an asset with none before it
  // shows 1.
  RepParam("pParcelasCreditadas", apropriadas + 1);
  MostrarQuantias(kQuantias, quantias);
  RepPrintSection(kBem);
}

void TRptCheckEntryAssetCreditFixedProperty::FecharRegra(int parcelas, const TQuantias& total) {
  RepParam("pDescricao", "*** Total da regra para " + IntToStr(parcelas) + " meses ");
  MostrarQuantias(kQuantias, total);
  RepPrintSection(kTotalRegra);
  ImprimirLinhaEmBranco();
}

void TRptCheckEntryAssetCreditFixedProperty::FecharEstab(const TQuantias& total) {
  // pDescricao also carries the text of the title and of the rule totals, so it is set again
  // before this section prints.
  RepParam("pDescricao", "*** Total do estabelecimento ");
  MostrarQuantias(kQuantias, total);
  RepPrintSection(kTotalEstab);
  ImprimirLinhaEmBranco();
}

ReportClass<TRptCheckEntryAssetCreditFixedProperty> FClassDll;

}  // namespace RptCheckEntryAssetCreditFixedProperty
