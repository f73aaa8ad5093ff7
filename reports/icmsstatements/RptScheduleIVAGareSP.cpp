// Payment documents (GARE) of São Paulo for the substitution tax of entries computed with an IVA margin: one for each
// note and ICMS rate of a month, in as many copies as asked for.
#include <limits>

#include "platform/platform.h"

namespace RptScheduleIVAGareSP {

// Prints payment slips for the substitution tax on entries, going through the establishments
// selected by the user. The parameters and the due date are read once, then a query is run for
// each establishment and its rows are printed in order. A row is one note at one ICMS rate; the
// printing loop compares it with the row before to see where a new note starts, and so depends on
// the sorting done by the query. Interest and fine are worked out from percentages given as
// parameters.
struct TMapNota {
  MAP_FIELDS(DATAEMISSAO, INSCRFEDERAL, NOMEPESSOA, NUMERONF, SERIENF, ALIQICMS, BASECALCULOSUBTRIBUT, VALORSUBTRIBUT, VALORICMS)
};

constexpr int kGare = 8;
constexpr int kCodigoImposto = 63, kVariacaoImposto = 2;

class TRptScheduleIVAGareSP : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  void LerParametros();
  std::string BuscarVencimento() const;
  void CarregarNotas(int empresa, int estab);
  void ImprimirNotas();
  void PreencherGare() const;

  std::int64_t FChaveLctoIni = 0, FChaveLctoFim = 0;
  TDateTime FPeriodo;
  std::string FDataVencimento;
  int FQtdVia = 0;
  double FPercJuros = 0, FPercMulta = 0;

  // The first five columns identify the note and the sixth is the product's rate, so a note with
  // products at 12 and 18 gives two rows, kept together by the sorting. The join on SEQ, CFOP and
  // product pairs a tax line with its own product line. The month is tested on DATALCTOFIS, not on
  // the issue date, and an establishment outside SP yields no rows.
  TConsulta cdsDado{
      "select L.DATAEMISSAO, P.INSCRFEDERAL, P.NOMEPESSOA, L.NUMERONF, L.SERIENF, PR.ALIQICMS, sum(LS.BASECALCULOSUBTRIBUT) BASECALCULOSUBTRIBUT,"
      " sum(LS.VALORSUBTRIBUT) VALORSUBTRIBUT, sum(LP.VALORICMS) VALORICMS "
      "from LCTOFISENT L"
      " join LCTOFISENTSUBTRIBUT LS on LS.CODIGOEMPRESA = L.CODIGOEMPRESA and LS.CHAVELCTOFISENT = L.CHAVELCTOFISENT"
      " join LCTOFISENTPRODUTO LP on LP.CODIGOEMPRESA = LS.CODIGOEMPRESA and LP.CHAVELCTOFISENT = LS.CHAVELCTOFISENT"
      " and LP.SEQ = LS.SEQ and LP.CODIGOCFOP = LS.CODIGOCFOP and LP.CODIGOPRODUTO = LS.CODIGOPRODUTO"
      " join PESSOA P on P.CODIGOPESSOA = L.CODIGOPESSOA"
      " join PRODUTO PR on PR.CODIGOEMPRESA = LS.CODIGOEMPRESA and PR.CODIGOPRODUTO = LS.CODIGOPRODUTO"
      " join ESTAB E on E.CODIGOEMPRESA = L.CODIGOEMPRESA and E.CODIGOESTAB = L.CODIGOESTAB and E.SIGLAESTADO = 'SP' "
      "where LS.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and LS.DATALCTOFIS between :pDataIni and :pDataFim"
      " and LS.CHAVELCTOFISENT between :pChaveIni and :pChaveFim and LS.CODIGOOPERACAOFIS = 11471 and LS.ALIQIVA > 0 "
      "group by 1, 2, 3, 4, 5, 6 order by 1, 2, 3, 4, 5, 6"};
  // Bound to cdsDado, so it has to be declared after it. The binding is made once and serves the
  // rows of each later query.
  TMapNota FNota = MapearFields<TMapNota>(cdsDado);
};

void TRptScheduleIVAGareSP::DoParamChange(TObject*, TnpqParamItem& item) {
  // The value is taken from the form control, not from item. Zero or a negative number raises the
  // exception; 1 is the lowest count accepted.
  if (SameText(item.Name(), "pQtdVia") && Relatorio().GetParams().EdFindFieldControl("pQtdVia").GetAsInteger() < 1)
    throw Exception("Quantidade de Vias Inválida!");
}

void TRptScheduleIVAGareSP::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  LerParametros();
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    CarregarNotas(selecao["CODIGOEMPRESA"].AsInteger(), selecao["CODIGOESTAB"].AsInteger());
    ImprimirNotas();
    Relatorio().CSLShowProgress(selecao);
  }
}

void TRptScheduleIVAGareSP::LerParametros() {
  FChaveLctoIni = RepParamLargeInt("pChaveLctoFisIni");
  FChaveLctoFim = RepParamLargeInt("pChaveLctoFisFim");
  FPeriodo = RepParamDate("pPeriodo");
  FQtdVia = RepParamInteger("pQtdVia");
  // A text that is no number counts as 0 percent, so the amount derived from it is zero.
  FPercJuros = StrToFloatDef(RepParam("pPercJuros"), 0);
  FPercMulta = StrToFloatDef(RepParam("pPercMulta"), 0);
  // Comes after FPeriodo is set, because the search uses that date.
  FDataVencimento = BuscarVencimento();
}

// That of the assessment period that holds the date given; empty when there is none. One without a last day takes a month.
std::string TRptScheduleIVAGareSP::BuscarVencimento() const {
  // The search uses the very day in FPeriodo, not the first of its month. A period that starts on
  // 1 March and has no end runs to 31 March: one month later is 1 April, less one day.
  const Variant vencimento = PegarValorCampo("IMPOSTOVENCIMENTO", "VENCIMENTOQUOTA1",
                                             Format("CODIGOIMPOSTO = %d and VARIACAOIMPOSTO = %d and %s between PERIODOAPURACAOINICIAL"
                                                    " and coalesce(PERIODOAPURACAOFINAL, dateadd(1 month to PERIODOAPURACAOINICIAL) - 1)",
                                                    {kCodigoImposto, kVariacaoImposto, ValorParaSQL(FPeriodo)}));
  return vencimento.IsNull() ? "" : DateToStr(vencimento.AsDateTime());
}

void TRptScheduleIVAGareSP::CarregarNotas(int empresa, int estab) {
  // A last key of 0 means no upper limit, so the largest 64-bit value closes the range.
  const std::int64_t ultima = FChaveLctoFim == 0 ? std::numeric_limits<std::int64_t>::max() : FChaveLctoFim;
  cdsDado.Executar({empresa, estab, StartOfTheMonth(FPeriodo), EndOfTheMonth(FPeriodo), FChaveLctoIni, ultima});
}

// Each note begins a page, which its rates share. Two suppliers can use the same number.
void TRptScheduleIVAGareSP::ImprimirNotas() {
  // Starts empty for each establishment, so its first row always differs and begins a page.
  TStrings anterior;
  for (; !cdsDado.Eof(); cdsDado.Next()) {
    const TStrings nota{FNota.DATAEMISSAO.AsString(), FNota.INSCRFEDERAL.AsString(), FNota.NOMEPESSOA.AsString(), FNota.NUMERONF.AsString(),
                        FNota.SERIENF.AsString()};
    if (nota != anterior) RepEndOfPage(true);
    anterior = nota;
    // Filled once per row, as the copies that follow are identical.
    PreencherGare();
    for (int via = 1; via <= FQtdVia; ++via) RepPrintSection(kGare);
  }
}

// The layout shows the percentages as the user typed them.
void TRptScheduleIVAGareSP::PreencherGare() const {
  const double imposto = FNota.VALORSUBTRIBUT.AsFloat();
  RepParam("pDatavencimento", FDataVencimento);
  RepParam("pReferencia", RepParam("pPeriodo"));
  RepParam("pNumeroNF", FmtNumero(FNota.NUMERONF.AsString(), 9));
  RepParam("pIncrFederal", FNota.INSCRFEDERAL.AsString());
  RepParam("pNomePessoa", FNota.NOMEPESSOA.AsString());
  RepParam("pVlrICMSDestacadoNF", Dinheiro(FNota.VALORICMS.AsFloat()));
  // A rate of 18 on a base of 1,000.00 gives 180.00. The base is the one of the substitution tax,
  // summed over the lines of the group.
  RepParam("pVlrICMSSubTrib", Dinheiro(FNota.ALIQICMS.AsFloat() / 100 * FNota.BASECALCULOSUBTRIBUT.AsFloat()));
  RepParam("pVlrSubTriBut", Dinheiro(imposto));
  RepParam("pVlrdebito", Dinheiro(imposto));
  // A flat percentage of the tax, with no count of days: 2 percent on 250.00 is 5.00. The fine
  // below works the same way.
  RepParam("pVlrJuros", Dinheiro(imposto * FPercJuros / 100));
  RepParam("pVlrMulta", Dinheiro(imposto * FPercMulta / 100));
}

ReportClass<TRptScheduleIVAGareSP> FClassDll;

}  // namespace RptScheduleIVAGareSP
