// Register of trade bills: the instalments of bills to pay or to receive by the day of their document, with totals of
// each period and of the report's range.
#include "reports/shared/bills.h"
#include "reports/shared/legalbook.h"

namespace RptBookBillIn {

// Prints a line for each instalment whose document date falls in a period, then the period's total
// and, with the last period, that of the whole range. LerParametros has to set FMovimento before
// the query is built, because the side of the books decides its tables and keys. IniciarPeriodo
// runs the query and leaves it on its first row, from where ImprimirPeriodo and ImprimirDuplicatas
// go on. FValorPeriodo grows from period to period and starts again at zero with each
// establishment.
constexpr int kLivroAReceber = 17, kLivroAPagar = 15;
constexpr int kTitulos = 8, kParcela = 9, kTotalMensal = 10, kTotalPeriodo = 12, kFimPagina = 14;

struct TMapDuplicata {
  MAP_FIELDS(NUMERODUPLICATA, SERIEDUPLICATA, DATALCTOFIS, DATAPGTO, DATAVENCIMENTO, OBSERVDUPLICATA, NumeroParcela, ValorParcela, CODIGOPESSOA,
             NOMEPESSOA, SiglaEstado, NOMEMUnic)
};

class TRptBookBillIn : public TLivroFiscal {
 public:
  // FMovimento isn't read yet at this point, so the base gets the number for bills to pay. The
  // TipoLivro method takes the parameters into account.
  explicit TRptBookBillIn(TnrwReport& report)
      : TLivroFiscal(report, {.TipoLivro = kLivroAPagar,
                              .PaginaRiscada = {.Secao = 13, .Rotulo = "EtiSemMovimento", .Valor = "pDescricao", .Fim = kFimPagina},
                              .PerguntarNaNuvem = false,
                              .TermoDaAtividade = false,
                              .ModoTexto = 0,
                              .LimparPassagens = true}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  int TipoLivro() const override { return RepParamInteger("pTipoLivro", FMovimento ? kLivroAReceber : kLivroAPagar); }
  void LerParametros() override;
  void ValidarParametros() override;
  void IniciarEstab() override;
  bool ImprimeInativo() override;
  bool IniciarPeriodo() override;
  void ImprimirPeriodo() override;
  void ImprimirTitulos() override { RepPrintSection(kTitulos); }

  std::string MontarSQLDuplicatas() const;
  void ImprimirDuplicatas();
  void ImprimirParcela() const;
  void ImprimirTotalMensal(Currency total) const;
  void ImprimirTotalPeriodo() const;

  bool FMovimento = false;  // bills to receive
  // Sum of the periods printed so far for the establishment, so it belongs to the whole range and
  // not to a single period.
  Currency FValorPeriodo;
  TConsulta curDuplicata;
  // Bound to the fields of curDuplicata, which must stay declared above it, since members are
  // initialised in the order of their declaration.
  TMapDuplicata FDuplicata = MapearFields<TMapDuplicata>(curDuplicata);
};

// --- Parameters ---

void TRptBookBillIn::LerParametros() {
  FMovimento = RepParamBoolean("pMovimento");
  // Must follow the line above, as the text of the query depends on FMovimento.
  curDuplicata.SetSQL(MontarSQLDuplicatas());
}

void TRptBookBillIn::ValidarParametros() { VerificarPeriodo(FDataInicial, FDataFinal, FConfig.ErroDatas); }

// Bills to pay are numbered by supplier, those to receive by establishment.
std::string TRptBookBillIn::MontarSQLDuplicatas() const {
  const std::string titulo = Trim(RepParam("pTituloCredito"));
  // %0:s is SAI or ENT, so DUPLICATA%0:sPARCELA becomes DUPLICATASAIPARCELA for bills to receive.
  // %1:s is the column that completes the bill's key, and %2:s the optional filter by kind of
  // title. Payments are first reduced to the latest date of each instalment; joined directly, an
  // instalment paid in two parts would give two rows and count twice in the totals. The order by
  // date matters to IniciarPeriodo, which takes the first row for the earliest.
  return Format(
      "select D.NUMERODUPLICATA%0:s NUMERODUPLICATA, D.NUMEROPARCELA, D.DATALCTOFIS, D.VALORPARCELA, D.DATAVENCIMENTO,"
      " PG.DATAPGTO, DT.OBSERVDUPLICATA, DT.SERIEDUPLICATA%0:s SERIEDUPLICATA, DT.CODIGOPESSOA, P.NOMEPESSOA, M.SIGLAESTADO, M.NOMEMUNIC"
      " from DUPLICATA%0:sPARCELA D"
      " join DUPLICATA%0:s DT on DT.CODIGOEMPRESA = D.CODIGOEMPRESA and DT.%1:s = D.%1:s and DT.CHAVEDUPLICATA%0:s = D.CHAVEDUPLICATA%0:s"
      " left join PESSOA P on P.CODIGOPESSOA = DT.CODIGOPESSOA"
      " left join MUNICIPIO M on M.SIGLAESTADO = P.SIGLAESTADO and M.CODIGOMUNIC = P.CODIGOMUNIC"
      " left join (select max(DATAPGTO) DATAPGTO, %1:s, CHAVEDUPLICATA%0:s, NUMEROPARCELA from DUPLICATA%0:sPGTO"
      " where CODIGOEMPRESA = :pCodigoEmpresa group by %1:s, CHAVEDUPLICATA%0:s, NUMEROPARCELA) PG"
      " on PG.%1:s = D.%1:s and PG.CHAVEDUPLICATA%0:s = D.CHAVEDUPLICATA%0:s and PG.NUMEROPARCELA = D.NUMEROPARCELA"
      " where D.CODIGOEMPRESA = :pCodigoEmpresa and D.CODIGOESTAB = :pCodigoEstab and D.DATALCTOFIS between :pDataInicial and :pDataFinal%2:s"
      " order by D.DATALCTOFIS, DT.CODIGOPESSOA, D.NUMERODUPLICATA%0:s, D.NUMEROPARCELA",
      {FMovimento ? "SAI" : "ENT", FMovimento ? "CODIGOESTAB" : "CODIGOPESSOA", titulo.empty() ? "" : " and DT.INDTITULO = " + ValorParaSQL(titulo)});
}

// --- Establishment and period ---

void TRptBookBillIn::IniciarEstab() {
  // Without this, the range total of one establishment would include the bills of those before it.
  FValorPeriodo = {};
  AtribuirDadosEstab();
  RepParam("pNomeEstab", FEstab.NomeEmpresa.AsString());
}

// Answers whether the period has bills, by running the same query that IniciarPeriodo runs again
// for printing.
bool TRptBookBillIn::ImprimeInativo() {
  curDuplicata.Executar(Chave(FPeriodo.Apurado));
  return !curDuplicata.IsEmpty();
}

// The first period begins with the history of the establishment's data, unless it lists bills from before it.
bool TRptBookBillIn::IniciarPeriodo() {
  curDuplicata.Executar(Chave(FPeriodo.Apurado));
  const TDateTime historico = DataSetSelecao().FindField("DataHistorico").AsDateTime();
  // The first row has the earliest date, so testing it is enough. In a period from day 1 to 31
  // with history from day 10, a first bill on day 12 makes the period begin on day 10, but one on
  // day 5 leaves it at day 1. IsEmpty comes first so that no date is read without a row. Only the
  // printed date changes, as the query has already covered the whole period.
  const bool cortado = FPeriodo.Primeiro && historico > FPeriodo.Apurado.Inicial && historico <= FPeriodo.Apurado.Final &&
                       (curDuplicata.IsEmpty() || FDuplicata.DATALCTOFIS.AsDateTime() >= historico);
  RepParam("pDataPeriodoIni", DateToStr(cortado ? historico : FPeriodo.Apurado.Inicial));
  return true;
}

void TRptBookBillIn::ImprimirPeriodo() {
  if (!curDuplicata.IsEmpty()) {
    ImprimirDuplicatas();
    // Comes after ImprimirDuplicatas, which has by then added this period to FValorPeriodo.
    if (FPeriodo.Ultimo) ImprimirTotalPeriodo();
    return;
  }
  // A last period without bills still closes the range when earlier periods had a value. If
  // nothing was summed, just the notice of no movement is printed.
  if (FPeriodo.Ultimo && FValorPeriodo != Currency()) ImprimirTotalPeriodo();
  ImprimirPeriodoSemMovimentacao();
}

// --- Lines ---

std::string FormatarValor(Currency valor) {
  constexpr int kMaiorComPontos = 99'999'999;
  return Dinheiro(valor.AsFloat(), kMaiorComPontos);
}

// A total of zero is left blank, while an instalment of zero goes straight to FormatarValor.
std::string FormatarTotal(Currency valor) { return valor == Currency() ? "" : FormatarValor(valor); }

void TRptBookBillIn::ImprimirDuplicatas() {
  Currency total;
  // Starts at the current row without going back to the first, so it relies on the query having
  // just been run for this period.
  for (; !curDuplicata.Eof(); curDuplicata.Next()) {
    ImprimirParcela();
    total += FDuplicata.ValorParcela.AsCurrency();
  }
  FValorPeriodo += total;
  ImprimirTotalMensal(total);
}

void TRptBookBillIn::ImprimirParcela() const {
  // The municipality comes through two left joins, so it is blank both for a person without one
  // and for a person who isn't registered. The line is printed in either case.
  if (IsDrawNormal() && Trim(FDuplicata.NOMEMUnic.AsString()).empty()) {
    const TField& pessoa = FDuplicata.NOMEPESSOA.IsNull() ? FDuplicata.CODIGOPESSOA : FDuplicata.NOMEPESSOA;  // one that isn't registered has no name
    Relatorio().MsgMensagem(TnTipoMensagem::Advertencia,
                            Format("Cadastro da pessoa %s incompleto, Município em branco, verificar. ", {pessoa.AsString()}));
  }
  const std::string serie = FDuplicata.SERIEDUPLICATA.AsString();
  // Instalment 2 ends the text with " / 2" when the bill has no series, and with " - 2" when it
  // has one.
  RepParam("pNumeroNF",
           NumeroDuplicata(FDuplicata.NUMERODUPLICATA.AsString(), serie) + (serie.empty() ? " / " : " - ") + FDuplicata.NumeroParcela.AsString());
  RepParam("pData", FDuplicata.DATALCTOFIS.AsString());
  RepParam("pCliente", FDuplicata.NOMEPESSOA.AsString());
  RepParam("pValor", FormatarValor(FDuplicata.ValorParcela.AsCurrency()));
  RepParam("pDataVcto", FDuplicata.DATAVENCIMENTO.AsString());
  // Compared with the end of the whole range and not of the period, so a bill of one month shows
  // its payment in a later month of the range. A later payment leaves the column blank.
  RepParam("pDataPgto", FDuplicata.DATAPGTO.AsDateTime() <= FDataFinal ? FDuplicata.DATAPGTO.AsString() : "");
  RepParam("pObservacao", FDuplicata.OBSERVDUPLICATA.AsString());
  RepParam("pUf", FDuplicata.SiglaEstado.AsString());
  RepParam("pCidade", FDuplicata.NOMEMUnic.AsString());
  RepPrintSection(kParcela);
}

void TRptBookBillIn::ImprimirTotalMensal(Currency total) const {
  // Dated by the last day of the period, even when the last bill is older.
  RepParam("pTotalMensal", "Total em " + DateToStr(FPeriodo.Apurado.Final));
  RepParam("pValorTotalMensal", FormatarTotal(total));
  RepPrintSection(kTotalMensal);
}

void TRptBookBillIn::ImprimirTotalPeriodo() const {
  RepParam("pTotalPeriodo", "Total no Periodo entre " + TextoDatas(FDataInicial, FDataFinal));
  RepParam("pValorTotalPeriodo", FormatarTotal(FValorPeriodo));
  RepPrintSection(kTotalPeriodo);
}

ReportClass<TRptBookBillIn> FClassDll;

}  // namespace RptBookBillIn
