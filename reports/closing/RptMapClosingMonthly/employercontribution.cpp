// The employer contribution on the revenue: a line for each activity, under the one for its group.
#include "platform/taxrules/periodcolumns.h"
#include "reports/closing/RptMapClosingMonthly/blocks.h"

namespace RptMapClosingMonthly {

namespace {

void ImprimirAtividades(TMapa& mapa, TnClientDataSet& linhas) {
  constexpr int kTitulos = 16, kLinha = 17, kGrupo = 2;
  const TField valores[] = {linhas[NomeFieldMes("Receita", mapa.FDataInicial)], linhas[NomeFieldMes("BASECALCULO", mapa.FDataInicial)],
                            linhas[NomeFieldMes("ValorImposto", mapa.FDataInicial)]};
  TImpressora& imp = mapa.Impressora;
  imp.IniciarBloco("CONTRIBUIÇÃO PREVIDENCIÁRIA",
                   {kTitulos, {{"C1", ""}, {"C2", "Receita"}, {"C3", "Base de Cálculo"}, {"C4", "Valor Imposto"}, {"C5", ""}}});
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (std::all_of(std::begin(valores), std::end(valores), [](const TField& valor) { return valor.AsFloat() == 0; })) continue;
    // A blank line parts the groups. The first one stands above the titles, which wait for the line.
    const bool grupo = linhas["TIPO"].AsInteger() == kGrupo;
    if (grupo) imp.ImprimirLinhaEmBranco(kLinha);
    if (!grupo && linhas["CODIGOOPERACAOFIS"].AsInteger() == 0) {
      imp.ImprimirTitulos(kLinha);
      imp.ImprimirLinhaEmBranco(kLinha);
      continue;
    }
    TStrings linha{linhas["DESCRICAO"].AsString(), ""};
    for (const TField& valor : valores) linha.push_back(Dinheiro(valor.AsFloat()));
    imp.ImprimirValores(kLinha, linha, grupo);
  }
  imp.FinalizarBloco();
}

}  // namespace

void ImprimirContribuicaoPatronal(TMapa& mapa) {
  if (!mapa.Apura(kContribPatronal)) return;
  // The provider computes the whole range at once.
  TnDMPowerParam& provedor = mapa.ExecutarDaEmpresa(
      "TkTaxDPGerarContPatronal", {{"pCompetenciaIni", StartOfTheMonth(mapa.FCompetInicial)}, {"pCompetenciaFim", mapa.FCompetFinal}});
  const int referencia = StrToIntDef(provedor.Parametros().GetValues("pcdsContPatronal"), 0);
  if (referencia == 0) return;
  if (TnClientDataSet& linhas = DataSetDaReferencia(referencia); !linhas.IsEmpty()) ImprimirAtividades(mapa, linhas);
}

}  // namespace RptMapClosingMonthly
