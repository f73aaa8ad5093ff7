// The documents of a period, entries in the columns of credit and exits in those of debit.
#pragma once

#include "platform/platform.h"

namespace RptBookInOut {

inline constexpr int kLinha = 10, kTexto = 13, kMedida = 16;  // sections

class TDocumentos {
 public:
  explicit TDocumentos(const TnrwBaseDll& livro) : livro_(livro) {}

  // Prints the rows that the dataset shows. The establishment's registration stands where it issued the document.
  void Imprimir(TnClientDataSet& movimentacao, const std::string& inscr_federal);
  // A blank line, where it fits.
  void ImprimirLinhaEmBranco() const;

 private:
  // What a side of the line shows.
  struct TValoresLado {
    Currency Base, OutrasIsentas, Imposto;
    TValoresLado& operator+=(const TValoresLado& outros);
    bool TemValor() const { return RoundValor((Base + OutrasIsentas + Imposto).AsFloat()) > 0; }
  };
  struct TLinha {
    TValoresLado Credito, Debito;
    bool Cancelada = false;  // an exit that shows its zeros
  };
  struct TMapMovimentacao {
    MAP_FIELDS(Origem, DataLctoFis, NumeroNF, NumeroNFFinal, SerieNF, SiglaEstado, BaseImposto, AliqImposto, IsentasImposto, OutrasImposto,
               ValorImposto, ComplHist, Cancelada, EmitenteNF, CodigoPessoa, NomePessoa, InscrFederal, SiglaEstadoPessoa)
  };

  void Limpar() const;
  bool EhEntrada() const { return linha_.Origem.AsString() == "A"; }
  TLinha LerValores() const;
  void PreencherDocumento(const std::string& inscr_federal) const;
  void ImprimirDocumento(const TLinha& valores, const std::string& inscr_federal) const;
  std::string TextoPessoa() const;
  void ImprimirLinha(const TLinha& valores) const;

  const TnrwBaseDll& livro_;
  TMapMovimentacao linha_;
  bool paisagem_ = false, com_regua_ = false, com_pessoa_ = false;
};

}  // namespace RptBookInOut
