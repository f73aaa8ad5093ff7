/*
 * Runs the data provider once for each selected row and prints its results, with the company
 * header put back after every section 1.
 */
#include "reports/shared/statements/statement.h"

void TDemonstrativo::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  selecao.First();
  FDM.emplace(Provedor());
  Preparar();
  TnCabecalhoRelatorio cabecalho(Relatorio(), Cabecalho());
  const TScopedEvent depois_da_secao(Relatorio().OnAfterSection, [&](int secao) {
    if (secao != 1) return;
    cabecalho.ImpressaoCabecalho();
    IniciarPagina();
  });
  while (!selecao.Eof()) {
    FCodigoEmpresa = selecao["CODIGOEMPRESA"].AsInteger();
    cabecalho.Executar(FCodigoEmpresa);
    FDM->SetParam("pCodigoEmpresa", FCodigoEmpresa);
    FDM->SetParam("pCodigoEstab", selecao["CODIGOESTAB"].Value());
    FDM->Executar();
    ImprimirEstab();
    Relatorio().CSLShowProgress(selecao);
    selecao.Next();
    // The selection already stands at the next row, so ComecaPagina is given that one while
    // FCodigoEmpresa still holds the company just printed. After the last row no page end is asked
    // for.
    if (!selecao.Eof() && ComecaPagina(selecao)) RepEndOfPage(true);
  }
}

TnClientDataSet& TDemonstrativo::Dados(std::string_view componente) {
  TnClientDataSet& dados = FDM->FindComponent(componente);
  dados.First();
  return dados;
}

void TDemonstrativo::MostrarInscricaoEstadual() const {
  RepParam("pInscrEstadual", "Inscrição Estadual: " + FormatarInscricaoEstadual(DataSetSelecao()["INSCRESTAD"].AsString()));
}
