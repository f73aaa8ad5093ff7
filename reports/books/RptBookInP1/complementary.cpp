/*
 * Fills in the steps of the listing by operation: the title, a line for each posting and the
 * totals of a group. Each method clears or fills the shared line first and prints it afterwards.
 */
#include "reports/books/RptBookInP1/complementary.h"

namespace RptBookInP1 {

void TComplementares::ImprimirTitulo(const std::string& operacao, const std::string& descricao) {
  livro_.QuebrarSeNaoCouber({{TLinhaDocumento::kSeguinte, 3}, {TLinhaDocumento::kPrimeira}});  // never a title alone
  if (!livro_.ModoGrafico()) ImprimirLinhaEmBranco();
  linha_.ImprimirTitulo(descricao + " " + operacao);
  ImprimirLinhaEmBranco();
}

void TComplementares::ImprimirLancamento(const TMapLancamento& lancamento) {
  // One section serves all taxes: an IPI posting fills the columns on the right and any other tax
  // those on the left.
  const bool ipi = lancamento.TipoImposto.AsInteger() == kIPI;
  linha_.Limpar();
  linha_.Preencher(lancamento);
  livro_.RepParam(ipi ? "pBaseCalculoIPI" : "pBaseCalculo", TextoValor(lancamento.BaseImposto.AsCurrency()));
  livro_.RepParam(ipi ? "pValorImpostoIPI" : "pValorImposto", TextoValor(lancamento.ValorImposto.AsCurrency()));
  livro_.RepParam("pAliquota", TextoValor(lancamento.AliqImposto.AsCurrency(), ""));
  livro_.RepPrintSection(TLinhaDocumento::kPrimeira);
}

void TComplementares::ImprimirTotal(const TStrings& grupo, const TTotalImposto& total) {
  // A group with one entry is the operation; a longer one ends in the state. {operation, "SP"}
  // gives "*** Total Estado SP". An empty group isn't allowed, since back() is read.
  const bool da_operacao = grupo.size() == 1;
  linha_.ImprimirTotal((da_operacao ? "*** Total Operação " : "*** Total Estado ") + grupo.back(), TextoValor(total.BaseCalculo),
                       TextoValor(total.ValorImposto));
  if (!da_operacao) linha_.ImprimirEmBranco();
}

void TComplementares::ImprimirLinhaEmBranco() const {
  linha_.Limpar();
  livro_.RepParam("pDetalhe", " ");
  livro_.ImprimirSeCouber(TLinhaDocumento::kSeguinte);
}

}  // namespace RptBookInP1
