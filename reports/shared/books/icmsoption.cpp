/*
 * Builds the option query of a state, whose table and columns carry its two letters in their
 * names.
 */
#include "reports/shared/books/icmsoption.h"

std::string TabelaDoEstado(std::string_view tabela, std::string_view estado) {
  const bool letras = std::all_of(estado.begin(), estado.end(), [](char letra) { return letra >= 'A' && letra <= 'Z'; });
  if (estado.size() != 2 || !letras) throw Exception("Estado inválido: \"" + std::string(estado) + "\"");
  return std::string(tabela) + std::string(estado);
}

void TOpcaoICMS::SetEstado(const std::string& estado) {
  const std::string data = "DATAICMS" + estado;
  // Names can't be bound as parameters, so they are joined into the text; TabelaDoEstado raises on
  // a bad state before SetSQL gets the statement.
  curOpcaoICMS.SetSQL("select first 1 REGIMEAPURACAO, TIPOESTABELECIMENTO from " + TabelaDoEstado("OPCAOICMS", estado) +
                      " where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab and " + data + " <= :pData and APURAICMS" + estado +
                      " = '1' order by " + data + " desc");
}
