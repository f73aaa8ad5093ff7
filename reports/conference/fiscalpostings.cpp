/*
 * Tells the provider which origins to post, and takes the keys of the generated postings apart
 * into the texts of a line.
 */
#include "reports/conference/fiscalpostings.h"

void EscolherOrigens(TnDMPowerParam& provedor, const std::string& contabilizar) {
  constexpr std::pair<const char*, const char*> kOrigens[] = {
      {"1", "pEntrada"}, {"2", "pEntradaRet"}, {"3", "pSaida"}, {"4", "pDuplicataEnt"}, {"5", "pDuplicataSai"}};
  // Each parameter is set to 1 or 0, so no earlier choice remains: "13" turns on pEntrada and
  // pSaida and turns off the other three.
  for (const auto& [codigo, parametro] : kOrigens) provedor.SetParam(parametro, ContainsText(contabilizar, codigo) ? 1 : 0);
}

TOrigemLcto LerChaveOrigem(const std::string& chave, bool conferencia) {
  TOrigemLcto resultado;
  const bool movimento = Copy(chave, 1, 3) == "MOV";
  resultado.Origem = Copy(chave, movimento ? 4 : 1, 2);
  resultado.CodTabCtb = TabelaDaChave(chave);
  if (movimento) return resultado;
  // For DR, "DR000000123402" gives "1234-02". Other keys are one number from the third place on;
  // when checking, the 6 taken off are the two letters and the four digits of the table.
  if (SameText(resultado.Origem, "DP")) resultado.ChaveLcto = NumeroDaChave(chave, 9, 10) + "-" + Copy(chave, 19, 2);
  else if (SameText(resultado.Origem, "DR")) resultado.ChaveLcto = NumeroDaChave(chave, 3, 10) + "-" + Copy(chave, 13, 2);
  else resultado.ChaveLcto = NumeroDaChave(chave, 3, conferencia ? Length(chave) - 6 : Length(chave));
  return resultado;
}

TTextosLcto TextosDaOrigem(const TOrigemLcto& origem, const TMapLctoFisCtb& lcto, bool conferencia) {
  return {origem.Origem, origem.ChaveLcto, conferencia ? origem.CodTabCtb : SimNao(lcto.INFORMAR.AsInteger() == 2)};
}
