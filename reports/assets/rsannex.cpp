/*
 * Walks the selected establishments and, within each, the sub-periods cut from the range. Company,
 * establishment and FPeriodo are set before ImprimirPeriodo is called, so a derived report reads
 * its current position from these fields.
 */
#include "reports/assets/rsannex.h"

#include "reports/shared/crossedpage.h"

void TAnexoRS::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  FDataInicial = RepParamDate("pDataInicial");
  FDataFinal = RepParamDate("pDataFinal");
  LerParametros();
  if (!FDataInicial) throw Exception("Data inicial inválida.");
  // IniciarPagina follows section 1 whenever that is printed, also on pages begun in the middle of
  // a sub-period. The handler is bound to this scope.
  const TScopedEvent depois_da_secao(Relatorio().OnAfterSection, [this](int secao) {
    if (secao == 1) IniciarPagina();
  });
  TnClientDataSet periodos = GerarDataPeriodo(FDataInicial, FDataFinal, Periodicidade());
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    FCodigoEmpresa = selecao["CODIGOEMPRESA"].AsInteger();
    FCodigoEstab = selecao["CODIGOESTAB"].AsInteger();
    for (periodos.First(); !periodos.Eof(); periodos.Next()) {
      FPeriodo = {periodos["DataInicial"].AsDateTime(), periodos["DataFinal"].AsDateTime()};
      MostrarCabecalho();
      if (!ImprimirPeriodo()) ImprimirPaginaRiscada(*this, {.Secao = SecaoRiscada(), .Rotulo = "EtiSemMovimento", .Valor = "pDescricao"});
      RepEndOfPage(true);
    }
    Relatorio().CSLShowProgress(selecao);
  }
}

void TAnexoRS::MostrarCabecalho() const {
  const std::string cnpj = DataSetSelecao()["INSCRFEDERAL"].AsString(), estadual = DataSetSelecao()["INSCRESTAD"].AsString();
  // The legend is dropped together with an empty number, so no bare "CNPJ: " is printed.
  RepParam("pInscrFed", cnpj.empty() ? "" : "CNPJ: " + cnpj);
  RepParam("pInscrEstad", estadual.empty() ? "" : "Inscrição Estadual: " + estadual);
  RepParam("pDataPeriodoIni", DateToStr(FPeriodo.Inicial));
  RepParam("pDataPeriodoFim", DateToStr(FPeriodo.Final));
}
