/*
 * Walks the selected establishments and, within each, the months of the period. The dates are
 * checked before LerParametros runs, and the codes, registrations and dates of the month are set
 * before ImprimirPeriodo, which can rely on them.
 */
#include "reports/icmsstatements/prodep.h"

void TDemonstrativoProdep::ImprimirInterno() {
  // The pages show texts under the names of these choices, which the next print asks for again.
  const TScopedValores escolhas(*this, {"pMovimento", "pSubApuracao"});
  TnClientDataSet& selecao = DataSetSelecao();
  selecao.First();
  FDataInicial = RepParamDate("pDataInicial");
  FDataFinal = RepParamDate("pDataFinal");
  if (!FDataInicial) throw Exception("Data inicial inválida.");
  if (!FDataFinal) throw Exception("Data final inválida.");
  LerParametros();
  TnClientDataSet cdsPeriodo = GerarDataPeriodo(FDataInicial, FDataFinal, TPeriodicidade::Mes);
  for (; !selecao.Eof(); selecao.Next()) {
    FCodigoEmpresa = selecao["CODIGOEMPRESA"].AsInteger();
    FCodigoEstab = selecao["CODIGOESTAB"].AsInteger();
    RepParam("pInscrFederal", FormatarInscrFederal(selecao["TipoInscr"], selecao["InscrFederal"]));
    MostrarInscricaoEstadual();
    // The list of months is built once for all establishments, so each of them has to start it
    // again from the first row.
    for (cdsPeriodo.First(); !cdsPeriodo.Eof(); cdsPeriodo.Next()) {
      const TDatasPeriodo periodo{cdsPeriodo["DataInicial"].AsDateTime(), cdsPeriodo["DataFinal"].AsDateTime()};
      RepParam("pDataPeriodoIni", DateToStr(periodo.Inicial));
      RepParam("pDataPeriodoFim", DateToStr(periodo.Final));
      ImprimirPeriodo(periodo);
      RepEndOfPage(true);
    }
  }
}
