// IPI: the statement of each closed period of the month, then its totals, due dates and operations.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/lists.h"
#include "reports/closing/RptMapClosingMonthly/operations.h"

namespace RptMapClosingMonthly {

namespace {

constexpr TOperacoes kOperacoes = {420, 435};
// Lines of the assessment, in the order in which a total shows them.
constexpr int kLinhasDoTotal[] = {432, 434, 433};

void ImprimirDemonstrativoIPI(TMapa& mapa, TnClientDataSet& linhas) {
  auto periodos = mapa.PeriodosApurados(kIPI);
  for (; !periodos.Eof(); periodos.Next()) {
    const std::string coluna = NomeColunaPeriodo(periodos["DATAINICIAL"].AsDateTime(), periodos["DATAFINAL"].AsDateTime());
    mapa.Impressora.IniciarBloco("DEMONSTRATIVO - IPI - " + coluna);
    ImprimirLista(mapa, linhas, {.Valor = coluna.c_str(), .Omitir = TOmitir::NaoPositivosMenosTitulos, .Sequencia = TLista::TSequencia::Mostrada});
    mapa.Impressora.FinalizarBloco();
  }
}

// A line for each total that has a due date, with the figures of its own part of the month.
void ImprimirTotais(TMapa& mapa, const TOpcaoEmVigor& opcao, TnClientDataSet& linhas, TnClientDataSet& totais, TnClientDataSet& vencimentos) {
  const bool em_partes = opcao.PeriodoApuracao == 1 || opcao.PeriodoApuracao == 2;
  for (totais.First(); !totais.Eof(); totais.Next()) {
    const TDateTime inicio = totais["DATATOTAL"].AsDateTime();
    const TField coluna = ColunaDoPeriodo(linhas, inicio);
    if (!coluna.IsBound() || !vencimentos.FindKey({inicio})) continue;
    const TDateTime fim = vencimentos["PERIODOAPURACAOFINAL"].AsDateTime();
    const std::string dias = Dias(inicio, fim ? fim : mapa.FDataFinal);  // without a last day it lasts to the end of the month
    TStrings valores{em_partes ? coluna.FieldName() : dias, opcao.Imposto() + " - " + opcao.Descricao, vencimentos["VENCIMENTOQUOTA1"].AsString()};
    for (const int codigo : kLinhasDoTotal) valores.push_back(Dinheiro(linhas.FindKey({codigo}) ? coluna.AsFloat() : 0));
    mapa.Impressora.ImprimirValores(25, valores);
  }
}

}  // namespace

void ImprimirIPI(TMapa& mapa) {
  const auto opcao = mapa.Apura(kIPI);
  if (!opcao) return;
  TnClientDataSet& linhas = mapa.ExecutarDoEstab("TkTaxDPGerarIPI").FindComponent("cdsDados");
  auto totais = AbrirTotalImposto(mapa, kOperacoes, "TOTALIPI");
  auto vencimentos = AbrirImpostoVencimento(mapa, *opcao);
  if (linhas.IsEmpty() || totais.IsEmpty() || vencimentos.IsEmpty()) return;
  linhas.SetIndexFieldNames("CODIGO");

  ImprimirDemonstrativoIPI(mapa, linhas);
  mapa.Impressora.IniciarBloco("IMPOSTOS FEDERAIS - IPI", {24});
  ImprimirTotais(mapa, *opcao, linhas, totais, vencimentos);
  ImprimirOutrasOperacoes(mapa, kOperacoes);
  ImprimirOperacoesComplementares(mapa, kOperacoes);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
