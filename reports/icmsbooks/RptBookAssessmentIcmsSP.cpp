// ICMS assessment book of São Paulo: the credits stand under the entries, the debits under the exits, the balance last.
#include "reports/shared/books/stateicmsbook.h"

namespace RptBookAssessmentIcmsSP {

constexpr int kFimEstado = 16;
constexpr int kSemQuebra = 1 << 30;

struct TBloco {
  const char* Titulo;
  std::vector<TFaixa> Operacoes;
};
const TBloco kSaldos{"Apuração dos Saldos", {{17055, 17070}, {17550, 17550}}};

struct TDirecao {
  const char* Resultado;
  const char* Titulo;
  const char* Operacao;
  const char* Imposto;
  const char* TotalGeral;
  TBloco Bloco;
};
const TDirecao kEntradas{"cdsEntrada", "Entradas", "Crédito", "Creditado", "Total Geral Entradas",
                             {"Crédito do Imposto", {{17025, 17050}, {17230, 17469}, {17520, 17549}}}};
const TDirecao kSaidas{"cdsSaida", "Saídas", "Débito", "Debitado", "Total Geral Saídas",
                           {"Débito do Imposto", {{17005, 17020}, {17100, 17229}, {17470, 17519}}}};

class TRptBookAssessmentIcmsSP : public TLivroICMSEstado {
 public:
  explicit TRptBookAssessmentIcmsSP(TnrwReport& report)
      : TLivroICMSEstado(report, {.Estado = "SP",
                                  .Provedor = "TkTaxDPGerarICMSSP",
                                  .LinhaLivre = kSemQuebra,
                                  .Destaques = false,
                                  .TitulosTributos = TTributosPorEstado::kEspacados,
                                  .FimTributos = kFimEstado}) {
    FConfig.AvisarDiasAnteriores = true;
    FConfig.PaginaRiscada.Fim = kFimBloco;
  }
  std::string Versao() const override { return "[versao: 1.1.88.0]"; }

 private:
  void IniciarEstab() override;
  void ImprimirPeriodo() override;
  void Apurar();
  void ImprimirMovimento() override;
  void ListarDirecao(const TDirecao& direcao);
  TLinhasCFOP LerMovimento(TnClientDataSet& movimento);
  void ImprimirApuracao() override;
  void ImprimirBlocoResumo(const TBloco& bloco);
  void ImprimirTributos() override;

  TTabelaCFOP FCFOPs;
};

void TRptBookAssessmentIcmsSP::IniciarEstab() {
  TLivroICMSEstado::IniciarEstab();
  FCFOPs.Carregar(FCodigoEmpresa, FCodigoEstab);
}

void TRptBookAssessmentIcmsSP::ImprimirPeriodo() {
  Apurar();
  ImprimirMovimento();
  ImprimirApuracao();
  ImprimirTributos();
}

void TRptBookAssessmentIcmsSP::Apurar() {
  const TnOpcaoFiscal opcao("ControleICMSSP", FCodigoEmpresa, FCodigoEstab, FPeriodo.Fim);
  FDM.SetParam("pDataInicialEspec", FPeriodo.DataInicial);
  FDM.SetParam("pDataFinalEspec", FPeriodo.DataFinal);
  FDM.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  FDM.SetParam("pCodigoEstab", FCodigoEstab);
  FDM.SetParam("pDeduzSTeIPI", opcao.AsBoolean("DeduzSTeIPI"));
  FDM.Executar();
}

// --- Entries and exits ---

void TRptBookAssessmentIcmsSP::ImprimirMovimento() {
  if (FDM.FindComponent(kEntradas.Resultado).IsEmpty() && FDM.FindComponent(kSaidas.Resultado).IsEmpty()) return ImprimirGrades({});
  ListarDirecao(kEntradas);
  ListarDirecao(kSaidas);
}

void TRptBookAssessmentIcmsSP::ListarDirecao(const TDirecao& direcao) {
  TnClientDataSet& movimento = FDM.FindComponent(direcao.Resultado);
  if (movimento.IsEmpty()) return;
  const bool separados = FImpMovimento == kSeparados;
  if (separados) RepEndOfPage(true);
  RepParam("pTipoMovimento", separados ? direcao.Titulo : kTituloConjunto);
  IniciarGrade(direcao.Operacao, direcao.Imposto);
  const TGradeCFOP grade(*this, {.Linha = kLinhaGrade, .Rotulo = "pDescrCFOP", .Medida = {kLinhaGrade}, .DescricaoInteira = true});
  grade.Imprimir(LerMovimento(movimento), direcao.TotalGeral);
  ImprimirBlocoResumo(direcao.Bloco);
}

TLinhasCFOP TRptBookAssessmentIcmsSP::LerMovimento(TnClientDataSet& movimento) {
  TLinhasCFOP linhas = LerLinhas(movimento, {.Codigo = "CodigoCFOP",
                                             .Valores = {"ValorContabil", "BaseCalculo", "ValorImposto", "ValorIsentas", "ValorOutros"},
                                             .Tipo = "TipoRegistro",
                                             .Omitidos = {1, 4}});
  FCFOPs.Descrever(linhas);
  return linhas;
}

// --- Assessment ---

void TRptBookAssessmentIcmsSP::ImprimirApuracao() {
  RepParam("pTipoMovimento", "");
  ImprimirBlocoResumo(kSaldos);
}

void TRptBookAssessmentIcmsSP::ImprimirBlocoResumo(const TBloco& bloco) {
  TnClientDataSet& linhas = FDM.FindComponent("cdsProp");
  if (linhas.IsEmpty()) return;
  RepetirTitulos({});
  ImprimirCabecalhoResumo(bloco.Titulo);
  RepetirTitulos({kTituloBloco, kFimBloco});
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    const int operacao = linhas["CodigoOperacao"].AsInteger();
    if (std::any_of(bloco.Operacoes.begin(), bloco.Operacoes.end(), [=](const TFaixa& faixa) { return faixa.Contem(operacao); }))
      ImprimirLinhaBloco(linhas["Descricao"].AsString(), Dinheiro(linhas["Valor"].AsFloat()));
  }
}

void TRptBookAssessmentIcmsSP::ImprimirTributos() {
  RepetirTitulos({});
  FTributos.SetImprimirSubstTrib(RepParamBoolean("pImprimirApuracaoST"));
  FTributos.Imprimir(FConfigEstado.Estado, FCodigoEmpresa, FCodigoEstab, FPeriodo.Inicio, FPeriodo.Fim);
}

ReportClass<TRptBookAssessmentIcmsSP> FClassDll;

}  // namespace RptBookAssessmentIcmsSP
