// The documents of a period, with totals by fiscal value under each page and for the period.
#pragma once

#include "reports/books/RptBookInP1/entryline.h"
#include "reports/books/RptBookInP1/fiscallines.h"
#include "reports/books/ipi/uncreditedipi.h"

namespace RptBookInP1 {

class TDocumentos {
 public:
  TDocumentos(const TnrwBaseDll& livro, TLinhaEntrada& linha, TLinhasFiscais& fiscais) : livro_(livro), linha_(linha), fiscais_(fiscais) {}

  // Prints the postings that the dataset shows. `periodo` is company, establishment, first and last day.
  void Imprimir(TnClientDataSet& lancamentos, const std::vector<Variant>& periodo);

 private:
  // Lines that stand side by side; null where one list has none.
  struct TPar {
    const TLinhaFiscal *ICMS = nullptr, *IPI = nullptr;
  };
  // By fiscal value 1 to 3.
  struct TTotaisFiscais {
    std::array<TTotalImposto, 3> ICMS, IPI;
    TTotalImposto SubTribut;
  };

  // A line of the totals; its sums are those of a TTotaisFiscais.
  struct TLinhaTotal {
    std::string Codigo;
    const TTotalImposto &ICMS, &IPI;
    bool ComImposto;  // shows the ICMS itself, not its base alone
  };

  std::vector<TPar> Parear(const TDocumento& documento) const;
  void ImprimirDocumento(const TDocumento& documento);
  void PreencherDocumento(Currency valor_contabil) const;
  void ImprimirPar(const TPar& par, bool sem_ipi);
  void ImprimirComplemento(const TDocumento& documento);
  // Below the lines of the document, each with room for the totals under it.
  void ImprimirPendentes();
  void ImprimirTexto(const std::string& texto);

  static void Somar(TTotaisFiscais& totais, const TPar& par);
  static std::vector<TLinhaTotal> LinhasDeTotal(const TTotaisFiscais& totais);
  // What they take on a page: their lines, and the rule behind these.
  std::pair<TVezes, TVezes> MedirTotais(const TTotaisFiscais& totais) const;
  // Ends the page where the next line, with what it adds to the totals, would leave no room for them.
  void AbrirLinha(const TPar& par);
  void FecharPagina();
  void ImprimirTotais(const char* titulo, const TTotaisFiscais& totais) const;

  const TnrwBaseDll& livro_;
  TLinhaEntrada& linha_;
  TLinhasFiscais& fiscais_;
  TIPINaoCreditado nao_creditado_;
  TMapLancamento lancamento_;
  TTotaisFiscais da_pagina_, do_periodo_;
};

}  // namespace RptBookInP1
