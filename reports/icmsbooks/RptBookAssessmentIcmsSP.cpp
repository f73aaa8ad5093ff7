// ICMS assessment book of São Paulo: the credits stand under the entries, the debits under the exits, the balance last.
#include "reports/icmsbooks/continuousbook.h"
#include "reports/shared/wrappedtext.h"

namespace RptBookAssessmentIcmsSP {

// Passed to FPaginasEstados as its closing section; the summaries don't use it.
constexpr int kFimEstado = 16;

// A summary is a title and a choice of operations: all three read the same rows of cdsProp and
// differ in the codes they let through.
struct TResumo {
  const char* Titulo;
  std::vector<TFaixa> Operacoes;

  // One matching range is enough. A range of a single code, such as 17550 to 17550, relies on both
  // ends being included.
  bool Contem(int operacao) const {
    return std::any_of(Operacoes.begin(), Operacoes.end(), [=](const TFaixa& faixa) { return faixa.Contem(operacao); });
  }
};
// The ranges of the three summaries don't overlap, so no row prints in two of them: 17229 is a
// debit, 17230 a credit, 17469 still a credit and 17470 a debit again. A code in a gap, such as
// 17052, prints in none, so a new operation needs a range here.
const TResumo kSaldos{"Apuração dos Saldos", {{17055, 17070}, {17550, 17550}}};
const TResumo kCreditos{"Crédito do Imposto", {{17025, 17050}, {17230, 17469}, {17520, 17549}}};
const TResumo kDebitos{"Débito do Imposto", {{17005, 17020}, {17100, 17229}, {17470, 17519}}};

class TRptBookAssessmentIcmsSP : public TLivroICMSContinuo {
 public:
  explicit TRptBookAssessmentIcmsSP(TnrwReport& report)
      : TLivroICMSContinuo(report, {.Estado = "SP", .Provedor = "TkTaxDPGerarICMSSP", .Destaques = false, .LinhaLivre = kSemQuebra}) {}
  std::string Versao() const override { return "[versao: 1.1.88.0]"; }

 private:
  void ApurarPeriodo() override;
  TMovimentoCFOP LerMovimento() override { return {LerDirecao("cdsEntrada"), LerDirecao("cdsSaida")}; }
  TLinhasCFOP LerDirecao(const char* movimento);
  void ImprimirMovimento() override;
  void ListarDirecao(const TLinhasCFOP& linhas, const TDirecaoGrade& direcao, const TResumo& resumo);
  // Only the balance is left for this step, since ListarDirecao has already printed credits and
  // debits under their grids.
  void ImprimirApuracao() override { ImprimirResumo(kSaldos); }
  bool TemValor(const TResumo& resumo);
  void ImprimirResumo(const TResumo& resumo);
  void ImprimirTributos() override;

  // Its lines come back to this book through ImprimirLinhaTributo, so they look like those of the
  // other blocks.
  TTributosPorEstado FPaginasEstados{
      *this,
      {.Titulos = TTributosPorEstado::kEspacados,
       .SecoesTitulo = {kTituloBloco},
       .Linha = kLinhaBloco,
       .Fim = kFimEstado,
       .ImprimirLinha = [this](const std::string& texto, const std::string& valor) { ImprimirLinhaTributo(texto, valor); },
       .IgnorarIcmsDifa = true}};
};

void TRptBookAssessmentIcmsSP::ApurarPeriodo() {
  // The option is looked up with the last day of Ativo, while the provider gets the bounds of
  // Apurado.
  const TnOpcaoFiscal opcao("ControleICMSSP", FCodigoEmpresa, FCodigoEstab, FPeriodo.Ativo.Final);
  FDM.SetParam("pDataInicialEspec", FPeriodo.Apurado.Inicial);
  FDM.SetParam("pDataFinalEspec", FPeriodo.Apurado.Final);
  FDM.SetEstab(FCodigoEmpresa, FCodigoEstab);
  FDM.SetParam("pDeduzSTeIPI", opcao.AsBoolean("DeduzSTeIPI"));
  // Comes after all the parameters are set. The grids and the summaries then read cdsEntrada,
  // cdsSaida and cdsProp from this one run.
  FDM.Executar();
}

TLinhasCFOP TRptBookAssessmentIcmsSP::LerDirecao(const char* movimento) {
  return LerLinhasDescritas(movimento, {.Codigo = "CodigoCFOP",
                                        .Valores = {"ValorContabil", "BaseCalculo", "ValorImposto", "ValorIsentas", "ValorOutros"},
                                        .Tipo = "TipoRegistro",
                                        .Omitidos = {1, 4}});
}

void TRptBookAssessmentIcmsSP::ImprimirMovimento() {
  const TMovimentoCFOP movimento = LerMovimento();
  // The notice doesn't end the method: both directions are still tried, because cdsProp can hold
  // amounts in a month without entries or exits.
  if (movimento.Vazio()) ImprimirMesSemMovimento();
  ListarDirecao(movimento.Entradas, kEntradasCorridas, kCreditos);
  ListarDirecao(movimento.Saidas, kSaidasCorridas, kDebitos);
}

// Credits and debits can stand without a grid: a balance carried over has no entries.
void TRptBookAssessmentIcmsSP::ListarDirecao(const TLinhasCFOP& linhas, const TDirecaoGrade& direcao, const TResumo& resumo) {
  constexpr bool kTotaisEmNegrito = false;
  // A direction is left out only if it has neither lines nor an amount in its summary. With
  // amounts alone, the titles open without a grid and the summary follows; with lines, the grid
  // prints and the summary follows whether or not it has amounts.
  if (linhas.empty() && !TemValor(resumo)) return;
  if (linhas.empty()) IniciarSemGrade(direcao, kTituloGrade);
  else ImprimirDirecao(direcao, linhas, kTotaisEmNegrito);
  ImprimirResumo(resumo);
}

bool TRptBookAssessmentIcmsSP::TemValor(const TResumo& resumo) {
  TnClientDataSet& linhas = FDM.FindComponent("cdsProp");
  // The condition reads the row through the same dataset that is handed over. ImprimirResumo
  // begins at First, so it doesn't depend on where the cursor is left here.
  return TemQuantia(linhas, [&] { return resumo.Contem(linhas["CodigoOperacao"].AsInteger()); });
}

void TRptBookAssessmentIcmsSP::ImprimirResumo(const TResumo& resumo) {
  TnClientDataSet& linhas = FDM.FindComponent("cdsProp");
  // This asks about the whole dataset, not about this summary: if cdsProp has rows but none in
  // these ranges, the title still prints, with no lines below it.
  if (linhas.IsEmpty()) return;
  AbrirResumo(resumo.Titulo);
  for (linhas.First(); !linhas.Eof(); linhas.Next())
    if (resumo.Contem(linhas["CodigoOperacao"].AsInteger())) ImprimirLinhaBloco(linhas["Descricao"].AsString(), Dinheiro(linhas["Valor"].AsFloat()));
}

void TRptBookAssessmentIcmsSP::ImprimirTributos() {
  // Must come before Imprimir, which does the printing. The pages of the states are asked for
  // Ativo, unlike the assessment, which covers Apurado.
  FPaginasEstados.SetImprimirSubstTrib(RepParamBoolean("pImprimirApuracaoST"));
  FPaginasEstados.Imprimir(FConfigEstado.Estado, FCodigoEmpresa, FCodigoEstab, FPeriodo.Ativo);
}

ReportClass<TRptBookAssessmentIcmsSP> FClassDll;

}  // namespace RptBookAssessmentIcmsSP
