/*
 * Takes the product taxes out of the amounts of a register's rows and remembers what was lost.
 * Deduzir adds to deduzido_, and Descontar later subtracts those sums from the summaries, so the
 * rows of the period must have gone through Deduzir first. Iniciar empties the sums for the next
 * period.
 */
#include "reports/books/ipi/ipidetail.h"

void TDetalheIPI::Iniciar(const std::optional<TPedidoMovimentoIPI>& pedido, TnClientDataSet& lancamentos, TLancamentosJuntos juntos) {
  deduzido_.clear();
  produtos_.Iniciar(pedido, lancamentos, std::move(juntos));
}

std::string TDetalheIPI::Texto(const TMapLancamento& lancamento) {
  if (!produtos_.Ativos()) return {};
  TProdutosDoCFOP& produtos = produtos_.Do(lancamento);
  if (!produtos.Mostrar()) return {};
  Currency ipi, base, imposto;
  for (const auto& grupo : produtos.Grupos()) {
    ipi += std::max(grupo.IPI.ValorImposto, Currency());
    base += grupo.BaseSubTribut;
    imposto += grupo.SubTribut;
  }
  std::string texto;
  for (const auto& [nome, valor] : {std::pair(" IPI: ", ipi), {"BC. ST. Ret: ", base}, {"ICMS ST.Ret: ", imposto}})
    if (valor != Currency()) texto += nome + FormatFloat("########0.00", valor.AsFloat()) + " ";
  return texto;
}

TDetalheIPI::TParcela TDetalheIPI::Deduzir(const TMapLancamento& lancamento, const std::string& classe) {
  if (!produtos_.Ativos()) return {};
  const Currency resto = produtos_.Do(lancamento).Deduzir(lancamento.AliqImposto.AsCurrency());
  TParcela parcela;
  const Currency outras = lancamento.OutrasImposto.AsCurrency();
  // With 50 to take out and 30 in others, others lose 30 and exempt 20. If exempt is zero, the
  // remaining 20 are not taken out.
  if (outras != Currency()) parcela.Outras = std::min(outras, resto);
  if (lancamento.IsentasImposto.AsCurrency() != Currency()) parcela.Isentas = resto - parcela.Outras;
  // Kept under both keys, so that a summary by CFOP and one by state can each find it.
  for (const std::string& soma : {lancamento.CodigoCFOP.AsString(), classe + lancamento.SiglaEstado.AsString()}) {
    deduzido_[soma].Isentas += parcela.Isentas;
    deduzido_[soma].Outras += parcela.Outras;
  }
  return parcela;
}

void TDetalheIPI::Descontar(TTotalImposto& total, const TDaLinha& da_linha) const {
  for (const auto& [codigo, parcela] : deduzido_) {
    if (!da_linha(codigo)) continue;
    total.Isentas -= parcela.Isentas;
    total.Outras -= parcela.Outras;
  }
}
