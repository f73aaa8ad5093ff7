// Totals of a tax by date: per day and establishment, with the documents if wanted, per month, or per day
// and nature of operation.
#include "reports/shared/taxtotals.h"

namespace RptTotalTaxDate {

// Totals a tax by date in one of three ways, which ImprimirLinhas chooses between: the lines of
// the base class, one line per month, or one line per day followed by its natures of operation.
// The last two gather their amounts in a map first and print afterwards, in the order of its keys.
// Both also have to move the totals on to the next break themselves and pass their amounts to
// Somar, or the higher totals would lack them.
constexpr int kNatureza = 13;

class TRptTotalTaxDate : public TTotaisImposto {
 public:
  explicit TRptTotalTaxDate(TnrwReport& report) : TTotaisImposto(report, {.tipo_total = "7", .coluna = "DATALCTOFIS", .prefixo = "Dia: "}) {}
  std::string Versao() const override { return "[versao: 1.1.22.0]"; }
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  enum { Mensal = 3 };       // further models
  enum { PorNatureza = 4 };  // and breaks

  void LerParametros() override;
  void AjustarColunas() override;
  void PrepararProvedor() override;
  void ImprimirLinhas() override;
  void ImprimirMeses();
  void ImprimirNaturezas();
  void ImprimirNatureza(const std::string& dia, const std::string& cfop, const TRecTotalImposto& valores) const;

  bool LinhaAposTotalQuebra() const override { return FModelo != Mensal || !MudouMovimento(); }
  bool LinhaAntesDoTotalPeriodo() const override { return FModelo == Mensal || TTotaisImposto::LinhaAntesDoTotalPeriodo(); }
};

void TRptTotalTaxDate::DoParamChange(TObject*, TnpqParamItem& item) {
  // Natures print in the order of their CFOP, so there is no order to choose.
  if (SameText(item.Name(), "pQuebra")) Relatorio().GetParams().EdEnabledField("pOrdenar", RepParamInteger("pQuebra") != PorNatureza);
}

void TRptTotalTaxDate::LerParametros() {
  LerPeriodo();
  LerModelo();
  // Every month from there on would have its line.
  if (FModelo == Mensal && !FDataInicial) throw Exception("Data inicial inválida.");
  const bool por_natureza = FQuebra == PorNatureza;
  if (FModelo == Mensal && FQuebra == PorChave) throw Exception("O modelo mensal somente pode usar a quebra por filial.");
  // Together with the check above, this leaves the monthly model with the break by establishment
  // alone.
  if (FModelo != Sintetico && por_natureza) throw Exception("Quando a quebra é pela natureza, o modelo deve ser sintético!");
  FQuebraPorMovimento = RepParamBoolean("pQuebraPorMovimento");
  LerImposto();
  LerFilial();
  // Settled after the other parameters are read: apart from the nature and the key, every choice
  // ends as a break by establishment.
  if (por_natureza) FQuebra = PorNatureza;
  else if (FQuebra != PorChave) FQuebra = PorFilial;
  // The natures are summed from document lines, so the documents are needed even though the model
  // is synthetic.
  FDocumentosNoSintetico = por_natureza;
}

void TRptTotalTaxDate::AjustarColunas() {
  // Hidden first, then shown again with the place and title that suit the model.
  Relatorio().LabelByName("etiNrLcto").SetVisible(false);
  if (FModelo == Detalhado) MostrarNrLcto(TNivel::Movimento, TAlignment::Right, "Nr Lcto");
  if (FModelo == Sintetico) MostrarNrLcto(TNivel::SubQuebra, TAlignment::Left, FQuebra == PorChave ? "Filial" : "Data");
  if (FModelo == Mensal) MostrarNrLcto(TNivel::SubQuebra, TAlignment::Left, "Mês");
  MostrarObjetos({"etiPessoa", "etiNumeroNF", "etiEspecieNF", "etiSerieNF"}, FModelo == Detalhado);
  MostrarObjetos({"etiCodigoCFOP"}, UsaDocumentos());
}

void TRptTotalTaxDate::PrepararProvedor() {
  TTotaisImposto::PrepararProvedor();
  ADM.SetParam("pCampoAdicional", 1);
}

void TRptTotalTaxDate::ImprimirLinhas() {
  if (FModelo == Mensal) return ImprimirMeses();
  if (FQuebra == PorNatureza) return ImprimirNaturezas();
  TTotaisImposto::ImprimirLinhas();
}

// Every month of the period has its line, also one without movement.
void TRptTotalTaxDate::ImprimirMeses() {
  std::map<TDateTime, TRecTotalImposto> meses;
  // Naming a key is enough to create its entry with empty amounts. From 10/01 to 05/03 this makes
  // 01/01, 01/02 and 01/03.
  for (TDateTime mes = StartOfTheMonth(FDataInicial); mes <= FDataFinal; mes = IncMonth(mes)) meses[mes];
  for (; !MudouQuebra(); cdsTotal.Next()) {
    const TRecTotalImposto valores = LerValores(FTotalValores);
    // A total dated 17/02 goes to the entry of 01/02, the same key that the loop above created.
    meses[StartOfTheMonth(FTotalChave.AsDateTime())] += valores;
    Somar(valores);
  }
  for (const auto& [mes, valores] : meses) ImprimirTotal(valores, TNivel::SubQuebra, NomeMes(MonthOf(mes)) + "/" + IntToStr(YearOf(mes)));
}

// The natures of a day, of all establishments together.
void TRptTotalTaxDate::ImprimirNaturezas() {
  std::map<int, TRecTotalImposto> naturezas;
  TRecTotalImposto dia;
  // Taken before the loop, which leaves the totals standing on the next day.
  const std::string data = DescricaoChave();
  while (!MudouQuebra()) {
    for (FiltrarDocumentos(); !cdsLinhas.Eof(); cdsLinhas.Next()) {
      const TRecTotalImposto valores = LerValores(FLinhaValores);
      naturezas[FLinha.CODIGOCFOP.AsInteger()] += valores;
      dia += valores;
    }
    // Nothing else in this loop moves the totals on; without it the loop would not end.
    PassarTotaisDosDocumentos();
  }
  // The day enters the higher totals once, as a whole. Its natures are parts of it and must not be
  // added again.
  Somar(dia);
  // The day's line comes first but needs the sum of everything below it. Lines of 100 and 50 under
  // CFOP 5102 and 30 under 6102 print as 180 for the day, then 150 and 30.
  ImprimirNatureza("Dia: " + data, "", dia);
  for (const auto& [cfop, valores] : naturezas) ImprimirNatureza("", FormatarCFOP(IntToStr(cfop)), valores);
}

void TRptTotalTaxDate::ImprimirNatureza(const std::string& dia, const std::string& cfop, const TRecTotalImposto& valores) const {
  RepParam("RQuebra", dia);
  RepParam("RCodigoCFOP", cfop);
  PreencherValores(valores);
  // An empty day marks the line of a nature. The day's own line is kept with the section after it,
  // so it does not stand alone at the foot of a page.
  if (dia.empty()) RepPrintSection(kNatureza);
  else ImprimirComSeguinte(kNatureza);
}

ReportClass<TRptTotalTaxDate> FClassDll;

}  // namespace RptTotalTaxDate
