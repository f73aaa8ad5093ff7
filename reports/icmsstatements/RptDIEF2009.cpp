// The monthly ICMS return of Pará (DIEF), in its layout of 2009.
#include "reports/icmsstatements/icmsreturn.h"

namespace RptDIEF2009 {

constexpr int kMedida = 22;

// Here pValor receives the words of ValorTexto, whereas the lists below put the amount of Valor
// into it.
constexpr TColuna kColunasDados[] = {
    {"Seq", "pSequencia", TForma::Texto}, {"Descr", "pDescricao", TForma::Texto}, {"ValorTexto", "pValor", TForma::Texto}};
constexpr TColuna kColunasLista[] = {{"Seq", "pSequencia", TForma::Texto}, {"Descr", "pDescricao", TForma::Texto}, {"Valor", "pValor"}};
// The field names are those of the table that ImprimirEstoque builds, not of the provider's
// dataset, which has Descr and Valor instead.
constexpr TColuna kColunasAnos[] = {
    {"Seq", "pSequencia", TForma::Texto}, {"Descricao", "pDescricao", TForma::Texto}, {"VlrAnt", "pOrigem"}, {"VlrAtu", "pValor"}};
constexpr TColuna kColunasImpostos[] = {{"CodigoImposto", "pImposto", TForma::Texto},
                                        {"DescrImposto", "pDescricao", TForma::Texto},
                                        {"ValorICMS", "pVlrICMS"},
                                        {"ValorResComp", "pVlrRessarc"},
                                        {"ValorTotal", "pVlrTotal"}};
constexpr TColuna kColunasCartoes[] = {{"InscrFederal", "pCPFCNPJ", TForma::Texto},
                                       {"RazaoSocial", "pRazaoSocial", TForma::Texto},
                                       {"Bandeira", "pBandeira", TForma::Texto},
                                       {"TotalVenda", "pVlrFatur"},
                                       {"TotalEstorno", "pVlrEstorno"}};

// Only quadros of two years have something to show in pOrigem.
constexpr TTituloColuna kTitulosDados[] = {{"pTitDescricao", "Descrição"}, {"pTitOrigem", ""}, {"pTitValor", ""}, {"pOrigem", ""}};
// Sections 11 and 12 serve the lists and the quadros of two years alike. The empty texts clear
// what a quadro of the other kind has put there: quadros 18 to 20 print after the stocks and could
// otherwise go on showing a title and an amount of the previous year.
constexpr TTituloColuna kTitulosLista[] = {{"pTitDescricao", "Descrição"}, {"pTitOrigem", ""}, {"pTitValor", "Valor"}, {"pOrigem", ""}};
constexpr TTituloColuna kTitulosAnos[] = {{"pTitDescricao", "Descrição"}, {"pTitOrigem", "Ano Anterior"}, {"pTitValor", "Ano Atual"}};

constexpr TQuadroICMS Lista(const char* nome, const char* dados, const char* titulo) {
  return {nome, {dados, titulo, 11, 12, kColunasLista, {.OmiteZerados = true, .TitulosProprios = kTitulosLista}}, true};
}
constexpr TQuadroICMS Anos(const char* nome, const char* dados, const char* titulo) {
  return {nome, {dados, titulo, 11, 12, kColunasAnos, {.Ordem = "Seq", .OmiteZerados = true, .TitulosProprios = kTitulosAnos}}};
}

constexpr TQuadroICMS kContribuinte{
    "Quadro 10", {"cdsQ10", "Dados do Contribuinte", 11, 15, kColunasDados, {.TitulosProprios = kTitulosDados}}, true};
constexpr TQuadroICMS kMovimento[] = {
    {"Quadro 11",
     {"cdsQ11Ent", "Livro de Apuração - Entradas", 13, 14, kColunasLivroCFOP, {.OmiteZerados = true, .TitulosProprios = kTitulosLivroEntradas}}},
    {"Quadro 11",
     {"cdsQ11Sai", "Livro de Apuração - Saídas", 13, 14, kColunasLivroCFOP, {.OmiteZerados = true, .TitulosProprios = kTitulosLivroSaidas}}},
    Lista("Quadro 12", "cdsQ12", "Outras Informações do Mês"),
    Lista("Quadro 13", "cdsQ13", "Despesas do Ano Anterior")};
constexpr TQuadroICMS kEstoques[] = {Anos("Quadro 14 e 16", "cdsQ14e16", "Estoque Inicial (Ano Anterior e Atual)"),
                                     Anos("Quadro 15 e 17", "cdsQ15e17", "Estoque Final (Ano Anterior e Atual)")};
constexpr TQuadroICMS kApuracao[] = {Lista("Quadro 18", "cdsQ18", "Apuração do ICMS - Débitos do Imposto"),
                                     Lista("Quadro 19", "cdsQ19", "Apuração do ICMS - Créditos do Imposto"),
                                     Lista("Quadro 20", "cdsQ20", "Apuração do ICMS")};
constexpr TQuadroICMS kProdutorRural{"Anexo I",
                                     {"cdsAnexoIEnt", "Compras de Produtor Rural - Entradas", 16, 17, kColunasMunicipio, {.OmiteZerados = true}}};
// The title is empty because it depends on an option read at run time. ImprimirAtividade puts it
// into a copy.
constexpr TQuadroICMS kAtividade{"Anexo I", {"cdsAnexoISai", "", 16, 17, kColunasMunicipio, {.OmiteZerados = true}}};
constexpr TQuadroICMS kImpostos{"Anexo III", {"cdsAnexoIII", "Impostos Devidos no Mês", 18, 19, kColunasImpostos, {.OmiteZerados = true}}};
constexpr TQuadroICMS kCartoes{"Anexo V", {"cdsAnexoV", "Vendas com Cartão de Crédito", 20, 21, kColunasCartoes, {.OmiteZerados = true}}};

// ImprimirBlocos goes through the tables above in the order of the printed return, and the names
// in Bloco.Dados lead to the datasets behind them. Where a table isn't enough, as for the stocks,
// a method prepares the quadro first.
class TRptDIEF2009 : public TDeclaracaoICMS {
 public:
  explicit TRptDIEF2009(TnrwReport& report) : TDeclaracaoICMS(report, "TkTaxDPGerarDIEF", kMedida) {}
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  void ImprimirBlocos() override;
  void ImprimirContribuinte();
  void ImprimirEstoque(const TQuadroICMS& quadro);
  void ImprimirAtividade();
  std::string NomeAtividade() const;
};

void TRptDIEF2009::ImprimirBlocos() {
  ImprimirContribuinte();
  for (const TQuadroICMS& quadro : kMovimento) ImprimirQuadro(quadro);
  for (const TQuadroICMS& quadro : kEstoques) ImprimirEstoque(quadro);
  for (const TQuadroICMS& quadro : kApuracao) ImprimirQuadro(quadro);
  ImprimirQuadro(kProdutorRural);
  ImprimirAtividade();
  ImprimirQuadro(kImpostos);
  ImprimirQuadro(kCartoes);
}

void TRptDIEF2009::ImprimirContribuinte() {
  const TField texto = Dados(kContribuinte.Bloco.Dados)["ValorTexto"];
  // The answers of this quadro are texts, so a blank one is what a zero is elsewhere. texto
  // follows the current line of the dataset: with FOmitirVlrZerado on, a ValorTexto of mere spaces
  // gives the line section 0 in place of 15.
  ImprimirQuadro(kContribuinte, [&](auto& linha) {
    if (FOmitirVlrZerado && Trim(texto.AsString()).empty()) linha.Secao = 0;
  });
}

// The provider gives a line for the previous year, and behind it another one for the current year.
void TRptDIEF2009::ImprimirEstoque(const TQuadroICMS& quadro) {
  TnClientDataSet& linhas = Dados(quadro.Bloco.Dados);
  if (linhas.IsEmpty() || !TemValor(linhas)) return;
  const TField seq = linhas["Seq"], descr = linhas["Descr"], valor = linhas["Valor"];
  TnClientDataSet anos({{"Seq", seq.DataType(), seq.Size()}, {"Descricao", ftString}, {"VlrAnt", ftCurrency}, {"VlrAtu", ftCurrency}});
  // FindKey looks Seq up through this index, so it has to be set before the loop.
  anos.SetIndexFieldNames("Seq");
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (seq.IsNull()) continue;
    // The first line of a Seq fills VlrAnt and the next one VlrAtu, so the order of the provider's
    // lines decides the year. Seq 10 with 500 and then 700 becomes one line with both; with the
    // first alone, it keeps 0 for the current year. A third line would replace the 700.
    if (anos.FindKey({seq.Value()})) {
      anos.Edit();
      anos["VlrAtu"].SetValue(valor.Value());
      anos.Post();
    } else {
      const std::string texto = descr.AsString();
      // Drops the text up to the first hyphen: "Inicial-Mercadorias" has it at 8 and is copied
      // from 9. Without a hyphen Pos gives 0, and the copy starts at 1 with the whole text.
      anos.AppendRecord({seq.Value(), Copy(texto, Pos("-", texto) + 1, Length(texto)), valor.Value(), 0});
    }
  }
  ImprimirQuadro(anos, quadro);
}

void TRptDIEF2009::ImprimirAtividade() {
  if (Dados(kAtividade.Bloco.Dados).IsEmpty()) return;
  const std::string titulo = NomeAtividade() + " - Saídas";
  TQuadroICMS quadro = kAtividade;
  // Titulo is a bare pointer, so the string titulo must live until the quadro has printed. A
  // temporary in its place would leave the pointer dangling.
  quadro.Bloco.Titulo = titulo.c_str();
  ImprimirQuadro(quadro);
}

// By the newest option in force.
std::string TRptDIEF2009::NomeAtividade() const {
  constexpr const char* kAtividades[] = {"Transporte", "Comunicação", "Fornecimento Água", "Fornecimento Energia", "Outros", "Extração Minério"};
  constexpr int kOutros = 5;
  // An option dated after the start of the period doesn't count: with options from January and
  // June, a return for March goes by January's. Where no row fits, the null result becomes
  // kOutros.
  const Variant opcao = PegarValorCampo("OPCAOICMSPA", "ANEXOI",
                                        "CODIGOEMPRESA = " + ValorParaSQL(FCodigoEmpresa) + " and CODIGOESTAB = " + ValorParaSQL(FCodigoEstab) +
                                            " and DATAICMSPA <= " + ValorParaSQL(FDataInicial) + " and APURAICMSPA = '1' order by DATAICMSPA desc");
  return TextoPorNumero(kAtividades, opcao.IsNull() ? kOutros : opcao.AsInteger());
}

ReportClass<TRptDIEF2009> FClassDll;

}  // namespace RptDIEF2009
