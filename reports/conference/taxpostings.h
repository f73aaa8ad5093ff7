// The accounting postings that the taxes of a period generate, through the provider TkTaxDPContabilizacaoImposto: a
// run for each tax that the user chose.
#pragma once

#include <span>

#include "reports/conference/postingcheck.h"

// A choice of the parameter form, and the provider's parameter for it.
struct TOpcaoImposto {
  const char* Codigo;
  const char* Parametro;
};
// Readies the provider for a run of one tax. A code that is not among the choices posts none.
void EscolherImposto(TnDMPowerParam& provedor, std::span<const TOpcaoImposto> opcoes, const std::string& codigo);

// The tax that such a posting's CHAVEORIGEM names, and what a line calls it; some have no name.
int ImpostoDaChave(const std::string& chave);
std::string DescricaoImposto(int imposto);

// The postings that accounting already holds.
class TLctosGravados {
 public:
  // The query takes company, first and last day and CHAVEORIGEM; its order names the columns that tell a posting.
  TLctosGravados(std::string sql, std::string_view ordem) : curLctoCtb(std::move(sql), ordem) {}

  // At the start of each print.
  void IniciarPeriodo(TDateTime inicio, TDateTime fim);
  // `lcto` holds what the order names. A side without account is 0 there and in the query: accounting stores it as null or 0.
  // Postings that follow each other with the same origin cost one query.
  bool Existe(int empresa, const std::string& chave_origem, const TKeyValues& lcto);

 private:
  TConsulta curLctoCtb;
  TDateTime FDataInicial, FDataFinal;
  int FOldCodigoEmpresaCtb = 0;
  std::string FOldChaveOrigem;
};
