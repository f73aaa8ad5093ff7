// Totals of a tax by municipality of origin and establishment, with the documents if wanted; on request of freight
// alone.
#include "reports/shared/taxtotals.h"

namespace RptTotalTaxCity {

// Totals a tax by municipality of origin, and can be limited to freight. The base class does the
// reading and printing; this class adds its own parameters to the provider and turns each
// municipality code into a text. The state to filter by is set in CarregarEmpresa and not with the
// other parameters, because it can depend on the company being loaded.
class TRptTotalTaxCity : public TTotaisImposto {
 public:
  explicit TRptTotalTaxCity(TnrwReport& report) : TTotaisImposto(report, {.tipo_total = "2", .coluna = "CODIGOMUNICORIGEM", .titulo = "Município"}) {}
  std::string Versao() const override { return "[versao: 1.1.22.0]"; }

 private:
  void LerParametros() override;
  void PrepararProvedor() override;
  bool CarregarEmpresa() override;
  std::string EstadoDaFilial() const;
  std::string DescricaoChave() override;

  int FIncluirCodigoMunicipio = 0;  // which of its codes follows a name
  bool FSomenteFrete = false;
  bool FFreteDoEstado = false;  // freight that begins in the establishment's own state
  TnClientDataSet& cdsMunicipio = ADM.FindComponent("cdsMunicipio");
};

void TRptTotalTaxCity::LerParametros() {
  TTotaisImposto::LerParametros();
  FIncluirCodigoMunicipio = RepParamInteger("pIncluirCodigoMunicipio");
  FSomenteFrete = RepParamBoolean("pSomenteFrete");
  // Holds only for freight alone without freight from other states. The parameter for other states
  // has no effect when all operations are wanted.
  FFreteDoEstado = FSomenteFrete && !RepParamBoolean("pFreteOutroEstado");
}

void TRptTotalTaxCity::PrepararProvedor() {
  TTotaisImposto::PrepararProvedor();
  // Freight of the own state is taken from exits only. These values go in after the base method
  // has set its own, so they stand last.
  if (FFreteDoEstado) {
    ADM.SetParam("pSaida", 1);
    ADM.SetParam("pEntrada", 0);
  }
  if (FSomenteFrete) {
    ADM.SetParam("pUsaEstadoOrigemSaida", 1);
    ADM.SetParam("pSomenteFrete", 1);
  }
  ADM.SetParam("pCodigoMunic", RepParam("pCodigoMunic"));
  ADM.SetParam("pCampoAdicional", 1);
  ADM.SetParam("pListarAgropecuario", RepParamInteger("pListarAgropecuario"));
  // DescricaoChave finds a municipality by this index.
  cdsMunicipio.SetIndexFieldNames("CODIGOMUNIC");
}

bool TRptTotalTaxCity::CarregarEmpresa() {
  // Has to be in place before the base method loads the company.
  ADM.SetParam("pSiglaEstado", FFreteDoEstado ? EstadoDaFilial() : RepParam("pSiglaEstado"));
  return TTotaisImposto::CarregarEmpresa();
}

// Several establishments have no state in common.
std::string TRptTotalTaxCity::EstadoDaFilial() const {
  if (VariosEstabs()) return "";
  return PegarValorCampo("ESTAB", "SIGLAESTADO",
                         "CODIGOEMPRESA = " + ValorParaSQL(FCodigoEmpresa) + " and CODIGOESTAB = " + ValorParaSQL(RepParamInteger("pCodigoEstab")))
      .AsString();
}

std::string TRptTotalTaxCity::DescricaoChave() {
  constexpr std::pair<int, const char*> kCodigos[] = {{1, "CODIGOFEDERAL"}, {2, "CODIGOESTAD"}, {4, "CODIGORAIS"}, {5, "CODIGOSECUND"}};
  // Leaves before any field is read, since after a failed search the current record is not the one
  // wanted.
  if (!cdsMunicipio.FindKey({FTotalChave.Value()})) return "Município Não Identificado";
  std::string texto = cdsMunicipio["NOMEMUNIC"].AsString();
  // With 4 and a CODIGORAIS of 123 the name is followed by " (123)". A value that is not in the
  // table, such as 0 or 3, leaves the name alone.
  for (const auto& [codigo, coluna] : kCodigos)
    if (codigo == FIncluirCodigoMunicipio) texto += " (" + cdsMunicipio[coluna].AsString() + ")";
  return texto;
}

ReportClass<TRptTotalTaxCity> FClassDll;

}  // namespace RptTotalTaxCity
