/*
 * Joins a posting's standard history with its complement, looking the code up in a query that is
 * run once and then searched.
 */
#include "reports/conference/postinghistory.h"

std::string THistoricosCtb::Texto(const TField& codigo, const std::string& complemento) {
  if (!curHistorico.Active()) curHistorico.Executar();
  if (!curHistorico.FindKey({codigo.Value()})) return complemento;
  // Trim removes the joining space when either text is empty.
  return Trim(curHistorico["DESCRHISTCTB"].AsString() + " " + complemento);
}
