/*
 * Prints the listing of complementary operations: a title for each operation, the lines of its
 * postings and the totals that close the groups. Everything goes out through one shared line
 * object, filled for a posting and then printed. Room on the page is asked for before a title or
 * posting starts.
 */
#include "reports/books/RptBookIn/complementary.h"

namespace RptBookIn {

constexpr int kMedida = 22;

void TComplementares::ImprimirTitulo(const std::string& operacao, const std::string& descricao) {
  livro_.QuebrarSeNaoCouber({{TLinhaDocumento::kSeguinte, 3}, {kMedida}}, kFimLista);  // never a title alone
  if (!livro_.ModoGrafico()) linha_.ImprimirEmBranco();
  linha_.ImprimirTitulo(operacao + " " + descricao);
  linha_.ImprimirEmBranco();
}

void TComplementares::ImprimirLancamento(const TMapLancamento& lancamento) {
  linha_.IniciarPagina();  // no rule between these lines
  linha_.IniciarDocumento(lancamento);
  livro_.QuebrarSeNaoCouber({{TLinhaDocumento::kSeguinte, linha_.LinhasAbaixo()}, {kMedida}}, kFimLista);
  linha_.Limpar();
  linha_.Preencher(lancamento);
  livro_.RepParam("pBaseCalculo", TextoValor(lancamento.BaseImposto.AsCurrency()));
  livro_.RepParam("pValorImposto", linha_.TextoImposto(lancamento.ValorImposto.AsCurrency()));
  livro_.RepParam("pAliquota", TextoValor(lancamento.AliqImposto.AsCurrency(), ""));
  linha_.Imprimir();
  // Texts that did not fit the first line follow one by one, each with its own check, so a long
  // text can run on to the next page.
  for (; linha_.TemPendentes(); linha_.ImprimirPendente()) livro_.QuebrarSeNaoCouber({{kMedida}}, kFimLista);
}

void TComplementares::ImprimirTotal(const TStrings& grupo, const TTotalImposto& total) {
  // A group of one value is the operation itself; a longer one ends in the state. So {"1403"}
  // gives "*** Total Operação 1403" and {"1403", "SP"} gives "*** Total Estado SP".
  const char* titulo = grupo.size() == 1 ? "*** Total Operação " : "*** Total Estado ";
  linha_.ImprimirTotal(titulo + grupo.back(), TextoValor(total.BaseCalculo), linha_.TextoImposto(total.ValorImposto));
  linha_.ImprimirEmBranco();
}

}  // namespace RptBookIn
