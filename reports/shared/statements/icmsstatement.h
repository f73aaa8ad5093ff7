// The monthly ICMS statement of a state: its assessment provider runs for each selected establishment, and
// the results print block by block. A state's report gives its provider, sections and blocks.
#pragma once

#include "reports/shared/blocks/blocks.h"

// When the next establishment begins on a page of its own.
enum class TQuebraEstab {
  Pedida,       // when the user asks for it
  PorEmpresa,   // then, and always where the company changes
  Nenhuma,
};

class TDemonstrativoICMS : public TnrwBaseDll {
 public:
  void ImprimirInterno() override;

 protected:
  struct TEstado {
    std::string_view Provedor;
    TQuebraEstab Quebra;
    TBlocos::TSecoes Secoes;
  };
  TDemonstrativoICMS(TnrwReport& report, TEstado estado) : TnrwBaseDll(report), estado_(estado), FDM(estado.Provedor), Blocos(*this, estado.Secoes) {}

  virtual void ImprimirBlocos() = 0;
  // Further parameters of the provider, beside the start date and the establishment.
  virtual void DefinirParametros(TnDMPowerParam&) {}

  // A result of the provider's last run, at its first row.
  TnClientDataSet& Dados(std::string_view componente) { return FDM.FindComponent(componente); }

 private:
  void ImprimirEstab(TnCabecalhoRelatorio& cabecalho);
  void QuebrarEstab(const TnClientDataSet& proximo) const;

  TEstado estado_;
  int FCodigoEmpresa = 0;

 protected:
  TnDMPowerParam FDM;
  TBlocos Blocos;
  TDateTime FDataInicial, FDataFinal;
  bool FOmitirVlrZerado = false;
};
