// The rest of a page crossed out: a diagonal of asterisks, a notice, and a second diagonal.
#pragma once

#include "platform/platform.h"

inline constexpr std::string_view kSemMovimento = "P E R Í O D O    S E M    M O V I M E N T O";
inline constexpr std::string_view kEmBranco = "            E M     B R A N C O            ";
inline constexpr std::string_view kReservado = "     E S P A Ç O     R E S E R V A D O     ";

//      **                    Primeira: the first line of the diagonal. Something else stands above it.
//         **                 Passo: blanks by which each line is further in
//            **              Linhas: the last one
//   P E R Í O D O   ...      the notice, centred on its label
//                         **             Deslocamento: steps before the second diagonal, beside the length of the notice
//                            **          SegundoPasso, SegundasLinhas: the same for this one
struct TPaginaRiscada {
  int Secao = 0;
  const char* Rotulo = "";  // the label that shows the notice
  const char* Valor = "";   // the report value of a line
  int Fim = 0;              // a closing section, where it fits
  bool FimNoTexto = false;  // the text layout closes the page too
  int Linhas = 24;
  int SegundasLinhas = 0;  // 0 for as many as the first diagonal has
  int Primeira = 1;
  int Passo = 3;
  int Deslocamento = 15;
  int SegundoPasso = 0;                // 0 for that of the first one
  std::string_view Verso = kEmBranco;  // the notice on the empty back of a book's sheet
  bool DestacarVerso = true;           // "E M   B R A N C O" is larger and bold; false leaves the label's font alone
};

void ImprimirPaginaRiscada(const TnrwBaseDll& report, const TPaginaRiscada& pagina, std::string_view aviso = kSemMovimento);
