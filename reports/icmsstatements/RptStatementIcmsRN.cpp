// Monthly ICMS statement of Rio Grande do Norte.
#include "reports/icmsstatements/icmscolumns.h"
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsRN {

// Prints the notes of entry and exit, four assessment lists under shared column titles, and the
// state debits. The blocks for the operations and the lists name no section of column titles; the
// code prints or repeats those itself through Blocos.Titulos and ends them before the next step,
// which would otherwise get them on its new pages.
constexpr int kTitulo = 16, kFecho = 17, kTitulosOperacao = 10, kOperacao = 11, kTitulosLinha = 13, kLinha = 14, kTitulosDebito = 18, kDebito = 19;
// Rows of this type come out in bold, among the operations as well as in the lists.
enum TTipoReg { Destaque = 1 };

constexpr auto kColunasEntrada = SemContar(kColunasEntradaSemRetido, {"BaseCalculo"});
constexpr TColuna kColunasLinha[] = {{"Descr", "pTexto1", TForma::Texto}, {"Valor", "pValor1"}};

constexpr TBloco kEntradas{"cdsEntradas",
                           "Registro de Apuração Do ICMS - Notas Fiscais Entradas/Prestação de Serviço Tomados",
                           0,
                           kOperacao,
                           kColunasEntrada,
                           {.OmiteZerados = true, .Etiquetas = kEtiquetasCFOP}};
constexpr TBloco kSaidas{"cdsSaidas",
                         "Registro de Apuração Do ICMS - Notas de Saida/Prestação de Serviço Prestado",
                         0,
                         kOperacao,
                         kColunasSaidaSemRetido,
                         {.OmiteZerados = true, .Etiquetas = kEtiquetasCFOP}};
constexpr TBloco kDebitos{"cdsDebitosEst", "Registro de Apuração Do ICMS - Débito Estaduais", kTitulosDebito, kDebito, kColunasDebitoEstadual};

// The lists of the assessment, under column titles that they share.
struct TLista {
  const char* Dados;
  const char* Titulo;
  bool ComDestaques = true;  // it has lines in bold
};
// cdsApuracao is marked false, so ImprimirLista() does not read its TipoReg.
constexpr TLista kListas[] = {{"cdsDebitos", "DÉBITO"}, {"cdsCreditos", "CRÉDITO"}, {"cdsApuracao", "APURAÇAO", false}, {"cdsICMS", "ICMS"}};

class TRptStatementIcmsRN : public TDemonstrativoICMS {
 public:
  explicit TRptStatementIcmsRN(TnrwReport& report)
      : TDemonstrativoICMS(report,
                           {.Provedor = "TkTaxDPGerarICMSRN", .Secoes = {.Titulo = kTitulo, .Fecho = kFecho}, .Paginas = TPaginas::PorEmpresa}) {}
  std::string Versao() const override { return "[versao: 1.1.88.0]"; }

 private:
  void ImprimirBlocos() override;
  void ImprimirOperacoes(TnClientDataSet& linhas, const TBloco& bloco);
  void ImprimirListas();
  void ImprimirLista(const TLista& lista);
};

void TRptStatementIcmsRN::ImprimirBlocos() {
  if (ContinuarPagina(kTitulosOperacao, {kOperacao})) Blocos.Titulos.Imprimir({{kTitulosOperacao}});
  TnClientDataSet& entradas = Dados(kEntradas.Dados);
  if (!entradas.IsEmpty()) ImprimirOperacoes(entradas, kEntradas);
  // Entries without rows are passed over whole, while the exits are opened in any case;
  // ImprimirOperacoes() then leaves out only the closing.
  ImprimirOperacoes(Dados(kSaidas.Dados), kSaidas);
  ImprimirListas();
  // Stands apart from kListas because it has columns and column titles of its own.
  Blocos.Imprimir(Dados(kDebitos.Dados), kDebitos);
}

// The column titles stand at the head of pages only.
void TRptStatementIcmsRN::ImprimirOperacoes(TnClientDataSet& linhas, const TBloco& bloco) {
  // Set before the block opens, so that a page which begins with the block's title has the column
  // titles too.
  Blocos.Titulos.Repetir({{kTitulosOperacao}});
  Blocos.Abrir(bloco);
  Blocos.ImprimirLinhas(linhas, bloco, [&](auto& linha) { linha.Negrito = linhas["TipoReg"].AsInteger() == Destaque; });
  if (!linhas.IsEmpty()) Blocos.Fechar(bloco);
  Blocos.Titulos.Encerrar();
}

void TRptStatementIcmsRN::ImprimirListas() {
  // One list with rows is enough for the column titles; without this test they would stand over
  // nothing.
  if (std::all_of(std::begin(kListas), std::end(kListas), [&](const TLista& lista) { return Dados(lista.Dados).IsEmpty(); })) return;
  Blocos.Titulos.Imprimir({{kTitulosLinha}});
  for (const TLista& lista : kListas) ImprimirLista(lista);
  Blocos.Titulos.Encerrar();
}

void TRptStatementIcmsRN::ImprimirLista(const TLista& lista) {
  TnClientDataSet& linhas = Dados(lista.Dados);
  // The block differs from list to list in dataset and title alone. Its title section is 0 because
  // ImprimirListas() has already printed the shared column titles.
  const TBloco bloco{lista.Dados, lista.Titulo, 0, kLinha, kColunasLinha, {.Etiquetas = kEtiquetasLinha}};
  Blocos.Imprimir(linhas, bloco, [&](auto& linha) {
    linha.Negrito = lista.ComDestaques && linhas["TipoReg"].AsInteger() == Destaque;
    // The empty text takes the place of the Valor column, which would otherwise show an amount
    // with no description beside it.
    if (linhas["Descr"].AsString().empty()) linha.Valores.emplace_back("pValor1", "");  // a blank line
  });
}

ReportClass<TRptStatementIcmsRN> FClassDll;

}  // namespace RptStatementIcmsRN
