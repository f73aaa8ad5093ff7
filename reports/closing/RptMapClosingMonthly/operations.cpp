/*
 * Reads the month's tax totals, due dates, operations and debts from the database and prints the
 * last two as tables of the block that the caller has open. The queries take the establishment and
 * dates from TMapa, and the range of operation codes, both ends included, from TOperacoes; due
 * dates go by tax and variation instead. The functions that open a query hand the rows to their
 * caller, while those that print run their query first and then walk through it. Printing expects
 * a block already begun, since none is begun or ended here.
 */
#include "reports/closing/RptMapClosingMonthly/operations.h"

#include "reports/shared/cancelledexit.h"

namespace RptMapClosingMonthly {

namespace {

// Runs a query for the month and orders its rows by operation. Those of one operation stay in the order of the text.
TnClientDataSet AbrirPorOperacao(const TMapa& mapa, const TOperacoes& operacoes, const std::string& sql) {
  // The values stand in the order in which the text first names its parameters, so each text
  // passed in has to keep to codes, company, establishment, dates.
  auto linhas =
      ExecutarSQL(sql, {operacoes.CodInicial, operacoes.CodFinal, mapa.FCodigoEmpresa, mapa.FCodigoEstab, mapa.FDataInicial, mapa.FDataFinal});
  linhas.SetIndexFieldNames("CODIGOOPERACAOFIS");
  // Callers loop without a First() of their own, so the cursor must stand on the first row of the
  // new order.
  linhas.First();
  return linhas;
}

}  // namespace

// Gives one row for each date, whatever the number of operations: 100 and 50 under two codes of
// the range on the same day come back as a single 150.
TnClientDataSet AbrirTotalImposto(const TMapa& mapa, const TOperacoes& operacoes, std::string_view tabela) {
  return ExecutarSQL("select DATATOTAL, cast(sum(VALORTOTAL) as numeric(14,2)) VALORTOTAL from " + std::string(tabela) +
                         " where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab and CODIGOOPERACAOFIS between :pCodInicial and"
                         " :pCodFinal and DATATOTAL between :pDataInicial and :pDataFinal group by DATATOTAL order by DATATOTAL",
                     {mapa.FCodigoEmpresa, mapa.FCodigoEstab, operacoes.CodInicial, operacoes.CodFinal, mapa.FDataInicial, mapa.FDataFinal});
}

// Only the first day of a period has to fall in the month, so one that begins in it and ends later
// is still found. No company is asked for.
TnClientDataSet AbrirImpostoVencimento(const TMapa& mapa, const TOpcaoEmVigor& opcao) {
  return ExecutarSQL(
      "select PERIODOAPURACAOINICIAL, PERIODOAPURACAOFINAL, VENCIMENTOQUOTA1 from IMPOSTOVENCIMENTO where CODIGOIMPOSTO = :pCodigoImposto and"
      " VARIACAOIMPOSTO = :pVariacaoImposto and PERIODOAPURACAOINICIAL between :pDataInicial and :pDataFinal order by PERIODOAPURACAOINICIAL",
      {opcao.CodigoImposto, opcao.VariacaoImposto, mapa.FDataInicial, mapa.FDataFinal});
}

// The extra fields go into the select as they are, after a comma; the table has the alias O there.
// Within an operation the rows run by date and then by note, those without a note last.
TnClientDataSet AbrirOutraOperacao(const TMapa& mapa, const TOperacoes& operacoes, std::string_view campos_extras) {
  return AbrirPorOperacao(
      mapa, operacoes,
      Format("select O.CODIGOOPERACAOFIS, O.VALOROUTRAOPERACAOFIS, O.OBSERVOUTRAOPERACAOFIS%s from %s O where O.CODIGOOPERACAOFIS between"
             " :pCodInicial and :pCodFinal and O.CODIGOEMPRESA = :pCodigoEmpresa and O.CODIGOESTAB = :pCodigoEstab and O.DATALCTOFIS between"
             " :pDataInicial and :pDataFinal order by O.DATALCTOFIS, O.OBSERVOUTRAOPERACAOFIS nulls last",
             {campos_extras.empty() ? "" : ", " + std::string(campos_extras), operacoes.OutrasOperacoes}));
}

void ImprimirOutrasOperacoes(TMapa& mapa, const TOperacoes& operacoes) {
  auto outras = AbrirOutraOperacao(mapa, operacoes);
  mapa.Impressora.IniciarLista("Outras Operações");
  for (; !outras.Eof(); outras.Next()) {
    const int codigo = outras["CODIGOOPERACAOFIS"].AsInteger();
    // A caller can name one code that is not to appear among the amounts, as SC does with 904,
    // whose figure it prints itself as a quantity.
    if (codigo == operacoes.SemValor) continue;
    mapa.Impressora.ImprimirLinhaValor(mapa.TextoOutraOperacao(codigo, outras["OBSERVOUTRAOPERACAOFIS"].AsString()),
                                       outras["VALOROUTRAOPERACAOFIS"].AsFloat());
  }
}

// An operation of both entries and exits has two lines, that of the entries first. Cancelled exits have no values.
void ImprimirOperacoesComplementares(TMapa& mapa, const TOperacoes& operacoes) {
  // The condition stands before the grouping, so cancelled exits are gone before anything is
  // summed. Operations whose sum is zero or less are dropped by the having clause.
  const auto somas = [](const std::string& tabela, const std::string& condicao = "") {
    return "select CODIGOOPERACAOFIS, cast(sum(VALORCOMPL) as numeric(14,2)) VALORTOTAL, '" + tabela + "' TABELA from " + tabela +
           " where CODIGOOPERACAOFIS between :pCodInicial and :pCodFinal and CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
           " and DATALCTOFIS between :pDataInicial and :pDataFinal" +
           condicao + " group by CODIGOOPERACAOFIS having sum(VALORCOMPL) > 0";
  };
  // Column 3 is the table's name, and LCTOFISENTCOMPL sorts before LCTOFISSAICOMPL. The index by
  // operation then keeps that order within a code, so entries of 100 and exits of 40 print as 100,
  // then 40.
  auto complementares = AbrirPorOperacao(
      mapa, operacoes,
      somas("LCTOFISENTCOMPL") + " union all " + somas("LCTOFISSAICOMPL", " and not " + DeSaidaCancelada("LCTOFISSAICOMPL")) + " order by 3");
  mapa.Impressora.IniciarLista("Operações Complementares");
  for (; !complementares.Eof(); complementares.Next())
    mapa.Impressora.ImprimirLinhaValor(mapa.DescricaoOperacaoFis(complementares["CODIGOOPERACAOFIS"].AsInteger()),
                                       complementares["VALORTOTAL"].AsFloat());
}

void ImprimirDebitos(TMapa& mapa, const std::string& tabela) {
  // Only the municipal table is narrowed by the form of debt; from another table all debts entered
  // in the month are listed.
  const std::string condicao = tabela == "DEBITOMUNICIPAL" ? " and FORMADEBITO = 2" : "";
  auto debitos = ExecutarSQL("select CODIGOIMPOSTO, VARIACAOIMPOSTO, DATAVENCIMENTO, VALORDEBITO, DATALCTOCTR, DATAFINAL from " + tabela +
                                 " where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab and DATALCTOCTR between :pDataInicial"
                                 " and :pDataFinal" +
                                 condicao + " order by CODIGOIMPOSTO, VARIACAOIMPOSTO, DATALCTOCTR, DATAFINAL, DATAVENCIMENTO",
                             {mapa.FCodigoEmpresa, mapa.FCodigoEstab, mapa.FDataInicial, mapa.FDataFinal});
  ImprimirDebitos(mapa, debitos);
}

// Takes rows already opened, from any source that has these columns, and prints every one of them,
// zero values included.
void ImprimirDebitos(TMapa& mapa, TnClientDataSet& debitos) {
  mapa.Impressora.IniciarTabela({28});
  // The period shows only the first two characters of its first date, then the last date in full,
  // in the manner of "01 a 31/03/2015".
  for (debitos.First(); !debitos.Eof(); debitos.Next())
    mapa.Impressora.ImprimirValores(29, {Dia(debitos["DATALCTOCTR"]).substr(0, 2) + " a " + Dia(debitos["DATAFINAL"]),
                                         mapa.DescricaoImposto(debitos["CODIGOIMPOSTO"].AsInteger(), debitos["VARIACAOIMPOSTO"].AsInteger()),
                                         Dia(debitos["DATAVENCIMENTO"]), Dinheiro(debitos["VALORDEBITO"].AsFloat())});
}

}  // namespace RptMapClosingMonthly
