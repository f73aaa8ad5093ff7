#include "reports/books/RptBookInOut/summaries.h"

#include <utility>

namespace RptBookInOut {

constexpr int kMedidaResumo = 16, kLinhaResumo = 18;

void TResumosEntradasSaidas::ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados) const {
  const std::string periodo = totais.GetFilter();
  bool primeira = true;
  for (const auto& [condicao, titulo] : {std::pair("Origem = 'A'", "ENTRADAS"), {"Origem <> 'A'", "SAÍDAS"}}) {
    totais.SetFilter(periodo + " and " + condicao);
    if (totais.IsEmpty()) continue;
    // Never a title alone.
    const bool nova_pagina = livro_.QuebrarSeNaoCouber({{kLinhaResumo, 2}, {kMedidaResumo}}, SecaoFim());
    if (!std::exchange(primeira, false) && !nova_pagina) ImprimirLinhaEmBranco();
    ImprimirTitulo(titulo);
    ImprimirEstados(totais, estados);
  }
  FecharQuadro();
}

void TResumosEntradasSaidas::ImprimirLinha(int imposto, const TTotalImposto& total, const std::string& codigo, const std::string& descricao) const {
  if (imposto != kICMS && imposto != kIPI) return;
  livro_.RepParam("pCodigo", codigo);
  livro_.RepParam("pDescricao", descricao);
  livro_.RepParam("pImposto", NomeDoImposto(imposto));
  livro_.RepParam("pValorContabil", imposto == kICMS ? TextoValor(total.ValorContabil) : " ");
  livro_.RepParam("pBaseCalculo", TextoValor(total.BaseCalculo));
  livro_.RepParam("pValorImposto", TextoValor(total.ValorImposto));
  livro_.RepParam("pIsentas", TextoValor(total.Isentas));
  livro_.RepParam("pOutras", TextoValor(total.Outras));
  livro_.QuebrarSeNaoCouber({{kMedidaResumo}}, SecaoFim());
  livro_.RepPrintSection(kLinhaResumo);
}

void TResumosEntradasSaidas::ImprimirTitulo(const std::string& titulo) const {
  livro_.RepParams({"pCodigo", "pImposto", "pValorContabil", "pBaseCalculo", "pValorImposto", "pIsentas", "pOutras"}, " ");
  livro_.RepParam("pDescricao", titulo);
  livro_.RepPrintSection(kLinhaResumo);
}

void TResumosEntradasSaidas::ImprimirLinhaEmBranco() const {
  if (!livro_.Relatorio().FimPaginaPendente() && livro_.Relatorio().CanPrintSection(kMedidaResumo)) ImprimirTitulo("");
}

std::string TResumosEntradasSaidas::TituloSubtotal(const std::string& cfop) const {
  constexpr const char* kOrigens[] = {" no Estado", " nos Outros Estados", " no Exterior"};
  return std::string("*** Subtotal de ") + (cfop < "4" ? "Entradas" : "Saídas") + kOrigens[static_cast<int>(OrigemDoCFOP(cfop))];
}

}  // namespace RptBookInOut
