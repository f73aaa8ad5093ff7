// The signature block of the accountant and of the responsible partner.
#pragma once

#include <string>

#include "platform/printengine/report.h"

struct TAssinaturas {
  int SecaoLinha;   // the names, under a line
  int SecaoDados;   // profession and registration
  int CodigoEmpresa = 0;
  int CodigoSocio = 0;      // 0: no partner signs
  bool AssinaContador = false;
  int CodigoContador = 0;   // 0: the company's responsible accountant
};

// Prints the block at the current position. Returns what is missing, empty when nothing is.
std::string ImprimeAssinaturas(TnrwReport& report, const TAssinaturas& signatures);
