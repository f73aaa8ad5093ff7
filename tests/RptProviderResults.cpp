// Reads what a provider leaves elsewhere than in its own results: by reference, in the report's table, in files.
#include "platform/datalayer/sqlitefile.h"

namespace RptProviderResults {

class TRptProviderResults : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return ""; }

  void ImprimirInterno() override {
    TnClientDataSet total({{"Seq", ftInteger}, {"ValorTotal", ftFloat}});
    // The provider is given a handle to `total`, so both must stay alive through each Executar.
    const TReferencia referencia(total);
    TnDMPowerParam provedor("TkProvedor");
    for (const int mes : {1, 2}) {
      // The parameters start afresh for each month, so both are set again. `total` isn't cleared
      // here, and RLinhas shows what it holds after each run.
      provedor.ReiniciarParametros();
      provedor.SetParam("pMes", mes);
      provedor.SetParam("pCdsTotalRef", referencia.Handle());
      provedor.Executar();
      // pRefer is read only after Executar, which has to leave the reference there.
      const TnClientDataSet& folha = DataSetDaReferencia(provedor.Parametros().Param("pRefer").GetAsInteger());
      RepParam("RSalario", folha["Salario"].AsString());
      RepParam("RLinhas", total.RecordCount());
      RepPrintSection(8);
    }
    // The loop over months is done, so these are the rows as the run for month 2 left them.
    TnClientDataSet& faixas = provedor.FindComponent("cdsFaixas");
    for (faixas.First(); !faixas.Eof(); faixas.Next()) {
      const TnFDTableSQLite parcelas(faixas["Arquivo"].AsString(), "cdsParcelas");
      RepParam("RParcela", parcelas["Valor"].AsString());
      RepPrintSection(9);
    }
  }
};

ReportClass<TRptProviderResults> FClassDll;

}  // namespace RptProviderResults
