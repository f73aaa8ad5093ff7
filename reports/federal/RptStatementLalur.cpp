// LALUR statement: the income-tax fichas of a company of actual profit, month by month or quarter by quarter.
#include "platform/taxrules/periodcolumns.h"
#include "reports/shared/companywalk.h"

namespace RptStatementLalur {

constexpr int kTitulosFicha[] = {10, 11}, kLinha = 13, kEspaco = 14,
              kMedida = 15;  // never printed: what a heading needs to be worth starting
// The values index kSubTitulos less one, so its titles must keep this order. IRPJeCSLL belongs to
// no ficha; as the user's choice it lets the fichas of both taxes through.
enum { IRPJ = 1, CSLL = 2, IRPJeCSLL = 3 };
constexpr const char* kSubTitulos[] = {"Lucro Real - IRPJ", "Lucro Real - CSLL", "Lucro Real - IRPJ/CSLL"};
constexpr int kTrimestral = 2;  // the regime of assessment

// The two value columns of a ficha: their titles, and what stands behind the month's name in the provider's
// column. One without a column stays empty.
struct TColunas {
  const char *C4, *C5;
  const char *R4, *R5;
};
// R4 may be null and its column then stays blank, but R5 is appended to the month's name without a
// test and must never be null. An empty R5, as in kValor, reads the column named by the month
// alone: "Mar2019" instead of "Mar2019.VALORTOTAL1".
constexpr TColunas kTotalEParcela = {"Total", "Parc. Não Dedutíveis", ".VALORTOTAL1", ".VALORTOTAL2"},
                   kAtividades = {"Ativ. em Geral", "Ativ. Rural", ".VALORTOTAL1", ".VALORTOTAL2"},
                   kSemRural = {"", "Ativ. em Geral", nullptr, ".VALORTOTAL1"}, kValor = {"", "Valor", nullptr, ""};

struct TFicha {
  int Imposto;
  const char* Dados;
  const char* Titulo;
  const TColunas* Colunas;
};
// The fichas print in the order of this table.
constexpr TFicha kFichas[] = {
    {IRPJ, "cdsFicha04A", "Ficha 04A - Custo dos Bens e Serviços Vendidos", &kTotalEParcela},
    {IRPJ, "cdsFicha05A", "Ficha 05A - Despesas Operacionais", &kTotalEParcela},
    {IRPJ, "cdsFicha06A", "Ficha 06A - Demonstração do Resultado", &kAtividades},
    {IRPJ, "cdsFicha09A", "Ficha 09A - Demonstração do Lucro Real", &kAtividades},
    {IRPJ, "cdsFicha11", "Ficha 11 - Cálculo do Imposto de Renda Mensal por Estimativa", &kValor},
    {IRPJ, "cdsFicha12A", "Ficha 12A - Cálculo do Imposto de Renda sobre o Lucro Real", &kValor},
    {CSLL, "cdsFicha16", "Ficha 16 - Cálculo da Contribuição Social sobre o Lucro Líquido Mensal por Estimativa", &kValor},
    {CSLL, "cdsFicha17", "Ficha 17 - Cálculo da Contribuição Social sobre o Lucro Líquido", &kAtividades},
};

class TRptStatementLalur : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.37.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}, .SecaoTitulos = 9}; }
  bool UmaVezPorEmpresa() const override { return true; }
  void ImprimirEmpresa() override;
  void ImprimirPeriodo();
  bool EhTrimestral() const;
  void ImprimirFichas();
  void ImprimirFicha(const TFicha& ficha);
  void ImprimirCabecalhoFicha(const TFicha& ficha, const TColunas& colunas) const;
  void LimparValores() const { RepParams({"R1", "R2", "R3", "R4", "R5", "C1", "C2", "C3", "C4", "C5"}); }

  int FTipoImposto = 0;
  bool FOcultarRural = false;
  TnClientDataSet cdsPeriodo;  // the months
  TDatasPeriodo FMes{};        // the one in progress
  TnDMPowerParam FDMLalur{"TkTaxDPGerarLADIPJ"};
};

// The final date moves to the end of its month before the order is checked, so the check sees the
// 31st where the user chose March 5. The months are built once here and walked again for each
// company.
void TRptStatementLalur::LerParametros() {
  LerDatas();
  FDataFinal = EndOfTheMonth(FDataFinal);
  VerificarOrdem("A data inicial deve ser inferior a data final.");
  if (!FDataInicial) throw Exception("Data inicial inválida.");
  cdsPeriodo = GerarDataPeriodo(StartOfTheMonth(FDataInicial), FDataFinal);
  FTipoImposto = RepParamInteger("pTipoImposto");
  FOcultarRural = RepParamBoolean("pOcultarRural");
  // The test guards the index into kSubTitulos. A value outside the range sets no subtitle, and
  // later matches no ficha either.
  if (FTipoImposto >= IRPJ && FTipoImposto <= IRPJeCSLL) RepParam("pSubTitulo", kSubTitulos[FTipoImposto - 1]);
  FDMLalur.SetParam("pTipoImposto", FTipoImposto);
  for (const auto nome : {"pDetalhar", "pOcultar"}) FDMLalur.SetParam(nome, RepParamInteger(nome));
}

void TRptStatementLalur::ImprimirEmpresa() {
  for (cdsPeriodo.First(); !cdsPeriodo.Eof(); cdsPeriodo.Next()) {
    // EhTrimestral, the provider's dates and the column names all read FMes, so it has to be set
    // before anything of the period runs.
    FMes = {cdsPeriodo["DataInicial"].AsDateTime(), cdsPeriodo["DataFinal"].AsDateTime()};
    ImprimirPeriodo();
  }
}

// A month, or under the quarterly regime the quarter that ends with it.
void TRptStatementLalur::ImprimirPeriodo() {
  const int mes = MonthOf(FMes.Inicial);
  // Under the quarterly regime January and February return before the provider runs, and March
  // prints as "1ºTri.2019" (3 / 3 = 1). A range that ends in February therefore shows nothing for
  // that quarter. The provider still receives the dates of the closing month alone.
  if (!EhTrimestral()) RepParam("pPeriodo", MesAno(FMes.Inicial));
  else if (mes % 3 == 0) RepParam("pPeriodo", Format("%dºTri.%d", {mes / 3, YearOf(FMes.Inicial)}));
  else return;
  ImprimirFichas();
  RepEndOfPage(true);
}

// The regime is asked for each month anew, so a company may change it within the range. Any answer
// other than kTrimestral counts as monthly.
bool TRptStatementLalur::EhTrimestral() const {
  TnOpcaoFiscal opcao("TnUtilLALUR");
  opcao.SetChave("CodigoEmpresa", FCodigoEmpresa);
  opcao.SetChave("Data", FMes.Inicial);
  opcao.SetChave("DataFinal", FMes.Final);
  return opcao.AsInteger("GetRegimeApuracao") == kTrimestral;
}

// The choices that hold for the whole report were set in LerParametros; only dates and company
// change here. They must be in place before Executar, whose results the fichas then read.
void TRptStatementLalur::ImprimirFichas() {
  FDMLalur.SetParam("pCompetenciaIni", FMes.Inicial);
  FDMLalur.SetParam("pCompetenciaFim", FMes.Final);
  FDMLalur.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  FDMLalur.Executar();
  for (const TFicha& ficha : kFichas)
    if (FTipoImposto == ficha.Imposto || FTipoImposto == IRPJeCSLL) ImprimirFicha(ficha);
}

void TRptStatementLalur::ImprimirFicha(const TFicha& ficha) {
  TnClientDataSet& linhas = FDMLalur.FindComponent(ficha.Dados);
  if (linhas.IsEmpty()) return;
  // The grid is recognized by its address, so a ficha with a rural column must point to
  // kAtividades itself and not to a copy. Without the rural column, the general activities move
  // from R4 to R5.
  const TColunas& colunas = FOcultarRural && ficha.Colunas == &kAtividades ? kSemRural : *ficha.Colunas;
  ImprimirCabecalhoFicha(ficha, colunas);
  const std::string mes = NomeColunaMes(FMes.Inicial);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (linhas["DISCRIMINACAO"].AsString().empty()) continue;
    // Parameters keep their value from one line to the next. Where the grid has no R4, nothing
    // below would overwrite an old one.
    LimparValores();
    RepParam("R1", linhas["SEQUENCIA"].AsString());
    RepParam("R2", linhas["DISCRIMINACAO"].AsString());
    if (colunas.R4) RepParam("R4", Dinheiro(linhas[mes + colunas.R4].AsFloat()));
    RepParam("R5", Dinheiro(linhas[mes + colunas.R5].AsFloat()));
    RepPrintSection(kLinha);
  }
}

void TRptStatementLalur::ImprimirCabecalhoFicha(const TFicha& ficha, const TColunas& colunas) const {
  // The heading uses R1 for its title, so what the last line of the previous ficha left in R2 to
  // R5 has to go first.
  LimparValores();
  RepParam("R1", ficha.Titulo);
  RepParam("C1", "Seq");
  RepParam("C2", "Discriminação");
  RepParam("C4", colunas.C4);
  RepParam("C5", colunas.C5);
  QuebrarSeNaoCouber({{kMedida}});
  // The first ficha of a page stands right under the page header.
  ImprimirSeCouber(kEspaco);
  // Both title sections are held for what follows them, so that they don't stay behind alone at
  // the foot of a page.
  for (const int secao : kTitulosFicha) ImprimirComSeguinte(secao);
}

ReportClass<TRptStatementLalur> FClassDll;

}  // namespace RptStatementLalur
