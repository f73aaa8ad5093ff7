// Statements of companies that end with the signatures of the accountant and of the partners, as far as the user asks
// for them in pAssinCont, pCodigoCont and pAssinSocio. What is missing for them becomes a message.
//
// A report derives from TDemonstrativoAssinado and sets FDataFinal: the partners in office on that day sign. Each
// company begins a page, unless the report has them follow each other.
#pragma once

#include "reports/shared/companywalk.h"

class TDemonstrativoAssinado : public TPercursoEmpresas {
 protected:
  // The sections of the names and of the registrations; 0 where the names stand alone.
  TDemonstrativoAssinado(TnrwReport& report, int secao_linha, int secao_dados)
      : TPercursoEmpresas(report), secao_linha_(secao_linha), secao_dados_(secao_dados) {}

  void LerParametros() override;
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void EncerrarEmpresa() override;
  // Whether the company has anything to sign.
  virtual bool TemDados() const { return true; }
  // Makes room for the last line of a company together with the signatures: these never stand alone on a page.
  void ReservarAssinaturas(int ultima_linha) const;

  int FAssinSocio = 0;

 private:
  bool Assina() const { return RepParamBoolean("pAssinCont") || FAssinSocio > 0; }

  const int secao_linha_, secao_dados_;
};
