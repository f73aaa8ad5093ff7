/*
 * Asks the fiscal option "Cotacoes" for a quotation date by kind and date; a null answer leaves
 * the date unchanged.
 */
#include "platform/taxrules/quotation.h"

#include "platform/taxrules/options.h"

TDateTime RetornaDataValidaCotacao(int tipo_cotacao, TDateTime data) {
  TnOpcaoFiscal cotacoes("Cotacoes");
  cotacoes.SetChave("TipoCotacao", tipo_cotacao);
  cotacoes.SetChave("Data", data);
  const Variant valida = cotacoes.Perguntar("RetornaDataValidaCotacao");
  return valida.IsNull() ? data : valida.AsDateTime();
}
