/*
 * Removes the substitution tax lines that repeat another under a second operation code.
 * RemoverRepetidas walks the original lines on a second cursor and looks up the repeat of each in
 * the provider's own dataset. The overload with totals hooks into each removal and takes the
 * line's amounts off the matching totals row. Both work on the provider's live result, so they
 * must run after it is computed and before its lines are printed.
 */
#include "reports/shared/repeatedst.h"

#include "reports/shared/sqlitecopy.h"
#include "reports/shared/taxtotals.h"

namespace {

// What a repeated line has in common with the one that it repeats, as far as the result tells it.
TStrings ColunasComuns(const TnClientDataSet& imposto) {
  // Results differ in their columns, so only those present take part in the comparison.
  TStrings colunas;
  for (const auto coluna : {"ORIGEM", "CHAVELCTOFIS", "CODIGOCFOP", "TIPOIMPOSTO", "VALORIMPOSTO"})
    if (imposto.FindField(coluna).IsBound()) colunas.push_back(coluna);
  return colunas;
}

// `ao_excluir` runs while the repeated line is still there.
void RemoverRepetidas(TnDMPowerParam& provedor, const std::string& sufixo, const std::function<void()>& ao_excluir) {
  constexpr const char* kResultado = "DataSetImposto";
  TnClientDataSet& imposto = provedor.FindComponent(kResultado);
  if (imposto.IsEmpty() || !imposto.FindField("CODIGOOPERACAOFIS").IsBound()) return;
  // Deleting and sorting in the provider's dataset would disturb a walk over the same cursor, so
  // the originals get one of their own.
  TnClientDataSet originais = AbrirSegundoCursor(provedor, kResultado, sufixo);
  originais.SetIndexFieldNames("CODIGOOPERACAOFIS");
  originais.SetRange({kOperacaoST});
  if (originais.IsEmpty()) return;

  const std::string ordem = imposto.GetIndexFieldNames();
  const TStrings comuns = ColunasComuns(imposto);
  // The key built below must list its values in the order of this index, with the operation last.
  imposto.SetIndexFieldNames(Join(comuns, ";") + ";CODIGOOPERACAOFIS");
  const TField tipo = originais.FindField("TIPOIMPOSTO");
  bool excluiu = false;
  for (; !originais.Eof(); originais.Next()) {
    if (tipo.IsBound() && tipo.AsInteger() != kSubTribut) continue;
    TKeyValues repetida;
    for (const auto& coluna : comuns) repetida.push_back(originais[coluna].Value());
    repetida.push_back(kOperacaoSTRepetida);
    // Each original takes away at most one repeat, and an original without one changes nothing.
    if (!imposto.FindKey(repetida)) continue;
    ao_excluir();
    imposto.Delete();
    excluiu = true;
  }
  imposto.SetIndexFieldNames(ordem);
  // The next copy of the file must not bring them back.
  if (excluiu && provedor.UsaSQLite()) TnFDTableSQLite::Gravar(provedor.DatabaseName(), kResultado, imposto);
}

void DescontarDoTotal(TnClientDataSet& totais, const TnClientDataSet& linha) {
  bool resta = false;
  totais.Edit();
  for (const auto coluna : kColunasDeValor) {
    const TField valor = totais.FindField(coluna);
    if (!valor.IsBound()) continue;
    valor.SetValue(valor.AsCurrency() - linha.FindField(coluna).AsCurrency());
    resta = resta || valor.AsCurrency() != Currency();
  }
  // A line of 50 leaves 100 of a total of 150. Off a total of 50 it leaves zero, and when no value
  // column holds more, the row is deleted.
  totais.Post();
  if (!resta) totais.Delete();
}

}  // namespace

void RemoverSTDuplicada(TnDMPowerParam& provedor, const std::string& sufixo) {
  RemoverRepetidas(provedor, sufixo, [] {});
}

void RemoverSTDuplicada(TnDMPowerParam& provedor, const std::string& sufixo, TnClientDataSet& totais, const std::string& coluna) {
  const TnClientDataSet& repetida = provedor.FindComponent("DataSetImposto");
  TnClientDataSet& documentos = provedor.FindComponent("DataSetDocFiscal");
  documentos.SetIndexFieldNames("ORIGEM;CHAVELCTOFIS");
  totais.SetIndexFieldNames("TIPOIMPOSTO;CODIGOOPERACAOFIS;" + coluna + ";CODIGOESTAB;ORIGEM");
  // When the tax line lacks the column, its document supplies the value. The field is read only
  // after FindKey has put documentos on that document.
  const TField da_linha = repetida.FindField(coluna), chave = da_linha.IsBound() ? da_linha : documentos.FindField(coluna);
  RemoverRepetidas(provedor, sufixo, [&] {
    // Here repetida still stands on the line about to be deleted, as it is the same dataset.
    if (documentos.FindKey({repetida["ORIGEM"].Value(), repetida["CHAVELCTOFIS"].Value()}) &&
        totais.FindKey({kSubTribut, kOperacaoSTRepetida, chave.Value(), documentos["CODIGOESTAB"].Value(), repetida["ORIGEM"].Value()}))
      DescontarDoTotal(totais, repetida);
  });
}
