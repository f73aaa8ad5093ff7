// Monthly ICMS statement of Mato Grosso do Sul.
#include "reports/shared/statements/icmsstatement.h"

namespace RptStatementIcmsMS {

constexpr int kTitulosDescricao = 12, kDescricao = 13, kTitulosRecolher = 16, kRecolher = 17, kTitulosOperacao = 24, kOperacao = 25,
              kTitulosDifAliq = 26, kDifAliq = 27;

constexpr TColuna kColunasContrib[] = {{"Descricao", "pDescricao", TForma::Texto}, {"Valor", "pValor", TForma::Texto}};
constexpr TColuna kColunasOperacao[] = {
    {"SIGLAESTADO", "pUF", TForma::Texto}, {"ValorContabil", "pValorContabil"}, {"BASECALCULO", "pBaseCalculo"},
    {"ALIQIMPOSTO", "pAliquotaLegal"},     {"VALORIMPOSTO", "pValorImposto"},   {"ISENTASIMPOSTO", "pIsentas"},
    {"OUTRASIMPOSTO", "pOutras"},          {"BASECALCULOST", "pBsCalculoST"},   {"ICMSST", "pICMSST"}};
constexpr TColuna kColunasDifAliq[] = {{"Descricao", "pDescricao", TForma::Texto},
                                       {"ValorBaseCalculo", "pBaseCalculo"},
                                       {"ValorAliq", "pAliquota"},
                                       {"ValorImposto", "pImpostoRecolher"}};
constexpr TColuna kColunasRecolher[] = {{"CodigoImposto", "pCodigoImposto", TForma::Texto},
                                        {"DataVencimento", "pDataVencimento", TForma::Texto},
                                        {"ValorDebito", "pValorRecolher"}};

class TRptStatementIcmsMS : public TDemonstrativoICMS {
 public:
  explicit TRptStatementIcmsMS(TnrwReport& report)
      : TDemonstrativoICMS(report, {"TkTaxDPGerarICMSMS", TQuebraEstab::Pedida, {.Titulo = 10, .Espaco = 11}}) {}
  std::string Versao() const override { return "[versao: 1.1.118.0]"; }

 private:
  void Preparar() override;
  void ImprimirBlocos() override;
  void ImprimirQuadro(std::string_view dados, std::string_view titulo, int secao_titulos, int secao, std::span<const TColuna> colunas);
  void ImprimirOperacoes(std::string_view dados, std::string_view titulo);
  void ImprimirLinhas(std::string_view dados, std::string_view titulo, int secao_titulo);
};

void TRptStatementIcmsMS::Preparar() {
  TDemonstrativoICMS::Preparar();
  FDM->SetParam("pOcultarZerados", FOmitirVlrZerado ? 1 : 0);
}

void TRptStatementIcmsMS::ImprimirBlocos() {
  ImprimirQuadro("cdsContrib", "Dados Iniciais", kTitulosDescricao, kDescricao, kColunasContrib);
  ImprimirOperacoes("cdsEntradas", "Entradas");
  ImprimirOperacoes("cdsSaidas", "Saídas");
  ImprimirLinhas("cdsApuracao", "Apuração", kTitulosDescricao);
  ImprimirLinhas("cdsSubTributaria", "Apuração Substituição Ttributária ", kDescricao);
  ImprimirQuadro("cdsDifAliq", "Diferencial de Alíquota", kTitulosDifAliq, kDifAliq, kColunasDifAliq);
  ImprimirQuadro("cdsImpostoRecolher", "Imposto A Recolher", kTitulosRecolher, kRecolher, kColunasRecolher);
  ImprimirLinhas("cdsEstoques", "Estoques ", kDescricao);
  ImprimirLinhas("cdsAtivo", "Ativo ", kDescricao);
  ImprimirLinhas("cdsPassivo", "Passivo ", kDescricao);
  ImprimirLinhas("cdsDRE", "Demonstração de Resultado do Exercício ", kDescricao);
}

// A title of its own, column titles and rows.
void TRptStatementIcmsMS::ImprimirQuadro(std::string_view dados, std::string_view titulo, int secao_titulos, int secao,
                                         std::span<const TColuna> colunas) {
  TnClientDataSet& linhas = Dados(dados);
  if (linhas.IsEmpty()) return;
  Blocos.ImprimirTitulo(titulo);
  Blocos.ImprimirEspaco();
  Blocos.ImprimirTitulosColunas(secao_titulos);
  for (; !linhas.Eof(); linhas.Next()) {
    PreencherValores(*this, linhas, colunas);
    RepPrintSection(secao);
  }
  Blocos.ImprimirEspaco();
}

// Entries or exits by state; the title is a bold line among the rows.
void TRptStatementIcmsMS::ImprimirOperacoes(std::string_view dados, std::string_view titulo) {
  TnClientDataSet& linhas = Dados(dados);
  if (linhas.IsEmpty()) return;
  Blocos.ImprimirTitulosColunas(kTitulosOperacao);
  LimparValores(*this, kColunasOperacao);
  RepParam("pUF", titulo);
  Blocos.ImprimirEmNegrito(kOperacao);
  for (; !linhas.Eof(); linhas.Next()) {
    PreencherValores(*this, linhas, kColunasOperacao);
    RepPrintSection(kOperacao);
  }
  Blocos.ImprimirEspaco();
}

// Numbered lines of description and value, under a bold line that new pages repeat.
void TRptStatementIcmsMS::ImprimirLinhas(std::string_view dados, std::string_view titulo, int secao_titulo) {
  TnClientDataSet& linhas = Dados(dados);
  if (linhas.IsEmpty()) return;
  Blocos.ImprimirLinhaTitulo(secao_titulo, {{"pDescricao", std::string(titulo)}, {"pValor", ""}});
  for (; !linhas.Eof(); linhas.Next()) {
    RepParam("pDescricao", linhas["Seq"].AsString() + " " + linhas["Descricao"].AsString());
    RepParam("pValor", Dinheiro(linhas["Valor"].AsFloat()));
    RepPrintSection(kDescricao);
  }
  Blocos.ImprimirEspaco();
}

ReportClass<TRptStatementIcmsMS> FClassDll;

}  // namespace RptStatementIcmsMS
