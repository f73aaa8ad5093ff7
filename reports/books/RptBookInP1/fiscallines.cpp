/*
 * Turns postings into documents: Ler gathers neighbouring postings with the same key, and
 * Acrescentar splits each into lines by fiscal value. Where the IPI comes from products, its
 * postings go through AcrescentarProdutos instead, and the products' taxes reduce the other
 * amounts of ICMS. Both ways feed somas_, which DosProdutos adds up for a summary line. So Iniciar
 * must run before the documents of a period are read, and DosProdutos after them.
 */
#include "reports/books/RptBookInP1/fiscallines.h"

#include <utility>

namespace RptBookInP1 {

void TLinhasFiscais::Iniciar(const std::optional<TPedidoMovimentoIPI>& pedido, TnClientDataSet& lancamentos) {
  // Otherwise the sums of the previous period would run on into this one.
  somas_.clear();
  produtos_.Iniciar(pedido, lancamentos);
}

TLinhasFiscais::TDosProdutos TLinhasFiscais::DosProdutos(const TDaLinha& da_linha) const {
  TDosProdutos total;
  for (const auto& [codigo, valores] : somas_) {
    // somas_ holds each amount under its state and again under its CFOP, so a filter that accepts
    // both kinds of code would count it twice.
    if (!da_linha(codigo)) continue;
    total.IPI += valores.IPI;
    total.Deduzido += valores.Deduzido;
  }
  return total;
}

void TLinhasFiscais::Somar(const TMapLancamento& lancamento, const TDosProdutos& valores) {
  for (const std::string& codigo : {lancamento.SiglaEstado.AsString(), lancamento.CodigoCFOP.AsString()}) {
    somas_[codigo].IPI += valores.IPI;
    somas_[codigo].Deduzido += valores.Deduzido;
  }
}

TDocumento TLinhasFiscais::Ler(TnClientDataSet& lancamentos, const TMapLancamento& lancamento) {
  // A document with several CFOPs is one here, and so are postings that read alike.
  const auto chave = [&] {
    TChaveDocumento documento = ChaveDocumento(lancamento);
    documento.ChaveLcto = 0;
    documento.CodigoCFOP.clear();
    return documento;
  };
  const auto do_documento = chave();
  TDocumento documento;
  // Only neighbours are compared, so the dataset must be sorted with the postings of a document
  // together. At Eof the result is an empty document.
  for (bool primeiro = true; !lancamentos.Eof() && chave() == do_documento; lancamentos.Next()) {
    // The first posting gives its value whatever its tax, later ones only for ICMS: ICMS and then
    // IPI over the same 100 make 100, not 200. The exchange stands first so that it runs each
    // time.
    if (std::exchange(primeiro, false) || ImpostoDoLivro(lancamento.TipoImposto.AsInteger()) == kICMS)
      documento.ValorContabil += lancamento.ValorContabilCFOP.AsCurrency();
    Acrescentar(documento, lancamento);
  }
  return documento;
}

// --- One posting ---

namespace {

// Adds the lines of a posting to a list; the first one shows its CFOP.
class TEscritor {
 public:
  TEscritor(std::vector<TLinhaFiscal>& linhas, const TMapLancamento& lancamento) : linhas_(linhas), cfop_(lancamento.CodigoCFOP.AsString()) {}

  // A line without values is left out.
  void Acrescentar(int codigo, Currency base, Currency aliquota = {}, Currency imposto = {}) {
    if (base != Currency() || imposto != Currency()) Escrever({codigo, cfop_, false, base, aliquota, imposto});
  }
  // The other amounts stand also where the products' taxes use them up.
  void AcrescentarOutras(Currency outras) { Escrever({3, cfop_, false, outras, {}, {}}); }

 private:
  void Escrever(TLinhaFiscal linha) {
    // Only a line that is really written uses up the flag, so the CFOP moves to the next line when
    // an empty one is left out.
    linha.MostraCFOP = std::exchange(primeira_, false);
    linhas_.push_back(std::move(linha));
  }

  std::vector<TLinhaFiscal>& linhas_;
  std::string cfop_;
  bool primeira_ = true;
};

}  // namespace

void TLinhasFiscais::Acrescentar(TDocumento& documento, const TMapLancamento& lancamento) {
  const int imposto = ImpostoDoLivro(lancamento.TipoImposto.AsInteger());
  const Currency base = lancamento.BaseImposto.AsCurrency(), valor = lancamento.ValorImposto.AsCurrency();
  const Currency aliquota = lancamento.AliqImposto.AsCurrency();
  if (imposto == kSubTribut) return TEscritor(documento.ICMS, lancamento).Acrescentar(kSubTribut, base, aliquota, valor);
  if (imposto == kIPI && IPIPorProduto()) return AcrescentarProdutos(documento, lancamento);

  TEscritor linhas(imposto == kICMS ? documento.ICMS : documento.IPI, lancamento);
  linhas.Acrescentar(1, base, aliquota, valor);
  linhas.Acrescentar(2, lancamento.IsentasImposto.AsCurrency());
  const Currency outras = lancamento.OutrasImposto.AsCurrency();
  // Leaves before Deduzir is called, so a posting without other amounts doesn't use up the
  // deduction.
  if (outras == Currency()) return;
  // A posting can have several rates of a CFOP; its products' taxes leave the other amounts once.
  const Currency deduzido = IPIPorProduto() ? produtos_.Do(lancamento).Deduzir() : Currency();
  // With other amounts of 100 and a deduction of 30, the line shows 70 and the 30 is kept for the
  // summaries.
  Somar(lancamento, {.IPI = {}, .Deduzido = deduzido});
  linhas.AcrescentarOutras(outras - deduzido);
}

// --- Products ---

void TLinhasFiscais::AcrescentarProdutos(TDocumento& documento, const TMapLancamento& lancamento) {
  TProdutosDoCFOP& produtos = produtos_.Do(lancamento);
  if (!produtos.Mostrar()) return;
  TTotalImposto ipi;
  bool sem_apuracao = false;
  for (const auto& grupo : produtos.Grupos()) {
    documento.BaseSubTribut += grupo.BaseSubTribut;
    documento.SubTribut += grupo.SubTribut;
    if (grupo.ApuraIPI) {
      ipi += grupo.IPI;
    } else {
      sem_apuracao = true;
      documento.IPINaoApurado += grupo.IPI.ValorImposto;
    }
  }
  TEscritor linhas(documento.IPI, lancamento);
  linhas.Acrescentar(1, ipi.BaseCalculo, {}, ipi.ValorImposto);
  linhas.Acrescentar(2, ipi.Isentas);
  linhas.Acrescentar(3, ipi.Outras);
  // A CFOP without IPI assessment has its whole value among the others.
  if (sem_apuracao) {
    // What remains of the posting's value without the products' taxes: 1000 with taxes of 80 gives
    // 920.
    const Currency outras = lancamento.ValorContabil.AsCurrency() - produtos.Impostos();
    linhas.AcrescentarOutras(outras);
    // Added after the lines are written, so that the posting's base reaches the summaries but not
    // the line of value 1.
    ipi += {.BaseCalculo = lancamento.BaseImposto.AsCurrency(), .Outras = outras};
  }
  Somar(lancamento, {.IPI = ipi, .Deduzido = {}});
}

}  // namespace RptBookInP1
