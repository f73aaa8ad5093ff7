// Reports that go through the selected companies and establishments, each under the header of its company: statements,
// lists, checks and totals of every area start from here. What a data provider computes for one establishment after the
// other starts from TDemonstrativo (statement.h).
//
// A print reads the parameters first. Then, for each selected row, it loads the company's header and calls
// ImprimirEmpresa; a row that prints nothing takes no page. The progress that it shows behind each row only informs: a
// user who cancels there doesn't break the print off.
#pragma once

#include "platform/platform.h"

class TPercursoEmpresas : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  void ImprimirInterno() override;

 protected:
  static constexpr const char* kForaDeOrdem = "Data inicial deve ser inferior a data final.";

  // Reads and checks the parameters. The selection stands at its first row.
  virtual void LerParametros() = 0;
  // Reads the range of dates that the user chose, pDataInicial to pDataFinal, and raises when it ends before it begins;
  // LerPeriodoCompleto does so too when a date is missing.
  void LerPeriodo(const char* fora_de_ordem = kForaDeOrdem);
  void LerPeriodoCompleto(const char* fora_de_ordem = kForaDeOrdem);
  // The two steps of LerPeriodo, for a range that isn't checked, or of which the report first makes whole months.
  void LerDatas();
  void VerificarOrdem(const char* fora_de_ordem = kForaDeOrdem) const;
  // Makes ready what the parameters decide. It is for classes whose reports read parameters of their own.
  virtual void Preparar() {}
  // Prints what stands for the selection's current row.
  virtual void ImprimirEmpresa() = 0;
  // Prints what closes a company, behind its last row. Establishments with pages of their own are closed one by one.
  virtual void EncerrarEmpresa() {}
  // Prints what stands under the company's header on each page.
  virtual void IniciarPagina() {}
  // What begins on a page of its own: each company, each of its establishments, or neither.
  enum class TPaginas { Seguidas, PorEmpresa, PorEstab };
  virtual TPaginas Paginas() const { return TPaginas::Seguidas; }
  // Whether the first of a company's establishments stands for all of them. They follow each other.
  virtual bool UmaVezPorEmpresa() const { return false; }
  // Unless given, the header names the establishment where each has pages of its own, and else the user's choice.
  virtual TnCabecalhoRelatorio::TOpcoes Cabecalho() const { return {.Secoes = {8, 8}}; }

  // Prints the header once more, for an establishment that goes on below another. Make room first for it and the lines that
  // it begins with. On a closed page nothing happens, since the next one has a header, and the result is false.
  bool RepetirCabecalho() {
    if (Relatorio().FimPaginaPendente()) return false;
    FCabecalho->ImpressaoCabecalho();
    return true;
  }

  TDateTime FDataInicial, FDataFinal;  // the range of the print
  // Those of the selection's current row.
  int FCodigoEmpresa = 0, FCodigoEstab = 0;
  std::string FNomeEmpresa;

 private:
  TnCabecalhoRelatorio* FCabecalho = nullptr;  // of the print in progress
};
