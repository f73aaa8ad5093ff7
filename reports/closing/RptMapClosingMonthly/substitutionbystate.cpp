// Substitution tax of the month by state of destination, with its other operations.
#include "reports/closing/RptMapClosingMonthly/operations.h"
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

namespace {

constexpr TOperacoes kOperacoes = {1000, 1020, "OUTRAOPERACAOSUBTRIBUT"};

// What a line of the assessment adds to the sums of its state; most add nothing.
TValoresDemonstrativo SomasDaLinha(const TnClientDataSet& linhas) {
  // The amount is taken by position, as the last field of the provider's row. A field added behind
  // it would be summed instead.
  const Currency valor = linhas.Fields(linhas.FieldCount() - 1).AsCurrency();
  switch (linhas["Codigo"].AsInteger()) {
    case 1010: return {.Valor1 = valor};
    case 1013: return {.Valor2 = valor};
    case 1014: return {.Valor3 = valor};
    default: return {};
  }
}

// Sums one line per state by control break: the inner loop moves the cursor to the next state, so
// the outer one has no step of its own. It needs the rows sorted by state; otherwise a state would
// print several partial lines.
void ImprimirPorEstado(TMapa& mapa, TnClientDataSet& linhas) {
  constexpr int kLinha = 41;
  TValoresDemonstrativo total;
  for (linhas.First(); !linhas.Eof();) {
    // Kept as a copy, because the field shows another row after Next.
    const std::string estado = linhas["SiglaEstado"].AsString();
    TValoresDemonstrativo do_estado;
    // Eof is tested first, which ends the last state. Rows of 1010 with 100 and 1013 with 30 give
    // 100, 30 and 0.
    for (; !linhas.Eof() && linhas["SiglaEstado"].AsString() == estado; linhas.Next()) do_estado += SomasDaLinha(linhas);
    mapa.Impressora.ImprimirLinhaValores(estado, kLinha, do_estado);
    total += do_estado;
  }
  mapa.Impressora.ImprimirLinhaValores("*** Total", kLinha, total);
}

void ImprimirOutrasOperacoesST(TMapa& mapa) {
  auto outras = AbrirOutraOperacao(mapa, kOperacoes, "O.SIGLAESTADO");
  // Leaves before the heading, so that a month without such operations shows neither an empty list
  // nor a zero total.
  if (outras.IsEmpty()) return;
  Currency total;
  mapa.Impressora.IniciarLista("Outras Operações");
  for (; !outras.Eof(); outras.Next()) {
    const Currency valor = outras["VALOROUTRAOPERACAOFIS"].AsCurrency();
    const std::string descricao = mapa.TextoOutraOperacao(outras["CODIGOOPERACAOFIS"].AsInteger(), outras["OBSERVOUTRAOPERACAOFIS"].AsString());
    mapa.Impressora.ImprimirLinhaValor(outras["SIGLAESTADO"].AsString() + "  " + descricao, valor.AsFloat());
    total += valor;
  }
  mapa.Impressora.ImprimirLinhaValor("*** Total das outras operações", total.AsFloat());
}

}  // namespace

void ImprimirSubstTributaria(TMapa& mapa) {
  // This provider takes its dates as texts.
  TnDMPowerParam& provedor =
      mapa.ExecutarDoEstado("TkTaxDPGerarSubTribut", {{"pDataInicial", DateToStr(mapa.FDataInicial)}, {"pDataFinal", DateToStr(mapa.FDataFinal)}});
  TnClientDataSet& linhas = provedor.FindComponent("cdsDados");
  // Without rows from the provider there is no block at all, and the other operations aren't
  // printed either.
  if (linhas.IsEmpty()) return;
  // ImprimirPorEstado relies on this order to find where a state ends.
  linhas.SetIndexFieldNames("SIGLAESTADO;CODIGO");
  mapa.Impressora.IniciarBloco("IMPOSTOS ESTADUAIS - ICMS - SUBSTITUIÇÃO TRIBUTÁRIA", {40});
  ImprimirPorEstado(mapa, linhas);
  ImprimirOutrasOperacoesST(mapa);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
