// Complementary values by nature of operation and establishment. In the detailed model the observations of a document's
// complements follow its line.
#include "reports/shared/totalsprovider.h"
#include "reports/totals/naturetotals.h"

namespace RptTotalSupplementaryNature {

// Prints complementary values by nature of operation and, under a document's line, the
// observations of its complements. The base class supplies the totals and the documents;
// AbrirComplementos then loads the complements of the company's whole period in one query. For
// each line PreencherDocumento narrows them to those with the same key, and ImprimirDocumento
// walks what is left. This works only while the index, the values of the range and the zeros put
// in place of nulls agree with one another.
constexpr TValorImpresso kValores[] = {
    {TValor::ValorContabil, "RValorContabil"}, {TValor::BaseImposto, "RBaseImposto"}, {TValor::ValorImposto, "RValorImposto"}};

constexpr int kObservacao = 13;

struct TMapComp {
  MAP_FIELDS(SEQ, CODIGOOBS, DESCROBS)
};

class TRptTotalTaxNature : public TTotaisPorNatureza {
 public:
  explicit TRptTotalTaxNature(TnrwReport& report) : TTotaisPorNatureza(report, kValores, "CODIGOOPERACAOFIS;CHAVELCTOFIS;ALIQIMPOSTO") {}
  std::string Versao() const override { return "[versao: 1.1.22.0]"; }
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  void LerParametros() override;
  void PrepararProvedor() override;
  void CarregarDocumentos() override;
  void AbrirComplementos();
  std::string OrdemDocumentos() const override;
  void PreencherDocumento() override;
  void ImprimirDocumento(const TRecTotalImposto& valores) override;

  TConsulta cdsComplementar;
  TMapComp FMapComplementar;
};

void TRptTotalTaxNature::DoParamChange(TObject*, TnpqParamItem& item) {
  if (!SameText(item.Name(), "pModelo")) return;
  const bool sintetico = RepParamInteger("pModelo") == Sintetico;
  // The two fields trade places: the synthetic model needs the type of total, any other model
  // needs the order of the documents. A field that is switched off stops being required as well.
  for (const auto& [nome, vale] : {std::pair("pTipoTotal", sintetico), std::pair("pOrdenar", !sintetico)}) {
    TnFraControle controle = Relatorio().GetParams().EdFindFieldControl(nome);
    controle.SetEnabled(vale);
    controle.SetRequired(vale);
  }
}

void TRptTotalTaxNature::LerParametros() {
  LerPeriodo();
  FModelo = RepParamInteger("pModelo", Detalhado);
  FQuebra = RepParamInteger("pQuebra", PorChave);
  FOrdenar = RepParamInteger("pOrdenar");
  // Fixed here and not asked of the user: this report deals with complementary values alone.
  FTipoImposto = Complementar;
  FQuebraInicialPorOperacao = RepParamBoolean("pQuebraInicialPorOperacao");
  FQuebraPorMovimento = RepParamBoolean("pQuebraPorMovimento");
  LerFilial();
  LerDetalhes();
}

void TRptTotalTaxNature::PrepararProvedor() {
  TTotaisPorNatureza::PrepararProvedor();
  // The first five fields are the key that PreencherDocumento searches by, in this order. SEQ
  // comes last, so the observations of one line print in their sequence.
  cdsComplementar.SetIndexFieldNames("ORIGEM;CODIGOESTAB;CHAVELCTOFIS;CODIGOOPERACAOFIS;ALIQCOMPL;SEQ");
  FMapComplementar = MapearFields<TMapComp>(cdsComplementar);
}

// --- Documents ---

void TRptTotalTaxNature::CarregarDocumentos() {
  TTotaisPorNatureza::CarregarDocumentos();
  // A null would not meet the 0 that the query of the complements puts in its place, and the line
  // would lose its observations.
  for (const auto coluna : {"CODIGOOPERACAOFIS", "ALIQIMPOSTO"}) ZerarNulos(cdsLinhas, coluna);  // as in their complements
  AbrirComplementos();
}

void TRptTotalTaxNature::AbrirComplementos() {
  // The table name builds both the key column and the table of complements: LCTOFISENT gives
  // CHAVELCTOFISENT and LCTOFISENTCOMPL. ORIGEM keeps an entry and an exit with the same key
  // number apart.
  const auto selecionar = [this](const std::string& origem, const std::string& tabela) {
    return "select cast('" + origem + "' as varchar(1)) ORIGEM, C.CHAVE" + tabela +
           " CHAVELCTOFIS, C.CODIGOESTAB, C.SEQ, coalesce(C.CODIGOOPERACAOFIS, 0) CODIGOOPERACAOFIS, coalesce(C.ALIQCOMPL, 0) ALIQCOMPL,"
           " C.CODIGOOBS, S.DESCROBS from " +
           tabela +
           "COMPL C join SPEDFIS0460 S on S.CODIGOEMPRESA = C.CODIGOEMPRESA and S.CODIGOOBS = C.CODIGOOBS"
           " where C.CODIGOEMPRESA = :pCodigoEmpresa and C.DATALCTOFIS between :pDataInicial and :pDataFinal" +
           FilterInterval("C.CODIGOESTAB", Trim(RepParam("pCodigoEstab")), TInclusion::Codes);
  };
  // Both halves name the same three parameters, so one list of values serves for the two.
  cdsComplementar.SetSQL(selecionar("A", "LCTOFISENT") + " union all " + selecionar("B", "LCTOFISSAI"));
  cdsComplementar.Executar({FCodigoEmpresa, FDataInicial, FDataFinal});
}

std::string TRptTotalTaxNature::OrdemDocumentos() const {
  // With 1 the documents of an operation go by date, with 2 by key alone, with any other value by
  // number. Key and rate close each order, which settles ties.
  return std::string("CODIGOOPERACAOFIS;") + (FOrdenar == 1 ? "DATALCTOFIS;" : FOrdenar == 2 ? "" : "NUMERONF;") + "CHAVELCTOFIS;ALIQIMPOSTO";
}

// A complement belongs to the line of its operation and rate.
void TRptTotalTaxNature::PreencherDocumento() {
  TTotaisPorNatureza::PreencherDocumento();
  // The values stand in the order of the index. Origin and establishment come from the total being
  // printed, the rest from the line, and the line's ALIQIMPOSTO is matched against ALIQCOMPL.
  cdsComplementar.SetRange(
      {FTotal.ORIGEM.Value(), FTotal.CODIGOESTAB.Value(), FLinha.CHAVELCTOFIS.Value(), FLinha.CODIGOOPERACAOFIS.Value(), FLinha.ALIQIMPOSTO.Value()});
}

void TRptTotalTaxNature::ImprimirDocumento(const TRecTotalImposto& valores) {
  PreencherValores(valores);
  ImprimirComSeguinte(kDocumento);
  // The range set in PreencherDocumento limits this loop to the current line. A document without
  // complements skips it and prints its line alone.
  for (cdsComplementar.First(); !cdsComplementar.Eof(); cdsComplementar.Next()) {
    RepParam("pObservacao", "  Seq:   " + FMapComplementar.SEQ.AsString() + "   -   Código Observação  " + FMapComplementar.CODIGOOBS.AsString() +
                                "   -    " + FMapComplementar.DESCROBS.AsString());
    ImprimirComSeguinte(kObservacao);
  }
  // The document and its observations were each handed over to go with the section after them.
  // Nothing follows the last one, so the group is closed here.
  Relatorio().ImprimirPendentes();
}

ReportClass<TRptTotalTaxNature> FClassDll;

}  // namespace RptTotalSupplementaryNature
