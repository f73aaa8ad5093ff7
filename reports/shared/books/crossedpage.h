// The rest of a page crossed out: a diagonal of asterisks, a notice, and a second diagonal.
#pragma once

#include "platform/platform.h"

inline constexpr std::string_view kSemMovimento = "P E R Í O D O    S E M    M O V I M E N T O";
inline constexpr std::string_view kEmBranco = "            E M     B R A N C O            ";
inline constexpr std::string_view kReservado = "     E S P A Ç O     R E S E R V A D O     ";

struct TPaginaRiscada {
  int Secao;
  const char* Rotulo;    // the label that shows the notice, centred
  const char* Valor;     // the report value of a line
  int Fim = 0;           // a closing section, where it fits
  int Linhas = 24;       // of each diagonal
  int SegundasLinhas = 0;  // of the second one, where they differ
  int Primeira = 1;      // where the first diagonal begins; something else stands in the lines before
  int Passo = 3;         // blanks by which each line is further in
  int Deslocamento = 15; // steps between the notice and the second diagonal, beside the notice's length
  int SegundoPasso = 0;  // of the second diagonal, where it differs
  std::string_view Verso = kEmBranco;  // the notice on the empty back of a book's sheet
  bool DestacarVerso = true;           // "E M   B R A N C O" is larger and bold; false leaves the label's font alone
};

void ImprimirPaginaRiscada(const TnrwBaseDll& report, const TPaginaRiscada& pagina, std::string_view aviso = kSemMovimento);
