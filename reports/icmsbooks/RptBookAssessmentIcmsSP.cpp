// ICMS assessment book of São Paulo: the credits stand under the entries, the debits under the exits, the balance last.
#include "reports/shared/books/continuousbook.h"

namespace RptBookAssessmentIcmsSP {

constexpr int kFimEstado = 16;
constexpr int kSemQuebra = 1 << 30;

struct TBloco {
  const char* Titulo;
  std::vector<TFaixa> Operacoes;
};
const TBloco kSaldos{"Apuração dos Saldos", {{17055, 17070}, {17550, 17550}}};
const TBloco kCreditos{"Crédito do Imposto", {{17025, 17050}, {17230, 17469}, {17520, 17549}}};
const TBloco kDebitos{"Débito do Imposto", {{17005, 17020}, {17100, 17229}, {17470, 17519}}};

class TRptBookAssessmentIcmsSP : public TLivroICMSContinuo {
 public:
  explicit TRptBookAssessmentIcmsSP(TnrwReport& report)
      : TLivroICMSContinuo(report, {.Estado = "SP",
                                    .Provedor = "TkTaxDPGerarICMSSP",
                                    .LinhaLivre = kSemQuebra,
                                    .Destaques = false,
                                    .TitulosTributos = TTributosPorEstado::kEspacados,
                                    .FimTributos = kFimEstado}) {}
  std::string Versao() const override { return "[versao: 1.1.88.0]"; }

 private:
  void Apurar() override;
  void ImprimirMovimento() override;
  void ListarDirecao(const char* movimento, const TDirecaoGrade& direcao, const TBloco& bloco);
  void ImprimirApuracao() override { ImprimirBlocoResumo(kSaldos); }
  void ImprimirBlocoResumo(const TBloco& bloco);
  void ImprimirTributos() override;
};

void TRptBookAssessmentIcmsSP::Apurar() {
  const TnOpcaoFiscal opcao("ControleICMSSP", FCodigoEmpresa, FCodigoEstab, FPeriodo.Fim);
  FDM.SetParam("pDataInicialEspec", FPeriodo.DataInicial);
  FDM.SetParam("pDataFinalEspec", FPeriodo.DataFinal);
  FDM.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  FDM.SetParam("pCodigoEstab", FCodigoEstab);
  FDM.SetParam("pDeduzSTeIPI", opcao.AsBoolean("DeduzSTeIPI"));
  FDM.Executar();
}

void TRptBookAssessmentIcmsSP::ImprimirMovimento() {
  constexpr const char* kMovimentoEntradas = "cdsEntrada";
  constexpr const char* kMovimentoSaidas = "cdsSaida";
  if (FDM.FindComponent(kMovimentoEntradas).IsEmpty() && FDM.FindComponent(kMovimentoSaidas).IsEmpty()) return ImprimirGrades({});
  ListarDirecao(kMovimentoEntradas, kEntradas, kCreditos);
  ListarDirecao(kMovimentoSaidas, kSaidas, kDebitos);
}

void TRptBookAssessmentIcmsSP::ListarDirecao(const char* movimento, const TDirecaoGrade& direcao, const TBloco& bloco) {
  if (FDM.FindComponent(movimento).IsEmpty()) return;
  ImprimirDirecao(direcao, LerMovimento(movimento, {.Codigo = "CodigoCFOP",
                                                    .Valores = {"ValorContabil", "BaseCalculo", "ValorImposto", "ValorIsentas", "ValorOutros"},
                                                    .Tipo = "TipoRegistro",
                                                    .Omitidos = {1, 4}}));
  ImprimirBlocoResumo(bloco);
}

void TRptBookAssessmentIcmsSP::ImprimirBlocoResumo(const TBloco& bloco) {
  TnClientDataSet& linhas = FDM.FindComponent("cdsProp");
  if (linhas.IsEmpty()) return;
  AbrirResumo(bloco.Titulo);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    const int operacao = linhas["CodigoOperacao"].AsInteger();
    if (std::any_of(bloco.Operacoes.begin(), bloco.Operacoes.end(), [=](const TFaixa& faixa) { return faixa.Contem(operacao); }))
      ImprimirLinhaBloco(linhas["Descricao"].AsString(), Dinheiro(linhas["Valor"].AsFloat()));
  }
}

void TRptBookAssessmentIcmsSP::ImprimirTributos() {
  FTributos.SetImprimirSubstTrib(RepParamBoolean("pImprimirApuracaoST"));
  FTributos.Imprimir(FConfigEstado.Estado, FCodigoEmpresa, FCodigoEstab, FPeriodo.Inicio, FPeriodo.Fim);
}

ReportClass<TRptBookAssessmentIcmsSP> FClassDll;

}  // namespace RptBookAssessmentIcmsSP
