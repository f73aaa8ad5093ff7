/*
 * Adds the amounts of each line to a page total and a period total, and closes pages so that the
 * page total still fits below the last line. AbrirLinha must be called before a line is printed
 * and before its amounts are added, because it may close the page and start the page total anew.
 * The period total runs on across pages until FecharPeriodo prints it.
 */
#include "reports/books/documenttotals.h"

namespace {

// The report values of one tax, in the order of TTotalImposto behind the title.
struct TValoresDoTotal {
  const char* Titulo;
  const char* Texto;
  std::array<const char*, 6> Nomes;
};

constexpr TValoresDoTotal kValoresICMS{
    "pTotalTituloICMS", " - ICMS", {"pTotalVlrContabilICMS", "pTotalBsICMS", "pTotalVlrICMS", "pTotalIseICMS", "pTotalOutICMS", "pTotalVlrExc"}};
constexpr TValoresDoTotal kValoresIPI{
    "pTotalTituloIPI", " - IPI", {"pTotalVlrContabilIPI", "pTotalBsIPI", "pTotalVlrIPI", "pTotalIseIPI", "pTotalOutIPI", "pTotalVlrExcIPI"}};
// The accounting value has no place here, and the names not given are null as well; Preencher
// skips both.
constexpr TValoresDoTotal kValoresSubTribut{"pTotalTituloSubs", " - ST", {nullptr, "pTotalBsSubs", "pTotalVlrSubs"}};

// The values of a tax without total are empty.
void Preencher(const TnrwBaseDll& livro, const TValoresDoTotal& valores, const TTotalImposto& total, const TColunasTotal& colunas) {
  const bool tem_valor = total.TemValor();
  // Recognizes the tax by the address of its constant, so a copy of kValoresSubTribut would be
  // treated as another tax. A zero accounting value gets an empty text for each tax.
  const bool mostra_zero = &valores != &kValoresSubTribut || colunas.SubTributCompleta;
  const Currency somas[] = {total.ValorContabil, total.BaseCalculo, total.ValorImposto, total.Isentas, total.Outras, total.ValorExcAdic};
  livro.RepParam(valores.Titulo, tem_valor ? valores.Texto : "");
  for (std::size_t i = 0; i < valores.Nomes.size(); ++i) {
    const bool contabil = i == 0, excluido = i == 5;
    if (!valores.Nomes[i] || (excluido && !colunas.Excluidos)) continue;
    livro.RepParam(valores.Nomes[i], tem_valor ? TextoValor(somas[i], mostra_zero && !contabil ? "0,00" : "", colunas.MaiorComPontos) : "");
  }
}

}  // namespace

void TTotaisDocumentos::Iniciar(int secao) {
  secao_ = secao;
  da_pagina_ = do_periodo_ = {};
  linha_.IniciarPagina();
}

// Whatever is neither IPI nor tax substitution counts as ICMS.
void TTotaisDocumentos::Somar(int imposto, const TTotalImposto& valores) {
  for (TTotais* totais : {&da_pagina_, &do_periodo_})
    (imposto == kIPI ? totais->IPI : imposto == kSubTribut ? totais->SubTribut : totais->ICMS) += valores;
}

bool TTotaisDocumentos::TemValorNaPagina() const {
  return da_pagina_.ICMS.TemValor() || da_pagina_.IPI.TemValor() || da_pagina_.SubTribut.TemValor();
}

// The total is printed before it is emptied, and the line mark is reset last, so the first
// document of the new page gets no rule above it.
void TTotaisDocumentos::FecharPagina() {
  FecharDocumentos();
  Imprimir("Total da Página", da_pagina_);
  da_pagina_ = {};
  livro_.RepEndOfPage(true);
  linha_.IniciarPagina();
}

// Looks for room for the line, the total and, in the graphic layout, the closing rule. A page
// without a line is never closed here, since a new page would offer no more room.
void TTotaisDocumentos::AbrirLinha() {
  if (linha_.TemLinhaAcima() && !linha_.CabeAcimaDe({secao_}, {kFimDocumentos, livro_.ModoGrafico()})) FecharPagina();
}

void TTotaisDocumentos::ImprimirPendentes() {
  // Room is checked again for each text, so a long history can run over several pages, each with
  // its own total.
  for (; linha_.TemPendentes(); linha_.ImprimirPendente()) AbrirLinha();
}

void TTotaisDocumentos::FecharPeriodo(bool com_pagina) {
  FecharDocumentos();
  if (com_pagina) Imprimir("Total da Página", da_pagina_);
  Imprimir("Total do Período", do_periodo_);
}

void TTotaisDocumentos::FecharDocumentos() const {
  // AbrirLinha has kept room for this section.
  if (livro_.ModoGrafico()) livro_.ImprimirSeCouber(kFimDocumentos);
}

void TTotaisDocumentos::Imprimir(const char* titulo, const TTotais& totais) const {
  for (const char* rotulo : rotulos_) livro_.RepObjCaption(rotulo, titulo);
  Preencher(livro_, kValoresICMS, totais.ICMS, colunas_);
  Preencher(livro_, kValoresIPI, totais.IPI, colunas_);
  Preencher(livro_, kValoresSubTribut, totais.SubTribut, colunas_);
  livro_.RepPrintSection(secao_);
}
