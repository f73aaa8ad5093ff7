/*
 * Builds the queries on tables whose names end in a state's abbreviation, and groups the rows of
 * totals into entries. Both SetEstado methods put the state into the SQL text through
 * TabelaDoEstado, so they must run before their query is executed.
 */
#include "reports/icmsbooks/statetables.h"

std::string TabelaDoEstado(std::string_view tabela, std::string_view estado) {
  // A table name can't be a bound parameter, so only two capitals from A to Z pass: "SC" does,
  // "sc" and "S1" raise.
  const bool letras = std::all_of(estado.begin(), estado.end(), [](char letra) { return letra >= 'A' && letra <= 'Z'; });
  if (estado.size() != 2 || !letras) throw Exception("Estado inválido: \"" + std::string(estado) + "\"");
  return std::string(tabela) + std::string(estado);
}

void TOpcaoICMS::SetEstado(const std::string& estado) {
  const std::string data = "DATAICMS" + estado;
  curOpcaoICMS.SetSQL("select first 1 REGIMEAPURACAO, TIPOESTABELECIMENTO from " + TabelaDoEstado("OPCAOICMS", estado) +
                      " where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab and " + data + " <= :pData and APURAICMS" + estado +
                      " = '1' order by " + data + " desc");
}

void TTotaisICMS::SetEstado(const std::string& estado, const std::string& condicao) {
  SetSQL("select DATATOTAL, SEQ, CODIGOOPERACAOFIS, VALORTEXTO, VALORTOTAL from " + TabelaDoEstado("TOTALICMS", estado) +
         " where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab and DATATOTAL between :pDataInicial and :pDataFinal and " +
         condicao + " order by DATATOTAL, SEQ, CODIGOOPERACAOFIS");
}

bool TTotaisICMS::NaMesmaEntrada() {
  const auto entrada = [this] { return std::pair((*this)["DATATOTAL"].AsDateTime(), (*this)["SEQ"].AsInteger()); };
  // Taken before Next, since the fields then read the new row. Rows with SEQ 1, 1, 2 on one date
  // give true, then false.
  const auto atual = entrada();
  Next();
  return !Eof() && entrada() == atual;
}
