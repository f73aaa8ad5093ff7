/*
 * Prints one line for each entry or exit of the period, with its texts below, and adds up both
 * sides for the total line at the end. A row is first turned into credit and debit values, which
 * decide whether it is printed at all. Parameters keep their contents between sections, so they
 * are cleared before each document and before the total. Texts are wrapped before anything is
 * printed, because their number of lines decides whether the page must be broken first.
 */
#include "reports/books/RptBookInOut/documents.h"

namespace RptBookInOut {

constexpr int kFimDocumentos = 11, kRegua = 20;

void TDocumentos::Imprimir(TnClientDataSet& movimentacao, const std::string& inscr_federal) {
  // Bound once: linha_ then reads the row under the cursor as the loop moves on.
  linha_ = MapearFields<TMapMovimentacao>(movimentacao);
  paisagem_ = livro_.RepParamBoolean("pOrientacao");
  com_regua_ = livro_.RepParamBoolean("pExibirLinhaHorizontal");
  com_pessoa_ = livro_.RepParamBoolean("pExibirDadosEmitente");

  TLinha do_periodo;
  for (movimentacao.First(); !movimentacao.Eof(); movimentacao.Next()) {
    const TLinha valores = LerValores();
    // Rows whose rounded sum is not above zero are left out on both sides, except cancelled ones,
    // which must still appear in the register.
    if (!valores.Credito.TemValor() && !valores.Debito.TemValor() && linha_.Cancelada.AsInteger() != 1) continue;
    ImprimirDocumento(valores, inscr_federal);
    do_periodo.Credito += valores.Credito;
    do_periodo.Debito += valores.Debito;
  }
  // Besides the spacing, this clears the last document's parameters, so the total line carries
  // only its title and amounts.
  ImprimirLinhaEmBranco();
  livro_.RepParam("pCodigoEmitente", "*** Total");
  ImprimirLinha(do_periodo);
  livro_.ImprimirSeCouber(kFimDocumentos);
}

TDocumentos::TValoresLado& TDocumentos::TValoresLado::operator+=(const TValoresLado& outros) {
  Base += outros.Base;
  OutrasIsentas += outros.OutrasIsentas;
  Imposto += outros.Imposto;
  return *this;
}

TDocumentos::TLinha TDocumentos::LerValores() const {
  // Exempt and other amounts share one column: an entry with base 1000, exempt 50, others 20 and
  // tax 180 gives a credit of 1000, 70 and 180 and an empty debit.
  const TValoresLado valores{linha_.BaseImposto.AsCurrency(), linha_.IsentasImposto.AsCurrency() + linha_.OutrasImposto.AsCurrency(),
                             linha_.ValorImposto.AsCurrency()};
  if (EhEntrada()) return {.Credito = valores, .Debito = {}};
  if (linha_.Origem.AsString() != "B") return {};
  // The amounts of a cancelled exit are dropped here, so they reach neither its line nor the
  // total.
  if (linha_.Cancelada.AsInteger() == 1) return {.Credito = {}, .Debito = {}, .Cancelada = true};
  return {.Credito = {}, .Debito = valores};
}

// --- One document ---

void TDocumentos::PreencherDocumento(const std::string& inscr_federal) const {
  const bool entrada = EhEntrada();
  const auto numero = [](const TField& campo) { return FmtNumero(campo.AsString(), 9); };
  // Needed because only one of the two rate columns is filled below; the other would keep the rate
  // of an earlier document.
  Limpar();
  livro_.RepParam("pData", FormatDateTime("dd/mm", linha_.DataLctoFis.AsDateTime()));
  // The column shows a range. An exit numbered 10 to 15 shows both ends, while an entry 10 repeats
  // its own number.
  livro_.RepParam("pNumeroNF", numero(linha_.NumeroNF) + "-" + numero(entrada ? linha_.NumeroNF : linha_.NumeroNFFinal));
  livro_.RepParam(entrada ? "pAliquotaEnt" : "pAliquotaSai", FormatFloat("#0.####", linha_.AliqImposto.AsFloat()));
  // With "T" the registration comes from the row; otherwise the establishment's own is shown.
  livro_.RepParam("pCodigoEmitente", linha_.EmitenteNF.AsString() == "T" ? linha_.InscrFederal.AsString() : inscr_federal);
  livro_.RepParam("pSerieNF", linha_.SerieNF.AsString());
  livro_.RepParam("pUF", linha_.SiglaEstado.AsString());
}

void TDocumentos::ImprimirDocumento(const TLinha& valores, const std::string& inscr_federal) const {
  const auto quebrar = [this](const std::string& texto, const char* rotulo) {
    return TnrwReport::WrapText(TextLines(texto), livro_.Relatorio().LabelByName(rotulo));
  };
  std::string texto = TextoPessoa();
  const std::string historico = linha_.ComplHist.AsString();
  TStrings historicos;
  // In landscape the history has a column of its own, which begins beside the document.
  if (paisagem_) historicos = quebrar(historico, "EtqComplHist");
  else if (!historico.empty()) texto += (texto.empty() ? "" : "      ") + ("OBS: " + historico);
  const TStrings textos = quebrar(texto, "etiTexto");
  const auto linha_de = [](const TStrings& linhas, std::size_t i) { return i < linhas.size() ? linhas[i] : ""; };

  // The texts stay with their document, as far as a page takes them.
  const std::size_t abaixo = std::max(textos.size() + 1, historicos.size()) - 1;
  if (abaixo > 0) livro_.QuebrarSeNaoCouber({{kTexto, static_cast<int>(abaixo)}, {kMedida}}, kFimDocumentos);

  PreencherDocumento(inscr_federal);
  livro_.RepParam("pComplHist", linha_de(historicos, 0));
  ImprimirLinha(valores);
  for (std::size_t i = 0; i < abaixo; ++i) {
    livro_.QuebrarSeNaoCouber({{kMedida}}, kFimDocumentos);
    livro_.RepParam("pTexto", linha_de(textos, i));
    livro_.RepParam("pComplHist", linha_de(historicos, i + 1));
    livro_.RepPrintSection(kTexto);
  }
  if (com_regua_) livro_.ImprimirSeCouber(kRegua);
}

std::string TDocumentos::TextoPessoa() const {
  if (!com_pessoa_) return "";
  return (EhEntrada() ? "Fornecedor: " : "Cliente: ") + linha_.CodigoPessoa.AsString() + " - " + linha_.NomePessoa.AsString() + " - " +
         linha_.SiglaEstadoPessoa.AsString();
}

void TDocumentos::ImprimirLinha(const TLinha& valores) const {
  const auto preencher = [this](const TValoresLado& lado, const char* base, const char* outras_isentas, const char* imposto) {
    livro_.RepParam(base, Dinheiro(lado.Base));
    livro_.RepParam(outras_isentas, Dinheiro(lado.OutrasIsentas));
    livro_.RepParam(imposto, Dinheiro(lado.Imposto));
  };
  if (!com_regua_) livro_.QuebrarSeNaoCouber({{kMedida}}, kFimDocumentos);
  // A side without value is not touched, so it shows what the parameters already hold; callers
  // must have cleared them. A cancelled exit fills the debit side with its zeros.
  if (valores.Credito.TemValor()) preencher(valores.Credito, "pBaseCredito", "pOutrasIsentasEnt", "pCreditoFiscal");
  if (valores.Debito.TemValor() || valores.Cancelada) preencher(valores.Debito, "pBaseDebito", "pOutrasIsentasSai", "pDebitoProprio");
  livro_.RepPrintSection(kLinha);
}

void TDocumentos::Limpar() const {
  // Any parameter that PreencherDocumento or ImprimirLinha fills must be named here, or its value
  // would carry over to later lines.
  livro_.RepParams({"pData", "pNumeroNF", "pSerieNF", "pUF", "pCodigoEmitente", "pSiglaEstado", "pBaseCredito", "pOutrasIsentasEnt", "pAliquotaEnt",
                    "pCreditoFiscal", "pBaseDebito", "pOutrasIsentasSai", "pAliquotaSai", "pDebitoProprio", "pTexto", "pComplHist"});
}

void TDocumentos::ImprimirLinhaEmBranco() const {
  Limpar();
  livro_.ImprimirSeCouber(kLinha);
}

}  // namespace RptBookInOut
