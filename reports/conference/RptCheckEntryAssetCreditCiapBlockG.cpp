// Check of the ICMS credits on fixed assets (CIAP) as block G of the digital bookkeeping presents them: month by month
// the sales with the factor of the credit, and the assets that are still held.
#include "reports/shared/assetcredits.h"

namespace RptCheckEntryAssetCreditCiapBlockG {

constexpr int kBem = 8, kCabecalho = 9, kTitulos = 10, kDadosBem = 11, kTotal = 12;

// The values of an asset's line, and those that show their sums.
constexpr std::pair<const char*, const char*> kQuantias[] = {{"pSaldoInicial", "pSomaSaldoInicial"},
                                                             {"pValCredMen", "pSomaValCredMen"},
                                                             {"pValCredMenApr", "pSomaValCredMenApr"},
                                                             {"pValCredMenNaoApr", "pSomaValCredMenNaoApr"},
                                                             {"pSaldoApr", "pSomaSaldoApr"}};

struct TMapMes {
  MAP_FIELDS(CHAVELCTOBEM, DATAAPURACAO, VALORTOTALVENDAS, VALORTOTALISENTAS, FATORCALCULO)
};

class TRptCheckEntryAssetCreditCiapBlockGRR : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.0.0.1]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override {
    return {.Secoes = {kCabecalho, kCabecalho}, .SecaoTitulos = kTitulos, .CodigoEstab = IntToStr(FCodigoEstab)};
  }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void ImprimirEmpresa() override;
  void LerMeses();
  void ImprimirMeses();
  void IniciarMes();
  void ImprimirBem();
  void ImprimirTotal();

  int FPeriodoApurado = 3;
  std::array<double, std::size(kQuantias)> FSomas{};
  TnDMPowerParam FDMTotalCredito{kProvedorCreditosBens};
  TConsulta FCdsBens{
      "select LB.CHAVELCTOBEM, LB.IDENTIFICACAOMERCADORIA, LBC.DATAAPURACAO, LBC.VALORTOTALVENDAS, LBC.VALORTOTALISENTAS, LBC.FATORCALCULO"
      " from LCTOBEM LB join LCTOBEMCREDITO LBC on LB.CODIGOEMPRESA = LBC.CODIGOEMPRESA and LB.CODIGOESTAB = LBC.CODIGOESTAB"
      " and LB.CHAVELCTOBEM = LBC.CHAVELCTOBEM where LB.CODIGOEMPRESA = :pCodigoEmpresa and LB.CODIGOESTAB = :pCodigoEstab"
      " and LBC.DATAAPURACAO between :pDataInicial and :pDataFinal and LBC.PERIODOAPURACAO = :pPeriodoApurado and LB.DATAVENDA is null"
      " order by LBC.DATAAPURACAO, LB.CHAVELCTOBEM"};
  TMapMes FMes = MapearFields<TMapMes>(FCdsBens);
  TnClientDataSet& FCdsDadosBens = FDMTotalCredito.FindComponent("nClientDataset");
  TMapCreditoBem FBem = MapearFields<TMapCreditoBem>(FCdsDadosBens);
};

void TRptCheckEntryAssetCreditCiapBlockGRR::LerParametros() {
  FDataInicial = RepParamDate("pDataInicialPer");
  FDataFinal = RepParamDate("pDataFinalPer");
  FPeriodoApurado = RepParamInteger("pPeriodoCalculo", 3);
  PrepararCreditosBens(FDMTotalCredito, FDataInicial, FDataFinal);
  FDMTotalCredito.SetParam("pPeriodoCalculo", FPeriodoApurado);
}

void TRptCheckEntryAssetCreditCiapBlockGRR::ImprimirEmpresa() {
  LerMeses();
  if (FCdsBens.IsEmpty()) return;
  FDMTotalCredito.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  FDMTotalCredito.SetParam("pCodigoEstab", FCodigoEstab);
  FDMTotalCredito.Executar();
  ImprimirMeses();
}

// The stored instalments of the assets that are still held.
void TRptCheckEntryAssetCreditCiapBlockGRR::LerMeses() {
  FCdsBens.Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal, FPeriodoApurado});
  FCdsBens.SetFilter(LerOpcaoCIAP(FCodigoEmpresa, FCodigoEstab, FDataInicial).OmiteComponentes() ? kSemComponentes : "");
  FCdsBens.First();
}

void TRptCheckEntryAssetCreditCiapBlockGRR::ImprimirMeses() {
  FCdsDadosBens.SetIndexFieldNames("CHAVELCTOBEM");
  std::optional<TDateTime> mes;
  for (; !FCdsBens.Eof(); FCdsBens.Next()) {
    if (!FCdsDadosBens.FindKey({FMes.CHAVELCTOBEM.Value()})) continue;
    if (mes != FMes.DATAAPURACAO.AsDateTime()) {
      if (mes) {
        ImprimirTotal();
        RepEndOfPage(true);
      }
      FSomas.fill(0);
      mes = FMes.DATAAPURACAO.AsDateTime();
      IniciarMes();
    }
    ImprimirBem();
  }
  if (mes) ImprimirTotal();
}

void TRptCheckEntryAssetCreditCiapBlockGRR::IniciarMes() {
  const TDateTime data = FMes.DATAAPURACAO.AsDateTime();
  RepParam("pPeriodo", "Período: " + TextoDatas(StartOfTheMonth(data), EndOfTheMonth(data)));
  RepParam("pTotalVendasFaturadas", "Total Vendas Faturadas: R$ " + Dinheiro(FMes.VALORTOTALVENDAS.AsFloat()));
  RepParam("pTotalVendasIsentas", "Total Vendas Isentas: R$ " + Dinheiro(FMes.VALORTOTALISENTAS.AsFloat()));
  RepParam("pFatorCredito", "Fator do Crédito: " + FormatFloat("#,##0.00000000", FMes.FATORCALCULO.AsFloat()));
  // Another establishment goes on below the total of the one before, under its own name, sales and factor.
  if (!Relatorio().FimPaginaPendente() && Relatorio().CanPrintSection({{kCabecalho, 2}, {kTitulos}, {kDadosBem, 3}})) {
    RepetirCabecalho();
  } else {
    RepEndOfPage(true);
    Relatorio().SetPageNo(0);
  }
}

void TRptCheckEntryAssetCreditCiapBlockGRR::ImprimirBem() {
  const double credito = FBem.ValorCredito.AsFloat(), apropriado = FBem.ValorCreditoPeriodo.AsFloat();
  const std::array<double, std::size(kQuantias)> quantias = {FBem.ValorCreditoCred.AsFloat(), credito, apropriado,
                                                             RoundValor(RoundValor(credito) - apropriado), FBem.ValorCreditoACred.AsFloat()};
  for (std::size_t i = 0; i < quantias.size(); ++i) {
    RepParam(kQuantias[i].first, Dinheiro(quantias[i]));
    FSomas[i] += quantias[i];
  }
  RepParam("pChaveLctoBem", FMes.CHAVELCTOBEM.AsString());
  RepParam("pDescrChaveLctoBem", FBem.DescrLctoBem.AsString());
  RepParam("pParcela", FBem.NrParcelaCred.AsInteger());
  RepParam("pParcApr", FBem.NrParcelaACred.AsInteger());
  QuebrarSeNaoCouber({{kDadosBem, 3}});
  RepPrintSection(kBem);
  RepPrintSection(kDadosBem);
}

void TRptCheckEntryAssetCreditCiapBlockGRR::ImprimirTotal() {
  for (std::size_t i = 0; i < FSomas.size(); ++i) RepParam(kQuantias[i].second, Dinheiro(FSomas[i]));
  RepPrintSection(kTotal);
}

ReportClass<TRptCheckEntryAssetCreditCiapBlockGRR> FClassDll;

}  // namespace RptCheckEntryAssetCreditCiapBlockG
