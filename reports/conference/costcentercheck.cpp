/*
 * Walks the generated accounting postings in the order asked for and prints the cost centre
 * postings that share their origin key and sequence. Each line takes its value and side from the
 * cost centre posting, and its date, accounts and history from the accounting one.
 */
#include "reports/conference/costcentercheck.h"

void TConferenciaLctoGer::ImprimirLctosGerados(const TDescreverLcto& descrever) {
  TnClientDataSet &lctos = LctosGerados(), &gerenciais = PrepararDM("TkTaxDMLctoFisGer");
  gerenciais.SetFilter("");
  // SetRange gives its values in the order of these fields, so both must change together.
  gerenciais.SetIndexFieldNames("CODIGOEMPRESA;CHAVEORIGEM;SEQ");
  const auto lcto = MapearFields<TMapLctoFisCtb>(lctos);
  const auto gerencial = MapearFields<TMapLctoFisGer>(gerenciais);
  if (gerenciais.IsEmpty()) return;
  for (lctos.First(); !lctos.Eof(); lctos.Next()) {
    gerenciais.SetRange({FCodigoEmpresa, lcto.CHAVEORIGEM.Value(), lcto.SEQ.Value()});
    for (; !gerenciais.Eof(); gerenciais.Next()) ImprimirLcto(lcto, gerencial, descrever(lcto, gerencial));
  }
  // Lifts the range of the last posting, which would otherwise go on hiding the other rows.
  gerenciais.CancelRange();
}

void TConferenciaLctoGer::ImprimirLcto(const TMapLctoFisCtb& lcto, const TMapLctoFisGer& gerencial, const TTextosLcto& textos) {
  const Currency valor = gerencial.VALORLCTOGER.AsCurrency();
  const bool debito = gerencial.NATURLCTOCTB.AsInteger() == 1;
  // The side that does not apply refers to an empty field, so its account and description print
  // empty.
  const TField nenhuma, &conta_deb = debito ? lcto.CONTACTBDEB : nenhuma, &conta_cred = debito ? nenhuma : lcto.CONTACTBCRED;
  ImprimirLinha({textos.Origem, textos.ChaveLcto, lcto.DATALCTOCTB.AsString(), gerencial.CODIGOCENTROCUSTO.AsString(), conta_deb.AsString(),
                 conta_cred.AsString(), Dinheiro(valor), Historico(lcto), textos.Situacao, DescricaoConta(conta_deb), DescricaoConta(conta_cred)});
  (debito ? FTotal.Debito : FTotal.Credito).Somar(valor);
}
