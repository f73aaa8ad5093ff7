/*
 * Walks through the sorted postings once, prints a line for each and keeps the totals of page and
 * period in step. The key of the next posting is read ahead, which tells when a document ends and
 * its remaining texts must be printed. For each line the room is settled first, then the amounts
 * are added, then the values are filled in and printed. The mapped fields always show the
 * dataset's current row, so a posting must be printed before the dataset moves on.
 */
#include "reports/books/RptBookOut/documents.h"

#include "reports/books/RptBookOut/statesummary.h"

namespace RptBookOut {

constexpr int kTotal = 20, kMedidaPagina = 26;

void TDocumentos::Imprimir(TnClientDataSet& lancamentos, const TOpcoes& opcoes) {
  // A period without postings prints nothing, not even a total of zero.
  if (lancamentos.IsEmpty()) return;
  opcoes_ = opcoes;
  lancamento_ = MapearFields<TMapLancamento>(lancamentos);
  totais_.Iniciar(kTotal);

  lancamentos.First();
  TChaveDocumento documento, proximo = ChaveDocumento(lancamento_);
  // For rows of documents A, A, B the flag is true, false, true, and the remaining texts follow
  // the second and the third row.
  for (bool novo = true; !lancamentos.Eof();) {
    ImprimirLancamento(novo);
    documento = std::move(proximo);
    lancamentos.Next();
    proximo = ChaveDocumento(lancamento_);
    // At the end there is no next posting, so the key just read must not decide.
    novo = lancamentos.Eof() || proximo != documento;
    if (novo) totais_.ImprimirPendentes();
    if (!lancamentos.Eof() && !livro_.Relatorio().CanPrintSection(kMedidaPagina)) totais_.FecharPagina();
  }
  // The last page gets its own total only if amounts were added since the last page was closed.
  totais_.FecharPeriodo(totais_.TemValorNaPagina());
}

// --- One posting ---

void TDocumentos::ImprimirLancamento(bool novo_documento) {
  // Comes before AbrirLinha, which measures a first line, and perhaps a rule, differently from a
  // following one.
  if (novo_documento) IniciarDocumento();
  const bool com_valor_contabil = novo_documento || (opcoes_.Cupons && EhCupom(lancamento_));
  const TDetalheIPI::TParcela deduzido = detalhe_.Deduzir(lancamento_, ClasseDaPessoa(lancamento_));
  TTotalImposto valores = Valores();
  valores.Isentas -= deduzido.Isentas;
  valores.Outras -= deduzido.Outras;
  // May close the page and print its total. The amounts are added only afterwards, so they count
  // on the page where the line stands.
  totais_.AbrirLinha();
  Somar(valores, com_valor_contabil);
  if (livro_.IsDrawNormal()) Preencher(valores, novo_documento, com_valor_contabil);  // counted pages need no values
  linha_.Imprimir();
}

void TDocumentos::IniciarDocumento() {
  if (opcoes_.Cupons && opcoes_.Cupons->DeVariasPessoas(lancamento_)) linha_.IniciarSemTextos();
  else linha_.IniciarDocumento(lancamento_);
}

TTotalImposto TDocumentos::Valores() const {
  TTotalImposto valores{.ValorContabil = lancamento_.ValorContabil.AsCurrency(),
                        .BaseCalculo = lancamento_.BaseImposto.AsCurrency(),
                        .ValorImposto = lancamento_.ValorImposto.AsCurrency(),
                        .Isentas = lancamento_.IsentasImposto.AsCurrency(),
                        .Outras = lancamento_.OutrasImposto.AsCurrency()};
  // A base of 100 with tax 18 and other amounts of 5 becomes other amounts of 105, with base and
  // tax zero.
  if (opcoes_.Simplificado) {
    valores.Outras += valores.BaseCalculo;
    valores.BaseCalculo = valores.ValorImposto = {};
  }
  return valores;
}

// Works on a copy, so the printed line keeps what is left out of the totals here. The accounting
// value counts only on ICMS lines that show it: a document of 300 with two ICMS rates adds 300
// once, not 600.
void TDocumentos::Somar(TTotalImposto valores, bool com_valor_contabil) {
  const int imposto = Imposto();
  if (imposto != kICMS || !com_valor_contabil) valores.ValorContabil = {};
  if (imposto == kSubTribut) valores.Isentas = valores.Outras = {};
  totais_.Somar(imposto, valores);
}

void TDocumentos::Preencher(const TTotalImposto& valores, bool novo_documento, bool com_valor_contabil) const {
  const int imposto = Imposto();
  if (novo_documento) {
    linha_.Preencher(lancamento_);
    livro_.RepParam("pCodigoCFOP", FormatFloat("#,###", lancamento_.CodigoCFOP.AsFloat()));
    livro_.RepParam("pContaCtbLivro", lancamento_.ContaCtbLivro.AsString());
  } else if (!com_valor_contabil) {
    livro_.RepParams({"pCodigoCFOP", "pContaCtbLivro"});
  }
  livro_.RepParam("pValorContabil", com_valor_contabil ? Texto(valores.ValorContabil) : "");
  if (opcoes_.NomearImposto) livro_.RepParam("pImposto", NomeDoImposto(imposto));
  const Currency aliquota = opcoes_.Simplificado ? Currency() : lancamento_.AliqImposto.AsCurrency();
  // Only ICMS shows its rate; IPI gets a single space and other taxes an empty text.
  livro_.RepParam("pAliquota", imposto == kICMS ? Texto(aliquota) : imposto == kIPI ? " " : "");
  livro_.RepParam("pBaseCalculo", Texto(valores.BaseCalculo));
  livro_.RepParam("pValorImposto", Texto(valores.ValorImposto));
  livro_.RepParam("pIsentas", Texto(valores.Isentas));
  livro_.RepParam("pOutras", Texto(valores.Outras));
}

}  // namespace RptBookOut
