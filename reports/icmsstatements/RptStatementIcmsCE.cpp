// Monthly ICMS statement of Ceará.
#include "reports/icmsstatements/icmscolumns.h"
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsCE {

// Prints the Ceará statement as two lists of operations, the tax calculation, the state debits and
// the tax substitution, in that order. Constants describe the blocks, and the inherited Blocos
// object prints them with callbacks that set bold type, indent text or blank a value. Operations
// share one set of column titles that belongs to the page, whereas the lists and debits name a
// titles section of their own. ImprimirLinhaEmBranco puts the space after the blocks.
constexpr int kTitulo = 16, kEspaco = 17, kTitulosOperacao = 10, kOperacao = 11, kTitulosLinha = 12, kLinha = 14, kTitulosDebito = 18, kDebito = 19;
// Destaque marks bold rows in operations and lists alike; Recuado has a meaning in ImprimirLista
// alone, where it indents the text.
enum TTipoReg { Destaque = 1, Recuado = 2 };

constexpr std::array<TColuna, 7> kColunasSaida{{{"CodigoCFOP", "pCFOP", TForma::Texto},
                                                {"DescCFOP", "pNatureza", TForma::Texto},
                                                {"ValorContabil", "pVlrContabil"},
                                                {"BaseCalculoICMS", "pVlrBsCalculo"},
                                                {"ValorICMS", "pICMSCreditado"},
                                                {"ValorIsentas", "pIsentas"},
                                                {"ValorOutras", "pOutras"}}};
constexpr auto kColunasEntrada = SemContar(kColunasSaida, {"BaseCalculoICMS"});
constexpr TColuna kColunasLinha[] = {{"Descricao", "pTexto1", TForma::Texto}, {"Valor", "pValor1"}};

constexpr const char* kEtiquetasOperacao[] = {"Etiqueta13", "Etiqueta2", "Etiqueta15", "Etiqueta16", "Etiqueta17", "Etiqueta20"};
// The titles section is 0 because ImprimirOperacoes handles the column titles itself, through
// Blocos.Titulos.
constexpr TBloco kEntradas{"cdsEntradas",   "Registro de Apuração do ICMS - Resumo de Entradas",    0, kOperacao,
                           kColunasEntrada, {.OmiteZerados = true, .Etiquetas = kEtiquetasOperacao}};
constexpr TBloco kSaidas{"cdsSaidas",   "Registro de Apuração Do ICMS - Resumo de Saídas",      0, kOperacao,
                         kColunasSaida, {.OmiteZerados = true, .Etiquetas = kEtiquetasOperacao}};
// Lines of a text and its amount.
constexpr TBloco Lista(const char* dados, const char* titulo) {
  // The two lists differ in dataset and title alone. OmiteZerados is not set, so their rows are
  // not asked to be left out for being zero.
  return {dados, titulo, kTitulosLinha, kLinha, kColunasLinha, {.Etiquetas = kEtiquetasLinha}};
}
constexpr TBloco kImposto = Lista("cdsImposto", "Cálculo do Imposto");
constexpr TBloco kSubstTrib = Lista("cdsSubstTrib", "Substituição Tributária");
constexpr TBloco kDebitos{"cdsDebito", "Registro de Apuração Do ICMS - Débito Estaduais", kTitulosDebito, kDebito, kColunasDebitoEstadual};

class TRptStatementIcmsCE : public TDemonstrativoICMS {
 public:
  explicit TRptStatementIcmsCE(TnrwReport& report)
      : TDemonstrativoICMS(report, {.Provedor = "TkTaxDPGerarICMSCE", .Secoes = {.Titulo = kTitulo}, .Paginas = TPaginas::PorEmpresa}) {}
  std::string Versao() const override { return "[versao: 1.1.100.0]"; }

 private:
  void ImprimirBlocos() override;
  void ImprimirOperacoes(TnClientDataSet& linhas, const TBloco& bloco);
  void ImprimirLista(const TBloco& lista);
  void ImprimirDebitos();
  void ImprimirLinhaEmBranco() const;
};

void TRptStatementIcmsCE::ImprimirBlocos() {
  if (ContinuarPagina(kTitulosOperacao, {kOperacao})) Blocos.Titulos.Imprimir({{kTitulosOperacao}});
  TnClientDataSet& entradas = Dados(kEntradas.Dados);
  // Entries without rows are skipped altogether, but the exits block is opened even when it is
  // empty.
  if (!entradas.IsEmpty()) ImprimirOperacoes(entradas, kEntradas);
  ImprimirOperacoes(Dados(kSaidas.Dados), kSaidas);
  ImprimirLista(kImposto);
  ImprimirDebitos();
  ImprimirLista(kSubstTrib);
}

// The column titles stand at the head of pages only.
void TRptStatementIcmsCE::ImprimirOperacoes(TnClientDataSet& linhas, const TBloco& bloco) {
  // Turns on the repetition of the column titles for these rows; Encerrar must follow at the end,
  // or they would carry over into the lists, which have other columns.
  Blocos.Titulos.Repetir({{kTitulosOperacao}});
  Blocos.Abrir(bloco);
  // When the rows are done the dataset still stands on the last one, and the spacer test below
  // reads its amounts.
  Blocos.ImprimirLinhas(linhas, bloco, [&](auto& linha) {
    linha.Negrito = linhas["TipoReg"].AsInteger() == Destaque;
    // A highlighted row shows no CFOP: the added empty value takes the place of the one from the
    // column list.
    if (linha.Negrito) linha.Valores.emplace_back("pCFOP", "");
  });
  // A last row that was left out takes the spacer with it.
  if (!linhas.IsEmpty() && !(FOmitirVlrZerado && TudoZerado(linhas, bloco.Colunas))) ImprimirLinhaEmBranco();
  Blocos.Titulos.Encerrar();
}

void TRptStatementIcmsCE::ImprimirLista(const TBloco& lista) {
  TnClientDataSet& linhas = Dados(lista.Dados);
  // Without this return, an empty list would leave its title and a blank line on the page.
  if (linhas.IsEmpty()) return;
  Blocos.ImprimirTitulo(lista.Titulo);
  ImprimirComSeguinte(lista.SecaoTitulos);
  Blocos.ImprimirLinhas(linhas, lista, [&](auto& linha) {
    const std::string texto = linhas["Descricao"].AsString();
    const int tipo = linhas["TipoReg"].AsInteger();
    // Headings are tied to the row below, so that none is left alone at the foot of a page.
    linha.Negrito = linha.ComSeguinte = tipo == Destaque;  // a heading
    // A row without text or a heading shows a blank amount instead of a zero. Only a row that is
    // neither can be indented: with TipoReg 2, "Multa" prints with four spaces before it.
    if (texto.empty() || linha.Negrito) linha.Valores.emplace_back("pValor1", "");
    else if (tipo == Recuado) linha.Valores.emplace_back("pTexto1", "    " + texto);
  });
  ImprimirLinhaEmBranco();
}

void TRptStatementIcmsCE::ImprimirDebitos() {
  TnClientDataSet& debitos = Dados(kDebitos.Dados);
  // Needed for the blank line below, which would otherwise print even without debits.
  if (debitos.IsEmpty()) return;
  Blocos.Imprimir(debitos, kDebitos);
  ImprimirLinhaEmBranco();
}

// It takes room for two to print one.
void TRptStatementIcmsCE::ImprimirLinhaEmBranco() const {
  // With room for just one, at the foot of a page, the blank line is dropped.
  if (Relatorio().CanPrintSection({{kEspaco, 2}})) RepPrintSection(kEspaco);
}

ReportClass<TRptStatementIcmsCE> FClassDll;

}  // namespace RptStatementIcmsCE
