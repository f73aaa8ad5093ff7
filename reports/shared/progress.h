// The step at work, shown beside the progress of a print until that ends, however it does.
#pragma once

#include "platform/platform.h"

class TProgresso {
 public:
  TProgresso(TnrwReport& relatorio, const std::string& passo) : relatorio_(relatorio) { Exibir(passo); }
  TProgresso(const TProgresso&) = delete;
  TProgresso& operator=(const TProgresso&) = delete;
  ~TProgresso() { Exibir(""); }
  void Exibir(const std::string& passo) { relatorio_.ExibirProgresso(passo); }

 private:
  TnrwReport& relatorio_;
};
