// The state assessment book of MG, DF, RJ and BA: its grid shows the postings of the period.
#pragma once

#include "reports/icmsbooks/stateicmsbook.h"

class TLivroICMSLancamentos : public TLivroICMSEstado {
 protected:
  TLivroICMSLancamentos(TnrwReport& report, TConfigLivroEstado estado, TLeituraCFOP leitura = {.CodigoInteiro = true})
      : TLivroICMSEstado(report, std::move(estado)), FLeitura(leitura) {}

  TMovimentoCFOP LerMovimento() override { return LerDias(FPeriodo.Apurado); }
  TMovimentoCFOP LerDias(const TDatasPeriodo& dias) {
    FDMFisco.Executar(FCodigoEmpresa, FCodigoEstab, dias);
    return LerLancamentos(FDMFisco, FLeitura);
  }

  TLancamentosICMS FDMFisco;

 private:
  const TLeituraCFOP FLeitura;
};
