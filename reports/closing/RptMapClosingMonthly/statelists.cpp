/*
 * Prints state debts as a block whose section, titles and line places come from a TFormaDebitos,
 * and narrows a result to its rows with a value.
 */
#include "reports/closing/RptMapClosingMonthly/statelists.h"

namespace RptMapClosingMonthly {

// Titles and places go by position, six of each, with the fifth blank in both; a change to one
// needs the same change in the other.
const TFormaDebitos kDebitosPorPeriodo = {35, "Data Inicial;Data Final;Vencimento;Código Imposto;  ;Valor Débito", [](const TnClientDataSet& debito) {
                                            return TStrings{Dia(debito["DataInicial"]),
                                                            Dia(debito["DataFinal"]),
                                                            Dia(debito["DataVencimento"]),
                                                            debito["CodigoImposto"].AsString(),
                                                            "",
                                                            Dinheiro(debito["ValorDebito"].AsFloat())};
                                          }};

void ImprimirDebitosEstaduais(TMapa& mapa, TnClientDataSet& debitos, const TFormaDebitos& forma, std::string_view subtitulo) {
  // Titles and lines share one section, so the titles are given as Valores and borrow the places
  // of a line.
  mapa.Impressora.IniciarBloco(
      subtitulo, {.Secao = forma.Secao, .Valores = StrToStrArray(forma.Titulos), .Linha = subtitulo.empty() ? "Débitos Estaduais" : ""});
  for (debitos.First(); !debitos.Eof(); debitos.Next()) mapa.Impressora.ImprimirValores(forma.Secao, forma.Linha(debitos));
  mapa.Impressora.FinalizarBloco();
}

TnClientDataSet& ComValor(TnClientDataSet& linhas, const std::string& coluna) {
  // The filter stays on the caller's result after the return: whoever reads it next sees only
  // these rows until it is changed.
  linhas.SetFilter(coluna + " <> 0");
  return linhas;
}

}  // namespace RptMapClosingMonthly
