// ICMS of PR: the quadros of debits and credits, the tax to pay of each part of the month, and its operations.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/operations.h"
#include "reports/closing/RptMapClosingMonthly/statements.h"

namespace RptMapClosingMonthly {

namespace {

constexpr TOperacoes kOperacoes = {1630, 1726, "OUTRAOPERACAOICMSPR"};
constexpr int kImpostoAPagar = 1701;

// The regimes that have quadros, and the lines of each quadro.
constexpr struct {
  const char* regime;
  const char* titulo;
  int de, ate;
} kQuadros[] = {{"NORMAL", "Quadro 9 - Débitos ICMS", 1633, 1680},
                {"NORMAL", "Quadro 10 - Crédito ICMS", 1690, 1699},
                {"SIMPLES", "Quadro 8 - Débitos ICMS", 1640, 1676}};

void ImprimirQuadros(TMapa& mapa, TnClientDataSet& linhas) {
  const std::string regime = UpperCase(mapa.cdsOpcaoTributaria["REGIMEAPURACAO"].AsString());
  mapa.Impressora.IniciarBloco("IMPOSTOS ESTADUAIS - ICMS/PR" + (regime.empty() ? "" : " - " + regime));
  for (const auto& quadro : kQuadros)
    if (regime == quadro.regime)
      ImprimirDemonstrativo(mapa, linhas, {.TextoColuna = quadro.titulo,
                                           .SomentePositivos = true,
                                           .FiltroAdicional = Format("CODIGO >= %d and CODIGO <= %d", {quadro.de, quadro.ate})});
}

void ImprimirVencimentos(TMapa& mapa, TnClientDataSet& linhas) {
  const TnClientDataSet& opcao = mapa.cdsOpcaoTributaria;
  auto totais = AbrirTotalImposto(mapa, kOperacoes, "TOTALICMSPR");
  auto vencimentos = AbrirImpostoVencimento(mapa, opcao);
  if (vencimentos.IsEmpty() || !linhas.Locate("CODIGO", {kImpostoAPagar})) return;
  mapa.Impressora.IniciarTabela({38});
  for (; !totais.Eof(); totais.Next()) {
    const TDateTime inicio = totais["DATATOTAL"].AsDateTime();
    const double valor = ColunaDoPeriodo(linhas, inicio).AsFloat();
    if (valor <= 0) continue;
    mapa.Impressora.ImprimirValores(39, {opcao["CODIGOIMPOSTO"].AsString() + "/" + opcao["VARIACAOIMPOSTO"].AsString(),
                                         vencimentos.FindKey({inicio}) ? vencimentos["VENCIMENTOQUOTA1"].AsString() : "", Dinheiro(valor)});
  }
}

}  // namespace

void ImprimirICMSPR(TMapa& mapa) {
  const TnClientDataSet& opcao = mapa.cdsOpcaoTributaria;
  if (!mapa.cdsOpcaoTributaria.FindKey({kICMS}) || opcao["ESTADO"].AsString() != "PR" || !mapa.ExistePeriodoApurado(kICMS)) return;
  TnClientDataSet& linhas = mapa.ExecutarProvedor("TkTaxDPGerarICMSPR", {{"pDetalhar", 0},
                                                                         {"pCompetenciaIni", mapa.FDataInicial},
                                                                         {"pCompetenciaFim", mapa.FDataFinal},
                                                                         {"pCodigoEmpresa", mapa.FCodigoEmpresa},
                                                                         {"pCodigoEstab", mapa.FCodigoEstab}})
                                .FindComponent("cdsDados");
  if (linhas.IsEmpty()) return;
  ImprimirQuadros(mapa, linhas);
  ImprimirVencimentos(mapa, linhas);
  ImprimirOutrasOperacoes(mapa, kOperacoes);
  ImprimirOperacoesComplementares(mapa, kOperacoes);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
