// What the user asks of the summary check.
#pragma once

#include "platform/platform.h"

namespace RptSummaryCheckEntryTax {

enum { Entradas = 1, Saidas = 2 };

// The report's own kinds of tax, beside those of postings. kPisCofins stands for PIS alone.
constexpr int kCOFINS = 16, kVrAdicional = -1;

struct TParametros {
  // Reads the report's parameters, and raises where they don't fit together.
  explicit TParametros(const TnrwBaseDll& report);

  bool Listar(int tipo_imposto) const { return Pos(";" + IntToStr(tipo_imposto) + ";", FTipoImposto) > 0; }
  // The selected period; its hours count unless it is a range of dates.
  TDateTime Inicio() const { return PorData() ? FDataInicial : FDataInicial + FHoraInicial; }
  TDateTime Fim() const { return PorData() ? FDataFinal : FDataFinal + FHoraFinal; }
  bool PorData() const { return FTipoPeriodo == 1; }
  bool ListarResumo() const { return FListarResumoCFOP || FListarResumoDia; }

  TDateTime FDataInicial, FDataFinal;
  double FHoraInicial = 0, FHoraFinal = 0;  // fractions of a day
  int FTipoPeriodo = 1, FOrdenacao = 2, FTipoMovimento = 0;
  std::int64_t FChaveInicial = 0, FChaveFinal = 0;  // 0 leaves the end open
  std::string FEspecie, FTipoImposto;
  bool FListarTotalImposto = false, FListarOutrasInfo = false, FExibirDadosPessoa = false, FExibirDadosProduto = false, FExibirDadosNatureza = false,
       FLinhaHorizontal = false, FListarResumoCFOP = false, FListarResumoDia = false;

 private:
  void Verificar() const;
};

}  // namespace RptSummaryCheckEntryTax
