// The signature block of the accountant and of the company's partners.
#pragma once

#include <string>

#include "platform/printengine/report.h"

struct TAssinaturas {
  int SecaoLinha;    // the names, under a line
  int SecaoDados;    // profession and registration
  int SecaoFim = 0;  // closes a page that the block no longer fits on; 0 for none
  int CodigoEmpresa = 0;
  int AssinSocio = 0;   // the user's choice: 1 the responsible partner, 2 all partners, else none
  TDateTime Data = {};  // the partners in office on this date sign; date zero asks for no date
  bool AssinaContador = false;
  int CodigoContador = 0;      // 0: the company's responsible accountant
  bool Redimensionar = false;  // labels widen to names that are longer
};

// Prints the block at the current position. Returns what is missing, empty when nothing is.
std::string ImprimeAssinaturas(TnrwReport& report, const TAssinaturas& signatures);
