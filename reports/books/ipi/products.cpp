/*
 * Files the product movement of a period by posting and CFOP, and gives out each product's taxes
 * only once. Iniciar makes an entry for each posting and CFOP of the dataset, then runs the
 * movement and adds its rows to entries that exist. Do later reaches the same entry through Chave,
 * and Deduzir marks the groups whose taxes it has returned.
 */
#include "reports/books/ipi/products.h"

Currency TProdutosDoCFOP::Impostos() const {
  Currency impostos;
  for (const TGrupo& grupo : grupos_) impostos += grupo.IPI.ValorImposto + grupo.SubTribut;
  return impostos;
}

// With groups at rates 10 and 5, Deduzir(10) returns the taxes of the first, a following Deduzir()
// those of the second alone, and another call zero.
Currency TProdutosDoCFOP::Deduzir(std::optional<Currency> aliquota) {
  Currency impostos;
  for (TGrupo& grupo : grupos_) {
    if (grupo.Deduzido || (aliquota && grupo.Aliquota != *aliquota)) continue;
    impostos += grupo.IPI.ValorImposto + grupo.SubTribut;
    grupo.Deduzido = true;
  }
  return impostos;
}

namespace {

struct TMapMovimento {
  MAP_FIELDS(CODIGOCFOP, APURAIPI, BASEIMPOSTO, VALORIMPOSTO, ISENTASIMPOSTO, OUTRASIMPOSTO, BASECALCULOSUBTRIBUT, VALORSUBTRIBUT)
};

}  // namespace

// A joined posting takes the key that juntos_ gives it, so that joined postings share one entry;
// any other keeps its own. Iniciar therefore has to set juntos_ before the first call.
TProdutosDosLancamentos::TChave TProdutosDosLancamentos::Chave(const TField& lancamento, const std::string& cfop) const {
  const auto junto = juntos_.find(lancamento.AsLargeInt());
  return {junto == juntos_.end() ? lancamento.AsLargeInt() : junto->second, cfop};
}

void TProdutosDosLancamentos::Iniciar(const std::optional<TPedidoMovimentoIPI>& pedido, TnClientDataSet& lancamentos, TLancamentosJuntos juntos) {
  produtos_.clear();
  juntos_ = std::move(juntos);
  ativos_ = pedido.has_value();
  if (!ativos_) return;
  const auto lancamento = MapearFields<TMapLancamento>(lancamentos);
  // Do creates the missing entries; without this pass the searches below would find nothing.
  for (lancamentos.First(); !lancamentos.Eof(); lancamentos.Next()) Do(lancamento);

  gerador_.Executar(*pedido);
  TnClientDataSet& movimento = gerador_.CdsMovimentoIPI();
  const auto produto = MapearFields<TMapMovimento>(movimento);
  const TField chave = movimento[pedido->EhSaida ? "CHAVELCTOFISSAI" : "CHAVELCTOFISENT"], aliquota = movimento.FindField("ALIQIMPOSTO");
  for (movimento.First(); !movimento.Eof(); movimento.Next()) {
    const std::string cfop = produto.CODIGOCFOP.AsString();
    auto do_cfop = produtos_.find(Chave(chave, cfop));
    // A posting that knows no sub-codes has their products under the CFOP itself.
    if (do_cfop == produtos_.end()) do_cfop = produtos_.find(Chave(chave, QuatroDigitos(cfop)));
    // Movement of a posting or CFOP that the dataset did not show is dropped.
    if (do_cfop == produtos_.end()) continue;
    do_cfop->second.Acrescentar({.Aliquota = aliquota.AsCurrency(),
                                 .ApuraIPI = produto.APURAIPI.AsInteger() == 1,
                                 .IPI = {.BaseCalculo = produto.BASEIMPOSTO.AsCurrency(),
                                         .ValorImposto = produto.VALORIMPOSTO.AsCurrency(),
                                         .Isentas = produto.ISENTASIMPOSTO.AsCurrency(),
                                         .Outras = produto.OUTRASIMPOSTO.AsCurrency()},
                                 .BaseSubTribut = produto.BASECALCULOSUBTRIBUT.AsCurrency(),
                                 .SubTribut = produto.VALORSUBTRIBUT.AsCurrency()});
  }
}
