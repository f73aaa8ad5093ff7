// Monthly ICMS statement of Minas Gerais, laid out after the state's return.
#include "reports/icmsstatements/icmscolumns.h"
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsMG {

// Prints entries and exits by origin or destination, then the quadros of descriptions and values,
// and the state debts at the end. ImprimirGrupos opens a block once and runs through its dataset
// with two filters for each group, first the lines and then their total. ImprimirQuadro tells
// headings from values by a null ValorTotal and opens its block only when a line is about to
// print. The filters stay on the dataset until they are changed, so they must be removed after the
// last group.
constexpr int kTitulo = 20, kEspaco = 16, kTitulosLinha = 17, kLinha = 18;

constexpr TColuna kColunasEntrada[] = {{"DescrOperacaoFis", "pOperacao", TForma::Texto},
                                       {"ValorContabil", "pVlrContabil"},
                                       {"BaseCalculo", "pVlrBsCalculo"},
                                       {"ValorImposto", "pICMSCreditado"},
                                       {"ValorImpostoSemAprov", "pICMSNaoCreditado"},
                                       {"ValorIsentas", "pIsentas"},
                                       {"ValorNaoTributada", "pNaoTrib"},
                                       {"ValorParcReduzida", "pBaseCalcRed"},
                                       {"ValorDiferida", "pDiferidas"},
                                       {"ValorSuspensa", "pSuspensas"},
                                       {"ValorSubsTribut", "pSubTrib"},
                                       {"ValorOutras", "pOutras"}};
// Exits put their tax into pICMSCreditado, the parameter that entries use for credited tax, and
// have no counterpart to pICMSNaoCreditado.
constexpr TColuna kColunasSaida[] = {{"DescrOperacaoFis", "pOperacao", TForma::Texto},
                                     {"ValorContabil", "pVlrContabil"},
                                     {"BaseCalculo", "pVlrBsCalculo"},
                                     {"ValorImposto", "pICMSCreditado"},
                                     {"ValorIsentas", "pIsentas"},
                                     {"ValorNaoTributada", "pNaoTrib"},
                                     {"ValorParcReduzida", "pBaseCalcRed"},
                                     {"ValorDiferida", "pDiferidas"},
                                     {"ValorSuspensa", "pSuspensas"},
                                     {"ValorSubsTribut", "pSubTrib"},
                                     {"ValorOutras", "pOutras"}};
constexpr TColuna kColunasLinha[] = {{"Descricao", "pTexto1", TForma::Texto}, {"ValorTotal", "pValor1", TForma::ValorOuVazio}};

// Entries or exits, with a total for each origin or destination.
struct TOperacoes {
  // The three groups share this dataset, its sections and its columns; they differ only in the
  // filter and in the name of the total.
  TBloco Bloco;
  struct {
    const char* Total;
    int Codigo;  // of the total; its lines name it
  } Grupos[3];
};
// For the first group, rows with 23015 in CodigoOperacaoFisTotal are the lines, and the row with
// 23015 in CodigoOperacaoFis is their total, printed as "Entradas do Estado". A wrong code here
// would empty the group without any error.
constexpr TOperacoes kEntradas{{"cdsEntrada", "Quadro IV - Operações e Prestações de Entrada", 10, 11, kColunasEntrada, {.OmiteZerados = true}},
                               {{"Entradas do Estado", 23015}, {"Entradas de Outros Estados", 23020}, {"Entradas do Exterior", 23025}}};
constexpr TOperacoes kSaidas{{"cdsSaida", "Quadro V - Operações e Prestações de Saída", 13, 14, kColunasSaida, {.OmiteZerados = true}},
                             {{"Saídas do Estado", 23035}, {"Saídas de Outros Estados", 23040}, {"Saídas do Exterior", 23045}}};

constexpr TBloco kQuadros[] = {{"cdsOutroCredDeb", "Quadro VI - Outros Créditos / Débitos", kTitulosLinha, kLinha, kColunasLinha},
                               {"cdsSubTribut", "Quadro VII - ICMS Substituto Tributário", kTitulosLinha, kLinha, kColunasLinha},
                               {"cdsApuracao", "Quadro VIII - Apuração do ICMS no Período", kTitulosLinha, kLinha, kColunasLinha},
                               {"cdsObrigacoes", "Quadro IV - Obrigações do Período", kTitulosLinha, kLinha, kColunasLinha},
                               {"cdsInfoCompl", "Quadro X - Informações Complementares", kTitulosLinha, kLinha, kColunasLinha},
                               {"cdsInfoEconom", "Quadro XI - Informações Econômicas", kTitulosLinha, kLinha, kColunasLinha},
                               {"cdsInfoSimplesNacional", "Informações Simpples Nacional", kTitulosLinha, kLinha, kColunasLinha}};
constexpr TBloco kDebitos{"cdsICMSRecolher", "Registro de Apuração - Débitos Estaduais", 21, 22, kColunasDebitoEstadual};

class TRptStatementIcmsMG : public TDemonstrativoICMS {
 public:
  explicit TRptStatementIcmsMG(TnrwReport& report) : TDemonstrativoICMS(report, {"TkTaxDPGerarICMSMG", {.Titulo = kTitulo, .Espaco = kEspaco}}) {}
  std::string Versao() const override { return "[versao: 1.1.96.0]"; }

 private:
  void ImprimirBlocos() override;
  void ImprimirEntradas();
  void ImprimirSaidas();
  void ImprimirGrupos(const TOperacoes& operacoes);
  void ImprimirQuadro(const TBloco& quadro);
};

void TRptStatementIcmsMG::ImprimirBlocos() {
  ImprimirEntradas();
  ImprimirSaidas();
  for (const TBloco& quadro : kQuadros) ImprimirQuadro(quadro);
  Blocos.ImprimirSeparado(Dados(kDebitos.Dados), kDebitos);
}

// --- Entries and exits ---

void TRptStatementIcmsMG::ImprimirEntradas() {
  // Entries are the first block, so they need neither the page check nor the spacer that exits
  // have.
  if (!Dados(kEntradas.Bloco.Dados).IsEmpty()) ImprimirGrupos(kEntradas);
}

void TRptStatementIcmsMG::ImprimirSaidas() {
  if (Dados(kSaidas.Bloco.Dados).IsEmpty()) return;
  // Asks for room for the title, two spacers, the column titles and one line, so the block of
  // exits doesn't open where no row would fit below it.
  QuebrarSeNaoCouber({{kTitulo}, {kEspaco, 2}, {kSaidas.Bloco.SecaoTitulos}, {kSaidas.Bloco.SecaoLinha}});
  Blocos.ImprimirLinhaEmBranco();
  ImprimirGrupos(kSaidas);
}

// The lines of each group, then its total.
void TRptStatementIcmsMG::ImprimirGrupos(const TOperacoes& operacoes) {
  const TBloco& bloco = operacoes.Bloco;
  TnClientDataSet& linhas = Dados(bloco.Dados);
  // Opened once for the three groups, which therefore stand under a single title and one set of
  // column titles.
  Blocos.Abrir(bloco);
  for (const auto& grupo : operacoes.Grupos) {
    // True for the second and third group only, which puts the space between groups and not before
    // the first. The loop must go by reference: a copy would have another address and the test
    // would hold for the first group too.
    if (&grupo != operacoes.Grupos) Blocos.ImprimirLinhaEmBranco();
    // Selects the lines that count towards this total. The next filter replaces this one and
    // selects the total itself, so lines come before their sum.
    linhas.SetFilter(Format("CodigoOperacaoFisTotal = %d", {grupo.Codigo}));
    Blocos.ImprimirLinhas(linhas, bloco);
    linhas.SetFilter(Format("CodigoOperacaoFis = %d", {grupo.Codigo}));
    Blocos.ImprimirLinhas(linhas, bloco, [&](auto& linha) {
      // Added behind the description from the dataset, so the fixed name of the total is what
      // shows.
      linha.Valores.emplace_back("pOperacao", grupo.Total);
      // A total is bold when it counts towards no further total, that is, when its own
      // CodigoOperacaoFisTotal is 0.
      linha.Negrito = linhas["CodigoOperacaoFisTotal"].AsInteger() == 0;
    });
  }
  // Otherwise the dataset would stay narrowed to the total of the last group, 23025 for entries or
  // 23045 for exits.
  linhas.SetFilter("");
  Blocos.Fechar(bloco);
}

// --- Descriptions and their values ---

// A line without a value is a heading. Where the user wants zeroed lines left out, so are those below zero, and
// headings that no line follows.
void TRptStatementIcmsMG::ImprimirQuadro(const TBloco& quadro) {
  TnClientDataSet& linhas = Dados(quadro.Dados);
  Blocos.ImprimirLinhas(
      linhas, quadro,
      [&](auto& linha) {
        const TField valor = linhas["ValorTotal"];
        // Assigned for every row: a null value sets all three, and a row with a value gets none of
        // them.
        linha.Negrito = linha.ComEspaco = linha.ComSeguinte = valor.IsNull();
        // Only with zeroed lines left out can a heading lose all its lines, so only then must it
        // wait to see whether one follows.
        linha.EsperaProxima = FOmitirVlrZerado && valor.IsNull();
        // With the option on, 12.50 prints while 0 and -5 are dropped; with it off, all three
        // print. The null test keeps headings out of the comparison, whatever number a null would
        // read as.
        if (FOmitirVlrZerado && !valor.IsNull() && valor.AsFloat() <= 0) linha.Secao = 0;
      },
      [&] {
        // Runs only once a line is certain to print, so a quadro whose rows were all dropped opens
        // no title and forces no page break.
        QuebrarSeNaoCouber({{kTitulo}, {kEspaco, 2}, {kTitulosLinha}, {kLinha}});
        Blocos.ImprimirLinhaEmBranco();
        Blocos.Abrir(quadro);
      });
  Blocos.Fechar(quadro);
}

ReportClass<TRptStatementIcmsMG> FClassDll;

}  // namespace RptStatementIcmsMG
