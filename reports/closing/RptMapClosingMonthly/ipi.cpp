// IPI: the statement of each closed period of the month, then its totals, due dates and operations.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/operations.h"
#include "reports/closing/RptMapClosingMonthly/statements.h"

namespace RptMapClosingMonthly {

namespace {

constexpr TOperacoes kOperacoes = {420, 435};
// Lines of the assessment, in the order in which a total shows them.
constexpr int kLinhasDoTotal[] = {432, 434, 433};

void ImprimirDemonstrativoIPI(TMapa& mapa, TnClientDataSet& linhas) {
  auto periodos = ExecutarSQL(
      "select DATAINICIAL, DATAFINAL from PERIODOAPURADOFIS where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
      " and TIPOIMPOSTO = :pTipoImposto and DATAFINAL between :pDataInicial and :pDataFinal order by DATAINICIAL",
      {mapa.FCodigoEmpresa, mapa.FCodigoEstab, kIPI, mapa.FDataInicial, mapa.FDataFinal});
  for (; !periodos.Eof(); periodos.Next()) {
    const std::string coluna = NomeColunaPeriodo(periodos["DATAINICIAL"].AsDateTime(), periodos["DATAFINAL"].AsDateTime());
    mapa.Impressora.IniciarBloco("DEMONSTRATIVO - IPI - " + coluna);
    ImprimirDemonstrativo(mapa, linhas, linhas[coluna]);
    mapa.Impressora.FinalizarBloco();
  }
}

// A line for each total that has a due date, with the figures of its own part of the month.
void ImprimirTotais(TMapa& mapa, TnClientDataSet& linhas, TnClientDataSet& totais, TnClientDataSet& vencimentos) {
  const TnClientDataSet& opcao = mapa.cdsOpcaoTributaria;
  const std::string codigo_imposto = opcao["CODIGOIMPOSTO"].AsString() + "/" + opcao["VARIACAOIMPOSTO"].AsString();
  const int periodicidade = opcao["PERIODOAPURACAO"].AsInteger();
  const bool em_partes = periodicidade == 1 || periodicidade == 2;
  for (totais.First(); !totais.Eof(); totais.Next()) {
    const TDateTime inicio = totais["DATATOTAL"].AsDateTime();
    if (!vencimentos.FindKey({inicio})) continue;
    const TField coluna = ColunaDoPeriodo(linhas, inicio);
    const std::string dias = Dias(inicio, vencimentos["PERIODOAPURACAOFINAL"].AsDateTime());
    TStrings valores{em_partes ? coluna.FieldName() : dias, codigo_imposto + " - " + opcao["DESCRICAO"].AsString(),
                     vencimentos["VENCIMENTOQUOTA1"].AsString()};
    for (const int codigo : kLinhasDoTotal) valores.push_back(Dinheiro(linhas.FindKey({codigo}) ? coluna.AsFloat() : 0));
    mapa.Impressora.ImprimirValores(25, valores);
  }
}

}  // namespace

void ImprimirIPI(TMapa& mapa) {
  if (!mapa.cdsOpcaoTributaria.FindKey({kIPI}) || !mapa.ExistePeriodoApurado(kIPI)) return;
  TnClientDataSet& linhas = mapa.ExecutarProvedor("TkTaxDPGerarIPI", {{"pDetalhar", mapa.FImprimirDetalhamento},
                                                                      {"pCompetenciaIni", mapa.FDataInicial},
                                                                      {"pCompetenciaFim", mapa.FDataFinal},
                                                                      {"pCodigoEmpresa", mapa.FCodigoEmpresa},
                                                                      {"pCodigoEstab", mapa.FCodigoEstab}})
                                .FindComponent("cdsDados");
  auto totais = AbrirTotalImposto(mapa, kOperacoes, "TOTALIPI");
  auto vencimentos = AbrirImpostoVencimento(mapa, mapa.cdsOpcaoTributaria);
  if (linhas.IsEmpty() || totais.IsEmpty() || vencimentos.IsEmpty()) return;
  linhas.SetIndexFieldNames("CODIGO");

  ImprimirDemonstrativoIPI(mapa, linhas);
  mapa.Impressora.IniciarBloco("IMPOSTOS FEDERAIS - IPI", {24});
  ImprimirTotais(mapa, linhas, totais, vencimentos);
  ImprimirOutrasOperacoes(mapa, kOperacoes);
  ImprimirOperacoesComplementares(mapa, kOperacoes);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
