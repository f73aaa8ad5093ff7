/*
 * Prints each document's tax lines, then its PIS and COFINS, texts, products and other
 * information, while it adds up the establishment's totals and the summary. ImprimirDocumentos
 * walks the tax lines in their index order and hands each run of equal keys to ImprimirDocumento,
 * with the document's header already found for the helpers to read. Report parameters keep their
 * values from one line to the next, so the helpers must blank what a line should not repeat.
 * ImprimirTotais and Resumo give figures only after ImprimirDocumentos has run, as printing is
 * what fills them.
 */
#include "reports/conference/RptSummaryCheckEntryTax/listing.h"

namespace RptSummaryCheckEntryTax {

namespace {

constexpr int kTexto = 12, kImposto = 13, kProduto = 17, kNatureza = 18;

// Only these taxes print a line from cdsImposto, and only they mark a document as printed.
bool EhPrincipal(int tipo_imposto) { return tipo_imposto == kICMS || tipo_imposto == kISSQN || tipo_imposto == kIPI || tipo_imposto == kFunRural; }

// A date of zero means none and prints as blank.
std::string DiaMes(const TField& data) { return data.AsDateTime() ? FormatDateTime("dd/mm", data.AsDateTime()) : ""; }

}  // namespace

// The maps follow the record on which their dataset stands, so a Next or FindKey changes what they
// read. FImposto and FValores both read the current tax line. What must outlast a move has to be
// copied first.
TConferencia::TConferencia(const TnrwBaseDll& report, const TParametros& parametros, TResultados& resultados, TDadosDocumento& dados)
    : FReport(report),
      FRelatorio(report.Relatorio()),
      FParametros(parametros),
      FResultados(resultados),
      FDados(dados),
      FImposto(MapearFields<TMapImposto>(resultados.cdsImposto)),
      FValores(MapearFields<TMapRecTotal>(resultados.cdsImposto)),
      FDocFiscal(MapearFields<TMapDocFiscal>(resultados.cdsDocFiscal)),
      FPessoa(MapearFields<TMapPessoa>(resultados.cdsPessoa)) {}

void TConferencia::ImprimirDocumentos() {
  TnClientDataSet& impostos = FResultados.cdsImposto;
  FRelatorio.ExibirProgresso("Imposto Total Reg: " + FormatFloat("#,##0", impostos.RecordCount()));
  impostos.First();
  while (!impostos.Eof()) {
    // FindKey also places the header that FDocFiscal reads. ImprimirDocumento moves past all the
    // lines of its document, so only a line without a header, such as one hidden by the filter on
    // ESPECIENF, needs a Next here.
    if (FResultados.cdsDocFiscal.FindKey({FImposto.CHAVELCTOFIS.Value()})) ImprimirDocumento();
    else impostos.Next();
  }
}

// Walks the tax lines of one document, which stay with each other and with the texts below them. Complementary and
// substitution tax only add to a document that has lines of its own.
void TConferencia::ImprimirDocumento() {
  TnClientDataSet& impostos = FResultados.cdsImposto;
  TDocumento documento;
  documento.chave = FImposto.CHAVELCTOFIS.Value();
  const auto chave = documento.chave.AsLargeInt();
  bool continua = true;
  while (continua) {
    // Copied before Next, because the test for a change of tax compares it with the following
    // line.
    const int tipo = FImposto.TIPOIMPOSTO.AsInteger();
    if (EhPrincipal(tipo)) ImprimirImposto(documento);
    else if (documento.impresso && (tipo == kComplementar || tipo == kSubTribut)) SomarOperacao(documento);
    impostos.Next();
    // The end of the document also ends its last tax, so control falls through to the total in
    // both cases. Types A, A, B in one document ask for a total twice: after the second A and
    // after B.
    continua = !impostos.Eof() && FImposto.CHAVELCTOFIS.AsLargeInt() == chave;
    if (continua && FImposto.TIPOIMPOSTO.AsInteger() == tipo) continue;
    ImprimirTotalDocumento(documento.imposto);
    documento.imposto = {};
  }
  // Without a line of a principal tax the document leaves no trace: no contributions, texts,
  // products or separator.
  if (!documento.impresso) return;
  ImprimirContribuicao(documento, kPisCofins);
  ImprimirContribuicao(documento, kCOFINS);
  EncerrarDocumento(documento);
}

// One tax line feeds three sums: the document's current tax, the establishment's total for the tax
// and the summary. It then prints, and may leave a nature and other information for
// EncerrarDocumento.
void TConferencia::ImprimirImposto(TDocumento& documento) {
  const int tipo = FImposto.TIPOIMPOSTO.AsInteger();
  const TRecTotal linha = FValores.Ler();
  documento.imposto.Somar(linha);
  FTotais[tipo].Somar(linha);
  SomarNoResumo(FImposto.CODIGOCFOP.AsString(), tipo, linha);
  // The line counts here in addition to its own tax, not instead of it. The rate "0" keeps a
  // percentage out of the text, and the empty order puts the entry after the numbered ones.
  if (FImposto.VALOREXVALORADICIONAL.AsFloat() > 0) {
    FTotais[kVrAdicional].Somar(linha);
    documento.outras_info.Adicionar("", "Exclusão do Valor Adicional", "0", FImposto.VALOREXVALORADICIONAL.AsString());
  }

  // RModelo is not among the columns that LimparDocumento blanks, so it stays on the document's
  // later lines until a total clears it.
  if (documento.impresso) LimparDocumento();
  else PreencherDocumento(documento);
  documento.impresso = true;
  const std::string cfop = FormatarCFOP(FImposto.CODIGOCFOP.AsString());
  FReport.RepParam("RTipo", GetDescricaoImposto(tipo));
  FReport.RepParam("RUF", tipo == kIPI ? "" : FDocFiscal.SIGLAESTADOORIGEM.AsString());
  FReport.RepParam("RAliquota", tipo == kIPI ? "" : FormatFloat("#0.##", FImposto.ALIQIMPOSTO.AsFloat()));
  FReport.RepParam("RCodigoCFOP", cfop);
  PreencherValores(linha);
  ImprimirLinha();

  if (!FParametros.FExibirDadosNatureza || !FResultados.cdsNatureza.FindKey({FImposto.CODIGOCFOP.Value()})) return;
  const std::string natureza = "Natureza: " + cfop + " - " + FResultados.cdsNatureza["DESCRCFOP"].AsString();
  // Several lines may share a CFOP, but its nature is listed once per document, in order of first
  // appearance.
  if (!InStrArray(natureza, documento.naturezas)) documento.naturezas.push_back(natureza);
}

// The columns that only the first line of a document shows.
void TConferencia::PreencherDocumento(TDocumento& documento) const {
  const std::string numero = FDocFiscal.NUMERONF.AsString();
  FReport.RepParam("RDataLctoFis", DiaMes(FDocFiscal.DATALCTOFIS));
  FReport.RepParam("RDataEmissao", DiaMes(FDocFiscal.DATAEMISSAO));
  FReport.RepParam("RChaveLctoFis", documento.chave.AsString());
  // Exits show a range of numbers: 100 and 105 print as "100-105".
  FReport.RepParam("RNumeroNF", FParametros.FTipoMovimento == Saidas ? numero + "-" + FDocFiscal.NUMERONFFINAL.AsString() : numero);
  FReport.RepParam("RSerieNF", TextoSerie(FDocFiscal.SERIENF, FDocFiscal.SUBSERIENF));
  FReport.RepParam("REspecieNF", FDocFiscal.ESPECIENF.AsString());
  FReport.RepParam("RModelo", FDocFiscal.CODIGOTIPODCTOSINTEGRA.AsString());
  if (const std::string historico = FDocFiscal.COMPLHIST.AsString(); !historico.empty()) documento.observacao = "Observação: " + historico;
  PreencherPessoa(documento);
}

void TConferencia::PreencherPessoa(TDocumento& documento) const {
  const std::string codigo = FDocFiscal.CODIGOPESSOA.AsString();
  FReport.RepParam("RPessoa", codigo);
  // For an unknown person only the code prints. documento.pessoa stays empty, and
  // EncerrarDocumento then skips that text.
  if (!FResultados.cdsPessoa.FindKey({FDocFiscal.CODIGOPESSOA.Value()})) return;
  if (FParametros.FExibirDadosPessoa) {
    // The producer's registration takes the place of the state one when PRODUTRURAL is 1.
    const TField& inscricao = FPessoa.PRODUTRURAL.AsInteger() == 1 ? FPessoa.INSCRPROD : FPessoa.INSCRESTAD;
    documento.pessoa = (FParametros.FTipoMovimento == Entradas ? "Fornecedor: " : "Cliente: ") +
                       Join({FPessoa.NOMEPESSOA.AsString(), FPessoa.INSCRFEDERAL.AsString(), FPessoa.SIGLAESTADO.AsString(),
                             FDados.NomeMunicipio(FPessoa.CODIGOMUNIC, FPessoa.SIGLAESTADO), inscricao.AsString()},
                            "  |  ");
  } else if (FReport.ModoGrafico()) {
    FReport.RepParam("RPessoa", codigo + " " + FPessoa.NOMEPESSOA.AsString());
  }
}

// These lines do not print by themselves. A positive value with a known operation becomes an entry
// of the other information, goes into the summary and adds to a total; any other line is left out
// of all three. The order "05" puts the entry below the totals "01" and "02", although
// AdicionarTotais adds those later.
void TConferencia::SomarOperacao(TDocumento& documento) {
  const int operacao = FImposto.CODIGOOPERACAOFIS.AsInteger();
  // Only the tax value is filled in, which is why ImprimirTotais prints these totals with
  // so_valor. The summary receives the whole line instead.
  const TRecTotal valor{.ValorImposto = FImposto.VALORIMPOSTO.AsCurrency()};
  if (valor.ValorImposto <= Currency()) return;
  const auto descricao = FDados.DescrOperacaoFis(operacao);
  if (!descricao) return;
  documento.outras_info.Adicionar("05", *descricao, FImposto.ALIQIMPOSTO.AsString(), FImposto.VALORIMPOSTO.AsString());
  SomarNoResumo(FImposto.CODIGOCFOP.AsString(), FImposto.TIPOIMPOSTO.AsInteger(), FValores.Ler());
  if (FImposto.TIPOIMPOSTO.AsInteger() == kSubTribut) return FTotais[kSubTribut].Somar(valor);
  auto total = std::find_if(FComplementares.begin(), FComplementares.end(), [&](const auto& outro) { return outro.first == operacao; });
  // Inserting can move the vector's elements, so the iterator has to be taken anew from insert.
  if (total == FComplementares.end()) total = FComplementares.insert(total, {operacao, {}});
  total->second.Somar(valor);
}

void TConferencia::SomarNoResumo(const std::string& cfop, int tipo_imposto, const TRecTotal& linha) {
  // The day comes from the header, not from the tax line, so cdsDocFiscal must still stand on the
  // document being printed.
  FResumo[{FParametros.FListarResumoDia ? FDocFiscal.DATALCTOFIS.AsString() : cfop, tipo_imposto}].Somar(linha);
}

// A line for each CFOP and rate of the document.
void TConferencia::ImprimirContribuicao(const TDocumento& documento, int tipo_imposto) {
  const std::string nome = tipo_imposto == kPisCofins ? "PIS" : "COFINS";
  TnClientDataSet& linhas = tipo_imposto == kPisCofins ? FResultados.cdsPis : FResultados.cdsCofins;
  // Separar returns a dataset without fields when there are no contributions, so this test has to
  // come before the fields are bound.
  if (linhas.IsEmpty()) return;
  const TField cfop = linhas["CODIGOCFOP"], aliquota = linhas["ALIQ" + nome], contabil = linhas["VALORCONTABIL"], base = linhas["BASEPISCOFINS"],
               valor = linhas["VALOR" + nome];
  TRecTotal total;
  linhas.SetRange({documento.chave});
  while (!linhas.Eof()) {
    const std::string cfop_da_linha = cfop.AsString();
    const double aliquota_da_linha = aliquota.AsFloat();
    TRecTotal grupo;
    // Equal CFOPs and rates are neighbours only because Separar indexes the lines by document,
    // CFOP and rate. Three lines of CFOP 5102 with rates 0.65, 1.65 and 1.65 give two printed
    // lines, the second with the sum of two.
    do {
      // What the base leaves out of the accounting value counts as others: 1000.00 with a base of
      // 800.00 gives 200.00.
      const TRecTotal linha{.ValorContabil = contabil.AsCurrency(),
                            .BaseImposto = base.AsCurrency(),
                            .ValorImposto = valor.AsCurrency(),
                            .OutrasImposto = contabil.AsCurrency() - base.AsCurrency()};
      grupo.Somar(linha);
      FTotais[tipo_imposto].Somar(linha);
      linhas.Next();
    } while (!linhas.Eof() && cfop.AsString() == cfop_da_linha && aliquota.AsFloat() == aliquota_da_linha);
    total.Somar(grupo);
    SomarNoResumo(cfop_da_linha, tipo_imposto, grupo);
    LimparDocumento();
    FReport.RepParam("RTipo", nome);
    FReport.RepParam("RCodigoCFOP", FormatarCFOP(cfop_da_linha));
    FReport.RepParam("RAliquota", FormatValor(aliquota_da_linha));
    PreencherValores(grupo);
    ImprimirLinha();
  }
  // The range would otherwise remain for the next document, whose IsEmpty test at the top must see
  // the whole dataset.
  linhas.CancelRange();
  // It leaves the state in place for the lines of COFINS below those of PIS.
  ImprimirTotalDocumento(total, true);
}

void TConferencia::ImprimirTotalDocumento(const TRecTotal& total, bool com_uf) const {
  // A total over a single item would repeat the line above it.
  if (!FParametros.FListarTotalImposto || total.Contador <= 1) return;
  LimparDocumento();
  FReport.RepParams({"RAliquota", "RModelo", "RTipo"});
  if (!com_uf) FReport.RepParam("RUF", "");
  FReport.RepParam("RCodigoCFOP", "Total ");
  PreencherValores(total);
  FReport.ImprimirComSeguinte(kImposto);
}

void TConferencia::LimparDocumento() const {
  FReport.RepParams({"RDataLctoFis", "RDataEmissao", "RChaveLctoFis", "RNumeroNF", "RSerieNF", "REspecieNF", "RPessoa"});
}

// Sets all the value columns together, so that none keeps a figure from the line before.
void TConferencia::PreencherValores(const TRecTotal& valores) const {
  FReport.RepParam("RValorContabil", FormatValor(valores.ValorContabil));
  FReport.RepParam("RBaseCalculo", FormatValor(valores.BaseImposto));
  FReport.RepParam("RValor", FormatValor(valores.ValorImposto));
  FReport.RepParam("RIsentas", FormatValor(valores.IsentasImposto));
  FReport.RepParam("ROutras", FormatValor(valores.OutrasImposto));
}

void TConferencia::ImprimirLinha() const {
  FReport.QuebrarSeNaoCouber({{kMedidaDeLinha}});
  FReport.ImprimirComSeguinte(kImposto);
}

// --- The lines below a document's taxes ---

void TConferencia::EncerrarDocumento(TDocumento& documento) {
  for (const std::string& natureza : documento.naturezas) {
    FReport.RepParam("RNatureza", natureza);
    FReport.ImprimirComSeguinte(kNatureza);
  }
  for (const std::string& texto : {documento.pessoa, documento.observacao}) {
    if (texto.empty()) continue;
    FReport.RepParam("RTexto", texto);
    FReport.ImprimirComSeguinte(kTexto);
  }
  FRelatorio.ImprimirPendentes();
  ImprimirProdutos(documento);
  // Must precede Imprimir, since it only adds entries to outras_info and prints nothing.
  AdicionarTotais(documento);
  documento.outras_info.Imprimir(FReport, documento.chave.AsString());
  // The rule is used only where its section still fits; otherwise the plain separator takes its
  // place.
  const bool com_regra = FParametros.FLinhaHorizontal && FRelatorio.CanPrintSection(kRegra);
  FReport.ImprimirSeCouber(com_regra ? kRegra : kSeparador);
}

void TConferencia::ImprimirProdutos(const TDocumento& documento) {
  constexpr std::pair<const char*, const char*> kTitulos[] = {
      {"pSeq", "Seq"},          {"pProduto", "Produto"},       {"pClassificacao", "Classificação Fiscal"},
      {"pQtde", "Qtde"},        {"pValUnit", "Valor Unit."},   {"pValTotal", "Valor Total"},
      {"pVlrPis", "Valor PIS"}, {"pVlrCofins", "Valor COFINS"}};
  TConsulta& linhas = FDados.curLctoProduto;
  // The option comes first because Carregar does not run this query without it. IsEmpty refers
  // here to the whole establishment, and below, within the range, to the document alone.
  if (!FParametros.FExibirDadosProduto || linhas.IsEmpty()) return;
  // Headings and values share the parameters of one section, so ImprimirProduto overwrites these
  // titles and they must print before the first product.
  for (const auto& [nome, titulo] : kTitulos) FReport.RepParam(nome, titulo);
  linhas.SetRange({documento.chave});
  // A document without products still shows the headings, but they have no following line to be
  // kept with.
  if (linhas.IsEmpty()) {
    FReport.RepPrintSection(kProduto);
    FReport.ImprimirSeCouber(kSeparador);
  } else {
    FReport.ImprimirComSeguinte(kProduto);
  }
  for (; !linhas.Eof(); linhas.Next()) ImprimirProduto(documento);
  linhas.CancelRange();
}

void TConferencia::ImprimirProduto(const TDocumento& documento) {
  const TConsulta& linha = FDados.curLctoProduto;
  TConsulta& produto = FDados.curProduto;
  const bool cadastrado = produto.FindKey({linha["CODIGOPRODUTO"].Value()});
  const std::string ncm = cadastrado ? produto["CODIGONCM"].AsString() : "";
  TnClientDataSet& contribuicoes = FResultados.cdsPisCofins;
  Currency pis, cofins;
  // The three values match the index CHAVELCTOFIS;CODIGOPRODUTO;SEQ set in Preparar. More than one
  // record may fall in the range, hence the sums; with none, both stay at zero.
  if (contribuicoes.Active()) contribuicoes.SetRange({documento.chave, linha["CODIGOPRODUTO"].Value(), linha["SEQ"].Value()});
  for (; !contribuicoes.Eof(); contribuicoes.Next()) {
    pis += contribuicoes["VALORPIS"].AsCurrency();
    cofins += contribuicoes["VALORCOFINS"].AsCurrency();
  }
  FReport.RepParam("pSeq", linha["SEQ"].AsString());
  FReport.RepParam("pProduto", cadastrado ? produto["DESCRPRODUTO"].AsString() : "");
  // A classification of zeros counts as none and prints as blank, like that of a product missing
  // from the register.
  FReport.RepParam("pClassificacao", ncm == "0000.00.00" ? "" : ncm);
  FReport.RepParam("pQtde", FormatValor(linha["QUANTIDADE"].AsFloat()));
  FReport.RepParam("pValUnit", FormatValor(linha["VALORUNITARIO"].AsFloat()));
  FReport.RepParam("pValTotal", FormatValor(linha["VALORTOTAL"].AsFloat()));
  FReport.RepParam("pVlrPis", FormatValor(pis));
  FReport.RepParam("pVlrCofins", FormatValor(cofins));
  FReport.RepPrintSection(kProduto);
}

void TConferencia::AdicionarTotais(TDocumento& documento) {
  if (!FParametros.FListarOutrasInfo) return;
  // `texto` ends inside an open parenthesis, which is closed here after the quantity. The IsEmpty
  // test also covers entries, for which the freight query is never run.
  const auto adicionar = [&](TConsulta& totais, const char* ordem, const std::string& texto, const char* quantidade) {
    if (totais.IsEmpty() || !totais.FindKey({documento.chave})) return;
    documento.outras_info.Adicionar(ordem, texto + totais[quantidade].AsString() + ")", "0", totais["VALORTOTAL"].AsString());
  };
  adicionar(FDados.curTotalProduto, "01", "Valor Total Produtos/Serviços (Qdte ", "QTDETOTAL");
  adicionar(FDados.curTotalFrete, "02", "Valor Total Conhecimento Frete (Qdte NFs ", "QTDENOTAS");
}

// --- The establishment's totals ---

void TConferencia::ImprimirTotais() {
  AbrirTotais(FReport, "Total Tipo", false);
  // Indexing FTotais creates an empty total for a tax that had no lines, so ImprimirTotal is
  // called for every tax named below.
  const auto imprimir = [this](int tipo, bool so_valor = false) { ImprimirTotal(FReport, GetDescricaoImposto(tipo), tipo, FTotais[tipo], so_valor); };
  for (const int tipo : {kICMS, kISSQN, kIPI, kFunRural}) imprimir(tipo);
  for (const auto& [operacao, total] : FComplementares)
    ImprimirTotal(FReport, IntToStr(operacao) + "  " + FDados.DescrOperacaoFis(operacao).value_or(""), kComplementar, total, true);
  imprimir(kSubTribut, true);
  imprimir(kPisCofins);
  imprimir(kCOFINS);
  imprimir(kVrAdicional);
}

}  // namespace RptSummaryCheckEntryTax
