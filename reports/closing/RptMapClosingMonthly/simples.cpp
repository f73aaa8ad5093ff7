// The simplified regimes of the company: the older federal Simples, and the Simples Nacional.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/lists.h"

namespace RptMapClosingMonthly {

void ImprimirSimplesFederal(TMapa& mapa) {
  if (!mapa.FEmpresaMatriz || !mapa.Apura(kSimples)) return;
  ImprimirLista(mapa, mapa.ExecutarDaEmpresa("TkTaxDPGerarSimplesFederal").FindComponent("cdsDados"),
                {.Titulo = "Impostos Federais - Simples", .Omitir = TOmitir::Nada, .Sequencia = TLista::TSequencia::Mostrada});
}

// Prints a line for each row of the provider's result: sequence and description in R1, then base,
// tax and rate of the month in R2 to R4.
void ImprimirSuperSimples(TMapa& mapa) {
  constexpr int kSemValores = 2;
  if (!mapa.FEmpresaMatriz || !mapa.Apura(kSimplesNacional)) return;
  TnClientDataSet& linhas = mapa.DaEmpresa
                                .Executar("TkTaxDPGerarSSimplesFederal", {{"pDetalhar", mapa.FImprimirDetalhamento},
                                                                          {"pOcultar", 1},
                                                                          {"pCompetInicial", mapa.FDataInicial},
                                                                          {"pCompetFinal", mapa.FDataFinal},
                                                                          {"pCodigoEmpresa", mapa.FCodigoEmpresa}})
                                .FindComponent("cdsDados");
  // Leaves before the block starts and before the last column's name is read for the month.
  if (linhas.IsEmpty()) return;
  // The last columns are those of the month, behind the name that the provider gives it.
  const std::string ultima = linhas.Fields(linhas.FieldCount() - 1).FieldName(), mes = ultima.substr(0, ultima.rfind('.'));
  // The text before the last dot is the month's prefix: a last column "Mar2015.Aliquota" gives
  // "Mar2015", and so "Mar2015.Base", "Mar2015.Simples" and "Mar2015.Aliquota". Dots within the
  // prefix do no harm.
  const TField valores[] = {linhas[mes + ".Base"], linhas[mes + ".Simples"], linhas[mes + ".Aliquota"]};
  mapa.Impressora.IniciarBloco("IMPOSTOS FEDERAIS - SUPER SIMPLES", {42});
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    TStrings linha{linhas["SEQ"].AsString() + "  " + linhas["DESCRICAO"].AsString()};
    const bool com_valores = linhas["TIPO"].AsInteger() != kSemValores;
    // A value that is zero, negative or not due still takes its place as an empty text, so that
    // the ones after it stay in their columns.
    for (const TField& valor : valores) linha.push_back(com_valores && valor.AsFloat() > 0 ? Dinheiro(valor.AsFloat()) : "");
    // A row without values is kept on the page of the line below it, as a heading is.
    mapa.Impressora.ImprimirValores(43, linha, !com_valores);
  }
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
