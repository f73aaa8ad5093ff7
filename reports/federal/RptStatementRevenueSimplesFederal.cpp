// Revenue of a year under the federal Simples: the gross revenue of each company as a micro-enterprise (ME) or a small
// one (EPP), and then those that have reached the limit of their class.
#include "platform/platform.h"

namespace RptStatementRevenueSimplesFederal {

constexpr int kEmpresa = 8, kTituloAcima = 9, kEmpresaAcima = 10;
enum { ME = 1, EPP = 2 };  // TIPOEMPRESA
constexpr int kMesesDoAno = 12;

struct TLimites {
  int AteAno;
  double AnoME, AnoEPP;
  double MesME, MesEPP;  // for each month of activity, in the year in which a company opts
};
constexpr TLimites kLimites[] = {
    {2005, 120'000, 1'200'000, 10'000, 100'000}, {2011, 240'000, 2'400'000, 20'000, 200'000}, {9999, 360'000, 3'600'000, 20'000, 200'000}};

// Codes 1 to 3 are revenue; the others are deducted from it.
struct TReceita {
  std::array<Currency, 3> Receitas;
  Currency Deducoes;
  Currency Total() const { return Receitas[0] + Receitas[1] + Receitas[2] - Deducoes; }
};

struct TAtividade {
  int Meses;
  int TipoEmpresa;
};

class TRptStatementRevenueSimplesFederal : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.6.0]"; }
  void ImprimirInterno() override;

 private:
  void ImprimirEmpresa();
  TDateTime DataDaOpcao() const;
  std::optional<TAtividade> CalcularMesesAtividade();
  TReceita SomarReceita();
  bool AtingeLimite(const TAtividade& atividade, Currency total) const;
  void ImprimirEmpresasAcima();
  void Avisar(const std::string& texto) const { Relatorio().MsgMensagem(TnTipoMensagem::Aviso, texto); }

  TDateTime FInicioAno, FFimAno;
  int FCodigoEmpresa = 0;
  TnClientDataSet cdsAcima;
  TConsulta curOpcoes{
      "select DATASIMPLESFEDERAL, APURASIMPLESFEDERAL, TIPOEMPRESA from OPCAOSIMPLESFEDERAL"
      " where CODIGOEMPRESA = :pCodigoEmpresa and DATASIMPLESFEDERAL <= :pDataSimpFederal order by DATASIMPLESFEDERAL"};
  TConsulta curTotais{
      "select CODIGOOPERACAOFIS, sum(VALORTOTAL) VALORTOTAL from TOTALSIMPLESFEDERAL"
      " where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOOPERACAOFIS between 1 and 6 and DATATOTAL between :pDataInicial and :pDataFinal"
      " group by CODIGOOPERACAOFIS order by CODIGOOPERACAOFIS"};
};

void TRptStatementRevenueSimplesFederal::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  const TDateTime data = RepParamDate("pAnoBase");
  if (!data) throw Exception("Data Inicial Inválida!");
  FInicioAno = StartOfTheYear(data);
  FFimAno = EndOfTheYear(data);
  // The pages show the year in the place of the date that the user chose, which the next print asks for again.
  const TScopedValores escolha(*this, {"pAnoBase"});
  RepParam("pAnoBase", YearOf(data));
  Relatorio().MsgConfigurar({"Mensagem"});
  cdsAcima.CreateDataSet({{"CODIGOEMPRESA", ftInteger}, {"NOMEEMPRESA", ftString, 100}, {"TIPOEMPRESA", ftInteger}});
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    FCodigoEmpresa = selecao["CODIGOEMPRESA"].AsInteger();
    ImprimirEmpresa();
    Relatorio().CSLShowProgress(selecao);
  }
  if (!cdsAcima.IsEmpty()) ImprimirEmpresasAcima();
}

void TRptStatementRevenueSimplesFederal::ImprimirEmpresa() {
  const TnClientDataSet& selecao = DataSetSelecao();
  const TDateTime data_opcao = DataDaOpcao();
  if (!data_opcao) return Avisar(CriarTextoItemEmpresa(selecao) + " - Não foi possível obter a data de opção da empresa.");
  auto atividade = CalcularMesesAtividade();
  if (!atividade)
    return Avisar(Format("%.4d  %s - Empresa não é mais optante pelo Simples Federal!", {FCodigoEmpresa, selecao["NOMEEMPRESA"].AsString()}));
  if (atividade->Meses == kMesesDoAno)
    atividade->TipoEmpresa =
        PegarValorCampo("OPCAOSIMPLESFEDERAL", "TIPOEMPRESA",
                        "CODIGOEMPRESA = " + ValorParaSQL(FCodigoEmpresa) + " and DATASIMPLESFEDERAL = " + ValorParaSQL(data_opcao))
            .AsInteger();

  const TReceita receita = SomarReceita();
  RepParam("R2", atividade->TipoEmpresa == ME ? "ME" : "EPP");
  for (std::size_t i = 0; i < receita.Receitas.size(); ++i) RepParam("R" + std::to_string(i + 3), Dinheiro(receita.Receitas[i]));
  RepParam("R6", Dinheiro(receita.Deducoes));
  RepParam("R7", Dinheiro(receita.Total()));
  if (AtingeLimite(*atividade, receita.Total())) cdsAcima.AppendRecord({FCodigoEmpresa, selecao["NOMEEMPRESA"].Value(), atividade->TipoEmpresa});
  RepPrintSection(kEmpresa);
}

// Of the option in force at the end of the year; date zero without one.
TDateTime TRptStatementRevenueSimplesFederal::DataDaOpcao() const {
  TnOpcaoFiscal opcao("TnUtilSimplesFederal");
  opcao.SetChave("CodigoEmpresa", FCodigoEmpresa);
  opcao.SetChave("DataInicial", FInicioAno);
  opcao.SetChave("DataFinal", FFimAno);
  return opcao.AsDateTime("ProcurarDataOpcao");
}

// From the last time that the company opted to the end of the year; nothing when it has left since.
std::optional<TAtividade> TRptStatementRevenueSimplesFederal::CalcularMesesAtividade() {
  curOpcoes.Executar({FCodigoEmpresa, FFimAno - 1});
  TDateTime inicio;
  int tipo = 0;
  for (curOpcoes.First(); !curOpcoes.Eof(); curOpcoes.Next()) {
    const std::string apura = curOpcoes["APURASIMPLESFEDERAL"].AsString();
    if (apura == "0") inicio = {};
    if (apura != "1") continue;
    tipo = curOpcoes["TIPOEMPRESA"].AsInteger();
    // A month that has begun without the option doesn't count.
    const TDateTime data = curOpcoes["DATASIMPLESFEDERAL"].AsDateTime();
    if (!inicio) inicio = DayOf(data) == 1 ? data : IncMonth(StartOfTheMonth(data));
  }
  if (!inicio) return {};
  // Whoever opts within December has that month all the same.
  return TAtividade{std::clamp(MonthsBetween(inicio, FFimAno), 1, kMesesDoAno), tipo};
}

TReceita TRptStatementRevenueSimplesFederal::SomarReceita() {
  curTotais.Executar({FCodigoEmpresa, FInicioAno, FFimAno});
  TReceita receita;
  for (curTotais.First(); !curTotais.Eof(); curTotais.Next()) {
    const int codigo = curTotais["CODIGOOPERACAOFIS"].AsInteger();
    (codigo <= 3 ? receita.Receitas[static_cast<std::size_t>(codigo - 1)] : receita.Deducoes) += curTotais["VALORTOTAL"].AsCurrency();
  }
  return receita;
}

bool TRptStatementRevenueSimplesFederal::AtingeLimite(const TAtividade& atividade, Currency total) const {
  const auto [meses, tipo] = atividade;
  if (tipo != ME && tipo != EPP) return false;
  const TLimites& limites = *std::ranges::find_if(kLimites, [&](const TLimites& de) { return YearOf(FFimAno) <= de.AteAno; });
  const double limite = meses == kMesesDoAno ? (tipo == ME ? limites.AnoME : limites.AnoEPP) : meses * (tipo == ME ? limites.MesME : limites.MesEPP);
  return total >= Currency(limite);
}

void TRptStatementRevenueSimplesFederal::ImprimirEmpresasAcima() {
  const bool por_codigo = Relatorio().GetParams().Param("oStep_1").GetAsInteger() == 0;
  cdsAcima.SetIndexFieldNames(por_codigo ? "TIPOEMPRESA;CODIGOEMPRESA" : "TIPOEMPRESA;NOMEEMPRESA");
  int tipo_anterior = 0;
  for (cdsAcima.First(); !cdsAcima.Eof(); cdsAcima.Next()) {
    const int tipo = cdsAcima["TIPOEMPRESA"].AsInteger();
    if (std::exchange(tipo_anterior, tipo) != tipo) {
      RepParam("R1", tipo == ME ? "Empresas que Ultrapassaram o Limite de ME" : "Empresas que Ultrapassaram o Limite de EPP");
      ImprimirComSeguinte(kTituloAcima);
    }
    RepParam("R1", Format("%.4d  %s", {cdsAcima["CODIGOEMPRESA"].AsInteger(), cdsAcima["NOMEEMPRESA"].AsString()}));
    RepPrintSection(kEmpresaAcima);
  }
}

ReportClass<TRptStatementRevenueSimplesFederal> FClassDll;

}  // namespace RptStatementRevenueSimplesFederal
