/*
 * Keeps two queues of texts for the current document, details and history, and hands them out one
 * line at a time beside the taxes. Starting a document fills the queues and marks the next line as
 * its first; printing takes from them and clears the mark. What is left is printed as lines
 * without amounts. The printing of titles, totals and blank lines uses the same sections but
 * touches neither queues nor marks.
 */
#include "reports/books/documentline.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "reports/shared/party.h"

namespace {

constexpr const char* kDetalhe = "etiDetalheCurto";  // the label of the texts below a document

}  // namespace

// Has to run before the first document: until then neither party data nor rules are printed, and
// the history goes among the details.
void TLinhaDocumento::LerParametros(bool paisagem) {
  paisagem_ = paisagem;
  lista_pessoa_ = livro_.RepParamBoolean("pImprimirDadosPessoa");
  com_regua_ = livro_.RepParamBoolean("pEmitirLinhaH");
}

void TLinhaDocumento::Limpar() const {
  for (const char* valor : valores_) livro_.RepParam(valor, "");
}

void TLinhaDocumento::Preencher(const TMapLancamento& lancamento) const {
  const TDateTime data = lancamento.DataLctoFis.AsDateTime();
  livro_.RepParam("pAno", YearOf(data));
  livro_.RepParam("pDataEntrada", FormatDateTime("dd/mm", data));
  livro_.RepParam("pNumeroNF", lancamento.NumeroNF.AsString());
  livro_.RepParam("pEspecieNF", lancamento.EspecieNF.AsString());
  livro_.RepParam("pSerieNF", TextoSerieLivro(lancamento.SerieNF, lancamento.SubSerieNF));
  livro_.RepParam("pSiglaEstado", lancamento.SiglaEstado.AsString());
}

// Drops whatever the previous document still had waiting, so its remaining texts must be printed
// before this.
void TLinhaDocumento::IniciarSemTextos() {
  novo_documento_ = true;
  detalhes_.clear();
  historico_.clear();
}

void TLinhaDocumento::IniciarSemHistorico(const TMapLancamento& lancamento) {
  IniciarSemTextos();
  if (!lista_pessoa_) return;
  Acrescentar(lancamento.NomePessoa.AsString());
  std::string inscricoes =
      TextoInscricoes(lancamento.TipoInscr, lancamento.InscrFederal, lancamento.InscrEstad, lancamento.SiglaEstadoPessoa, livro_.ModoGrafico());
  if (!inscricoes.empty()) Acrescentar(std::move(inscricoes));
}

void TLinhaDocumento::IniciarDocumento(const TMapLancamento& lancamento) {
  IniciarSemHistorico(lancamento);
  const std::string historico = lancamento.ComplHist.AsString();
  if (Trim(historico).empty()) return;
  // Rewraps the party's texts before the history joins them, so the history is not wrapped twice.
  // Without a history the method has returned already and they stay as they were.
  if (quebra_ == TQuebra::PessoaEHistorico) detalhes_ = Quebrar({detalhes_.begin(), detalhes_.end()}, kDetalhe);
  // In landscape the history has a column of its own.
  if (paisagem_) historico_ = Quebrar(TextLines(historico), "EtqComplHist");
  else AcrescentarQuebrado(historico);
}

void TLinhaDocumento::AcrescentarQuebrado(const std::string& texto) {
  std::ranges::move(Quebrar(TextLines(texto), kDetalhe), std::back_inserter(detalhes_));
}

std::deque<std::string> TLinhaDocumento::Quebrar(const TStrings& linhas, const char* rotulo) const {
  const TStrings quebradas = TnrwReport::WrapText(linhas, livro_.Relatorio().LabelByName(rotulo));
  return {quebradas.begin(), quebradas.end()};
}

std::string TLinhaDocumento::Retirar(std::deque<std::string>& textos) {
  if (textos.empty()) return {};
  std::string texto = std::move(textos.front());
  textos.pop_front();
  return texto;
}

// Depends on the mark for a new document, so ask after starting the document and before printing
// the line. For a new document under another, with rules on, it measures sections 17 and 9, then
// the total and its rule; for a further line, section 10 in place of both.
bool TLinhaDocumento::CabeAcimaDe(TVezes total, TVezes regua) const {
  return livro_.Relatorio().CanPrintSection({{kRegua, ComRegua()}, {novo_documento_ ? kPrimeira : kSeguinte}, total, regua});
}

bool TLinhaDocumento::Imprimir() {
  // Read before the next statement clears the mark, or no rule would ever be printed.
  const bool com_regua = ComRegua();
  const bool primeira = std::exchange(novo_documento_, false);
  livro_.RepParam("pComplHist", Retirar(historico_));
  // The first line has no room for details, so they start one line lower than the history. With
  // two details and four history lines, the first line takes one history line and three more lines
  // follow, as LinhasAbaixo counts.
  livro_.RepParam("pDetalhe", primeira ? "" : Retirar(detalhes_));
  if (com_regua) livro_.RepPrintSection(kRegua);
  livro_.RepPrintSection(primeira ? kPrimeira : kSeguinte);
  linha_acima_ = true;
  return primeira;
}

// Emptying first keeps the amounts of the last tax from being repeated beside the text. The
// document's first line must be out already, or this one would be printed as the first.
void TLinhaDocumento::ImprimirPendente() {
  Limpar();
  Imprimir();
}

void TLinhaDocumento::ImprimirTexto(std::string_view texto) const { ImprimirTotal(texto, "", ""); }

void TLinhaDocumento::ImprimirTitulo(std::string_view texto) const {
  Limpar();
  livro_.RepParam("pDetalhe", texto);
  livro_.ImprimirComSeguinte(kSeguinte);
}

void TLinhaDocumento::ImprimirEmBranco() const {
  Limpar();
  livro_.ImprimirSeCouber(kSeguinte);
}

void TLinhaDocumento::ImprimirTotal(std::string_view texto, const std::string& base, const std::string& imposto) const {
  Limpar();
  livro_.RepParam("pDetalhe", texto);
  livro_.RepParam("pBaseCalculo", base);
  livro_.RepParam("pValorImposto", imposto);
  livro_.RepPrintSection(kSeguinte);
}
