#include "reports/shared/repeatedst.h"

#include "reports/shared/sqlitecopy.h"
#include "reports/shared/taxtotals.h"

namespace {

// What a repeated line has in common with the one that it repeats, as far as the result tells it.
TStrings ColunasComuns(const TnClientDataSet& imposto) {
  TStrings colunas;
  for (const auto coluna : {"ORIGEM", "CHAVELCTOFIS", "CODIGOCFOP", "TIPOIMPOSTO", "VALORIMPOSTO"})
    if (imposto.FindField(coluna).IsBound()) colunas.push_back(coluna);
  return colunas;
}

// `ao_excluir` runs while the repeated line is still there, with the one that it repeats.
void RemoverRepetidas(TnDMPowerParam& provedor, const std::string& sufixo, const std::function<void(const TnClientDataSet& original)>& ao_excluir) {
  constexpr const char* kResultado = "DataSetImposto";
  TnClientDataSet& imposto = provedor.FindComponent(kResultado);
  if (imposto.IsEmpty() || !imposto.FindField("CODIGOOPERACAOFIS").IsBound()) return;
  TnClientDataSet originais = AbrirSegundoCursor(provedor, kResultado, sufixo);
  originais.SetIndexFieldNames("CODIGOOPERACAOFIS");
  originais.SetRange({kOperacaoST});
  if (originais.IsEmpty()) return;

  const std::string ordem = imposto.GetIndexFieldNames();
  const TStrings comuns = ColunasComuns(imposto);
  imposto.SetIndexFieldNames(Join(comuns, ";") + ";CODIGOOPERACAOFIS");
  const TField tipo = originais.FindField("TIPOIMPOSTO");
  bool excluiu = false;
  for (; !originais.Eof(); originais.Next()) {
    if (tipo.IsBound() && tipo.AsInteger() != kSubTribut) continue;
    TKeyValues repetida;
    for (const auto& coluna : comuns) repetida.push_back(originais[coluna].Value());
    repetida.push_back(kOperacaoSTRepetida);
    if (!imposto.FindKey(repetida)) continue;
    ao_excluir(originais);
    imposto.Delete();
    excluiu = true;
  }
  imposto.SetIndexFieldNames(ordem);
  // The next copy of the file must not bring them back.
  if (excluiu && provedor.UsaSQLite()) TnFDTableSQLite::Gravar(provedor.DatabaseName(), kResultado, imposto);
}

void DescontarDoTotal(TnClientDataSet& totais, const TnClientDataSet& linha) {
  if (totais["VALORIMPOSTO"].AsCurrency() == linha["VALORIMPOSTO"].AsCurrency()) return totais.Delete();
  totais.Edit();
  for (const auto coluna : kColunasDeValor)
    if (const TField valor = totais.FindField(coluna); valor.IsBound()) valor.SetValue(valor.AsCurrency() - linha.FindField(coluna).AsCurrency());
  totais.Post();
}

}  // namespace

void RemoverSTDuplicada(TnDMPowerParam& provedor, const std::string& sufixo) {
  RemoverRepetidas(provedor, sufixo, [](const TnClientDataSet&) {});
}

void RemoverSTDuplicada(TnDMPowerParam& provedor, const std::string& sufixo, TnClientDataSet& totais, const std::string& coluna,
                        const std::string& coluna_da_linha) {
  const TnClientDataSet& repetida = provedor.FindComponent("DataSetImposto");
  TnClientDataSet& documentos = provedor.FindComponent("DataSetDocFiscal");
  documentos.SetIndexFieldNames("ORIGEM;CHAVELCTOFIS");
  totais.SetIndexFieldNames("TIPOIMPOSTO;CODIGOOPERACAOFIS;" + coluna + ";CODIGOESTAB;ORIGEM");
  RemoverRepetidas(provedor, sufixo, [&](const TnClientDataSet& original) {
    if (documentos.FindKey({repetida["ORIGEM"].Value(), repetida["CHAVELCTOFIS"].Value()}) &&
        totais.FindKey(
            {kSubTribut, kOperacaoSTRepetida, original[coluna_da_linha].Value(), documentos["CODIGOESTAB"].Value(), repetida["ORIGEM"].Value()}))
      DescontarDoTotal(totais, repetida);
  });
}
