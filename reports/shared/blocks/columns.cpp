/*
 * Turns the columns of a dataset row into formatted report values and tests whether a row has
 * amounts worth printing. One table of TColuna drives both, so the form given to a column decides
 * how it is shown and whether it is tested.
 */
#include "reports/shared/blocks/columns.h"

std::string TextoDaColuna(const TField& field, TForma forma) {
  // A null ValorOuVazio column leaves here as the empty text of the field; with a value it goes on
  // to the money format at the end.
  if (forma == TForma::Texto || (forma == TForma::ValorOuVazio && field.IsNull())) return field.AsString();
  if (forma == TForma::Quantidade) return FormatFloat("#,##0.000", field.AsFloat());
  if (forma == TForma::Contagem) return FormatFloat("#,##0", field.AsFloat());
  return Dinheiro(field.AsFloat());
}

void MostrarValores(const TnrwBaseDll& report, const TValores& valores) {
  for (const auto& [nome, texto] : valores) report.RepParam(nome, texto);
}

TValores ValoresDaLinha(const TnClientDataSet& row, std::span<const TColuna> colunas) {
  TValores valores;
  for (const TColuna& coluna : colunas) valores.emplace_back(coluna.Valor, TextoDaColuna(row[coluna.Coluna], coluna.Forma));
  return valores;
}

void PreencherValores(const TnrwBaseDll& report, const TnClientDataSet& row, std::span<const TColuna> colunas) {
  // All texts are read before the first one is set, so a missing column raises with the report
  // values still unchanged.
  MostrarValores(report, ValoresDaLinha(row, colunas));
}

void LimparValores(const TnrwBaseDll& report, std::span<const TColuna> colunas) {
  for (const auto& coluna : colunas) report.RepParam(coluna.Valor, "");
}

namespace {

template <class TTeste>
bool NenhumValor(const TnClientDataSet& row, std::span<const TColuna> colunas, TTeste teste) {
  // Text columns are ruled out before AsFloat is called on them. With no amounts to test the
  // answer is true.
  return std::none_of(colunas.begin(), colunas.end(), [&](const TColuna& coluna) {
    return coluna.Conta && coluna.Forma != TForma::Texto && teste(row[coluna.Coluna].AsFloat());
  });
}

}  // namespace

bool TudoZerado(const TnClientDataSet& row, std::span<const TColuna> colunas) {
  // A row with -5 and 0 is not all zero, yet SemValorPositivo holds for it.
  return NenhumValor(row, colunas, [](double valor) { return valor != 0; });
}

bool SemValorPositivo(const TnClientDataSet& row, std::span<const TColuna> colunas) {
  return NenhumValor(row, colunas, [](double valor) { return valor > 0; });
}
