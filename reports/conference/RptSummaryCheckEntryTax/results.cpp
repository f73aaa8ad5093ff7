/*
 * Takes the provider's datasets by component name and makes them ready for the listing. Preparar
 * has to run before anything prints, because the listing's FindKey and SetRange calls rely on the
 * indexes set there, and its PIS and COFINS lines on the tables that Separar fills.
 */
#include "reports/conference/RptSummaryCheckEntryTax/results.h"

#include "reports/shared/repeatedst.h"
#include "reports/shared/sqlitecopy.h"
#include "reports/shared/totalsprovider.h"

namespace RptSummaryCheckEntryTax {

TResultados::TResultados(TnDMPowerParam& provedor, const TParametros& parametros)
    : cdsImposto(provedor.FindComponent("DataSetImposto")),
      cdsDocFiscal(provedor.FindComponent("DataSetDocFiscal")),
      cdsPisCofins(provedor.FindComponent("DataSetPisCofins")),
      cdsPessoa(provedor.FindComponent("cdsPessoa")),
      cdsNatureza(provedor.FindComponent("cdsCFOP")),
      cdsTotal(provedor.FindComponent("cdsTotal")),
      ADM(provedor),
      FParametros(parametros) {}

void TResultados::Preparar() {
  for (TnClientDataSet* linhas : {&cdsImposto, &cdsTotal}) ReunirICMSeISS(ADM, *linhas);
  // Every order has CHAVELCTOFIS directly before TIPOIMPOSTO, which keeps a document's lines
  // together and its taxes in runs, as ImprimirDocumento needs. FOrdenacao counts from 1, so 2
  // picks the second, by key alone; a value outside 1 to 5 leaves the index as it was.
  constexpr const char* kOrdens[] = {"DATALCTOFIS;CHAVELCTOFIS;TIPOIMPOSTO", "CHAVELCTOFIS;TIPOIMPOSTO", "NUMERONF;CHAVELCTOFIS;TIPOIMPOSTO",
                                     "DATALCTOFIS;NUMERONF;CHAVELCTOFIS;TIPOIMPOSTO", "DATALCTOFIS;NOMEPESSOA;CHAVELCTOFIS;TIPOIMPOSTO"};
  const int ordem = FParametros.FOrdenacao;
  if (ordem >= 1 && ordem <= 5) cdsImposto.SetIndexFieldNames(std::string(kOrdens[ordem - 1]) + ";CODIGOCFOP;ALIQIMPOSTO");
  cdsDocFiscal.SetIndexFieldNames("CHAVELCTOFIS");
  cdsPisCofins.SetIndexFieldNames("CHAVELCTOFIS;CODIGOPRODUTO;SEQ");
  cdsPessoa.SetIndexFieldNames("CODIGOPESSOA");
  cdsNatureza.SetIndexFieldNames("CODIGOCFOP");
  cdsPis = Separar("Pis");
  cdsCofins = Separar("Cofins");
  Filtrar();
  RemoverSTDuplicada(ADM, "imp");
}

void TResultados::Filtrar() {
  TStrings chaves;
  if (FParametros.FChaveInicial > 0) chaves.push_back("CHAVELCTOFIS >= " + ValorParaFiltro(FParametros.FChaveInicial));
  if (FParametros.FChaveFinal > 0) chaves.push_back("CHAVELCTOFIS <= " + ValorParaFiltro(FParametros.FChaveFinal));
  cdsImposto.SetFilter(Join(chaves, " and "));
  // This hides headers only. The tax lines remain, and the listing skips those whose header it
  // cannot find.
  if (!FParametros.FEspecie.empty()) cdsDocFiscal.SetFilter("Upper(ESPECIENF) = " + ValorParaFiltro(FParametros.FEspecie));
}

// The PIS or COFINS lines in a table of their own. One line may have both.
TnClientDataSet TResultados::Separar(const std::string& tributo) const {
  if (cdsPisCofins.IsEmpty()) return {};
  TnClientDataSet linhas = AbrirSegundoCursor(ADM, "DataSetPisCofins", tributo);
  // Only the structure of the second cursor is wanted; its rows are copied in below, one by one.
  linhas.EmptyDataSet();
  const TField aliquota = cdsPisCofins["ALIQ" + tributo], base = cdsPisCofins["BASEPISCOFINS"];
  for (cdsPisCofins.First(); !cdsPisCofins.Eof(); cdsPisCofins.Next()) {
    // Lines left out here get no line of their own in the listing, but the product columns read
    // cdsPisCofins itself and still include their values.
    if (aliquota.AsFloat() == 0 || base.AsFloat() == 0) continue;
    linhas.Append();
    CopiarRegistro(cdsPisCofins, linhas);
    linhas.Post();
  }
  // ImprimirContribuicao selects by the first field and groups by the other two, so their order
  // matters.
  linhas.SetIndexFieldNames("CHAVELCTOFIS;CODIGOCFOP;ALIQ" + tributo);
  return linhas;
}

}  // namespace RptSummaryCheckEntryTax
