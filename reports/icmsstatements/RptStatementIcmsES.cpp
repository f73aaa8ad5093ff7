// Monthly ICMS statement of Espírito Santo.
#include "reports/icmsstatements/icmscolumns.h"
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsES {

// Prints the statement in parts, some made of a single block and some of several blocks under a
// common title. Single blocks go straight to Blocos.Imprimir. A joint part starts with
// ImprimirTitulo, prints column titles for its blocks and then their rows; Quadro F and the
// assessment finish with EncerrarParte, which matters when no row followed the title. TemLinhas
// decides beforehand whether titles, or a whole part, are wanted. Numerar and DestacarCabecalho
// adjust a row after its columns have been read and before it prints.
constexpr int kTitulo = 10, kEspaco = 11, kTitulosLinha = 12, kLinha = 13, kTitulosQuadroF = 14, kQuadroF = 15, kTitulosEntradaUF = 20,
              kEntradaUF = 21;

// Differs from kColunasLinha in the form of Valor alone: the initial data prints it as text, the
// other blocks in the default form of a column.
constexpr TColuna kColunasTexto[] = {{"Descricao", "pDescricao", TForma::Texto}, {"Valor", "pValor", TForma::Texto}};
constexpr TColuna kColunasLinha[] = {{"Descricao", "pDescricao", TForma::Texto}, {"Valor", "pValor"}};
// The municipality goes to pDescricao, which lets the services print in section 13 like any
// description with its value.
constexpr TColuna kColunasMunicipio[] = {{"Municipio", "pDescricao", TForma::Texto}, {"Valor", "pValor"}};
constexpr TColuna kColunasQuadroF[] = {{"Descricao", "pDescricao", TForma::Texto},
                                       {"ValorContabil", "pValorContabil"},
                                       {"BaseCalculo", "pBaseCalculo"},
                                       {"ValorImposto", "pValorImposto"},
                                       {"Isentas", "pIsentas"},
                                       {"Outros", "pOutros"}};
constexpr TColuna kColunasCombustivel[] = {{"TipoCombustivel", "pTipoCombustivel", TForma::Texto},
                                           {"UF", "pUF", TForma::Texto},
                                           {"Movimento", "pMovimento", TForma::Texto},
                                           {"Volume", "pVolume", TForma::Quantidade},
                                           {"Unidade", "pUnidade", TForma::Texto}};
constexpr TColuna kColunasEstoque[] = {{"TipoCombustivel", "pTipoCombustivel", TForma::Texto},
                                       {"Unidade", "pUnidade", TForma::Texto},
                                       {"VolumeInicial", "pVolumeInicial", TForma::Quantidade},
                                       {"VolumeFinal", "pVolumeFinal", TForma::Quantidade}};
constexpr TColuna kColunasEntradaUF[] = {{"UF", "pUF", TForma::Texto},    {"ValorContabil", "pValorContabil"},
                                         {"BaseCalculo", "pBaseCalculo"}, {"Outras", "pOutros"},
                                         {"ValorPetroleo", "pPetroleo"},  {"ValorOutrosProdutos", "pOutrosProdutos"}};
constexpr TColuna kColunasSaidaUF[] = {{"UF", "pUF", TForma::Texto},
                                       {"ValorContabil", "pValorContabil"},
                                       {"ValorContabilNaoContrib", "pValorContabilNaoContr"},
                                       {"BaseCalculo", "pBaseCalculo"},
                                       {"BaseCalculoNaoContrib", "pBaseCalculoNaoContr"},
                                       {"Outras", "pOutros"},
                                       {"ValorOutrasNaoContrib", "pOutrosNaoContr"},
                                       {"ValorST", "pICMSST"}};
constexpr TColuna kColunasRecolher[] = {{"CodigoImposto", "pImposto", TForma::Texto},
                                        {"VariacaoImposto", "pVariacao", TForma::Texto},
                                        {"Descricao", "pDescricao", TForma::Texto},
                                        {"DataVencimento", "pVencimento", TForma::Data},
                                        {"Valor", "pValor"}};

constexpr TBloco kBalanco[] = {{"cdsDadosIniciais", "Dados Iniciais", kTitulosLinha, kLinha, kColunasTexto},
                               {"cdsEstoque", "Estoque", kTitulosLinha, kLinha, kColunasLinha}};
constexpr TBloco kCustos{"cdsCustoseDespesas", "Custos e Despesas", kTitulosLinha, kLinha, kColunasLinha};
// These stand under common titles.
constexpr TBloco kQuadrosF[] = {{"cdsQuadroFEntradas", "", 0, kQuadroF, kColunasQuadroF},
                                {"cdsQuadroFSaidas", "", 0, kQuadroF, kColunasQuadroF},
                                {"cdsQuadroFTotais", "", 0, kQuadroF, kColunasQuadroF}};
// The 0 in place of a title section means that these blocks bring no column titles;
// ImprimirApuracao prints section 12 once for them.
constexpr TBloco kApuracao[] = {{"cdsApuracao", "Apuração", 0, kLinha, kColunasLinha},
                                {"cdsRecolhimento", "Recolhimento", 0, kLinha, kColunasLinha},
                                {"cdsOutrosDebitos", "Outros Débitos", 0, kLinha, kColunasLinha},
                                {"cdsOutrosCreditos", "Outros Créditos", 0, kLinha, kColunasLinha}};
// Has no heading of its own. Rows whose TipoRegistro is "0" serve as headings inside it.
constexpr TBloco kCreditosAcumulados{"cdsCreditosAcumulados", "", 0, kLinha, kColunasLinha};
// The fuel blocks bring their own title sections, 16 and 18, because their columns don't fit the
// description and value of the lines around them.
constexpr TBloco kCombustiveis[] = {{"cdsCombustivelTotais", "Combustível - Totais", 16, 17, kColunasCombustivel},
                                    {"cdsCombustivelEstoque", "Combustível - Estoque", 18, 19, kColunasEstoque}};
constexpr TBloco kServicos[] = {{"cdsServEnEletrica", "Energia Elétrica", 0, kLinha, kColunasMunicipio},
                                {"cdsServTransportes", "Transportes", 0, kLinha, kColunasMunicipio},
                                {"cdsServComunicacao", "Comunicação", 0, kLinha, kColunasMunicipio}};
constexpr TBloco kOperacoesUF[] = {{"cdsGIEntradas", "Entradas", kTitulosEntradaUF, kEntradaUF, kColunasEntradaUF},
                                   {"cdsGISaidas", "Saídas", 24, 25, kColunasSaidaUF}};
constexpr TBloco kRecolher[] = {{"cdsSubsTribut", "ICMS Substituição Tributária", kTitulosLinha, kLinha, kColunasLinha},
                                {"cdsICMSRecolher", "ICMS a Recolher", 22, 23, kColunasRecolher}};

class TRptStatementIcmsES : public TDemonstrativoICMS {
 public:
  // No block of this statement sets OmiteZerados; the choice is passed to the base once, as
  // ProvedorOmiteZerados.
  explicit TRptStatementIcmsES(TnrwReport& report)
      : TDemonstrativoICMS(report,
                           {.Provedor = "TkTaxDPGerarICMSES", .Secoes = {.Titulo = kTitulo, .Espaco = kEspaco}, .ProvedorOmiteZerados = true}) {}
  std::string Versao() const override { return "[versao: 1.1.118.0]"; }

 private:
  void ImprimirBlocos() override;
  void ImprimirCustos();
  void ImprimirQuadroF();
  void ImprimirApuracao();
  void ImprimirCreditosAcumulados();
  void ImprimirServicos();
  void ImprimirOperacoesUF();

  void ImprimirTitulo(const char* titulo) const;
  void EncerrarParte();
  bool TemLinhas(std::span<const TBloco> blocos);
};

void TRptStatementIcmsES::ImprimirBlocos() {
  // The blocks print in the order of the table, so moving an entry moves it on paper.
  for (const TBloco& bloco : kBalanco) Blocos.Imprimir(Dados(bloco.Dados), bloco);
  ImprimirCustos();
  ImprimirQuadroF();
  ImprimirApuracao();
  ImprimirOperacoesUF();
  for (const TBloco& bloco : kRecolher) Blocos.Imprimir(Dados(bloco.Dados), bloco);
}

TBlocos::TAjuste Numerar(const TnClientDataSet& linhas) {
  // The callback refers to the dataset and doesn't copy it, so it describes the row that is
  // current when Blocos calls it, and the dataset must outlive it. The text is added behind the
  // pDescricao that the columns gave, which relies on the later entry for a name taking effect.
  return [&](auto& linha) { linha.Valores.emplace_back("pDescricao", DescricaoNumerada(linhas)); };
}

void TRptStatementIcmsES::ImprimirCustos() {
  TnClientDataSet& custos = Dados(kCustos.Dados);
  Blocos.Imprimir(custos, kCustos, Numerar(custos));
}

// A heading among the rows has no values.
void DestacarCabecalho(const TnClientDataSet& linhas, TBlocos::TLinha& linha) {
  // The comparison is with the text "0", so a row with an empty TipoRegistro counts as an ordinary
  // one and keeps its values.
  if (linhas["TipoRegistro"].AsString() != "0") return;
  // A heading is bold, set off by space and held together with the row after it, so that it
  // doesn't end a page alone.
  linha.Negrito = linha.ComEspaco = linha.ComSeguinte = true;
  // The texts are emptied but their entries stay, so the parameters are still set and can't go on
  // showing the amounts of the row before. The string_view makes this a comparison of contents,
  // and it spares each entry named pDescricao, including one that Numerar has added.
  for (auto& [nome, texto] : linha.Valores)
    if (nome != std::string_view("pDescricao")) texto.clear();
}

// The title stands also where there was no movement.
void TRptStatementIcmsES::ImprimirQuadroF() {
  ImprimirTitulo("Quadro F");
  // The three blocks have no title section, so the common titles print once ahead of them, and
  // only if at least one block has rows.
  if (TemLinhas(kQuadrosF)) Blocos.Titulos.Imprimir({{kTitulosQuadroF}});
  for (const TBloco& bloco : kQuadrosF) {
    TnClientDataSet& linhas = Dados(bloco.Dados);
    // Skipping here also skips the blank line, so an empty block leaves no double gap between its
    // neighbours.
    if (linhas.IsEmpty()) continue;
    Blocos.ImprimirLinhas(linhas, bloco, [&](auto& linha) { DestacarCabecalho(linhas, linha); });
    Blocos.ImprimirLinhaEmBranco();
  }
  // Needed above all when the three blocks were empty: the title and its spacer have then nothing
  // behind them to bring them out.
  EncerrarParte();
}

// --- Assessment ---

// The title stands also where there was no movement.
void TRptStatementIcmsES::ImprimirApuracao() {
  ImprimirTitulo("Apuração e Recolhimento");
  // The column titles appear if any block of the part has rows, whichever it is. The single block
  // is wrapped as a span of length one to fit TemLinhas, and the test stops at the first block
  // that has rows.
  if (TemLinhas(kApuracao) || TemLinhas({&kCreditosAcumulados, 1}) || TemLinhas(kCombustiveis) || TemLinhas(kServicos))
    Blocos.Titulos.Imprimir({{kTitulosLinha}});
  for (const TBloco& bloco : kApuracao) {
    TnClientDataSet& linhas = Dados(bloco.Dados);
    // The dataset is taken once and given both to Blocos and to Numerar, so the numbering follows
    // the very rows being printed.
    Blocos.ImprimirEntreLinhas(linhas, bloco, Numerar(linhas));
  }
  ImprimirCreditosAcumulados();
  // The heading of a fuel block is printed as a line of section 13, for example "Combustível -
  // Totais" in pDescricao. The empty pValor keeps the amount of an earlier line from showing
  // beside it.
  for (const TBloco& bloco : kCombustiveis)
    Blocos.ImprimirSobLinha({kLinha, {{"pDescricao", bloco.Titulo}, {"pValor", ""}}, true}, Dados(bloco.Dados), bloco);
  ImprimirServicos();
  EncerrarParte();
}

void TRptStatementIcmsES::ImprimirCreditosAcumulados() {
  TnClientDataSet& creditos = Dados(kCreditosAcumulados.Dados);
  // Without this the blank line at the end would print for an empty block too.
  if (creditos.IsEmpty()) return;
  // The two adjustments don't disturb each other: the first adds a pDescricao, and the second
  // empties everything but pDescricao. A heading thus keeps its numbered text and loses its
  // amount.
  Blocos.ImprimirLinhas(creditos, kCreditosAcumulados, [&](auto& linha) {
    Numerar(creditos)(linha);
    DestacarCabecalho(creditos, linha);
  });
  Blocos.ImprimirLinhaEmBranco();
}

void TRptStatementIcmsES::ImprimirServicos() {
  // Unlike the part around it, the services show no title when all three blocks are empty.
  if (!TemLinhas(kServicos)) return;
  ImprimirTitulo("Serviços");
  // The titles of section 12 are issued again, as fuel blocks with other titles may have printed
  // since the first time.
  Blocos.Titulos.Imprimir({{kTitulosLinha}});
  // No Numerar here: the description is the name of the municipality and stays as the dataset
  // gives it.
  for (const TBloco& bloco : kServicos) Blocos.ImprimirEntreLinhas(Dados(bloco.Dados), bloco);
}

// --- Operations by state ---

void TRptStatementIcmsES::ImprimirOperacoesUF() {
  // Tested before the title, so this part disappears entirely when neither entries nor exits have
  // rows.
  if (!TemLinhas(kOperacoesUF)) return;
  ImprimirTitulo("GI / ICMS");
  for (const TBloco& bloco : kOperacoesUF) Blocos.ImprimirEntreLinhas(Dados(bloco.Dados), bloco);
}

// --- Parts of several blocks ---

void TRptStatementIcmsES::ImprimirTitulo(const char* titulo) const {
  Blocos.ImprimirTitulo(titulo);
  // The spacer is held for the section that comes next. If none comes, it stays pending until
  // EncerrarParte releases it.
  ImprimirComSeguinte(kEspaco);
}

// A title without movement stands alone.
void TRptStatementIcmsES::EncerrarParte() {
  // The column titles end before the pending sections are released, so they aren't carried into
  // the next part.
  Blocos.Titulos.Encerrar();
  Relatorio().ImprimirPendentes();
}

bool TRptStatementIcmsES::TemLinhas(std::span<const TBloco> blocos) {
  // Stops at the first block with rows, and gives false for an empty span.
  return std::any_of(blocos.begin(), blocos.end(), [&](const TBloco& bloco) { return !Dados(bloco.Dados).IsEmpty(); });
}

ReportClass<TRptStatementIcmsES> FClassDll;

}  // namespace RptStatementIcmsES
