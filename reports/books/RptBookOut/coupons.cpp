#include "reports/books/RptBookOut/coupons.h"

#include <algorithm>

namespace RptBookOut {

// The columns that coupons of one line have in common.
constexpr std::array kComuns{&TMapLancamento::DataLctoFis,       &TMapLancamento::CodigoCFOP, &TMapLancamento::TipoImposto,
                             &TMapLancamento::CodigoOperacaoFis, &TMapLancamento::EspecieNF,  &TMapLancamento::SerieNF,
                             &TMapLancamento::SubSerieNF,        &TMapLancamento::AliqImposto};
constexpr const char* kOrdem = "CDMODELO;DATALCTOFIS;CODIGOCFOP;TIPOIMPOSTO;CODIGOOPERACAOFIS;ESPECIENF;SERIENF;SUBSERIENF;ALIQIMPOSTO";
constexpr std::array kSomados{&TMapLancamento::ValorContabil, &TMapLancamento::ValorContabilCFOP, &TMapLancamento::BaseImposto,
                              &TMapLancamento::ValorImposto,  &TMapLancamento::IsentasImposto,    &TMapLancamento::OutrasImposto};

TnClientDataSet& TCupons::Agrupar(TnClientDataSet& lancamentos, int empresa, const TDatasPeriodo& dias) {
  curNumeros.Executar({empresa, dias.Inicial, dias.Final});
  lancamentos.SetIndexFieldNames(kOrdem);
  agrupados_.SetFilter("");
  agrupados_.SetIndexFieldNames("");
  agrupados_.CreateDataSet(lancamentos.FieldDefs());
  const auto de = MapearFields<TMapLancamento>(lancamentos);
  auto para = MapearFields<TMapLancamento>(agrupados_);
  juntos_.clear();
  std::map<TStrings, std::int64_t> do_dia;
  const auto continua = [&](auto coluna) { return (de.*coluna).AsString() == (para.*coluna).AsString(); };

  for (lancamentos.First(); !lancamentos.Eof(); lancamentos.Next()) {
    const bool cupom = EhCupom(de);
    if (cupom) {
      const std::int64_t lancamento = de.ChaveLcto.AsLargeInt();
      const TStrings dia = {de.DataLctoFis.AsString(), de.EspecieNF.AsString(), de.SerieNF.AsString(), de.SubSerieNF.AsString()};
      juntos_.emplace(lancamento, do_dia.try_emplace(dia, lancamento).first->second);
    }
    if (cupom && EhCupom(para) && std::ranges::all_of(kComuns, continua)) {
      agrupados_.Edit();
      for (const auto coluna : kSomados) (para.*coluna).SetValue((para.*coluna).AsCurrency() + (de.*coluna).AsCurrency());
    } else {
      agrupados_.Append();
      CopiarRegistro(lancamentos, agrupados_);
      if (cupom) para.CodigoPessoa.SetValue(Variant());  // a day's coupons have no one party
      if (cupom && curNumeros.FindKey({de.CodigoEstab.Value(), de.DataLctoFis.Value()})) {
        para.NumeroNF.SetValue(curNumeros["NUMERONFMIN"].Value());
        para.NumeroNFFinal.SetValue(curNumeros["NUMERONFMAX"].Value());
      }
    }
    agrupados_.Post();
  }
  return agrupados_;
}

}  // namespace RptBookOut
