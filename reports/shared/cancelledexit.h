// A cancelled exit counts as one whose amounts are zero, for reports that read the postings' own tables. CANCELADA is '1'
// for it; one without a mark isn't cancelled.
#pragma once

#include "platform/platform.h"

// An amount as the exit's mark leaves it. The query calls the exits of LCTOFISSAI by the second name.
inline std::string ValorDaSaida(const std::string& valor, const std::string& saida = "L") {
  return "iif(" + saida + ".CANCELADA = '1', 0, " + valor + ")";
}

// The condition for rows of a further table that belong to a cancelled exit.
inline std::string DeSaidaCancelada(const std::string& tabela) {
  return "exists (select 1 from LCTOFISSAI S where S.CODIGOEMPRESA = " + tabela + ".CODIGOEMPRESA and S.CHAVELCTOFISSAI = " + tabela +
         ".CHAVELCTOFISSAI and S.CANCELADA = '1')";
}
