/*
 * Prints tables of a statement from a dataset, row by row, under a heading that waits for the
 * first row to be printed. A table whose rows are all left out thus prints nothing.
 */
#include "reports/shared/statements/quadros.h"

namespace {

bool SemValorPositivo(const TnClientDataSet& linha, std::span<const TColuna> colunas) {
  // Zero and negative amounts both count as no value, and text columns don't count at all.
  return std::none_of(colunas.begin(), colunas.end(),
                      [&](const TColuna& coluna) { return coluna.Forma != TForma::Texto && linha[coluna.Coluna].AsFloat() > 0; });
}

}  // namespace

void TQuadros::Imprimir(TnClientDataSet& linhas, const TQuadro& quadro, const std::function<void()>& ajustar) const {
  linhas.SetIndexFieldNames(quadro.Ordem);
  bool aberto = false;
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (omitir_zerados_ && quadro.OmiteZerados && SemValorPositivo(linhas, quadro.Colunas)) continue;
    if (!aberto) Abrir(quadro);
    aberto = true;
    PreencherValores(report_, linhas, quadro.Colunas);
    // Runs between filling and printing, so the caller can still replace values of the row.
    if (ajustar) ajustar();
    report_.RepPrintSection(quadro.SecaoLinha);
  }
}

void TQuadros::Abrir(const TQuadro& quadro) const {
  report_.RepParam(cabecalho_.ValorNome, quadro.Nome);
  report_.RepParam(cabecalho_.ValorTitulo, quadro.Titulo);
  report_.RepPrintSection(cabecalho_.Secao);
  for (const auto& [valor, texto] : quadro.TitulosProprios) report_.RepParam(valor, texto);
  if (quadro.SecaoTitulos > 0) report_.RepPrintSection(quadro.SecaoTitulos);
}
