// ICMS and its substitution tax by fiscal history and establishment, with a line for each document if wanted.
#include "reports/shared/taxtotals.h"

namespace RptTotalIcmsMemoTax {

// Totals ICMS and substitution tax by CODIGOHISTFIS, as a set of overrides that TTotaisImposto
// calls. The provider ADM fills the data sets, and the overrides set their indexes and filters.
// ValoresDoTotal folds the neighbouring rows of one key into a single line, while
// ImprimirDocumentos finds the documents of that key by ranges. Both read amounts through
// LerValores, which picks the columns by the type of tax.
constexpr TValorImpresso kValores[] = {{TValor::ValorContabil, "RValorContabil"},  {TValor::BaseImposto, "RBaseImposto"},
                                       {TValor::ValorImposto, "RValorImposto"},    {TValor::IsentasImposto, "RIsentasImposto"},
                                       {TValor::OutrasImposto, "ROutrasImposto"},  {TValor::ValorExAdicional, "RExValorAdicional"},
                                       {TValor::ValorSubTribut, "RValorSubTribut"}};

// A fiscal operation has rows of its own, which the others include.
constexpr const char* kSemOperacao = "CODIGOOPERACAOFIS is null or CODIGOOPERACAOFIS = 0";

class TRptTotalIcmsMemoTax : public TTotaisImposto {
 public:
  explicit TRptTotalIcmsMemoTax(TnrwReport& report)
      : TTotaisImposto(report, {.tipo_total = "6", .coluna = "CODIGOHISTFIS", .prefixo = "Histórico: ", .recuada = true}, kValores) {}
  std::string Versao() const override { return "[versao: 1.1.22.0]"; }

 private:
  void LerParametros() override;
  void AjustarColunas() override;
  void PrepararProvedor() override;
  // Rows by operation repeat amounts that the remaining rows contain; unfiltered, ValoresDoTotal
  // would add them twice.
  void AjustarTotais() override { cdsTotal.SetFilter(kSemOperacao); }
  void CarregarDocumentos() override;

  void LegendarPessoa() const override {}
  std::string DescricaoChave() override;
  // ValoresDoTotal moves cdsTotal over the rows it sums, so it is called just once for a line.
  void ImprimirLinhas() override { ImprimirLinha(ValoresDoTotal()); }
  TRecTotalImposto ValoresDoTotal();
  TRecTotalImposto LerValores(const TMapValoresImposto& linha) const override;
  void ImprimirDocumentos() override;
  std::string TextoTotalPeriodo() const override { return "Total" + TextoMovimento() + " do Período"; }

  TnClientDataSet& cdsHistorico = ADM.FindComponent("cdsHistoricoFis");
  TnClientDataSet& cdsDocFiscal = ADM.FindComponent("DataSetDocFiscal");
  TnClientDataSet& cdsImposto = ADM.FindComponent("DataSetImposto");
};

void TRptTotalIcmsMemoTax::LerParametros() {
  LerPeriodo();
  LerModelo();
  FTipoImposto = ICMS;
  FOrdemDosTotais = "TIPOIMPOSTO";
  FQuebraPorMovimento = RepParamBoolean("pQuebraPorMovimento");
  LerFilial();
}

void TRptTotalIcmsMemoTax::AjustarColunas() {
  // Hidden first, then brought back in two cases: for the document number in the detailed model,
  // or as the heading of the histories in the summary by branch.
  Relatorio().LabelByName("etiNrLcto").SetVisible(false);
  if (FModelo == Detalhado) MostrarNrLcto(TNivel::Movimento, TAlignment::Right, "Nr Lcto");
  if (FModelo == Sintetico && FQuebra == PorFilial) MostrarNrLcto(TNivel::SubQuebra, TAlignment::Left, "Histórico");
  MostrarObjetos({"etiData"}, FModelo == Detalhado);
  // Only ImprimirDocumentos writes a date, so lines of totals keep this blank.
  RepParam("RDataLctoFis", "");
}

void TRptTotalIcmsMemoTax::PrepararProvedor() {
  TTotaisImposto::PrepararProvedor();
  for (const auto parametro : {"pListarSubTribut", "pListarHistorico", "pCalcularVlrAdicional"}) ADM.SetParam(parametro, 1);
  ADM.SetParam("pControleDados", "");  // histories come with their documents in any case
  // DescricaoChave looks up a history with FindKey, which needs this index.
  cdsHistorico.SetIndexFieldNames("CODIGOHISTFIS");
}

void TRptTotalIcmsMemoTax::CarregarDocumentos() {
  // The first three fields are those of the range in ImprimirDocumentos, in the same order; the
  // last one sorts the documents within a history.
  cdsDocFiscal.SetIndexFieldNames("ORIGEM;CODIGOESTAB;CODIGOHISTFIS;CHAVELCTOFIS");
  cdsImposto.SetIndexFieldNames("ORIGEM;CHAVELCTOFIS");
  cdsImposto.SetFilter(kSemOperacao);
  // The mapping reads the current row of cdsImposto, so ImprimirDocumentos can pass the same
  // object after each Next.
  FLinhaValores = MapearFields<TMapValoresImposto>(cdsImposto);
}

std::string TRptTotalIcmsMemoTax::DescricaoChave() {
  return FTotalChave.AsString() + "  " +
         (cdsHistorico.FindKey({FTotalChave.Value()}) ? cdsHistorico["DESCRHISTFIS"].AsString() : "Histórico desconhecido");
}

// Substitution tax has a row of its own behind that of ICMS. The walk goes on from there.
TRecTotalImposto TRptTotalIcmsMemoTax::ValoresDoTotal() {
  // The separator keeps keys apart: without it, 1 and 12 would join to the same text as 11 and 2.
  const auto chave = [this] { return Join({FTotal.ORIGEM.AsString(), FTotal.CODIGOESTAB.AsString(), FTotalChave.AsString()}, ";"); };
  const std::string primeira = chave();
  TRecTotalImposto valores;
  int ultima;
  // The first row is read unconditionally, so cdsTotal must stand on one. Only neighbouring rows
  // are joined: the order of the totals has to keep those of a key together.
  do {
    valores += LerValores(FTotalValores);
    // The end of a key shows only after stepping past it, hence the note of the last row summed.
    ultima = cdsTotal.GetBookmark();
    cdsTotal.Next();
  } while (!cdsTotal.Eof() && chave() == primeira);
  // With rows A ICMS, A substitution, B ICMS, the loop stops on B and returns to the second A. The
  // caller's next step then reaches B, and until then FTotal still gives key A, which
  // ImprimirDocumentos needs.
  cdsTotal.GotoBookmark(ultima);
  return valores;
}

TRecTotalImposto TRptTotalIcmsMemoTax::LerValores(const TMapValoresImposto& linha) const {
  TRecTotalImposto valores;
  // A substitution row gives its tax alone, in a column of its own; its other amounts stay out of
  // the ICMS columns.
  if (linha.TIPOIMPOSTO.AsInteger() == SubTribut) {
    valores[ValorSubTribut] = linha.VALORIMPOSTO.AsCurrency();
  } else {
    valores = TTotaisImposto::LerValores(linha);
    valores[ValorExAdicional] = linha.VALOREXVALORADICIONAL.AsCurrency();
  }
  return valores;
}

void TRptTotalIcmsMemoTax::ImprimirDocumentos() {
  cdsDocFiscal.SetRange({FTotal.ORIGEM.Value(), FTotal.CODIGOESTAB.Value(), FTotalChave.Value()});
  for (; !cdsDocFiscal.Eof(); cdsDocFiscal.Next()) {
    TRecTotalImposto documento;
    // A document may have several tax rows, which are added up to make its one line.
    cdsImposto.SetRange({FTotal.ORIGEM.Value(), cdsDocFiscal["CHAVELCTOFIS"].Value()});
    for (; !cdsImposto.Eof(); cdsImposto.Next()) documento += LerValores(FLinhaValores);
    Somar(documento);
    RepParam("RDataLctoFis", cdsDocFiscal["DATALCTOFIS"].AsString());
    RepParam("RChaveLctoFis", cdsDocFiscal["CHAVELCTOFIS"].AsString());
    ImprimirDocumento(documento);
  }
}

ReportClass<TRptTotalIcmsMemoTax> FClassDll;

}  // namespace RptTotalIcmsMemoTax
