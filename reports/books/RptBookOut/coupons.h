// The fiscal coupons of a day, as one line for each CFOP, tax and rate.
#pragma once

#include <unordered_set>

#include "reports/books/fiscalrows.h"

namespace RptBookOut {

inline bool EhCupom(const TMapLancamento& lancamento) { return lancamento.CDModelo.AsString() == "2D"; }

class TCupons {
 public:
  // The postings that the dataset shows, with the coupons of each day joined. A joined line bears the first and the
  // last number of its day. The result stays valid until the next call.
  TnClientDataSet& Agrupar(TnClientDataSet& lancamentos, int empresa, const TDatasPeriodo& dias);
  // Makes the lines of a day one document, as lines of one posting. Comes after what tells the postings apart.
  void UnirDocumentos();
  // Their postings: those of a day have one that stands for all.
  const TLancamentosJuntos& Juntos() const { return juntos_; }
  // Whether a document holds the coupons of several parties: it names none, and has no one's history.
  bool DeVariasPessoas(const TMapLancamento& documento) const { return de_varias_pessoas_.contains(documento.ChaveLcto.AsLargeInt()); }

 private:
  struct TCupom {
    std::int64_t Lancamento;
    std::string Pessoa;
  };
  void IniciarLinha(const TMapLancamento& cupom, const TMapLancamento& linha);
  void Juntar(const TMapLancamento& cupom);

  TnClientDataSet agrupados_;
  std::map<TStrings, TCupom> primeiros_;  // of each day
  TLancamentosJuntos juntos_;
  std::unordered_set<std::int64_t> de_varias_pessoas_;
  TConsulta curNumeros{
      "select L.CODIGOESTAB, L.DATALCTOFIS, min(L.NUMERONF) NUMERONFMIN, max(L.NUMERONF) NUMERONFMAX from LCTOFISSAI L"
      " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CDMODELO = '2D' and L.DATALCTOFIS between :pDataInicial and :pDataFinal"
      " group by L.DATALCTOFIS, L.CODIGOESTAB",
      "CODIGOESTAB;DATALCTOFIS"};
};

}  // namespace RptBookOut
