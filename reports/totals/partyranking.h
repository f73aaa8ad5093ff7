// The parties with the largest amounts of a period, as many as the user wants (pNumMaxPessoa), with their total and the
// signatures. Sales and purchases differ in what TConfig holds.
#pragma once

#include "reports/totals/signedstatement.h"

class TMaioresPessoas : public TDemonstrativoAssinado {
 public:
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 protected:
  struct TConfig {
    const char* Titulo;
    const char* TextoTotal;
    const char *Provedor, *Resultado;
    const char* Tipo;  // the parameter that tells the provider which kind of movement counts
    // Each establishment has a ranking of its own, with its signatures. Else the company has one, which stands for each of
    // its selected rows above the signatures, and prints nothing without movement.
    bool PorEstab = false;
  };
  TMaioresPessoas(TnrwReport& report, const TConfig& config) : TDemonstrativoAssinado(report, 10, 11), FConfig(config), FDM(config.Provedor) {}

 private:
  void LerParametros() override;
  void AjustarCabecalho() const;
  TPaginas Paginas() const override { return FConfig.PorEstab ? TPaginas::PorEstab : TPaginas::PorEmpresa; }
  void ImprimirEmpresa() override;
  bool TemDados() const override { return !cdsDados.IsEmpty(); }
  // Whether the signatures follow the ranking of the selection's current row.
  bool AssinaturasSeguem() const;
  void ImprimirLinha(const std::string& nome, const std::string& inscricao, const std::string& valor) const;

  const TConfig FConfig;
  TnDMPowerParam FDM;
  TnClientDataSet& cdsDados = FDM.FindComponent(FConfig.Resultado);
  int FNumMaxPessoas = 0;
};
