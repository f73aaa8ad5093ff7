// ICMS of RS: the quadros and the Anexo X of the normal regime, or the statement of the Simples.
#include "reports/closing/RptMapClosingMonthly/lists.h"
#include "reports/closing/RptMapClosingMonthly/operations.h"
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

namespace {

// --- Normal regime ---

struct TQuadro {
  // Name under which FindComponent looks up the result in the provider.
  const char* Dados;
  const char* Titulo;
  const char* SeHouver;  // it prints when a line meets this
  // The filter for the lines that print once SeHouver has been met. The two are set apart because
  // a quadro can list more lines than decide its printing, or fewer.
  const char* Linhas;
  std::optional<std::string_view> Quantidade = {};  // the SEQ of a line that is no amount
};

// Codes 1526 and 1527 print but do not bring the quadro about: with 1526 alone above zero it is
// left out, while with 1526 and another code above zero both lines show.
constexpr TQuadro kApuracao = {"cdsQuadroB", "Quadro B - Apuração do ICMS", "Valor > 0 and Codigo <> 1526 and Codigo <> 1527", "Valor > 0"};
// Here the test is the wider one: a positive line of any code starts the list, but only the four
// codes are printed in it.
constexpr TQuadro kInformacoesEconomicas = {"cdsQuadroC", "Quadro C - Informações Econômicas", "Valor > 0",
                                            "Valor > 0 and Codigo in (1535, 1536, 1537, 1538)", "32"};

// Filters the same result twice, first to decide and then to print. The loop starts where the
// second SetFilter leaves the cursor, and that filter is still set on return.
void ImprimirQuadro(TMapa& mapa, TnDMPowerParam& provedor, const TQuadro& quadro) {
  TnClientDataSet& linhas = provedor.FindComponent(quadro.Dados);
  linhas.SetFilter(quadro.SeHouver);
  if (linhas.IsEmpty()) return;
  linhas.SetFilter(quadro.Linhas);
  mapa.Impressora.IniciarLista(quadro.Titulo);
  for (; !linhas.Eof(); linhas.Next()) {
    const std::string seq = linhas["Seq"].AsString();
    // An empty Quantidade is unequal to every SEQ, so in Quadro B each line is an amount; in
    // Quadro C the line with SEQ 32 is not.
    mapa.Impressora.ImprimirLinhaValor(seq + "  " + linhas["Descr"].AsString(), linhas["Valor"].AsFloat(), seq != quadro.Quantidade);
  }
}

// Both the rows and their total are built from these columns, so a change here reaches the two of
// them.
constexpr TColuna kRecolhidos[] = {{"DATAINICIAL", "R1", TForma::Data},
                                   {"DATAFINAL", "R2", TForma::Data},
                                   {"DATAVENCIMENTO", "R3", TForma::Data},
                                   {"ICMSPROPRIO", "R4"},
                                   {"ICMSSUBTRIBUT", "R5"},
                                   {"INSCRESTAD", "R6", TForma::Texto}};

void ImprimirAnexoX(TMapa& mapa, TnClientDataSet& linhas) {
  constexpr int kLinha = 35;
  mapa.Impressora.IniciarTabela({34});
  mapa.Impressora.ImprimirTabela(kLinha, linhas, kRecolhidos);
  // A single row would only be repeated by its total.
  if (linhas.RecordCount() <= 1) return;
  TSomaColunas total(kRecolhidos);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) total.Somar(linhas);
  mapa.Impressora.ImprimirSomas("*** Total:", kLinha, total);
}

void ImprimirNormal(TMapa& mapa) {
  constexpr const char* kSubtitulo = "IMPOSTOS ESTADUAIS - ICMS/RS - NORMAL";
  constexpr TOperacoes kOperacoes = {1501, 1548, "OUTRAOPERACAOICMSRS"};
  TnDMPowerParam& provedor = mapa.ExecutarDoEstado("TkTaxDPGerarICMSRS");
  mapa.Impressora.IniciarBloco(kSubtitulo);
  ImprimirQuadro(mapa, provedor, kApuracao);
  if (TnClientDataSet& anexo = provedor.FindComponent("cdsAnexoX"); !anexo.IsEmpty()) {
    mapa.Impressora.TrocarSubtitulo("Discriminação ICMS Recolhido, Inclusive Saldo Devedor Acumulado");
    ImprimirAnexoX(mapa, anexo);
    // Puts the block's own subtitle back, so that the operations do not print under that of the
    // Anexo X.
    mapa.Impressora.TrocarSubtitulo(kSubtitulo);
  }
  ImprimirOutrasOperacoes(mapa, kOperacoes);
  ImprimirOperacoesComplementares(mapa, kOperacoes);
  ImprimirQuadro(mapa, provedor, kInformacoesEconomicas);
  mapa.Impressora.FinalizarBloco();
}

// --- Simples ---

void ImprimirSimples(TMapa& mapa, const TOpcaoEmVigor& opcao) {
  constexpr TOperacoes kOperacoes = {1400, 1453, "OUTRAOPERACAOICMSRS"};
  TnDMPowerParam& provedor = mapa.ExecutarDoEstab("TkTaxDPGerarICMSRSSimples", {{"pDetalhar", 0}});
  // A list with a Titulo opens and closes a block of its own, so it has to come before the block
  // of the taxes is begun.
  ImprimirLista(mapa, provedor.FindComponent("cdsDados"),
                {.Titulo = "DEMONSTRATIVO -ICMS/RS - SIMPLES", .Omitir = TOmitir::NaoPositivos, .Sequencia = TLista::TSequencia::Mostrada});
  mapa.Impressora.IniciarBloco("IMPOSTOS ESTADUAIS - ICMS/RS - SIMPLES", {36});
  TnClientDataSet& icms = provedor.FindComponent("cdsICMS");
  for (icms.First(); !icms.Eof(); icms.Next())
    mapa.Impressora.ImprimirValores(
        37, {opcao.Imposto(), Dia(icms["DATAVENCIMENTO"]), Dinheiro(icms["VALORPROPRIO"].AsFloat()), Dinheiro(icms["VALORST"].AsFloat())});
  ImprimirOutrasOperacoes(mapa, kOperacoes);
  ImprimirOperacoesComplementares(mapa, kOperacoes);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace

void ImprimirICMSRS(TMapa& mapa) {
  const auto opcao = mapa.Opcao(kICMS);
  if (!opcao) return;
  // Case does not matter, but the whole text must match: "Normal" prints the quadros, and any
  // regime other than these two prints nothing.
  const std::string regime = UpperCase(opcao->RegimeApuracao);
  if (regime == "NORMAL") ImprimirNormal(mapa);
  if (regime == "SIMPLES") ImprimirSimples(mapa, *opcao);
}

}  // namespace RptMapClosingMonthly
