// Summary of the ICMS assessment of Rio Grande do Sul and of the states without a regime of their own: the total of each
// operation over a range of days. A range that begins within a month takes over the balance of the days before it.
#include <span>

#include "reports/shared/companywalk.h"
#include "reports/shared/operations.h"

namespace RptSummaryAssessmentIcmsAdvance {

constexpr int kLinha = 9, kTitulo = 10, kSeparador = 11;

struct TGrupo {
  int Operacao;
  const char* Titulo;
  bool Repetido = false;  // the title before returns, above a line that has a total
};
constexpr TGrupo kGruposRS[] = {{1501, "Q U A D R O  A"}, {1501, kCreditoImposto}, {1508, kDebitoImposto}, {1515, "Q U A D R O  B"}};
constexpr TGrupo kGruposOutros[] = {{1598, kDebitoImposto}, {1604, kCreditoImposto}, {1608, kApuracaoSaldos}, {1609, kApuracaoSaldos, true}};

struct TRegime {
  const char* Codigo;
  const char* Provedor;
  int CodigoOPIni, CodigoOPFin;
  int SaldoFinal, SaldoInicial;  // the operations of the balance that a period leaves, and of that which it began with
  std::span<const TGrupo> Grupos;
};
constexpr TRegime kRegimes[] = {{"RS", "TkTaxDPApurarICMSRS2006", 1501, 1532, 1531, 1520, kGruposRS},
                                {"OUTROS", "TkTaxDPApurarICMSOutrosEstados2006", 1598, 1613, 1613, 1610, kGruposOutros}};

class TRptSummaryAssessmentIcmsAdvance : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  void LerParametros() override;
  void ImprimirEmpresa() override;
  TPaginas Paginas() const override { return TPaginas::PorEstab; }

  void Encerrar(const char* motivo) const;
  std::string OpcaoICMSEmpresa() const;
  bool MesAnteriorApurado() const;
  void Apurar(TnDMPowerParam& apuracao, const TRegime& regime) const;
  double BuscarSaldoAnterior(TnDMPowerParam& apuracao, const TRegime& regime) const;
  void ListarResumo(TnClientDataSet& resumo, const TRegime& regime) const;
};

void TRptSummaryAssessmentIcmsAdvance::LerParametros() {
  const std::string inicial = RepParam("pCompetInicial"), final = RepParam("pCompetFinal");
  FDataInicial = RepParamDate("pCompetInicial");
  FDataFinal = RepParamDate("pCompetFinal");
  if (!FDataInicial || !FDataFinal) throw Exception("Competência não informada!");
  VerificarOrdem("Competência final menor que inicial!");
  RepParam("pPeriodo", inicial == final ? Copy(inicial, 4, 7) : inicial + " a " + final);
  RepParam("pDataPeriodoIni", DateToStr(FDataInicial));
  RepParam("pDataPeriodoFim", DateToStr(FDataFinal));
}

void TRptSummaryAssessmentIcmsAdvance::ImprimirEmpresa() {
  const std::string opcao = OpcaoICMSEmpresa();
  const auto regime = std::ranges::find(kRegimes, opcao, &TRegime::Codigo);
  if (regime == std::end(kRegimes)) return Encerrar("Relatório válido somente para optantes do ICMS Rio Grande do Sul e Demais Estados");
  if (!MesAnteriorApurado()) return Encerrar("Mês anterior não apurado");
  RepParam("pNomeEstab", DataSetSelecao()["NOMEESTAB"].AsString());
  TnDMPowerParam apuracao(regime->Provedor);
  Apurar(apuracao, *regime);
  ListarResumo(apuracao.FindComponent("cdsTotal"), *regime);
}

// Leaves out the rows that follow. What was printed before stays.
void TRptSummaryAssessmentIcmsAdvance::Encerrar(const char* motivo) const {
  ShowMessage(motivo);
  DataSetSelecao().Last();
}

// The state whose ICMS the establishment assesses: of the options that hold at the range's start, one for each state, the
// latest decides. Empty when there is none.
std::string TRptSummaryAssessmentIcmsAdvance::OpcaoICMSEmpresa() const {
  TStrings opcoes;
  for (const char* estado : {"SC", "PR", "RS", "AL", "OUTROS"})
    opcoes.push_back(
        Format("select '%0:s' ESTADO, DATAICMS%0:s DATAICMS from OPCAOICMS%0:s where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
               " and APURAICMS%0:s = 1 and DATAICMS%0:s = (select max(DATAICMS%0:s)"
               " from OPCAOICMS%0:s where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab and DATAICMS%0:s <= :pData)",
               {estado}));
  return ExecutarSQL(Join(opcoes, " union ") + " order by 2 desc, 1", {FCodigoEmpresa, FCodigoEstab, FDataInicial})["ESTADO"].AsString();
}

bool TRptSummaryAssessmentIcmsAdvance::MesAnteriorApurado() const {
  return PegarTemRegistro("PERIODOAPURADOFIS",
                          Format("CODIGOEMPRESA = %d and CODIGOESTAB = %d and %s between DATAINICIAL and DATAFINAL and TIPOIMPOSTO = %d",
                                 {FCodigoEmpresa, FCodigoEstab, ValorParaSQL(StartOfTheMonth(FDataInicial) - 1), kICMS}));
}

void TRptSummaryAssessmentIcmsAdvance::Apurar(TnDMPowerParam& apuracao, const TRegime& regime) const {
  const bool meses_inteiros = FDataInicial == StartOfTheMonth(FDataInicial) && FDataFinal == EndOfTheMonth(FDataFinal);
  apuracao.SetParam("pSalvar", 1);
  apuracao.SetParam("pValor", meses_inteiros ? 0 : BuscarSaldoAnterior(apuracao, regime));
  apuracao.SetParam("pApu", meses_inteiros ? 0 : 1);
  apuracao.Executar(FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal);
}

// The balance that the month's days before the range leave. Where there are none, its first day tells the balance that
// the month began with.
double TRptSummaryAssessmentIcmsAdvance::BuscarSaldoAnterior(TnDMPowerParam& apuracao, const TRegime& regime) const {
  const TDateTime primeiro = StartOfTheMonth(FDataInicial);
  apuracao.SetParam("pApu", 0);
  apuracao.Executar(FCodigoEmpresa, FCodigoEstab, primeiro, std::max(primeiro, FDataInicial - 1));
  TnClientDataSet& saldos = apuracao.FindComponent("cdsTotal");
  const bool achou = saldos.Locate("CODIGOOPERACAOFIS", {FDataInicial == primeiro ? regime.SaldoInicial : regime.SaldoFinal});
  return achou ? saldos["VALORTOTAL"].AsFloat() : 0;
}

// A line for each operation of the regime, also for those without a total.
void TRptSummaryAssessmentIcmsAdvance::ListarResumo(TnClientDataSet& resumo, const TRegime& regime) const {
  if (resumo.IsEmpty()) return;
  resumo.SetIndexFieldNames("CODIGOOPERACAOFIS");
  auto operacoes = ExecutarSQL(
      "select DESCROPERACAOFIS, CODIGOOPERACAOFIS from OPERACAOFIS where CODIGOOPERACAOFIS between :pCodigoIni and :pCodigoFin"
      " order by CODIGOOPERACAOFIS",
      {regime.CodigoOPIni, regime.CodigoOPFin});
  auto grupo = regime.Grupos.begin();
  for (; !operacoes.Eof(); operacoes.Next()) {
    const int codigo = operacoes["CODIGOOPERACAOFIS"].AsInteger();
    const bool tem_total = resumo.FindKey({codigo});
    bool titulada = false;
    for (; grupo != regime.Grupos.end() && grupo->Operacao <= codigo; ++grupo) {
      if (grupo->Repetido && (titulada || !tem_total || grupo->Operacao != codigo)) continue;
      if (operacoes.RecNo() > 1) ImprimirSeCouber(kSeparador);
      RepParam("pTipoResumo", grupo->Titulo);
      ImprimirComSeguinte(kSeparador);
      ImprimirComSeguinte(kTitulo);
      titulada = true;
    }
    RepParam("pTexto", "- " + operacoes["DESCROPERACAOFIS"].AsString());
    RepParam("pValor", Dinheiro(tem_total ? resumo["VALORTOTAL"].AsFloat() : 0));
    RepPrintSection(kLinha);
  }
  ImprimirEmBranco(kSeparador, {"pTipoMovimento"});
}

ReportClass<TRptSummaryAssessmentIcmsAdvance> FClassDll;

}  // namespace RptSummaryAssessmentIcmsAdvance
