// The notes that explain lines of a state's assessment: those of the other operations that the user has entered.
#pragma once

#include "reports/shared/operations.h"

struct TNotasLinha {
  TFaixa Linhas;
  TFaixa Operacoes = {};  // whose notes stand under these lines; none for those of a line's own operation
};

struct TConfigNotas {
  std::vector<TNotasLinha> Linhas = {};  // the first one that holds a line counts, with those of the same lines behind it
  int Recuo = 4;
  bool Vazias = false;  // amounts without a note are shown too
};

class TNotasApuracao {
 public:
  TNotasApuracao(std::string_view estado, TConfigNotas config);

  void Carregar(int empresa, int estab, const TDatasPeriodo& dias);
  // Hands over each note of a line, indented, with its amount.
  void Listar(int linha, const std::function<void(const std::string& nota, const std::string& valor)>& imprimir);

 private:
  TConfigNotas config_;
  TConsulta curOutraOper;
};
