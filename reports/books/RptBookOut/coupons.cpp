/*
 * Copies the postings into a dataset of its own, where coupons that agree in day, CFOP, tax, rate
 * and the like become one line with summed amounts, while other postings pass unchanged. The copy
 * relies on the sort order, since a coupon is compared only with the line written last. Along the
 * way it notes which posting stands for the coupons of a day and whether their parties differ.
 * UnirDocumentos later uses these notes to give the lines of a day one key.
 */
#include "reports/books/RptBookOut/coupons.h"

#include <algorithm>

#include "reports/books/registeramounts.h"

namespace RptBookOut {

// The columns that coupons of one line have in common, beside their rate.
constexpr std::array kComuns{&TMapLancamento::DataLctoFis,       &TMapLancamento::CodigoCFOP, &TMapLancamento::TipoImposto,
                             &TMapLancamento::CodigoOperacaoFis, &TMapLancamento::EspecieNF,  &TMapLancamento::SerieNF,
                             &TMapLancamento::SubSerieNF};
// Must hold the columns of kComuns and the rate: coupons of one line have to follow each other, or
// the line would be split.
constexpr const char* kOrdem = "CDMODELO;DATALCTOFIS;CODIGOCFOP;TIPOIMPOSTO;CODIGOOPERACAOFIS;ESPECIENF;SERIENF;SUBSERIENF;ALIQIMPOSTO";
constexpr std::array kSomados{&TMapLancamento::BaseImposto, &TMapLancamento::ValorImposto, &TMapLancamento::IsentasImposto,
                              &TMapLancamento::OutrasImposto};

namespace {

bool MesmaLinha(const TMapLancamento& cupom, const TMapLancamento& linha) {
  const auto igual = [&](auto coluna) { return (cupom.*coluna).AsString() == (linha.*coluna).AsString(); };
  return EhCupom(linha) && std::ranges::all_of(kComuns, igual) && cupom.AliqImposto.AsCurrency() == linha.AliqImposto.AsCurrency();
}

// The document's value would repeat for each of its rates.
Currency ValorDaLinha(const TMapLancamento& cupom) {
  return (cupom.ValorContabilCFOP.IsNull() ? cupom.ValorContabil : cupom.ValorContabilCFOP).AsCurrency();
}

// A column that the dataset does not carry is passed over.
void Somar(const TField& soma, Currency valor) {
  if (soma.IsBound()) soma.SetValue(soma.AsCurrency() + valor);
}

}  // namespace

TnClientDataSet& TCupons::Agrupar(TnClientDataSet& lancamentos, int empresa, const TDatasPeriodo& dias) {
  // Runs before the loop, because IniciarLinha looks up the day's numbers in its result.
  curNumeros.Executar({empresa, dias.Inicial, dias.Final});
  lancamentos.SetIndexFieldNames(kOrdem);
  // The caller may have left a filter or an order on the result of the last call. Without them a
  // new row goes to the end, and the current row is the line written last.
  agrupados_.SetFilter("");
  agrupados_.SetIndexFieldNames("");
  agrupados_.CreateDataSet(lancamentos.FieldDefs());
  const auto de = MapearFields<TMapLancamento>(lancamentos);
  const auto para = MapearFields<TMapLancamento>(agrupados_);
  primeiros_.clear();
  juntos_.clear();
  de_varias_pessoas_.clear();

  for (lancamentos.First(); !lancamentos.Eof(); lancamentos.Next()) {
    // Coupons of 10, 20 and 5 with equal columns give one line: the first is appended with 10, the
    // next two raise it to 30 and 35.
    if (EhCupom(de) && MesmaLinha(de, para)) {
      agrupados_.Edit();
      for (const auto coluna : kSomados) Somar(para.*coluna, (de.*coluna).AsCurrency());
      Somar(para.ValorContabil, ValorDaLinha(de));
    } else {
      agrupados_.Append();
      CopiarRegistro(lancamentos, agrupados_);
      if (EhCupom(de)) IniciarLinha(de, para);
    }
    agrupados_.Post();
    if (EhCupom(de) && ImpostoDoLivro(de.TipoImposto.AsInteger()) != 0) Juntar(de);  // complementary values are in no document
  }
  return agrupados_;
}

void TCupons::IniciarLinha(const TMapLancamento& cupom, const TMapLancamento& linha) {
  linha.CodigoPessoa.SetValue(Variant());  // the lines of a day stand together, whatever their parties
  if (linha.ValorContabil.IsBound()) linha.ValorContabil.SetValue(ValorDaLinha(cupom));
  // Without numbers for the establishment and day, the line keeps those copied from its first
  // coupon.
  if (!curNumeros.FindKey({cupom.CodigoEstab.Value(), cupom.DataLctoFis.Value()})) return;
  linha.NumeroNF.SetValue(curNumeros["NUMERONFMIN"].Value());
  linha.NumeroNFFinal.SetValue(curNumeros["NUMERONFMAX"].Value());
}

// Runs for source rows, not joined lines, so that postings merged into a line are noted too.
// Postings 7, 8 and 9 of one day, species and series give 7 to 7, 8 to 7 and 9 to 7; if 8 has
// another party, 7 is marked. A posting that returns with another rate changes nothing in the map.
void TCupons::Juntar(const TMapLancamento& cupom) {
  const TStrings dia = {cupom.DataLctoFis.AsString(), cupom.EspecieNF.AsString(), cupom.SerieNF.AsString(), cupom.SubSerieNF.AsString()};
  const TCupom atual{cupom.ChaveLcto.AsLargeInt(), cupom.CodigoPessoa.AsString()};
  const TCupom& primeiro = primeiros_.try_emplace(dia, atual).first->second;
  juntos_.emplace(atual.Lancamento, primeiro.Lancamento);
  if (atual.Pessoa != primeiro.Pessoa) de_varias_pessoas_.insert(primeiro.Lancamento);
}

// DeVariasPessoas looks for the key written here, so it answers rightly for a day's lines only
// afterwards.
void TCupons::UnirDocumentos() {
  agrupados_.SetFilter("");
  // The loop must reach the hidden rows too, and an order by the key would move rows while it is
  // being rewritten.
  agrupados_.SetIndexFieldNames("");
  const TField lancamento = agrupados_["ChaveLcto"];
  for (agrupados_.First(); !agrupados_.Eof(); agrupados_.Next()) {
    const auto junto = juntos_.find(lancamento.AsLargeInt());
    if (junto == juntos_.end()) continue;
    agrupados_.Edit();
    lancamento.SetValue(junto->second);
    agrupados_.Post();
  }
}

}  // namespace RptBookOut
