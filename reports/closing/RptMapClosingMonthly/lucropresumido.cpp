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

// IRPJ and CSLL show where their figures come from the old return, and at the end of each period.
bool ImprimeIRPJCSLL(const TMapa& mapa, const TOpcaoEmVigor& opcao) {
  constexpr int kTrimestral = 2;
  return mapa.FTipoApuIRPJCSLL == tApuDIPJ && (opcao.PeriodoApuracao != kTrimestral || MonthOf(mapa.FDataInicial) % 3 == 0);
}

}  // namespace

void ImprimirLucroPresumido(TMapa& mapa) {
  const auto opcao = OpcaoLucroPresumido(mapa);
  if (!opcao || !mapa.FEmpresaMatriz) return;
  for (const auto& [tipo, titulo, periodo] : kImpostos) {
    const bool pis_cofins = periodo == kPresumidoPisCofins;
    if (!pis_cofins && !ImprimeIRPJCSLL(mapa, *opcao)) continue;
    if (!mapa.ExistePeriodoApurado(periodo) && !mapa.ExistePeriodoApurado(kLucroPresumido)) continue;
    ImprimirLista(mapa, mapa.ExecutarDaEmpresa("TkTaxDPGerarLucroPresumido", {{"pTipoImposto", tipo}}).FindComponent("cdsDados"),
                  {.Titulo = titulo, .Omitir = TOmitir::Nada, .Sequencia = TLista::TSequencia::EmBranco});
    if (!pis_cofins || !mapa.FDetalhaRetencao) continue;
    TnClientDataSet& retencao = tipo == 1 ? mapa.FCdsRetencaoPIS : mapa.FCdsRetencaoCOFINS;
    retencao = CloneCDS(mapa.ExecutarDaEmpresa("TkTaxDPGerarLPDACON", {{"pTipoImposto", tipo}}).FindComponent("cdsRetidosNaFonte"));
  }
}

}  // namespace RptMapClosingMonthly
