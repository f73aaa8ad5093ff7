// Monthly ICMS statement of Bahia, laid out after the state's return.
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsBA {

// Prints the Bahia return: entries, exits, stock, six groups of numbered lines, municipalities and
// taxes to pay. Constants of type TBloco describe the datasets and sections, and the inherited
// Blocos object prints them. The methods here supply callbacks that adjust a line before it goes
// out, chiefly to turn rows of TipoReg 1 into headings and to drop rows without amounts. The stock
// and the numbered lines also ask for page room before they open.
constexpr int kTitulo = 17, kEspaco = 22, kTitulosOperacao = 18, kOperacao = 19;
constexpr int kCabecalho = 16;  // a heading among the rows
enum TTipoReg { Titulo = 1 };

constexpr TColuna kColunasEntrada[] = {{"SiglaEstado", "pUF", TForma::Texto},
                                       {"ValorContabil", "pVlrContabilCtr"},
                                       {"BaseCalculo", "pVlrBsCalculoCtr"},
                                       {"Isentas", "pIsentas"},
                                       {"Outras", "pOutras"},
                                       {"PetroleoEnergia", "pPetEnergia"},
                                       {"OutrosProdutos", "pOutrosProd"}};
// Several parameters are shared with the entries but fed from other fields: pVlrContabilCtr takes
// ValorContabil there and VlContContrib here.
constexpr TColuna kColunasSaida[] = {{"SiglaEstado", "pUF", TForma::Texto},
                                     {"VlContNaoContrib", "pVlrContabilNCtr"},
                                     {"VlContContrib", "pVlrContabilCtr"},
                                     {"BCNaoContrib", "pVlrBsCalculoNCtr"},
                                     {"BCContrib", "pVlrBsCalculoCtr"},
                                     {"Isentas", "pIsentas"},
                                     {"Outras", "pOutras"},
                                     {"IcmsRetido", "pICMSRetido"}};
constexpr TColuna kColunasEstoque[] = {{"DescrNatureza", "pNatureza", TForma::Texto},
                                       {"Tributadas", "pTributadas"},
                                       {"Isentas", "pIsentas"},
                                       {"Outras", "pOutras"},
                                       {"Total", "pTotal", TForma::Valor, kNaoConta}};
constexpr TColuna kColunasMunicipio[] = {
    {"NomeMunic", "pMunicipio", TForma::Texto}, {"BaseCalculo", "pVlrBsCalculoCtr"}, {"Isentas", "pIsentas"}, {"Outras", "pOutras"}};
constexpr TColuna kColunasRecolher[] = {
    {"Descricao", "pDescrImposto", TForma::Texto}, {"DataVencimento", "pDataVencDebEst", TForma::Data}, {"Valor", "pValorDebitoEst"}};

constexpr TBloco kEntradas{"cdsQuadro08",         "Entradas de Mercadorias, Bens e/ou Aquisições de Serviços", 10, 11, kColunasEntrada,
                           {.OmiteZerados = true}};
constexpr TBloco kSaidas{"cdsQuadro09", "Saídas de Mercadorias e/ou Prestações de Serviços", 12, 13, kColunasSaida, {.OmiteZerados = true}};
// OmiteZerados is not set, because ImprimirEstoque must tell headings from amounts before it drops
// a row.
constexpr TBloco kEstoque{"cdsQuadro12", "Demonstrativo de Estoque", 14, 15, kColunasEstoque};
constexpr TBloco kMunicipios{"cdsCSDMA", "Cédula Suplementar de Declaração e Apuração Mensal do ICMS", 23, 24, kColunasMunicipio};
constexpr TBloco kRecolher{"cdsICMSRecolher", "ICMS a Recolher", 20, 21, kColunasRecolher};
// Numbered lines in groups.
constexpr TBloco kOperacoes[] = {{"cdsQuadro13", "Valores Fiscais Dedutíveis", kTitulosOperacao, kOperacao, {}},
                                 {"cdsQuadro14", "Apuração do Imposto", kTitulosOperacao, kOperacao, {}},
                                 {"cdsDesenvolve", "Apuração Desenvolve", kTitulosOperacao, kOperacao, {}},
                                 {"cdsQuadro15a18", "ICMS Subst. e Importação/Diferimento/Imp. Recolhido", kTitulosOperacao, kOperacao, {}},
                                 {"cdsQuadro19e20", "Crédito Fiscal Acumulado", kTitulosOperacao, kOperacao, {}},
                                 {"cdsQuadro21", "Informações Complementares", kTitulosOperacao, kOperacao, {}}};

class TRptStatementIcmsBA : public TDemonstrativoICMS {
 public:
  explicit TRptStatementIcmsBA(TnrwReport& report) : TDemonstrativoICMS(report, {"TkTaxDPGerarICMSBA", {.Titulo = kTitulo, .Espaco = kEspaco}}) {}
  std::string Versao() const override { return "[versao: 1.1.99.0]"; }

 private:
  void ImprimirBlocos() override;
  void ImprimirEstoque();
  void ImprimirOperacoes(const TBloco& bloco);
  void AbrirOperacoes(const TBloco& bloco);
  void ImprimirMunicipios();
  void ImprimirRecolher();
};

// The call order is the order of the printed return. Entries use the variant without a spacer, so
// another block placed first would need that variant instead.
void TRptStatementIcmsBA::ImprimirBlocos() {
  Blocos.ImprimirSemEspaco(Dados(kEntradas.Dados), kEntradas);  // right under the page header
  Blocos.ImprimirSeparado(Dados(kSaidas.Dados), kSaidas);
  ImprimirEstoque();
  for (const TBloco& bloco : kOperacoes) ImprimirOperacoes(bloco);
  ImprimirMunicipios();
  ImprimirRecolher();
}

// Builds a callback that replaces the whole line of a heading row, so that it shows the text of
// the given column in section 16 and stays with the next row. Other rows pass through unchanged.
// The callback holds the dataset by reference, so the dataset must outlive it.
TBlocos::TAjuste ComCabecalhos(const TnClientDataSet& linhas, const char* coluna) {
  return [&linhas, coluna](auto& linha) {
    if (linhas["TipoReg"].AsInteger() == Titulo)
      linha = {.Secao = kCabecalho, .ComSeguinte = true, .Valores = {{"pCabecalho", linhas[coluna].AsString()}}};
  };
}

// The headings tell the initial from the final stock, and have no amounts of their own.
void TRptStatementIcmsBA::ImprimirEstoque() {
  TnClientDataSet& estoque = Dados(kEstoque.Dados);
  // Leaves before the blank line and the page test, so an empty stock takes no space.
  if (estoque.IsEmpty()) return;
  Blocos.ImprimirLinhaEmBranco();
  // Room for two rows is asked for, so that a heading and the row under it fit below the titles.
  QuebrarSeNaoCouber({{kTitulo}, {kEspaco}, {kEstoque.SecaoTitulos}, {kEstoque.SecaoLinha, 2}});
  // The variant without a spacer is used because the blank line has already been printed above.
  Blocos.ImprimirSemEspaco(estoque, kEstoque, [&](auto& linha) {
    // This must run first: it sets ComSeguinte, by which the lines below tell a heading from a
    // stock row.
    ComCabecalhos(estoque, "DescrNatureza")(linha);
    if (!FOmitirVlrZerado) return;
    // Matters when zeroed rows are dropped: the row right after a heading may be one that does not
    // print.
    linha.EsperaProxima = linha.ComSeguinte;
    if (!linha.ComSeguinte && TudoZerado(estoque, kColunasEstoque)) linha.Secao = 0;
  });
}

// A text holds the amount, as people write it.
double ConverterValor(const std::string& texto) { return RoundValor(StrToFloatDef(StringReplace(texto, ".", ""), 0), 2); }

void TRptStatementIcmsBA::ImprimirOperacoes(const TBloco& bloco) {
  TnClientDataSet& linhas = Dados(bloco.Dados);
  if (linhas.IsEmpty()) return;
  // The opening of the block is passed as a second callback, which leaves it to ImprimirLinhas
  // when the title is printed. The blocks have no column list, so the first callback supplies all
  // the values.
  Blocos.ImprimirLinhas(
      linhas, bloco,
      [&](auto& linha) {
        const TField texto = linhas["Valor"];
        // The text "1.234,56" loses its dot and becomes 1234.56, given a decimal comma in the
        // regional settings. Text that is no number, or is empty, becomes 0.
        const double valor = ConverterValor(texto.AsString());
        const bool cabecalho = linhas["TipoReg"].AsInteger() == Titulo;
        linha.Negrito = linha.ComEspaco = linha.EsperaProxima = cabecalho;
        // Headings are exempt, since a heading without an amount also converts to 0.
        if (FOmitirVlrZerado && !cabecalho && valor == 0) linha.Secao = 0;
        // A null amount prints as blank, while a text of "0,00" prints as a zero amount. Both
        // count as zero in the test above.
        linha.Valores = {{"pTexto1", linhas["Descricao"].AsString()}, {"pValor1", texto.IsNull() ? "" : Dinheiro(valor)}};
      },
      [&] { AbrirOperacoes(bloco); });
  Blocos.ImprimirLinhaEmBranco();
  Blocos.Fechar(bloco);
}

void TRptStatementIcmsBA::AbrirOperacoes(const TBloco& bloco) {
  // The test comes before the blank line, so that spacer, title, column titles and two rows move
  // to the next page together.
  QuebrarSeNaoCouber({{kEspaco}, {kTitulo}, {kTitulosOperacao}, {kOperacao, 2}});
  Blocos.ImprimirLinhaEmBranco();
  Blocos.ImprimirTitulo(bloco.Titulo);
  Blocos.Titulos.Imprimir({{kTitulosOperacao}});
}

void TRptStatementIcmsBA::ImprimirMunicipios() {
  TnClientDataSet& municipios = Dados(kMunicipios.Dados);
  // The heading text comes from NomeMunic, the same column that holds the municipality in ordinary
  // rows.
  Blocos.ImprimirSeparado(municipios, kMunicipios, ComCabecalhos(municipios, "NomeMunic"));
}

void TRptStatementIcmsBA::ImprimirRecolher() {
  TnClientDataSet& impostos = Dados(kRecolher.Dados);
  Blocos.ImprimirSeparado(impostos, kRecolher, [&](auto& linha) {
    // The value is added to those of the columns, not put in their place. A code of 12 with
    // variation 3 prints as "12 - 3".
    linha.Valores.emplace_back("pCodImpostoDebEst", impostos["CodigoImposto"].AsString() + " - " + impostos["VariacaoImposto"].AsString());
  });
}

ReportClass<TRptStatementIcmsBA> FClassDll;

}  // namespace RptStatementIcmsBA
