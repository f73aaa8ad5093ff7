#include "reports/shared/blocks/columns.h"

std::string TextoDaColuna(const TField& field, TForma forma) {
  if (forma == TForma::Texto || (forma == TForma::ValorOuVazio && field.IsNull())) return field.AsString();
  if (forma == TForma::Quantidade) return FormatFloat("#,##0.000", field.AsFloat());
  if (forma == TForma::Contagem) return FormatFloat("#,##0", field.AsFloat());
  return Dinheiro(field.AsFloat());
}

void PreencherValores(const TnrwBaseDll& report, const TnClientDataSet& row, std::span<const TColuna> colunas) {
  for (const auto& [coluna, valor, forma] : colunas) report.RepParam(valor, TextoDaColuna(row[coluna], forma));
}

void LimparValores(const TnrwBaseDll& report, std::span<const TColuna> colunas) {
  for (const auto& coluna : colunas) report.RepParam(coluna.Valor, "");
}

bool TudoZerado(const TnClientDataSet& row, std::span<const TColuna> colunas) {
  return std::all_of(colunas.begin(), colunas.end(),
                     [&](const TColuna& coluna) { return coluna.Forma == TForma::Texto || row[coluna.Coluna].AsFloat() == 0; });
}

bool SemValorPositivo(const TnClientDataSet& row, std::span<const TColuna> colunas) {
  return std::all_of(colunas.begin(), colunas.end(),
                     [&](const TColuna& coluna) { return coluna.Forma == TForma::Texto || row[coluna.Coluna].AsFloat() <= 0; });
}
