// The monthly ICMS return of Santa Catarina (DIME), in its layout of 2006.
#include "reports/icmsstatements/icmsreturn.h"

namespace RptDIME2006 {

constexpr int kTituloQuadro = 10, kTitulosLista = 11, kMedida = 21;

constexpr TColuna kColunasInformacao[] = {
    {"Seq", "pSequencia", TForma::Texto}, {"Descr", "pDescricao", TForma::Texto}, {"ValorTexto", "pValor", TForma::Texto}};
constexpr TColuna kColunasLista[] = {
    {"Seq", "pSequencia", TForma::Texto}, {"Descr", "pDescricao", TForma::Texto}, {"Valor", "pValor", TForma::ValorOuVazio}};
constexpr TColuna kColunasRegime[] = {{"Seq", "pSequencia", TForma::Texto},
                                      {"Descr", "pDescricao", TForma::Texto},
                                      {"Valor", "pValor", TForma::ValorOuVazio},
                                      {"Origem", "pOrigem", TForma::Texto}};
constexpr TColuna kColunasPagamento[] = {{"Origem", "pOrigem", TForma::Texto},
                                         {"CodigoReceita", "pCodigoReceita", TForma::Texto},
                                         {"ClasseVencimento", "pClasseVencimento", TForma::Texto},
                                         {"DataVencimento", "pDataVencimento", TForma::Data},
                                         {"Valor", "pValor"},
                                         {"NumeroAcordo", "pNumeroAcordo", TForma::Texto}};
constexpr TColuna kColunasEntradaUF[] = {
    {"SiglaEstado", "pUnidadeFed", TForma::Texto}, {"VlrContabil", "pValorContabil"},  {"BaseCalculo", "pBaseCalculo"}, {"Outras", "pOutras"},
    {"ICMSRetido.PetroleoEnergia", "pPetroleo"},   {"ICMSRetido.Outros", "pOutroProd"}};
// In both pairs the non-contributors come first: pNaoContribuinte goes with R1, and pContribuinte
// with R2.
constexpr TColuna kColunasSaidaUF[] = {{"SiglaEstado", "pUnidadeFed", TForma::Texto},
                                       {"VlrContabil.VlrContabilNaoContrib", "pNaoContribuinte"},
                                       {"VlrContabil.VlrContabilContrib", "pContribuinte"},
                                       {"BaseCalculo.BaseCalculoNaoContrib", "R1"},
                                       {"BaseCalculo.BaseCalculoContrib", "R2"},
                                       {"Outras", "pOutras"},
                                       {"ICMSRetidoSubst", "pICMSRetido"}};

// Only the regimes have something to show in pOrigem.
constexpr TTituloColuna kDescricao[] = {{"pTitDescricao", "Descrição"}, {"pTitOrigem", ""}, {"pOrigem", ""}};
// Quadro 46 fills pOrigem from a column of its own. The lists share sections 11 and 12 with it,
// and quadro 51 and others print after it, which is why kDescricao empties both that parameter and
// its title.
constexpr TTituloColuna kRegime[] = {{"pTitDescricao", "Identificação do Regime ou da Autorização Especial"}, {"pTitOrigem", "Origem"}};

constexpr TQuadroICMS Lista(const char* nome, const char* dados, const char* titulo) {
  return {nome, {dados, titulo, kTitulosLista, 12, kColunasLista, {.OmiteZerados = true, .TitulosProprios = kDescricao}}, true};
}
constexpr TQuadroICMS Municipios(const char* nome, const char* dados, const char* titulo) {
  return {nome, {dados, titulo, 15, 16, kColunasMunicipio, {.Ordem = "CODIGOMUNIC"}}, true};
}

// OmiteZerados stays off, since ImprimirInformacoes decides on the quadro as a whole and not line
// by line. The titles share their section with the lists; the lines have their own, 22 in place of
// 12.
constexpr TQuadroICMS kInformacoes{
    "Quadro 00", {"cdsQuadro0", "Informações Iniciais", kTitulosLista, 22, kColunasInformacao, {.Ordem = "Seq", .TitulosProprios = kDescricao}}};
// The order here is the order of printing. Quadro 46 is written out because it needs a fourth
// column and titles of its own, though it prints in the same sections as Lista.
constexpr TQuadroICMS kQuadros[] = {
    {"Quadro 01",
     {"cdsQuadro1", "Valores Fiscais - Entradas", 13, 14, kColunasLivroCFOP, {.Ordem = "CODIGOCFOP", .TitulosProprios = kTitulosLivroEntradas}}},
    {"Quadro 02",
     {"cdsQuadro2", "Valores Fiscais - Saídas", 13, 14, kColunasLivroCFOP, {.Ordem = "CODIGOCFOP", .TitulosProprios = kTitulosLivroSaidas}}},
    Lista("Quadro 03", "cdsQuadro3", "Resumo dos Valores Fiscais"),
    Lista("Quadro 04", "cdsQuadro4", "Resumo da Apuração dos Débitos"),
    Lista("Quadro 05", "cdsQuadro5", "Resumo da Apuração dos Créditos"),
    Lista("Quadro 06", "cdsQuadro6", "Apuração para Empresas no Regime Simples"),
    Lista("Quadro 07", "cdsQuadro7", "Apuração Especial para Bares, Restaurantes e Similares"),
    Lista("Quadro 08", "cdsQuadro8", "Apuração do Regime Especial de Estimativa Fixa"),
    Lista("Quadro 09", "cdsQuadro9", "Cálculo do Imposto a Pagar ou Saldo Credor"),
    Lista("Quadro 10", "cdsQuadro10", "Débitos Específicos (compensáveis ou não após o recolhimento)"),
    Lista("Quadro 11", "cdsQuadro11", "Informações sobre Substituição Tributária"),
    {"Quadro 12", {"cdsQuadro12", "Discriminação dos Pagamentos do Imposto e dos Débitos Específicos", 23, 24, kColunasPagamento}, true},
    Lista("Quadro 13", "cdsQuadro13", "Diferença de Alíquota de Operação Interestadual"),
    Lista("Quadro 14", "cdsQuadro14",
          "Apuração do Imposto Devido pela Apropriação de Crédito Presumido em Substituição aos Créditos pelas Entradas - DAICP"),
    Lista("Quadro 41", "cdsQuadro41", "Demonstrativo de Créditos Acumulados"),
    Lista("Quadro 42", "cdsQuadro42", "Débitos por Transferência de Créditos Acumulados"),
    Lista("Quadro 43", "cdsQuadro43", "Créditos Recebidos por Transferência"),
    Lista("Quadro 44", "cdsQuadro44", "Créditos Presumidos"),
    Lista("Quadro 45", "cdsQuadro45", "Créditos por Incentivos Fiscais"),
    {"Quadro 46",
     {"cdsQuadro46",
      "Créditos por Regimes e Autorizações Especiais",
      kTitulosLista,
      12,
      kColunasRegime,
      {.OmiteZerados = true, .TitulosProprios = kRegime}},
     true},
    Municipios("Quadro 47", "cdsQuadro47", "Entrada de Extratores, Produtores Agropecuários e Pescadores"),
    Municipios("Quadro 48", "cdsQuadro48", "Receita de Prestação de Serviços e Fornecimento de Energia Elétrica")};
// Stands apart from the tables around it because it prints with a callback. Its turn between
// kQuadros and kDemaisQuadros keeps the numbers in order: 48, 49, 50.
constexpr TQuadroICMS kEntradasUF{"Quadro 49",
                                  {"cdsQuadro49", "Entradas de Mercadorias, Bens e/ou Aquisição de Serviços", 17, 18, kColunasEntradaUF}};
// A title doesn't identify a quadro: 90 to 94 repeat the titles of 80 to 84, and 51 has that of
// 45. The number and the dataset tell them apart, so both must be right when a line is copied.
constexpr TQuadroICMS kDemaisQuadros[] = {
    {"Quadro 50", {"cdsQuadro50", "Saídas de Mercadorias, Bens e/ou Aquisição de Serviço", 19, 20, kColunasSaidaUF}},
    Lista("Quadro 51", "cdsQuadro51", "Créditos por Incentivos Fiscais"),
    Lista("Quadro 80", "cdsQuadro80", "Resumo do Livro Registro de Inventário e Receita Bruta"),
    Lista("Quadro 81", "cdsQuadro81", "Ativo"),
    Lista("Quadro 82", "cdsQuadro82", "Passivo"),
    Lista("Quadro 83", "cdsQuadro83", "Demonstração de Resultado"),
    Lista("Quadro 84", "cdsQuadro84", "Detalhamento das Despesas"),
    Lista("Quadro 90", "cdsQuadro90", "Resumo do Livro Registro de Inventário e Receita Bruta"),
    Lista("Quadro 91", "cdsQuadro91", "Ativo"),
    Lista("Quadro 92", "cdsQuadro92", "Passivo"),
    Lista("Quadro 93", "cdsQuadro93", "Demonstração de Resultado"),
    Lista("Quadro 94", "cdsQuadro94", "Detalhamento das Despesas")};

// Most of the return is data: ImprimirBlocos walks the tables above and hands each quadro to the
// base class. Two quadros have a method instead, 00 because a search decides whether it prints,
// and 49 because its title changes on the way.
class TRptDIME2006 : public TDeclaracaoICMS {
 public:
  // pDescQuadro is the parameter that takes a quadro's title. ImprimirEntradasUF has to use the
  // same name to replace it.
  explicit TRptDIME2006(TnrwReport& report) : TDeclaracaoICMS(report, "TkTaxDPGerarDIME", kMedida, "pDescQuadro") {}
  std::string Versao() const override { return "[versao: 1.1.25.0]"; }

 private:
  // An establishment without an assessment has a return too.
  void ImprimirEstab() override { TDemonstrativoICMS::ImprimirEstab(); }
  void ImprimirBlocos() override;
  void ImprimirInformacoes();
  void ImprimirEntradasUF();
};

void TRptDIME2006::ImprimirBlocos() {
  // Set before the first quadro, so that the sections printed from here on find the number of the
  // establishment now selected.
  RepParam("pInscrFederal", FormatarInscrFederal(TnTipoInscrFederal::CNPJ, DataSetSelecao()["INSCRFEDERAL"].AsString()));
  ImprimirInformacoes();
  for (const TQuadroICMS& quadro : kQuadros) ImprimirQuadro(quadro);
  ImprimirEntradasUF();
  for (const TQuadroICMS& quadro : kDemaisQuadros) ImprimirQuadro(quadro);
}

// They print as soon as one of them is answered, be it with an empty text. Their column of texts has no title.
void TRptDIME2006::ImprimirInformacoes() {
  TnClientDataSet& linhas = Dados(kInformacoes.Bloco.Dados);
  // Valor decides whether the quadro prints, though ValorTexto is what kColunasInformacao shows.
  // With null, "0" and an empty text in three lines, the loop stops at the third, which is neither
  // null nor "0". If it runs to the end, or there are no lines, nothing prints and the label below
  // stays untouched.
  const TField valor = linhas["Valor"];
  while (!linhas.Eof() && (valor.IsNull() || valor.AsString() == "0")) linhas.Next();
  if (linhas.Eof()) return;
  TnpqLabel titulo = Relatorio().LabelByName("etD3Valor");
  // This title is a label of the layout and not a parameter, so kDescricao can't blank it as it
  // does the title of pOrigem.
  titulo.SetVisible(false);
  ImprimirQuadro(linhas, kInformacoes);
  // The lists use the same section of titles. Left hidden, the label would be missing above their
  // amounts from quadro 03 on.
  titulo.SetVisible(true);
}

// Its title differs by a letter on further pages.
void TRptDIME2006::ImprimirEntradasUF() {
  // The first heading comes from the table and says "Serviços". For further pages Repetir receives
  // section 10, with the text that ends in "Serviço", and then the column titles of section 17.
  // The callback takes nothing from its line; it serves to set this while the quadro is printing,
  // after its own heading has been given.
  ImprimirQuadro(kEntradasUF, [&](auto&) {
    Blocos.Titulos.Repetir(
        {{kTituloQuadro, {{"pDescQuadro", "Entradas de Mercadorias, Bens e/ou Aquisição de Serviço"}}}, {kEntradasUF.Bloco.SecaoTitulos}});
  });
}

// The reports here all call this object FClassDll, and the namespace around each keeps them apart
// when they are linked together.
ReportClass<TRptDIME2006> FClassDll;

}  // namespace RptDIME2006
