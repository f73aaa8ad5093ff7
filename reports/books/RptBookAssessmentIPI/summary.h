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
  // Every operation of the summary, also without an amount. The totals are read once, not once for each operation.
  TConsulta curTotalIPI{
      "select O.CODIGOOPERACAOFIS, O.DESCROPERACAOFIS, sum(T.VALORTOTAL) VALORTOTAL from OPERACAOFIS O"
      " join (select CODIGOOPERACAOFIS, VALORTOTAL from TOTALIPI where CODIGOEMPRESA = :CodigoEmpresa and CODIGOESTAB = :CodigoEstab"
      " and DATATOTAL = :DataPeriodo union all select CODIGOOPERACAOFIS, null from OPERACAOFIS where CODIGOGRUOPERACAOFIS = 7) T"
      " on T.CODIGOOPERACAOFIS = O.CODIGOOPERACAOFIS where O.CODIGOGRUOPERACAOFIS = 7 group by 1, 2",
      "CODIGOOPERACAOFIS"};
};

}  // namespace RptBookAssessmentIPI
