// The demonstration of the taxable profit: the lines of the federal return's last ficha, with the totals of a period.
#pragma once

#include "platform/platform.h"
#include "platform/taxrules/lalur.h"
#include "reports/federal/RptBookLalurPartA/signing.h"

namespace RptBookLalurPartA {

class TDemonstracao {
 public:
  explicit TDemonstracao(const TnrwBaseDll& livro) : livro_(livro) {}

  // Computes the fichas of a company for the whole book.
  void Calcular(int imposto, int empresa, const TDatasPeriodo& faixa);
  // Takes the totals of a period; false when it has none.
  bool LerPeriodo(const TDatasPeriodo& periodo);
  void Imprimir(const TRequerimento& requerimento) const;

 private:
  struct TLinha {
    std::string Texto;
    Currency Geral, Rural;
    TAjusteLucro Ajuste;
  };
  static TLinha CriarLinha(int numero, int operacao, const std::string& historico, Currency geral, Currency rural);
  void FecharPaginaTexto(const TRequerimento& requerimento, bool com_titulo, bool ultima) const;
  void FecharPaginaGrafica(const TRequerimento& requerimento, bool com_titulo) const;
  void ImprimirTitulo(TAjusteLucro ajuste) const;
  void ImprimirLinha(const TLinha& linha) const;

  const TnrwBaseDll& livro_;
  int imposto_ = 0;
  TDateTime fim_periodo_;
  TnDMPowerParam FDMLivro{"TkTaxDpGerarLivroLalur"};
  std::vector<TLinha> linhas_;
};

}  // namespace RptBookLalurPartA
