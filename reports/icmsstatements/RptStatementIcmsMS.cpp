// Monthly ICMS statement of Mato Grosso do Sul.
#include "reports/icmsstatements/icmscolumns.h"
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsMS {

// Prints the monthly statement as a fixed sequence of blocks, each described by a TBloco that
// joins a data set, a title, its sections and its columns. ImprimirBlocos sets the order and picks
// one of three ways: blocks with column titles go straight to Blocos.Imprimir, the operations by
// state pass through ImprimirOperacoes, which settles the name of one column, and the numbered
// lists pass through ImprimirLinhas, which builds the title line itself. The section kDescricao
// serves for lines and, in most of the numbered lists, for their titles as well.
constexpr int kTitulosDescricao = 12, kDescricao = 13, kTitulosRecolher = 16, kRecolher = 17, kTitulosOperacao = 24, kOperacao = 25,
              kTitulosDifAliq = 26, kDifAliq = 27;

// The value is taken as text here, unlike in kColunasLinha, which fills the same two parameters.
constexpr TColuna kColunasContrib[] = {{"Descricao", "pDescricao", TForma::Texto}, {"Valor", "pValor", TForma::Texto}};
constexpr TColuna kColunasLinha[] = {{"Descricao", "pDescricao", TForma::Texto}, {"Valor", "pValor"}};
// An array object, so that ImprimirOperacoes can copy it and change the copy. ICMSST has to stay
// the last column, as it is reached there through back().
constexpr std::array<TColuna, 9> kColunasOperacao{{{"SIGLAESTADO", "pUF", TForma::Texto},
                                                   {"ValorContabil", "pValorContabil"},
                                                   {"BASECALCULO", "pBaseCalculo"},
                                                   {"ALIQIMPOSTO", "pAliquotaLegal"},
                                                   {"VALORIMPOSTO", "pValorImposto"},
                                                   {"ISENTASIMPOSTO", "pIsentas"},
                                                   {"OUTRASIMPOSTO", "pOutras"},
                                                   {"BASECALCULOST", "pBsCalculoST"},
                                                   {"ICMSST", "pICMSST"}}};
constexpr TColuna kColunasDifAliq[] = {{"Descricao", "pDescricao", TForma::Texto},
                                       {"ValorBaseCalculo", "pBaseCalculo"},
                                       {"ValorAliq", "pAliquota"},
                                       {"ValorImposto", "pImpostoRecolher"}};
constexpr TColuna kColunasRecolher[] = {
    {"CodigoImposto", "pCodigoImposto", TForma::Texto}, {"DataVencimento", "pDataVencimento", TForma::Data}, {"ValorDebito", "pValorRecolher"}};

// The section of these column titles also serves as a title line of the assessment, and shows its two values.
constexpr TTituloColuna kSemValores[] = {{"pDescricao", ""}, {"pValor", ""}};

constexpr TBloco kDadosIniciais{"cdsContrib", "Dados Iniciais", kTitulosDescricao, kDescricao, kColunasContrib, {.TitulosProprios = kSemValores}};
constexpr TBloco kDifAliquota{"cdsDifAliq", "Diferencial de Alíquota", kTitulosDifAliq, kDifAliq, kColunasDifAliq};
constexpr TBloco kImpostoRecolher{"cdsImpostoRecolher", "Imposto A Recolher", kTitulosRecolher, kRecolher, kColunasRecolher};
// Entries and exits by state.
constexpr TBloco kOperacoes[] = {{"cdsEntradas", "Entradas", kTitulosOperacao, kOperacao, kColunasOperacao},
                                 {"cdsSaidas", "Saídas", kTitulosOperacao, kOperacao, kColunasOperacao}};
// Numbered lines.
constexpr TBloco kApuracao{"cdsApuracao", "Apuração", 0, kDescricao, kColunasLinha};
// Section 0 for the titles, as in the other numbered lists: ImprimirLinhas brings its own title
// line and chooses the section for it.
constexpr TBloco kApuracaoST{"cdsSubTributaria", "Apuração Substituição Ttributária ", 0, kDescricao, kColunasLinha};
constexpr TBloco kBalanco[] = {{"cdsEstoques", "Estoques ", 0, kDescricao, kColunasLinha},
                               {"cdsAtivo", "Ativo ", 0, kDescricao, kColunasLinha},
                               {"cdsPassivo", "Passivo ", 0, kDescricao, kColunasLinha},
                               {"cdsDRE", "Demonstração de Resultado do Exercício ", 0, kDescricao, kColunasLinha}};

class TRptStatementIcmsMS : public TDemonstrativoICMS {
 public:
  explicit TRptStatementIcmsMS(TnrwReport& report)
      : TDemonstrativoICMS(report, {.Provedor = "TkTaxDPGerarICMSMS", .Secoes = {.Titulo = 10, .Espaco = 11}, .ProvedorOmiteZerados = true}) {}
  std::string Versao() const override { return "[versao: 1.1.118.0]"; }

 private:
  void ImprimirBlocos() override;
  // The block is taken by value because its columns are replaced for the print, while the table it
  // comes from is constant.
  void ImprimirOperacoes(TBloco bloco);
  void ImprimirLinhas(const TBloco& bloco, int secao_titulo = kDescricao);
};

void TRptStatementIcmsMS::ImprimirBlocos() {
  Blocos.Imprimir(Dados(kDadosIniciais.Dados), kDadosIniciais);
  for (const TBloco& bloco : kOperacoes) ImprimirOperacoes(bloco);
  // The first numbered list has its title in the section of the column titles; the others use the
  // default, the section of the lines.
  ImprimirLinhas(kApuracao, kTitulosDescricao);
  ImprimirLinhas(kApuracaoST);
  for (const TBloco& bloco : {kDifAliquota, kImpostoRecolher}) Blocos.Imprimir(Dados(bloco.Dados), bloco);
  for (const TBloco& bloco : kBalanco) ImprimirLinhas(bloco);
}

// The substitution tax has one of two names.
void TRptStatementIcmsMS::ImprimirOperacoes(TBloco bloco) {
  TnClientDataSet& linhas = Dados(bloco.Dados);
  auto colunas = kColunasOperacao;
  // Only the name of the source column changes. The value still goes to pICMSST, so the layout
  // does not depend on which name the data set has.
  if (!linhas.FindField(colunas.back().Coluna).IsBound()) colunas.back().Coluna = "ValorST";
  // The local array has to live until the print below is done, since the block works with these
  // columns.
  bloco.Colunas = colunas;
  Blocos.ImprimirEntreLinhas(linhas, bloco);
}

void TRptStatementIcmsMS::ImprimirLinhas(const TBloco& bloco, int secao_titulo) {
  TnClientDataSet& linhas = Dados(bloco.Dados);
  // The title line uses a section that also shows an amount, so pValor is blanked or the last
  // amount would appear beside the title. The numbered description is added after the one from the
  // column and under the same name, to take its place. It is read from the row at which the data
  // set stands, so it has to be built while that row is being printed.
  Blocos.ImprimirSobLinha({secao_titulo, {{"pDescricao", bloco.Titulo}, {"pValor", ""}}, true}, linhas, bloco,
                          [&](auto& linha) { linha.Valores.emplace_back("pDescricao", DescricaoNumerada(linhas)); });
}

ReportClass<TRptStatementIcmsMS> FClassDll;

}  // namespace RptStatementIcmsMS
