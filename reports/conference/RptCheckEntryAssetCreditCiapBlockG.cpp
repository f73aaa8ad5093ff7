// Check of the ICMS credits on fixed assets (CIAP) as block G of the digital bookkeeping presents them: month by month
// the sales with the factor of the credit, and the assets that are still held.
#include "reports/shared/assetcredits.h"

namespace RptCheckEntryAssetCreditCiapBlockG {

// Prints a block for each appropriation date of an establishment, with the month's sales and
// factor, a line for each asset and the sums. The dates, sales and factors come from the stored
// instalments in FCdsBens, the amounts of each asset from the provider's dataset, and the two are
// joined by the asset's key. ImprimirEmpresa drives it all: it filters the rows, has GerarCreditos
// compute a month when it is first needed, and calls ImprimirTotal and IniciarMes where the date
// changes. FSomas fills up in ImprimirBem and is emptied by ImprimirTotal, so each block has to be
// closed before the next one begins.
constexpr int kBem = 8, kCabecalho = 9, kTitulos = 10, kDadosBem = 11, kTotal = 12;

// The values of an asset's line, and those that show their sums.
constexpr std::pair<const char*, const char*> kQuantias[] = {{"pSaldoInicial", "pSomaSaldoInicial"},
                                                             {"pValCredMen", "pSomaValCredMen"},
                                                             {"pValCredMenApr", "pSomaValCredMenApr"},
                                                             {"pValCredMenNaoApr", "pSomaValCredMenNaoApr"},
                                                             {"pSaldoApr", "pSomaSaldoApr"}};

struct TMapMes {
  MAP_FIELDS(CHAVELCTOBEM, DATAVENDA, IDENTIFICACAOMERCADORIA, DATAAPURACAO, VALORTOTALVENDAS, VALORTOTALISENTAS, FATORCALCULO)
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
  void GerarCreditos(TDateTime mes);
  void IniciarMes(std::optional<TDateTime> anterior);
  void ImprimirBem();
  void ImprimirTotal();

  int FPeriodoApurado = 3;
  int FEmpresaAnterior = 0;  // of the month before
  std::array<Currency, std::size(kQuantias)> FSomas{};
  TnDMPowerParam FDMTotalCredito{kProvedorCreditosBens};
  TConsulta FCdsBens{
      "select LB.CHAVELCTOBEM, LB.DATAVENDA, LB.IDENTIFICACAOMERCADORIA, LBC.DATAAPURACAO, LBC.VALORTOTALVENDAS,"
      " LBC.VALORTOTALISENTAS, LBC.FATORCALCULO"
      " from LCTOBEM LB join LCTOBEMCREDITO LBC on LB.CODIGOEMPRESA = LBC.CODIGOEMPRESA and LB.CODIGOESTAB = LBC.CODIGOESTAB"
      " and LB.CHAVELCTOBEM = LBC.CHAVELCTOBEM where LB.CODIGOEMPRESA = :pCodigoEmpresa and LB.CODIGOESTAB = :pCodigoEstab"
      " and LBC.DATAAPURACAO between :pDataInicial and :pDataFinal and LBC.PERIODOAPURACAO = :pPeriodoApurado"
      " order by LBC.DATAAPURACAO, LB.CHAVELCTOBEM"};
  TMapMes FMes = MapearFields<TMapMes>(FCdsBens);
  // Refers to the dataset inside the provider, and FBem is mapped on it. FDMTotalCredito therefore
  // has to stay declared above both.
  TnClientDataSet& FCdsDadosBens = FDMTotalCredito.FindComponent("nClientDataset");
  TMapCreditoBem FBem = MapearFields<TMapCreditoBem>(FCdsDadosBens);
};

void TRptCheckEntryAssetCreditCiapBlockGRR::LerParametros() {
  FDataInicial = RepParamDate("pDataInicialPer");
  FDataFinal = RepParamDate("pDataFinalPer");
  FPeriodoApurado = RepParamInteger("pPeriodoCalculo", 3);
  FEmpresaAnterior = 0;
  FSomas.fill({});
  // The query and the provider get the same kind of period, so that the rows of one find their
  // amounts in the other.
  FDMTotalCredito.SetParam("pPeriodoCalculo", FPeriodoApurado);
}

void TRptCheckEntryAssetCreditCiapBlockGRR::ImprimirEmpresa() {
  FCdsBens.Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal, FPeriodoApurado});
  std::optional<TDateTime> apuracao;               // of the line before
  std::optional<TDateTime> mes_opcao, mes_gerado;  // the months of the option, and of what the provider has computed
  bool omite_componentes = false;
  for (FCdsBens.First(); !FCdsBens.Eof(); FCdsBens.Next()) {
    const TDateTime data = FMes.DATAAPURACAO.AsDateTime(), mes = StartOfTheMonth(data);
    // The exchange stores the new month and returns the one before, so the option is read once for
    // each run of rows of a month. The first row differs in any case, as `mes_opcao` is still
    // empty.
    if (std::exchange(mes_opcao, mes) != mes)
      omite_componentes = LerOpcaoCIAPDoMes(FCodigoEmpresa, FCodigoEstab, data, FDataInicial).OmiteComponentes();
    if (omite_componentes && FMes.IDENTIFICACAOMERCADORIA.AsInteger() == kComponente) continue;
    // The sale is measured against the end of the row's own month: an asset sold on 20/03 is
    // missing in March but still listed in February.
    if (VendidoAte(FMes.DATAVENDA, EndOfTheMonth(data))) continue;
    // Kept apart from `mes_opcao`, because the provider runs only when a row has passed the
    // filters. A month whose rows are all left out costs no run.
    if (std::exchange(mes_gerado, mes) != mes) GerarCreditos(mes);
    // An asset that the provider does not return is skipped before a block is opened, so no
    // heading or total prints without a line.
    if (!FCdsDadosBens.FindKey({FMes.CHAVELCTOBEM.Value()})) continue;
    // Compares whole dates, not months. Rows of 15/03 and 31/03 form two blocks with a total each,
    // although the provider computes March once.
    if (apuracao != data) {
      if (apuracao) ImprimirTotal();
      IniciarMes(apuracao);
      apuracao = data;
    }
    ImprimirBem();
  }
  // The loop closes a block only when another one follows, so the last is closed here. Without any
  // printed line there is nothing to close.
  if (apuracao) ImprimirTotal();
}

void TRptCheckEntryAssetCreditCiapBlockGRR::GerarCreditos(TDateTime mes) {
  PrepararCreditosBens(FDMTotalCredito, mes, EndOfTheMonth(mes));
  FDMTotalCredito.SetEstab(FCodigoEmpresa, FCodigoEstab);
  FDMTotalCredito.Executar();
  // FindKey in ImprimirEmpresa searches by this index.
  FCdsDadosBens.SetIndexFieldNames("CHAVELCTOBEM");
}

// `anterior` is the establishment's appropriation before. Each begins a page; the first one goes on below the total of the
// establishment before, under its own name, sales and factor. Pages count from 1 for each month and each company.
void TRptCheckEntryAssetCreditCiapBlockGRR::IniciarMes(std::optional<TDateTime> anterior) {
  const TDateTime data = FMes.DATAAPURACAO.AsDateTime();
  RepParam("pPeriodo", "Período: " + TextoDatas(StartOfTheMonth(data), EndOfTheMonth(data)));
  RepParam("pTotalVendasFaturadas", "Total Vendas Faturadas: R$ " + Dinheiro(FMes.VALORTOTALVENDAS.AsCurrency()));
  RepParam("pTotalVendasIsentas", "Total Vendas Isentas: R$ " + Dinheiro(FMes.VALORTOTALISENTAS.AsCurrency()));
  RepParam("pFatorCredito", "Fator do Crédito: " + FormatFloat("#,##0.00000000", FMes.FATORCALCULO.AsFloat()));
  // The company is stored before the early return below, so the next establishment is compared
  // with the right one even when this block begins no page.
  const bool outra_empresa = std::exchange(FEmpresaAnterior, FCodigoEmpresa) != FCodigoEmpresa;
  if (!anterior && Relatorio().CanPrintSection({{kCabecalho, 2}, {kTitulos}, {kDadosBem, 3}}) && RepetirCabecalho()) return;
  RepEndOfPage(true);
  // A second date within the same month begins a page but the count goes on: from 15/03 to 31/03
  // it continues, from 31/03 to 30/04 it starts again.
  if (outra_empresa || (anterior && StartOfTheMonth(*anterior) != StartOfTheMonth(data))) Relatorio().SetPageNo(0);
}

void TRptCheckEntryAssetCreditCiapBlockGRR::ImprimirBem() {
  const Currency credito = FBem.ValorCredito.AsCurrency(), apropriado = FBem.ValorCreditoPeriodo.AsCurrency();
  // The credit is rounded before the appropriated part is taken off, and the difference once more.
  // 100.00 with 60.00 appropriated leaves 40.00.
  const Currency nao_apropriado(RoundValor((Currency(RoundValor(credito.AsFloat())) - apropriado).AsFloat()));
  // The order has to match kQuantias, whose index picks both the field of the line and its sum.
  const std::array quantias = {FBem.ValorCreditoCred.AsCurrency(), credito, apropriado, nao_apropriado, FBem.ValorCreditoACred.AsCurrency()};
  for (std::size_t i = 0; i < quantias.size(); ++i) {
    RepParam(kQuantias[i].first, Dinheiro(quantias[i]));
    FSomas[i] += quantias[i];
  }
  RepParam("pChaveLctoBem", FMes.CHAVELCTOBEM.AsString());
  RepParam("pDescrChaveLctoBem", FBem.DescrLctoBem.AsString());
  RepParam("pParcela", FBem.NrParcelaCred.AsInteger());
  RepParam("pParcApr", FBem.NrParcelaACred.AsInteger());
  // The same height that IniciarMes asks for before it lets a block go on below the one before.
  QuebrarSeNaoCouber({{kDadosBem, 3}});
  RepPrintSection(kBem);
  RepPrintSection(kDadosBem);
}

void TRptCheckEntryAssetCreditCiapBlockGRR::ImprimirTotal() {
  // Each sum is set to zero as it is shown, which is how the next block starts from nothing.
  for (std::size_t i = 0; i < FSomas.size(); ++i) RepParam(kQuantias[i].second, Dinheiro(std::exchange(FSomas[i], {})));
  RepPrintSection(kTotal);
}

ReportClass<TRptCheckEntryAssetCreditCiapBlockGRR> FClassDll;

}  // namespace RptCheckEntryAssetCreditCiapBlockG
