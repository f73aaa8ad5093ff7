/*
 * Prints a state's return quadro by quadro, and warns instead where the provider's parameter
 * pExisteApuracao holds "0". A quadro without rows, or one that wants amounts and has none, leaves
 * no trace on the page.
 */
#include "reports/icmsstatements/icmsreturn.h"

void TDeclaracaoICMS::LerParametros() {
  TDemonstrativoICMS::LerParametros();
  Relatorio().MsgConfigurar({"Mensagem"});
}

void TDeclaracaoICMS::ImprimirEstab() {
  TnpqParamItem& existe = FDM->Parametros().Param("pExisteApuracao");
  const bool apurado = existe.GetAsString() != "0";
  existe.SetAsString("");  // the next run may leave it as it is
  if (apurado) return TDemonstrativoICMS::ImprimirEstab();
  const TnClientDataSet& estab = DataSetSelecao();
  Relatorio().MsgMensagem(TnTipoMensagem::Advertencia, Format("Empresa: %.4d %s - %s  -  Não possui apuração no período informado!",
                                                              {FCodigoEmpresa, estab["NOMEEMPRESA"].AsString(), estab["APELIDOESTAB"].AsString()}));
}

void TDeclaracaoICMS::ImprimirQuadro(TnClientDataSet& linhas, const TQuadroICMS& quadro, const TBlocos::TAjuste& ajustar) {
  if (linhas.IsEmpty() || (quadro.SoComValor && !TemValor(linhas))) return;
  RepParam("pQuadro", quadro.Nome);
  Blocos.ImprimirSemEspaco(linhas, quadro.Bloco, ajustar);
}

bool TDeclaracaoICMS::TemValor(TnClientDataSet& linhas) {
  // The field follows the cursor, so it is taken once for all rows. Only an empty text and exactly
  // "0" count as nothing, and the cursor stays on the first row with another text.
  const TField valor = linhas["Valor"];
  for (linhas.First(); !linhas.Eof(); linhas.Next())
    if (const std::string texto = valor.AsString(); !texto.empty() && texto != "0") return true;
  return false;
}
