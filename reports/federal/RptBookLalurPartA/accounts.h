// Part B of the LALUR: the accounts of values that will adjust the profit of future periods, with their movements.
#pragma once

#include "reports/federal/RptBookLalurPartA/signing.h"

namespace RptBookLalurPartA {

class TContasParteB {
 public:
  explicit TContasParteB(const TnrwBaseDll& livro) : livro_(livro) {}

  // False when the company has neither accounts nor movements.
  bool Carregar(int imposto, int empresa, const TDatasPeriodo& faixa);
  // Each account on a page of its own. One that holds nothing is left out.
  void Imprimir(const TRequerimento& requerimento);

 private:
  bool ImprimirConta(const TRequerimento& requerimento);
  void ImprimirMovimento(Currency& saldo);

  const TnrwBaseDll& livro_;
  TnDMPowerParam FDMLivroLalur{"TkTaxDpGerarLivroLalur"};
  TnClientDataSet& cdsLalurMov = FDMLivroLalur.FindComponent("cdsCab");    // the accounts
  TnClientDataSet& cdsSaldoLalur = FDMLivroLalur.FindComponent("cdsMov");  // the movements of the current one
};

}  // namespace RptBookLalurPartA
