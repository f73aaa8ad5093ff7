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
  const std::string nome_do_mes = UpperCase(NomeColunaMes(mes));
  std::vector<TField> partes;
  for (int i = 0; i < linhas.FieldCount(); ++i)
    if (const std::string nome = UpperCase(linhas.Fields(i).FieldName()); nome != nome_do_mes && nome.ends_with(nome_do_mes))
      partes.push_back(linhas.Fields(i));
  return partes;
}

// What a line holds in the month's first part and in all of them, and what of it counts for the month.
struct TLinhaDoMes {
  Currency Primeira, Soma, Mes;
};

// A total of the lines right above it stays the total of what they show. Any other, like the tax to pay, adds up its parts,
// also where it happens to equal a balance that only went from part to part. One of credits that holds other lines, as where
// details stand among them, has the balances `no_mes`, which went so.
Currency TotalDoMes(const std::string& texto, const TLinhaDoMes& total, const std::vector<TLinhaDoMes>& acima, Currency no_mes) {
  TLinhaDoMes soma;
  for (auto linha = acima.rbegin(); linha != acima.rend(); ++linha) {
    soma.Primeira += linha->Primeira;
    soma.Soma += linha->Soma;
    soma.Mes += linha->Mes;
    if (soma.Primeira == total.Primeira && soma.Soma == total.Soma && soma.Mes != Currency()) return soma.Mes;
  }
  return ContainsText(texto, "crédito") ? total.Soma - no_mes : total.Soma;
}

// The parts add up, but a balance that is carried over counts once: as it came into the month, or as it leaves it.
TnClientDataSet SomarPartes(TnClientDataSet& linhas, const std::vector<TField>& partes) {
  std::vector<TLinhaDoMes> acima;
  Currency saldos_no_mes;
  return ComValorDoMes(linhas, [&](const std::string& texto) {
    TLinhaDoMes linha;
    linha.Primeira = partes.front().AsCurrency();
    for (const TField& parte : partes) linha.Soma += parte.AsCurrency();
    if (SaldoAnterior(texto)) {
      linha.Mes = linha.Primeira;
      saldos_no_mes += linha.Soma - linha.Mes;
    } else if (ContainsText(texto, "saldo") && ContainsText(texto, "seguinte")) {
      linha.Mes = partes.back().AsCurrency();
    } else if (ContainsText(texto, "total")) {
      return TotalDoMes(texto, linha, acima, saldos_no_mes);
    } else {
      linha.Mes = linha.Soma;
    }
    acima.push_back(linha);
    return linha.Mes;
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
