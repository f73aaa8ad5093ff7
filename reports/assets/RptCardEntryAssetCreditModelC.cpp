// CIAP card of model C: per establishment the assets with their ICMS credit, and month by month what of
// it was appropriated.
#include "reports/shared/titles.h"

namespace RptCardEntryAssetCreditModelC {

struct TMapCredito {
  MAP_FIELDS(DATAAPURACAO, VALORTOTALVENDAS, VALORTOTALISENTAS, VALORCREDITO, REGRACALCULO)
};
struct TMapQuery {
  MAP_FIELDS(CodigoEmpresa, CodigoEstab, InscrEstad, InscrFederal, TipoInscr)
};
struct TMapLctoBem {
  MAP_FIELDS(CHAVELCTOBEM, NUMERONF, DATALCTOFIS, VALORCREDITOICMS, TIPOVENDA, DATAVENDA, NUMERONFVENDA, SAIDAS, DESCRBEM, VALORCREDITOICMSIND)
};

constexpr int kIdentificacao = 8, kLinhaBase = 9, kFimBase = 10, kTituloApuracao = 11, kLinhaApuracao = 12, kFimApuracao = 13,
              kMedida = 14,  // never printed: what a line and its closing need
    kTituloBase = 15;

// What was appropriated in a month under one rule. Exits and their taxed part are those of the first asset; balance and
// credit add up.
struct TApuracao {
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
  void SomarCreditos();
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
      " and B.DATALIMITECALCULO >= :pDataInicial and B.DATALCTOFIS <= :pDataFinal"
      " and (B.DATAVENDA is null or B.DATAVENDA >= :pDataInicial)",
      "CHAVELCTOBEM"};
  TConsulta curLctoBemCredito{
      "select C.CHAVELCTOBEM, C.SEQ, C.PERIODOAPURACAO, C.DATAAPURACAO, C.VALORTOTALVENDAS, C.VALORTOTALISENTAS, C.VALORCREDITO,"
      " B.REGRACALCULO "
      "from LCTOBEMCREDITO C join LCTOBEM B on B.CODIGOEMPRESA = C.CODIGOEMPRESA and B.CODIGOESTAB = C.CODIGOESTAB"
      " and B.CHAVELCTOBEM = C.CHAVELCTOBEM "
      "where C.CODIGOEMPRESA = :pCodigoEmpresa and C.CODIGOESTAB = :pCodigoEstab"
      " and C.DATAAPURACAO between :pDataInicial and :pDataFinal and C.CHAVELCTOBEM = :pChaveLctoBem",
      "DATAAPURACAO;REGRACALCULO"};
  std::map<std::pair<TDateTime, std::string>, TApuracao> FApuracao;  // by month and fraction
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
  ImprimirComSeguinte(kIdentificacao);
}

void TRptCardEntryAssetCreditModelC::ImprimirBase() {
  FApuracao.clear();
  FTitulos.Imprimir({{kTituloBase}});
  FLctoBem = MapearFields<TMapLctoBem>(curLctoBem);
  for (curLctoBem.First(); !curLctoBem.Eof(); curLctoBem.Next()) {
    const bool vendido = !FLctoBem.DATAVENDA.IsNull();
    const Currency entrada = FLctoBem.VALORCREDITOICMS.AsCurrency(), saida = FLctoBem.SAIDAS.AsCurrency();
    RepParam("RCodigo", FLctoBem.CHAVELCTOBEM.AsString());
    RepParam("RData", FLctoBem.DATALCTOFIS.AsString());
    RepParam("RNotaFiscal", FLctoBem.NUMERONF.AsString());
    RepParam("RDescricao", FLctoBem.DESCRBEM.AsString());
    RepParam("REntrada", Dinheiro(entrada));
    RepParam("RSaida", Dinheiro(saida));
    RepParam("RSaldoAcumulado", Dinheiro(entrada - saida));
    ImprimirLinhaBase(vendido ? 2 : 1);
    if (vendido) {
      RepParams({"RCodigo", "REntrada", "RSaida", "RSaldoAcumulado"});
      RepParam("RData", FLctoBem.DATAVENDA.AsString());
      RepParam("RNotaFiscal", FLctoBem.NUMERONFVENDA.AsString());
      RepParam("RDescricao", FLctoBem.TIPOVENDA.AsInteger() == 1 ? "Obs.: Este bem foi vendido." : "Obs.: Este bem foi perdido.");
      ImprimirLinhaBase();
    }
    SomarCreditos();
  }
  ImprimirSeCouber(kFimBase);
  FTitulos.Encerrar();
}

// As the first of so many lines that stay together.
void TRptCardEntryAssetCreditModelC::ImprimirLinhaBase(int linhas) {
  QuebrarSeNaoCouber({{kLinhaBase, linhas - 1}, {kMedida}}, kFimBase);
  RepPrintSection(kLinhaBase);
}

// Adds the instalments of the current asset, one group for each month and rule. Its credit counts once in each.
void TRptCardEntryAssetCreditModelC::SomarCreditos() {
  curLctoBemCredito.Executar({FQuery.CodigoEmpresa.Value(), FQuery.CodigoEstab.Value(), FDataInicial, FDataFinal, FLctoBem.CHAVELCTOBEM.Value()});
  const auto credito = MapearFields<TMapCredito>(curLctoBemCredito);
  const Currency individual = FLctoBem.VALORCREDITOICMSIND.AsCurrency();
  const Currency base = individual > Currency() ? individual : FLctoBem.VALORCREDITOICMS.AsCurrency();
  while (!curLctoBemCredito.Eof()) {
    const TDateTime mes = StartOfTheMonth(credito.DATAAPURACAO.AsDateTime());
    const int regra = credito.REGRACALCULO.AsInteger();
    Currency tributadas, saidas, apropriado;
    do {
      tributadas += credito.VALORTOTALVENDAS.AsCurrency() - credito.VALORTOTALISENTAS.AsCurrency();
      saidas += credito.VALORTOTALVENDAS.AsCurrency();
      apropriado += credito.VALORCREDITO.AsCurrency();
      curLctoBemCredito.Next();
    } while (!curLctoBemCredito.Eof() && StartOfTheMonth(credito.DATAAPURACAO.AsDateTime()) == mes && credito.REGRACALCULO.AsInteger() == regra);
    TApuracao& linha = FApuracao.try_emplace({mes, Fracao(regra)}, TApuracao{tributadas, saidas}).first->second;
    linha.Acumulado += base - apropriado;
    linha.Apropriado += apropriado;
  }
}

void TRptCardEntryAssetCreditModelC::ImprimirApuracao() {
  if (FApuracao.empty()) return;
  FTitulos.Imprimir({{kTituloApuracao}});
  for (const auto& [chave, linha] : FApuracao) {
    const auto& [mes, fracao] = chave;
    RepParam("RMes", MesDoCartao(MonthOf(mes)) + "/" + IntToStr(YearOf(mes)));
    RepParam("RTributadas", Dinheiro(linha.Tributadas));
    RepParam("RTotalSaidas", Dinheiro(linha.Saidas));
    RepParam("RCoeficiente", FormatFloat("#,##0.00000000", linha.Saidas > Currency() ? linha.Tributadas.AsFloat() / linha.Saidas.AsFloat() : 0));
    RepParam("RSaldoAcumulado", Dinheiro(linha.Acumulado));
    RepParam("RFracaoMensal", fracao);
    RepParam("RCredito", Dinheiro(linha.Apropriado));
    QuebrarSeNaoCouber({{kMedida}}, ModoGrafico() ? kFimApuracao : kFimBase);
    RepPrintSection(kLinhaApuracao);
  }
  ImprimirSeCouber(kFimApuracao);
  FTitulos.Encerrar();
}

ReportClass<TRptCardEntryAssetCreditModelC> FClassDll;

}  // namespace RptCardEntryAssetCreditModelC
