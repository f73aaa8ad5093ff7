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
    bool EstabsSeguidos = false;        // the establishments of a company share pages whatever the user asks
  };
  TDemonstrativoICMS(TnrwReport& report, TEstado estado) : TDemonstrativo(report), estado_(estado), Blocos(*this, estado.Secoes) {}

  virtual void ImprimirBlocos() = 0;

  std::string Provedor() const override { return estado_.Provedor; }
  void LerParametros() override;
  void PrepararProvedor() override;
  void ImprimirEstab() override;
  void IniciarPagina() override { Blocos.Titulos.IniciarPagina(); }
  TPaginas Paginas() const override { return !estado_.EstabsSeguidos && RepParamBoolean("pQuebra") ? TPaginas::PorEstab : TPaginas::PorEmpresa; }
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}, .SecaoTitulos = 9}; }

  // Whether the user wants this line of an assessment left out. Headings have the operation code 0, and stay.
  bool OmiteOperacao(const TField& codigo, const TField& valor) const { return FOmitirVlrZerado && codigo.AsInteger() != 0 && valor.AsFloat() == 0; }

 private:
  TEstado estado_;

 protected:
  TBlocos Blocos;
  bool FOmitirVlrZerado = false;
};
