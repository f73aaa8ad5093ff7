/*
 * Adds up posting lines into a base and its exclusions, apart for exits and entries.
 */
#include "reports/shared/addedvalue.h"

TValorAdicionado& TValorAdicionado::operator+=(const TValorAdicionado& outro) {
  for (const auto lado : {&TValorAdicionado::Saidas, &TValorAdicionado::Entradas}) {
    (this->*lado).Base += (outro.*lado).Base;
    (this->*lado).Exclusoes += (outro.*lado).Exclusoes;
  }
  return *this;
}

TValorAdicionado SomarValorAdicionado(TnClientDataSet& linhas) {
  TValorAdicionado soma;
  const TField origem = linhas["ORIGEM"], contabil = linhas["VALORCONTABIL"], outras = linhas["OUTRASEXCLUSOES"],
               entra_na_base = linhas["ENTRABASEVALORADICIONAL"];
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    // Every origin other than "B" counts as an entry.
    TValorAdicionado::TLado& lado = origem.AsString() == "B" ? soma.Saidas : soma.Entradas;
    if (entra_na_base.AsInteger() == kEntraNaBase) lado.Base += contabil.AsCurrency();
    if (entra_na_base.AsInteger() == kExcluidoDaBase) lado.Exclusoes += contabil.AsCurrency();
    // Applies whatever the code of the CFOP, and a negative amount counts as 0. A line of 100.00
    // in the base with 10.00 here leaves 90.00 net.
    lado.Exclusoes += std::max(outras.AsCurrency(), Currency());
  }
  return soma;
}
