// What was withheld at source of PIS and of COFINS in the month, as the blocks of these taxes left it.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/shared/retentions.h"

namespace RptMapClosingMonthly {

void ImprimirRetencoesEFD(TMapa& mapa) {
  constexpr int kTitulos = 18, kLinha = 19;
  if (mapa.FCdsRetencaoPIS.IsEmpty() && mapa.FCdsRetencaoCOFINS.IsEmpty()) return;
  // Only companies of actual profit have a type of debit.
  const TStrings tipo_debito{"Etiqueta79", "Etiqueta80"};
  TnrwReport& relatorio = mapa.Impressora.Relatorio();
  const TScopedValores do_layout(relatorio, tipo_debito);
  const bool lucro_real = mapa.Opcao(kLucroReal).has_value();
  for (const std::string& etiqueta : tipo_debito) relatorio.LabelByName(etiqueta).SetVisible(lucro_real);

  mapa.Impressora.IniciarBloco("", {.Secao = kTitulos, .Linha = "Retenções EFD"});
  for (const auto& [texto, retencoes] : {std::pair{"PIS/Pasep", &mapa.FCdsRetencaoPIS}, std::pair{"COFINS", &mapa.FCdsRetencaoCOFINS}}) {
    if (retencoes->IsEmpty()) continue;
    mapa.Impressora.ImprimirComSeguinte(kLinhaValor, {texto});
    for (retencoes->First(); !retencoes->Eof(); retencoes->Next()) {
      TValores valores = ValoresDaLinha(*retencoes, kColunasRetencoes);
      if (!lucro_real) valores.emplace_back("R4", "");
      mapa.Impressora.ImprimirColunas(kLinha, valores);
    }
  }
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
