// ICMS of PR: the quadros of debits and credits, the tax to pay of each part of the month, and its operations.
#include "reports/closing/RptMapClosingMonthly/lists.h"
#include "reports/closing/RptMapClosingMonthly/operations.h"
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

namespace {

// Shared by the totals and by both lists of operations, so that they speak of the same codes.
constexpr TOperacoes kOperacoes = {1630, 1726, "OUTRAOPERACAOICMSPR"};
constexpr int kImpostoAPagar = 1701;

// The regimes that have quadros, and the lines of each quadro.
constexpr struct {
  const char* regime;
  const char* titulo;
  const char* linhas;
} kQuadros[] = {{"NORMAL", "Quadro 9 - Débitos ICMS", "CODIGO >= 1633 and CODIGO <= 1680"},
                {"NORMAL", "Quadro 10 - Crédito ICMS", "CODIGO >= 1690 and CODIGO <= 1699"},
                {"SIMPLES", "Quadro 8 - Débitos ICMS", "CODIGO >= 1640 and CODIGO <= 1676"}};

void ImprimirQuadros(TMapa& mapa, TnClientDataSet& linhas, const TOpcaoEmVigor& opcao) {
  // The table of quadros has its regimes in capitals, so the option's text is raised to match.
  const std::string regime = UpperCase(opcao.RegimeApuracao);
  mapa.Impressora.IniciarBloco("IMPOSTOS ESTADUAIS - ICMS/PR" + (regime.empty() ? "" : " - " + regime));
  for (const auto& quadro : kQuadros) {
    // No break after a match, as NORMAL has two quadros. A regime that is not in the table gets
    // the subtitle alone.
    if (regime != quadro.regime) continue;
    linhas.SetFilter(quadro.linhas);
    ImprimirListaDoMes(mapa, linhas, quadro.titulo);
  }
  // ImprimirVencimentos searches the same rows for code 1701, which lies outside each of the
  // ranges above. A filter left in place would hide it.
  linhas.SetFilter("");
}

void ImprimirVencimentos(TMapa& mapa, TnClientDataSet& linhas, const TOpcaoEmVigor& opcao) {
  auto totais = AbrirTotalImposto(mapa, kOperacoes, "TOTALICMSPR");
  auto vencimentos = AbrirImpostoVencimento(mapa, opcao);
  // Locate also leaves the cursor on the row of the tax to pay, and the loop reads its period
  // columns from there. Nothing in the loop may move this cursor.
  if (vencimentos.IsEmpty() || !linhas.Locate("CODIGO", {kImpostoAPagar})) return;
  mapa.Impressora.IniciarTabela({38});
  for (; !totais.Eof(); totais.Next()) {
    // The start of the period does double duty: it picks the value column and is the key for the
    // due date.
    const TDateTime inicio = totais["DATATOTAL"].AsDateTime();
    const double valor = ColunaDoPeriodo(linhas, inicio).AsFloat();
    // A period with nothing to pay gets no line. One with a value but no due date on record prints
    // with that column empty.
    if (valor <= 0) continue;
    mapa.Impressora.ImprimirValores(
        39, {opcao.Imposto(), vencimentos.FindKey({inicio}) ? vencimentos["VENCIMENTOQUOTA1"].AsString() : "", Dinheiro(valor)});
  }
}

}  // namespace

void ImprimirICMSPR(TMapa& mapa) {
  const auto opcao = mapa.Opcao(kICMS);
  if (!opcao) return;
  TnClientDataSet& linhas = mapa.ExecutarDoEstab("TkTaxDPGerarICMSPR", {{"pDetalhar", 0}}).FindComponent("cdsDados");
  if (linhas.IsEmpty()) return;
  ImprimirQuadros(mapa, linhas, *opcao);
  ImprimirVencimentos(mapa, linhas, *opcao);
  ImprimirOutrasOperacoes(mapa, kOperacoes);
  ImprimirOperacoesComplementares(mapa, kOperacoes);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
