// Yearly revenue under the Simples Nacional by annex: a line for each company and below it one for each further state,
// with the limits that were exceeded. The lines of a company stand on one page. One run of the provider gives the whole listing.
#include "reports/shared/columns.h"

namespace RptStmtSalesCompanySSimplesFederal {

constexpr int kLinha = 8, kSeparador = 9;

constexpr TColuna kColunas[] = {{"SiglaEstado", "pUF", TForma::Texto},
                                {"AnexoI", "pAnexoI"},
                                {"AnexoII", "pAnexoII"},
                                {"AnexoIII", "pAnexoIII"},
                                {"AnexoIV", "pAnexoIV"},
                                {"AnexoV", "pAnexoV"},
                                {"TotalFaturado", "pTotalFat"}};

class TRptStmtSalesCompanySSimplesFederal : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.39.0]"; }
  void ImprimirInterno() override;

 private:
  void ImprimirLinha(const TnClientDataSet& linha) const;
};

void TRptStmtSalesCompanySSimplesFederal::ImprimirInterno() {
  TnDMPowerParam faturamento("TkTaxDPDemoFatEmpresaSSimplesFederal");
  for (const auto nome : {"pAnoBase", "pCodigoEmpresa"}) faturamento.SetParam(nome, RepParam(nome));
  faturamento.Executar();
  // The pages show the year in the place of the date that the user chose, which the next print asks for again.
  const TScopedValores escolha(*this, {"pAnoBase"});
  RepParam("pAnoBase", YearOf(RepParamDate("pAnoBase")));

  TnClientDataSet& linhas = faturamento.FindComponent("nClientDataSet");
  const TField empresa = linhas.FindField("CodigoEmpresa");
  for (linhas.First(); !linhas.Eof();) {
    ImprimirLinha(linhas);
    Relatorio().CSLShowProgress(linhas);
    const int anterior = empresa.AsInteger();
    linhas.Next();
    if (!linhas.Eof() && empresa.AsInteger() == anterior) continue;
    Relatorio().ImprimirPendentes();
    if (!linhas.Eof()) ImprimirSeCouber(kSeparador);
  }
}

// The company's own line tells its class and the federal limit, those of its states the state's limit.
void TRptStmtSalesCompanySSimplesFederal::ImprimirLinha(const TnClientDataSet& linha) const {
  const TField codigo = linha["CodigoEmpresaDisplay"];
  const bool da_empresa = !codigo.IsNull();
  const auto sim_nao = [&](std::string_view limite) { return linha[limite].AsInteger() == 1 ? "Sim" : "Não"; };
  RepParam("pEmpresa", (da_empresa ? FormatFloat("0000", codigo.AsInteger()) : "    ") + " " + linha["NomeEmpresa"].AsString());
  RepParam("pMEPP", !da_empresa ? "" : linha["MeEpp"].AsInteger() == 1 ? "ME" : "EPP");
  RepParam("pLimFed", da_empresa ? sim_nao("LimiteFed") : "");
  RepParam("pLimEst", da_empresa ? "" : sim_nao("LimiteEst"));
  PreencherValores(*this, linha, kColunas);
  ImprimirComSeguinte(kLinha);
}

ReportClass<TRptStmtSalesCompanySSimplesFederal> FClassDll;

}  // namespace RptStmtSalesCompanySSimplesFederal
