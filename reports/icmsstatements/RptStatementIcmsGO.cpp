// Monthly ICMS statement of Goiás.
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsGO {

// Prints every block of the statement through ImprimirBloco, from the entries and exits to the
// amounts to pay. That method skips empty datasets, prints an opening section, puts the heading
// into pTitulo, holds the column titles for the first row and empties shared parameters before the
// rows go out. Exits need one value that no single field holds, which a callback adds to each row.
// Some parameters, R1 to R5 above all, change their meaning from block to block, which is why they
// are emptied in between.
constexpr int kAbertura = 21, kTitulosOperacao = 10, kOperacao = 11, kTitulosLinha = 12, kLinha = 13;
constexpr int kMedida = 22;  // never printed: what a block needs to be worth starting

// ICMSSubs is a single field here and feeds pImpostoST directly; for the exits the same parameter
// is a sum made in ImprimirBlocos.
constexpr TColuna kColunasEntrada[] = {{"CFOP", "pCFOP", TForma::Texto},
                                       {"Natureza", "pDescricao", TForma::Texto},
                                       {"ValorContabil", "pValorContabil"},
                                       {"BaseCalculo", "pBaseCalculo"},
                                       {"ICMSCreditado", "pImposto"},
                                       {"ICMSSubs", "pImpostoST"},
                                       {"Isentas", "pIsentas"},
                                       {"Outras", "pOutras"}};
constexpr TColuna kColunasSaida[] = {{"CFOP", "pCFOP", TForma::Texto},
                                     {"Natureza", "pDescricao", TForma::Texto},
                                     {"ValorContabil", "pValorContabil"},
                                     {"BaseCalculo", "pBaseCalculo"},
                                     {"ICMSDebitado", "pImposto"},
                                     {"Isentas", "pIsentas"},
                                     {"Outras", "pOutras"}};
constexpr TColuna kColunasLinha[] = {{"Descricao", "pDescricao", TForma::Texto}, {"Valor", "pValor"}};
// R1 to R5 hold amounts here, while kColunasRecolher puts dates, a code and an amount into the
// same five: R1 is CredPerAnt in one block and DataInicial in the other.
constexpr TColuna kColunasCredito[] = {{"CodigoOperacao", "pOperacao", TForma::Texto},
                                       {"Descricao", "pDescricao", TForma::Texto},
                                       {"CredPerAnt", "R1"},
                                       {"TotalCredAproPeriodo", "R2"},
                                       {"TotalCredRecebTransf", "R3"},
                                       {"TotalCreditUtilizadoPer", "R4"},
                                       {"SaldoCreditoFiscalTransp", "R5"}};
constexpr TColuna kColunasRecolher[] = {{"DataInicial", "R1", TForma::Data},
                                        {"DataFinal", "R2", TForma::Data},
                                        {"DataVencimento", "R3", TForma::Data},
                                        {"CodigoImposto", "R4", TForma::Texto},
                                        {"ValorDebito", "R5"}};

constexpr TBloco kEntradas{"cdsEntradas", "Entradas", kTitulosOperacao, kOperacao, kColunasEntrada};
constexpr TBloco kSaidas{"cdsSaidas", "Saídas", kTitulosOperacao, kOperacao, kColunasSaida};
// Leaving out zeroed lines is set block by block, and only four of the seven ask for it. A new
// entry must make this choice for itself.
constexpr TBloco kApuracao[] = {
    {"cdsDebitos", "Débito de Imposto", kTitulosLinha, kLinha, kColunasLinha, {.OmiteZerados = true}},
    {"cdsCreditos", "Crédito de Imposto", kTitulosLinha, kLinha, kColunasLinha, {.OmiteZerados = true}},
    {"cdsInformacoesAdicionais", "Informações Adicionais", kTitulosLinha, kLinha, kColunasLinha},
    {"cdsAbatimentoDed", "Abatimento / Deduções", kTitulosLinha, kLinha, kColunasLinha},
    {"cdsControleCred", "Controle de Créditos Fiscais", 19, 20, kColunasCredito},
    {"cdsApuracao", "Apuração", kTitulosLinha, kLinha, kColunasLinha, {.OmiteZerados = true}},
    {"cdsSubTributaria", "Substituição Tributária", kTitulosLinha, kLinha, kColunasLinha, {.OmiteZerados = true}},
};
constexpr TBloco kRecolher{"cdsICMSRecolher", "ICMS a Recolher", 23, 24, kColunasRecolher};

class TRptStatementIcmsGO : public TDemonstrativoICMS {
 public:
  // Gives the base no sections for titles or spacers, as the heading travels in a parameter
  // instead.
  explicit TRptStatementIcmsGO(TnrwReport& report) : TDemonstrativoICMS(report, {"TkTaxDPGerarICMSGO", {}}) {}
  std::string Versao() const override { return "[versao: 1.1.96.0]"; }

 private:
  void ImprimirBlocos() override;
  void ImprimirBloco(const TBloco& bloco, const TBlocos::TAjuste& ajustar = {});
  void LimparValores() const;
};

void TRptStatementIcmsGO::ImprimirBlocos() {
  ImprimirBloco(kEntradas);
  // ImprimirBloco asks Dados for the same name again. The callback depends on both calls giving
  // the same dataset, as it reads whichever row ImprimirBloco has reached.
  const TnClientDataSet& saidas = Dados(kSaidas.Dados);
  ImprimirBloco(kSaidas, [&](auto& linha) {
    // Adds the tax substitution of the state and of other states as currency and formats the sum
    // once: 100.00 and 25.50 give 125.50. The exits section can thus share the layout of the
    // entries.
    linha.Valores.emplace_back("pImpostoST", Dinheiro(saidas["ICMSSubs.Estado"].AsCurrency() + saidas["ICMSSubs.OutrasUF"].AsCurrency()));
  });
  for (const TBloco& bloco : kApuracao) ImprimirBloco(bloco);
  // An extra check, made before the opening section: the one inside ImprimirBloco comes after that
  // section, too late to take it along to a new page.
  QuebrarSeNaoCouber({{kMedida}});
  ImprimirBloco(kRecolher);
}

// The title shows in the section of the column titles.
void TRptStatementIcmsGO::ImprimirBloco(const TBloco& bloco, const TBlocos::TAjuste& ajustar) {
  TnClientDataSet& linhas = Dados(bloco.Dados);
  // Comes before anything is printed or set, so an empty block shows neither opening section nor
  // titles.
  if (linhas.IsEmpty()) return;
  RepPrintSection(kAbertura);
  // Must be set before the section of the column titles goes out, or that section would show the
  // heading of the block before.
  RepParam("pTitulo", bloco.Titulo);
  QuebrarSeNaoCouber({{kMedida}});
  // The column titles are held for the first row, so they don't end a page without one.
  ImprimirComSeguinte(bloco.SecaoTitulos);
  // Placed between the titles and the rows: a block fills just the parameters that its columns
  // name, and the others would keep their last text.
  LimparValores();
  Blocos.ImprimirLinhas(linhas, bloco, ajustar);
}

// What blocks of other columns have left.
void TRptStatementIcmsGO::LimparValores() const {
  RepParams({"pCFOP", "pDescricao", "pValorContabil", "pBaseCalculo", "pImposto", "pImpostoST", "pIsentas", "pOutras", "R1", "R2", "R3", "R4", "R5"});
}

ReportClass<TRptStatementIcmsGO> FClassDll;

}  // namespace RptStatementIcmsGO
