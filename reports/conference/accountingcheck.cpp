/*
 * Prints each accounting posting through the base class and adds to the company total that the
 * base class prints and resets.
 */
#include "reports/conference/accountingcheck.h"

void TConferenciaLctoCtb::ImprimirLcto(const TMapLctoFisCtb& lcto, const TTextosLcto& textos) {
  const Currency valor = lcto.VALORLCTOCTB.AsCurrency();
  const bool informar = lcto.INFORMAR.AsInteger() == 1;
  ImprimirLinha({(informar ? "*" : "") + textos.Origem, textos.ChaveLcto, lcto.DATALCTOCTB.AsString(), lcto.CONTACTBDEB.AsString(),
                 lcto.CONTACTBCRED.AsString(), Dinheiro(valor), Historico(lcto), textos.Situacao, DescricaoConta(lcto.CONTACTBDEB),
                 DescricaoConta(lcto.CONTACTBCRED)});
  if (informar) ++FTotal.Informar;
  // A posting with both accounts counts on both sides, so it leaves the difference in R7
  // unchanged.
  if (!lcto.CONTACTBDEB.IsNull()) FTotal.Debito.Somar(valor);
  if (!lcto.CONTACTBCRED.IsNull()) FTotal.Credito.Somar(valor);
}

void TConferenciaLctoCtb::CompletarTotal() const {
  // Fills the two places that EncerrarEmpresa leaves open: debits of 150 and credits of 100 give
  // 50 in R7.
  RepParam("R4", FTotal.Informar);
  RepParam("R7", Dinheiro(FTotal.Debito.Valor - FTotal.Credito.Valor));
}
