// The state debits that an assessment has recorded, for the books that list them as the tax to pay.
#pragma once

#include "reports/shared/columns.h"

inline constexpr TColuna kColunasDebitos[] = {
    {"CODIGOIMPOSTO", "pNumero", TForma::Texto}, {"DATAVENCIMENTO", "pData", TForma::Data}, {"VALORDEBITO", "pValor"}};

class TDebitosEstaduais : public TConsulta {
 public:
  explicit TDebitosEstaduais(std::string_view ordem = "DATAVENCIMENTO;CODIGOIMPOSTO;VARIACAOIMPOSTO")
      : TConsulta(
            "select CODIGOIMPOSTO, VARIACAOIMPOSTO, DATAVENCIMENTO, VALORDEBITO from DEBITOESTADUAL where CODIGOEMPRESA = :pCodigoEmpresa"
            " and CODIGOESTAB = :pCodigoEstab and DATALCTOCTR between :pDataInicial and :pDataFinal and CHAVEORIGEM = :pChaveOrigem",
            ordem) {}

  // `origem` is the mark that the assessment leaves on its debits.
  void Carregar(int empresa, int estab, const TDatasPeriodo& dias, std::string_view origem) {
    Executar({empresa, estab, dias.Inicial, dias.Final, std::string(origem)});
  }
};
