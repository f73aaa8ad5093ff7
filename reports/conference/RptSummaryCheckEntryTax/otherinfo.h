// The other information of a document: named values, two to a line.
#pragma once

#include "reports/conference/RptSummaryCheckEntryTax/totals.h"

namespace RptSummaryCheckEntryTax {

class TOutrasInfo {
 public:
  // Entries are listed by `ordem`, those without it last, then by text, rate and value as they are written.
  void Adicionar(const std::string& ordem, const std::string& texto, const std::string& aliquota, const std::string& valor) {
    FEntradas.push_back({ordem, texto, aliquota, valor});
  }
  // `chave` is the document's, which a page repeats when the information goes on there.
  void Imprimir(const TnrwBaseDll& report, const std::string& chave);

 private:
  struct TEntrada {
    std::string ordem, texto, aliquota, valor;
    std::string Chave() const { return LowerCase(ordem + texto + ";" + aliquota + ";" + valor); }
    std::string Descricao() const;
  };
  std::vector<TEntrada> FEntradas;
};

}  // namespace RptSummaryCheckEntryTax
