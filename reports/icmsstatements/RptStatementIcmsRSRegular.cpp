// Monthly ICMS statement of Rio Grande do Sul for establishments under the normal regime: four quadros and twenty
// annexes, as the state's return has them.
#include <utility>

#include "reports/icmsstatements/blocks.h"
#include "reports/shared/statement.h"

namespace RptStatementIcmsRSRegular {

// ImprimirEstab also tests kQuadro to choose a path: an entry of kAnexos with section 12 is
// printed as a quadro, with the columns Seq, Descr and Valor. An annex with other columns can't
// take that number. Sections 16 and 17 serve Anexo VIII through kPrazo and kFatoGerador, and other
// annexes through the plain numbers in kAnexos.
constexpr int kCabecalhoQuadro = 10, kTexto = 11, kQuadro = 12, kPrazo = 16, kFatoGerador = 17;

// Each entry pairs a column of the result with a report parameter. ImprimirTitulos writes the
// column's title into the same parameter that later takes its value, which keeps titles and values
// aligned.
constexpr TColuna kColunasQuadro[] = {{"Seq", "R1", TForma::Texto}, {"Descr", "RTexto", TForma::Texto}, {"Valor", "RValor1"}};
constexpr TColuna kEntradas[] = {
    {"CodigoCFOP", "RTexto", TForma::Texto}, {"ValorContabil", "RValor1"}, {"BaseCalculo", "RValor2"},    {"Credito", "RValor3"},
    {"IsentaNaoTribut", "RValor4"},          {"Outras", "RValor5"},        {"ImportExcluidas", "RValor6"}};
constexpr TColuna kSaidas[] = {
    {"CodigoCFOP", "RTexto", TForma::Texto}, {"ValorContabil", "RValor1"}, {"BaseCalculo", "RValor2"},    {"Debito", "RValor3"},
    {"IsentaNaoTribut", "RValor4"},          {"Outras", "RValor5"},        {"ImportExcluidas", "RValor6"}};
// CodigoAnexo goes to RValor1 as text although other annexes of section 14 show an amount there,
// so the parameter's name doesn't tell its form.
constexpr TColuna kTransferidos[] = {{"InscrEstad", "RTexto", TForma::Texto}, {"CodigoAnexo", "RValor1", TForma::Texto}, {"ValorCredito", "RValor2"}};
constexpr TColuna kPresumidos[] = {{"ValorCHPLIC", "RTexto", TForma::Texto}, {"CodigoAnexo", "RValor1", TForma::Texto}, {"ValorCredito", "RValor2"}};
constexpr TColuna kCreditosECF[] = {{"CodigoAnexo", "R1", TForma::Texto},       {"ClasseAnexo", "R2", TForma::Texto},
                                    {"NumeroAutorizacao", "R3", TForma::Texto}, {"NumeroParcela", "R4", TForma::Texto},
                                    {"InscrEstad", "R5", TForma::Texto},        {"ValorCredito", "RValor1"}};
// The order matters: ImprimirAnexo writes "TOTAL:" into the parameter of the first entry, here
// RData1. A first entry that holds an amount would mix the label with the sum.
constexpr TColuna kCompensados[] = {{"DataInicial", "RData1", TForma::Data},
                                    {"DataFinal", "RData2", TForma::Data},
                                    {"DataVencimento", "RData3", TForma::Data},
                                    {"ValorDevido", "R1"},
                                    {"ValorPago", "R2"},
                                    {"ValorCredito", "R3"}};
constexpr TColuna kSaidasPorCodigo[] = {
    {"CodigoCFOP", "RTexto", TForma::Texto}, {"CodigoAnexo", "RValor1", TForma::Texto}, {"ValorSaida", "RValor2"}};
constexpr TColuna kEntradasST[] = {{"CodigoCFOP", "RTexto", TForma::Texto}, {"BaseCalculo", "RValor1"}, {"Credito", "RValor2"}};
constexpr TColuna kSaidasST[] = {{"CodigoCFOP", "RTexto", TForma::Texto}, {"BaseCalculo", "RValor1"}, {"Debito", "RValor2"}};
constexpr TColuna kVencidos[] = {
    {"DataVencimento", "R1", TForma::Data}, {"ICMSProprio", "RValor1"}, {"ICMSSubTribut", "RValor2"}, {"InscrEstad", "R2", TForma::Texto}};
constexpr TColuna kRecolhidos[] = {{"DataInicial", "RData1", TForma::Data},
                                   {"DataFinal", "RData2", TForma::Data},
                                   {"DataVencimento", "RData3", TForma::Data},
                                   {"ICMSProprio", "R1"},
                                   {"ICMSSubTribut", "R2"},
                                   {"InscrEstad", "R3", TForma::Texto}};
constexpr TColuna kPorEstado[] = {{"SiglaEstado", "RTexto", TForma::Texto}, {"Entradas", "RValor1"}, {"Saidas", "RValor2"}};
constexpr TColuna kPorPais[] = {{"DescrPais", "RTexto", TForma::Texto}, {"Entradas", "RValor1"}, {"Saidas", "RValor2"}};
constexpr TColuna kOutrosValores[] = {
    {"CODIGOANEXO", "R1", TForma::Texto}, {"Especificacao", "R2", TForma::Texto}, {"VALORDEBITOCREDITO", "RValor1"}};
constexpr TColuna kIntermunicipais[] = {
    {"NOMEMUNIC", "R1", TForma::Texto}, {"DESCRTIPONATUREZA", "RValor1", TForma::Texto}, {"VALORSERVICO", "RValor2"}, {"VALORCUSTOS", "R2"}};

// Column titles that differ from those of the result.
constexpr TTituloColuna kTituloSeq[] = {{"R1", "Seq."}};
constexpr TTituloColuna kTituloIsentas[] = {{"RValor4", "Isentas/ñ Trib"}};
constexpr TTituloColuna kTitulosDatas[] = {{"RData1", "Apuração Inicial"}, {"RData2", "Apuração Final"}, {"RData3", "Data Vencimento"}};
// Apart from kTitulosDatas because of R2: in Anexo X it holds ICMSSubTribut, but in Anexo IV it
// holds ValorPago, which would get the wrong title.
constexpr TTituloColuna kTitulosDatasST[] = {
    {"RData1", "Apuração Inicial"}, {"RData2", "Apuração Final"}, {"RData3", "Data Vencimento"}, {"R2", "ICMS Sub Tribut"}};

// What the first column of an annex shows together: "5102 - Vendas".
struct TCodigoDescr {
  // A null Codigo means that the first column shows its own value unchanged.
  const char *Codigo = nullptr, *Descricao = nullptr;
};
constexpr TCodigoDescr kCFOP{"CodigoCFOP", "DescrCFOP"}, kPais{"CodigoPais", "DescrPais"};

// One entry holds all that the printing methods need to know of an annex. Empty Colunas lead to
// ImprimirPagamentos, section kQuadro to ImprimirQuadro, and the rest to ImprimirAnexo.
struct TAnexo {
  const char *Dados, *Nome, *Descricao;
  int Secao;  // of column titles, rows and total
  std::span<const TColuna> Colunas;
  // Written over the titles taken from the result, so each name here must be a parameter that
  // Colunas also uses.
  std::span<const TTituloColuna> Titulos = {};
  TCodigoDescr Primeira = {};
};
// Its rows come in kinds, each with columns of its own.
constexpr TAnexo kAnexoVIII{"cdsAnexoVIII", "Anexo VIII", "Pagamentos de ICMS Efetuadas no Mês, Relativo a este Período", 0, {}};
// The order here is the order on paper. ImprimirPagamentos takes its heading from kAnexoVIII and
// not from the entry, so a second entry with empty Colunas would print under the heading of Anexo
// VIII.
constexpr TAnexo kAnexos[] = {
    {"cdsQuadroA", "Quadro A", "Resumo das Operações e Prestações do Mês de Referência", kQuadro, kColunasQuadro, kTituloSeq},
    {"cdsQuadroB", "Quadro B", "Apuração do ICMS", kQuadro, kColunasQuadro, kTituloSeq},
    {"cdsQuadroC", "Quadro C", "Informações Econômicas", kQuadro, kColunasQuadro, kTituloSeq},
    {"cdsQuadroE", "Quadro E", "", kQuadro, kColunasQuadro, kTituloSeq},
    {"cdsAnexoI", "Anexo I", "Discriminação das Entradas", 13, kEntradas, kTituloIsentas, kCFOP},
    {"cdsAnexoII", "Anexo II", "Discriminação dos Créditos Recebidos por Transferência", 14, kTransferidos},
    {"cdsAnexoIII", "Anexo III", "Créditos Presumidos - Detalhamento", 14, kPresumidos},
    {"cdsAnexoIIIa", "Anexo IIIa", "Créditos Fiscal ECF - Detalhamento", 15, kCreditosECF},
    {"cdsAnexoIV", "Anexo IV", "Créditos por Compensação por Pagamentos Indevidos", 16, kCompensados, kTitulosDatas},
    {"cdsAnexoV", "Anexo V", "Discriminação das Saídas", 13, kSaidas, kTituloIsentas, kCFOP},
    {"cdsAnexoVa", "Anexo Va", "Saídas Isentas ou não Tributadas - Detalhamento", 14, kSaidasPorCodigo, {}, kCFOP},
    {"cdsAnexoVb", "Anexo Vb", "Outras Saídas - Detalhamento", 14, kSaidasPorCodigo, {}, kCFOP},
    {"cdsAnexoVI", "Anexo VI", "Discriminação dos Créditos Transferidos", 14, kTransferidos},
    {"cdsAnexoVII", "Anexo VII", "Resumo Operações com Substituição Tributária", kQuadro, kColunasQuadro, kTituloSeq},
    {"cdsAnexoVIIa", "Anexo VIIa", "Discriminação das Operações de Entrada com Substituição Tributária", 14, kEntradasST, {}, kCFOP},
    {"cdsAnexoVIIb", "Anexo VIIb", "Discriminação das Operações de Saída com Substituição Tributária", 14, kSaidasST, {}, kCFOP},
    kAnexoVIII,
    {"cdsAnexoIX", "Anexo IX", "Discriminação dos Débitos Vencidos na Ocorrência do Fato Gerador e Não Pagos", 17, kVencidos},
    {"cdsAnexoX", "Anexo X", "Discriminação ICMS Recolhido, Inclusive Saldo Devedor Acumulado", 16, kRecolhidos, kTitulosDatasST},
    {"cdsAnexoXI", "Anexo XI", "Discriminação e Prestações Interestaduais - Detalhamento por UF", 14, kPorEstado},
    {"cdsAnexoXII", "Anexo XII", "Operações e Prestações Internacionais - Detalhamento por País", 14, kPorPais, {}, kPais},
    {"cdsAnexoXIV", "Anexo XIV", "Outros Créditos", 18, kOutrosValores},
    {"cdsAnexoXV", "Anexo XV", "Outros Débitos", 18, kOutrosValores},
    {"cdsAnexoXVI", "Anexo XVI", "Operações Intermunicipais", 17, kIntermunicipais},
};

// The amounts of Anexo VIII, and where totals under those of each kind show them.
constexpr int kTipoFatoGerador = 2;  // in TipoApuracao
// In this set and the two below, own ICMS comes first and substitution second. Sums pass from one
// set to another although their parameters differ, so that order has to stay the same in all
// three.
constexpr TColuna kPagosNoFatoGerador[] = {{"PgtoFatoGeradorICMS", "RValor2"}, {"PgtoFatoGeradorSubTribut", "R2"}};
constexpr TColuna kPagosNoPrazo[] = {{"ICMSProprio", "R1"}, {"ICMSSubTribut", "R2"}};
// The column names are empty because these sums never read a row: they receive their amounts from
// other sums through +=.
constexpr TColuna kTotaisNoPrazo[] = {{"", "RValor1"}, {"", "RValor2"}};

// ImprimirEstab walks kAnexos and hands each result that has rows to one of three printers. All of
// them work in two steps: they write values into named report parameters, then print a numbered
// section that shows them. Parameters such as R1, RTexto and RValor1 are shared by titles, rows
// and totals, so each printer must fill or blank what its next section shows before printing it.
class TRptStatementIcmsRSRegular : public TDemonstrativo {
 public:
  using TDemonstrativo::TDemonstrativo;
  std::string Versao() const override { return "[versao: 1.1.17.0]"; }

 private:
  std::string Provedor() const override { return "TkTaxDPGerarICMSRS"; }
  void PrepararProvedor() override { FDM->SetParam("pDataInicial", RepParamDate("pDataInicial")); }
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}, .SecaoTitulos = 9}; }
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  void ImprimirEstab() override;

  void ImprimirCabecalhoQuadro(const TAnexo& anexo) const;
  void ImprimirTitulos(const TnClientDataSet& linhas, const TAnexo& anexo) const;
  void ImprimirQuadro(TnClientDataSet& linhas, const TAnexo& quadro) const;
  void ImprimirLinhaQuadro(const TnClientDataSet& linha) const;
  void ImprimirAnexo(TnClientDataSet& linhas, const TAnexo& anexo) const;

  void ImprimirPagamentos(TnClientDataSet& linhas) const;
  void AbrirPagamentos(const TnClientDataSet& linhas) const;
  void ImprimirPagamento(const TnClientDataSet& linha) const;
  void ImprimirTotalPago(const char* titulo, int tipo, const TSomaColunas& total) const;
  void ImprimirTexto(std::string_view texto) const;
};

// A result without rows leaves no trace, not even its heading.
void TRptStatementIcmsRSRegular::ImprimirEstab() {
  MostrarInscricaoEstadual();
  for (const TAnexo& anexo : kAnexos) {
    TnClientDataSet& linhas = Dados(anexo.Dados);
    if (linhas.IsEmpty()) continue;
    // Must come before the last branch: ImprimirAnexo takes front() of Colunas, which is undefined
    // for an empty span.
    if (anexo.Colunas.empty()) ImprimirPagamentos(linhas);
    else if (anexo.Secao == kQuadro) ImprimirQuadro(linhas, anexo);
    else ImprimirAnexo(linhas, anexo);
  }
}

// The description is written even when empty, as for Quadro E, and so replaces whatever RTexto
// held before.
void TRptStatementIcmsRSRegular::ImprimirCabecalhoQuadro(const TAnexo& anexo) const {
  RepParam("R1", anexo.Nome);
  RepParam("RTexto", anexo.Descricao);
  RepPrintSection(kCabecalhoQuadro);
}

// The column titles stand in a line like those below them.
void TRptStatementIcmsRSRegular::ImprimirTitulos(const TnClientDataSet& linhas, const TAnexo& anexo) const {
  // The titles of the result go first and the entry's own replace them. In Anexo I, RValor4 gets
  // the title of IsentaNaoTribut and then "Isentas/ñ Trib"; in the reverse order the replacement
  // would be lost.
  for (const TColuna& coluna : anexo.Colunas) RepParam(coluna.Valor, linhas[coluna.Coluna].DisplayLabel());
  for (const auto& [valor, titulo] : anexo.Titulos) RepParam(valor, titulo);
  RepPrintSection(anexo.Secao);
}

// --- Quadros: only lines with an amount ---

void TRptStatementIcmsRSRegular::ImprimirQuadro(TnClientDataSet& linhas, const TAnexo& quadro) const {
  // The heading waits for the first line that prints, so a quadro whose lines are all skipped
  // prints nothing at all.
  bool aberto = false;
  for (; !linhas.Eof(); linhas.Next()) {
    // This runs before Seq is looked at, so lines without a number must pass it too.
    if (SemValorPositivo(linhas, quadro.Colunas)) continue;
    // exchange returns the old value and leaves true behind: the first line that gets here sees
    // false and prints heading and titles, the later ones see true.
    if (!std::exchange(aberto, true)) {
      ImprimirCabecalhoQuadro(quadro);
      ImprimirTitulos(linhas, quadro);
    }
    ImprimirLinhaQuadro(linhas);
  }
}

// Reads kColunasQuadro and not the columns of the entry, so an entry with section kQuadro has to
// use that same set.
void TRptStatementIcmsRSRegular::ImprimirLinhaQuadro(const TnClientDataSet& linha) const {
  constexpr int kResposta = 15;  // the line that answers a question
  const TField seq = linha["Seq"];
  // A line without Seq is a heading inside the quadro: a blank line, then its description alone,
  // without the amount. The test for null comes first because the number is compared further down.
  if (seq.IsNull()) {
    ImprimirTexto("");
    return ImprimirTexto(linha["Descr"].AsString());
  }
  PreencherValores(*this, linha, kColunasQuadro);
  // Has to follow PreencherValores, which puts the plain number into RValor1. With Seq 15, a Valor
  // of 1 prints "Sim" and any other value, such as 2, prints "Não".
  if (seq.AsInteger() == kResposta) RepParam("RValor1", linha["Valor"].AsInteger() == 1 ? "Sim" : "Não");
  RepPrintSection(kQuadro);
}

// --- Annexes: the rows and their total ---

void TRptStatementIcmsRSRegular::ImprimirAnexo(TnClientDataSet& linhas, const TAnexo& anexo) const {
  // This parameter serves twice: for the joined code and description in the rows, and for the
  // label of the total.
  const char* primeira = anexo.Colunas.front().Valor;
  ImprimirCabecalhoQuadro(anexo);
  ImprimirTitulos(linhas, anexo);
  TSomaColunas total(anexo.Colunas);
  for (; !linhas.Eof(); linhas.Next()) {
    PreencherValores(*this, linhas, anexo.Colunas);
    const auto& [codigo, descricao] = anexo.Primeira;
    // Replaces the bare code that PreencherValores has just written, so it can't move above that
    // call.
    if (codigo) RepParam(primeira, linhas[codigo].AsString() + " - " + linhas[descricao].AsString());
    RepPrintSection(anexo.Secao);
    // Adds the current row, so it must run before the loop moves on.
    total.Somar(linhas);
  }
  // Without this, columns that have no sum would keep the last row's text, such as InscrEstad in
  // Anexo X, in the total line. The label and the sums must be written after it.
  LimparValores(*this, anexo.Colunas);
  RepParam(primeira, "TOTAL:");
  MostrarValores(*this, total.Valores());
  RepPrintSection(anexo.Secao);
}

// --- Anexo VIII: payments by kind ---

void TRptStatementIcmsRSRegular::ImprimirPagamentos(TnClientDataSet& linhas) const {
  ImprimirCabecalhoQuadro(kAnexoVIII);
  // Subtotals close when the kind changes, so the rows of one kind must stand together; a kind
  // split in two would get two headings and two subtotals.
  linhas.SetIndexFieldNames("TipoApuracao;DataInicial");
  const TField tipo = linhas["TipoApuracao"];
  // Both sums use the parameters of the payments in kPrazo, whatever kind is added.
  // ImprimirTotalPago moves them to the right ones when it prints.
  TSomaColunas total(kTotaisNoPrazo), subtotal(kTotaisNoPrazo);
  int anterior = 0;  // payments without a kind come first, and have no heading
  // No step in the loop header: the body moves to the next row halfway, to see whether the kind
  // ends there.
  for (linhas.First(); !linhas.Eof();) {
    // A new kind opens its own heading and starts its subtotal from zero. The overall total runs
    // on.
    if (tipo.AsInteger() != anterior) {
      anterior = tipo.AsInteger();
      AbrirPagamentos(linhas);
      subtotal.Zerar();
    }
    ImprimirPagamento(linhas);
    // The amounts of one row, taken from the columns that belong to its kind: PgtoFatoGeradorICMS
    // and PgtoFatoGeradorSubTribut for kind 2, ICMSProprio and ICMSSubTribut otherwise.
    const TSomaColunas pago(anterior == kTipoFatoGerador ? kPagosNoFatoGerador : kPagosNoPrazo, linhas);
    total += pago;
    subtotal += pago;
    linhas.Next();
    // Past the last row there is no kind to compare, so the end is tested first and always closes
    // the group.
    if (!linhas.Eof() && tipo.AsInteger() == anterior) continue;
    // The cursor is already on the next group here, so the kind comes from anterior and not from
    // the row. Say kind 2 has 50.00 and 5.00, and a later kind 100.00 and 20.00: these are the two
    // subtotals, and the total at the end is 150.00 and 25.00.
    ImprimirTotalPago("Subtotal:", anterior, subtotal);
    if (!linhas.Eof()) ImprimirTexto("");
  }
  // Takes the kind of the last group, because its column titles are the nearest above the total.
  ImprimirTotalPago("TOTAL:", anterior, total);
}

// Any kind other than 2 gets the second heading and its titles, the same split as in
// ImprimirPagamento and ImprimirTotalPago. The three must change together.
void TRptStatementIcmsRSRegular::AbrirPagamentos(const TnClientDataSet& linhas) const {
  if (linhas["TipoApuracao"].AsInteger() == kTipoFatoGerador) {
    ImprimirTexto("1) Pagamento na Ocorrência de Fato Gerador e Pagamentos Antecipados");
    // R1 and RValor1 are blanked here; the rows of this kind write only RValor2 and R2.
    MostrarValores(*this, {{"R1", ""}, {"RValor1", ""}, {"RValor2", "ICMS Próprio"}, {"R2", "ICMS Sub Tribut Exceto Diferimento"}});
    return RepPrintSection(kFatoGerador);
  }
  ImprimirTexto("2) Pagamentos nos Prazos");
  // RData1 has a title of its own because its rows join two columns, DataInicial and DataFinal,
  // into one text.
  MostrarValores(*this, {{"RData1", "Período Apuração"},
                         {"RData2", linhas["DataVencimento"].DisplayLabel()},
                         {"RData3", ""},
                         {"R1", linhas["ICMSProprio"].DisplayLabel()},
                         {"R2", "ICMS Sub Tribut"},
                         {"R3", linhas["InscrEstad"].DisplayLabel()}});
  RepPrintSection(kPrazo);
}

// "11-20/03/2024". A beginning that is no date stands as it is.
std::string DiasApurados(const TnClientDataSet& linha) {
  const std::string inicio = TextoDaColuna(linha["DataInicial"], TForma::Data);
  // The default is the zero date, which tests false below and so marks a text that isn't a date.
  // The day loses its leading zero: 05/03/2024 to 20/03/2024 gives "5-20/03/2024".
  const TDateTime data = StrToDateDef(inicio, TDateTime());
  return (data ? IntToStr(DayOf(data)) : inicio) + "-" + TextoDaColuna(linha["DataFinal"], TForma::Data);
}

// A row must print in the section that AbrirPagamentos used for its titles: kFatoGerador for kind
// 2, kPrazo for the rest.
void TRptStatementIcmsRSRegular::ImprimirPagamento(const TnClientDataSet& linha) const {
  if (linha["TipoApuracao"].AsInteger() == kTipoFatoGerador) {
    PreencherValores(*this, linha, kPagosNoFatoGerador);
    return RepPrintSection(kFatoGerador);
  }
  RepParam("RData1", DiasApurados(linha));
  RepParam("RData2", TextoDaColuna(linha["DataVencimento"], TForma::Data));
  RepParam("RData3", "");
  RepParam("R3", linha["InscrEstad"].AsString());
  PreencherValores(*this, linha, kPagosNoPrazo);
  RepPrintSection(kPrazo);
}

// Under the column titles of the kind above it.
void TRptStatementIcmsRSRegular::ImprimirTotalPago(const char* titulo, int tipo, const TSomaColunas& total) const {
  TSomaColunas sob_os_titulos(tipo == kTipoFatoGerador ? kPagosNoFatoGerador : kTotaisNoPrazo);
  // Moves the sums by position to the parameters of this kind: own ICMS lands in RValor2 for kind
  // 2 and in RValor1 for the others.
  sob_os_titulos += total;
  // Blanks first, sums after, since each kind fills one of the two blanked places. With 150.00 and
  // 25.00, kind 2 shows them in RValor2 and R2 and leaves RValor1 empty; the others show them in
  // RValor1 and RValor2 and leave R2 empty.
  MostrarValores(*this, {{"R1", titulo}, {"RValor1", ""}, {"R2", ""}});
  MostrarValores(*this, sob_os_titulos.Valores());
  RepPrintSection(kFatoGerador);
}

// Callers pass an empty text to get a blank line.
void TRptStatementIcmsRSRegular::ImprimirTexto(std::string_view texto) const {
  RepParam("RTexto", texto);
  RepPrintSection(kTexto);
}

ReportClass<TRptStatementIcmsRSRegular> FClassDll;

}  // namespace RptStatementIcmsRSRegular
