/*
 * Turns fields of a dataset row into the texts that report values show, and adds up the amounts
 * among them. The form of each column picks its conversion, and the same form decides whether the
 * column is a text, which sums and zero tests pass over. Single rows and sums share the number
 * formats, so a total looks like the lines above it.
 */
#include "reports/shared/columns.h"

#include <numeric>

namespace {

// A new form that holds text has to be listed here, or its column would be summed and tested as a
// number.
bool TemTexto(const TColuna& coluna) {
  return coluna.Forma == TForma::Texto || coluna.Forma == TForma::Data || coluna.Forma == TForma::CFOP || coluna.Forma == TForma::Escolha;
}

std::string DescricaoEscolha(const TField& field) {
  const std::string codigo = field.AsString();
  // The last "=" parts description and code, so a description may hold one itself: "A=B=2" gives
  // "A=B" for code 2.
  for (const std::string& escolha : field.Definition())
    if (const std::size_t igual = escolha.rfind('='); igual != std::string::npos && escolha.substr(igual + 1) == codigo)
      return escolha.substr(0, igual);
  return "";
}

// A provider can give date zero where it has none.
std::string TextoOriginal(const TField& field) {
  const bool data = field.IsBound() && (field.DataType() == ftDate || field.DataType() == ftDateTime);
  return data && !field.AsDateTime() ? "" : field.AsString();
}

std::string TextoDoDia(const TField& field) {
  try {
    const TDateTime data = field.AsDateTime();
    return data ? DateToStr(data) : "";
  } catch (const EConvertError&) {
    return field.AsString();
  }
}

std::string TextoDoNumero(double valor, TForma forma) {
  if (forma == TForma::SemMilhar) return FormatFloat("0.00", valor);
  if (forma == TForma::Quantidade) return FormatFloat("#,##0.000", valor);
  if (forma == TForma::Contagem) return FormatFloat("#,##0", valor);
  return Dinheiro(valor);
}

}  // namespace

std::string TextoDaColuna(const TField& field, TForma forma) {
  if (forma == TForma::Texto) return TextoOriginal(field);
  // Has to come before the number formats, since ValorOuVazio shares that of Valor from there on.
  if (forma == TForma::ValorOuVazio && field.IsNull()) return "";
  if (forma == TForma::Data) return TextoDoDia(field);
  if (forma == TForma::CFOP) return FormatarCFOP(field.AsString());
  if (forma == TForma::Escolha) return DescricaoEscolha(field);
  return TextoDoNumero(field.AsFloat(), forma);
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
  MostrarValores(report, ValoresDaLinha(row, colunas));
}

void LimparValores(const TnrwBaseDll& report, std::span<const TColuna> colunas) {
  for (const auto& coluna : colunas) report.RepParam(coluna.Valor, "");
}

void TSomaColunas::Somar(const TnClientDataSet& row) {
  // Text columns keep a slot that stays zero here, so one index fits both colunas_ and somas_.
  for (std::size_t i = 0; i < colunas_.size(); ++i)
    if (!TemTexto(colunas_[i])) somas_[i] += row[colunas_[i].Coluna].AsCurrency();
}

TSomaColunas& TSomaColunas::operator+=(const TSomaColunas& outra) {
  // Slots are matched by position alone. With fewer columns in the other sum, at() raises after
  // the earlier slots have been added.
  for (std::size_t i = 0; i < somas_.size(); ++i) somas_[i] += outra.somas_.at(i);
  return *this;
}

void TSomaColunas::Zerar() { std::fill(somas_.begin(), somas_.end(), Currency()); }

// Quantities and counts go in along with money, and Conta makes no difference.
Currency TSomaColunas::Total() const { return std::accumulate(somas_.begin(), somas_.end(), Currency()); }

TValores TSomaColunas::Valores() const {
  TValores valores;
  for (std::size_t i = 0; i < colunas_.size(); ++i)
    if (!TemTexto(colunas_[i])) valores.emplace_back(colunas_[i].Valor, TextoDoNumero(somas_[i].AsFloat(), colunas_[i].Forma));
  return valores;
}

namespace {

// One counting amount that passes the test makes this false; without such columns it is true. For
// amounts 0 and -5, TudoZerado is false but SemValorPositivo is true.
template <class TTeste>
bool NenhumValor(const TnClientDataSet& row, std::span<const TColuna> colunas, TTeste teste) {
  return std::none_of(colunas.begin(), colunas.end(),
                      [&](const TColuna& coluna) { return coluna.Conta && !TemTexto(coluna) && teste(row[coluna.Coluna].AsFloat()); });
}

}  // namespace

bool TudoZerado(const TnClientDataSet& row, std::span<const TColuna> colunas) {
  return NenhumValor(row, colunas, [](double valor) { return valor != 0; });
}

bool SemValorPositivo(const TnClientDataSet& row, std::span<const TColuna> colunas) {
  return NenhumValor(row, colunas, [](double valor) { return valor > 0; });
}
