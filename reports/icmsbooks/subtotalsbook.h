// The state assessment book of MS, ES and SE: the lines of its grid show code and account only, the totals by origin
// stand in lines of their own below them, and a direction without movement is told.
#pragma once

#include "reports/icmsbooks/stateicmsbook.h"

class TLivroICMSSubtotais : public TLivroICMSEstado {
 protected:
  // `casas` stand behind the digit of an origin.
  TLivroICMSSubtotais(TnrwReport& report, TConfigLivroEstado estado, const char* casas = ".00");

  void ImprimirMovimento() override;
  TMovimentoCFOP LerMovimento() override { return LerTotaisDosMeses(); }

  // The assessment of MS and ES: lines in the order of the provider, each block under its title. The amounts of some
  // operations stand in the auxiliary column.
  void ListarResumo(TnClientDataSet& apuracao, std::span<const TBlocoApuracao> blocos, std::span<const TFaixa> auxiliares);

 private:
  struct TDirecao;
  static const TDirecao kEntradasPorOrigem, kSaidasPorOrigem;

  static TConfigLivroEstado DeSubtotais(TConfigLivroEstado config);

  void ListarSeparado(const TDirecao& direcao, const TLinhasCFOP& linhas);
  void ListarConjunto(const TMovimentoCFOP& movimento);
  void ImprimirGrade(const TDirecao& direcao, const TLinhasCFOP& linhas);

  const char* FCasas;
};
