// Control of trade bills for taxation on cash basis: the instalments of each month in which they were issued, received
// or due, and a statement of what remains to be received.
#include "reports/shared/bills.h"

namespace RptBillBasisCash {

struct TMapDuplicata {
  MAP_FIELDS(CHAVELCTOFISSAI, DATALCTOFIS, DATAPGTO, DATAVENCIMENTO, NUMERONF, NUMEROPARCELA, VALORCONTABIL, VALORPAGO, VALORPARCELA, VALORDESCONTO,
             QTDE, CHAVEDUPLICATASAI, RECEBIDO, CONT)
};

constexpr int kLinha = 8, kFecho = 9, kMesmaNota = 10, kOutraNota = 12, kSaldo = 14,
              kMedida = 13;  // never printed: the room of a line with the statement below it

// What the statement tells of a month. Its balance is the next month's previous one.
struct TRecTotal {
  Currency SaldoAnterior = {}, Duplicatas = {}, Recebimentos = {}, Descontos = {};
  Currency SaldoDevedor() const { return SaldoAnterior + Duplicatas - Recebimentos - Descontos; }
};

class TRptBillBasisCash : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;

 private:
  void ImprimirEstabelecimento();
  // The instalments with their receipts, and the balance before the period.
  TnClientDataSet SelecionarDuplicatas(const std::string& filtro) const;
  Currency SaldoInicial(const std::string& filtro) const;
  void MontarLinhas(TnClientDataSet& duplicatas);
  // The place of the date's month among the lines. Months are told apart by their number; in a period that goes on into
  // another year, its first month comes first.
  int PrimeiroMes() const { return YearOf(FDataInicial) == YearOf(FDataFinal) ? 1 : MonthOf(FDataInicial); }
  int Mes(const TField& data) const { return (MonthOf(data.AsDateTime()) - PrimeiroMes() + 12) % 12; }

  void ImprimirLinha();
  bool CabeLinha() const;
  void PreencherLinha() const;
  void SomarLinha();
  void ImprimirDemonstrativo();

  int FCodigoEmpresa = 0, FCodigoEstab = 0;
  TDateTime FDataInicial, FDataFinal;
  TnClientDataSet CdsDuplicatas;  // a line for each month of an instalment
  TMapDuplicata FDuplicata = MapearFields<TMapDuplicata>(CdsDuplicatas);
  std::optional<int> FMesAnt;
  std::int64_t FChaveAnt = 0;                       // the invoice of the line before
  std::set<std::pair<std::int64_t, int>> FSomadas;  // the instalments that the statement holds
  TRecTotal FTotal;
};

void TRptBillBasisCash::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  FDataInicial = RepParamDate("pDataInicial");
  FDataFinal = RepParamDate("pDataFinal");
  TnCabecalhoRelatorio cabecalho(Relatorio(), {});
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    FCodigoEmpresa = selecao["CODIGOEMPRESA"].AsInteger();
    FCodigoEstab = selecao["CODIGOESTAB"].AsInteger();
    cabecalho.SetCodigoEstab(IntToStr(FCodigoEstab));
    cabecalho.Executar(FCodigoEmpresa);
    ImprimirEstabelecimento();
    Relatorio().CSLShowProgress(selecao);
  }
}

void TRptBillBasisCash::ImprimirEstabelecimento() {
  const std::string filtro = FilterInterval("DS.NUMERODUPLICATASAI", FiltroNumeroDuplicata(RepParam("pNumeroDuplicataSai")), TInclusion::Texts);
  TnClientDataSet duplicatas = SelecionarDuplicatas(filtro);
  if (duplicatas.IsEmpty()) return;
  RepParam("pControleCustoEmpresa", FCodigoEmpresa);
  MontarLinhas(duplicatas);
  FMesAnt.reset();
  FChaveAnt = 0;
  FSomadas.clear();
  FTotal = {.SaldoAnterior = SaldoInicial(filtro)};
  for (CdsDuplicatas.First(); !CdsDuplicatas.Eof(); CdsDuplicatas.Next()) ImprimirLinha();
  ImprimirDemonstrativo();
}

// --- Data ---

// RECEBIDO is what had been received of the instalment by the receipt of the row, that one included. QTDE counts the
// instalments of all the invoice's bills; with a left join the database looks them up by their keys.
TnClientDataSet TRptBillBasisCash::SelecionarDuplicatas(const std::string& filtro) const {
  return ExecutarSQL(
      "select LS.CHAVELCTOFISSAI, LS.NUMERONF, LS.DATALCTOFIS, LS.VALORCONTABIL, DPG.VALORPAGO, DPG.DATAPGTO, DP.CHAVEDUPLICATASAI,"
      " DP.NUMEROPARCELA, DP.VALORPARCELA, DP.DATAVENCIMENTO, DPG.VALORDESCONTO,"
      " (select sum(R.VALORPAGO) from DUPLICATASAIPGTO R where R.CODIGOEMPRESA = DPG.CODIGOEMPRESA and R.CODIGOESTAB = DPG.CODIGOESTAB"
      " and R.CHAVEDUPLICATASAI = DPG.CHAVEDUPLICATASAI and R.NUMEROPARCELA = DPG.NUMEROPARCELA"
      " and (R.DATAPGTO < DPG.DATAPGTO or R.DATAPGTO = DPG.DATAPGTO and R.SEQ <= DPG.SEQ)) RECEBIDO,"
      " (select count(P.NUMEROPARCELA) from DUPLICATASAI D left join DUPLICATASAIPARCELA P on P.CODIGOEMPRESA = D.CODIGOEMPRESA"
      " and P.CODIGOESTAB = D.CODIGOESTAB and P.CHAVEDUPLICATASAI = D.CHAVEDUPLICATASAI where D.CODIGOEMPRESA = LS.CODIGOEMPRESA"
      " and D.CODIGOESTAB = LS.CODIGOESTAB and D.CHAVELCTOFISSAI = LS.CHAVELCTOFISSAI) QTDE "
      "from LCTOFISSAI LS"
      " left join DUPLICATASAI DS on LS.CODIGOEMPRESA = DS.CODIGOEMPRESA and LS.CODIGOESTAB = DS.CODIGOESTAB"
      " and LS.CHAVELCTOFISSAI = DS.CHAVELCTOFISSAI"
      " left join DUPLICATASAIPARCELA DP on DS.CODIGOEMPRESA = DP.CODIGOEMPRESA and DS.CODIGOESTAB = DP.CODIGOESTAB"
      " and DS.CHAVEDUPLICATASAI = DP.CHAVEDUPLICATASAI"
      " left join DUPLICATASAIPGTO DPG on DP.CODIGOEMPRESA = DPG.CODIGOEMPRESA and DP.CODIGOESTAB = DPG.CODIGOESTAB"
      " and DP.CHAVEDUPLICATASAI = DPG.CHAVEDUPLICATASAI and DP.NUMEROPARCELA = DPG.NUMEROPARCELA "
      "where (LS.DATALCTOFIS between :pDataIni and :pDataFin or DP.DATAVENCIMENTO between :pDataIni and :pDataFin"
      " or DPG.DATAPGTO between :pDataIni and :pDataFin)" +
          filtro +
          " and LS.CODIGOEMPRESA = :pCodigoEmpresa and LS.CODIGOESTAB = :pCodigoEstab order by LS.DATALCTOFIS, LS.NUMERONF, DPG.DATAPGTO, DPG.SEQ",
      {FDataInicial, FDataFinal, FCodigoEmpresa, FCodigoEstab});
}

// What was issued before the period, without what was settled before it.
Currency TRptBillBasisCash::SaldoInicial(const std::string& filtro) const {
  return ExecutarSQL(
             "select sum(case when LS.DATALCTOFIS < :pDataIni then DP.VALORPARCELA else 0 end"
             " - coalesce((select sum(coalesce(DPG.VALORPAGO, 0) + coalesce(DPG.VALORDESCONTO, 0)) from DUPLICATASAIPGTO DPG"
             " where DPG.CODIGOEMPRESA = DP.CODIGOEMPRESA and DPG.CODIGOESTAB = DP.CODIGOESTAB"
             " and DPG.CHAVEDUPLICATASAI = DP.CHAVEDUPLICATASAI and DPG.NUMEROPARCELA = DP.NUMEROPARCELA and DPG.DATAPGTO < :pDataIni), 0))"
             " SALDOINICIAL "
             "from LCTOFISSAI LS"
             " join DUPLICATASAI DS on LS.CODIGOEMPRESA = DS.CODIGOEMPRESA and LS.CODIGOESTAB = DS.CODIGOESTAB"
             " and LS.CHAVELCTOFISSAI = DS.CHAVELCTOFISSAI"
             " join DUPLICATASAIPARCELA DP on DS.CODIGOEMPRESA = DP.CODIGOEMPRESA and DS.CODIGOESTAB = DP.CODIGOESTAB"
             " and DS.CHAVEDUPLICATASAI = DP.CHAVEDUPLICATASAI "
             "where LS.CODIGOEMPRESA = :pCodigoEmpresa and LS.CODIGOESTAB = :pCodigoEstab" +
                 filtro,
             {FDataInicial, FCodigoEmpresa, FCodigoEstab})["SALDOINICIAL"]
      .AsCurrency();
}

void TRptBillBasisCash::MontarLinhas(TnClientDataSet& duplicatas) {
  std::vector<TFieldDef> colunas = duplicatas.FieldDefs();
  colunas.push_back({"CONT", ftInteger});
  CdsDuplicatas = TnClientDataSet(colunas);
  const TField datas[] = {duplicatas["DATALCTOFIS"], duplicatas["DATAPGTO"], duplicatas["DATAVENCIMENTO"]};
  for (; !duplicatas.Eof(); duplicatas.Next()) {
    std::set<int> meses;
    for (const TField& data : datas) {
      if (data.IsNull() || !meses.insert(Mes(data)).second) continue;
      CdsDuplicatas.Append();
      CopiarRegistro(duplicatas, CdsDuplicatas);
      FDuplicata.CONT.SetValue(Mes(data));
      CdsDuplicatas.Post();
    }
  }
  CdsDuplicatas.SetIndexFieldNames("CONT;DATALCTOFIS;NUMERONF;CHAVELCTOFISSAI;NUMEROPARCELA");
}

// --- Lines ---

void TRptBillBasisCash::ImprimirLinha() {
  TnrwReport& relatorio = Relatorio();
  const int mes = FDuplicata.CONT.AsInteger();
  const bool mudou_mes = FMesAnt && mes != FMesAnt;
  if (mudou_mes || (!relatorio.FimPaginaPendente() && !CabeLinha())) ImprimirDemonstrativo();

  const std::int64_t chave = FDuplicata.CHAVELCTOFISSAI.AsLargeInt();
  const bool pagina_aberta = !relatorio.FimPaginaPendente(), mesma_nota = pagina_aberta && chave == FChaveAnt;
  if (pagina_aberta) RepPrintSection(mesma_nota ? kMesmaNota : kOutraNota);
  PreencherLinha();
  if (mesma_nota) {
    RepParam("pDataPrest", "  ");
    RepParams({"pNrDocFiscal", "pValorTotal", "pQtdeParc"});
  }
  RepPrintSection(kLinha);
  SomarLinha();
  FMesAnt = mes;
  FChaveAnt = chave;
}

// With the statement below it, which isn't torn in two where the layout measures less.
bool TRptBillBasisCash::CabeLinha() const {
  constexpr int kSaldos = 5;
  return Relatorio().CanPrintSection(kMedida) && Relatorio().CanPrintSection({{kOutraNota, 2}, {kLinha}, {kFecho}, {kSaldo, kSaldos}});
}

void TRptBillBasisCash::PreencherLinha() const {
  const Currency parcela = FDuplicata.VALORPARCELA.AsCurrency();
  RepParam("pDataPrest", FDuplicata.DATALCTOFIS.AsString());
  RepParam("pNrDocFiscal", FDuplicata.NUMERONF.AsString());
  RepParam("pValorTotal", Dinheiro(FDuplicata.VALORCONTABIL.AsCurrency()));
  RepParam("pQtdeParc", FDuplicata.QTDE.AsString());
  RepParam("pNumParc", FDuplicata.NUMEROPARCELA.AsString());
  RepParam("pValorParc", Dinheiro(parcela));
  RepParam("pDataVcto", FDuplicata.DATAVENCIMENTO.AsString());
  RepParam("pDataRecebi", FDuplicata.DATAPGTO.AsString());
  RepParam("pValorPago", Dinheiro(FDuplicata.VALORPAGO.AsCurrency()));
  RepParam("pSaldoReceber", Dinheiro(parcela - FDuplicata.RECEBIDO.AsCurrency()));
  RepParam("pValorIncobravel", Dinheiro(0));
}

// An instalment counts once, in the month of its invoice; what was received, in the month of the receipt. What was
// before the period is in the previous balance. What came after the last of the lines' twelve months would stand among
// earlier ones: it doesn't count.
void TRptBillBasisCash::SomarLinha() {
  const TDateTime ano_seguinte = EncodeDate(YearOf(FDataInicial) + 1, PrimeiroMes(), 1);
  const auto conta = [&](const TField& data) {
    const TDateTime dia = data.AsDateTime();
    return !data.IsNull() && dia >= FDataInicial && (dia <= FDataFinal || dia < ano_seguinte) && Mes(data) == FDuplicata.CONT.AsInteger();
  };
  if (conta(FDuplicata.DATALCTOFIS) && FSomadas.insert({FDuplicata.CHAVEDUPLICATASAI.AsLargeInt(), FDuplicata.NUMEROPARCELA.AsInteger()}).second)
    FTotal.Duplicatas += FDuplicata.VALORPARCELA.AsCurrency();
  if (!conta(FDuplicata.DATAPGTO)) return;
  FTotal.Recebimentos += FDuplicata.VALORPAGO.AsCurrency();
  FTotal.Descontos += FDuplicata.VALORDESCONTO.AsCurrency();
}

void TRptBillBasisCash::ImprimirDemonstrativo() {
  RepPrintSection(kOutraNota);
  RepPrintSection(kFecho);
  const std::pair<const char*, Currency> saldos[] = {{"(+) Saldo Anterior ", FTotal.SaldoAnterior},
                                                     {"(+) Duplicatas a Receber ", FTotal.Duplicatas},
                                                     {"(-) Recebimentos ", FTotal.Recebimentos},
                                                     {"(-) Descontos Concedidos ", FTotal.Descontos},
                                                     {"(=) Saldo Devedor ", FTotal.SaldoDevedor()}};
  for (const auto& [descricao, saldo] : saldos) {
    RepParam("pDescricao", descricao);
    RepParam("pSaldo", Dinheiro(saldo));
    RepPrintSection(kSaldo);
  }
  RepEndOfPage(true);
  FTotal = {.SaldoAnterior = FTotal.SaldoDevedor()};
}

ReportClass<TRptBillBasisCash> FClassDll;

}  // namespace RptBillBasisCash
