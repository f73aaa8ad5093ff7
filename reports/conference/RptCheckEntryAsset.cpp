// Check of the fixed assets with ICMS credits (CIAP) in a month: the credit of each, and what of it is still to be
// appropriated.
#include "platform/apphelpers/establishments.h"
#include "reports/shared/assetcredits.h"

namespace RptCheckEntryAsset {

// Lists the fixed assets of each establishment for one month, with the credit of each and what
// remains of it, and closes with the totals. LerParametros sets the month, the order and the
// filters; Lista then decides on the asset that FBem stands on, Quantias supplies its amounts and
// ImprimirBem prints them. IniciarEstab and FecharEstab print the title and the totals around
// those lines.
constexpr int kBem = 8, kTitulo = 13;
constexpr int kTotal[] = {10, 14, 9};
// Both name lists follow the order of Quantias(): first the whole credit, then what is still to be
// appropriated.
constexpr const char* kQuantias[] = {"RValorCreditoICMS", "pTotalCredito"};
constexpr const char* kTotais[] = {"pTotalValorCredito", "pTotalValor"};
enum { Todos = 0, NaoVendidos = 1 };  // any other situation lists those that were sold

class TRptCheckEntryAsset : public TCreditosBens {
 public:
  explicit TRptCheckEntryAsset(TnrwReport& report) : TCreditosBens(report, {.SecaoTexto = kTitulo, .ValorTexto = "pDescrQuebra", .SecaoBem = kBem}) {}
  std::string Versao() const override { return "[versao: 1.1.36.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {11, 11}, .SecaoTitulos = 12}; }
  bool Lista() const override;
  TQuantias Quantias() const override { return {FBem.TotalCredito.AsCurrency(), FBem.ValorCreditoACred.AsCurrency()}; }
  void IniciarEstab() override;
  void ImprimirBem(const TQuantias& quantias) override;
  void FecharEstab(const TQuantias& total) override;

  int FTipoSituacao = Todos;
  std::string FIdentMercadoria;  // the kinds of asset to list; empty for all
};

void TRptCheckEntryAsset::LerParametros() {
  SetMes(RepParamDate("pDataFinal"));
  // The limits that SetMes has set are written back, so the parameters hold the span the report
  // works with and not the date that was entered.
  RepParam("pDataInicial", DateToStr(FDataInicial));
  RepParam("pDataFinal", DateToStr(FDataFinal));
  FTipoSituacao = RepParamInteger("pTipoSituacao", Todos);
  FChaveLctoBem = Trim(RepParam("pChaveLctoBem"));
  FIdentMercadoria = Trim(RepParam("pIdentifMercadoria"));
  const int ordem = RepParamInteger("pOrdem", 1);
  FOrdem = ordem == 1 ? "CHAVELCTOBEM" : ordem == 2 ? "DESCRLCTOBEM" : "";
}

bool TRptCheckEntryAsset::Lista() const {
  // Having a sale date is enough to count as sold, whatever its month. With FTipoSituacao 1 the
  // comparison asks for `vendido` to be false, with 2 for it to be true.
  const bool vendido = static_cast<bool>(FBem.DataVenda.AsDateTime());
  return EntrouAte(FBem.DataEntrada, FDataFinal) && (FTipoSituacao == Todos || vendido == (FTipoSituacao != NaoVendidos)) &&
         CheckInInclusion(FBem.IdentificacaoMercadoria.Value(), FIdentMercadoria, TInclusion::Codes);
}

void TRptCheckEntryAsset::IniciarEstab() {
  const TnNomeEstab filial(DataSetSelecao());
  RepParam("pDescrQuebra", "Filial: " + filial.Completo());
  // The caption of the totals is set here already; FecharEstab only fills in the amounts.
  RepParam("pTotalDescr", "Total Filial: " + filial.Curto());
  FTitulos.Imprimir({{kTitulo}});
}

void TRptCheckEntryAsset::ImprimirBem(const TQuantias& quantias) {
  RepParam("RChaveLctoFis", FBem.ChaveLctoBem.AsString());
  RepParam("RDescrBem", FBem.DescrLctoBem.AsString());
  RepParam("RDataLctoFis", FBem.DataEntrada.AsString());
  // An asset without a sale sets an empty text, or the date of the line before would stay in the
  // field.
  RepParam("RDataVenda", FBem.DataVenda.AsDateTime() ? FBem.DataVenda.AsString() : "");
  MostrarQuantias(kQuantias, quantias);
  RepPrintSection(kBem);
}

void TRptCheckEntryAsset::FecharEstab(const TQuantias& total) {
  MostrarQuantias(kTotais, total);
  // Names the same three sections that print next, so that the totals are not split between two
  // pages. A section added to kTotal has to be added here too.
  QuebrarSeNaoCouber({{kTotal[0]}, {kTotal[1]}, {kTotal[2]}});
  RepPrintSections(kTotal);
}

ReportClass<TRptCheckEntryAsset> FClassDll;

}  // namespace RptCheckEntryAsset
