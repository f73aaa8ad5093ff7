#include "reports/books/ipi/ipidetail.h"

void TDetalheIPI::Iniciar(const std::optional<TPedidoMovimentoIPI>& pedido) {
  vistas_.clear();
  deduzido_.clear();
  movimento_ = nullptr;
  if (!pedido) return;
  gerador_.Executar(*pedido);
  movimento_ = &gerador_.CdsMovimentoIPI();
  valores_ = MapearFields<TMapMovimento>(*movimento_);
}

std::string TDetalheIPI::Texto(const TMapLancamento& lancamento) {
  if (!movimento_) return {};
  const std::string cfop = QuatroDigitos(lancamento.CodigoCFOP.AsString());
  if (!Primeira(lancamento.ChaveLcto.AsString() + ";" + cfop)) return {};
  Currency ipi, base, imposto;
  movimento_->SetRange({lancamento.ChaveLcto.Value(), cfop});
  for (; !movimento_->Eof(); movimento_->Next()) {
    ipi += std::max(valores_.VALORIMPOSTO.AsCurrency(), Currency());
    base += valores_.BASECALCULOSUBTRIBUT.AsCurrency();
    imposto += valores_.VALORSUBTRIBUT.AsCurrency();
  }
  std::string texto;
  for (const auto& [nome, valor] : {std::pair(" IPI: ", ipi), {"BC. ST. Ret: ", base}, {"ICMS ST.Ret: ", imposto}})
    if (valor != Currency()) texto += nome + FormatFloat("########0.00", valor.AsFloat()) + " ";
  return texto;
}

TDetalheIPI::TParcela TDetalheIPI::Deduzir(const TMapLancamento& lancamento, const std::string& classe) {
  if (!movimento_) return {};
  const std::string cfop = QuatroDigitos(lancamento.CodigoCFOP.AsString());
  if (!Primeira(lancamento.ChaveLcto.AsString() + ";" + cfop + ";" + lancamento.AliqImposto.AsString())) return {};
  movimento_->SetRange({lancamento.ChaveLcto.Value(), cfop, lancamento.AliqImposto.Value()});
  Currency resto;
  for (; !movimento_->Eof(); movimento_->Next()) resto += valores_.VALORIMPOSTO.AsCurrency() + valores_.VALORSUBTRIBUT.AsCurrency();

  TParcela parcela;
  const Currency outras = lancamento.OutrasImposto.AsCurrency();
  if (outras != Currency()) parcela.Outras = std::min(outras, resto);
  if (lancamento.IsentasImposto.AsCurrency() != Currency()) parcela.Isentas = resto - parcela.Outras;
  for (const std::string& soma : {lancamento.CodigoCFOP.AsString(), classe + lancamento.SiglaEstado.AsString()}) {
    deduzido_[soma].Isentas += parcela.Isentas;
    deduzido_[soma].Outras += parcela.Outras;
  }
  return parcela;
}

void TDetalheIPI::Descontar(TTotalImposto& total, const std::string& soma) const {
  const auto deduzido = deduzido_.find(soma);
  if (deduzido == deduzido_.end()) return;
  total.Isentas -= deduzido->second.Isentas;
  total.Outras -= deduzido->second.Outras;
}
