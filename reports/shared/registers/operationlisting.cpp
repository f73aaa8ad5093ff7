/*
 * Lists postings by fiscal operation, with totals by state and operation. Separar copies the
 * postings worth listing into a table of its own and sorts it; Imprimir then walks that table in
 * groups. Separar has to run first, and its operacoes must stay alive until printing ends, because
 * only a pointer to them is kept.
 */
#include "reports/shared/registers/operationlisting.h"

void TListagemOperacoes::Separar(TnClientDataSet& lancamentos, TnClientDataSet& operacoes) {
  constexpr int kNaoLista = 24;  // a group of operations that the registers leave out
  operacoes_ = &operacoes;
  // Both this loop and ImprimirOperacao search the operations by this key.
  operacoes.SetIndexFieldNames("CodigoOperacaoFis");
  lancamentos_.SetFilter("");
  lancamentos_.CreateDataSet(lancamentos.FieldDefs());
  const auto de = MapearFields<TMapLancamento>(lancamentos);
  for (lancamentos.First(); !lancamentos.Eof(); lancamentos.Next()) {
    if (de.BaseImposto.AsCurrency() + de.ValorImposto.AsCurrency() == Currency()) continue;
    // A posting whose operation isn't found stays in the list; it later prints with an empty
    // description.
    if (operacoes.FindKey({de.CodigoOperacaoFis.Value()}) && operacoes["CodigoGruOperacaoFis"].AsInteger() == kNaoLista) continue;
    lancamentos_.Append();
    CopiarRegistro(lancamentos, lancamentos_);
    lancamentos_.Post();
  }
  // The groups below are runs of equal neighbours, so they depend on this order.
  lancamentos_.SetIndexFieldNames("TipoImposto;CodigoOperacaoFis;SiglaEstado");
  lancamento_ = MapearFields<TMapLancamento>(lancamentos_);
}

void TListagemOperacoes::Imprimir() {
  // No step here: ImprimirOperacao moves past the rows that it prints.
  for (lancamentos_.First(); !lancamentos_.Eof();) ImprimirOperacao();
}

void TListagemOperacoes::ImprimirOperacao() {
  const std::string operacao = lancamento_.CodigoOperacaoFis.AsString();
  // Tests for the end first, and compares with a copy of the code because lancamento_ follows the
  // current row.
  const auto continua = [&] { return !lancamentos_.Eof() && lancamento_.CodigoOperacaoFis.AsString() == operacao; };
  ImprimirTitulo(operacao, operacoes_->FindKey({operacao}) ? (*operacoes_)["DescrOperacaoFis"].AsString() : "");
  TTotalImposto da_operacao;
  while (continua()) {
    const int imposto = lancamento_.TipoImposto.AsInteger();
    const std::string estado = lancamento_.SiglaEstado.AsString();
    TTotalImposto do_estado;
    // Its first row always matches, as the keys were just read from it, so each turn of the outer
    // loop moves on.
    for (; continua() && lancamento_.TipoImposto.AsInteger() == imposto && lancamento_.SiglaEstado.AsString() == estado; lancamentos_.Next()) {
      ImprimirLancamento(lancamento_);
      do_estado.BaseCalculo += lancamento_.BaseImposto.AsCurrency();
      do_estado.ValorImposto += lancamento_.ValorImposto.AsCurrency();
    }
    // Only substitution tax shows a total by state, but the amounts of every state go into the
    // operation's total.
    if (imposto == kSubTribut) ImprimirTotalEstado(estado, do_estado);
    da_operacao += do_estado;
  }
  ImprimirTotalOperacao(operacao, da_operacao);
}
