// Monthly ICMS statement of the Federal District.
#include "reports/icmsstatements/icmscolumns.h"
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsDF {

// Prints the statement as a run of blocks, in the order in which ImprimirBlocos calls them.
// Constant tables tie a dataset name to a heading, sections and columns, and the methods pass
// these tables to Blocos together with the dataset that Dados gives for the name. Movement rows
// get bold totals through a callback. The totals by state are walked row by row here, because one
// dataset mixes state headings with value rows and each heading opens a title of its own.
constexpr int kTitulo = 16, kEspaco = 17, kTitulosMovimento = 10, kMovimento = 11, kTitulosLinha = 13, kLinha = 14;
enum TTipoReg { Destaque = 2 };  // a total of the movement, or the heading of a state

constexpr TColuna kColunasMovimento[] = {
    {"Movimento", "pMovimento", TForma::Texto}, {"ValorContabil", "pVlrContabil"}, {"BaseCalculo", "pVlrBsCalculo"},
    {"ValorImposto", "pValorImposto"},          {"Isentas", "pIsentas"},           {"Outras", "pOutras"}};
// The parameters partly repeat those of the movement but come from other fields: pIsentas takes
// ValorIsentas here and Isentas there.
constexpr TColuna kColunasUF[] = {{"UF", "pUF", TForma::Texto},      {"ValorContabil", "pVlrContabil"}, {"BaseCalculo", "pVlrBsCalculo"},
                                  {"ValorImposto", "pValorImposto"}, {"ValorSubTribut", "pValorST"},    {"ValorCompl", "pValorCompl"},
                                  {"ValorIsentas", "pIsentas"},      {"ValorOutras", "pOutras"}};
constexpr TColuna kColunasLinha[] = {{"Descricao", "pTexto1", TForma::Texto}, {"Valor", "pValor1", TForma::ValorOuVazio}};

// Entries and exits share sections 10 and 11 and the column table, so a change to the layout
// reaches both.
constexpr TBloco kEntradas{"cdsEntrada", "Registro de Apuração - Etradas", kTitulosMovimento, kMovimento, kColunasMovimento, {.OmiteZerados = true}};
constexpr TBloco kSaidas{"cdsSaida", "Registro de Apuração - Saídas", kTitulosMovimento, kMovimento, kColunasMovimento, {.OmiteZerados = true}};
constexpr TBloco kTotaisUF{"cdsTotalUF", "Registro de Apuração - Totalização por UF", 20, 21, kColunasUF, {.OmiteZerados = true}};
constexpr TBloco kDebitos{"cdsDebitoEst", "Registro de Apuração - Débitos Estaduais", 18, 19, kColunasDebitoEstadual};

// Lines of a text and its amount.
constexpr TBloco Lista(const char* dados, const char* titulo) {
  // Fixes the sections, the columns and the zero option once, so that an entry of kApuracao gives
  // just its dataset and heading.
  return {dados, titulo, kTitulosLinha, kLinha, kColunasLinha, {.OmiteZerados = true}};
}
constexpr TBloco kApuracao[] = {
    Lista("cdsCredito", "Registro de Apuração - Créditos do Imposto"), Lista("cdsDebito", "Registro de Apuração - Débitos do Imposto"),
    Lista("cdsSubTribut", "Registro de Apuração - Substituição Tributária"), Lista("cdsApuracao", "Registro de Apuração - ICMS do Período"),
    Lista("cdsObrigacao", "Registro de Apuração - Obrigações a Recolher")};

class TRptStatementIcmsDF : public TDemonstrativoICMS {
 public:
  explicit TRptStatementIcmsDF(TnrwReport& report) : TDemonstrativoICMS(report, {"TkTaxDPGerarICMSDF", {.Titulo = kTitulo, .Espaco = kEspaco}}) {}
  std::string Versao() const override { return "[versao: 1.1.101.0]"; }
  void DoParamEnter(TObject* sender, TnpqParamItem& item) override;

 private:
  void ImprimirBlocos() override;
  void ImprimirMovimento(const TBloco& bloco);
  void ImprimirTotaisUF();
  void AbrirUF(const std::string& uf);
  void ImprimirLista(const TBloco& lista);
};

// An answer that the user has cleared becomes a no.
void TRptStatementIcmsDF::DoParamEnter(TObject* /*sender*/, TnpqParamItem& /*item*/) {
  // Both arguments are ignored: whichever parameter is entered, this one control is looked up, and
  // an answer that isn't empty stays as it is.
  TnFraControle omitir = Relatorio().GetParams().EdFindFieldControl("pOmitirValorZerado");
  if (omitir.GetAsString().empty()) omitir.SetAsInteger(0);
}

void TRptStatementIcmsDF::ImprimirBlocos() {
  ImprimirMovimento(kEntradas);
  // ImprimirMovimento adds no space of its own, so the gap between entries and exits is made here.
  Blocos.ImprimirLinhaEmBranco();
  ImprimirMovimento(kSaidas);
  ImprimirTotaisUF();
  for (const TBloco& lista : kApuracao) ImprimirLista(lista);
  Blocos.ImprimirSemEspaco(Dados(kDebitos.Dados), kDebitos);
}

void TRptStatementIcmsDF::ImprimirMovimento(const TBloco& bloco) {
  TnClientDataSet& linhas = Dados(bloco.Dados);
  // The callback reads TipoReg from the row on which the dataset stands, so it holds only while
  // Blocos walks that same dataset.
  Blocos.ImprimirSemEspaco(linhas, bloco, [&](auto& linha) { linha.Negrito = linhas["TipoReg"].AsInteger() == Destaque; });
}

void TRptStatementIcmsDF::ImprimirTotaisUF() {
  TnClientDataSet& linhas = Dados(kTotaisUF.Dados);
  if (linhas.IsEmpty()) return;
  for (; !linhas.Eof(); linhas.Next()) {
    // A heading must come ahead of its values, as a value row opens nothing itself. Rows of
    // TipoReg 2 (GO), 1, 1, 2 (SP), 1 give the heading of GO with two lines, then that of SP with
    // one.
    if (linhas["TipoReg"].AsInteger() == Destaque) {
      AbrirUF(linhas["UF"].AsString());
    } else if (!FOmitirVlrZerado || !TudoZerado(linhas, kTotaisUF.Colunas)) {
      // The parameters are filled before the section prints, since the section shows what they
      // hold.
      PreencherValores(*this, linhas, kTotaisUF.Colunas);
      RepPrintSection(kTotaisUF.SecaoLinha);
    }
  }
  Blocos.Fechar(kTotaisUF);
  Blocos.ImprimirLinhaEmBranco();
}

void TRptStatementIcmsDF::AbrirUF(const std::string& uf) {
  // The titles of the state before end first, so that they no longer belong to what follows.
  Blocos.Titulos.Encerrar();
  // The sum matches the calls below: a spacer, the title, a spacer, the column titles, and then at
  // least one line of the state.
  QuebrarSeNaoCouber({{kTitulo}, {kEspaco, 2}, {kTotaisUF.SecaoTitulos}, {kTotaisUF.SecaoLinha}});
  Blocos.ImprimirLinhaEmBranco();
  Blocos.ImprimirTitulo(kTotaisUF.Titulo + (" (" + uf + ")"));
  Blocos.ImprimirLinhaEmBranco();
  Blocos.Titulos.Imprimir({{kTotaisUF.SecaoTitulos}});
}

// The titles wait for the first line that prints; the spacer behind them doesn't.
void TRptStatementIcmsDF::ImprimirLista(const TBloco& lista) {
  TnClientDataSet& linhas = Dados(lista.Dados);
  // Leaves before the closing spacer, so an empty list adds no gap to the page.
  if (linhas.IsEmpty()) return;
  Blocos.ImprimirLinhas(linhas, lista, {}, [&] {
    // Asks for room for two lines, so a list doesn't start at the foot of a page with a single
    // one.
    QuebrarSeNaoCouber({{kTitulo}, {kEspaco}, {kTitulosLinha}, {kLinha, 2}});
    Blocos.Abrir(lista);
  });
  Blocos.Fechar(lista);
  Blocos.ImprimirLinhaEmBranco();
}

ReportClass<TRptStatementIcmsDF> FClassDll;

}  // namespace RptStatementIcmsDF
