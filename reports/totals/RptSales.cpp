// Monthly revenue of each company, beside its purchases, its services, its profit or the same in another currency.
#include "reports/shared/listings/choices.h"
#include "reports/shared/statements/monthlyrevenue.h"

namespace RptSales {

// A kind of revenue that is no operation: federal revenue with its services apart.
constexpr int kFederalSeparado = 507;

enum TCampo { Faturado, Compras, FaturadoInx, ComprasInx, Servicos, Mercadorias, Lucro, kCampos };
using TValoresMes = std::array<Currency, kCampos>;

enum class TForma { Moeda, Indexado, TotalIndexado, EntreParenteses, Percentual };

struct TColuna {
  int Numero;  // from 1 to 4: the title is R1 to R4, the value R5 to R8
  std::string Titulo;
  TCampo Campo;
  TForma Forma = TForma::Moeda;
};

struct TModelo {
  std::string Titulo;
  std::vector<TColuna> Colunas;
};

// `moeda` names the currency of the indexed columns.
std::optional<TModelo> PegarModelo(int modelo, bool separado, const std::string& moeda) {
  const std::string faturamento = "Demonstrativo Mensal do Faturamento";
  const std::string faturado_inx = "FATURADO (" + moeda + ")", compras_inx = "COMPRAS (" + moeda + ")";
  switch (modelo) {
    case 1:
      if (separado) return TModelo{faturamento, {{2, "MERCAD/PROD (R$)", Mercadorias}, {3, "SERVIÇOS (R$)", Servicos}, {4, "FATURADO (R$)", Faturado}}};
      return TModelo{faturamento, {{3, "FATURADO (R$)", Faturado}}};
    case 2:
      if (separado)
        return TModelo{faturamento + " Indexado",
                       {{1, "MERCAD/PROD (R$)", Mercadorias, TForma::TotalIndexado},
                        {2, "SERVIÇOS (R$)", Servicos, TForma::Indexado},
                        {3, "FATURADO (R$)", Faturado},
                        {4, faturado_inx, FaturadoInx, TForma::Indexado}}};
      return TModelo{faturamento + " Indexado", {{2, "FATURADO (R$)", Faturado}, {3, faturado_inx, FaturadoInx, TForma::Indexado}}};
    case 3:
      if (separado)
        return TModelo{faturamento + "/Compras",
                       {{1, "MERCAD/PROD (R$)", Mercadorias}, {2, "SERVIÇOS (R$)", Servicos}, {3, "FATURADO (R$)", Faturado}, {4, "COMPRAS (R$)", Compras}}};
      return TModelo{faturamento + "/Compras", {{2, "FATURADO (R$)", Faturado}, {3, "COMPRAS (R$)", Compras}}};
    case 4:
      return TModelo{faturamento + "/Compras Indexado",
                     {{1, "FATURADO (R$)", Faturado},
                      {2, "COMPRAS (R$)", Compras},
                      {3, faturado_inx, FaturadoInx, TForma::Indexado},
                      {4, compras_inx, ComprasInx, TForma::Indexado}}};
    case 5:
      return TModelo{faturamento + " / Margem de Lucro",
                     {{1, "FATURADO (R$)", Faturado},
                      {2, "COMPRAS (R$)", Compras},
                      {3, "LUCRO BRUTO", Lucro, TForma::EntreParenteses},
                      {4, "% LUCRO BRUTO", Lucro, TForma::Percentual}}};
    default: return std::nullopt;
  }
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
  void ImprimirEmpresa() override;
  void AjustarColunas() const;
  void PreencherValores(const TValoresMes& valores, bool total) const;

  int FTipoFaturamento = 0, FCodigoMoeda = 0;
  std::optional<TModelo> FModelo;  // none prints signatures alone
  bool FIndexar = false;
  std::map<TDateTime, double> FCotacoes;
};

// --- Parameters ---

void TRptSales::DoParamChange(TObject*, TnpqParamItem& item) {
  if (!SameText(item.Name(), "pModelo")) return;
  const int modelo = StrToIntDef(item.GetAsString(), 0);
  TStrings tipos = {"Federal - Junto=501"};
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
  CriarCurMoeda();
  const std::string moeda =
      FIndexar && FCodigoMoeda != 0 ? PegarValorCampo("MOEDA", "NOMEMOEDA", "CODIGOMOEDA = " + ValorParaSQL(FCodigoMoeda)).AsString() : " ";
  FModelo = PegarModelo(modelo, FTipoFaturamento == kFederalSeparado, moeda);
}

void TRptSales::CriarCurMoeda() {
  FCotacoes.clear();
  if (!FIndexar || FCodigoMoeda == 0) return;
  auto cotacoes = ExecutarSQL("select DATACOTACAO, VALORCOTACAO from COTACAO where CODIGOMOEDA = :CodigoMoeda", {FCodigoMoeda});
  for (; !cotacoes.Eof(); cotacoes.Next()) FCotacoes[cotacoes["DATACOTACAO"].AsDateTime()] = cotacoes["VALORCOTACAO"].AsFloat();
}

// The latest one up to the day; 0 when there is none.
double TRptSales::Cotacao(TDateTime data) const {
  const auto seguinte = FCotacoes.upper_bound(data);
  return seguinte == FCotacoes.begin() ? 0 : std::prev(seguinte)->second;
}

// --- The print ---

void TRptSales::ImprimirEmpresa() {
  if (!FModelo) return;
  AjustarColunas();
  TValoresMes total{};
  for (TDateTime mes = FDataInicial; mes <= FDataFinal; mes = IncMonth(mes)) {
    const TValoresMes valores = CarregarMes(mes);
    PreencherValores(valores, false);
    ImprimirMes(mes);
    for (int campo = 0; campo < kCampos; ++campo) total[campo] += valores[campo];
  }
  PreencherValores(total, true);
  ImprimirTotal();
}

void TRptSales::AjustarColunas() const {
  TnrwReport& relatorio = Relatorio();
  RepParam("pTitulo", FModelo->Titulo);
  const auto existe = [&](int numero) {
    return std::any_of(FModelo->Colunas.begin(), FModelo->Colunas.end(), [&](const TColuna& coluna) { return coluna.Numero == numero; });
  };
  for (int numero = 1; numero <= 8; ++numero) {
    relatorio.LabelByName("etiValor" + IntToStr(numero)).SetVisible(existe(numero > 4 ? numero - 4 : numero));
    RepParam("R" + IntToStr(numero), "");
  }
  const bool estreito = !existe(4);  // the months stand closer to the values
  for (const auto etiqueta : {"etiTituloMes", "etiTextoMes"}) relatorio.LabelByName(etiqueta).SetLeft(estreito ? 198 : 54);
  for (const auto etiqueta : {"etiTituloAno", "etiTextoAno"}) relatorio.LabelByName(etiqueta).SetLeft(estreito ? 300 : 156);
  for (const TColuna& coluna : FModelo->Colunas) RepParam("R" + IntToStr(coluna.Numero), coluna.Titulo);
}

double PercentualLucro(const TValoresMes& valores) {
  const double lucro = valores[Lucro].AsFloat(), faturado = valores[Faturado].AsFloat();
  return faturado > 0 ? lucro * 100 / faturado : faturado == 0 && lucro < 0 ? -100 : 0;
}

std::string Formatar(const TColuna& coluna, const TValoresMes& valores, bool total) {
  const double valor = valores[coluna.Campo].AsFloat();
  switch (coluna.Forma) {
    case TForma::Moeda: return Dinheiro(valor);
    case TForma::Indexado: return FormatFloat("#,##0.0000", valor);
    case TForma::TotalIndexado: return FormatFloat(total ? "#,##0.0000" : "#,##0.00", valor);
    case TForma::EntreParenteses: return FormatFloat("#,##0.00;(#,##0.00)", valor);
    case TForma::Percentual: return FormatFloat("#,##0.00 %;(#,##0.00 %)", PercentualLucro(valores));
  }
  return "";
}

void TRptSales::PreencherValores(const TValoresMes& valores, bool total) const {
  for (const TColuna& coluna : FModelo->Colunas) RepParam("R" + IntToStr(coluna.Numero + 4), Formatar(coluna, valores, total));
}

// --- The figures ---

// The totals per CFOP, and what stands beside the fiscal postings.
std::string ConsultaMes(const std::string& operacoes, const std::string& estabs) {
  return "select CODIGOOPERACAOFIS, cast(sum(VALORTOTAL) as numeric(14,2)) SOMA from TOTALCFOP"
         " where CODIGOEMPRESA = :pCodigoEmpresa and DATAINICIAL between :pDataInicial and :pDataFinal" +
         FilterInterval("CODIGOOPERACAOFIS", operacoes, TInclusion::Codes) + FilterInterval("CODIGOESTAB", estabs, TInclusion::Codes) +
         " group by CODIGOOPERACAOFIS union all " + ConsultaOutrasReceitas(operacoes, estabs);
}

TValoresMes TRptSales::CarregarMes(TDateTime mes) const {
  const bool separado = FTipoFaturamento == kFederalSeparado;
  const std::string receitas = separado ? "501;503" : IntToStr(FTipoFaturamento);
  auto somas = ExecutarSQL(ConsultaMes("(" + receitas + ";504;505)", RepParam("pCodigoEstab")), {FCodigoEmpresa, mes, EndOfTheMonth(mes)});
  TValoresMes valores{};
  for (; !somas.Eof(); somas.Next()) {
    const int operacao = somas["CODIGOOPERACAOFIS"].AsInteger();
    valores[operacao >= kCompras ? Compras : separado && operacao == kServicosPrestados ? Servicos : Faturado] += somas["SOMA"].AsCurrency();
  }
  valores[Mercadorias] = valores[Faturado] - valores[Servicos];
  valores[Lucro] = valores[Faturado] - valores[Compras];
  if (const double cotacao = Cotacao(EndOfTheMonth(mes)); cotacao > 0) {
    const auto indexar = [&](Currency valor) { return Currency(RoundValor(std::max(valor.AsFloat(), 0.0) / cotacao, 4)); };
    valores[FaturadoInx] = indexar(valores[Faturado]);
    valores[ComprasInx] = indexar(valores[Compras]);
  }
  return valores;
}

ReportClass<TRptSales> FClassDll;

}  // namespace RptSales
