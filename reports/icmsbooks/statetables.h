// What SC and RS keep in ICMS tables of their own, for the books that print by it: the option of an establishment, and
// the totals of its assessment.
#pragma once

#include "platform/platform.h"

// The table of a state: "TOTALICMS" and "SC". A text that is no state raises.
std::string TabelaDoEstado(std::string_view tabela, std::string_view estado);

class TOpcaoICMS {
 public:
  void SetEstado(const std::string& estado);
  // Finds the latest option that assesses the tax, up to this date.
  void Carregar(int empresa, int estab, TDateTime data) { curOpcaoICMS.Executar({empresa, estab, data}); }
  // 0 when there is none.
  int Regime() const { return curOpcaoICMS["REGIMEAPURACAO"].AsInteger(); }
  int TipoEstabelecimento() const { return curOpcaoICMS["TIPOESTABELECIMENTO"].AsInteger(); }

 private:
  TConsulta curOpcaoICMS;
};

// Rows of CODIGOOPERACAOFIS, VALORTEXTO and VALORTOTAL, of which several make an entry:
//   while (!totais.Eof()) {
//     do ... while (totais.NaMesmaEntrada());
//   }
class TTotaisICMS : public TConsulta {
 public:
  // `condicao` picks the rows of an establishment and a period.
  void SetEstado(const std::string& estado, const std::string& condicao);
  // Goes to the next row, and tells whether it belongs to the same entry.
  bool NaMesmaEntrada();
};
