/*
 * Walks the substitution tax lines of operation 11403 on a second cursor and deletes at most one
 * matching line of 11407 for each from the provider's own dataset. Two cursors are needed because
 * the search sets another index on the dataset and moves its position.
 */
#include "reports/shared/totals/stduplicada.h"

#include "reports/shared/totals/sqlitecopy.h"

void RemoverSTDuplicada(TnDMPowerParam& provedor, const std::string& sufixo, const std::function<void(const TnClientDataSet&)>& ao_excluir) {
  constexpr int kOperacao = 11403, kRepetida = 11407;
  constexpr const char* kResultado = "DataSetImposto";
  TnClientDataSet& imposto = provedor.FindComponent(kResultado);
  if (imposto.IsEmpty()) return;
  TnClientDataSet originais = AbrirSegundoCursor(provedor, kResultado, sufixo);
  originais.SetIndexFieldNames("TIPOIMPOSTO;CODIGOOPERACAOFIS");
  originais.SetRange({kSubTribut, kOperacao});
  if (originais.IsEmpty()) return;

  const std::string ordem = imposto.GetIndexFieldNames();
  imposto.SetIndexFieldNames("CHAVELCTOFIS;CODIGOCFOP;TIPOIMPOSTO;VALORIMPOSTO;CODIGOOPERACAOFIS");
  const TField chave = originais["CHAVELCTOFIS"], cfop = originais["CODIGOCFOP"], valor = originais["VALORIMPOSTO"];
  bool excluiu = false;
  for (; !originais.Eof(); originais.Next()) {
    // The values follow the five index fields in order. As a line found is deleted, two equal
    // lines of 11403 take out two of 11407.
    if (!imposto.FindKey({chave.Value(), cfop.Value(), kSubTribut, valor.Value(), kRepetida})) continue;
    if (ao_excluir) ao_excluir(imposto);
    imposto.Delete();
    excluiu = true;
  }
  imposto.SetIndexFieldNames(ordem);
  // The next copy of the file must not bring them back.
  if (excluiu && provedor.UsaSQLite()) TnFDTableSQLite::Gravar(provedor.DatabaseName(), kResultado, imposto);
}
