// The ICMS of a period by the day on which it is due, own tax and substitution tax apart: Anexo X of the book of RS.
#pragma once

#include "reports/icmsbooks/statetables.h"

namespace RptBookAssessmentIcmsRS {

class TAnexoX {
 public:
  static constexpr int kTitulo = 20;

  explicit TAnexoX(const TnrwBaseDll& livro) : livro_(livro) {}

  void SetEstado(const std::string& estado) { curAnexoX.SetEstado(estado, "CODIGOOPERACAOFIS in (1532, 1570, 1571, 1572, 1573, 1574)"); }
  // Reads a period; false when it has no such tax.
  bool Carregar(int empresa, int estab, const TDatasPeriodo& dias);
  // Behind the title, which the next pages repeat.
  void ImprimirVencimentos() const;

 private:
  struct TVencimento {
    Currency Proprio, SubTribut;
    std::string CNPJ;
  };

  bool ExisteSubTributUnica(const TDatasPeriodo& dias) const;
  void SomarEntradas();
  TDateTime VencimentoProprio(TDateTime inicio, TDateTime fim) const;

  const TnrwBaseDll& livro_;
  int empresa_ = 0, estab_ = 0;
  bool com_subst_ = false;
  TTotaisICMS curAnexoX;
  TDateTime vencimento_proprio_;  // of the period
  std::map<TDateTime, TVencimento> vencimentos_;
  Currency total_;
};

}  // namespace RptBookAssessmentIcmsRS
