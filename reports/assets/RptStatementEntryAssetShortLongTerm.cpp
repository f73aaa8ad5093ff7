// ICMS credits on fixed assets (CIAP) that are still to be appropriated: what falls due within the twelve months that
// follow the base month, and the rest.
#include "reports/shared/assetcredits.h"

namespace RptStatementEntryAssetShortLongTerm {

constexpr int kBem = 9, kTotal = 10, kTexto = 11;
// These stand in the order in which Quantias returns its amounts. Asset lines and totals both hand
// the two lists to MostrarQuantias together, so a change of order belongs in both places.
constexpr const char* kQuantias[] = {"RValorCredito", "RValorUsado", "RCurtoPrazo", "RLongoPrazo"};

class TRptStatementEntryAssetShortLongTerm : public TCreditosBens {
 public:
  explicit TRptStatementEntryAssetShortLongTerm(TnrwReport& report)
      : TCreditosBens(report, {.SecaoTexto = kTexto, .ValorTexto = "RTexto", .SecaoBem = kBem, .Repetidos = TRepetidos::Ultimo}) {}
  std::string Versao() const override { return "[versao: 1.1.93.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {12, 12}}; }
  // Read anew for the establishment: when its CIAP option does not list components, Lista drops
  // them.
  void PrepararEstab() override { FIgnoraRegistro = !OpcaoCIAP().ListaComponentes(); }
  bool Lista() const override;
  TQuantias Quantias() const override;
  void ImprimirBem(const TQuantias& quantias) override;
  void FecharRegra(int parcelas, const TQuantias& total) override;
  void FecharEstab(const TQuantias& total) override { ImprimirTotal("*** Total do estabelecimento ", total); }
  void ImprimirTotal(const std::string& texto, const TQuantias& total) const;

  // Suppresses the asset lines in ImprimirBem, while the totals are still printed.
  bool FListarSomenteTotais = false;
  bool FIgnoraRegistro = false;
};

void TRptStatementEntryAssetShortLongTerm::LerParametros() {
  SetMes(StrToDate(RepParam("pMesAnoBase")));
  FListarSomenteTotais = RepParamBoolean("pListarSomenteTotais");
  FChaveLctoBem = RepParam("pChaveLctoBem");
  SetOrdem(RepParamInteger("pOrdenar"));
}

// An asset that was sold on the month's last day is still listed.
bool TRptStatementEntryAssetShortLongTerm::Lista() const {
  // The sale test runs to the day before FDataFinal, the others to FDataFinal itself. For March
  // 2024 a sale on the 30th drops the asset, and one on the 31st keeps it.
  return EntrouAte(FBem.DataEntrada, FDataFinal) && !VendidoAte(FBem.DataVenda, FDataFinal - 1) && TemParcelasEm(FBem, FDataFinal) &&
         (!FIgnoraRegistro || FBem.IdentificacaoMercadoria.AsInteger() != kComponente);
}

// Both terms are whole cents, which add up to what remains on each line and in the totals.
TCreditosBens::TQuantias TRptStatementEntryAssetShortLongTerm::Quantias() const {
  const Currency a_creditar(RoundValor(FBem.ValorCreditoACred.AsFloat()));
  // Twelve instalments are multiplied before rounding and capped at what is left. With 100.00 a
  // month and 3,000.00 left this gives 1,200.00 short and 1,800.00 long; with 500.00 left, 500.00
  // and 0.00.
  const Currency curto_prazo = std::min(Currency(RoundValor(12 * FBem.ValorCredito.AsFloat())), a_creditar);
  // The long term is a difference of rounded amounts, not a rounding of its own, so no cent is
  // lost between the two.
  return {FBem.TotalCredito.AsCurrency(), FBem.ValorCreditoCred.AsCurrency(), curto_prazo, a_creditar - curto_prazo};
}

void TRptStatementEntryAssetShortLongTerm::ImprimirBem(const TQuantias& quantias) {
  if (FListarSomenteTotais) return;
  RepParam("RChaveBem", FBem.ChaveLctoBem.AsString());
  RepParam("RNumeroNF", FBem.NumeroNF.AsString());
  RepParam("REspecieNF", FBem.EspecieNF.AsString());
  RepParam("RDataEntrada", FBem.DataEntrada.AsString());
  RepParam("RTexto", FBem.DescrLctoBem.AsString());
  RepParam("RMesesUsado", FormatFloat("#0", FBem.NrParcelaCred.AsFloat()));
  MostrarQuantias(kQuantias, quantias);
  RepPrintSection(kBem);
}

void TRptStatementEntryAssetShortLongTerm::FecharRegra(int parcelas, const TQuantias& total) {
  ImprimirTotal("*** Totais da regra de cálculo 1/" + IntToStr(parcelas), total);
  ImprimirLinhaEmBranco();
}

void TRptStatementEntryAssetShortLongTerm::ImprimirTotal(const std::string& texto, const TQuantias& total) const {
  // ImprimirBem writes the asset's description to the same RTexto, so it is set again before a
  // total is printed.
  RepParam("RTexto", texto);
  MostrarQuantias(kQuantias, total);
  RepPrintSection(kTotal);
}

ReportClass<TRptStatementEntryAssetShortLongTerm> FClassDll;

}  // namespace RptStatementEntryAssetShortLongTerm
