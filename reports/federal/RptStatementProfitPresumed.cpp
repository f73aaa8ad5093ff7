// Statement of presumed profit: PIS/Pasep, COFINS, IRPJ and CSLL of each company over its closed periods.
#include "reports/shared/periodstatement.h"

namespace RptStatementProfitPresumed {

constexpr int kTituloImposto[] = {13, 14, 13};
enum { Todos = 0, PisCofins = 5, IRPJCSLL = 6 };  // choices of several taxes; the others are those of one tax
constexpr const char* kImpostos[] = {"PIS/Pasep", "COFINS", "IRPJ", "CSLL"};

std::vector<int> ImpostosDaEscolha(int escolha) {
  switch (escolha) {
    case Todos: return {1, 2, 3, 4};
    case PisCofins: return {1, 2};
    case IRPJCSLL: return {3, 4};
    default: return {escolha};
  }
}

class TRptStatementProfitPresumed : public TDemonstrativoPeriodos {
 public:
  explicit TRptStatementProfitPresumed(TnrwReport& report)
      : TDemonstrativoPeriodos(report, "TkTaxDPGerarLucroPresumido", {kLucroPresumido, kPresumidoPisCofins, kPresumidoIRPJCSLL}) {}
  std::string Versao() const override { return "[versao: 1.1.6.0]"; }
  void ImprimirInterno() override;
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  void LerParametros() override;
  void ImprimirApurado(const TDatasPeriodo& apurado) override;
  void ImprimirImposto(int imposto);
  void ImprimirLinhaSimples(bool titulo) const override;

  std::vector<int> FImpostos;
  bool FQuebra = false;
  bool FPrimeiraLinha = true;  // of the selection, among those with closed periods
};

void TRptStatementProfitPresumed::DoParamChange(TObject*, TnpqParamItem& item) {
  if (!SameText(item.Name(), "pTipoImposto")) return;
  TnpqPowerParam& form = Relatorio().GetParams();
  const bool varios = ImpostosDaEscolha(RepParamInteger("pTipoImposto")).size() > 1;
  form.EdEnabledRequiredField("pQuebra", varios);
}

// The layout shows the name of the tax in the place of the parameter, and the subtitle once. The next print finds
// both as they were.
void TRptStatementProfitPresumed::ImprimirInterno() {
  const TScopedValores restaurar(*this, {"pTipoImposto", "RSubTitulo"});
  TDemonstrativoPeriodos::ImprimirInterno();
}

void TRptStatementProfitPresumed::LerParametros() {
  TDemonstrativoPeriodos::LerParametros();
  FImpostos = ImpostosDaEscolha(RepParamInteger("pTipoImposto"));
  FQuebra = FImpostos.size() > 1 && RepParamBoolean("pQuebra");  // a disabled editor keeps its value
  FPrimeiraLinha = true;
  for (const auto nome : {"pDetalhar", "pOcultar"}) FDM.SetParam(nome, RepParam(nome));
}

void TRptStatementProfitPresumed::ImprimirApurado(const TDatasPeriodo&) {
  for (const int imposto : FImpostos) ImprimirImposto(imposto);
  FPrimeiraLinha = false;
}

void TRptStatementProfitPresumed::ImprimirImposto(int imposto) {
  FDM.SetParam("pTipoImposto", imposto);
  if (!Calcular()) return;
  // Taxes that share a page are named above their lines, not in its header.
  const bool juntos = FImpostos.size() > 1 && !FQuebra && !FImpFichaIndiv;
  if (const std::string nome = TextoPorNumero(kImpostos, imposto); !nome.empty()) {
    RepParam("pTipoImposto", nome);
    RepParam("pImposto", juntos ? "" : nome);
  }
  if (FQuebra && !FPrimeiraLinha) {
    RepEndOfPage(true);
    Relatorio().SetPageNo(0);
  }
  MostrarPeriodo();
  if (juntos)
    for (const int secao : kTituloImposto) ImprimirComSeguinte(secao);
  ImprimirLinhas();
  if (FQuebra) RepEndOfPage(true);
}

void TRptStatementProfitPresumed::ImprimirLinhaSimples(bool titulo) const {
  TDemonstrativoPeriodos::ImprimirLinhaSimples(titulo);
  RepParam("RSubTitulo", "");
}

ReportClass<TRptStatementProfitPresumed> FClassDll;

}  // namespace RptStatementProfitPresumed
