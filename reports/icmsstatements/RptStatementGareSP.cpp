// Payment documents (GARE) of São Paulo for the selected tax debits, each in as many copies as asked for. Interest and
// fine are computed for a payment date, or are those stored with the debit.
#include "platform/apphelpers/garesp.h"
#include "platform/platform.h"

namespace RptStatementGareSP {

struct TMapDebito {
  MAP_FIELDS(CodigoImposto, VariacaoImposto, ValorDebito, DataVencimento, Prevvalorjuros, Prevvalormulta)
};

constexpr int kDocumento = 8, kEntreVias = 9;

class TRptStatementGareSP : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  void ValidarDado();
  void ImprimirVias();
  void CarregarJurosMulta(const TMapDebito& debito);
  std::optional<TJurosMulta> CalcularJurosMulta(const TMapDebito& debito) const;

  bool FImprime = true;  // the page takes a second copy
  int FQtdeRegistro = 0;
  bool FCalcularJurosMulta = false;
};

void TRptStatementGareSP::DoParamChange(TObject*, TnpqParamItem& item) {
  if (!SameText(item.Name(), "pCalcularMultaJuros")) return;
  TnpqPowerParam& form = Relatorio().GetParams();
  const bool calcula = form.EdFindFieldControl("pCalcularMultaJuros").GetAsString() == "1";
  form.EdEnabledRequiredField("pDataPagamento", calcula);
}

void TRptStatementGareSP::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  ValidarDado();
  FImprime = true;
  const TScopedEvent depois_da_pagina(Relatorio().OnAfterPage, [this] { FImprime = true; });
  const auto debito = MapearFields<TMapDebito>(selecao);
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    CarregarJurosMulta(debito);
    const std::string codigo = debito.CodigoImposto.AsString();
    const int tamanho = Length(codigo);
    RepParam("pImpostoCompleto",
             PreencherEsquerda(tamanho > 3 ? Copy(codigo, 1, tamanho - 3) : codigo, 3, "0") + " - " + debito.VariacaoImposto.AsString());
    ImprimirVias();
  }
}

void TRptStatementGareSP::ValidarDado() {
  FCalcularJurosMulta = RepParam("pCalcularMultaJuros") == "1";
  FQtdeRegistro = RepParamInteger("pQtdeVia");
  if (FQtdeRegistro <= 0) throw Exception("A quantidade de Vias Informada deverá ser maior que zero");
}

// Two copies share a page; the next debit begins a new one.
void TRptStatementGareSP::ImprimirVias() {
  for (int via = 1; via <= FQtdeRegistro; ++via) {
    RepPrintSection(kDocumento);
    if (via < FQtdeRegistro && FImprime) {
      ImprimirSeCouber(kEntreVias);
      FImprime = false;
    } else {
      RepEndOfPage(true);
    }
  }
}

// After a computation has failed, the stored amounts serve the rest of the print.
void TRptStatementGareSP::CarregarJurosMulta(const TMapDebito& debito) {
  std::optional<TJurosMulta> valores;
  if (FCalcularJurosMulta) valores = CalcularJurosMulta(debito);
  FCalcularJurosMulta = valores.has_value();
  if (!valores) valores = {debito.Prevvalorjuros.AsFloat(), debito.Prevvalormulta.AsFloat()};
  RepParam("pValorJuros", FormatFloat("0.00", valores->Juros));
  RepParam("pValorMulta", FormatFloat("0.00", valores->Multa));
}

std::optional<TJurosMulta> TRptStatementGareSP::CalcularJurosMulta(const TMapDebito& debito) const {
  try {
    return TCalculadoraGareSP::Calcular(debito.ValorDebito.AsFloat(), debito.DataVencimento.AsDateTime(),
                                        Relatorio().GetParams().Param("pDataPagamento").GetAsDate());
  } catch (const Exception& erro) {
    ShowMessage(std::string(erro.what()) + "\r\nJuros e Multas serão carregados do lançamento de débito.");
    return {};
  }
}

ReportClass<TRptStatementGareSP> FClassDll;

}  // namespace RptStatementGareSP
