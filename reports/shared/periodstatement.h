// The computation of a tax over the closed periods of one year: a line for each item and a column for each period,
// or on request a sheet for each period. Data providers compute it; where they give no period, the text stands alone.
//
// A statement of several taxes derives from TDemonstrativoPeriodos: for a company with closed periods it calls
// Calcular for each tax, and then MostrarPeriodo and ImprimirLinhas. One that a provider computes for each establishment
// is complete with the settings of TDemonstrativoPeriodosEstab.
#pragma once

#include "reports/shared/companywalk.h"
#include "reports/shared/competences.h"

class TDemonstrativoPeriodos : public TPercursoEmpresas {
 protected:
  // The periods of any of these taxes count.
  TDemonstrativoPeriodos(TnrwReport& report, std::string_view provedor, std::vector<int> impostos)
      : TPercursoEmpresas(report), FDM(provedor), impostos_(std::move(impostos)) {}

  // Prints what stands for the selection's current row, whose company has closed periods.
  virtual void ImprimirApurado(const TDatasPeriodo& apurado) = 0;

  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.CodigoEstab = ""}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void IniciarPagina() override;
  void ImprimirEmpresa() override;

  // Runs the provider; false when it gives no lines.
  bool Calcular();
  // Sets pPeriodo to the periods of the last run. A page that goes on under the titles of others gets theirs. Sheets begin
  // a page, whose header names their tax.
  void MostrarPeriodo();
  void ImprimirLinhas();
  // Prints a line that has at most one value, or a heading with the line below it.
  virtual void ImprimirLinhaSimples(bool titulo) const;
  // A parameter that the form always fills: any other text than a whole number raises.
  int ParametroInteiro(std::string_view nome) const { return Relatorio().GetParams().Param(nome).GetAsInteger(); }

  bool FImpFichaIndiv = false;
  TnDMPowerParam FDM;

 private:
  void ImprimirTitulos();
  bool EhTitulo() const { return cdsDados["SEQ"].IsNull(); }
  void ImprimirMatriz();
  void ImprimirFichas();
  void ImprimirFicha(const TField& periodo);

  std::vector<int> impostos_;
  TnClientDataSet& cdsDados = FDM.FindComponent("cdsDados");
  struct TPeriodo {
    std::string Campo, Titulo;
    bool operator==(const TPeriodo&) const = default;
  };
  std::vector<TPeriodo> FPeriodos;
  bool FOutrosPeriodos = false;  // than those in the titles of the page
  int FEsperaTitulos = 0;        // the titles, until they have printed
  std::string FTituloFicha;
};

// A provider that computes each establishment on its own, from the periods that the company has closed. Each
// establishment begins on page 1.
class TDemonstrativoPeriodosEstab : public TDemonstrativoPeriodos {
 protected:
  enum class TInicio { DaFaixa, DoPrimeiroPeriodo };  // from where the provider computes
  TDemonstrativoPeriodosEstab(TnrwReport& report, std::string_view provedor, int imposto, TInicio inicio)
      : TDemonstrativoPeriodos(report, provedor, {imposto}), inicio_(inicio) {}

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.CodigoEstab = IntToStr(FCodigoEstab)}; }
  void ImprimirApurado(const TDatasPeriodo& apurado) override;

  TInicio inicio_;
};
