/*
 * Decides whether a company's statement is signed and prints the signatures at its end.
 * FAssinSocio is read first; a derived report calls ReservarAssinaturas before its last line, and
 * EncerrarEmpresa then prints, or does nothing when nobody signs or there is no data.
 */
#include "reports/totals/signedstatement.h"

void TDemonstrativoAssinado::LerParametros() { FAssinSocio = Relatorio().GetParams().Param("pAssinSocio").GetAsInteger(); }

void TDemonstrativoAssinado::ReservarAssinaturas(int ultima_linha) const {
  // Without a section of registrations (0) its count is 0 too, so it takes no room.
  if (Assina()) QuebrarSeNaoCouber({{ultima_linha}, {secao_linha_}, {secao_dados_, secao_dados_ > 0 ? 1 : 0}});
}

void TDemonstrativoAssinado::EncerrarEmpresa() {
  if (!Assina() || !TemDados()) return;
  // Parameters keep their values, so texts of the previous company could show in places that
  // aren't filled again.
  for (int valor = 1; valor <= 12; ++valor) RepParam("R" + IntToStr(valor), "");
  const std::string falta = ImprimeAssinaturas(Relatorio(), {.SecaoLinha = secao_linha_,
                                                             .SecaoDados = secao_dados_,
                                                             .CodigoEmpresa = FCodigoEmpresa,
                                                             .AssinSocio = FAssinSocio,
                                                             .Data = FDataFinal,
                                                             .AssinaContador = RepParamBoolean("pAssinCont"),
                                                             .CodigoContador = RepParamInteger("pCodigoCont")});
  if (!falta.empty()) Relatorio().MsgMensagem(TnTipoMensagem::Advertencia, Format("Empresa: %.4d %s - %s", {FCodigoEmpresa, FNomeEmpresa, falta}));
}
