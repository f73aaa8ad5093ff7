// ISSQN: the statement of the month, the municipal debts and the operations.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/lists.h"
#include "reports/closing/RptMapClosingMonthly/operations.h"

namespace RptMapClosingMonthly {

namespace {

constexpr TOperacoes kOperacoes = {440, 475};
constexpr TLista kDemonstrativo = {.TextoColuna = "Apuração do ISSQN", .Omitir = TOmitir::NaoPositivos, .Sequencia = TLista::TSequencia::Mostrada};

// The columns of the month's fortnights or ten-day periods, as far as they are assessed: "1ª Qui. Mar2015".
std::vector<TField> ColunasDasPartes(const TnClientDataSet& linhas, TDateTime mes) {
  const std::string nome_do_mes = NomeColunaMes(mes);
  std::vector<TField> partes;
  for (int i = 0; i < linhas.FieldCount(); ++i)
    if (const std::string& nome = linhas.Fields(i).FieldName(); nome != nome_do_mes && nome.ends_with(nome_do_mes))
      partes.push_back(linhas.Fields(i));
  return partes;
}

// What a balance is called that goes on to the next period.
bool SaldoSeguinte(std::string_view texto) {
  const auto contem = [&](std::string_view parte) { return ContainsText(texto, parte); };
  return contem("saldo") && !contem("anterior") && (contem("seguinte") || contem("próximo") || contem("transportar"));
}

// What a line has in the parts behind the first one, and what of it is a balance that the part before has left.
struct TPartesSeguintes {
  Currency Valor, Saldo;
};

// A total adds up the lines right above it. This is what it holds of balances that only went from part to part.
Currency SaldosNoTotal(Currency total, const std::vector<TPartesSeguintes>& acima) {
  TPartesSeguintes soma;
  for (auto linha = acima.rbegin(); linha != acima.rend() && soma.Valor != total; ++linha) {
    soma.Valor += linha->Valor;
    soma.Saldo += linha->Saldo;
  }
  return soma.Valor == total ? soma.Saldo : Currency();
}

// The parts add up, but a balance that is carried over counts once: as it came into the month, or as it leaves it.
TnClientDataSet SomarPartes(TnClientDataSet& linhas, const std::vector<TField>& partes) {
  std::vector<TPartesSeguintes> acima;
  return ComValorDoMes(linhas, [&](const std::string& texto) {
    const Currency primeira = partes.front().AsCurrency();
    Currency soma;
    for (const TField& parte : partes) soma += parte.AsCurrency();
    const Currency seguintes = soma - primeira;
    if (SaldoSeguinte(texto)) return partes.back().AsCurrency();
    const bool anterior = SaldoAnterior(texto);
    if (!anterior && ContainsText(texto, "total")) return soma - SaldosNoTotal(seguintes, acima);
    acima.push_back({seguintes, anterior ? seguintes : Currency()});
    return anterior ? primeira : soma;
  });
}

void ImprimirDemonstrativo(TMapa& mapa, TnClientDataSet& linhas) {
  const auto partes = ColunasDasPartes(linhas, mapa.FDataInicial);
  if (partes.size() < 2 || linhas.FindField("VALOR").IsBound()) return ImprimirLista(mapa, linhas, kDemonstrativo);
  TnClientDataSet mes = SomarPartes(linhas, partes);
  ImprimirLista(mapa, mes, kDemonstrativo);
}

}  // namespace

void ImprimirISSQN(TMapa& mapa) {
  if (!mapa.Apura(kISSQN)) return;
  TnDMPowerParam& provedor = mapa.ExecutarDoEstab("TkTaxDPGerarISSQN");
  mapa.Impressora.IniciarBloco("IMPOSTOS MUNICIPAIS");
  ImprimirDemonstrativo(mapa, provedor.FindComponent("cdsDados"));
  ImprimirDebitos(mapa, "DEBITOMUNICIPAL");
  ImprimirOutrasOperacoes(mapa, kOperacoes);
  ImprimirOperacoesComplementares(mapa, kOperacoes);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
