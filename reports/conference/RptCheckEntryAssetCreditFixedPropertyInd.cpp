// Check of the ICMS credits on fixed assets (CIAP) that are kept in an index currency: what remains to be credited in a
// month, and how it varies between the quotations of two months.
#include "platform/taxrules/quotation.h"
#include "reports/shared/assetcredits.h"

namespace RptCheckEntryAssetCreditFixedPropertyInd {

constexpr int kBem = 8, kTotal = 9, kTexto = 10;
constexpr int kCasasCotacao = 6;  // as they are stored; the noise behind them could turn half a cent down
constexpr const char* kQuantias[] = {"pTotalCredito", "pSaldoCreditado", "pSaldoCreditar", "pCreditoMensal"};

class TRptCheckEntryAssetCreditFixedPropertyInd : public TCreditosBens {
 public:
  explicit TRptCheckEntryAssetCreditFixedPropertyInd(TnrwReport& report)
      : TCreditosBens(report, {.SecaoTexto = kTexto, .ValorTexto = "pDescricao", .SecaoBem = kBem}) {}
  std::string Versao() const override { return "[versao: 1.1.25.0]"; }

 private:
  // The index value of a currency in the two months; 0 in one without a quotation.
  struct TCotacoes {
    double Anterior, Atual;
    double Variacao() const { return Anterior == 0 || Atual == 0 ? 0 : RoundValor(Atual - Anterior, kCasasCotacao); }
  };

  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {11, 11}}; }
  void PrepararEstab() override {
    FIgnoraRegistro = !OpcaoCIAP().CreditaComponentes;
    FTotalVariacao = 0;
  }
  bool Lista() const override;
  TQuantias Quantias() const override;
  TCotacoes Cotacoes(int moeda) const;
  void ImprimirBem(const TQuantias& quantias) override;
  void FecharEstab(const TQuantias& total) override;

  TDateTime FDataAtual;
  bool FConsiderarBaixados = false;
  bool FIgnoraRegistro = false;
  double FTotalVariacao = 0;                   // rounded to cents only where it prints
  mutable std::map<int, TCotacoes> FCotacoes;  // by currency, as they were needed
};

void TRptCheckEntryAssetCreditFixedPropertyInd::LerParametros() {
  SetMes(RepParamDate("pDataAnterior"));
  FDataAtual = StartOfTheMonth(RepParamDate("pDataAtual"));
  FConsiderarBaixados = RepParamBoolean("pConsiderarBaixados");
  const std::int64_t chave = RepParamLargeInt("pChaveBem");
  FChaveLctoBem = chave == 0 ? Variant() : Variant(chave);
  SetOrdem(RepParamInteger("pOrdenar", 1));
  FCotacoes.clear();
}

bool TRptCheckEntryAssetCreditFixedPropertyInd::Lista() const {
  return EntrouAte(FBem.DataEntrada, FDataFinal) && (FConsiderarBaixados || !VendidoAte(FBem.DataVenda, FDataFinal)) &&
         (!FIgnoraRegistro || FBem.IdentificacaoMercadoria.AsInteger() != kComponente);
}

TCreditosBens::TQuantias TRptCheckEntryAssetCreditFixedPropertyInd::Quantias() const {
  return {FBem.TotalCredito.AsCurrency(), FBem.ValorCreditoCred.AsCurrency(), FBem.ValorCreditoACred.AsCurrency(), FBem.ValorCreditoInd.AsCurrency()};
}

// The latest quotation on or before the date; 0 when there is none.
double ValorCotacao(int moeda, TDateTime data) {
  const std::string da_moeda = "CODIGOMOEDA = " + ValorParaSQL(moeda);
  const TDateTime valida = RetornaDataValidaCotacao(PegarValorCampo("MOEDA", "TIPOCOTACAO", da_moeda).AsInteger(), data);
  const std::string ate_a_data = da_moeda + " and DATACOTACAO <= " + ValorParaSQL(valida) + " order by DATACOTACAO desc";
  return PegarValorCampo("COTACAO", "VALORCOTACAO", ate_a_data).AsFloat();
}

TRptCheckEntryAssetCreditFixedPropertyInd::TCotacoes TRptCheckEntryAssetCreditFixedPropertyInd::Cotacoes(int moeda) const {
  const auto [cotacoes, nova] = FCotacoes.try_emplace(moeda);
  if (nova) cotacoes->second = {ValorCotacao(moeda, FDataInicial), ValorCotacao(moeda, FDataAtual)};
  return cotacoes->second;
}

void TRptCheckEntryAssetCreditFixedPropertyInd::ImprimirBem(const TQuantias& quantias) {
  const double quantidade = FBem.NrParcelaACred.AsFloat() * FBem.ValorCreditoInd.AsFloat();
  const double variacao = Cotacoes(FBem.CodigoMoeda.AsInteger()).Variacao() * quantidade;
  FTotalVariacao += variacao;
  MostrarBem();
  MostrarQuantias(kQuantias, quantias);
  RepParam("pValorVariacao", Dinheiro(variacao));
  RepPrintSection(kBem);
}

void TRptCheckEntryAssetCreditFixedPropertyInd::FecharEstab(const TQuantias& total) {
  RepParam("pDescricao", "*** Total");
  MostrarQuantias(kQuantias, total);
  RepParam("pValorVariacao", Dinheiro(RoundValor(FTotalVariacao, kCasasCotacao)));
  RepPrintSection(kTotal);
  ImprimirLinhaEmBranco();
}

ReportClass<TRptCheckEntryAssetCreditFixedPropertyInd> FClassDll;

}  // namespace RptCheckEntryAssetCreditFixedPropertyInd
