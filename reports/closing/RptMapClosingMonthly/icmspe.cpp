// ICMS of PE: the assessment and the obligations of the return that the establishment has opted for.
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

namespace {

constexpr struct {
  int tipo;
  const char* nome;
  const char* provedor;
} kTiposApuracao[] = {{1, "SEF I", "TkTaxDPGerarICMSPE"}, {2, "SEF II", "TkTaxDPGerarICMSPESEFII"}};

constexpr std::pair<const char*, const char*> kListas[] = {{"cdsApuracao", "Apuração"}, {"cdsObrigacoes", "Obrigação"}};

// The subtitle stands above the first list that has lines, and on top of later pages. Each list is closed by a rule.
void ImprimirListasPE(TMapa& mapa, TnDMPowerParam& provedor, const std::string& subtitulo) {
  mapa.Impressora.IniciarBloco(subtitulo);
  for (const auto& [dados, titulo] : kListas) {
    TnClientDataSet& linhas = ComValor(provedor.FindComponent(dados));
    if (linhas.IsEmpty()) continue;
    mapa.Impressora.IniciarLista(titulo);
    mapa.Impressora.ImprimirTabela(kLinhaValor, linhas, kTextoEValor);
    mapa.Impressora.FinalizarBloco();
  }
}

}  // namespace

void ImprimirICMSPE(TMapa& mapa) {
  const int escolhido = TnOpcaoFiscal("ControleICMSPE", mapa.FCodigoEmpresa, mapa.FCodigoEstab, mapa.FDataFinal).AsInteger("GetTipoApuracao");
  for (const auto& [tipo, nome, classe] : kTiposApuracao) {
    if (tipo != escolhido) continue;
    TnDMPowerParam& provedor = mapa.ExecutarDoEstado(classe);
    ImprimirListasPE(mapa, provedor, std::string("IMPOSTOS ESTADUAIS - ICMS/PE  - ") + nome);
    ImprimirDebitosEstaduais(mapa, provedor.FindComponent("cdsDebitosEst"), kDebitosPorPeriodo);
  }
}

}  // namespace RptMapClosingMonthly
