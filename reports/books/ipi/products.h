// The products of a period's postings: their IPI and substitution tax, by posting and CFOP. Registers take these taxes out
// of their amounts, or show them beside.
#pragma once

#include "reports/books/fiscalrows.h"
#include "reports/books/ipi/ipimovement.h"
#include "reports/books/registeramounts.h"

// The products of one posting and CFOP.
class TProdutosDoCFOP {
 public:
  // Those of one rate, or all of them where the movement tells no rates.
  struct TGrupo {
    Currency Aliquota;
    bool ApuraIPI;
    TTotalImposto IPI;
    Currency BaseSubTribut, SubTribut;
    bool Deduzido = false;
  };

  void Acrescentar(const TGrupo& grupo) { grupos_.push_back(grupo); }
  const std::vector<TGrupo>& Grupos() const { return grupos_; }
  // IPI and substitution tax together.
  Currency Impostos() const;
  // The same of those that no row has lost yet, of a rate or of all; from then on they are lost.
  Currency Deduzir(std::optional<Currency> aliquota = {});
  // True the first time: products are told once, however many rows their posting has.
  bool Mostrar() { return !std::exchange(mostrados_, true); }

 private:
  std::vector<TGrupo> grupos_;
  bool mostrados_ = false;
};

class TProdutosDosLancamentos {
 public:
  // Starts a period, whose postings the dataset shows. Without a request it has no products. Joined postings have theirs
  // together.
  void Iniciar(const std::optional<TPedidoMovimentoIPI>& pedido, TnClientDataSet& lancamentos, TLancamentosJuntos juntos = {});
  bool Ativos() const { return ativos_; }
  TProdutosDoCFOP& Do(const TMapLancamento& lancamento) { return produtos_[Chave(lancamento.ChaveLcto, lancamento.CodigoCFOP.AsString())]; }

 private:
  struct TChave {
    std::int64_t Lancamento;
    std::string CFOP;
    auto operator<=>(const TChave&) const = default;
  };
  TChave Chave(const TField& lancamento, const std::string& cfop) const;

  TkTaxListarMovimentoIPI gerador_;
  std::map<TChave, TProdutosDoCFOP> produtos_;
  TLancamentosJuntos juntos_;
  bool ativos_ = false;
};
