// Statements of the totals by operation code: a line for the month and one for the year to date of each
// establishment, and both totals when there are several.
#include "reports/closing/RptMapClosingMonthly/blocks.h"

namespace RptMapClosingMonthly {

namespace {

constexpr int kTitulos = 16, kLinha = 17;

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

using TColunas = std::array<double, 3>;

// The part of the billing that is not exempt.
double CalcularFator(double faturamento, double isentas) { return faturamento != 0 ? 1 - isentas / faturamento : 1; }

std::string Fator(double fator) { return FormatFloat("0.0000", fator); }

// Rows of the month (PERIODO "M") and of the year to date ("A"). A company printed as a whole has those of
// all its establishments.
TnClientDataSet AbrirTotalCFOP(const TMapa& mapa, const TDemonstrativoCFOP& demonstrativo) {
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
  return ExecutarSQL(totais("M", ":pInicioMes") + " union " + totais("A", ":pInicioAno") + " order by 1, 2 desc, 3", valores);
}

std::string TerceiraColuna(TTerceira terceira, const TColunas& valores) {
  switch (terceira) {
    case tSoma: return Dinheiro(valores[0] + valores[1]);
    case tFator: return Fator(CalcularFator(valores[0], valores[1]));
    default: return Dinheiro(valores[2]);
  }
}

void ImprimirLinha(TMapa& mapa, const std::string& estab, bool do_mes, const TColunas& valores, const std::string& terceira) {
  const std::string zero = Dinheiro(0);
  mapa.Impressora.ImprimirValores(kLinha, {estab, do_mes ? "Mês" : "Ano", Dinheiro(valores[0]), Dinheiro(valores[1]), terceira, zero, zero});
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
      if (operacao == linhas["CODIGOOPERACAOFIS"].AsInteger()) valores[coluna] = linhas["VALORTOTAL"].AsFloat();
      ++coluna;
    }
  }
  return valores;
}

// The layout gives the totals of the factor places of their own.
void ImprimirTotal(TMapa& mapa, const TDemonstrativoCFOP& demonstrativo, std::string_view periodo, const TColunas& total) {
  const std::string zero = Dinheiro(0);
  TStrings linha{"*** Total Geral", std::string(periodo)};
  if (demonstrativo.terceira == tFator)
    linha.insert(linha.end(), {zero, zero, Dinheiro(total[0]), Dinheiro(total[1]), Fator(CalcularFator(total[0], total[1]))});
  else linha.insert(linha.end(), {Dinheiro(total[0]), Dinheiro(total[1]), Dinheiro(total[2]), zero, Fator(0)});
  mapa.Impressora.ImprimirValores(kLinha, linha);
}

void ImprimirDemonstrativo(TMapa& mapa, const TDemonstrativoCFOP& demonstrativo) {
  auto linhas = AbrirTotalCFOP(mapa, demonstrativo);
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
    ImprimirTotal(mapa, demonstrativo, "Mês", total_mes);
    ImprimirTotal(mapa, demonstrativo, "Ano", total_ano);
  }
  mapa.Impressora.FinalizarBloco();
}

}  // namespace

void ImprimirDemonstrativosCFOP(TMapa& mapa) {
  for (const auto& demonstrativo : kDemonstrativos) ImprimirDemonstrativo(mapa, demonstrativo);
}

}  // namespace RptMapClosingMonthly
