/*
 * Runs a payroll provider for one establishment and period, and adds up the amounts that it leaves
 * in a local table.
 */
#include "reports/shared/payroll.h"

Currency ApurarFolha(std::string_view provedor, const std::string& regra, int empresa, int estab, TDateTime inicio, TDateTime fim) {
  // The provider adds its rows to a table that it is handed.
  TnClientDataSet totais({{"CodigoEmpresa", ftInteger},
                          {"CodigoEstab", ftInteger},
                          {"CodigoOperacaoFis", ftFloat},
                          {"DataTotal", ftDate},
                          {"Seq", ftInteger},
                          {"ValorTotal", ftFloat},
                          {"ValorTexto", ftString, 25}});
  // The provider gets the table only through this handle, so both must live until Executar has
  // returned.
  const TReferencia referencia(totais);
  TnDMPowerParam folha(provedor);
  folha.SetParam("pRegra", regra);
  folha.SetParam("pCodigoOperacaoFis", 1);
  folha.SetParam("pCdsTotalRef", referencia.Handle());
  folha.Executar(empresa, estab, inicio, fim);
  Currency soma;
  // Adds every row, whatever its operation or date; no rows give zero.
  for (totais.First(); !totais.Eof(); totais.Next()) soma += totais["ValorTotal"].AsCurrency();
  return soma;
}
