/*
 * Walks the postings of a period in dataset order and prints them grouped by document, with page
 * and period totals. Each posting becomes one or more lines, one for each fiscal value it carries,
 * and its amounts enter the totals as the lines open. The mapped fields follow the dataset's
 * cursor, so every method reads the posting at hand, and whatever is needed from it must be taken
 * before the cursor moves. After a document come its uncredited texts and the decision whether the
 * next one still fits on the page.
 */
#include "reports/books/RptBookIn/documents.h"

namespace RptBookIn {

void TDocumentos::Imprimir(TnClientDataSet& lancamentos, const std::vector<Variant>& periodo) {
  if (lancamentos.IsEmpty()) return;
  lancamentos_ = &lancamentos;
  lancamento_ = MapearFields<TMapLancamento>(lancamentos);
  nao_creditado_.Ler(periodo);
  totais_.Iniciar(secao_total_);

  lancamentos.First();
  // Documents are told apart by looking ahead: `proximo` is the key of the row under the cursor,
  // `documento` that of the row just printed.
  TChaveDocumento documento, proximo = ChaveDocumento(lancamento_);
  for (bool novo = true; !lancamentos.Eof();) {
    ImprimirLancamento(novo);
    documento = std::move(proximo);
    // Read before Next, since afterwards lancamento_ shows the following posting.
    const TStrings nao_creditado = nao_creditado_.Textos(lancamento_.ChaveLcto, Imposto(), lancamento_.CodigoCFOP.AsString());
    lancamentos.Next();
    proximo = ChaveDocumento(lancamento_);
    // The end of the data counts as a new document too, so the last one gets its pending lines and
    // uncredited texts like the others.
    novo = lancamentos.Eof() || proximo != documento;
    if (!novo) continue;
    totais_.ImprimirPendentes();
    ImprimirNaoCreditado(nao_creditado);
    // The page is closed early only between different ChaveLcto values. After the last posting
    // there is nothing to make room for, and FecharPeriodo does the closing.
    if (!lancamentos.Eof() && proximo.ChaveLcto != documento.ChaveLcto && !CabeProximoDocumento()) totais_.FecharPagina();
  }
  totais_.FecharPeriodo();
}

// --- One posting ---

void TDocumentos::ImprimirLancamento(bool novo_documento) {
  if (novo_documento) linha_.IniciarDocumento(lancamento_);
  if (std::string texto = detalhe_.Texto(lancamento_); !texto.empty()) linha_.Acrescentar(std::move(texto));
  const TDetalheIPI::TParcela deduzido = detalhe_.Deduzir(lancamento_);
  bool primeira = true;
  for (const TValorFiscal valor : ValoresFiscais()) {
    totais_.AbrirLinha();
    // Each line counts on its own page.
    if (primeira) totais_.Somar(Imposto(), DaPrimeiraLinha(novo_documento));
    Somar(valor, deduzido);
    // Only the filling of values is skipped on such pages. The line is still printed through
    // linha_, so the counting goes through the same steps as the drawing.
    const bool desenha = livro_.IsDrawNormal();  // counted pages need no values
    if (desenha) {
      if (primeira && novo_documento) PreencherDocumento();
      livro_.RepParam("pImposto", NomeDoImposto(nomear_imposto_ ? Imposto() : kICMS));
      PreencherValor(valor, deduzido);
    }
    // The document's own values stand on its first line only.
    if (linha_.Imprimir() && desenha) livro_.RepParams({"pValorContabil", "pContaCtbLivro", "pCodigoCFOP"}, " ");
    primeira = false;
  }
}

// What a posting adds to the totals whatever lines it takes.
TTotalImposto TDocumentos::DaPrimeiraLinha(bool novo_documento) const {
  TTotalImposto valores{.BaseCalculo = lancamento_.BaseImposto.AsCurrency(), .ValorImposto = lancamento_.ValorImposto.AsCurrency()};
  // Tax and base are added once for a posting even when it takes three lines; exempt and other
  // amounts are left to Somar, which adds each with its own line.
  if (Imposto() != kSubTribut) valores.ValorExcAdic = lancamento_.VALOREXVALORADICIONAL.AsCurrency();
  // The accounting value is that of the document, and counts once.
  if (Imposto() == kICMS && novo_documento) valores.ValorContabil = lancamento_.ValorContabil.AsCurrency();
  return valores;
}

// Adds the same net amount that PreencherValor shows: 100 exempt with 30 deducted counts as 70.
// Keep the two in step, or the totals will not match the lines above them.
void TDocumentos::Somar(TValorFiscal valor, const TDetalheIPI::TParcela& deduzido) {
  if (Imposto() == kSubTribut) return;
  if (valor == TValorFiscal::Isentas) totais_.Somar(Imposto(), {.Isentas = lancamento_.IsentasImposto.AsCurrency() - deduzido.Isentas});
  if (valor == TValorFiscal::Outras) totais_.Somar(Imposto(), {.Outras = lancamento_.OutrasImposto.AsCurrency() - deduzido.Outras});
}

void TDocumentos::PreencherDocumento() const {
  linha_.Preencher(lancamento_);
  livro_.RepParam("pValorContabil", TextoValor(lancamento_.ValorContabil.AsCurrency()));
  livro_.RepParam("pContaCtbLivro", lancamento_.ContaCtbLivro.AsString());
  livro_.RepParam("pCodigoCFOP", FormatFloat("#,###", lancamento_.CodigoCFOP.AsFloat()));
}

// The lines that a posting takes, by fiscal value.
std::vector<TDocumentos::TValorFiscal> TDocumentos::ValoresFiscais() const {
  // The result is never empty, so each posting prints at least one line. Base 1000 with tax 0 and
  // exempt 200 gives Credito and Isentas; with others 1000 instead of the exempt amount it gives
  // Outras alone; with neither it gives SemValores.
  const bool base = lancamento_.BaseImposto.AsFloat() != 0, valor = lancamento_.ValorImposto.AsFloat() != 0,
             isentas = lancamento_.IsentasImposto.AsFloat() != 0, outras = lancamento_.OutrasImposto.AsFloat() != 0;
  std::vector<TValorFiscal> valores;
  if (base && (valor || (isentas && !outras))) valores.push_back(TValorFiscal::Credito);
  else if (!isentas && !outras) valores.push_back(TValorFiscal::SemValores);
  if (isentas) valores.push_back(TValorFiscal::Isentas);
  if (outras) valores.push_back(TValorFiscal::Outras);
  return valores;
}

void TDocumentos::PreencherValor(TValorFiscal valor, const TDetalheIPI::TParcela& deduzido) {
  // Rate and tax default to empty, which clears what the previous line left in these parameters.
  const auto preencher = [this](const char* codigo, const std::string& base, std::string_view aliquota = {}, std::string_view imposto = {}) {
    livro_.RepParam("pCodImp", codigo);
    livro_.RepParam("pBaseCalculo", base);
    livro_.RepParam("pAliquota", aliquota);
    livro_.RepParam("pValorImposto", imposto);
  };
  if (valor == TValorFiscal::Isentas || valor == TValorFiscal::Outras) {
    // This stays in force after the line: from here on a credit line with zero tax also leaves its
    // tax column empty.
    linha_.EsvaziarImpostoNulo();
    if (valor == TValorFiscal::Isentas) return preencher("2", TextoValor(lancamento_.IsentasImposto.AsCurrency() - deduzido.Isentas, ""));
    return preencher("3", TextoValor(lancamento_.OutrasImposto.AsCurrency() - deduzido.Outras));
  }
  const int tipo = Imposto();
  const Currency imposto = lancamento_.ValorImposto.AsCurrency();
  const bool com_credito = valor == TValorFiscal::Credito;
  std::string aliquota = tipo == kIPI ? " " : "";
  // ICMS shows its rate even without credit, while IPI without credit keeps a blank.
  if (com_credito || tipo == kICMS) aliquota = TextoValor(lancamento_.AliqImposto.AsCurrency(), "");
  // An IPI line with neither credit nor tax goes under code 3, whereas the same line for ICMS
  // stays under code 1.
  const bool ipi_sem_valor = !com_credito && tipo == kIPI && imposto == Currency();
  preencher(ipi_sem_valor ? "3" : "1", TextoValor(lancamento_.BaseImposto.AsCurrency()), aliquota, linha_.TextoImposto(imposto));
}

void TDocumentos::ImprimirNaoCreditado(const TStrings& textos) {
  for (const std::string& texto : textos) {
    totais_.AbrirLinha();
    linha_.ImprimirTexto(texto);
  }
  if (!textos.empty()) linha_.Limpar();
}

// --- Pages ---

bool TDocumentos::CabeProximoDocumento() {
  constexpr int kBastante = 9;  // with so many lines free, the document need not be looked at
  const auto cabem = [this](int linhas) { return livro_.Relatorio().CanPrintSection({{secao_total_}, {TLinhaDocumento::kSeguinte, linhas}}); };
  // The estimate moves the cursor through the next document, so it is made only when nine lines do
  // not fit.
  return cabem(kBastante) || cabem(EstimarLinhas());
}

// The lines that the document at hand will take at the most.
int TDocumentos::EstimarLinhas() {
  // The cursor must stand on the first posting of the document. It is put back at the end because
  // Imprimir goes on from there and lancamento_ reads through it.
  const int marca = lancamentos_->GetBookmark();
  const std::int64_t documento = lancamento_.ChaveLcto.AsLargeInt();
  const bool lista_pessoa = livro_.RepParamBoolean("pImprimirDadosPessoa");
  // In graphic mode a single posting with base, exempt amount, history and listed person comes to
  // 3 + 2 + 1 + 1 + 2 = 9 lines; two plain postings in text mode come to 1 + 2 + 2 = 5.
  int linhas = livro_.ModoGrafico() ? 3 : 1;
  for (; !lancamentos_->Eof() && lancamento_.ChaveLcto.AsLargeInt() == documento; lancamentos_->Next()) {
    linhas += 2;
    if (lancamento_.BaseImposto.AsFloat() != 0 && lancamento_.IsentasImposto.AsFloat() != 0) ++linhas;
    if (!Trim(lancamento_.ComplHist.AsString()).empty()) ++linhas;
    if (lista_pessoa) linhas += 2;
  }
  lancamentos_->GotoBookmark(marca);
  return linhas;
}

}  // namespace RptBookIn
