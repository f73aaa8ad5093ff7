#include "reports/books/RptBookIn/complementary.h"

namespace RptBookIn {

constexpr int kFimLista = 27, kMedida = 22;

void TComplementares::Separar(TnClientDataSet& lancamentos, TnClientDataSet& operacoes, const std::string& estado) {
  constexpr int kNaoLista = 24;  // a group of operations that the book leaves out
  operacoes_ = &operacoes;
  operacoes.SetIndexFieldNames("CodigoOperacaoFis");
  lancamentos.SetFilter(FiltroComplementares(estado));
  lancamentos_.SetFilter("");
  lancamentos_.CreateDataSet(lancamentos.FieldDefs());
  const auto de = MapearFields<TMapLancamento>(lancamentos);
  for (lancamentos.First(); !lancamentos.Eof(); lancamentos.Next()) {
    if (de.BaseImposto.AsCurrency() + de.ValorImposto.AsCurrency() == Currency()) continue;
    if (operacoes.FindKey({de.CodigoOperacaoFis.Value()}) && operacoes["CodigoGruOperacaoFis"].AsInteger() == kNaoLista) continue;
    lancamentos_.Append();
    CopiarRegistro(lancamentos, lancamentos_);
    lancamentos_.Post();
  }
  lancamentos_.SetIndexFieldNames("TipoImposto;CodigoOperacaoFis;SiglaEstado");
  lancamento_ = MapearFields<TMapLancamento>(lancamentos_);
}

void TComplementares::Imprimir() {
  for (lancamentos_.First(); !lancamentos_.Eof();) ImprimirOperacao();
  if (Grafico()) livro_.RepPrintSection(kFimLista);
}

// The postings of one operation; those of substitution tax have a total for each state.
void TComplementares::ImprimirOperacao() {
  const std::string operacao = lancamento_.CodigoOperacaoFis.AsString();
  const auto continua = [&] { return !lancamentos_.Eof() && lancamento_.CodigoOperacaoFis.AsString() == operacao; };
  ImprimirTitulo(operacao);
  TTotalImposto da_operacao;
  while (continua()) {
    const int imposto = lancamento_.TipoImposto.AsInteger();
    const std::string estado = lancamento_.SiglaEstado.AsString();
    TTotalImposto do_estado;
    for (; continua() && lancamento_.TipoImposto.AsInteger() == imposto && lancamento_.SiglaEstado.AsString() == estado; lancamentos_.Next()) {
      ImprimirLancamento();
      do_estado.BaseCalculo += lancamento_.BaseImposto.AsCurrency();
      do_estado.ValorImposto += lancamento_.ValorImposto.AsCurrency();
    }
    if (imposto == kSubTribut) ImprimirTotal("*** Total Estado " + estado, do_estado);
    da_operacao += do_estado;
  }
  ImprimirTotal("*** Total Operação " + operacao, da_operacao);
}

void TComplementares::ImprimirTitulo(const std::string& operacao) {
  const std::string descricao = operacoes_->FindKey({operacao}) ? (*operacoes_)["DescrOperacaoFis"].AsString() : "";
  if (!Grafico()) ImprimirBranco();
  linha_.ImprimirTexto(operacao + " " + descricao);
  ImprimirBranco();
}

void TComplementares::ImprimirLancamento() {
  if (!livro_.Relatorio().CanPrintSection(kMedida)) {
    if (Grafico()) livro_.RepPrintSection(kFimLista);
    livro_.RepEndOfPage(true);
  }
  linha_.Limpar();
  linha_.Preencher(lancamento_);
  livro_.RepParam("pBaseCalculo", TextoValor(lancamento_.BaseImposto.AsCurrency()));
  livro_.RepParam("pValorImposto", linha_.TextoImposto(lancamento_.ValorImposto.AsCurrency()));
  livro_.RepParam("pAliquota", TextoValor(lancamento_.AliqImposto.AsCurrency(), ""));
  linha_.IniciarPagina();  // no rule between these lines
  linha_.IniciarDocumento(lancamento_);
  linha_.Imprimir();
  linha_.ImprimirPendentes();
}

void TComplementares::ImprimirTotal(const std::string& titulo, const TTotalImposto& total) const {
  linha_.ImprimirTotal(titulo, TextoValor(total.BaseCalculo), linha_.TextoImposto(total.ValorImposto));
  linha_.ImprimirTexto();
}

void TComplementares::ImprimirBranco() const {
  if (livro_.Relatorio().CanPrintSection(TLinhaDocumento::kSeguinte)) linha_.ImprimirTexto();
}

}  // namespace RptBookIn
