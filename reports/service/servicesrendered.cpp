/*
 * Turns the posting lines of a period into printed invoice lines, and prints the lists of withheld
 * ISS. CarregarNotas must run first: it copies the provider's lines into cdsSaidas, orders them by
 * document and empties the totals. ImprimirNota then works on the current line of cdsSaidas, adds
 * to FTotal and gathers FSaidasRetidas, so a list of withheld exits can only follow the invoices.
 * Text reaches the page through named report values that last from one section to the next, which
 * is why LimparValores runs before a line is filled.
 */
#include "reports/service/servicesrendered.h"

#include <numeric>

namespace {

// kLinha serves both the invoice lines and the description lines below them. The other two only
// take part in the page check of ImprimirLinha.
constexpr int kLinha = 10, kFimNotas = 11, kFimPagina = 18;

// In the order of TValoresNota, since PreencherValores pairs the two by index. A change to one
// needs the same change in the other.
constexpr const char* kValores[] = {"pValorContabil", "pBaseCalculo", "pValorImposto", "pIsentas", "pOutras"};

}  // namespace

void TLivroPrestados::LerParametros() {
  FListarRetidos = StrToInt(RepParam("pListarRetidos"));
  FListarApuracaoISSQN = RepParamBoolean("pListarApuracaoISSQN");
  for (const auto nome : {"pSaida", "pListarISS"}) FDMFisco.SetParam(nome, 1);
}

// By code: 2 gives only the notes under the invoices, 3 both lists, 4 only the entries, 5 only the
// exits, and 6 the notes and both lists. Any other number shows no withheld ISS.
bool TLivroPrestados::Listar(TRetencao retencao) const {
  switch (retencao) {
    case TRetencao::SobAsNotas: return FListarRetidos == 2 || FListarRetidos == 6;
    case TRetencao::Saidas: return FListarRetidos == 3 || FListarRetidos == 5 || FListarRetidos == 6;
    case TRetencao::Entradas: return FListarRetidos == 3 || FListarRetidos == 4 || FListarRetidos == 6;
  }
  return false;
}

void TLivroPrestados::ImprimirPeriodoSemMovimentacao(bool reservado) {
  FTitulos.Repetir(Titulos(*FLista));
  TLivroServico::ImprimirPeriodoSemMovimentacao(reservado);
}

void TLivroPrestados::IniciarLista(const TListaISS& lista) {
  FTitulos.Repetir(Titulos(lista));
  // Only the address is kept, so the list must outlive its printing, as the constants of the
  // header do. ImprimirPeriodoSemMovimentacao takes its titles from here.
  FLista = &lista;
  RepParam("pTipoMovimento", lista.Movimento);
  RepParam("pTipoOp", lista.Operacao);
  RepParam("pTipoImposto", lista.Imposto);
  RepParam("pTexto1", lista.Titulo);
  RepParam("CPessoa", lista.Pessoa);
  // The list is recognised by its address, so a copy of kEntradasRetidas would count as another
  // list.
  MostrarObjetos({"etiNFInicial", "etiNFFinal"}, &lista != &kEntradasRetidas);
  RepEndOfPage(true);
}

// --- Invoices ---

void TLivroPrestados::CarregarNotas(std::string_view filtro, const std::string& quebra) {
  FDMFisco.Executar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado);
  // Once for all periods; but the last one can end behind the report's range, and prints whole.
  if (FPeriodo.Primeiro || FPeriodo.Apurado.Final > FDataFinal)
    FRetencoes.Carregar(FCodigoEmpresa, FCodigoEstab, {FDataInicial, std::max(FDataFinal, FPeriodo.Apurado.Final)});
  CopiarLancamentos();
  // Receipts without a number share one, also on one day: the posting tells them apart.
  TStrings chave = {"DATALCTOFIS", "NUMERONF", "ESPECIENF", "SERIENF", "SUBSERIENF", "CHAVELCTOFIS"};
  // With quebra in front, an invoice that has two values of that column makes two documents, and
  // each begins with a first line of its own.
  if (!quebra.empty()) chave.insert(chave.begin(), quebra);
  FChaveDocumento.clear();
  for (const std::string& coluna : chave) FChaveDocumento.push_back(cdsSaidas.FindField(coluna));
  cdsSaidas.SetIndexFieldNames(Join(chave, ";"));
  cdsSaidas.SetFilter(filtro);
  cdsSaidas.First();
  FSaidasRetidas.clear();
  FPostagensRetidas.clear();
  // An empty key equals no document, so the first line of a period counts as new even when the
  // last period ended with the same one.
  FDocumento.clear();
  FTotal = {};
}

void TLivroPrestados::CopiarLancamentos() {
  std::vector<TFieldDef> colunas = cdsLancamentos.FieldDefs();
  if (!colunas.empty()) colunas.push_back({.Name = "ChaveLctoFis", .Type = ftLargeint});
  // The filter and order of the previous period are dropped before the dataset is rebuilt.
  // CarregarNotas sets the new ones once it is filled.
  cdsSaidas.SetFilter("");
  cdsSaidas.SetIndexFieldNames("");
  cdsSaidas.CreateDataSet(colunas);
  cdsSeq.SetIndexFieldNames("SEQ");
  const TField seq = cdsLancamentos.FindField("Seq"), chave = cdsSeq.FindField("ChaveLctoFis");
  for (cdsLancamentos.First(); !cdsLancamentos.Eof(); cdsLancamentos.Next()) {
    cdsSaidas.Append();
    CopiarRegistro(cdsLancamentos, cdsSaidas);
    if (FNota.AliqImposto.IsBound() && FNota.AliqImposto.IsNull()) FNota.AliqImposto.SetValue(0);
    // Lines and keys meet by their sequence number. A line without a match keeps a null key, and
    // AnotarRetencao passes over it.
    if (cdsSeq.FindKey({seq.Value()})) FNota.ChaveLctoFis.SetValue(chave.Value());
    cdsSaidas.Post();
  }
}

TStrings TLivroPrestados::Documento() const {
  TStrings documento;
  for (const TField& coluna : FChaveDocumento) documento.push_back(coluna.AsString());
  return documento;
}

// One line of an invoice, which has a line for each CFOP.
void TLivroPrestados::ImprimirNota() {
  TStrings documento = Documento();
  // Only the line before is compared, which suffices because cdsSaidas is ordered by the same
  // columns. Of two lines of one invoice, the first is new and the second is not.
  const bool nova = documento != FDocumento;
  FDocumento = std::move(documento);
  LimparValores();
  PreencherDocumento();
  FListaDescricao = TextLines(FNota.ComplHist.AsString());
  // Comes before the wrapping, so that the note on withheld ISS is also broken to the width of the
  // column.
  AnotarRetencao();
  FListaDescricao = TnrwReport::WrapText(FListaDescricao, Relatorio().LabelByName("etiDescricao"));

  const TValoresNota valores = ValoresDaNota(nova);
  PreencherValores(valores, nova);
  // A further line of an invoice shows the first line of its description in place of the document.
  const bool descricao = !nova && !FListaDescricao.empty();
  MostrarDescricao(descricao);
  if (descricao) {
    RepParam("R1", FListaDescricao.front());
    // What stands on the line itself must not print again below it. Of three wrapped lines on a
    // further line of an invoice, one goes here, and room is kept for the other two.
    FListaDescricao.erase(FListaDescricao.begin());
  }
  ImprimirLinha({kLinha, static_cast<int>(FListaDescricao.size())}, FComplemento);
  // Prints between the invoice line and the rest of its description. Its lines must agree with
  // FComplemento, for which ImprimirLinha has already kept room.
  CompletarNota(valores);
  // With the default ContabilDaNota, an invoice of 100.00 with bases of 60.00 and 40.00 on two
  // lines adds 100.00 + 0 to the accounting value and 60.00 + 40.00 to the base.
  for (std::size_t i = 0; i < valores.size(); ++i) FTotal[i] += valores[i];
  ImprimirDescricao();
}

void TLivroPrestados::PreencherDocumento() const {
  const int conta = FNota.ContaCtbLivro.AsInteger();
  RepParam("pData", FormatDateTime("dd/mm", FNota.DataLctoFis.AsDateTime()));
  // Both numbers are padded to nine digits: 120 to 125 shows as 000000120  000000125.
  RepParam("pTexto", Format("%.9d  %.9d", {FNota.NumeroNF.AsLargeInt(), FNota.NumeroNFFinal.AsLargeInt()}));
  RepParam("pEspecieNF", FNota.EspecieNF.AsString());
  // A blank series leaves the value as LimparValores set it, and the subseries doesn't show
  // either.
  if (!Trim(FNota.SerieNF.AsString()).empty()) RepParam("pSerieNF", TextoSerie(FNota.SerieNF, FNota.SubSerieNF));
  if (conta != 0) RepParam("pContaCtbLivro", conta);
  RepParam("pAliqImposto", FormatFloat("#0.00", FNota.AliqImposto.AsFloat()));
}

// The accounting value is that of the whole invoice, and stands on its first line. A cancelled one has no amounts.
TLivroPrestados::TValoresNota TLivroPrestados::ValoresDaNota(bool nova) {
  if (FNota.Cancelada.AsBoolean()) return {};
  return {nova ? ContabilDaNota() : Currency(), FNota.BaseImposto.AsCurrency(), FNota.ValorImposto.AsCurrency(), FNota.IsentasImposto.AsCurrency(),
          FNota.OutrasImposto.AsCurrency()};
}

// Tells the ISS that the customer withheld from the invoice, under its line and for the list that follows.
void TLivroPrestados::AnotarRetencao() {
  const bool sob_a_nota = Listar(TRetencao::SobAsNotas), na_lista = Listar(TRetencao::Saidas);
  if ((!sob_a_nota && !na_lista) || FNota.Cancelada.AsBoolean() || FNota.ChaveLctoFis.IsNull()) return;
  auto retido = FRetencoes.DaSaida(FNota.ChaveLctoFis.Value());
  if (!retido) return;
  // DaSaida gives only date, base and value. The document and the customer come from the current
  // invoice line.
  retido->Numero = FNota.NumeroNF.AsLargeInt();
  retido->Especie = FNota.EspecieNF.AsString();
  retido->Serie = FNota.SerieNF.AsString();
  retido->Pessoa = FNota.NomePessoa.AsString();
  retido->CNPJ = FNota.InscrFederal.AsString();
  retido->Municipio = FRetencoes.NomeMunicipio(FNota.SiglaEstadoPessoa, FNota.CodigoMunicPessoa);
  retido->UF = FNota.SiglaEstadoPessoa.AsString();
  if (sob_a_nota)
    FListaDescricao.push_back(
        Format("* ISS retido %s - %s de %s/%s - %s", {retido->Pessoa, retido->CNPJ, retido->Municipio, retido->UF, Dinheiro(retido->Valor)}));
  // The insertion succeeds only for the first line of a posting, so an invoice with several CFOPs
  // enters the list once. This comes last because it moves the record away, and the note above
  // still reads it.
  if (na_lista && FPostagensRetidas.insert(FNota.ChaveLctoFis.AsLargeInt()).second) FSaidasRetidas.push_back(*std::move(retido));
}

void TLivroPrestados::PreencherValores(const TValoresNota& valores, bool nova) const {
  // A further line of an invoice starts at index 1 and leaves the accounting value blank, rather
  // than showing a zero.
  for (std::size_t i = nova ? 0 : 1; i < valores.size(); ++i) RepParam(kValores[i], Dinheiro(valores[i]));
  RepParam("pBs", RepParam("pBaseCalculo"));
  RepParam("pValorRet", RepParam("pValorImposto"));
}

// Adds up all five totals. A period with nothing but cancelled invoices gives 0, and so has no
// total.
bool TLivroPrestados::TemTotal() const { return std::accumulate(FTotal.begin(), FTotal.end(), Currency()) > Currency(); }

// Only fills the values; the caller prints them with ImprimirLinha.
void TLivroPrestados::PreencherTotal() const {
  LimparValores();
  MostrarDescricao(false);
  RepParam("pData", "***");
  RepParam("pTexto", "Total Geral");
  PreencherValores(FTotal, true);
}

void TLivroPrestados::ImprimirLinha(TVezes descricao, TVezes complemento) {
  // The description and the complement are measured together with the line, because
  // ImprimirDescricao prints without a check of its own. The text layout checks only where the
  // model gives a measure.
  if (ModoGrafico()) QuebrarSeNaoCouber({{kFimPagina}, descricao, complemento}, kFimNotas);
  else if (FPrestados.MedidaTexto > 0) QuebrarSeNaoCouber({{FPrestados.MedidaTexto}, descricao, complemento}, kFimPagina);
  RepPrintSection(kLinha);
  RepParam("R1", "");
}

void TLivroPrestados::ImprimirDescricao() {
  if (FListaDescricao.empty()) return;
  // The description uses the same section as the invoice line, whose document and amounts would
  // otherwise repeat beside it.
  LimparValores();
  MostrarDescricao(true);
  for (const std::string& linha : FListaDescricao) {
    RepParam("R1", linha);
    RepPrintSection(kLinha);
  }
  RepParam("R1", "");
  MostrarDescricao(false);
}

// Covers the values of the withheld lists as well as those of the invoices. A value added to a
// line belongs here too, or it would stay on the lines after it.
void TLivroPrestados::LimparValores() const {
  for (const auto valor : kValores) RepParam(valor, "");
  RepParams({"R1", "pData", "pTexto", "pEspecieNF", "pSerieNF", "pContaCtbLivro", "pAliqImposto", "pCodigoCFOP"});
  RepParams({"pNumeroNF", "pEsp", "pSerie", "pPessoa", "pMunicipio", "pUF", "pBs", "pCNPJ", "pValorRet", "pTotalBs", "pTotalRet", "pDescr"});
}

void TLivroPrestados::MostrarDescricao(bool descricao) const {
  Relatorio().LabelByName("etiDescricao").SetVisible(descricao);
  MostrarObjetos({"etiDoc1", "etiDoc2", "etiDoc3", "etiDoc4"}, !descricao);
}

// --- Withheld ISS ---

void TLivroPrestados::ImprimirRetidos(const TListaISS& lista, const std::vector<TRetidoISS>& retidos) {
  IniciarLista(lista);
  // The list has already begun, so an empty one still gets its page and titles, with the notice in
  // place of rows.
  if (retidos.empty()) return ImprimirPeriodoSemMovimentacao(false);
  const TSecoesRetidos& secoes = ModoGrafico() ? FPrestados.Grafico : FPrestados.Texto;
  Currency base, valor;
  for (const TRetidoISS& retido : retidos) {
    MostrarValores(*this, {{"pDataRet", FormatDateTime("dd/mm", retido.Data)},
                           {"pNumeroNF", Format("%.9d", {retido.Numero})},
                           {"pEsp", retido.Especie},
                           {"pSerie", retido.Serie},
                           {"pPessoa", retido.Pessoa},
                           {"pCNPJ", retido.CNPJ},
                           {"pMunicipio", retido.Municipio},
                           {"pUF", retido.UF},
                           {"pBs", Dinheiro(retido.Base)},
                           {"pValorRet", Dinheiro(retido.Valor)}});
    base += retido.Base;
    valor += retido.Valor;
    // The comparison by address holds for the first row alone. The heading prints together with
    // that row, where the layout has one.
    if (&retido == &retidos.front() && secoes.Cabecalho > 0) ImprimirComSeguinte(secoes.Cabecalho);
    RepPrintSection(secoes.Linha);
    ImprimirSeCouber(secoes.EntreLinhas);
  }
  // Otherwise the total would still carry these texts of the last row.
  RepParams({"pEsp", "pPessoa", "pSerie", "pCNPJ", "pMunicipio", "pUF"});
  RepParam("pTotal", FPrestados.RecuoDoTotal + std::string(lista.Total));
  RepParam("pTotalBs", Dinheiro(base));
  RepParam(FPrestados.ValorTotal, Dinheiro(valor));
  ImprimirSeCouber(secoes.AntesDoTotal);
  RepPrintSection(secoes.Total);
  ImprimirSeCouber(secoes.Fim);
}
