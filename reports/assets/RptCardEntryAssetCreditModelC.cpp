// CIAP card of model C: per establishment the assets with their ICMS credit, and month by month what of
// it was appropriated.
#include "reports/shared/titles.h"

namespace RptCardEntryAssetCreditModelC {

// Prints a card for each establishment that has assets: first a line per asset with its ICMS
// credit, the part taken and the rest, then a table by month and fraction. Both queries run for
// the establishment before anything is printed, and the one of credits is narrowed to each asset
// in turn. ImprimirBase has to come before ImprimirApuracao, because SomarCreditos fills FApuracao
// while the asset lines are being made. Both tables share FTitulos and close it when they end.
struct TMapCredito {
  MAP_FIELDS(ANO, MES, SAIDAS, ISENTAS, CREDITO)
};
struct TMapQuery {
  MAP_FIELDS(CodigoEmpresa, CodigoEstab, InscrEstad, InscrFederal, TipoInscr)
};
struct TMapLctoBem {
  MAP_FIELDS(CHAVELCTOBEM, NUMERONF, DATALCTOFIS, VALORCREDITOICMS, VALORCREDITOICMSIND, REGRACALCULO, TIPOVENDA, DATAVENDA, NUMERONFVENDA, DESCRBEM)
};

constexpr int kIdentificacao = 8, kLinhaBase = 9, kFimBase = 10, kTituloApuracao = 11, kLinhaApuracao = 12, kFimApuracao = 13,
              kMedida = 14,  // never printed: what a line and its closing need
    kTituloBase = 15;

// What was appropriated in a month at one fraction. Exits and their taxed part are those of the first asset; balance and
// credit add up.
struct TApuracao {
  // The two sums start at zero, so an entry can be made from the sales values alone.
  Currency Tributadas, Saidas, Acumulado = {}, Apropriado = {};
};

class TRptCardEntryAssetCreditModelC : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.25.0]"; }
  void ImprimirInterno() override;

 private:
  void ImprimirIdentificacao();
  void ImprimirBase();
  void ImprimirLinhaBase(int linhas = 1);
  Currency SomarCreditos();
  void ImprimirApuracao();

  TTitulosRepetidos FTitulos{*this};
  TDateTime FDataInicial, FDataFinal;

  // An asset belongs to the card if it was entered by the end of the range, its calculation limit
  // isn't before the start, and it wasn't sold before the start. One sold within the range is
  // therefore still listed.
  TConsulta curLctoBem{
      "select CHAVELCTOBEM, NUMERONF, DATALCTOFIS, VALORCREDITOICMS, VALORCREDITOICMSIND, REGRACALCULO, TIPOVENDA, DATAVENDA,"
      " NUMERONFVENDA, DESCRBEM "
      "from LCTOBEM where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
      " and DATALIMITECALCULO >= :pDataInicial and DATALCTOFIS <= :pDataFinal and (DATAVENDA is null or DATAVENDA >= :pDataInicial)",
      "CHAVELCTOBEM"};
  // Gives one row per asset and month, however many entries the month has. SomarCreditos picks the
  // rows of an asset by the key named last.
  TConsulta curLctoBemCredito{
      "select CHAVELCTOBEM, extract(year from DATAAPURACAO) ANO, extract(month from DATAAPURACAO) MES,"
      " sum(VALORTOTALVENDAS) SAIDAS, sum(VALORTOTALISENTAS) ISENTAS, sum(VALORCREDITO) CREDITO "
      "from LCTOBEMCREDITO where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
      " and DATAAPURACAO between :pDataInicial and :pDataFinal group by 1, 2, 3",
      "CHAVELCTOBEM"};
  // The order of the key is the order of printing: by year, then month, then the fraction as text,
  // so "1/48" stands before "1/60" in the same month.
  std::map<std::tuple<int, int, std::string>, TApuracao> FApuracao;  // by year, month and fraction
  TMapQuery FQuery;
  // This map and the next are bound to the queries declared above them. FQuery can't be bound
  // here, as its data set is fetched in ImprimirInterno.
  const TMapLctoBem FLctoBem = MapearFields<TMapLctoBem>(curLctoBem);
  const TMapCredito FCredito = MapearFields<TMapCredito>(curLctoBemCredito);
};

// Codes without a case of their own, 2 among them, count as 1/48.
std::string Fracao(int regra) {
  switch (regra) {
    case 1: return "1/60";
    case 3: return "1/12";
    case 4: return "1/36";
    case 5: return "1/42";
    default: return "1/48";
  }
}

// The card has always spelt February this way.
std::string MesDoCartao(int mes) { return mes == 2 ? "Feveiro" : NomeMes(mes); }

void TRptCardEntryAssetCreditModelC::ImprimirInterno() {
  FDataInicial = StrToDate(RepParam("pDataInicial"));
  FDataFinal = StrToDate(RepParam("pDataFinal"));
  TnClientDataSet& selecao = DataSetSelecao();
  FQuery = MapearFields<TMapQuery>(selecao);
  const TScopedEvent cabecalho(Relatorio().OnAfterSection, [this](int secao) {
    if (secao == 1) FTitulos.IniciarPagina();
  });
  // A range that runs over two years shows the later one.
  RepParam("pAno", YearOf(FDataFinal));

  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    Relatorio().CSLShowProgress(selecao);
    FTitulos.Encerrar();
    // Both queries name company, establishment, start and end in this order, so one list of values
    // serves them both.
    for (TConsulta* consulta : {&curLctoBem, &curLctoBemCredito})
      consulta->Executar({FQuery.CodigoEmpresa.Value(), FQuery.CodigoEstab.Value(), FDataInicial, FDataFinal});
    if (!curLctoBem.IsEmpty()) {
      ImprimirIdentificacao();
      ImprimirBase();
      ImprimirApuracao();
    }
    // Also reached by an establishment without assets, which prints no tables.
    Relatorio().SetPageNo(0);
    RepEndOfPage(true);
  }
}

void TRptCardEntryAssetCreditModelC::ImprimirIdentificacao() {
  RepParam("pInscrEstad", FormatarInscricaoEstadual(FQuery.InscrEstad.AsString()));
  RepParam("pInscrFederal", FormatarInscrFederal(FQuery.TipoInscr, FQuery.InscrFederal));
  ImprimirComSeguinte(kIdentificacao);
}

void TRptCardEntryAssetCreditModelC::ImprimirBase() {
  // Months left from the previous establishment would otherwise be added to this one's.
  FApuracao.clear();
  FTitulos.Imprimir({{kTituloBase}});
  for (curLctoBem.First(); !curLctoBem.Eof(); curLctoBem.Next()) {
    const bool vendido = !FLctoBem.DATAVENDA.IsNull();
    // SomarCreditos also adds to FApuracao, so it must be called just once per asset; a second
    // call would double its months in the table.
    const Currency entrada = FLctoBem.VALORCREDITOICMS.AsCurrency(), saida = SomarCreditos();
    RepParam("RCodigo", FLctoBem.CHAVELCTOBEM.AsString());
    RepParam("RData", FLctoBem.DATALCTOFIS.AsString());
    RepParam("RNotaFiscal", FLctoBem.NUMERONF.AsString());
    RepParam("RDescricao", FLctoBem.DESCRBEM.AsString());
    RepParam("REntrada", Dinheiro(entrada));
    RepParam("RSaida", Dinheiro(saida));
    // With a credit of 4,800 and 300 taken within the range, 4,500 is left.
    RepParam("RSaldoAcumulado", Dinheiro(entrada - saida));
    // A sold asset takes a second line with its sale, and room is asked for both so that no page
    // break parts them.
    ImprimirLinhaBase(vendido ? 2 : 1);
    if (vendido) {
      RepParams({"RCodigo", "REntrada", "RSaida", "RSaldoAcumulado"});
      RepParam("RData", FLctoBem.DATAVENDA.AsString());
      RepParam("RNotaFiscal", FLctoBem.NUMERONFVENDA.AsString());
      // Type 1 is a sale, and whatever else is stored counts as a loss.
      RepParam("RDescricao", FLctoBem.TIPOVENDA.AsInteger() == 1 ? "Obs.: Este bem foi vendido." : "Obs.: Este bem foi perdido.");
      ImprimirLinhaBase();
    }
  }
  ImprimirSeCouber(kFimBase);
  FTitulos.Encerrar();
}

// As the first of so many lines that stay together.
void TRptCardEntryAssetCreditModelC::ImprimirLinhaBase(int linhas) {
  // The further lines are counted by themselves, and kMedida stands for the present line with its
  // closing. For a sold asset that makes one more line plus kMedida.
  QuebrarSeNaoCouber({{kLinhaBase, linhas - 1}, {kMedida}}, kFimBase);
  RepPrintSection(kLinhaBase);
}

// Adds the current asset's months to those of the other assets, and answers the credit taken in them all. A month's balance is
// what its own credit leaves of the whole one.
Currency TRptCardEntryAssetCreditModelC::SomarCreditos() {
  const Currency individual = FLctoBem.VALORCREDITOICMSIND.AsCurrency();
  // The individual credit is taken when it is above zero, else the full one. The asset's own line
  // in ImprimirBase starts from the full credit in both cases.
  const Currency base = individual > Currency() ? individual : FLctoBem.VALORCREDITOICMS.AsCurrency();
  const std::string fracao = Fracao(FLctoBem.REGRACALCULO.AsInteger());
  Currency soma;
  curLctoBemCredito.SetRange({FLctoBem.CHAVELCTOBEM.Value()});
  for (; !curLctoBemCredito.Eof(); curLctoBemCredito.Next()) {
    const Currency saidas = FCredito.SAIDAS.AsCurrency(), credito = FCredito.CREDITO.AsCurrency();
    // Exits of 1,000 with 200 exempt give a taxed part of 800.
    const TApuracao nova{saidas - FCredito.ISENTAS.AsCurrency(), saidas};
    // try_emplace leaves an existing entry as it is, so a second asset in the same month and
    // fraction doesn't add its exits again. Just the sums below grow: bases of 4,800 and 2,400
    // with credits of 100 and 50 give a balance of 7,050 and a credit of 150.
    TApuracao& linha = FApuracao.try_emplace({FCredito.ANO.AsInteger(), FCredito.MES.AsInteger(), fracao}, nova).first->second;
    linha.Acumulado += base - credito;
    linha.Apropriado += credito;
    soma += credito;
  }
  return soma;
}

void TRptCardEntryAssetCreditModelC::ImprimirApuracao() {
  // Assets without any credit in the range leave the map empty, and then not even the titles are
  // printed.
  if (FApuracao.empty()) return;
  FTitulos.Imprimir({{kTituloApuracao}});
  for (const auto& [chave, linha] : FApuracao) {
    const auto& [ano, mes, fracao] = chave;
    RepParam("RMes", MesDoCartao(mes) + "/" + IntToStr(ano));
    RepParam("RTributadas", Dinheiro(linha.Tributadas));
    RepParam("RTotalSaidas", Dinheiro(linha.Saidas));
    // Taxed exits of 800 in 1,000 give 0.80000000. A month without exits shows zero instead of
    // dividing by it.
    RepParam("RCoeficiente", FormatFloat("#,##0.00000000", linha.Saidas > Currency() ? linha.Tributadas.AsFloat() / linha.Saidas.AsFloat() : 0));
    RepParam("RSaldoAcumulado", Dinheiro(linha.Acumulado));
    RepParam("RFracaoMensal", fracao);
    RepParam("RCredito", Dinheiro(linha.Apropriado));
    // The section that closes a full page depends on the mode, while the end of the table below
    // uses kFimApuracao in both.
    QuebrarSeNaoCouber({{kMedida}}, ModoGrafico() ? kFimApuracao : kFimBase);
    RepPrintSection(kLinhaApuracao);
  }
  ImprimirSeCouber(kFimApuracao);
  FTitulos.Encerrar();
}

ReportClass<TRptCardEntryAssetCreditModelC> FClassDll;

}  // namespace RptCardEntryAssetCreditModelC
