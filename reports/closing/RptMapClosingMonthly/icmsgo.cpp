// ICMS of GO: lists of the month, which other kinds of assessment than the monthly one add up from three periods.
#include <array>

#include "reports/closing/RptMapClosingMonthly/lists.h"
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

namespace {

constexpr TLista kListas[] = {{.Dados = "cdsApuracao", .Titulo = "Apuração ICMS Normal"},
                              {.Dados = "cdsCreditos", .Titulo = "Controle Créditos Fiscais"},
                              {.Dados = "cdsSubTributaria", .Titulo = "Apuração ICMS Substituição Tributária"}};

// A code that several periods have keeps the texts of the first one.
void AcumularApuracao(TnClientDataSet& linhas, TnClientDataSet& soma) {
  if (linhas.IsEmpty()) return;
  if (!soma.Active()) {
    soma.CreateDataSet(linhas.FieldDefs());
    soma.SetIndexFieldNames("CodigoOperacao");
  }
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (soma.FindKey({linhas["CodigoOperacao"].Value()})) {
      soma.Edit();
      soma["Valor"].SetValue(soma["Valor"].AsCurrency() + linhas["Valor"].AsCurrency());
    } else {
      soma.Append();
      CopiarRegistro(linhas, soma);
    }
    soma.Post();
  }
}

}  // namespace

void ImprimirICMSGO(TMapa& mapa) {
  constexpr const char* kProvedor = "TkTaxDPGerarICMSGO";
  constexpr int kMensal = 3, kDiasDoDecendio = 10;
  const TnOpcaoFiscal opcao("ControleICMSGO", mapa.FCodigoEmpresa, mapa.FCodigoEstab, mapa.FDataFinal);
  if (opcao.AsInteger("GetPERIODOAPUICMSGO") == kMensal) return ImprimirListas(mapa, mapa.ExecutarDoEstado(kProvedor), kListas);

  std::array<TnClientDataSet, std::size(kListas)> somas;
  for (int decendio = 0; decendio < 3; ++decendio) {
    TnDMPowerParam& provedor = mapa.ExecutarDoEstado(kProvedor, {{"pDataInicial", mapa.FDataInicial + decendio * kDiasDoDecendio}});
    for (std::size_t i = 0; i < somas.size(); ++i) AcumularApuracao(provedor.FindComponent(kListas[i].Dados), somas[i]);
  }
  for (std::size_t i = 0; i < somas.size(); ++i) ImprimirLista(mapa, somas[i], kListas[i]);
}

}  // namespace RptMapClosingMonthly
