// ICMS of PB: the groups of the assessment in one table, and the state debts.
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

namespace {

// The groups print in this order, each under its own title, with all values in the same column.
constexpr std::pair<const char*, const char*> kGrupos[] = {{"cdsCreditos", "CRÉDITOS DE ICMS"},
                                                           {"cdsCreditosPresum", "CRÉDITOS PRESUMIDOS"},
                                                           {"cdsChequeHabit", "CRÉDITOS PROG. DE GOVERNO - HABITAÇÃO"},
                                                           {"cdsChequeEduc", "CRÉDITOS PROG. DE GOVERNO - EDUCAÇÃO"},
                                                           {"cdsDebitos", "DÉBITOS DE ICMS"},
                                                           {"cdsICMS", "APURAÇÃO DO ICMS"},
                                                           {"cdsOutrasInf", "OUTRAS INFORMAÇÕES"},
                                                           {"cdsInfSimples", "SIMPLES NACIONAL"}};

// A line without a value shows zero, one of zero is left out.
void ImprimirGrupo(TMapa& mapa, TnClientDataSet& linhas, std::string_view titulo) {
  // Only a group without rows is passed over here. One whose rows are all zero still asks for its
  // title and the blank line after it.
  if (linhas.IsEmpty()) return;
  mapa.Impressora.ImprimirComSeguinte(kLinhaValor, {std::string(titulo)});
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    const TField valor = linhas["Valor"];
    // A null also reads as 0, so IsNull is asked first to tell the two apart: null prints as zero,
    // 0 is dropped, and -5 prints.
    if (valor.IsNull() || valor.AsFloat() != 0) mapa.Impressora.ImprimirValores(kLinhaValor, {linhas["Descr"].AsString(), Dinheiro(valor.AsFloat())});
  }
  mapa.Impressora.ImprimirLinhaEmBranco();
}

}  // namespace

void ImprimirGruposPB(TMapa& mapa, TnDMPowerParam& provedor) {
  mapa.Impressora.ImprimirLinhaEmBranco();
  mapa.Impressora.IniciarBloco("APURAÇÃO DO ICMS / PB");
  mapa.Impressora.IniciarLista();
  // Printed once here because the groups are parts of a single table and bring no captions of
  // their own.
  mapa.Impressora.ImprimirTitulos(kLinhaValor);
  for (const auto& [dados, titulo] : kGrupos) ImprimirGrupo(mapa, provedor.FindComponent(dados), titulo);
  // The debts come from the same provider run as the groups, and follow them under their own
  // title.
  ImprimirDebitosEstaduais(mapa, provedor.FindComponent("cdsDebitosEst"), kDebitosPorPeriodo, "DÉBITOS ESTADUAIS");
}

}  // namespace RptMapClosingMonthly
