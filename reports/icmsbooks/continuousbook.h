// The state assessment book of SP, RN and CE: the assessment goes on below the entries and exits, on the same page.
#pragma once

#include "reports/icmsbooks/stateicmsbook.h"

class TLivroICMSContinuo : public TLivroICMSEstado {
 protected:
  TLivroICMSContinuo(TnrwReport& report, TConfigLivroEstado estado)
      : TLivroICMSEstado(report, std::move(estado), {.PaginaRiscada = {.Fim = kFimBloco}}) {}

  static constexpr TDirecaoGrade kEntradasCorridas{"Entradas", "Crédito", "Creditado", "Total Geral Entradas"};
  static constexpr TDirecaoGrade kSaidasCorridas{"Saídas", "Débito", "Debitado", "Total Geral Saídas"};

  void ImprimirPeriodo() override;

  void ImprimirDirecao(const TDirecaoGrade& direcao, const TLinhasCFOP& linhas, bool totais_em_negrito = true);
  // The titles above its lines.
  virtual void AbrirGrade(const TDirecaoGrade& /*direcao*/, const TGradeCFOP& grade, const TLinhasCFOP& linhas) { IniciarGrade(grade, linhas); }
  // The titles of a summary; its own one returns on the next pages.
  void AbrirResumo(std::string_view titulo);
  // The state debits of the period, as RN and CE list them.
  void ImprimirDebitosEstaduais(const char* resultado);
};
