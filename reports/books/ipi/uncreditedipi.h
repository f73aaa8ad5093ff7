// The IPI of entries that gives no credit, which the registers tell below a document.
#pragma once

#include <unordered_set>

#include "platform/platform.h"

class TIPINaoCreditado {
 public:
  // Reads the details of a period: company, establishment, first and last day.
  void Ler(const std::vector<Variant>& periodo);
  // One text for each detail of a posting's CFOP and tax, as the registers have columns for it.
  TStrings Textos(const TField& chave, int imposto, const std::string& cfop);

 private:
  TConsulta cdsCFOPICMSSP{
      "select L.CHAVELCTOFISENT, L.TIPOIMPOSTO, L.CODIGOCFOP, L.ALIQIMPOSTO, L.OUTRAS from LCTOFISENTCFOPDET L"
      " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pDataIni and :pDataFim"
      " order by L.CHAVELCTOFISENT, L.CODIGOCFOP, L.ALIQIMPOSTO, L.TIPOIMPOSTO"};
  std::unordered_set<std::int64_t> lancamentos_;  // the few that have some
};
