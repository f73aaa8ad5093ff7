// The assessment of a closed period: debits, credits and balances, a line for each operation of the tax.
#pragma once

#include "platform/platform.h"

namespace RptBookAssessmentIPI {

// The sections of the blocks behind the grids.
constexpr int kTexto = 12, kTituloBloco = 13, kLinhaBloco = 14, kFimBloco = 15;

class TResumoIPI {
 public:
  explicit TResumoIPI(const TnrwBaseDll& livro) : livro_(livro) {}

  void Imprimir(int empresa, int estab, TDateTime periodo);

 private:
  struct TLinha {
    int Ordem;
    int Operacao;
    std::string Descricao;
    Currency Valor;
  };
  std::vector<TLinha> Carregar(int empresa, int estab, TDateTime periodo);

  const TnrwBaseDll& livro_;
  TConsulta curTotalIPI{
      "select O.CODIGOOPERACAOFIS, O.DESCROPERACAOFIS, T.VALORTOTAL from OPERACAOFIS O left join TOTALIPI T"
      " on T.CODIGOOPERACAOFIS = O.CODIGOOPERACAOFIS and T.CODIGOEMPRESA = :CodigoEmpresa and T.CODIGOESTAB = :CodigoEstab"
      " and T.DATATOTAL = :DataPeriodo where CODIGOGRUOPERACAOFIS = 7",
      "CODIGOOPERACAOFIS"};
};

}  // namespace RptBookAssessmentIPI
