// The ICMS option of an establishment in a state that has a table of them: the books of SC and RS print by the regime
// that was in force.
#pragma once

#include "platform/platform.h"

// The table that a state has of its own: "TOTALICMS" and "SC". A text that is no state raises.
std::string TabelaDoEstado(std::string_view tabela, std::string_view estado);

class TOpcaoICMS {
 public:
  // Raises when the text is no state.
  void SetEstado(const std::string& estado);
  // Finds the latest option that assesses the tax, up to this date.
  void Carregar(int empresa, int estab, TDateTime data) { curOpcaoICMS.Executar({empresa, estab, data}); }
  // 0 when there is none.
  int Regime() const { return curOpcaoICMS["REGIMEAPURACAO"].AsInteger(); }
  int TipoEstabelecimento() const { return curOpcaoICMS["TIPOESTABELECIMENTO"].AsInteger(); }

 private:
  TConsulta curOpcaoICMS;
};
