/*
 * Prints a listing of postings by operation: a title, one line for each posting and the totals of
 * the groups. The methods share the report values of one line, which stay set until emptied, so
 * leftovers must be cleared between uses. In the graphic layout, room is sought before a line or
 * total is printed, and the section that closes the open box is handed along for a page break.
 */
#include "reports/books/RptBookOut/complementary.h"

namespace RptBookOut {

constexpr int kRegua = 17, kFimQuadro = 14, kMedida = 22;
constexpr int kTitulo[] = {13, 23};  // in the text layout, in the graphic one

// The title section counts twice in the room asked for, for the title and the blank line under it.
// In the text layout two sections 13 and one section 9 must fit.
void TComplementares::ImprimirTitulo(const std::string& operacao, const std::string& descricao) {
  const bool grafico = livro_.ModoGrafico();
  const int secao = kTitulo[grafico];
  const auto imprimir_linha_em_branco = [&] {
    livro_.RepParam("pDetalhe", " ");
    livro_.ImprimirSeCouber(secao);
  };
  linha_.Limpar();
  if (!grafico) imprimir_linha_em_branco();
  // Never a title alone.
  livro_.QuebrarSeNaoCouber({{secao, 2}, {grafico ? kMedida : TLinhaDocumento::kPrimeira}}, SecaoFim());
  livro_.RepParam("pDetalhe", operacao + " " + descricao);
  livro_.RepPrintSection(secao);
  imprimir_linha_em_branco();
}

// Only the graphic layout has boxes to close.
void TComplementares::AbrirEspaco(int fim) const {
  if (livro_.ModoGrafico()) livro_.QuebrarSeNaoCouber({{kMedida}}, fim);
}

void TComplementares::ImprimirLancamento(const TMapLancamento& lancamento) {
  linha_.Limpar();
  linha_.Preencher(lancamento);
  livro_.RepParam("pBaseCalculo", Texto(lancamento.BaseImposto.AsCurrency()));
  livro_.RepParam("pAliquota", Texto(lancamento.AliqImposto.AsCurrency(), ""));
  livro_.RepParam("pValorImposto", Texto(lancamento.ValorImposto.AsCurrency()));
  AbrirEspaco(kRegua);
  livro_.RepPrintSection(TLinhaDocumento::kPrimeira);
}

void TComplementares::ImprimirTotal(const TStrings& grupo, const TTotalImposto& total) {
  // The depth of the group picks the title: one key is the operation, two add the state, three the
  // class. A group ending in "SP", "1" gives "*** Total Contribuintes do Estado SP".
  const bool da_operacao = grupo.size() == 1, do_estado = grupo.size() == 2;
  const std::string titulo = da_operacao       ? "*** Total da Operação " + grupo[0]
                             : do_estado       ? "*** Total do Estado " + grupo[1]
                             : grupo[2] == "1" ? "*** Total Contribuintes do Estado " + grupo[1]
                                               : "*** Total não Contribuintes do Estado " + grupo[1];
  AbrirEspaco(kFimQuadro);
  linha_.ImprimirTotal(titulo, Texto(total.BaseCalculo), Texto(total.ValorImposto));
  // Keeps the total's texts out of the spacing section that may follow.
  linha_.Limpar();
  if (!da_operacao) livro_.ImprimirSeCouber(TLinhaDocumento::kSeguinte);
  else if (livro_.ModoGrafico() && !Lancamentos().Eof()) livro_.ImprimirSeCouber(kRegua);
}

}  // namespace RptBookOut
