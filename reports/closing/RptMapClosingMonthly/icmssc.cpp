// ICMS of SC: the quadros of the monthly return, which depend on the regime, and the operations.
#include "reports/closing/RptMapClosingMonthly/lists.h"
#include "reports/closing/RptMapClosingMonthly/operations.h"
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

namespace {

constexpr int kQuantidadeDocumentos = 904;
constexpr TOperacoes kOperacoes = {567, 999, "OUTRAOPERACAOICMSSC", kQuantidadeDocumentos};

struct TRegime {
  const char* Inicio;  // how the regime of the option begins; the first one that fits counts
  const char* Nome;
  std::initializer_list<int> Quadros;
};
constexpr TRegime kRegimes[] = {{"SIMPLES N", "SIMPLES NACIONAL", {}},
                                {"SIMPLES", "SIMPLES", {6}},
                                {"NORMAL", "NORMAL", {4, 5}},
                                {"BARES", "BARES E RESTAURANTES", {7}},
                                {"ESTIMATIVA", "ESTIMATIVA FISCAL", {8}}};

void ImprimirQuadros(TMapa& mapa, TnDMPowerParam& provedor, std::initializer_list<int> quadros) {
  for (const int quadro : quadros) {
    const std::string numero = IntToStr(quadro), titulo = "DIME - Quadro " + numero;
    ImprimirLista(mapa, provedor.FindComponent("cdsQuadro" + numero),
                  {.TextoColuna = titulo.c_str(), .Omitir = TOmitir::NaoPositivos, .Sequencia = TLista::TSequencia::Mostrada});
  }
}

// The quadro names itself in the subtitle where it opens the block, and else in a line above its titles.
void ImprimirQuadro12(TMapa& mapa, TnClientDataSet& linhas, const std::string& subtitulo) {
  if (linhas.IsEmpty()) return;
  TImpressora& imp = mapa.Impressora;
  const bool no_subtitulo = !subtitulo.empty() && !imp.CabecalhoImpresso();
  if (no_subtitulo) imp.TrocarSubtitulo(subtitulo + " - Quadro 12");
  imp.IniciarTabela({.Secao = 32, .Linha = no_subtitulo ? "" : "DIME - Quadro 12"});
  for (linhas.First(); !linhas.Eof(); linhas.Next())
    imp.ImprimirValores(33, {linhas["ORIGEM"].AsString(), Dias(mapa.FDataInicial, mapa.FDataFinal), linhas["CODIGORECEITA"].AsString(),
                             linhas["CLASSEVENCIMENTO"].AsString(), Dia(linhas["DATAVENCIMENTO"]), linhas["NUMEROACORDO"].AsString(),
                             Dinheiro(linhas["VALOR"].AsFloat())});
  imp.TrocarSubtitulo(subtitulo);
}

// Below the other operations; without any it has no titles of its own.
void ImprimirQuantidadeDocumentos(TMapa& mapa, TnClientDataSet& quadro) {
  if (!mapa.Impressora.CabecalhoImpresso() || !quadro.Locate("CODIGO", {kQuantidadeDocumentos})) return;
  const int quantidade = quadro["VALOR"].AsInteger();
  if (quantidade <= 0) return;
  mapa.Impressora.DispensarTitulos();
  mapa.Impressora.ImprimirLinhaValor(quadro["DESCR"].AsString(), quantidade, false);
}

}  // namespace

void ImprimirICMSSC(TMapa& mapa) {
  const auto opcao = mapa.Opcao(kICMS);
  if (!opcao) return;
  TnDMPowerParam& provedor = mapa.ExecutarDoEstado("TkTaxDPGerarDIME");
  const auto regime = std::ranges::find_if(kRegimes, [&](const TRegime& r) { return StartsText(r.Inicio, opcao->RegimeApuracao); });
  const bool conhecido = regime != std::end(kRegimes);
  const std::string subtitulo = conhecido ? std::string("IMPOSTOS ESTADUAIS - ICMS/SC - REGIME ") + regime->Nome : "";

  mapa.Impressora.IniciarBloco(subtitulo, {.Secao = 0});
  // The Simples Nacional has no quadros of its own, and shows that it is the regime.
  if (conhecido && regime->Quadros.size() == 0) mapa.Impressora.ImprimirTitulos();
  if (conhecido) ImprimirQuadros(mapa, provedor, regime->Quadros);
  ImprimirQuadros(mapa, provedor, {9, 10});
  ImprimirQuadro12(mapa, provedor.FindComponent("cdsQuadro12"), subtitulo);
  ImprimirOutrasOperacoes(mapa, kOperacoes);
  ImprimirQuantidadeDocumentos(mapa, provedor.FindComponent("cdsQuadro0"));
  ImprimirOperacoesComplementares(mapa, kOperacoes);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
