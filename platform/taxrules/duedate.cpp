/*
 * Hands the holiday table, the tax, its variation and the date as keys to the "Vencimentos" reader
 * and returns its answer as a date.
 */
#include "platform/taxrules/duedate.h"

#include "platform/taxrules/options.h"

TDateTime CalcularDataVencimento(int tabela_feriado, int imposto, int variacao, TDateTime data) {
  TnOpcaoFiscal vencimentos("Vencimentos");
  vencimentos.SetChave("CodigoTabFeriado", tabela_feriado);
  vencimentos.SetChave("CodigoImposto", imposto);
  vencimentos.SetChave("VariacaoImposto", variacao);
  vencimentos.SetChave("Data", data);
  return vencimentos.AsDateTime("CalcularDataVencimento");
}
