// The postings that the fiscal provider gives to the document registers: one row for each document, CFOP, tax
// and rate.
#pragma once

#include "platform/platform.h"

struct TMapLancamento {
  MAP_FIELDS(ChaveLcto, DataLctoFis, DataEmissao, NumeroNF, EspecieNF, SerieNF, SubSerieNF, CodigoPessoa, SiglaEstado, CodigoCFOP, ContaCtbLivro,
             TipoImposto, CodigoOperacaoFis, ValorContabil, BaseImposto, AliqImposto, ValorImposto, IsentasImposto, OutrasImposto,
             VALOREXVALORADICIONAL, ComplHist, NomePessoa, TipoInscr, InscrFederal, InscrEstad, SiglaEstadoPessoa)
};

// Joins the rows of each posting into its last one, which gets their sums. The dataset shows those of substitution
// tax; it is left in another order.
void JuntarSubstituicao(TnClientDataSet& lancamentos);

// The filter of the postings that a register of entries lists by operation, after its documents.
std::string FiltroComplementares(const std::string& estado);

// Series and subseries: "1/2".
std::string TextoSerie(const TMapLancamento& lancamento);
