// The names of a company's establishments, for reports whose rows carry no more of one than its code:
//
//   TConsulta curFilial = EstabsDaEmpresa();  // as a member of the report
//   curFilial.Executar({FCodigoEmpresa});     // for each company
//   RepParam("RQuebra", "Filial: " + TnNomeEstab(curFilial, estab).Completo());
//
// A provider's result or the selection serves as well, if it has the columns CODIGOESTAB, NOMEESTAB and APELIDOESTAB.
#pragma once

#include <string>
#include <string_view>

#include "platform/appcore/sql.h"

struct TnNomeEstab {
  // That of the current row.
  explicit TnNomeEstab(const TnClientDataSet& linha);
  // Searches rows in the order of CODIGOESTAB. One that they lack has its code and no names.
  TnNomeEstab(TnClientDataSet& estabs, int codigo);

  // "0002  Establishment - Short name": what stands above an establishment's lines.
  std::string Completo() const;
  // "0002  Short name": what its line or total is called.
  std::string Curto() const;

  int Codigo = 0;
  std::string Nome, Apelido;
};

// The register's establishments of a company, which is the query's one value, in the order of their codes. A list such
// as "1;3..5" limits them.
TConsulta EstabsDaEmpresa(std::string_view codigos = {});
