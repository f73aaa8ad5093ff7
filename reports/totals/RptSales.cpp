// Monthly revenue of each company, beside its purchases, its services, its profit or the same in another currency.
#include "reports/shared/choices.h"
#include "reports/totals/monthlyrevenue.h"

namespace RptSales {

// A kind of revenue that is no operation: federal revenue with its services apart.
constexpr int kFederalSeparado = 507;

// Indexes into TValoresMes. kCampos must stay last, as it gives the array its size and bounds the
// loop that adds up the totals.
enum TCampo { Faturado, Compras, FaturadoInx, ComprasInx, Servicos, Mercadorias, Lucro, kCampos };
using TValoresMes = std::array<Currency, kCampos>;

// Formatar turns these into text. TotalIndexado has two decimals in a month's line and four in the
// total; Percentual takes no notice of the column's Campo and works from the whole set of values.
enum class TFormato { Moeda, Indexado, TotalIndexado, EntreParenteses, Percentual };

// Its place says which report values it has: R1 to R4 for the titles, R5 to R8 for the amounts.
struct TColunaMes {
  const char* Titulo = nullptr;  // none leaves the place empty; "(MOEDA)" names the currency
  TCampo Campo = Faturado;
  TFormato Forma = TFormato::Moeda;
};

// A Codigo may stand twice, without and with the services apart. PegarModelo depends on that
// order.
struct TModelo {
  int Codigo;
  bool Separado;  // shows the services apart
  const char* Titulo;
  std::array<TColunaMes, 4> Colunas;
};

constexpr TColunaMes kFaturado{"FATURADO (R$)", Faturado}, kCompra{"COMPRAS (R$)", Compras}, kServico{"SERVIÇOS (R$)", Servicos},
    kMercadoria{"MERCAD/PROD (R$)", Mercadorias}, kFaturadoInx{"FATURADO (MOEDA)", FaturadoInx, TFormato::Indexado};

constexpr TModelo kModelos[] = {
    {1, false, "Demonstrativo Mensal do Faturamento", {{{}, {}, kFaturado, {}}}},
    {1, true, "Demonstrativo Mensal do Faturamento", {{{}, kMercadoria, kServico, kFaturado}}},
    {2, false, "Demonstrativo Mensal do Faturamento Indexado", {{{}, kFaturado, kFaturadoInx, {}}}},
    {2,
     true,
     "Demonstrativo Mensal do Faturamento Indexado",
     {{{"MERCAD/PROD (R$)", Mercadorias, TFormato::TotalIndexado}, {"SERVIÇOS (R$)", Servicos, TFormato::Indexado}, kFaturado, kFaturadoInx}}},
    {3, false, "Demonstrativo Mensal do Faturamento/Compras", {{{}, kFaturado, kCompra, {}}}},
    {3, true, "Demonstrativo Mensal do Faturamento/Compras", {{kMercadoria, kServico, kFaturado, kCompra}}},
    {4,
     false,
     "Demonstrativo Mensal do Faturamento/Compras Indexado",
     {{kFaturado, kCompra, kFaturadoInx, {"COMPRAS (MOEDA)", ComprasInx, TFormato::Indexado}}}},
    {5,
     false,
     "Demonstrativo Mensal do Faturamento / Margem de Lucro",
     {{kFaturado, kCompra, {"LUCRO BRUTO", Lucro, TFormato::EntreParenteses}, {"% LUCRO BRUTO", Lucro, TFormato::Percentual}}}}};

// Null for an unknown one. Where a model can't show the services apart, it shows them with the rest.
const TModelo* PegarModelo(int codigo, bool separado) {
  // The last match wins, so the row with services apart must follow its plain one. Code 3 with
  // separado finds both rows and keeps the second; code 4 has only the plain row and gets that.
  const TModelo* modelo = nullptr;
  for (const TModelo& linha : kModelos)
    if (linha.Codigo == codigo && (separado || !linha.Separado)) modelo = &linha;
  return modelo;
}

class TRptSales : public TFaturamentoMensal {
 public:
  explicit TRptSales(TnrwReport& report) : TFaturamentoMensal(report, 0) {}
  std::string Versao() const override { return "[versao: 1.1.23.0]"; }
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  void LerParametros() override;
  void CriarCurMoeda();
  TValoresMes CarregarMes(TDateTime mes) const;
  double Cotacao(TDateTime data) const;
  TPaginas Paginas() const override { return TPaginas::Seguidas; }
  void ImprimirEmpresa() override;
  void AjustarColunas() const;
  void PreencherValores(const TValoresMes& valores, bool total) const;

  int FTipoFaturamento = 0, FCodigoMoeda = 0;
  const TModelo* FModelo = nullptr;  // none prints signatures alone
  std::string FNomeMoeda;
  bool FIndexar = false;
  // Rates by date. Cotacao searches by that order, and an empty map makes it answer 0.
  std::map<TDateTime, double> FCotacoes;
};

// --- Parameters ---

void TRptSales::DoParamChange(TObject*, TnpqParamItem& item) {
  if (!SameText(item.Name(), "pModelo")) return;
  // Text that is no number becomes 0, which leaves out the separate federal choice.
  const int modelo = StrToIntDef(item.GetAsString(), 0);
  TStrings tipos = {"Federal - Junto=501"};
  // Models 1 to 3 are the ones with a row in kModelos that shows the services apart.
  if (modelo >= 1 && modelo <= 3) tipos.push_back("Federal - Separado=507");
  tipos.insert(tipos.end(), {"Estadual=502", "Serviços=503"});
  OferecerEscolhas(Relatorio().GetParams().EdFindFieldControl("pTipoFaturamento"), tipos);
}

void TRptSales::LerParametros() {
  TFaturamentoMensal::LerParametros();
  FAssinSocio = StrToInt(RepParam("pAssinSocio"));
  FTipoFaturamento = StrToInt(RepParam("pTipoFaturamento"));
  FCodigoMoeda = RepParamInteger("pCodigoMoeda");
  const int modelo = RepParamInteger("pModelo", 1);
  FIndexar = modelo == 2 || modelo == 4;
  // Needs FIndexar and FCodigoMoeda, both set above.
  CriarCurMoeda();
  FNomeMoeda = " ";
  if (FIndexar && FCodigoMoeda != 0) FNomeMoeda = PegarValorCampo("MOEDA", "NOMEMOEDA", "CODIGOMOEDA = " + ValorParaSQL(FCodigoMoeda)).AsString();
  FModelo = PegarModelo(modelo, FTipoFaturamento == kFederalSeparado);
}

void TRptSales::CriarCurMoeda() {
  // Cleared before the early return, so a run without indexing doesn't keep the rates of an
  // earlier one.
  FCotacoes.clear();
  if (!FIndexar || FCodigoMoeda == 0) return;
  // Loads every date of the currency, not just the period, since a month may have to use a rate
  // from long before it.
  auto cotacoes = ExecutarSQL("select DATACOTACAO, VALORCOTACAO from COTACAO where CODIGOMOEDA = :CodigoMoeda", {FCodigoMoeda});
  for (; !cotacoes.Eof(); cotacoes.Next()) FCotacoes[cotacoes["DATACOTACAO"].AsDateTime()] = cotacoes["VALORCOTACAO"].AsFloat();
}

// The latest one up to the day; 0 when there is none.
double TRptSales::Cotacao(TDateTime data) const {
  // upper_bound finds the first rate after the day, so the one before it is the rate in force.
  // With rates of 10 January and 5 March, 28 February gets that of 10 January, and 31 December
  // before them gets 0.
  const auto seguinte = FCotacoes.upper_bound(data);
  return seguinte == FCotacoes.begin() ? 0 : std::prev(seguinte)->second;
}

// --- The print ---

void TRptSales::ImprimirEmpresa() {
  // Must come first: AjustarColunas and PreencherValores use FModelo without a test.
  if (!FModelo) return;
  AjustarColunas();
  IniciarEmpresa();
  TValoresMes total{};
  // Each query starts at mes itself and IncMonth keeps the day, so whole months depend on
  // FDataInicial being the first of a month.
  for (TDateTime mes = FDataInicial; mes <= FDataFinal; mes = IncMonth(mes)) {
    const TValoresMes valores = CarregarMes(mes);
    PreencherValores(valores, false);
    ImprimirMes(mes);
    // Indexed amounts are added month by month, each at its own rate: 1000 at a rate of 2 and 1000
    // at 4 give 500 + 250 = 750. The percentage isn't added; it is worked out again from the
    // summed amounts.
    for (int campo = 0; campo < kCampos; ++campo) total[campo] += valores[campo];
  }
  PreencherValores(total, true);
  ImprimirTotal();
}

void TRptSales::AjustarColunas() const {
  TnrwReport& relatorio = Relatorio();
  RepParam("pTitulo", FModelo->Titulo);
  for (int i = 0; i < 4; ++i) {
    const char* titulo = FModelo->Colunas[i].Titulo;
    const std::string numero_titulo = IntToStr(i + 1), numero_valor = IntToStr(i + 5);
    // Set both ways, since the labels belong to the report and this runs again for each company.
    for (const auto& numero : {numero_titulo, numero_valor}) relatorio.LabelByName("etiValor" + numero).SetVisible(titulo != nullptr);
    RepParam("R" + numero_titulo, titulo ? StringReplace(titulo, "(MOEDA)", "(" + FNomeMoeda + ")") : "");
    // PreencherValores passes over columns without a title, so their amounts have to be blanked
    // here.
    RepParam("R" + numero_valor, "");
  }
  // True for the plain rows of models 1, 2 and 3, whose fourth place is empty.
  const bool estreito = !FModelo->Colunas.back().Titulo;  // the months stand closer to the values
  for (const auto etiqueta : {"etiTituloMes", "etiTextoMes"}) relatorio.LabelByName(etiqueta).SetLeft(estreito ? 198 : 54);
  for (const auto etiqueta : {"etiTituloAno", "etiTextoAno"}) relatorio.LabelByName(etiqueta).SetLeft(estreito ? 300 : 156);
}

double PercentualLucro(const TValoresMes& valores) {
  const double lucro = valores[Lucro].AsFloat(), faturado = valores[Faturado].AsFloat();
  // A profit of 50 on revenue of 200 gives 25. Without revenue there is nothing to divide by: a
  // loss then counts as -100 and the rest as 0. Negative revenue also gives 0.
  return faturado > 0 ? lucro * 100 / faturado : faturado == 0 && lucro < 0 ? -100 : 0;
}

std::string Formatar(const TColunaMes& coluna, const TValoresMes& valores, bool total) {
  const double valor = valores[coluna.Campo].AsFloat();
  switch (coluna.Forma) {
    case TFormato::Moeda: return Dinheiro(valor);
    case TFormato::Indexado: return FormatFloat("#,##0.0000", valor);
    case TFormato::TotalIndexado: return FormatFloat(total ? "#,##0.0000" : "#,##0.00", valor);
    // The part after the semicolon is for negative amounts, which print in parentheses without a
    // minus sign.
    case TFormato::EntreParenteses: return FormatFloat("#,##0.00;(#,##0.00)", valor);
    case TFormato::Percentual: return FormatFloat("#,##0.00 %;(#,##0.00 %)", PercentualLucro(valores));
  }
  return "";
}

void TRptSales::PreencherValores(const TValoresMes& valores, bool total) const {
  for (int i = 0; i < 4; ++i)
    if (const TColunaMes& coluna = FModelo->Colunas[i]; coluna.Titulo) RepParam("R" + IntToStr(i + 5), Formatar(coluna, valores, total));
}

// --- The figures ---

// The totals per CFOP, and what stands beside the fiscal postings.
std::string ConsultaMes(const std::string& operacoes, const std::string& estabs) {
  // Both halves of the union must return the same two columns, the code and its sum. Union all
  // keeps equal rows from the two halves, and a code may come from both, so the caller has to add
  // up what it reads.
  return "select CODIGOOPERACAOFIS, cast(sum(VALORTOTAL) as numeric(14,2)) SOMA from TOTALCFOP"
         " where CODIGOEMPRESA = :pCodigoEmpresa and DATAINICIAL between :pDataInicial and :pDataFinal" +
         FilterInterval("CODIGOOPERACAOFIS", operacoes, TInclusion::Codes) + FilterInterval("CODIGOESTAB", estabs, TInclusion::Codes) +
         " group by CODIGOOPERACAOFIS union all " + ConsultaOutrasReceitas(operacoes, estabs);
}

TValoresMes TRptSales::CarregarMes(TDateTime mes) const {
  const bool separado = FTipoFaturamento == kFederalSeparado;
  // 507 exists only as a choice, so it is replaced by the real codes: the list becomes
  // (501;503;504;505), while 502 gives (502;504;505).
  const std::string receitas = separado ? "501;503" : IntToStr(FTipoFaturamento);
  auto somas = ExecutarSQL(ConsultaMes("(" + receitas + ";504;505)", RepParam("pCodigoEstab")), {FCodigoEmpresa, mes, EndOfTheMonth(mes)});
  TValoresMes valores{};
  for (; !somas.Eof(); somas.Next()) {
    const int operacao = somas["CODIGOOPERACAOFIS"].AsInteger();
    // Codes from kCompras up are purchases. Services get a place of their own only when asked for
    // apart; otherwise they fall into Faturado like the other revenue.
    valores[operacao >= kCompras ? Compras : separado && operacao == kServicosPrestados ? Servicos : Faturado] += somas["SOMA"].AsCurrency();
  }
  // Runs after the loop, when the sums are complete. Services come off Faturado, so that figure
  // must already include them: 1000 with services of 300 leaves 700 of goods. When not apart,
  // Servicos is 0 and goods equal the revenue.
  valores[Mercadorias] = valores[Faturado] - valores[Servicos];
  valores[Lucro] = valores[Faturado] - valores[Compras];
  // The month is converted at the rate in force on its last day. With no rate the indexed amounts
  // stay 0 and nothing is divided.
  if (const double cotacao = Cotacao(EndOfTheMonth(mes)); cotacao > 0) {
    // A negative amount is indexed as 0; 1000 at a rate of 4 gives 250.
    const auto indexar = [&](Currency valor) { return Currency(std::max(valor.AsFloat(), 0.0) / cotacao); };
    valores[FaturadoInx] = indexar(valores[Faturado]);
    valores[ComprasInx] = indexar(valores[Compras]);
  }
  return valores;
}

ReportClass<TRptSales> FClassDll;

}  // namespace RptSales
