// The lines of an entry document by fiscal value: 1 with credit of the tax, 2 exempt, 3 others. ICMS and IPI have a list
// each. The IPI comes from the postings, or from the document's products where the establishment assesses it so.
#pragma once

#include "reports/books/fiscalrows.h"
#include "reports/books/ipi/ipimovement.h"
#include "reports/books/registeramounts.h"

namespace RptBookInP1 {

struct TLinhaFiscal {
  int Codigo;  // the fiscal value, or kSubTribut
  std::string CFOP;
  bool MostraCFOP;  // the first line of its posting
  Currency Base, Aliquota, Imposto;
};

struct TDocumento {
  Currency ValorContabil;
  std::vector<TLinhaFiscal> ICMS, IPI;
  // What the products tell about taxes that are not in the lines.
  Currency BaseSubTribut, SubTribut, IPINaoApurado;
};

class TLinhasFiscais {
 public:
  // Starts a period, with the movement of its products where the IPI comes from them.
  void Iniciar(const std::optional<TPedidoMovimentoIPI>& pedido);
  bool IPIPorProduto() const { return movimento_ != nullptr; }

  // Reads the document at hand, and goes on to the next one.
  TDocumento Ler(TnClientDataSet& lancamentos, const TMapLancamento& lancamento);

  // The products' IPI of the documents read, by state and by CFOP.
  const TTotalImposto& IPIDosProdutos(const std::string& estado_ou_cfop) const;

 private:
  struct TMapMovimento {
    MAP_FIELDS(APURAIPI, BASEIMPOSTO, VALORIMPOSTO, ISENTASIMPOSTO, OUTRASIMPOSTO, BASECALCULOSUBTRIBUT, VALORSUBTRIBUT)
  };

  void Acrescentar(TDocumento& documento, const TMapLancamento& lancamento);
  void AcrescentarProdutos(TDocumento& documento, const TMapLancamento& lancamento);
  // Goes to the products of a posting and CFOP.
  void BuscarProdutos(const TMapLancamento& lancamento);
  Currency ImpostosDosProdutos(const TMapLancamento& lancamento);

  TkTaxListarMovimentoIPI gerador_;
  TnClientDataSet* movimento_ = nullptr;  // the generator's, in a period that needs it
  TMapMovimento produto_;
  std::map<std::string, TTotalImposto> ipi_dos_produtos_;
  std::set<std::string> feitos_;  // the postings and CFOPs of the document whose products have been seen to
};

}  // namespace RptBookInP1
