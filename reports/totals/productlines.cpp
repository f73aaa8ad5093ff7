/*
 * Turns settings and fields of product lines into the texts that reports print.
 */
#include "reports/totals/productlines.h"

std::string MascaraQuantidade(int empresa) {
  const int casas = PegarValorCampo("CFGEMPRESAFIS", "QTDECASADECIMAL", "CODIGOEMPRESA = " + ValorParaSQL(empresa)).AsInteger();
  // Below 2 or above 6, as with 0, the mask gets six decimals; 3 gives "#,##0.000".
  return "#,##0." + StringOfChar("0", casas >= 2 && casas <= 6 ? casas : 6);
}

std::string TextoAliquota(const TField& aliquota) { return FormatFloat("#,##0.0000", aliquota.AsFloat()); }

std::string CodigoCST(const TField& campo, int digitos) {
  const std::string codigo = campo.AsString();
  return codigo.empty() ? codigo : PreencherEsquerda(codigo, digitos, "0");
}
