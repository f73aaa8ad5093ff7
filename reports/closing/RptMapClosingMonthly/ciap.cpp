// Credits of ICMS on fixed assets (CIAP), and the value added with what is excluded from it.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/shared/addedvalue.h"
#include "reports/shared/assetcredits.h"

namespace RptMapClosingMonthly {

namespace {

constexpr int kLinhaExclusoes = 23;

// Of an establishment in the month; none without movement.
const std::optional<TValoresDemonstrativo>& ApurarValorAdicionado(TMapa& mapa, int codigo_estab) {
  // The entry is made empty before the provider runs, so it answers later calls for the same
  // establishment and month, also when the answer is none. The key has no company:
  // TMapa::AbrirEstabelecimento clears the store when the company changes.
  const auto [lugar, novo] = mapa.ValorAdicionado.try_emplace({codigo_estab, mapa.FDataInicial});
  if (!novo) return lugar->second;
  TnClientDataSet& linhas = mapa.ExecutarProvedor("TkTaxDPListarDemoCalcValorAdicionado", {{"pListarPorEmpresa", 0},
                                                                                           {"pDataInicial", mapa.FDataInicial},
                                                                                           {"pDataFinal", mapa.FDataFinal},
                                                                                           {"pCodigoEmpresa", mapa.FCodigoEmpresa},
                                                                                           {"pCodigoEstab", codigo_estab}})
                                .FindComponent("nClientDataSet");
  // The stored none stays, and the provider is not run again for this establishment and month.
  if (linhas.IsEmpty()) return lugar->second;
  const TValorAdicionado valor = SomarValorAdicionado(linhas);
  // The order is that of the columns of the line: base and exclusions of the exits, then those of
  // the entries, then the total.
  return lugar->second = {valor.Saidas.Base, valor.Saidas.Exclusoes, valor.Entradas.Base, valor.Entradas.Exclusoes, valor.Total()};
}

}  // namespace

void ImprimirCreditosCIAP(TMapa& mapa) {
  TnClientDataSet& bens = mapa.ExecutarProvedor("TkTaxDPGerarLctoBemCretidoTotal", {{"pCodigoEmpresa", mapa.FCodigoEmpresa},
                                                                                    {"pCodigoEstab", mapa.FCodigoEstab},
                                                                                    {"pDataInicialPer", mapa.FDataInicial},
                                                                                    {"pDataFinalPer", mapa.FDataFinal},
                                                                                    {"pAtualizaValorMoeda", 1}})
                              .FindComponent("nClientDataset");
  // Bound once, before the loop; the fields give the values of the row on which the cursor stands.
  const auto bem = MapearFields<TMapCreditoBem>(bens);
  std::optional<TValoresDemonstrativo> soma;  // none without an asset that counts
  for (bens.First(); !bens.Eof(); bens.Next()) {
    // Both tests look at the end of the month. An asset that came in on 10 March and was sold on
    // 20 April counts in March, but not in April.
    if (!EntrouAte(bem.DataEntrada, mapa.FDataFinal) || VendidoAte(bem.DataVenda, mapa.FDataFinal)) continue;
    // A sum that exists but is zero differs from none: assets whose credits are all zero still get
    // their line, while a month without a counting asset returns before the block begins.
    if (!soma) soma.emplace();
    *soma += {bem.ValorCreditoCred.AsCurrency(), bem.ValorCreditoNCred.AsCurrency(), bem.ValorCreditoACred.AsCurrency(),
              bem.ValorCreditoPeriodo.AsCurrency()};
  }
  if (!soma) return;
  mapa.Impressora.IniciarBloco("DEMONSTRATIVO DOS CRÉDITOS DO CIAP", {20});
  mapa.Impressora.ImprimirLinhaValores(mapa.TextoEstab(mapa.FCodigoEstab), 21, *soma);
  mapa.Impressora.FinalizarBloco();
}

void ImprimirExclusoesValorAdicionado(TMapa& mapa) {
  std::vector<int> estabs;
  // A company printed as a whole lists its establishments in the order of curEstab; otherwise the
  // list holds just the open one, and no total can follow.
  if (mapa.FEmpresaMatriz)
    for (mapa.curEstab.First(); !mapa.curEstab.Eof(); mapa.curEstab.Next()) estabs.push_back(mapa.curEstab["CODIGOESTAB"].AsInteger());
  else estabs.push_back(mapa.FCodigoEstab);

  mapa.Impressora.IniciarBloco("EXCLUSÕES DO VALOR ADICIONADO", {22});
  TValoresDemonstrativo total;
  int impressos = 0;
  for (const int estab : estabs) {
    const auto& valores = ApurarValorAdicionado(mapa, estab);
    // An establishment without movement gets no line and doesn't count towards the total's
    // condition.
    if (!valores) continue;
    mapa.Impressora.ImprimirLinhaValores(mapa.TextoEstab(estab), kLinhaExclusoes, *valores);
    total += *valores;
    ++impressos;
  }
  // The number of printed lines decides, not that of establishments: with three of them and
  // movement in one, the total would only repeat its line.
  if (impressos > 1) mapa.Impressora.ImprimirLinhaValores("*** Total Geral", kLinhaExclusoes, total);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
