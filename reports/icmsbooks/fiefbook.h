// The ICMS assessment book of MT and MA: the grid shows the totals of whole months, the assessment comes with its own
// titles, and the tax to pay is what it has recorded as debits of the state.
#pragma once

#include "reports/icmsbooks/statedebits.h"
#include "reports/icmsbooks/stateicmsbook.h"

class TLivroICMSFief : public TLivroICMSEstado {
 protected:
  TLivroICMSFief(TnrwReport& report, TConfigLivroEstado estado) : TLivroICMSEstado(report, DeFief(std::move(estado))) {}

  TMovimentoCFOP LerMovimento() override { return LerTotaisDosMeses(); }
  void ImprimirApuracao() override {
    ListarResumoComTitulos(FDM.FindComponent("cdsApuracao"), "CodigoOperacao", "Valor");
    cdsRecolhimento.Carregar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado, Format("FI-ICMS%sFIEF", {FConfigEstado.Estado}));
    ListarImpostoRecolher(cdsRecolhimento, [this] { PreencherValores(*this, cdsRecolhimento, kColunasDebitos); });
  }

 private:
  static TConfigLivroEstado DeFief(TConfigLivroEstado config) {
    config.PaginasRecolher = 0;
    config.OmitirEstado = true;
    return config;
  }

  TDebitosEstaduais cdsRecolhimento;
};
