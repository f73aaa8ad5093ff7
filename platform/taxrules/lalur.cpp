/*
 * Looks the operation code up in two lists from the options reader. Additions are asked first, so
 * a code in both lists counts as an addition.
 */
#include "platform/taxrules/lalur.h"

#include "platform/taxrules/options.h"

TAjusteLucro AjusteLucroReal(int codigo_operacao) {
  const TnOpcaoFiscal listas("Ktaxsconsts");
  const auto na_lista = [&](std::string_view lista) { return InStrArray(IntToStr(codigo_operacao), StrToStrArray(listas.AsString(lista))); };
  if (na_lista("LA_IRPJ2007_F09A_Lst_AD")) return TAjusteLucro::Adicao;
  return na_lista("LA_IRPJ2007_F09A_Lst_EX") ? TAjusteLucro::Exclusao : TAjusteLucro::Nenhum;
}
