// The monthly ICMS statement of a state, printed block by block. A state's report gives its provider, sections
// and blocks.
#pragma once

#include "reports/shared/blocks/blocks.h"
#include "reports/shared/statements/statement.h"

// When the next establishment begins on a page of its own.
enum class TQuebraEstab {
  Pedida,       // when the user asks for it
  PorEmpresa,   // then, and always where the company changes
  Nenhuma,
};

class TDemonstrativoICMS : public TDemonstrativo {
 protected:
  struct TEstado {
    const char* Provedor;
    TQuebraEstab Quebra;
    TBlocos::TSecoes Secoes;
  };
  TDemonstrativoICMS(TnrwReport& report, TEstado estado) : TDemonstrativo(report), estado_(estado), Blocos(*this, estado.Secoes) {}

  virtual void ImprimirBlocos() = 0;

  std::string Provedor() const override { return estado_.Provedor; }
  void Preparar() override;
  void ImprimirEstab() override;
  // New pages repeat the column titles of the block; a state that does without them overrides this.
  void IniciarPagina() override { Blocos.ImprimirRepetidos(); }
  bool ComecaPagina(const TnClientDataSet& proximo) const override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override;

 private:
  TEstado estado_;

 protected:
  TBlocos Blocos;
  TDateTime FDataInicial, FDataFinal;
  bool FOmitirVlrZerado = false;
};
