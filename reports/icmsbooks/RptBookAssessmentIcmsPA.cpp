// ICMS assessment book of Pará, from the tables of the state's return (DIEF).
#include "reports/icmsbooks/returnbook.h"
#include "reports/shared/operations.h"
#include "reports/shared/wrappedtext.h"

namespace RptBookAssessmentIcmsPA {

const TColunasCFOP kColunas{.Codigo = "CodigoCFOP",
                            .Valores = {"VlrContabil", "OperacaoImposto.BaseCalculo", "OperacaoImposto.ValorImposto", "OperacaoSemImposto.Isentas",
                                        "OperacaoSemImposto.Outras"},
                            .Descricao = "DesrCFOP",
                            .ContaCtb = "CodContabil"};

// A table of the assessment, with the other operations that the user has entered for it.
struct TQuadro {
  const char* Dados;
  const char* Titulo;
  TFaixa Operacoes;
};
constexpr TQuadro kQuadros[] = {
    {"cdsQ18", "DÉBITO DO IMPOSTO", {4325, 4365}}, {"cdsQ19", "CRÉDITO DO IMPOSTO", {4375, 4455}}, {"cdsQ20", "APURAÇÃO DOS SALDOS", {4460, 4490}}};

struct TLinhaQuadro {
  int Codigo, Tipo, Seq;
  std::string Descricao;
  double Valor;
};
constexpr int kSemZero = 2, kOutraOperacao = 10;  // types of lines

class TRptBookAssessmentIcmsPA : public TLivroDeclaracaoICMS {
 public:
  explicit TRptBookAssessmentIcmsPA(TnrwReport& report)
      : TLivroDeclaracaoICMS(report, {.Estado = "PA",
                                      .Provedor = "TkTaxDPGerarDIEF",
                                      .PodeFaltar = true,
                                      .LayoutTexto = true,
                                      .RepetirTitulos = false,
                                      .LinhaEmBranco = TGradeCFOP::TEmBranco::AntesDoTotalGeral,
                                      .OrdemDifal = "SIGLAESTADO;CODIGO"}) {}
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  void ImprimirBlocos() override;
  TLinhasCFOP LerQuadro11(const char* resultado);
  void ImprimirMovimento();
  void ImprimirAviso(const char* aviso) const;
  void ImprimirApuracao();
  std::vector<TLinhaQuadro> LerLinhasQuadro(const TQuadro& quadro);
  TStrings Quebrar(const TLinhaQuadro& linha) const;
  void AbrirEspaco(int linhas) const;
  void ImprimirLinha(const TLinhaQuadro& linha) const;
  void ImprimirInfoCompl();

  TConsulta curOutraOperacao{
      "select SEQ, VALOROUTRAOPERACAOFIS, OBSERVOUTRAOPERACAOFIS, CODIGOOPERACAOFIS from OUTRAOPERACAOICMSPA"
      " where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab and DATALCTOFIS between :pDataIni and :pDataFim",
      "CODIGOOPERACAOFIS;SEQ"};
};

void TRptBookAssessmentIcmsPA::ImprimirBlocos() {
  ImprimirMovimento();
  ImprimirApuracao();
  ImprimirInfoCompl();
}

// --- Entries and exits ---

TLinhasCFOP TRptBookAssessmentIcmsPA::LerQuadro11(const char* resultado) {
  TnClientDataSet& quadro = FDM->FindComponent(resultado);
  quadro.SetFilter("TIPO = 0");
  return LerLinhas(quadro, kColunas);
}

void TRptBookAssessmentIcmsPA::ImprimirMovimento() {
  const TLinhasCFOP entradas = LerQuadro11("cdsQ11Ent"), saidas = LerQuadro11("cdsQ11Sai");
  if (entradas.empty() && saidas.empty()) return ImprimirMesSemMovimento();
  if (!entradas.empty()) {
    ImprimirGrade(FDeclaracao.Entradas, entradas);
    if (saidas.empty() && !Separados()) ImprimirAviso("Saídas Sem Movimento");
    SepararGrades(!saidas.empty());
  } else if (Separados()) {
    ImprimirSemMovimento(FDeclaracao.Entradas);
  }
  if (!saidas.empty()) {
    ImprimirGrade(FDeclaracao.Saidas, saidas);
    if (entradas.empty() && !Separados()) ImprimirAviso("Entradas Sem Movimento");
    ImprimirSeCouber(kFim);
  } else if (Separados()) {
    ImprimirSemMovimento(FDeclaracao.Saidas);
  }
}

void TRptBookAssessmentIcmsPA::ImprimirAviso(const char* aviso) const {
  constexpr int kAviso = 17;
  RepPrintSection(kFim);
  RepParam("pTexto", aviso);
  RepPrintSection(kAviso);
}

// --- Assessment ---

void TRptBookAssessmentIcmsPA::ImprimirApuracao() {
  curOutraOperacao.Executar(Chave(FPeriodo.Ativo));
  bool iniciada = false;
  for (const TQuadro& quadro : kQuadros) {
    const std::vector<TLinhaQuadro> linhas = LerLinhasQuadro(quadro);
    if (linhas.empty() && FDM->FindComponent(quadro.Dados).IsEmpty()) continue;
    if (!std::exchange(iniciada, true)) RepEndOfPage(true);
    RepParam("pTipoMovimento", "");
    // Each line leaves room for a rule, the first one below both sections of the title.
    const std::vector<int>& titulo = Secoes().TituloBloco;
    const int textos = linhas.empty() ? 1 : static_cast<int>(Quebrar(linhas.front()).size());
    QuebrarSeNaoCouber({{titulo.front()}, {titulo.back(), titulo.size() > 1}, {Secoes().LinhaBloco, textos}, {Secoes().FimBloco}});
    ImprimirTituloBloco(quadro.Titulo);
    for (const TLinhaQuadro& linha : linhas) {
      if (&linha != &linhas.front()) AbrirEspaco(static_cast<int>(Quebrar(linha).size()));
      ImprimirLinha(linha);
    }
    FecharBlocos();
  }
}

// The other operations stand behind the lines of their code.
std::vector<TLinhaQuadro> TRptBookAssessmentIcmsPA::LerLinhasQuadro(const TQuadro& quadro) {
  std::vector<TLinhaQuadro> linhas;
  TnClientDataSet& dados = FDM->FindComponent(quadro.Dados);
  for (dados.First(); !dados.Eof(); dados.Next()) {
    const int tipo = dados["TIPO"].AsInteger();
    const double valor = dados["Valor"].AsFloat();
    if (tipo == kSemZero && valor == 0) continue;
    linhas.push_back({dados["Codigo"].AsInteger(), tipo, dados["SEQ"].AsInteger(), dados["Descr"].AsString(), valor});
  }
  curOutraOperacao.SetRange({quadro.Operacoes.De}, {quadro.Operacoes.Ate});
  for (curOutraOperacao.First(); !curOutraOperacao.Eof(); curOutraOperacao.Next())
    linhas.push_back({curOutraOperacao["CODIGOOPERACAOFIS"].AsInteger(), kOutraOperacao, 0,
                      "    " + curOutraOperacao["OBSERVOUTRAOPERACAOFIS"].AsString(), curOutraOperacao["VALOROUTRAOPERACAOFIS"].AsFloat()});
  std::stable_sort(linhas.begin(), linhas.end(), [](const TLinhaQuadro& uma, const TLinhaQuadro& outra) {
    return std::tie(uma.Codigo, uma.Tipo, uma.Seq) < std::tie(outra.Codigo, outra.Tipo, outra.Seq);
  });
  return linhas;
}

TStrings TRptBookAssessmentIcmsPA::Quebrar(const TLinhaQuadro& linha) const {
  constexpr int kDescricaoLivre = 25;
  return QuebrarTexto(Relatorio(), linha.Descricao.empty() ? " " : linha.Descricao, "Memorando1", kDescricaoLivre);
}

// For the lines of one description, which stay together.
void TRptBookAssessmentIcmsPA::AbrirEspaco(int linhas) const {
  if (QuebrarSeNaoCouber({{Secoes().LinhaBloco, linhas}, {Secoes().FimBloco}}, Secoes().FimBloco)) RepPrintSection(Secoes().FimBloco);
}

// The amounts stand on the first line of a description, those of other operations in the detail column.
void TRptBookAssessmentIcmsPA::ImprimirLinha(const TLinhaQuadro& linha) const {
  const bool detalhe = linha.Tipo == kOutraOperacao;
  std::string valor = Dinheiro(linha.Valor), tipo = IntToStr(linha.Tipo);
  for (const std::string& texto : Quebrar(linha)) {
    AbrirEspaco(1);
    ImprimirLinhaBloco(texto, detalhe ? "" : valor, tipo, detalhe ? valor : "");
    valor = tipo = "";
  }
}

// --- Tax to pay ---

void TRptBookAssessmentIcmsPA::ImprimirInfoCompl() {
  TnClientDataSet& impostos = FDM->FindComponent("cdsAnexoIII");
  if (impostos.IsEmpty()) return;
  QuebrarSeNaoCouber({{Secoes().TituloTabela}, {Secoes().LinhaTabela}});
  RepPrintSection(Secoes().TituloTabela);
  RepParam("pData", DateToStr(EndOfTheMonth(FPeriodo.Ativo.Inicial)));
  for (impostos.First(); !impostos.Eof(); impostos.Next()) {
    RepParam("pNumero", impostos["CodigoImposto"].AsString() + " - " + impostos["DescrImposto"].AsString());
    RepParam("pValor", Dinheiro(impostos["ValorICMS"].AsFloat()));
    RepPrintSection(Secoes().LinhaTabela);
  }
}

ReportClass<TRptBookAssessmentIcmsPA> FClassDll;

}  // namespace RptBookAssessmentIcmsPA
