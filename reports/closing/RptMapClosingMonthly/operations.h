// What the database holds of a tax by operation code: totals, due dates, other and complementary operations.
#pragma once

#include "reports/closing/RptMapClosingMonthly/context.h"

namespace RptMapClosingMonthly {

// The operation codes of a tax, and the table that keeps its other operations.
struct TOperacoes {
  int CodInicial, CodFinal;
  const char* OutrasOperacoes = "OUTRAOPERACAOFIS";
  // One of them that is no amount, and doesn't print with the others.
  int SemValor = 0;
};

// Tables of the month and its parts, which may be searched by their first column.
// DATATOTAL, VALORTOTAL:
TnClientDataSet AbrirTotalImposto(const TMapa& mapa, const TOperacoes& operacoes, std::string_view tabela);
// PERIODOAPURACAOINICIAL, PERIODOAPURACAOFINAL, VENCIMENTOQUOTA1 of the tax of an option in force:
TnClientDataSet AbrirImpostoVencimento(const TMapa& mapa, const TOpcaoEmVigor& opcao);
// CODIGOOPERACAOFIS, VALOROUTRAOPERACAOFIS, OBSERVOUTRAOPERACAOFIS and the extra columns:
TnClientDataSet AbrirOutraOperacao(const TMapa& mapa, const TOperacoes& operacoes, std::string_view campos_extras = {});

// Tables of the present block: other operations, and the sums of complementary values.
void ImprimirOutrasOperacoes(TMapa& mapa, const TOperacoes& operacoes);
void ImprimirOperacoesComplementares(TMapa& mapa, const TOperacoes& operacoes);
// The same for the debts of the month, from DEBITOESTADUAL or DEBITOMUNICIPAL.
void ImprimirDebitos(TMapa& mapa, const std::string& tabela);
// And for debts that the block has read itself, with the columns of these tables.
void ImprimirDebitos(TMapa& mapa, TnClientDataSet& debitos);

}  // namespace RptMapClosingMonthly
