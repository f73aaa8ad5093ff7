/*
 * Nests two selects: the inner one sums the rows of each TIPOIMPOSTO, the outer one takes the
 * largest VALORCONTABILIMPOSTO of these sums.
 */
#include "reports/shared/cfopvalue.h"

std::string SelecionarCFOPs(const TStrings& colunas, const std::string& origem) {
  TStrings nomes, posicoes;
  for (const std::string& coluna : colunas) {
    // What follows the last space or dot names the column outside: "L.NUMERONF" gives NUMERONF.
    nomes.push_back(coluna.substr(coluna.find_last_of(" .") + 1));
    posicoes.push_back(std::to_string(nomes.size()));
  }
  const std::string por_cfop = " group by " + Join(posicoes, ", ");
  return "select " + Join(nomes, ", ") +
         ", max(VALORCONTABILIMPOSTO) VALORCONTABILIMPOSTO, sum(VALOREXVALORADICIONAL) VALOREXVALORADICIONAL from (select " + Join(colunas, ", ") +
         ", sum(LC.VALORCONTABILIMPOSTO) VALORCONTABILIMPOSTO, sum(LC.VALOREXVALORADICIONAL) VALOREXVALORADICIONAL from " + origem + por_cfop +
         ", LC.TIPOIMPOSTO)" + por_cfop;
}
