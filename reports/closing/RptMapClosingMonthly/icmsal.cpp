// ICMS of AL: quadro VI, the assessment, and quadro IX, the tax by code of revenue.
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

namespace {

using TParte = std::pair<const char*, const char*>;
// Each pair holds the provider's component and the heading printed above its lines.
constexpr TParte kQuadroVI[] = {{"cdsQVIPI", "Débito do Imposto"}, {"cdsQVIPII", "Crédito do Imposto"}, {"cdsQVIPIII", "Apuração do Saldo"}};
constexpr TParte kQuadroIX[] = {{"cdsQIXPI", "Obrigações Fiscais Apuradas"}, {"cdsQIXPII", "Obrigações Fiscais Pagas"}};

constexpr int kTitulos = kLinhaValor;  // the titles stand in the lines' own section

// The two quadros differ in the column that describes a line and in how a value turns into text,
// so both are passed in. The texto parameter is a plain function pointer: a lambda given here
// cannot capture.
void ImprimirParte(TMapa& mapa, TnClientDataSet& linhas, const std::string& titulo, const char* descricao,
                   std::string (*texto)(const TField& valor)) {
  // A part without rows loses its heading as well.
  if (linhas.IsEmpty()) return;
  mapa.Impressora.ImprimirComSeguinte(kLinhaValor, {"   " + titulo});
  for (linhas.First(); !linhas.Eof(); linhas.Next())
    mapa.Impressora.ImprimirValores(kLinhaValor, {"       " + linhas[descricao].AsString(), texto(linhas["Valor"])});
}

}  // namespace

void ImprimirICMSAL(TMapa& mapa) {
  const auto opcao = mapa.Opcao(kICMS);
  if (!opcao) return;
  TnDMPowerParam& provedor = mapa.ExecutarDoEstado("TkTaxDPGerarDACAL");
  const std::string subtitulo = "IMPOSTOS ESTADUAIS - ICMS/AL - REGIME " + UpperCase(opcao->RegimeApuracao);
  mapa.Impressora.IniciarBloco(subtitulo, {.Secao = kTitulos, .Valores = {"Descrição", "Valor"}});
  // Quadro VI shows the value as the field itself displays it, whereas quadro IX below prints
  // nothing in place of a zero.
  for (const auto& [dados, titulo] : kQuadroVI)
    ImprimirParte(mapa, provedor.FindComponent(dados), titulo, "Descr", [](const TField& valor) { return valor.DisplayText(); });
  const auto vazia = [&](const TParte& parte) { return provedor.FindComponent(parte.first).IsEmpty(); };
  // Asked only after quadro VI has had its chance to print. If the heading is still not out and
  // quadro IX has rows, the block is started again without a title section and the titles are
  // printed at once. With both quadros empty this is skipped.
  if (!mapa.Impressora.CabecalhoImpresso() && !std::all_of(std::begin(kQuadroIX), std::end(kQuadroIX), vazia)) {
    // A blank line parts the codes of revenue also from the subtitle.
    mapa.Impressora.IniciarBloco(subtitulo, {.Secao = 0});
    mapa.Impressora.ImprimirTitulos(kLinhaValor);
  }
  // Replaces the captions of quadro VI, since the first column now holds codes of revenue.
  mapa.Impressora.IniciarTabela({.Secao = kTitulos, .Valores = {"Código Receita", "Valor"}});
  for (const auto& [dados, titulo] : kQuadroIX)
    ImprimirParte(mapa, provedor.FindComponent(dados), titulo, "Receita",
                  [](const TField& valor) { return valor.AsFloat() == 0 ? std::string() : Dinheiro(valor.AsFloat()); });
}

}  // namespace RptMapClosingMonthly
