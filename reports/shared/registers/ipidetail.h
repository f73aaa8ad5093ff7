// The IPI and the substitution tax of a posting's products. An establishment can choose to take them out of the
// exempt and other amounts that its register shows.
#pragma once

#include <unordered_set>

#include "reports/shared/registers/postings.h"
#include "reports/shared/registers/totals.h"

class TDetalheIPI {
 public:
  struct TParcela {
    Currency Isentas, Outras;
  };

  // Starts a period with the IPI movement by document, CFOP and rate; without one nothing is taken out.
  void Iniciar(TnClientDataSet* movimento);

  // What the row's amounts lose: "others" first, then "exempt". The first row of a posting, CFOP and rate loses
  // it all.
  TParcela Deduzir(const TMapLancamento& lancamento);
  // The taxes as a text, for the first row of a posting and CFOP; empty for the others.
  std::string Texto(const TMapLancamento& lancamento);

  // Takes out of a total what the period's rows of that state or CFOP have lost.
  void Descontar(TTotalImposto& total, const std::string& estado_ou_cfop) const;

 private:
  struct TMapMovimento {
    MAP_FIELDS(VALORIMPOSTO, BASECALCULOSUBTRIBUT, VALORSUBTRIBUT)
  };
  // True the first time that the period asks for this text.
  bool Primeira(const std::string& chave) { return vistas_.insert(chave).second; }

  TnClientDataSet* movimento_ = nullptr;
  TMapMovimento valores_;
  std::unordered_set<std::string> vistas_;
  std::map<std::string, TParcela> deduzido_;
};
