// CIAP card of model C: per establishment the assets with their ICMS credit, and month by month what of
// it was appropriated.
#include "reports/shared/blocks/titles.h"

namespace RptCardEntryAssetCreditModelC {

struct TMapCredito {
  MAP_FIELDS(DATAAPURACAO, VALORTOTALVENDAS, VALORTOTALISENTAS, VALORCREDITO, REGRACALCULO)
};
struct TMapQuery {
  MAP_FIELDS(CodigoEmpresa, CodigoEstab, InscrEstad, InscrFederal, TipoInscr)
};
struct TMapDemApuracao {
  MAP_FIELDS(Ano, Mes, Exportacao, Saidas, Creditamento, Acumulado, Fracao, Apropriado)
};
struct TMapLctoBem {
  MAP_FIELDS(CHAVELCTOBEM, NUMERONF, DATALCTOFIS, VALORCREDITOICMS, TIPOVENDA, DATAVENDA, NUMERONFVENDA, SAIDAS, DESCRBEM,
             VALORCREDITOICMSIND)
};

constexpr int kIdentificacao = 8, kLinhaBase = 9, kFimBase = 10, kTituloApuracao = 11, kLinhaApuracao = 12, kFimApuracao = 13,
              kMedida = 14,  // never printed: what a line and its closing need
    kTituloBase = 15;

class TRptCardEntryAssetCreditModelC : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.25.0]"; }
  void ImprimirInterno() override;

 private:
  void ImprimirIdentificacao();
  void ImprimirBase();
  void ImprimirLinhaBase();
  void SomarCreditos();
  void SomarNaApuracao(TDateTime mes, const std::string& fracao, double tributadas, double saidas, double saldo, double apropriado);
  void ImprimirApuracao();

  TTitulosRepetidos FTitulos{*this};
  TDateTime FDataInicial, FDataFinal;

  TConsulta curLctoBem{
      "select B.CHAVELCTOBEM, B.NUMERONF, B.DATALCTOFIS, B.DATALIMITECALCULO, B.VALORCREDITOICMS, B.VALORCREDITOICMSIND,"
      " B.TIPOVENDA, B.DATAVENDA, B.NUMERONFVENDA,"
      " (select sum(C.VALORCREDITO) from LCTOBEMCREDITO C where C.CODIGOEMPRESA = :pCodigoEmpresa"
      " and C.CODIGOESTAB = :pCodigoEstab and C.CHAVELCTOBEM = B.CHAVELCTOBEM"
      " and C.DATAAPURACAO between :pDataInicial and :pDataFinal) SAIDAS, B.DESCRBEM "
      "from LCTOBEM B where B.CODIGOEMPRESA = :pCodigoEmpresa and B.CODIGOESTAB = :pCodigoEstab"
      " and B.DATALIMITECALCULO >= :pDataInicial and B.DATALCTOFIS <= :pDataFinal",
      "CHAVELCTOBEM"};
  TConsulta curLctoBemCredito{
      "select C.CHAVELCTOBEM, C.SEQ, C.PERIODOAPURACAO, C.DATAAPURACAO, C.VALORTOTALVENDAS, C.VALORTOTALISENTAS, C.VALORCREDITO,"
      " B.REGRACALCULO "
      "from LCTOBEMCREDITO C join LCTOBEM B on B.CODIGOEMPRESA = C.CODIGOEMPRESA and B.CODIGOESTAB = C.CODIGOESTAB"
      " and B.CHAVELCTOBEM = C.CHAVELCTOBEM "
      "where C.CODIGOEMPRESA = :pCodigoEmpresa and C.CODIGOESTAB = :pCodigoEstab"
      " and C.DATAAPURACAO between :pDataInicial and :pDataFinal and C.CHAVELCTOBEM = :pChaveLctoBem",
      "DATAAPURACAO;REGRACALCULO"};
  TnClientDataSet cdsDemApuracao{{{"Ano", ftInteger},
                                  {"Mes", ftInteger},
                                  {"Exportacao", ftCurrency},
                                  {"Saidas", ftCurrency},
                                  {"Creditamento", ftFloat, 8},
                                  {"Acumulado", ftCurrency},
                                  {"Fracao", ftString, 5},
                                  {"Apropriado", ftCurrency}}};
  TMapQuery FQuery;
  TMapLctoBem FLctoBem;
};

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
  cdsDemApuracao.SetIndexFieldNames("Ano;Mes;Fracao");
  const TScopedEvent cabecalho(Relatorio().OnAfterSection, [this](int secao) {
    if (secao == 1) FTitulos.IniciarPagina();
  });
  RepParam("pAno", YearOf(FDataFinal));

  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    Relatorio().CSLShowProgress(selecao);
    FTitulos.Encerrar();
    curLctoBem.Executar({FQuery.CodigoEmpresa.Value(), FQuery.CodigoEstab.Value(), FDataInicial, FDataFinal});
    if (!curLctoBem.IsEmpty()) {
      ImprimirIdentificacao();
      ImprimirBase();
      ImprimirApuracao();
    }
    Relatorio().SetPageNo(0);
    RepEndOfPage(true);
  }
}

void TRptCardEntryAssetCreditModelC::ImprimirIdentificacao() {
  RepParam("pInscrEstad", FormatarInscricaoEstadual(FQuery.InscrEstad.AsString()));
  RepParam("pInscrFederal", FormatarInscrFederal(FQuery.TipoInscr, FQuery.InscrFederal));
  RepPrintSection(kIdentificacao);
}

void TRptCardEntryAssetCreditModelC::ImprimirBase() {
  cdsDemApuracao.EmptyDataSet();
  FTitulos.Imprimir({{kTituloBase}});
  FLctoBem = MapearFields<TMapLctoBem>(curLctoBem);
  for (curLctoBem.First(); !curLctoBem.Eof(); curLctoBem.Next()) {
    const bool vendido = !FLctoBem.DATAVENDA.IsNull();
    if (vendido && FLctoBem.DATAVENDA.AsDateTime() < FDataInicial) continue;
    const double entrada = FLctoBem.VALORCREDITOICMS.AsFloat(), saida = FLctoBem.SAIDAS.AsFloat();
    RepParam("RCodigo", FLctoBem.CHAVELCTOBEM.AsString());
    RepParam("RData", FLctoBem.DATALCTOFIS.AsString());
    RepParam("RNotaFiscal", FLctoBem.NUMERONF.AsString());
    RepParam("RDescricao", FLctoBem.DESCRBEM.AsString());
    RepParam("REntrada", Dinheiro(entrada));
    RepParam("RSaida", Dinheiro(saida));
    RepParam("RSaldoAcumulado", Dinheiro(entrada - saida));
    ImprimirLinhaBase();
    if (vendido) {
      RepParams({"RCodigo", "REntrada", "RSaida", "RSaldoAcumulado"});
      RepParam("RData", FLctoBem.DATAVENDA.AsString());
      RepParam("RNotaFiscal", FLctoBem.NUMERONFVENDA.AsString());
      RepParam("RDescricao", FLctoBem.TIPOVENDA.AsInteger() == 1 ? "Obs.: Este bem foi vendido." : "Obs.: Este bem foi perdido.");
      ImprimirLinhaBase();
    }
    SomarCreditos();
  }
  RepPrintSection(kFimBase);
  FTitulos.Encerrar();
}

void TRptCardEntryAssetCreditModelC::ImprimirLinhaBase() {
  QuebrarSeNaoCouber({{kMedida}}, kFimBase);
  RepPrintSection(kLinhaBase);
}

// Adds the instalments of the current asset, one group for each month and rule.
void TRptCardEntryAssetCreditModelC::SomarCreditos() {
  curLctoBemCredito.Executar({FQuery.CodigoEmpresa.Value(), FQuery.CodigoEstab.Value(), FDataInicial, FDataFinal, FLctoBem.CHAVELCTOBEM.Value()});
  const auto credito = MapearFields<TMapCredito>(curLctoBemCredito);
  const double individual = FLctoBem.VALORCREDITOICMSIND.AsFloat();
  const double base_do_bem = individual > 0 ? individual : FLctoBem.VALORCREDITOICMS.AsFloat();
  while (!curLctoBemCredito.Eof()) {
    const TDateTime mes = StartOfTheMonth(credito.DATAAPURACAO.AsDateTime());
    const int regra = credito.REGRACALCULO.AsInteger();
    double tributadas = 0, saidas = 0, apropriado = 0, base = 0;
    do {
      tributadas += credito.VALORTOTALVENDAS.AsFloat() - credito.VALORTOTALISENTAS.AsFloat();
      saidas += credito.VALORTOTALVENDAS.AsFloat();
      apropriado += credito.VALORCREDITO.AsFloat();
      base += base_do_bem;
      curLctoBemCredito.Next();
    } while (!curLctoBemCredito.Eof() && StartOfTheMonth(credito.DATAAPURACAO.AsDateTime()) == mes && credito.REGRACALCULO.AsInteger() == regra);
    SomarNaApuracao(mes, Fracao(regra), tributadas, saidas, base - apropriado, apropriado);
  }
}

// The exits and the coefficient are those of the first asset; balance and credit add up.
void TRptCardEntryAssetCreditModelC::SomarNaApuracao(TDateTime mes, const std::string& fracao, double tributadas, double saidas, double saldo,
                                                     double apropriado) {
  const auto linha = MapearFields<TMapDemApuracao>(cdsDemApuracao);
  if (cdsDemApuracao.FindKey({YearOf(mes), MonthOf(mes), fracao})) {
    cdsDemApuracao.Edit();
  } else {
    cdsDemApuracao.Append();
    linha.Ano.SetValue(YearOf(mes));
    linha.Mes.SetValue(MonthOf(mes));
    linha.Fracao.SetValue(fracao);
    linha.Exportacao.SetValue(tributadas);
    linha.Saidas.SetValue(saidas);
    linha.Creditamento.SetValue(saidas > 0 ? tributadas / saidas : 0);
  }
  linha.Acumulado.SetValue(linha.Acumulado.AsFloat() + saldo);
  linha.Apropriado.SetValue(linha.Apropriado.AsFloat() + apropriado);
  cdsDemApuracao.Post();
}

void TRptCardEntryAssetCreditModelC::ImprimirApuracao() {
  if (cdsDemApuracao.IsEmpty()) return;
  FTitulos.Imprimir({{kTituloApuracao}});
  const auto linha = MapearFields<TMapDemApuracao>(cdsDemApuracao);
  for (cdsDemApuracao.First(); !cdsDemApuracao.Eof(); cdsDemApuracao.Next()) {
    RepParam("RMes", MesDoCartao(linha.Mes.AsInteger()) + "/" + linha.Ano.AsString());
    RepParam("RTributadas", Dinheiro(linha.Exportacao.AsFloat()));
    RepParam("RTotalSaidas", Dinheiro(linha.Saidas.AsFloat()));
    RepParam("RCoeficiente", FormatFloat("#,##0.00000000", linha.Creditamento.AsFloat()));
    RepParam("RSaldoAcumulado", Dinheiro(linha.Acumulado.AsFloat()));
    RepParam("RFracaoMensal", linha.Fracao.AsString());
    RepParam("RCredito", Dinheiro(linha.Apropriado.AsFloat()));
    QuebrarSeNaoCouber({{kMedida}}, ModoGrafico() ? kFimApuracao : kFimBase);
    RepPrintSection(kLinhaApuracao);
  }
  RepPrintSection(kFimApuracao);
  FTitulos.Encerrar();
}

ReportClass<TRptCardEntryAssetCreditModelC> FClassDll;

}  // namespace RptCardEntryAssetCreditModelC
