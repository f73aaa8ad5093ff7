// Listings of what is configured per CFOP: the user's filters, and the fiscal operations attached to the CFOPs of each
// selected establishment.
#pragma once

#include "reports/shared/companywalk.h"

// The condition of the user's filters pCodigoOperacaoFis, pCodigoCFOP and pDescricao. The first two restrict the columns
// of the table with this alias; the description is searched as it stands, in any case.
std::string FiltrosCFOP(const TnrwBaseDll& report, const std::string& tabela, const std::string& descricao = "C.DESCRCFOP");

// A report derives from this, names the table that attaches operations, and sets the value that only its lines have.
class TOperacoesPorCFOP : public TPercursoEmpresas {
 protected:
  struct TConfig {
    const char* Tabela;       // known as R in what follows
    const char* Colunas;      // the further columns that a line needs
    const char* Juncao = "";  // the join that they come from
  };
  TOperacoesPorCFOP(TnrwReport& report, const TConfig& config) : TPercursoEmpresas(report), FConfig(config) {}

  // Sets the own value of a line.
  virtual void PreencherOperacao(const TnClientDataSet& operacao) const = 0;

 private:
  void LerParametros() override;
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  void ImprimirEmpresa() override;

  const TConfig FConfig;
  TConsulta curOperacoes{"", "CODIGOCFOP;CODIGOOPERACAOFIS"};
};
