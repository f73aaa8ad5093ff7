// The fiscal coupons of a day, as one line for each CFOP, tax and rate.
#pragma once

#include "reports/books/fiscalrows.h"

namespace RptBookOut {

inline bool EhCupom(const TMapLancamento& lancamento) { return lancamento.CDModelo.AsString() == "2D"; }

class TCupons {
 public:
  // The postings that the dataset shows, with the coupons of each day joined. A joined line bears the first and the
  // last number of its day. The result stays valid until the next call.
  TnClientDataSet& Agrupar(TnClientDataSet& lancamentos, int empresa, const TDatasPeriodo& dias);
  // Their postings: those of a day have one that stands for all.
  const TLancamentosJuntos& Juntos() const { return juntos_; }

 private:
  TnClientDataSet agrupados_;
  TLancamentosJuntos juntos_;
  TConsulta curNumeros{
      "select L.CODIGOESTAB, L.DATALCTOFIS, min(L.NUMERONF) NUMERONFMIN, max(L.NUMERONF) NUMERONFMAX from LCTOFISSAI L"
      " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CDMODELO = '2D' and L.DATALCTOFIS between :pDataInicial and :pDataFinal"
      " group by L.DATALCTOFIS, L.CODIGOESTAB",
      "CODIGOESTAB;DATALCTOFIS"};
};

}  // namespace RptBookOut
