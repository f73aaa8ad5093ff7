#include "platform/printengine/signatures.h"

#include "platform/appcore/sql.h"
#include "platform/apphelpers/companies.h"

namespace {

std::string CompanyCondition(int company) { return "CODIGOEMPRESA = " + ValorParaSQL(company); }

}  // namespace

std::string ImprimeAssinaturas(TnrwReport& report, const TAssinaturas& signatures) {
  TnpqPowerParam& values = report.GetParams();
  for (const auto name : {"pAssinNomeSocio", "pAssinDadosSocio", "pAssinNomeContador", "pAssinDadosContador"}) values.SetValues(name, "");
  TStrings missing;

  if (signatures.CodigoSocio != 0) {
    const auto partner = PegarValoresCampos("SOCIO", "NOMESOCIO, DESCRCARGO",
                                            CompanyCondition(signatures.CodigoEmpresa) + " and CODIGOSOCIO = " + ValorParaSQL(signatures.CodigoSocio));
    if (partner.empty()) {
      missing.push_back("Sócio responsável não encontrado");
    } else {
      values.SetValues("pAssinNomeSocio", partner[0].AsString());
      values.SetValues("pAssinDadosSocio", partner[1].AsString());
    }
  }
  if (signatures.AssinaContador) {
    const int code = signatures.CodigoContador != 0
                         ? signatures.CodigoContador
                         : PegarValorCampo("CFGEMPRESAGEM", "CONTADORRESPCNPJ", CompanyCondition(signatures.CodigoEmpresa)).AsInteger();
    const auto accountant = PegarValoresCampos("CONTADOR", "NOMECONT, TITULOPROFIS, NUMEROREG", "CODIGOCONT = " + ValorParaSQL(code));
    if (accountant.empty()) {
      missing.push_back("Contador responsável não encontrado");
    } else {
      values.SetValues("pAssinNomeContador", accountant[0].AsString());
      values.SetValues("pAssinDadosContador", Trim(accountant[1].AsString() + " " + accountant[2].AsString()));
    }
  }
  if (!report.CanPrintSection({{signatures.SecaoLinha}, {signatures.SecaoDados}})) report.SetCSLIsPageEnd(true);
  report.RepPrintSection(signatures.SecaoLinha);
  report.RepPrintSection(signatures.SecaoDados);
  return Join(missing, "; ");
}
