/*
 * Adapts the common summaries to a register that holds both entries and exits. By state, the
 * totals are split into two parts by origin; by CFOP, the subtotal titles say which side they
 * belong to. Titles and blank lines use the same section as the value lines, so their unused
 * columns have to be blanked first.
 */
#include "reports/books/RptBookInOut/summaries.h"

namespace RptBookInOut {

void TResumosEntradasSaidas::ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados) const {
  ImprimirPartes(totais, estados, std::array<TParte, 2>{{{"ENTRADAS", "Origem = 'A'"}, {"SAÍDAS", "Origem <> 'A'"}}});
}

void TResumosEntradasSaidas::PreencherLinha(int imposto, const TPorImposto& somas, const std::string& codigo, const std::string& descricao) const {
  const TTotalImposto& total = somas.at(imposto);
  // A code takes one line for each tax, and only the ICMS line names it and shows the accounting
  // value, so that value is not repeated under the other taxes.
  livro_.RepParam("pCodigo", imposto == kICMS ? codigo : " ");
  livro_.RepParam("pDescricao", imposto == kICMS ? descricao : " ");
  livro_.RepParam("pImposto", NomeDoImposto(imposto));
  livro_.RepParam("pValorContabil", imposto == kICMS ? TextoValor(total.ValorContabil) : " ");
  livro_.RepParam("pBaseCalculo", TextoValor(total.BaseCalculo));
  livro_.RepParam("pValorImposto", TextoValor(total.ValorImposto));
  livro_.RepParam("pIsentas", TextoValor(total.Isentas));
  livro_.RepParam("pOutras", TextoValor(total.Outras));
}

void TResumosEntradasSaidas::PreencherTitulo(const std::string& titulo) const {
  livro_.RepParams({"pCodigo", "pImposto", "pValorContabil", "pBaseCalculo", "pValorImposto", "pIsentas", "pOutras"}, " ");
  TResumos::PreencherTitulo(titulo);
}

void TResumosEntradasSaidas::ImprimirLinhaEmBranco() const {
  // With a page end pending or no room left, the blank line is dropped rather than carried to the
  // next page.
  if (livro_.Relatorio().FimPaginaPendente() || !livro_.Relatorio().CanPrintSection(Medida())) return;
  PreencherTitulo("");
  livro_.ImprimirSeCouber(SecaoLinha());
}

std::string TResumosEntradasSaidas::TituloSubtotal(const std::string& cfop) const {
  constexpr const char* kOrigens[] = {" no Estado", " nos Outros Estados", " no Exterior"};
  // The comparison is between texts, so the first digit decides: "1102" is below "4" and counts as
  // an entry, "5102" as an exit. The order of kOrigens must follow the values of OrigemDoCFOP.
  return std::string("*** Subtotal de ") + (cfop < "4" ? "Entradas" : "Saídas") + kOrigens[static_cast<int>(OrigemDoCFOP(cfop))];
}

}  // namespace RptBookInOut
