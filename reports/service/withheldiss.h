// The ISS withheld at source from service invoices: by the customers of an establishment from its exits, and by the
// establishment from its entries.
#pragma once

#include "platform/platform.h"

// The query of an establishment's entries with withheld ISS over some days: of the records R, with their CFOP C and the
// other party P, those that count for it. A report names its columns, and what else it asks of a record.
std::string SelecionarEntradasRetidas(const std::string& colunas, const std::string& condicao = {});

struct TRetidoISS {
  TDateTime Data;
  Currency Base, Valor;
  std::int64_t Numero = 0;
  std::string Especie = {}, Serie = {};
  std::string Pessoa = {}, CNPJ = {}, Municipio = {}, UF = {};  // the other party
  std::int64_t CodigoCFOP = 0;                                  // of an entry, with its accounting value
  Currency Contabil = {};
};

class TRetencoesISS {
 public:
  // Reads the establishment's records of the range.
  void Carregar(int empresa, int estab, const TDatasPeriodo& dias);

  // Date, base and value withheld from the exit of this posting key, if any were. A cancelled exit can have them too, and
  // they don't count.
  std::optional<TRetidoISS> DaSaida(const Variant& chave);
  // The entries of a period with withheld ISS. Where the report shows progress, the user can stop the walk.
  std::vector<TRetidoISS> DasEntradas(const TDatasPeriodo& dias, TnrwReport* progresso = nullptr);

  // Empty when the city is not registered.
  std::string NomeMunicipio(const TField& estado, const TField& codigo);

 private:
  TConsulta curSaidasRet{
      "select CHAVELCTOFISSAI, VALORISSQN, BASECALCULOISSQN, DATALCTOFIS from LCTOFISSAIRETIDO where CODIGOEMPRESA = :CodigoEmpresa"
      " and CODIGOESTAB = :CodigoEstab and DATALCTOFIS between :DataInicial and :DataFinal and VALORISSQN <> 0",
      "CHAVELCTOFISSAI"};
  TConsulta curEntradasRet{
      SelecionarEntradasRetidas("R.DATALCTOFIS, R.NUMERONF, R.ESPECIENF, R.SERIENF, R.CODIGOCFOP, R.VALORCONTABIL, R.BASECALCULOISSQN, R.VALORISSQN,"
                                " P.NOMEPESSOA, P.INSCRFEDERAL, P.SIGLAESTADO, P.CODIGOMUNIC"),
      "DATALCTOFIS;NUMERONF;ESPECIENF;SERIENF"};
  TConsulta curMunicipio{"select SIGLAESTADO, CODIGOMUNIC, NOMEMUNIC from MUNICIPIO", "SIGLAESTADO;CODIGOMUNIC"};
};
