// The monthly ICMS statement of a state, printed block by block. A state's report gives its provider, sections
// and blocks; columns that several states show alike are in icmscolumns.h.
//
// Each company begins a page, and each of its establishments where the user asks for it.
#pragma once

#include "reports/icmsstatements/blocks.h"
#include "reports/shared/statement.h"

class TDemonstrativoICMS : public TDemonstrativo {
 protected:
  struct TEstado {
    const char* Provedor = "";  // none where the report overrides Provedor
    TBlocos::TSecoes Secoes = {};
    bool ProvedorOmiteZerados = false;  // rows without amounts don't even arrive
    // Where the user has no say. Establishments that follow each other stand each under its own header.
    std::optional<TPaginas> Paginas = {};
  };
  TDemonstrativoICMS(TnrwReport& report, TEstado estado) : TDemonstrativo(report), estado_(estado), Blocos(*this, estado.Secoes) {}

  virtual void ImprimirBlocos() = 0;
  // Begins an establishment that follows another on the page, where the header, the title of its first block and these sections
  // fit. The result is false where it begins a page.
  bool ContinuarPagina(int titulos, TVezes linhas);

  std::string Provedor() const override { return estado_.Provedor; }
  void LerParametros() override;
  void PrepararProvedor() override;
  void ImprimirEstab() override;
  void IniciarPagina() override { Blocos.Titulos.IniciarPagina(); }
  TPaginas Paginas() const override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override;

  // Whether the user wants this line of an assessment left out. Headings have the operation code 0, and stay.
  bool OmiteOperacao(const TField& codigo, const TField& valor) const { return FOmitirVlrZerado && codigo.AsInteger() != 0 && valor.AsFloat() == 0; }

 private:
  TEstado estado_;

 protected:
  TBlocos Blocos;
  bool FOmitirVlrZerado = false;
};
