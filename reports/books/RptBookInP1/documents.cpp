/*
 * Prints the documents one after another, each as rows that pair an ICMS line with an IPI line,
 * and keeps running totals for the page and for the period. Imprimir reads a whole document
 * through fiscais_, returns to its first posting and prints it. Before a row is printed,
 * AbrirLinha checks that the page total would still fit below it; if not, FecharPagina prints that
 * total, clears it and starts a new page. A row enters both totals only once it's printed.
 */
#include "reports/books/RptBookInP1/documents.h"

namespace RptBookInP1 {

constexpr int kReguaGrafico = 15, kReguaTexto = 17, kTotal = 20, kFimTotais = 25;

void TDocumentos::Imprimir(TnClientDataSet& lancamentos, const std::vector<Variant>& periodo) {
  // The mapped fields follow the cursor of the dataset, so what lancamento_ shows depends on where
  // the cursor stands.
  lancamento_ = MapearFields<TMapLancamento>(lancamentos);
  nao_creditado_.Ler(periodo);
  da_pagina_ = do_periodo_ = {};
  linha_.IniciarPagina();
  lancamentos.First();
  for (bool fim = lancamentos.Eof(); !fim;) {
    const int inicio = lancamentos.GetBookmark();
    const TDocumento documento = fiscais_.Ler(lancamentos, lancamento_);
    // Taken while the cursor is still behind the document; after the jump back, Eof would no
    // longer tell whether another one follows.
    fim = lancamentos.Eof();
    const int proximo = lancamentos.GetBookmark();
    // Ler has moved on to the next document, but the printing reads lancamento_, so the cursor has
    // to stand on this document's first posting again.
    lancamentos.GotoBookmark(inicio);
    ImprimirDocumento(documento);
    lancamentos.GotoBookmark(proximo);
  }
  // FecharPagina runs only when more has to be printed, so the last page gets its total here.
  ImprimirTotais("Total da Página", da_pagina_);
  ImprimirTotais("Total do Período", do_periodo_);
}

// --- One document ---

// The IPI of products stands beside the ICMS of its CFOP. Both lists are in the order of their CFOPs.
std::vector<TDocumentos::TPar> TDocumentos::Parear(const TDocumento& documento) const {
  // The pairs point into the lists of the document, which must stay alive and unchanged while they
  // are in use.
  std::vector<TPar> pares;
  auto icms = documento.ICMS.begin();
  auto ipi = documento.IPI.begin();
  while (icms != documento.ICMS.end() || ipi != documento.IPI.end()) {
    TPar par;
    if (icms != documento.ICMS.end()) par.ICMS = &*icms;
    if (ipi != documento.IPI.end()) par.IPI = &*ipi;
    // With IPI from products, the side with the greater CFOP waits for a later row. ICMS 1101 and
    // 1102 with IPI 1102 give (1101, none) and (1102, 1102). IPI from postings is paired by
    // position alone.
    if (fiscais_.IPIPorProduto() && par.ICMS && par.IPI && par.ICMS->CFOP != par.IPI->CFOP)
      (par.ICMS->CFOP < par.IPI->CFOP ? par.IPI : par.ICMS) = nullptr;
    if (par.ICMS) ++icms;
    if (par.IPI) ++ipi;
    pares.push_back(par);
  }
  if (pares.empty()) pares.emplace_back();  // a document without values still shows itself
  return pares;
}

void TDocumentos::ImprimirDocumento(const TDocumento& documento) {
  const std::vector<TPar> pares = Parear(documento);
  const TVezes linhas{TLinhaDocumento::kPrimeira, static_cast<int>(pares.size()) + 4};
  const TVezes totais = livro_.ModoGrafico() ? TVezes{kReguaGrafico, 5} : TVezes{kReguaTexto, 3};
  // Asks for the whole document at once, so that it isn't split without need: 3 pairs ask for 7
  // lines and the rule. A document longer than that can still break, as AbrirLinha checks each
  // row.
  if (!livro_.Relatorio().CanPrintSection({linhas, totais})) FecharPagina();

  linha_.IniciarSemHistorico(lancamento_);
  // With ICMS lines but no IPI line, the rows show IPI code 3 and zeros; a document with neither
  // leaves these columns blank.
  const bool sem_ipi = documento.IPI.empty() && !documento.ICMS.empty();
  TStrings nao_creditado;
  // Where the party's data still runs down beside the lines, these texts wait behind it.
  const auto imprimir_nao_creditado = [&] {
    for (const std::string& texto : nao_creditado) ImprimirTexto(texto);
    nao_creditado.clear();
  };
  for (std::size_t i = 0; i < pares.size(); ++i) {
    AbrirLinha(pares[i]);
    if (i == 0) PreencherDocumento(documento.ValorContabil);
    ImprimirPar(pares[i], sem_ipi);
    const TLinhaFiscal* icms = pares[i].ICMS;
    // The texts belong to a CFOP and are fetched once, at its last ICMS line: for 1101, 1101, 1102
    // that's the second and the third. The test for back() comes first, because icms[1] doesn't
    // exist there.
    if (icms && (icms == &documento.ICMS.back() || icms[1].CFOP != icms->CFOP))
      for (std::string& texto : nao_creditado_.Textos(lancamento_.ChaveLcto, kICMS, icms->CFOP)) nao_creditado.push_back(std::move(texto));
    if (!linha_.TemPendentes()) imprimir_nao_creditado();
  }
  ImprimirPendentes();
  imprimir_nao_creditado();
  ImprimirComplemento(documento);
  if (!livro_.ModoGrafico() || !livro_.RepParamBoolean("pEmitirLinhaH")) return;
  // The rule behind a document is printed only if the page total still fits under it; otherwise it
  // would take the room that AbrirLinha has kept.
  const auto [total, fim_total] = MedirTotais(da_pagina_);
  if (livro_.Relatorio().CanPrintSection({{kReguaGrafico}, total, fim_total})) livro_.ImprimirSeCouber(kReguaGrafico);
}

void TDocumentos::PreencherDocumento(Currency valor_contabil) const {
  linha_.Limpar();
  linha_.Preencher(lancamento_);
  livro_.RepParam("pValorContabil", TextoValor(valor_contabil, ""));
  livro_.RepParam("pContaCtbLivro", lancamento_.ContaCtbLivro.AsString());
}

void TDocumentos::ImprimirPar(const TPar& par, bool sem_ipi) {
  // A rate or tax that isn't above zero stays blank, so an exempt line shows its base alone.
  const auto positivo = [](Currency valor) { return valor > Currency() ? TextoValor(valor) : ""; };
  std::string cfop;
  if (const TLinhaFiscal* icms = par.ICMS) {
    livro_.RepParam("pSemImposto", icms->Codigo == kSubTribut ? "ST" : IntToStr(icms->Codigo));
    livro_.RepParam("pBaseCalculo", TextoValor(icms->Base));
    livro_.RepParam("pAliquota", positivo(icms->Aliquota));
    livro_.RepParam("pValorImposto", positivo(icms->Imposto));
    if (icms->MostraCFOP) cfop = icms->CFOP;
  }
  if (const TLinhaFiscal* ipi = par.IPI) {
    livro_.RepParam("pSemImpostoIPI", ipi->Codigo);
    livro_.RepParam("pBaseCalculoIPI", TextoValor(ipi->Base));
    livro_.RepParam("pValorImpostoIPI", positivo(ipi->Imposto));
    // The CFOP of the ICMS line goes first; that of the IPI line is used only where the ICMS side
    // shows none.
    if (cfop.empty() && ipi->MostraCFOP) cfop = ipi->CFOP;
  } else if (sem_ipi) {
    livro_.RepParam("pSemImpostoIPI", 3);
    livro_.RepParams({"pBaseCalculoIPI", "pValorImpostoIPI"}, "0,00");
  }
  livro_.RepParam("pCodigoCFOP", cfop);
  linha_.Imprimir();
  linha_.Limpar();
  // Adding comes after AbrirLinha and the printing. Earlier, a page closed for lack of room would
  // count a row that stands on the next one.
  for (TTotaisFiscais* totais : {&da_pagina_, &do_periodo_}) Somar(*totais, par);
}

// The history, and the products' taxes that the lines don't show.
void TDocumentos::ImprimirComplemento(const TDocumento& documento) {
  const std::string historico = lancamento_.ComplHist.AsString();
  if (!Trim(historico).empty()) linha_.AcrescentarQuebrado(historico);
  std::string substituicao;
  if (documento.BaseSubTribut != Currency()) substituicao = "BC. ST. Ret: " + TextoValor(documento.BaseSubTribut) + "  ";
  if (documento.SubTribut != Currency()) substituicao += "ICMS ST. Ret: " + TextoValor(documento.SubTribut);
  if (!substituicao.empty()) linha_.Acrescentar(std::move(substituicao));
  if (documento.IPINaoApurado != Currency()) linha_.Acrescentar("IPI: " + TextoValor(documento.IPINaoApurado));
  ImprimirPendentes();
}

void TDocumentos::ImprimirPendentes() {
  // Room is checked again for each pending line, with an empty pair because these lines add
  // nothing to the totals.
  for (; linha_.TemPendentes(); linha_.ImprimirPendente()) AbrirLinha({});
}

void TDocumentos::ImprimirTexto(const std::string& texto) {
  AbrirLinha({});
  linha_.ImprimirTexto(texto);
}

// --- Totals ---

void TDocumentos::Somar(TTotaisFiscais& totais, const TPar& par) {
  const auto somar = [](TTotalImposto& total, const TLinhaFiscal& linha) { total += {.BaseCalculo = linha.Base, .ValorImposto = linha.Imposto}; };
  // Codes 1 to 3 become the positions 0 to 2. Any other code makes at() throw, so kSubTribut is
  // sorted out before this is called for ICMS.
  const auto posicao = [](const TLinhaFiscal& linha) { return static_cast<std::size_t>(linha.Codigo - 1); };
  if (par.ICMS) somar(par.ICMS->Codigo == kSubTribut ? totais.SubTribut : totais.ICMS.at(posicao(*par.ICMS)), *par.ICMS);
  if (par.IPI) somar(totais.IPI.at(posicao(*par.IPI)), *par.IPI);
}

// One line for each fiscal value that has a total.
std::vector<TDocumentos::TLinhaTotal> TDocumentos::LinhasDeTotal(const TTotaisFiscais& totais) {
  // The lines hold references, so this zero must be static: a local one would be gone when the
  // caller reads them. For the same reason `totais` must outlive the result.
  static const TTotalImposto kSemIPI;
  std::vector<TLinhaTotal> linhas;
  const auto acrescentar = [&](const TLinhaTotal& linha) {
    if (linha.ICMS.TemValor() || linha.IPI.TemValor()) linhas.push_back(linha);
  };
  for (std::size_t i = 0; i < totais.ICMS.size(); ++i) acrescentar({IntToStr(static_cast<int>(i) + 1), totais.ICMS[i], totais.IPI[i], i == 0});
  acrescentar({"ST", totais.SubTribut, kSemIPI, true});
  return linhas;
}

std::pair<TVezes, TVezes> TDocumentos::MedirTotais(const TTotaisFiscais& totais) const {
  const int linhas = static_cast<int>(LinhasDeTotal(totais).size());
  // Without lines there is no closing section either: min(0, 1) is 0, while 4 lines give 1.
  return {{kTotal, linhas}, {livro_.ModoGrafico() ? kFimTotais : kReguaTexto, std::min(linhas, 1)}};
}

void TDocumentos::AbrirLinha(const TPar& par) {
  // Measures a copy that already has the coming pair, since this can bring a new line into the
  // totals: a page with value 1 alone needs two total lines once a pair with value 3 joins it.
  TTotaisFiscais totais = da_pagina_;
  Somar(totais, par);
  const auto [total, fim_total] = MedirTotais(totais);
  if (linha_.TemLinhaAcima() && !linha_.CabeAcimaDe(total, fim_total)) FecharPagina();
}

// The order matters: the total is printed while the page is still open, and cleared before the
// next page takes its first row.
void TDocumentos::FecharPagina() {
  ImprimirTotais("Total da Página", da_pagina_);
  da_pagina_ = {};
  livro_.RepEndOfPage(true);
  linha_.IniciarPagina();
}

// The title stands on the first line, and the others stay with it.
void TDocumentos::ImprimirTotais(const char* titulo, const TTotaisFiscais& totais) const {
  const std::vector<TLinhaTotal> linhas = LinhasDeTotal(totais);
  if (linhas.empty()) return;
  linha_.Limpar();
  livro_.RepParam("pTotal", titulo);
  for (const auto& [codigo, icms, ipi, com_imposto] : linhas) {
    livro_.RepParam("pTotalSemImposto", icms.TemValor() ? codigo : "");
    livro_.RepParam("pTotalBsICMS", icms.TemValor() ? TextoValor(icms.BaseCalculo) : "");
    livro_.RepParam("pTotalVlrICMS", icms.TemValor() && com_imposto ? TextoValor(icms.ValorImposto) : "");
    livro_.RepParam("pTotalSemImpostoIPI", ipi.TemValor() ? codigo : "");
    livro_.RepParam("pTotalBsIPI", ipi.TemValor() ? TextoValor(ipi.BaseCalculo) : "");
    livro_.RepParam("pTotalVlrIPI", ipi.TemValor() ? TextoValor(ipi.ValorImposto, "") : "");
    // The codes in the list are unique, so comparing them finds the last line. The lines before it
    // are printed with their successor, which keeps the total in one piece.
    if (codigo == linhas.back().Codigo) livro_.RepPrintSection(kTotal);
    else livro_.ImprimirComSeguinte(kTotal);
    livro_.RepParam("pTotal", "");
  }
  livro_.ImprimirSeCouber(livro_.ModoGrafico() ? kFimTotais : kReguaTexto);
}

}  // namespace RptBookInP1
