/*
 * Fills three parameters of a report: one from a database lookup through the company's responsible
 * partner, two from the dataset the provider holds.
 */
#include "reports/federal/simplesaccess.h"

void MostrarAcessoSimples(const TnrwBaseDll& report, int empresa, TnDMPowerParam& provedor) {
  report.RepParam("pCPFCNPJValor",
                  PegarValorCampo("CFGEMPRESAGEM C join SOCIO S on S.CODIGOEMPRESA = C.CODIGOEMPRESA and S.CODIGOSOCIO = C.SOCIORESPCNPJ",
                                  "S.INSCRFEDERAL", "C.CODIGOEMPRESA = " + ValorParaSQL(empresa))
                      .AsString());
  // Without the declared parameter the code is shown; it is hidden only by a declared 0.
  const bool oculto = report.Relatorio().GetParams().IsDeclared("pListarCodigoAcessoCpf") && report.RepParamInteger("pListarCodigoAcessoCpf") == 0;
  report.RepParam("pLabelCodigoAcesso", oculto ? "" : "Código de Acesso:");
  report.RepParam("pCodigoAcesso", oculto ? "" : provedor.FindComponent("cdsCodigoAcesso")["CodigoAcesso"].AsString());
}
