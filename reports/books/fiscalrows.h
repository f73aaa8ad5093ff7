// The postings that the fiscal provider gives to the document registers: one row for each document, CFOP, tax
// and rate.
#pragma once

#include <unordered_map>

#include "platform/platform.h"

struct TMapLancamento {
  MAP_FIELDS(CodigoEstab, ChaveLcto, DataLctoFis, DataEmissao, CDModelo, NumeroNF, NumeroNFFinal, EspecieNF, SerieNF, SubSerieNF, CodigoPessoa,
             SiglaEstado, Contribuinte, CodigoCFOP, ContaCtbLivro, TipoImposto, CodigoOperacaoFis, ValorContabil, ValorContabilCFOP, BaseImposto,
             AliqImposto, ValorImposto, IsentasImposto, OutrasImposto, VALOREXVALORADICIONAL, ComplHist, NomePessoa, TipoInscr, InscrFederal,
             InscrEstad, SiglaEstadoPessoa)
};

// Postings whose rows a register has joined, each with the one that stands for them all.
using TLancamentosJuntos = std::unordered_map<std::int64_t, std::int64_t>;

// What makes the lines of one document. With two CFOPs it prints as two.
struct TChaveDocumento {
  std::int64_t ChaveLcto = 0;  // two postings can read alike, such as the coupons of two printers
  TDateTime DataLctoFis;
  std::int64_t CodigoPessoa = 0, NumeroNF = 0;
  std::string EspecieNF, SerieNF, SubSerieNF, CodigoCFOP;
  bool operator==(const TChaveDocumento&) const = default;
};
TChaveDocumento ChaveDocumento(const TMapLancamento& lancamento);

// Makes ValorContabil, for which the provider may give the whole invoice's value, what the posting has under the row's CFOP. The
// rates of a tax share that in ValorContabilCFOP; an operation's row counts only where there are no plain ones of its tax. Rows
// without that column's value stay.
void AtribuirContabil(TnClientDataSet& lancamentos);

// Joins the rows of each posting into its last one, which gets their sums; on demand only those of one operation.
// The dataset shows those of substitution tax; it is left in another order.
void JuntarSubstituicao(TnClientDataSet& lancamentos, bool por_operacao = false);

// The filter of the postings that a register of entries lists by operation, after its documents.
std::string FiltroComplementares(const std::string& estado);
