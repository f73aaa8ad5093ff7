// The register of parties, for reports whose rows carry no more of a party than its code.
//
//   TnUtilPessoa pessoas;
//   if (pessoas.EncontrarPessoaPorCodigo(codigo)) nome = pessoas.GetValorCampo("NOMEPESSOA").AsString();
#pragma once

#include <string_view>

#include "platform/appcore/sql.h"

class TnUtilPessoa {
 public:
  // Whether there is such a party, whose fields can then be read. Asking again for the same one costs nothing.
  bool EncontrarPessoaPorCodigo(int codigo);
  // A column of PESSOA; null when the party was not found.
  TField GetValorCampo(std::string_view campo) { return curPessoa[campo]; }

 private:
  TConsulta curPessoa{"select * from PESSOA where CODIGOPESSOA = :pCodigoPessoa"};
  int atual_ = 0;
};
