/*
 * Prints one tax's totals for each company: the provider runs, its totals rows are cloned, ordered
 * and bound, and the cursor of cdsTotal then drives the output. Headings print when the current
 * row differs from the saved break values, lines move the cursor on, and totals print once the row
 * that is then current no longer matches those values. Where documents are read, the tax lines of
 * the row's establishment and key supply the amounts instead. The walk relies on both data sets
 * being sorted the way the breaks nest.
 */
#include "reports/shared/taxtotals.h"

#include "reports/shared/repeatedst.h"
#include "reports/shared/totalsprovider.h"

namespace {

// Column titles that complementary values, and substitution tax, have in the detailed model alone.
constexpr const char* kColunas[] = {"etiAliqImposto", "etiBaseICMS", "etiValorICMS", "etqTotalBaseImposto", "etqTotalValorImposto"};
constexpr std::span kColunasComplementar = std::span(kColunas).first(1), kColunasST = std::span(kColunas).subspan(1);

}  // namespace

// The next print from the same form may be of a tax that shows them always.
void TTotaisImposto::ImprimirInterno() {
  const TScopedValores colunas(*this, TStrings(std::begin(kColunas), std::end(kColunas)));
  TPercursoEmpresas::ImprimirInterno();
}

void TTotaisImposto::Preparar() {
  RepParams({"RIsentasImposto", "ROutrasImposto"});  // documents of some taxes leave them alone
  FImpressora.SetNivelExterno(FQuebraInicialPorOperacao || FChave.recuada);
  AjustarColunas();
  PrepararProvedor();
}

// --- Parameters ---

void TTotaisImposto::LerParametros() {
  LerPeriodo();
  LerModelo();
  FQuebraPorMovimento = RepParamBoolean("pQuebraPorMovimento");
  LerImposto();
  LerFilial();
}

void TTotaisImposto::LerModelo() {
  FModelo = RepParamInteger("pModelo");
  FQuebra = RepParamInteger("pQuebra");
  FOrdenar = RepParamInteger("pOrdenar");
}

void TTotaisImposto::LerImposto() {
  FTipoImposto = RepParamInteger("pTipoImposto");
  if (FTipoImposto == 0) throw Exception("O tipo de imposto não foi definido.");
}

bool TTotaisImposto::LerOperacoes(bool oferece_detalhe) {
  FQuebraPorMovimento = RepParamBoolean("pQuebraPorMovimento");
  FQuebraInicialPorOperacao = RepParamBoolean("pQuebraInicialPorOperacao");
  const bool detalhar = RepParamBoolean("pDetalharOperacao") && oferece_detalhe;
  if (FQuebraInicialPorOperacao && detalhar)
    throw Exception("Opções de inválidas. Não é possível Quebra Inicial Por Operação e Detalhar Operação, simultaneamente.");
  return detalhar;
}

// Has to run after LerModelo, which would overwrite FQuebra. With one establishment the detailed
// model gets PorChave, so TemQuebra is true and TemSubQuebra false; the synthetic one gets
// PorFilial, which turns both round. Either way just one of the two levels has headings and
// totals.
void TTotaisImposto::LerFilial() {
  if (VariosEstabs()) return;
  if (FModelo == Detalhado) FQuebra = PorChave;
  if (FModelo == Sintetico) FQuebra = PorFilial;
}

// --- Column titles ---

void TTotaisImposto::AjustarColunas() {
  AjustarNrLcto();
  MostrarObjetos({"etiPessoa", "etiDataLctoFis", "etiNumeroNF", "etiEspecieNF", "etiSerieNF", "etiCodigoCFOP"}, FModelo == Detalhado);
}

void TTotaisImposto::AjustarNrLcto() const {
  Relatorio().LabelByName("etiNrLcto").SetVisible(false);
  if (FModelo == Detalhado) MostrarNrLcto(TNivel::Movimento, TAlignment::Right, "Nr Lcto", 42);
  if (FModelo == Sintetico && FQuebra == PorFilial) MostrarNrLcto(TNivel::SubQuebra, TAlignment::Left, FChave.titulo, 60);
}

void TTotaisImposto::MostrarColunasDoImposto() const {
  if (FTipoImposto == Complementar) MostrarObjetos(kColunasComplementar, FModelo == Detalhado);
  if (FTipoImposto == SubTribut) MostrarObjetos(kColunasST, FModelo == Detalhado);
}

void TTotaisImposto::MostrarNrLcto(TNivel nivel, TAlignment alinhamento, std::string_view titulo, int largura) const {
  TnpqLabel coluna = Relatorio().LabelByName("etiNrLcto");
  coluna.SetLeft(FImpressora.Posicao(nivel));
  if (largura > 0) coluna.SetWidth(largura);
  coluna.SetAlignment(alinhamento);
  coluna.SetCaption(titulo);
  coluna.SetVisible(true);
}

// --- Data ---

void TTotaisImposto::PrepararProvedor() {
  // The text can ask for both movements: one with "1" in it brings entries, one with "2" exits,
  // and "12" brings the two together.
  const std::string movimento = RepParam("pTipoMovimento");
  PedirTotais(ADM, {.DataInicial = FDataInicial,
                    .DataFinal = FDataFinal,
                    .TipoTotal = FChave.tipo_total,
                    .Impostos = {FTipoImposto},
                    .Entradas = ContainsText(movimento, "1"),
                    .Saidas = ContainsText(movimento, "2")});
  ADM.SetParam("pCodigoCFOP", RepParam("pCodigoCFOP"));
  ADM.SetParam("pControleDados", !UsaDocumentos());
  cdsFilial.SetIndexFieldNames("CODIGOESTAB");
  cdsOperacao.SetIndexFieldNames("CODIGOOPERACAOFIS");
}

void TTotaisImposto::ExecutarProvedor() {
  ADM.SetEstab(FCodigoEmpresa, RepParam("pCodigoEstab"));
  ADM.Executar();
  if (!FQuebraInicialPorOperacao) return;
  // Both results get the same treatment, since FiltrarDocumentos matches the operation of a totals
  // row against that of the tax lines. Handling one side alone could part a row from its
  // documents.
  ZerarNulos(ADM.FindComponent("cdsTotal"), "CODIGOOPERACAOFIS");
  if (UsaDocumentos()) ZerarNulos(ADM.FindComponent("DataSetImposto"), "CODIGOOPERACAOFIS");
}

bool TTotaisImposto::CarregarEmpresa() {
  ExecutarProvedor();
  cdsTotal = CloneCDS(ADM.FindComponent("cdsTotal"));
  if (cdsTotal.IsEmpty()) return false;
  if (FTipoImposto == SubTribut) RemoverSTRepetida();
  // AjustarTotais runs before PrepararTotais binds the fields, so an override has to reach the
  // columns through cdsTotal: FTotal is still bound to the company before, or to none. It may also
  // hide every row, hence the second test for an empty set.
  AjustarTotais();
  PrepararTotais();
  if (cdsTotal.IsEmpty()) return false;
  if (!UsaDocumentos()) return true;
  if (ADM.FindComponent("DataSetDocFiscal").IsEmpty()) return false;
  CarregarDocumentos();
  return true;
}

void TTotaisImposto::RemoverSTRepetida() {
  if (UsaDocumentos()) RemoverSTDuplicada(ADM, "Subs");
}

void TTotaisImposto::PrepararTotais() {
  // Breaks are found by comparing neighbouring rows, so the index has to nest as they do. With
  // DATALCTOFIS as the key, PorFilial and the operation break, it begins
  // ORIGEM;CODIGOOPERACAOFIS;CODIGOESTAB;DATALCTOFIS, and with PorChave the last two change
  // places. Another order would open the same break more than once and split its total.
  cdsTotal.SetIndexFieldNames(std::string("ORIGEM;") + (FQuebraInicialPorOperacao ? "CODIGOOPERACAOFIS;" : "") +
                              (FQuebra == PorFilial ? "CODIGOESTAB;" + FOrdemDaChave : FOrdemDaChave + ";CODIGOESTAB") + ";" + FOrdemDosTotais);
  FTotal = MapearFields<TMapTotal>(cdsTotal);
  FTotalChave = cdsTotal[FChave.coluna];
  FTotalValores = MapearFields<TMapValoresImposto>(cdsTotal);
}

std::string TTotaisImposto::OrdemDocumentos() const {
  switch (FOrdenar) {
    case 1: return "DATALCTOFIS";
    case 2: return "CHAVELCTOFIS";
    case 3: return "ALIQIMPOSTO";
    default: return "NUMERONF";
  }
}

// A tax line knows its document by key; the establishment, and often the key of the totals, stand there.
void TTotaisImposto::CarregarDocumentos() {
  cdsLinhas = JuntarCDS(ADM.FindComponent("DataSetImposto"), ADM.FindComponent("DataSetDocFiscal"), "ORIGEM;CHAVELCTOFIS");
  // FiltrarDocumentos sets its range on the leading fields, so their order must agree with the
  // values there. OrdemDocumentos only sorts within a range, yet lines that FChave.documento is to
  // join must still end up next to each other.
  cdsLinhas.SetIndexFieldNames(std::string("ORIGEM;CODIGOESTAB;") + FChave.coluna + (FQuebraInicialPorOperacao ? ";CODIGOOPERACAOFIS;" : ";") +
                               OrdemDocumentos());
  FColunasDocumento.clear();
  for (const auto& coluna : StrToStrArray(FChave.documento)) FColunasDocumento.push_back(cdsLinhas[coluna]);
  FLinha = MapearFields<TMapLinha>(cdsLinhas);
  FLinhaValores = MapearFields<TMapValoresImposto>(cdsLinhas);
}

// --- The walk ---

void TTotaisImposto::ImprimirEmpresa() {
  if (CarregarEmpresa()) Percorrer([this] { ImprimirBloco(); });
}

// Each call of imprimir_bloco has to move cdsTotal forward, or the inner loop never ends.
// IniciarMovimento goes first because it stores in FTipo the origin that MudouMovimento compares
// with.
void TTotaisImposto::Percorrer(const std::function<void()>& imprimir_bloco) {
  cdsTotal.First();
  while (!cdsTotal.Eof()) {
    IniciarMovimento();
    while (!MudouMovimento()) imprimir_bloco();
    FinalizarMovimento();
  }
}

void TTotaisImposto::ImprimirBloco() {
  ImprimirQuebraOperacao();
  ImprimirQuebra();
  ImprimirLinhas();
  // From here on the cursor stands behind the lines just printed, at a row that may belong to
  // another break, or at the end. The totals therefore use saved texts and sums, and the inner one
  // prints before that of the operation around it.
  ImprimirTotalQuebra();
  ImprimirTotalOperacao();
}

void TTotaisImposto::IniciarMovimento() {
  FTipo = FTotal.ORIGEM.AsString();
  // An empty value equals no row, so the first row of a movement opens its breaks even if its key
  // is the one that the movement before ended with, say exits that start on 31/01/2024 after
  // entries that stop on that day.
  FOldValor.reset();
  FOldOperacao.reset();
  FTotalPeriodo = {};
  RepParam("RTipo", !FQuebraPorMovimento ? "" : Entradas() ? " - Entrada" : " - Saída");
  LegendarPessoa();
  if (FQuebraPorMovimento) return;
  FImpressora.ImprimirTitulo(TNivel::Movimento, Entradas() ? "- Entradas" : "- Saídas");
  FImpressora.ImprimirLinhaEmBranco();
}

void TTotaisImposto::LegendarPessoa() const { RepObjCaption("etiPessoa", !FQuebraPorMovimento ? "Pessoa" : Entradas() ? "Fornecedor" : "Cliente"); }

std::string TTotaisImposto::NomeOperacao(const std::string& codigo) const {
  return cdsOperacao.FindKey({codigo}) ? cdsOperacao["DESCROPERACAOFIS"].AsString() : "";
}

// With its label, one that the provider doesn't name is left out.
std::string TTotaisImposto::DescricaoOperacao(const std::string& codigo) const {
  if (FChave.operacao_sem_rotulo) return codigo + "  " + NomeOperacao(codigo);
  return cdsOperacao.FindKey({codigo}) ? "Operação " + codigo + " - " + NomeOperacao(codigo) : "";
}

void TTotaisImposto::ImprimirQuebraOperacao() {
  if (!MudouOperacao()) return;
  FOldOperacao = FTotal.CODIGOOPERACAOFIS.AsString();
  FOldValor.reset();
  FTotalOperacao = {};
  FImpressora.ImprimirTitulo(TNivel::Movimento, DescricaoOperacao(*FOldOperacao));
  if (FModelo != Sintetico || VariosEstabs()) FImpressora.ImprimirLinhaEmBranco();
}

TTotaisImposto::TTextosQuebra TTotaisImposto::DescreverQuebra() {
  const TnNomeEstab filial = Filial();
  const std::string descricao = DescricaoChave(), chave = FChave.prefixo + descricao;
  if (FQuebra != PorFilial) return {chave, "Total " + chave, filial.Curto(), "Total " + filial.Curto()};
  return {"Filial: " + filial.Completo(), "Total Filial: " + filial.Curto(), FModelo == Sintetico ? descricao : chave, "Total " + chave};
}

void TTotaisImposto::ImprimirQuebra() {
  const TTextosQuebra textos = DescreverQuebra();
  // The line's texts change with each row, so they are set before the early return. FDescrTotal is
  // kept from the first row of the break, because the cursor has already left the break when its
  // total prints.
  FDescrSubQuebra = textos.linha;
  FDescrSubTotal = textos.total_linha;
  if (ValorQuebra() == FOldValor) return;
  FOldValor = ValorQuebra();
  FTotalQuebra = {};
  FDescrTotal = textos.total;
  if (TemQuebra()) FImpressora.ImprimirTitulo(TNivel::Quebra, textos.quebra);
}

void TTotaisImposto::ImprimirLinha(const TRecTotalImposto& valores) {
  if (FModelo == Detalhado) return ImprimirDetalhe();
  ImprimirTotal(valores, TNivel::SubQuebra, FDescrSubQuebra);
  Somar(valores);
  cdsTotal.Next();
}

void TTotaisImposto::ImprimirDetalhe() {
  if (TemSubQuebra()) FImpressora.ImprimirTitulo(TNivel::SubQuebra, FDescrSubQuebra);
  FTotalSubQuebra = {};
  ImprimirDocumentos();
  PassarTotaisDosDocumentos();
  if (TemSubQuebra()) ImprimirTotal(FTotalSubQuebra, TNivel::SubQuebra, FDescrSubTotal);
}

void TTotaisImposto::PassarTotaisDosDocumentos() {
  const std::string quebra = ValorQuebra(), linha = ValorSubQuebra();
  // The documents belong to the break and line, not to a single totals row. If a day and
  // establishment have two rows, for operations 1 and 2, and there is no operation break, the
  // range of the first row already held the documents of both. The second is passed over here, or
  // they would print and count twice.
  do {
    Somar(ValoresSemDocumento());
    cdsTotal.Next();
  } while (!MudouMovimento() && !MudouOperacao() && ValorQuebra() == quebra && ValorSubQuebra() == linha);
}

void TTotaisImposto::ImprimirTotalQuebra() {
  if (MudouQuebra() && TemQuebra()) {
    ImprimirTotal(FTotalQuebra, TNivel::Quebra, FDescrTotal);
    if (LinhaAposTotalQuebra()) FImpressora.ImprimirLinhaEmBranco();
  } else if (UsaDocumentos()) {
    FImpressora.ImprimirLinhaEmBranco();
  }
}

void TTotaisImposto::ImprimirTotalOperacao() {
  if (!FQuebraInicialPorOperacao || !(MudouMovimento() || MudouOperacao())) return;
  // FOldOperacao still names the operation that has ended, since ImprimirQuebraOperacao replaces
  // it only in the next block. That method has set it whenever the operation break is on, so the
  // optional holds a value here.
  const std::string operacao = FChave.operacao_sem_rotulo ? NomeOperacao(*FOldOperacao) : DescricaoOperacao(*FOldOperacao);
  ImprimirTotal(FTotalOperacao, TNivel::Movimento, "Total " + operacao);
  FImpressora.ImprimirLinhaEmBranco();
}

void TTotaisImposto::FinalizarMovimento() {
  if (LinhaAntesDoTotalPeriodo()) FImpressora.ImprimirLinhaEmBranco();
  ImprimirTotalPeriodo();
  if (cdsTotal.Eof() || FQuebraPorMovimento) RepEndOfPage(true);
  else FImpressora.ImprimirLinhaEmBranco();
}

void TTotaisImposto::ImprimirTotalPeriodo() { ImprimirTotal(FTotalPeriodo, TNivel::Movimento, TextoTotalPeriodo()); }

// --- Documents ---

void TTotaisImposto::FiltrarDocumentos() {
  TKeyValues chave = {FTotal.ORIGEM.Value(), FTotal.CODIGOESTAB.Value(), FTotalChave.Value()};
  if (FQuebraInicialPorOperacao) chave.push_back(FTotal.CODIGOOPERACAOFIS.Value());
  cdsLinhas.SetRange(chave);
}

std::string TTotaisImposto::ChaveDocumento() const {
  std::string chave;
  for (const TField& coluna : FColunasDocumento) chave += coluna.AsString() + ";";
  return chave;
}

void TTotaisImposto::ImprimirDocumentos() {
  FiltrarDocumentos();
  while (!cdsLinhas.Eof()) {
    const std::string chave = ChaveDocumento();
    TRecTotalImposto documento;
    // Adjoining lines with the same ChaveDocumento become one document: amounts of 100,00 and
    // 50,00 print as 150,00. The report values are filled before Next moves on, so they end up as
    // those of the last line joined. An empty key joins nothing.
    do {
      PreencherDocumento();
      documento += ValoresDaLinha();
      cdsLinhas.Next();
    } while (!cdsLinhas.Eof() && !chave.empty() && ChaveDocumento() == chave);
    // The cursor already stands behind this document, so leaving it out can't hold up the loop.
    // The test comes before Somar, so that a document that doesn't print doesn't enter the totals
    // either.
    if (!ContaDocumento(documento)) continue;
    Somar(documento);
    ImprimirDocumento(documento);
  }
}

void TTotaisImposto::PreencherDocumento() {
  constexpr std::pair<const char*, TField TMapLinha::*> kValores[] = {
      {"RDataLctoFis", &TMapLinha::DATALCTOFIS}, {"RNumeroNF", &TMapLinha::NUMERONF},         {"REspecieNF", &TMapLinha::ESPECIENF},
      {"RSerieNF", &TMapLinha::SERIENF},         {"RCodigoPessoa", &TMapLinha::CODIGOPESSOA}, {"RChaveLctoFis", &TMapLinha::CHAVELCTOFIS}};
  for (const auto& [nome, coluna] : kValores) RepParam(nome, (FLinha.*coluna).AsString());
  RepParam("RCodigoCFOP", FormatarCFOP(FLinha.CODIGOCFOP.AsString()));
  RepParam("RAliqImposto", Dinheiro(FLinha.ALIQIMPOSTO.AsFloat()));
}

// A tax without exempt and other amounts leaves their columns alone.
void TTotaisImposto::ImprimirDocumento(const TRecTotalImposto& valores) {
  for (const auto& [valor, nome] : FValores)
    if (TemIsentas() || (valor != IsentasImposto && valor != OutrasImposto)) RepParam(nome, Dinheiro(valores[valor]));
  RepPrintSection(kDocumento);
}

// --- Amounts ---

TRecTotalImposto TTotaisImposto::LerValores(const TMapValoresImposto& linha) const {
  TRecTotalImposto valores;
  valores[ValorContabil] = linha.VALORCONTABIL.AsCurrency();
  valores[BaseImposto] = linha.BASEIMPOSTO.AsCurrency();
  valores[ValorImposto] = linha.VALORIMPOSTO.AsCurrency();
  if (TemIsentas()) {
    valores[IsentasImposto] = linha.ISENTASIMPOSTO.AsCurrency();
    valores[OutrasImposto] = linha.OUTRASIMPOSTO.AsCurrency();
  }
  return valores;
}

// All four levels grow at once, and each is zeroed where its own level begins, such as
// FTotalQuebra in ImprimirQuebra. Synthetic rows of 100,00 and 50,00 for one day leave 150,00
// there, and FTotalPeriodo grows by the same 150,00.
void TTotaisImposto::Somar(const TRecTotalImposto& valores) {
  for (TRecTotalImposto* total : {&FTotalSubQuebra, &FTotalQuebra, &FTotalOperacao, &FTotalPeriodo}) *total += valores;
}

void TTotaisImposto::PreencherValores(const TRecTotalImposto& valores) const {
  for (const auto& [valor, nome] : FValores) RepParam(nome, Dinheiro(valores[valor]));
}

// --- Printing ---

void TTotaisImposto::ImprimirTotal(const TRecTotalImposto& valores, TNivel nivel, const std::string& texto) {
  PreencherValores(valores);
  FImpressora.ImprimirTotal(nivel, texto);
}
