// ICMS assessment book of São Paulo: the credits stand under the entries, the debits under the exits, the balance last.
#include "reports/icmsbooks/continuousbook.h"
#include "reports/shared/wrappedtext.h"

namespace RptBookAssessmentIcmsSP {

constexpr int kFimEstado = 16;

struct TResumo {
  const char* Titulo;
  std::vector<TFaixa> Operacoes;
};
const TResumo kSaldos{"Apuração dos Saldos", {{17055, 17070}, {17550, 17550}}};
const TResumo kCreditos{"Crédito do Imposto", {{17025, 17050}, {17230, 17469}, {17520, 17549}}};
const TResumo kDebitos{"Débito do Imposto", {{17005, 17020}, {17100, 17229}, {17470, 17519}}};

class TRptBookAssessmentIcmsSP : public TLivroICMSContinuo {
 public:
  explicit TRptBookAssessmentIcmsSP(TnrwReport& report)
      : TLivroICMSContinuo(report, {.Estado = "SP", .Provedor = "TkTaxDPGerarICMSSP", .Destaques = false, .LinhaLivre = kSemQuebra}) {}
  std::string Versao() const override { return "[versao: 1.1.88.0]"; }

 private:
  void Apurar() override;
  void ImprimirMovimento() override;
  void ListarDirecao(const char* movimento, const TDirecaoGrade& direcao, const TResumo& resumo);
  void ImprimirApuracao() override { ImprimirResumo(kSaldos); }
  void ImprimirResumo(const TResumo& resumo);
  void ImprimirTributos() override;

  TTributosPorEstado FPaginasEstados{
      *this,
      {.Titulos = TTributosPorEstado::kEspacados,
       .SecoesTitulo = {kTituloBloco},
       .Linha = kLinhaBloco,
       .Fim = kFimEstado,
       .ImprimirLinha = [this](const std::string& texto, const std::string& valor) { ImprimirLinhaTributo(texto, valor); },
       .IgnorarIcmsDifa = true}};
};

void TRptBookAssessmentIcmsSP::Apurar() {
  const TnOpcaoFiscal opcao("ControleICMSSP", FCodigoEmpresa, FCodigoEstab, FPeriodo.Ativo.Final);
  FDM.SetParam("pDataInicialEspec", FPeriodo.Apurado.Inicial);
  FDM.SetParam("pDataFinalEspec", FPeriodo.Apurado.Final);
  FDM.SetEstab(FCodigoEmpresa, FCodigoEstab);
  FDM.SetParam("pDeduzSTeIPI", opcao.AsBoolean("DeduzSTeIPI"));
  FDM.Executar();
}

void TRptBookAssessmentIcmsSP::ImprimirMovimento() {
  constexpr const char* kMovimentoEntradas = "cdsEntrada";
  constexpr const char* kMovimentoSaidas = "cdsSaida";
  if (FDM.FindComponent(kMovimentoEntradas).IsEmpty() && FDM.FindComponent(kMovimentoSaidas).IsEmpty()) return ImprimirGrades({});
  ListarDirecao(kMovimentoEntradas, kEntradasCorridas, kCreditos);
  ListarDirecao(kMovimentoSaidas, kSaidasCorridas, kDebitos);
}

void TRptBookAssessmentIcmsSP::ListarDirecao(const char* movimento, const TDirecaoGrade& direcao, const TResumo& resumo) {
  if (FDM.FindComponent(movimento).IsEmpty()) return;
  constexpr bool kTotaisEmNegrito = false;
  const TLinhasCFOP linhas =
      LerLinhasDescritas(movimento, {.Codigo = "CodigoCFOP",
                                     .Valores = {"ValorContabil", "BaseCalculo", "ValorImposto", "ValorIsentas", "ValorOutros"},
                                     .Tipo = "TipoRegistro",
                                     .Omitidos = {1, 4}});
  ImprimirDirecao(direcao, linhas, kTotaisEmNegrito);
  ImprimirResumo(resumo);
}

void TRptBookAssessmentIcmsSP::ImprimirResumo(const TResumo& resumo) {
  TnClientDataSet& linhas = FDM.FindComponent("cdsProp");
  if (linhas.IsEmpty()) return;
  AbrirResumo(resumo.Titulo);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    const int operacao = linhas["CodigoOperacao"].AsInteger();
    if (std::any_of(resumo.Operacoes.begin(), resumo.Operacoes.end(), [=](const TFaixa& faixa) { return faixa.Contem(operacao); }))
      ImprimirLinhaBloco(linhas["Descricao"].AsString(), Dinheiro(linhas["Valor"].AsFloat()));
  }
}

void TRptBookAssessmentIcmsSP::ImprimirTributos() {
  FPaginasEstados.SetImprimirSubstTrib(RepParamBoolean("pImprimirApuracaoST"));
  FPaginasEstados.Imprimir(FConfigEstado.Estado, FCodigoEmpresa, FCodigoEstab, FPeriodo.Ativo);
}

ReportClass<TRptBookAssessmentIcmsSP> FClassDll;

}  // namespace RptBookAssessmentIcmsSP
