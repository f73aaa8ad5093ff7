// The taxes of a company of presumed profit.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/lists.h"

namespace RptMapClosingMonthly {

namespace {

constexpr struct {
  int tipo;  // as the providers number them
  const char* titulo;
  int periodo;  // the assessment that must be closed; that of presumed profit as a whole serves too
} kImpostos[] = {{1, "Impostos Federais - PIS", kPresumidoPisCofins},
                 {2, "Impostos Federais - COFINS", kPresumidoPisCofins},
                 {3, "Impostos Federais - IRPJ", kPresumidoIRPJCSLL},
                 {4, "Impostos Federais - CSLL", kPresumidoIRPJCSLL}};

std::optional<TOpcaoEmVigor> OpcaoLucroPresumido(TMapa& mapa) {
  for (const int codigo : {kLucroPresumido, kPresumidoIRPJCSLL, kPresumidoPisCofins})
    if (auto opcao = mapa.Opcao(codigo)) return opcao;
  return {};
}

// IRPJ and CSLL show where their figures come from the old return. By the quarter they show in its last month, if their
// assessment ends there.
bool Imprime(const TMapa& mapa, const TOpcaoEmVigor& opcao, int periodo) {
  constexpr int kTrimestral = 2;
  const bool irpj_csll = periodo == kPresumidoIRPJCSLL;
  if (irpj_csll && mapa.FTipoApuIRPJCSLL != tApuDIPJ) return false;
  const bool por_trimestre = irpj_csll && opcao.PeriodoApuracao == kTrimestral;
  if (por_trimestre && !FimDeTrimestre(mapa.FDataInicial)) return false;
  const auto apurado = [&](int tipo) { return por_trimestre ? !mapa.PeriodosApurados(tipo).IsEmpty() : mapa.ExistePeriodoApurado(tipo); };
  return apurado(periodo) || apurado(kLucroPresumido);
}

}  // namespace

void ImprimirLucroPresumido(TMapa& mapa) {
  const auto opcao = OpcaoLucroPresumido(mapa);
  if (!opcao || !mapa.FEmpresaMatriz) return;
  for (const auto& [tipo, titulo, periodo] : kImpostos) {
    if (!Imprime(mapa, *opcao, periodo)) continue;
    ImprimirLista(mapa, mapa.ExecutarDaEmpresa("TkTaxDPGerarLucroPresumido", {{"pTipoImposto", tipo}}).FindComponent("cdsDados"),
                  {.Titulo = titulo, .Omitir = TOmitir::Nada, .Sequencia = TLista::TSequencia::EmBranco});
    if (periodo != kPresumidoPisCofins || !mapa.FDetalhaRetencao) continue;
    TnClientDataSet& retencao = tipo == 1 ? mapa.FCdsRetencaoPIS : mapa.FCdsRetencaoCOFINS;
    retencao = CloneCDS(mapa.ExecutarDaEmpresa("TkTaxDPGerarLPDACON", {{"pTipoImposto", tipo}}).FindComponent("cdsRetidosNaFonte"));
  }
}

}  // namespace RptMapClosingMonthly
