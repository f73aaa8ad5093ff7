#include "reports/totals/signedstatement.h"

void TDemonstrativoAssinado::LerParametros() { FAssinSocio = Relatorio().GetParams().Param("pAssinSocio").GetAsInteger(); }

void TDemonstrativoAssinado::EncerrarEmpresa() {
  const bool contador = RepParamBoolean("pAssinCont");
  if ((!contador && FAssinSocio <= 0) || !TemDados()) return;
  for (int valor = 1; valor <= 12; ++valor) RepParam("R" + IntToStr(valor), "");
  const std::string falta = ImprimeAssinaturas(Relatorio(), {.SecaoLinha = secao_linha_,
                                                             .SecaoDados = secao_dados_,
                                                             .CodigoEmpresa = FCodigoEmpresa,
                                                             .AssinSocio = FAssinSocio,
                                                             .Data = FDataFinal,
                                                             .AssinaContador = contador,
                                                             .CodigoContador = RepParamInteger("pCodigoCont")});
  if (!falta.empty()) Relatorio().MsgMensagem(TnTipoMensagem::Advertencia, Format("Empresa: %.4d %s - %s", {FCodigoEmpresa, FNomeEmpresa, falta}));
}
