// The ICMS statement over the months of one year: a line for each item of the assessment and a column for each
// month, or on request a sheet for each month. A report gives the provider; it may print further blocks behind.
#pragma once

#include "reports/shared/statement.h"

class TMatrizMensal : public TDemonstrativo {
 public:
  using TDemonstrativo::TDemonstrativo;

 protected:
  void LerParametros() override;
  void PrepararProvedor() override;
  void ImprimirEstab() override;
  void IniciarPagina() override;
  TPaginas Paginas() const override { return TPaginas::PorEstab; }

  // A line of text alone; titles are bold, and stand on the page of the line that follows.
  void ImprimirTexto(std::string_view texto, bool negrito) const;
  void ImprimirLinhaEmBranco() const;

 private:
  std::vector<TField> ColunasDosMeses(const TnClientDataSet& dados) const;
  void ImprimirMatriz(TnClientDataSet& dados) const;
  void ImprimirFichas(TnClientDataSet& dados);
  void ImprimirTitulo(const TnClientDataSet& dados) const;

  bool FFichaIndividual = false;
  std::vector<TField> FMeses;  // the columns that the page shows
};
