// Statement of the FETHAB contribution of Mato Grosso: the notes of one assessment period that carry it, and what
// of it was paid at the act and what is to be paid.
#include "platform/taxrules/assessment.h"
#include "reports/shared/titles.h"

namespace RptStatementIcmsMTFethab {

// Prints the notes of one establishment and period, then their totals by origin, percentage and
// UPF value, and a closing at the foot of the page. PrepararRelatorio has to run first: it sets
// the company, the period, the unit and the decimals on which both queries and the printing rely.
// The page header calls IniciarPagina, which repeats the column titles held by FTitulos while the
// notes are printed. The mapped structs give the print methods the fields of the current row, and
// ValorFethab and Converter bring amounts to the unit chosen. ImprimirSintetico leaves its last
// lines waiting, and Fechar places them together with the closing.
struct TMapDado {
  MAP_FIELDS(DATA, NUMERONF, DESCRPRODUTO, DESTINACAO, QUANTIDADE, PERCENTUAL, VALORUPF, VALOR, PAGOATO)
};
// The names are those of the columns selected in ImprimirSintetico. UPF value and percentage are
// keys of the grouping, so they are the same for all notes of a row and ValorFethab can work on
// the summed quantity.
struct TMapSint {
  MAP_FIELDS(PERCENTUAL, QUANTIDADE, VALOR, QUANTIDADEPAGO, VALORPAGO, VALORUPF)
};

constexpr int kAbaixoCabecalho = 9, kTitulosColunas = 10, kDetalhe = 11, kSeparador = 12, kFechamento = 13, kTitulo = 14, kTitulosSaida = 17,
              kSintetico = 18, kTitulosEntrada = 19;
constexpr int kMedida = 15;  // never printed: the room of a blank line
// The values have to match those that the query of the totals gives as ORIGEM.
enum { Entradas = 0, Saidas = 1 };

class TRptStatementIcmsMTFethab : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.96.0]"; }
  void ImprimirInterno() override;

 private:
  void PrepararRelatorio();
  void IniciarPagina();
  void ImprimirDetalhe();
  void ImprimirLinhaDetalhe(const TMapDado& nota) const;
  void ImprimirSintetico();
  void ImprimirLinhasSintetico(const TMapSint& total, int origem) const;
  void Fechar() const;

  void ImprimirTitulo(std::string_view texto) const;
  void ImprimirLinhaEmBranco() const { ImprimirEmBranco(kTitulo, {"pDescricao"}); }
  void ImprimirTotal(std::string_view texto, double quantidade, double valor) const;
  // A stored quantity, or a value that was computed from one, in the unit of the print.
  double Converter(double valor) const { return FConvUnidadeMedida ? valor / 1000 : valor; }
  double ValorFethab(const TField& upf, const TField& percentual, const TField& quantidade, const TField& valor) const;

  int FCodigoEmpresa = 0, FCodigoEstab = 0;
  TDateTime FDataInicial, FDataFinal;
  // Number of decimals in the mask of the UPF value.
  int FDecimaisUPF = 0;
  bool FConvUnidadeMedida = true;
  TTitulosRepetidos FTitulos{*this};
  TnClientDataSet cdsDadosFethab;
};

// Option 1 is a period of ten days, 2 half a month; any other value, 0 included, counts as a
// month.
TPeriodicidade PeriodicidadeMT(int opcao) {
  return opcao == 1 ? TPeriodicidade::Decendio : opcao == 2 ? TPeriodicidade::Quinzena : TPeriodicidade::Mes;
}

// At least three decimals and at most six: 12.5 is shown with three, 12.3456 with four.
std::string Quantidade(double valor) { return FormatFloat("#,##0.000###", valor); }

void TRptStatementIcmsMTFethab::ImprimirInterno() {
  if (DataSetSelecao().IsEmpty()) return;
  // The titles are a member and could remain from a run that was cut short; the first page would
  // then repeat them.
  FTitulos.Encerrar();
  PrepararRelatorio();
  // Built after PrepararRelatorio because it takes the establishment code at once. It stays in
  // scope until the printing is over, as its callback is needed for each new page.
  TnCabecalhoRelatorio cabecalho(Relatorio(), {.Secoes = {8, 8}, .CodigoEstab = IntToStr(FCodigoEstab), .Abaixo = [this] { IniciarPagina(); }});
  cabecalho.Executar(FCodigoEmpresa);
  // DESTINACAO arrives as text: 1 and 5 are within the state, 2 and 6 interstate, and other codes
  // give an empty text. The left join keeps notes whose product is not registered.
  cdsDadosFethab = ExecutarSQL(
      "select T.DATA, T.NUMERONF, P.DESCRPRODUTO,"
      " case T.DESTINACAO when 1 then 'Estadual' when 2 then 'Interestadual' when 5 then 'Estadual' when 6 then 'Interestadual' else '' end"
      " DESTINACAO, T.QUANTIDADE, T.PERCENTUAL, T.VALORUPF, T.VALOR, T.PAGOATO "
      "from TOTALICMSFETHAB T left join PRODUTO P on P.CODIGOEMPRESA = T.CODIGOEMPRESA and P.CODIGOPRODUTO = T.CODIGOPRODUTO "
      "where T.CODIGOEMPRESA = :CODIGOEMPRESA and T.CODIGOESTAB = :CODIGOESTAB and T.DATA between :DATAINICIAL and :DATAFINAL order by T.DATA, "
      "T.NUMERONF, T.CODIGOPRODUTO",
      {FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
  // The header has been run by now; without notes there are no lines, totals or closing.
  if (cdsDadosFethab.IsEmpty()) return;
  ImprimirDetalhe();
  ImprimirSintetico();
  Fechar();
}

// Only the first establishment of the selection prints.
void TRptStatementIcmsMTFethab::PrepararRelatorio() {
  TnClientDataSet& selecao = DataSetSelecao();
  selecao.First();
  FCodigoEmpresa = selecao["CODIGOEMPRESA"].AsInteger();
  FCodigoEstab = selecao["CODIGOESTAB"].AsInteger();
  RepParam("pNomeEstab", selecao["NOMEESTAB"].AsString());
  MostrarInscricaoEstadual();
  FConvUnidadeMedida = RepParamInteger("pConvUnidadeMedida", 1) == 1;

  const TDateTime data = RepParamDate("pDataInicial");
  TnOpcaoFiscal opcao("ControleICMSMT");
  // The options are looked up as of the end of the month of the chosen date, and the same key
  // serves for the reads further down.
  opcao.SetChave(FCodigoEmpresa, FCodigoEstab, EndOfTheMonth(data));
  const TDatasPeriodo apuracao = DefinirPeriodo(data, PeriodicidadeMT(opcao.AsInteger("GetPERIODOAPUICMSMT")));
  FDataInicial = apuracao.Inicial;
  FDataFinal = apuracao.Final;
  // Stops before anything is printed, since the notes come from the totals that the assessment
  // stores.
  if (!ExisteApuracaoPeriodo(FCodigoEmpresa, FCodigoEstab, kICMS, FDataInicial, FDataFinal))
    throw Exception("Não há apuração para o período informado! Execute a apuração no período antes de gerar o relatório.");
  // Two decimals unless the establishment opts in and assesses FETHAB; then the currency set for
  // it decides.
  FDecimaisUPF = 2;
  if (opcao.AsBoolean("EhOptanteICMSMT") && opcao.AsString("GetAPURAFETHAB") == "1")
    FDecimaisUPF = PegarValorCampo("MOEDA", "NUMERODECIMAL", "CODIGOMOEDA = " + ValorParaSQL(opcao.AsInteger("GetCODIGOMOEDAFETHAB"))).AsInteger();
}

void TRptStatementIcmsMTFethab::IniciarPagina() {
  RepPrintSection(kAbaixoCabecalho);
  FTitulos.IniciarPagina();
}

void TRptStatementIcmsMTFethab::ImprimirTitulo(std::string_view texto) const {
  RepParam("pDescricao", texto);
  ImprimirComSeguinte(kTitulo);
}

// What the stored value says, but for one unit where units are converted.
double TRptStatementIcmsMTFethab::ValorFethab(const TField& upf, const TField& percentual, const TField& quantidade, const TField& valor) const {
  // The percentage is stored in percent, hence the division by 100. With a UPF of 200, 10 percent
  // and a quantity of 1,500, conversion gives 200 x 0.10 x 1.5 = 30; without conversion the stored
  // value is used as it is.
  return FConvUnidadeMedida ? upf.AsFloat() * (percentual.AsFloat() / 100) * Converter(quantidade.AsFloat()) : valor.AsFloat();
}

// --- The notes ---

void TRptStatementIcmsMTFethab::ImprimirDetalhe() {
  ImprimirTitulo("DEMONSTRATIVO DE APURAÇÃO E RECOLHIMENTO");
  FTitulos.Imprimir({{kSeparador}, {kTitulosColunas}, {kSeparador}});
  // Mapped once, before the loop: the fields follow the data set as it moves, so the same struct
  // serves for each row.
  const auto nota = MapearFields<TMapDado>(cdsDadosFethab);
  for (cdsDadosFethab.First(); !cdsDadosFethab.Eof(); cdsDadosFethab.Next()) {
    ImprimirLinhaDetalhe(nota);
    Relatorio().CSLShowProgress(cdsDadosFethab);
  }
  ImprimirSeCouber(kSeparador);
  // From here on a new page no longer repeats the column titles of the notes, which would be wrong
  // above the totals.
  FTitulos.Encerrar();
}

void TRptStatementIcmsMTFethab::ImprimirLinhaDetalhe(const TMapDado& nota) const {
  const double valor = ValorFethab(nota.VALORUPF, nota.PERCENTUAL, nota.QUANTIDADE, nota.VALOR);
  RepParam("pData", FormatDateTime("dd/mm/yyyy", nota.DATA.AsDateTime()));
  RepParam("pNumeroNF", nota.NUMERONF.AsInteger());
  RepParam("pEspecie", nota.DESCRPRODUTO.AsString());
  RepParam("pDestinacao", nota.DESTINACAO.AsString());
  RepParam("pQuantidade", Quantidade(Converter(nota.QUANTIDADE.AsFloat())));
  RepParam("pPercentual", FormatFloat("#0.00000", nota.PERCENTUAL.AsFloat()));
  RepParam("pValorFETHAB", Dinheiro(valor));
  // The column repeats the value for a note paid at the act and shows zero for the others.
  RepParam("pPgNoAto", Dinheiro(nota.PAGOATO.AsInteger() == 1 ? valor : 0));
  // The mask is built from the number of decimals: 2 gives "#,###.00" and 4 gives "#,###.0000".
  RepParam("pValorUPF", FormatFloat("#,###." + StringOfChar("0", FDecimaisUPF), nota.VALORUPF.AsFloat()));
  QuebrarSeNaoCouber({{kDetalhe, 2}}, kFechamento);  // a page is closed while its closing still fits under the last note
  RepPrintSection(kDetalhe);
}

// --- Totals by origin and percentage ---

void TRptStatementIcmsMTFethab::ImprimirSintetico() {
  // Destinations below 5 are entries, the rest exits. The grouping goes by position, so the first
  // three columns have to stay the keys. The order by ORIGEM keeps each origin together, so that
  // its titles are printed once.
  TConsulta totais(
      "select case when T.DESTINACAO < 5 then 0 else 1 end ORIGEM, T.PERCENTUAL, T.VALORUPF, sum(T.QUANTIDADE) QUANTIDADE, sum(T.VALOR) VALOR,"
      " sum(case when T.PAGOATO = 1 then T.QUANTIDADE else 0 end) QUANTIDADEPAGO,"
      " sum(case when T.PAGOATO = 1 then T.VALOR else 0 end) VALORPAGO "
      "from TOTALICMSFETHAB T "
      "where T.CODIGOEMPRESA = :CODIGOEMPRESA and T.CODIGOESTAB = :CODIGOESTAB and T.DATA between :DATAINICIAL and :DATAFINAL "
      "group by 1, 2, 3",
      "ORIGEM;PERCENTUAL");
  totais.Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
  // The blank line sets the totals off from the notes; at the top of a new page it is not needed.
  if (!QuebrarSeNaoCouber({{kAbaixoCabecalho, 2}})) ImprimirLinhaEmBranco();
  ImprimirTitulo("DEMONSTRATIVO SINTÉTICO");
  ImprimirComSeguinte(kSeparador);
  std::optional<int> anterior;
  const auto total = MapearFields<TMapSint>(totais);
  for (totais.First(); !totais.Eof(); totais.Next()) {
    if (anterior) Relatorio().ImprimirPendentes();  // the last total alone goes on to the page of the closing
    const int origem = totais["ORIGEM"].AsInteger();
    // An empty optional differs from any number, so the first row also gets its titles.
    if (origem != anterior) {
      ImprimirComSeguinte(origem == Entradas ? kTitulosEntrada : kTitulosSaida);
      ImprimirComSeguinte(kSeparador);
    }
    anterior = origem;
    ImprimirLinhasSintetico(total, origem);
    // The lines of a total are held and released when the next row arrives. Those of the last row
    // are still waiting when the loop ends, and Fechar deals with them.
    ImprimirComSeguinte(kSeparador);
  }
}

void TRptStatementIcmsMTFethab::ImprimirLinhasSintetico(const TMapSint& total, int origem) const {
  const double quantidade = total.QUANTIDADE.AsFloat(), quantidade_paga = total.QUANTIDADEPAGO.AsFloat();
  const double valor = total.VALOR.AsFloat(), valor_pago = total.VALORPAGO.AsFloat();
  // Set once for the two or three lines of this row, since ImprimirTotal does not touch it.
  RepParam("pPercentual", FormatFloat("#0.00", total.PERCENTUAL.AsFloat()));
  ImprimirTotal(origem == Entradas ? "Entrada Total" : "Saída Total", Converter(quantidade),
                ValorFethab(total.VALORUPF, total.PERCENTUAL, total.QUANTIDADE, total.VALOR));
  // Entries have no line for what was paid. With conversion, an exit row of 5,000 with 2,000 paid
  // at the act shows quantities of 5, 2 and 3.
  if (origem == Saidas) ImprimirTotal("Saída/FETHAB Pago no Ato", Converter(quantidade_paga), Converter(valor_pago));
  ImprimirTotal(origem == Entradas ? "Entrada/FACS à Recolher" : "Saída/FETHAB à Recolher", Converter(quantidade - quantidade_paga),
                Converter(valor - valor_pago));
}

void TRptStatementIcmsMTFethab::ImprimirTotal(std::string_view texto, double quantidade, double valor) const {
  RepParam("pDescricao", texto);
  RepParam("pQuantidade", Quantidade(quantidade));
  RepParam("pValorFETHAB", Dinheiro(valor));
  ImprimirComSeguinte(kSintetico);
}

// Blank lines take the closing to the foot of the page.
void TRptStatementIcmsMTFethab::Fechar() const {
  // If the closing does not fit, the page is changed and the waiting lines of the last total are
  // printed on the new one, so that the closing does not stand there alone.
  if (QuebrarSeNaoCouber({{kFechamento}})) Relatorio().ImprimirPendentes();
  // Each turn uses up one blank line. The second test keeps room for that line and the closing
  // together, so the loop stops while the closing can still be printed on this page.
  while (Relatorio().CanPrintSection(kMedida) && Relatorio().CanPrintSection({{kTitulo}, {kFechamento}})) {
    RepParam("pDescricao", "");
    RepPrintSection(kTitulo);
  }
  RepPrintSection(kFechamento);
}

ReportClass<TRptStatementIcmsMTFethab> FClassDll;

}  // namespace RptStatementIcmsMTFethab
