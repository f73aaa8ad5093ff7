// Statements of the totals by operation code: a line for the month and one for the year to date of each
// establishment, and both totals when there are several.
#include "reports/closing/RptMapClosingMonthly/blocks.h"

namespace RptMapClosingMonthly {

namespace {

constexpr int kTitulos = 16, kLinha = 17;
constexpr const char* kTotalGeral = "*** Total Geral";

// What the third value column shows: an operation's value, or what the first two give.
enum TTerceira { tValor, tSoma, tFator };

struct TDemonstrativoCFOP {
  const char* subtitulo;
  std::array<const char*, 3> titulos;
  TTerceira terceira;
  std::initializer_list<int> operacoes;  // one for each column, in their order
};

constexpr TDemonstrativoCFOP kDemonstrativos[] = {
    {"DEMONSTRATIVO DO FATURAMENTO", {"Serviço", "Estadual", "Federal"}, tValor, {503, 502, 501}},
    {"DEMONSTRATIVO DAS COMPRAS", {"Mercadorias", "Produtos", "Total"}, tSoma, {504, 505}},
    {"DEMONSTRATIVO DO TOTAL DAS SAÍDAS ISENTAS/FATURAMENTO PARA O CIAP", {"Faturamento", "Isentas", "Fator"}, tFator, {512, 511}}};

using TColunas = std::array<Currency, 3>;

// The part of the billing that is not exempt.
double CalcularFator(Currency faturamento, Currency isentas) { return faturamento != Currency() ? 1 - isentas.AsFloat() / faturamento.AsFloat() : 1; }

// Rows of the month (PERIODO "M") and of the year to date ("A"). A company printed as a whole has those of
// all its establishments.
TnClientDataSet& AbrirTotalCFOP(TMapa& mapa, const TDemonstrativoCFOP& demonstrativo) {
  TStrings operacoes;
  for (const int operacao : demonstrativo.operacoes) operacoes.push_back(IntToStr(operacao));
  const auto totais = [&](std::string_view periodo, std::string_view inicio) {
    return Format(
        "select CODIGOESTAB, '%s' PERIODO, CODIGOOPERACAOFIS, cast(sum(VALORTOTAL) as numeric(14,2)) VALORTOTAL from TOTALCFOP"
        " where CODIGOEMPRESA = :pCodigoEmpresa%s and CODIGOOPERACAOFIS in (%s) and DATAINICIAL between %s and :pDataFinal"
        " group by CODIGOESTAB, CODIGOOPERACAOFIS",
        {periodo, mapa.FEmpresaMatriz ? "" : " and CODIGOESTAB = :pCodigoEstab", Join(operacoes, ", "), inicio});
  };
  std::vector<Variant> valores{mapa.FCodigoEmpresa};
  if (!mapa.FEmpresaMatriz) valores.push_back(mapa.FCodigoEstab);
  valores.insert(valores.end(), {mapa.FDataInicial, mapa.FDataFinal, StartOfTheYear(mapa.FDataInicial)});
  return mapa.DaEmpresa.Consultar(totais("M", ":pInicioMes") + " union " + totais("A", ":pInicioAno") + " order by 1, 2 desc, 3", valores);
}

std::string TerceiraColuna(TTerceira terceira, const TColunas& valores) {
  switch (terceira) {
    case tSoma: return Dinheiro(valores[0] + valores[1]);
    case tFator: return FormatFloat("0.0000", CalcularFator(valores[0], valores[1]));
    default: return Dinheiro(valores[2]);
  }
}

// The section has two more places than the statements have columns. The line of the month stands with that of the year.
void ImprimirLinha(TMapa& mapa, const std::string& estab, bool do_mes, const TColunas& valores, const std::string& terceira) {
  const std::string zero = Dinheiro(0);
  mapa.Impressora.ImprimirValores(kLinha, {estab, do_mes ? "Mês" : "Ano", Dinheiro(valores[0]), Dinheiro(valores[1]), terceira, zero, zero}, do_mes);
}

// The values of one line, which are the rows of an establishment and period from here on.
TColunas LerLinha(TnClientDataSet& linhas, const TDemonstrativoCFOP& demonstrativo) {
  const TField estab = linhas["CODIGOESTAB"], periodo = linhas["PERIODO"];
  const int do_estab = estab.AsInteger();
  const std::string do_periodo = periodo.AsString();
  TColunas valores{};
  for (; !linhas.Eof() && estab.AsInteger() == do_estab && periodo.AsString() == do_periodo; linhas.Next()) {
    std::size_t coluna = 0;
    for (const int operacao : demonstrativo.operacoes) {
      if (operacao == linhas["CODIGOOPERACAOFIS"].AsInteger()) valores[coluna] = linhas["VALORTOTAL"].AsCurrency();
      ++coluna;
    }
  }
  return valores;
}

void ImprimirDemonstrativo(TMapa& mapa, const TDemonstrativoCFOP& demonstrativo) {
  TnClientDataSet& linhas = AbrirTotalCFOP(mapa, demonstrativo);
  if (linhas.IsEmpty()) return;
  const auto& [primeira, segunda, terceira] = demonstrativo.titulos;
  mapa.Impressora.IniciarBloco(demonstrativo.subtitulo, {kTitulos, {{"C1", "Matriz/Filial"}, {"C2", primeira}, {"C3", segunda}, {"C4", terceira}}});
  TColunas total_mes{}, total_ano{};
  std::set<int> estabs;
  while (!linhas.Eof()) {
    const int codigo = linhas["CODIGOESTAB"].AsInteger();
    const bool do_mes = linhas["PERIODO"].AsString() == "M";
    const std::string estab = mapa.TextoEstab(codigo);
    if (estabs.insert(codigo).second) {
      if (estabs.size() > 1) mapa.Impressora.ImprimirLinhaEmBranco();
      // Nothing moved in the month.
      if (!do_mes) ImprimirLinha(mapa, estab, true, {}, Dinheiro(0));
    }
    const TColunas valores = LerLinha(linhas, demonstrativo);
    TColunas& total = do_mes ? total_mes : total_ano;
    std::transform(total.begin(), total.end(), valores.begin(), total.begin(), std::plus());
    ImprimirLinha(mapa, estab, do_mes, valores, TerceiraColuna(demonstrativo.terceira, valores));
  }
  if (estabs.size() > 1) {
    mapa.Impressora.ImprimirLinhaEmBranco();
    ImprimirLinha(mapa, kTotalGeral, true, total_mes, TerceiraColuna(demonstrativo.terceira, total_mes));
    ImprimirLinha(mapa, kTotalGeral, false, total_ano, TerceiraColuna(demonstrativo.terceira, total_ano));
  }
  mapa.Impressora.FinalizarBloco();
}

}  // namespace

void ImprimirDemonstrativosCFOP(TMapa& mapa) {
  for (const auto& demonstrativo : kDemonstrativos) ImprimirDemonstrativo(mapa, demonstrativo);
}

}  // namespace RptMapClosingMonthly
