// The tax options in force for an establishment in a month.
#pragma once

#include "reports/closing/RptMapClosingMonthly/context.h"

namespace RptMapClosingMonthly {

// Fills cdsOpcaoTributaria for the present establishment and month, in the order of CODIGO.
void CarregarOpcoesTributarias(TMapa& mapa);

// A field of the row and the column of the option table that gives it, which has the field's name unless it
// says otherwise. Codes may have texts, as "1=Mensal;2=Trimestral"; "*" stands for every other code.
struct TValorOpcao {
  const char* campo;
  const char* coluna = nullptr;
  const char* textos = nullptr;
};
using TValoresOpcao = std::initializer_list<TValorOpcao>;

// What the ICMS option table of a state words or adds in its own way.
struct TOpcaoICMS {
  const char* Porte = nullptr;  // the texts of PORTEEMPRESA and of REGIMEAPURACAO
  const char* Regime = nullptr;
  TValoresOpcao Proprios = {};
  bool TemTabela() const { return Regime; }
};

// As several states have it, and the table of those without one of their own.
inline constexpr TOpcaoICMS kOpcaoICMSGeral = {"1=MicroEmpresa;3=Empresa de Pequeno Porte;4=Normal", "1=SIMPLES;2=Normal;7=Bares e Restaurantes"};

}  // namespace RptMapClosingMonthly
