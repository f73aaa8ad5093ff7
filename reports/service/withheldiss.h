// The ISS withheld at source from service invoices: by the customers of an establishment from its exits, and
// by the establishment from its entries. What counts as withheld, all books of services take from here: of an exit it
// counts once, whatever lines the invoice has, and nothing of a cancelled one.
#pragma once

#include "platform/platform.h"

// The query of an establishment's entries with withheld ISS over some days: of the records R, with their CFOP C and the
// other party P, those that count for it. A report names its columns, and what else it asks of a record.
std::string SelecionarEntradasRetidas(const std::string& colunas, const std::string& condicao = {});
// The same for its exits: of the records R, with their posting S. A book that counts them on another day than that of the
// posting joins what holds the date.
std::string SelecionarSaidasRetidas(const std::string& colunas, const std::string& juncoes = {}, const std::string& data = "R.DATALCTOFIS");

struct TValorRetido {
  Currency Base, Valor;
};
// A line of an invoice, with the most that can have been withheld from it.
struct TLinhaTributada {
  Currency Aliquota;
  TValorRetido Limite;
};
// What was withheld from an invoice, line by line. It belongs to the rate that makes this value of this base; where none or
// several do, to all lines. In their order each takes up to its own amounts, and the last one the rest.
std::vector<TValorRetido> RepartirRetido(TValorRetido retido, const std::vector<TLinhaTributada>& linhas);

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

  // Date, base and value withheld from the exit of this posting key, if any were. A cancelled one is the caller's
  // to leave out.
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
