// The history texts of accounting postings.
#pragma once

#include "platform/platform.h"

class THistoricosCtb {
 public:
  // The standard history of that code followed by the posting's own complement, which stands alone when the
  // code is unknown.
  std::string Texto(const TField& codigo, const std::string& complemento);

 private:
  // Read at the first question.
  TConsulta curHistorico{"select CODIGOHISTCTB, DESCRHISTCTB from HISTORICOCTB", "CODIGOHISTCTB"};
};
