// Yearly statement (STDA) of São Paulo for companies under the Simples Nacional: month by month the differential on
// interstate entries by state, the tax paid on such entries, and the substitution tax due on exits. A button on the
// parameter form produces the file of the declaration.
#include "reports/shared/companywalk.h"

namespace RptScheduleSTDASP {

// The amounts of January to December.
using TMeses = std::array<Currency, 12>;

constexpr int kCabecalho = 8;
constexpr int kEstado = 9, kTotais = 10;                                 // the first block
constexpr int kEspaco = 14, kLegenda = 11, kMeses = 12, kFimMeses = 13;  // the others

// Complementary values of interstate entries.
constexpr const char* kEntradasPorUF =
    "select P.SIGLAESTADO, extract(month from L.DATALCTOFIS) COMPETENCIA, sum(LC.VALORCOMPL) VALOR "
    "from LCTOFISENT L"
    " join LCTOFISENTCOMPL LC on LC.CODIGOEMPRESA = L.CODIGOEMPRESA and LC.CHAVELCTOFISENT = L.CHAVELCTOFISENT"
    " join PESSOA P on P.CODIGOPESSOA = L.CODIGOPESSOA "
    "where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pInicio and :pFim"
    " and LC.CODIGOOPERACAOFIS in (17105, 17130) "
    "group by 1, 2";

// Tax of the postings, and what was paid by GNRE.
constexpr const char* kEntradasST =
    "select extract(month from L.DATALCTOFIS) COMPETENCIA, sum(ST.VALORSUBTRIBUT) VALOR "
    "from LCTOFISENT L"
    " join LCTOFISENTSUBTRIBUT ST on ST.CODIGOEMPRESA = L.CODIGOEMPRESA and ST.CHAVELCTOFISENT = L.CHAVELCTOFISENT "
    "where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pInicio and :pFim"
    " and ST.CODIGOOPERACAOFIS = 11471 "
    "group by 1 "
    "union all "
    "select extract(month from GNR.DATAPAGAMENTO), sum(GNR.VALORGNRE) "
    "from GNRESTADUAL GNR "
    "where GNR.CODIGOEMPRESA = :pCodigoEmpresa and GNR.CODIGOESTAB = :pCodigoEstab and GNR.DATAPAGAMENTO between :pInicio and :pFim"
    " and GNR.SIGLAESTADOFAVORECIDO = 'SP' "
    "group by 1";

// The tax on the exits of a month less that on its entries and the credit that the month before has left. What is written
// for another state is no tax of São Paulo.
constexpr const char* kSaidasST =
    "select S.COMPETENCIA, maxvalue(S.VALOR - coalesce(E.VALOR, 0) - coalesce(C.VALOR, 0), 0) VALOR "
    "from (select extract(month from L.DATALCTOFIS) COMPETENCIA, coalesce(sum(ST.VALORSUBTRIBUT), 0) VALOR"
    "  from LCTOFISSAI L"
    "  join LCTOFISSAISUBTRIBUT ST on ST.CODIGOEMPRESA = L.CODIGOEMPRESA and ST.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI"
    "  where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pInicio and :pFim"
    "  and L.CANCELADA is distinct from '1' and ST.CODIGOOPERACAOFIS = 11402 and coalesce(ST.SIGLAESTADO, '') in ('', 'SP')"
    "  group by 1) S "
    "left join (select extract(month from L.DATALCTOFIS) COMPETENCIA, sum(ST.VALORSUBTRIBUT) VALOR"
    "  from LCTOFISENT L"
    "  join LCTOFISENTSUBTRIBUT ST on ST.CODIGOEMPRESA = L.CODIGOEMPRESA and ST.CHAVELCTOFISENT = L.CHAVELCTOFISENT"
    "  where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pInicio and :pFim"
    "  and ST.CODIGOOPERACAOFIS in (11404, 11407) and coalesce(ST.SIGLAESTADO, '') in ('', 'SP')"
    "  group by 1) E on E.COMPETENCIA = S.COMPETENCIA "
    "left join (select extract(month from dateadd(1 month to T.DATAINICIAL)) COMPETENCIA, sum(T.VALORTOTAL) VALOR"
    "  from TOTALSUBTRIBUT T"
    "  where T.CODIGOEMPRESA = :pCodigoEmpresa and T.CODIGOESTAB = :pCodigoEstab"
    "  and T.DATAINICIAL between dateadd(-1 month to cast(:pInicio as date)) and dateadd(-1 month to cast(:pFim as date))"
    "  and T.CODIGOOPERACAOFIS = 1014 and coalesce(T.SIGLAESTADO, '') in ('', 'SP')"
    "  group by 1) C on C.COMPETENCIA = S.COMPETENCIA";

class TRptScheduleSTDASP : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void DepoisConfigurar(TWinControl& parent) override;

 private:
  void PreencherPlanilha() const;

  void LerParametros() override;
  void ImprimirEmpresa() override;
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {kCabecalho, kCabecalho}, .CodigoEstab = IntToStr(FCodigoEstab)}; }

  TnClientDataSet Consultar(const char* sql) const;
  std::map<std::string, TMeses> EntradasPorUF() const;
  std::optional<TMeses> SomarMeses(const char* sql) const;
  void ImprimirQuadroUF(const std::map<std::string, TMeses>& estados) const;
  void ImprimirQuadroMeses(const std::optional<TMeses>& meses, const char* legenda) const;
  void MostrarMeses(const std::string& uf, const TMeses& meses) const;
  void ImprimirLinha(int secao) const;
};

// --- The parameter form ---

void TRptScheduleSTDASP::DepoisConfigurar(TWinControl& parent) {
  parent.CriarToolButton(
      {.name = "Configuracao", .caption = "Preencher Planilha", .image = 223, .shortcut = "F6", .on_execute = [this] { PreencherPlanilha(); }});
}

void TRptScheduleSTDASP::PreencherPlanilha() const {
  TnpqPowerParam& form = Relatorio().GetParams();
  TnDMPowerParam arquivo("TkExpDPGerarArqSTDASP");
  arquivo.SetEstab(Trim(form.EdFindFieldControl("pCodigoEmpresa").GetAsString()), Trim(form.EdFindFieldControl("pCodigoEstab").GetAsString()));
  arquivo.SetParam("pCompet", form.EdFindFieldControl("pCompetencia").GetAsDate());
  arquivo.ExibirFormulario();
}

// --- The print ---

void TRptScheduleSTDASP::LerParametros() {
  const TDateTime competencia = RepParamDate("pCompetencia");
  FDataInicial = StartOfTheYear(competencia);
  FDataFinal = EndOfTheYear(competencia);
}

// The establishments of a company follow each other, each that has movement under a header of its own.
void TRptScheduleSTDASP::ImprimirEmpresa() {
  const std::map<std::string, TMeses> estados = EntradasPorUF();
  const std::optional<TMeses> entradas = SomarMeses(kEntradasST), saidas = SomarMeses(kSaidasST);
  if (estados.empty() && !entradas && !saidas) return;
  if (estados.empty()) QuebrarSeNaoCouber({{kCabecalho, 2}, {kEspaco}, {kLegenda}, {kMeses}, {kFimMeses}});
  else QuebrarSeNaoCouber({{kCabecalho, 2}, {kEstado}});
  RepetirCabecalho();
  ImprimirQuadroUF(estados);
  ImprimirQuadroMeses(entradas,
                      "Imposto recolhido para SP, por contribuinte paulista optante do Simples Nacional, decorrente de operações de entrada "
                      "interestadual conforme Artigo 426-A.");
  ImprimirQuadroMeses(saidas,
                      "Imposto recolhido para SP, por contribuinte paulista optante do Simples Nacional, decorrente de operações de saída "
                      "interna de mercadorias sujeitas à ST.");
}

TnClientDataSet TRptScheduleSTDASP::Consultar(const char* sql) const {
  return ExecutarSQL(sql, {FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
}

// Adds the amount of the current row to its month.
void Somar(const TnClientDataSet& linha, TMeses& meses) {
  meses.at(static_cast<std::size_t>(linha["COMPETENCIA"].AsInteger() - 1)) += linha["VALOR"].AsCurrency();
}

std::map<std::string, TMeses> TRptScheduleSTDASP::EntradasPorUF() const {
  std::map<std::string, TMeses> estados;
  TnClientDataSet linhas = Consultar(kEntradasPorUF);
  for (; !linhas.Eof(); linhas.Next()) Somar(linhas, estados[linhas["SIGLAESTADO"].AsString()]);
  return estados;
}

// Nothing when the year has no such movement.
std::optional<TMeses> TRptScheduleSTDASP::SomarMeses(const char* sql) const {
  TnClientDataSet linhas = Consultar(sql);
  if (linhas.IsEmpty()) return {};
  TMeses meses{};
  for (; !linhas.Eof(); linhas.Next()) Somar(linhas, meses);
  return meses;
}

void TRptScheduleSTDASP::ImprimirQuadroUF(const std::map<std::string, TMeses>& estados) const {
  if (estados.empty()) return;
  TMeses totais{};
  for (const auto& [uf, meses] : estados) {
    MostrarMeses(uf, meses);
    ImprimirLinha(kEstado);
    for (std::size_t mes = 0; mes < meses.size(); ++mes) totais[mes] += meses[mes];
  }
  MostrarMeses("", totais);
  ImprimirLinha(kTotais);
}

// A block of one line, which stays on a page with its caption.
void TRptScheduleSTDASP::ImprimirQuadroMeses(const std::optional<TMeses>& meses, const char* legenda) const {
  if (!meses) return;
  if (!QuebrarSeNaoCouber({{kEspaco}, {kLegenda}, {kMeses}, {kFimMeses}})) RepPrintSection(kEspaco);
  RepParam("RTexto", legenda);
  RepPrintSection(kLegenda);
  MostrarMeses("", *meses);
  RepPrintSection(kMeses);
  ImprimirSeCouber(kFimMeses);
}

void TRptScheduleSTDASP::MostrarMeses(const std::string& uf, const TMeses& meses) const {
  RepParam("R0", uf);
  for (std::size_t mes = 0; mes < meses.size(); ++mes) RepParam("R" + std::to_string(mes + 1), Dinheiro(meses[mes]));
}

// The page ends with a line that leaves no room for another one.
void TRptScheduleSTDASP::ImprimirLinha(int secao) const {
  RepPrintSection(secao);
  QuebrarSeNaoCouber({{secao}});
}

ReportClass<TRptScheduleSTDASP> FClassDll;

}  // namespace RptScheduleSTDASP
