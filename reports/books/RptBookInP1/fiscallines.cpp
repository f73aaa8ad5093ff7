#include "reports/books/RptBookInP1/fiscallines.h"

#include <utility>

namespace RptBookInP1 {

void TLinhasFiscais::Iniciar(const std::optional<TPedidoMovimentoIPI>& pedido) {
  ipi_dos_produtos_.clear();
  movimento_ = nullptr;
  if (!pedido) return;
  gerador_.Executar(*pedido);
  movimento_ = &gerador_.CdsMovimentoIPI();
  produto_ = MapearFields<TMapMovimento>(*movimento_);
}

const TTotalImposto& TLinhasFiscais::IPIDosProdutos(const std::string& estado_ou_cfop) const {
  static const TTotalImposto kNenhum;
  const auto ipi = ipi_dos_produtos_.find(estado_ou_cfop);
  return ipi == ipi_dos_produtos_.end() ? kNenhum : ipi->second;
}

TDocumento TLinhasFiscais::Ler(TnClientDataSet& lancamentos, const TMapLancamento& lancamento) {
  // A document with several CFOPs is one here.
  const auto chave = [&] {
    TChaveDocumento documento = ChaveDocumento(lancamento);
    documento.CodigoCFOP.clear();
    return documento;
  };
  const auto do_documento = chave();
  TDocumento documento;
  feitos_.clear();
  for (bool primeiro = true; !lancamentos.Eof() && chave() == do_documento; lancamentos.Next()) {
    if (std::exchange(primeiro, false) || lancamento.TipoImposto.AsInteger() == kICMS)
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

  void Acrescentar(int codigo, Currency base, Currency aliquota = {}, Currency imposto = {}) {
    if (base != Currency() || imposto != Currency()) linhas_.push_back({codigo, cfop_, std::exchange(primeira_, false), base, aliquota, imposto});
  }

 private:
  std::vector<TLinhaFiscal>& linhas_;
  std::string cfop_;
  bool primeira_ = true;
};

std::string ChaveDosProdutos(const TMapLancamento& lancamento) {
  return lancamento.ChaveLcto.AsString() + ";" + QuatroDigitos(lancamento.CodigoCFOP.AsString());
}

}  // namespace

void TLinhasFiscais::Acrescentar(TDocumento& documento, const TMapLancamento& lancamento) {
  const int imposto = lancamento.TipoImposto.AsInteger();
  const Currency base = lancamento.BaseImposto.AsCurrency(), valor = lancamento.ValorImposto.AsCurrency();
  const Currency aliquota = lancamento.AliqImposto.AsCurrency();
  if (imposto == kSubTribut) return TEscritor(documento.ICMS, lancamento).Acrescentar(kSubTribut, base, aliquota, valor);
  if (imposto == kIPI && IPIPorProduto()) return AcrescentarProdutos(documento, lancamento);
  if (imposto != kICMS && imposto != kIPI) return;

  TEscritor linhas(imposto == kICMS ? documento.ICMS : documento.IPI, lancamento);
  linhas.Acrescentar(1, base, aliquota, valor);
  linhas.Acrescentar(2, lancamento.IsentasImposto.AsCurrency());
  Currency outras = lancamento.OutrasImposto.AsCurrency();
  if (outras == Currency()) return;
  // A posting can have several rates of a CFOP; its products' taxes leave the other amounts once.
  if (IPIPorProduto() && feitos_.insert(ChaveDosProdutos(lancamento)).second) outras -= ImpostosDosProdutos(lancamento);
  linhas.Acrescentar(3, outras);
}

// --- Products ---

void TLinhasFiscais::BuscarProdutos(const TMapLancamento& lancamento) {
  movimento_->SetRange({lancamento.ChaveLcto.Value(), QuatroDigitos(lancamento.CodigoCFOP.AsString())});
}

Currency TLinhasFiscais::ImpostosDosProdutos(const TMapLancamento& lancamento) {
  Currency impostos;
  for (BuscarProdutos(lancamento); !movimento_->Eof(); movimento_->Next())
    impostos += produto_.VALORIMPOSTO.AsCurrency() + produto_.VALORSUBTRIBUT.AsCurrency();
  return impostos;
}

void TLinhasFiscais::AcrescentarProdutos(TDocumento& documento, const TMapLancamento& lancamento) {
  if (!feitos_.insert("IPI;" + ChaveDosProdutos(lancamento)).second) return;
  TTotalImposto ipi;
  bool sem_apuracao = false;
  for (BuscarProdutos(lancamento); !movimento_->Eof(); movimento_->Next()) {
    documento.BaseSubTribut += produto_.BASECALCULOSUBTRIBUT.AsCurrency();
    documento.SubTribut += produto_.VALORSUBTRIBUT.AsCurrency();
    if (produto_.APURAIPI.AsInteger() == 1) {
      ipi += {.BaseCalculo = produto_.BASEIMPOSTO.AsCurrency(),
              .ValorImposto = produto_.VALORIMPOSTO.AsCurrency(),
              .Isentas = produto_.ISENTASIMPOSTO.AsCurrency(),
              .Outras = produto_.OUTRASIMPOSTO.AsCurrency()};
    } else {
      sem_apuracao = true;
      documento.IPINaoApurado += produto_.VALORIMPOSTO.AsCurrency();
    }
  }
  TEscritor linhas(documento.IPI, lancamento);
  linhas.Acrescentar(1, ipi.BaseCalculo, {}, ipi.ValorImposto);
  linhas.Acrescentar(2, ipi.Isentas);
  linhas.Acrescentar(3, ipi.Outras);
  // A CFOP without IPI assessment has its whole value among the others.
  if (sem_apuracao) {
    const Currency outras = lancamento.ValorContabil.AsCurrency() - ImpostosDosProdutos(lancamento);
    linhas.Acrescentar(3, outras);
    ipi += {.BaseCalculo = lancamento.BaseImposto.AsCurrency(), .Outras = outras};
  }
  for (const std::string& soma : {lancamento.SiglaEstado.AsString(), lancamento.CodigoCFOP.AsString()}) ipi_dos_produtos_[soma] += ipi;
}

}  // namespace RptBookInP1
