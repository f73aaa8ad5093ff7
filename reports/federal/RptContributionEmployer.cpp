// Employer contribution on gross revenue: for each closed period of a company the contribution of its activities, the
// processes that suspend it, the shares of revenue and the balances.
#include "reports/shared/companywalk.h"
#include "reports/shared/competences.h"

namespace RptContributionEmployer {

constexpr int kLinhaEmBranco = 11, kTitulo = 12;
constexpr int kItemEmBranco = 10;     // TIPO of a contribution row that only parts others
constexpr int kReceitaBruta = 13050;  // the one operation among the shares that has an amount

// The title and line sections of the contribution; companies that report through EFD-Reinf have their own.
struct TSecoes {
  // Titulos comes before Linha in each pair below, and ImprimirQuadro unpacks them in that order.
  int Titulos, Linha;
};
constexpr TSecoes kContribuicao = {9, 10}, kContribuicaoReinf = {16, 17};

struct TQuadro {
  const char* Titulo;
  TSecoes Secoes;
};
constexpr TQuadro kProcessos = {"Processos Judiciais/Administrativos", {19, 20}}, kPercentuais = {"Percentuais Receita", {18, 13}},
                  kSaldos = {"Saldos", {14, 15}};

// The provider runs once per company for the whole range of dates, and its results hold a set of
// columns for each month. Printing a period therefore means reading the same rows again with other
// columns, chosen by FInicioPeriodo. LerParametros gives the provider what is common to all
// companies, and ImprimirEmpresa adds the company before running it.
class TRptContributionEmployer : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.2.0]"; }

 private:
  void LerParametros() override;
  bool UmaVezPorEmpresa() const override { return true; }
  void ImprimirEmpresa() override;
  void ImprimirPeriodo();
  void ListarContribPatronal();
  void ListarProcessos();
  void ListarPercentuais();
  void ListarSaldos();
  // Prints title, headings and one line per row; preencher only sets the parameters of the row it
  // is given and prints nothing itself.
  void ImprimirQuadro(const TQuadro& quadro, std::string_view resultado, const std::function<void(const TnClientDataSet& linha)>& preencher);

  // Null when the provider hands over no such result, or one without rows.
  TnClientDataSet* Resultado(std::string_view nome);
  // A provider's figure of the month in progress.
  double ValorMes(const TnClientDataSet& linha, std::string_view prefixo) const { return linha[NomeFieldMes(prefixo, FInicioPeriodo)].AsFloat(); }

  int FTipoImposto = 0;
  std::string FCampoOutras;  // the provider's column of other revenue; none before August 2012
  // ValorMes builds its column names from this date, so it must be set before any list of the
  // period prints.
  TDateTime FInicioPeriodo;  // of the period in progress
  TnDMPowerParam FDMContribPatronal{"TkTaxDPGerarContPatronal"};
};

// From here on other revenue, shares and balances exist.
const TDateTime kInicioOutrasReceitas = EncodeDate(2012, 8, 1), kInicioExclusoes = EncodeDate(2013, 1, 1);

void TRptContributionEmployer::LerParametros() {
  LerDatas();
  // The last month counts whole: 15 March 2013 becomes 31 March. This has to precede the hand-over
  // to the provider below.
  FDataFinal = EndOfTheMonth(FDataFinal);
  FTipoImposto = RepParamInteger("pTipoImposto");
  // The start of the whole range decides, not each period. July 2012 gives no column, October 2012
  // gives ReceitaOutras and March 2013 gives Exclusao. The later limit is tested first below
  // because such dates pass both tests.
  const bool exclusoes = FDataInicial >= kInicioExclusoes, outras = FDataInicial >= kInicioOutrasReceitas;
  FCampoOutras = exclusoes ? "Exclusao" : outras ? "ReceitaOutras" : "";
  RepParam("pTituloOutras", exclusoes ? "Exclusões" : outras ? "Outras Receitas" : "");
  for (const auto nome : {"pDetalhar", "pOcultar"}) FDMContribPatronal.SetParam(nome, RepParamInteger(nome));
  FDMContribPatronal.SetParam("pCompetenciaIni", FDataInicial);
  FDMContribPatronal.SetParam("pCompetenciaFim", FDataFinal);
}

void TRptContributionEmployer::ImprimirEmpresa() {
  const auto periodos = PegarPeriodosApurados(FCodigoEmpresa, {StartOfTheMonth(FDataInicial), FDataFinal}, FTipoImposto);
  // A company without closed periods leaves here, before the provider does its work.
  if (periodos.empty()) return;
  // Only the company changes between runs; dates and options remain from LerParametros.
  FDMContribPatronal.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  FDMContribPatronal.Executar();
  for (const TDatasPeriodo& periodo : periodos) {
    FInicioPeriodo = periodo.Inicial;
    ImprimirPeriodo();
    RepEndOfPage(true);
  }
}

void TRptContributionEmployer::ImprimirPeriodo() {
  RepParam("RPeriodo", MesAno(FInicioPeriodo));
  // The lists share these parameters: ListarPercentuais also writes pOperacao and pOutras. Without
  // clearing, the last share of one period could appear in the contribution lines of the next,
  // where pOutras and pAdicoes are set only under a condition.
  RepParams({"pOperacao", "pReceita", "pBaseCalculo", "pReceitaImposto", "pOutras", "pAdicoes"});
  ListarContribPatronal();
  ListarProcessos();
  if (FInicioPeriodo < kInicioOutrasReceitas) return;
  ListarPercentuais();
  ListarSaldos();
}

TnClientDataSet* TRptContributionEmployer::Resultado(std::string_view nome) {
  // The provider hands over each result as a number that refers to a dataset; zero stands for
  // none.
  const int referencia = FDMContribPatronal.Parametros().Param(nome).GetAsInteger();
  if (referencia == 0) return nullptr;
  TnClientDataSet& linhas = DataSetDaReferencia(referencia);
  // Empty and absent results look the same to callers, so one null test spares them a title with
  // nothing under it.
  return linhas.IsEmpty() ? nullptr : &linhas;
}

void TRptContributionEmployer::ListarContribPatronal() {
  TnClientDataSet* resultado = Resultado("pcdsContPatronal");
  if (!resultado) return;
  TnClientDataSet& linhas = *resultado;
  TnOpcaoFiscal opcao("UtilControlePatronal");
  opcao.SetChave("CodigoEmpresa", FCodigoEmpresa);
  opcao.SetChave("DataFinal", FInicioPeriodo);
  // Asked for each period and not once per report, so the layout can change between two periods of
  // one company.
  const TSecoes& secoes = opcao.AsBoolean("GetApuraEFDReinf") ? kContribuicaoReinf : kContribuicao;
  ImprimirComSeguinte(secoes.Titulos);
  // The result may lack this month's column of additions. One look before the loop is enough,
  // since all rows share the same columns; without it pAdicoes stays as ImprimirPeriodo cleared
  // it.
  const bool com_adicoes = linhas.FindField(NomeFieldMes("Adicao", FInicioPeriodo)).IsBound();
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    // Such a row only leaves a gap on paper; its figures are not read.
    if (linhas["TIPO"].AsInteger() == kItemEmBranco) {
      ImprimirSeCouber(kLinhaEmBranco);
      continue;
    }
    RepParam("pOperacao", linhas["DESCRICAO"].AsString());
    RepParam("pReceita", Dinheiro(ValorMes(linhas, "Receita")));
    RepParam("pBaseCalculo", Dinheiro(ValorMes(linhas, "BASECALCULO")));
    // The sign is dropped: -150.00 prints as 150.00.
    RepParam("pReceitaImposto", Dinheiro(std::abs(ValorMes(linhas, "ValorImposto"))));
    if (!FCampoOutras.empty()) RepParam("pOutras", Dinheiro(ValorMes(linhas, FCampoOutras)));
    if (com_adicoes) RepParam("pAdicoes", Dinheiro(ValorMes(linhas, "Adicao")));
    RepPrintSection(secoes.Linha);
  }
}

void TRptContributionEmployer::ListarProcessos() {
  ImprimirQuadro(kProcessos, "pcdsProcessos", [this](const TnClientDataSet& processos) {
    RepParam("pDescricao", processos["PROCESSOJUDADM"].AsString());
    RepParam("pNumero", processos["NUMEROPROC"].AsString());
    RepParam("pIndicativo", processos["CODIGOINDICSUSP"].AsString());
    // Only the first two characters print, counted from 1: "01-abc" gives "01".
    RepParam("pExigibilidade", Copy(processos["DECISAO"].AsString(), 1, 2));
    RepParam("pAtividade", processos["CODIGOATIVIDADE"].AsString());
    RepParam("pValor", Dinheiro(ValorMes(processos, "VALORSUSPENSAO")));
  });
}

// The first line is the gross revenue, the others are shares of it.
void TRptContributionEmployer::ListarPercentuais() {
  ImprimirQuadro(kPercentuais, "pcdsPercentuais", [this](const TnClientDataSet& percentuais) {
    // The operation chooses the column, while the format below goes by position. The two agree as
    // long as kReceitaBruta comes as the first row and nowhere else.
    const double valor = ValorMes(percentuais, percentuais["CODIGOOPERACAO"].AsInteger() == kReceitaBruta ? "Valor" : "Percentual");
    RepParam("pOperacao", percentuais["Descricao"].AsString());
    RepParam("pOutras", FormatFloat(percentuais.RecNo() == 1 ? "#,##0.00" : "#,##0.00%", valor));
  });
}

void TRptContributionEmployer::ListarSaldos() {
  ImprimirQuadro(kSaldos, "pcdsSaldos", [this](const TnClientDataSet& saldos) {
    RepParam("pOperacao", saldos["Descricao"].AsString());
    // The name serves twice: SaldoAnterior is the prefix of the month's column and, with a p
    // before it, the parameter of the layout. Renaming one side means renaming the other.
    for (const std::string coluna : {"SaldoAnterior", "SaldoUtilizado", "SaldoAtual"}) RepParam("p" + coluna, Dinheiro(ValorMes(saldos, coluna)));
  });
}

// A table of its own below the contribution.
void TRptContributionEmployer::ImprimirQuadro(const TQuadro& quadro, std::string_view resultado,
                                              const std::function<void(const TnClientDataSet& linha)>& preencher) {
  TnClientDataSet* linhas = Resultado(resultado);
  if (!linhas) return;
  const auto& [titulos, linha] = quadro.Secoes;
  // Set before the loop below, because the title section takes its text from it.
  RepParam("pTitulo", quadro.Titulo);
  for (const int secao : {kLinhaEmBranco, kTitulo, titulos}) ImprimirComSeguinte(secao);
  for (linhas->First(); !linhas->Eof(); linhas->Next()) {
    // The parameters must be complete before the section prints, so the order of these two calls
    // matters. What preencher leaves unset keeps the value of the row before.
    preencher(*linhas);
    RepPrintSection(linha);
  }
}

ReportClass<TRptContributionEmployer> FClassDll;

}  // namespace RptContributionEmployer
