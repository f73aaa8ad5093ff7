/*
 * Copies the postings to be listed into a dataset of its own, sorted by tax, operation and groups,
 * and prints them with nested totals. Separar has to run before Imprimir, since it sets the order,
 * the key fields and the operations that printing uses. One cursor drives the printing:
 * ImprimirGrupo moves it only at its innermost level, and each level ends when its part of the key
 * changes.
 */
#include "reports/books/operationlisting.h"

#include <algorithm>
#include <ranges>

namespace {

// The tax with whose postings the listing has this one; 0 for none. Complementary values have no column among the
// documents: they stand here alone, with totals of their own.
int ImpostoListado(int tipo) { return tipo == kComplementar ? tipo : ImpostoDoLivro(tipo); }

}  // namespace

void TListagemOperacoes::Separar(TnClientDataSet& lancamentos, TnClientDataSet& operacoes) {
  constexpr int kNaoLista = 24;  // a group of operations that the registers leave out
  operacoes_ = &operacoes;
  operacoes.SetIndexFieldNames("CodigoOperacaoFis");
  lancamentos_.SetFilter("");
  lancamentos_.CreateDataSet(lancamentos.FieldDefs());
  const auto de = MapearFields<TMapLancamento>(lancamentos);
  const TField imposto = lancamentos_["TipoImposto"];
  for (lancamentos.First(); !lancamentos.Eof(); lancamentos.Next()) {
    const int listado = ImpostoListado(de.TipoImposto.AsInteger());
    // The sum is tested, so a base of 100 with a tax of -100 is left out like two zeros.
    if (listado == 0 || de.BaseImposto.AsCurrency() + de.ValorImposto.AsCurrency() == Currency()) continue;
    if (operacoes.FindKey({de.CodigoOperacaoFis.Value()}) && operacoes["CodigoGruOperacaoFis"].AsInteger() == kNaoLista) continue;
    lancamentos_.Append();
    CopiarRegistro(lancamentos, lancamentos_);
    // Replaces the copied tax, so that taxes which share a column are sorted and totalled
    // together.
    imposto.SetValue(listado);
    lancamentos_.Post();
  }
  lancamentos_.SetIndexFieldNames("TipoImposto;CodigoOperacaoFis;" + Join(grupos_, ";"), decrescentes_);
  lancamento_ = MapearFields<TMapLancamento>(lancamentos_);
  // Same order as the index after the tax, because ImprimirGrupo compares these fields by
  // position.
  chaves_ = {lancamento_.CodigoOperacaoFis};
  for (const std::string& grupo : grupos_) chaves_.push_back(lancamentos_[grupo]);
}

void TListagemOperacoes::Imprimir() {
  for (lancamentos_.First(); !lancamentos_.Eof();) {
    const std::string operacao = lancamento_.CodigoOperacaoFis.AsString();
    ImprimirTitulo(operacao, operacoes_->FindKey({operacao}) ? (*operacoes_)["DescrOperacaoFis"].AsString() : "");
    ImprimirGrupo({operacao});
  }
  livro_.ImprimirSeCouber(SecaoFim());
}

// With one group column, {"11404"} is shorter than chaves_ and calls itself with {"11404", "SC"},
// which has full length and prints the postings.
TTotalImposto TListagemOperacoes::ImprimirGrupo(const TStrings& grupo) {
  const bool da_operacao = grupo.size() == 1;
  const int imposto = lancamento_.TipoImposto.AsInteger();
  const auto continua = [&] {
    // The tax is compared too: the same operation under the next tax gets a title and total of its
    // own.
    return !lancamentos_.Eof() && lancamento_.TipoImposto.AsInteger() == imposto &&
           std::ranges::equal(grupo, chaves_ | std::views::take(grupo.size()), {}, {}, &TField::AsString);
  };
  TTotalImposto total;
  while (continua()) {
    if (grupo.size() < chaves_.size()) {
      TStrings menor = grupo;
      menor.push_back(chaves_[grupo.size()].AsString());
      total += ImprimirGrupo(menor);
    } else {
      ImprimirLancamento(lancamento_);
      total += {.BaseCalculo = lancamento_.BaseImposto.AsCurrency(), .ValorImposto = lancamento_.ValorImposto.AsCurrency()};
      lancamentos_.Next();
    }
  }
  // Groups that print no total still return it for the level above.
  if (da_operacao || imposto == kSubTribut) ImprimirTotal(grupo, total);
  return total;
}
