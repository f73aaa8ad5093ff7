/*
 * Adds up item lines by the chosen codes and prints the sums after the total of a movement.
 * GerarTotalizacao receives the item lines one by one and keeps the sums in FTotalizacoes, by
 * option and then by the text from ValorChave. ImprimirTotalizacoes prints them in the order of
 * kQuadros and empties the map, which has no key for the movement, so it must run before lines of
 * another movement are added. The rates of PIS/COFINS are not added up here line by line:
 * ListarTotalizacaoALIQ reads them from cdsTotalAliq.
 */
#include "reports/totals/RptTotalTaxProduct/RptTotalTaxProduct.h"

namespace RptTotalTaxProduct {

using enum TValorProduto;

constexpr const char *kTituloCFOP = "Totalização por Natureza da Operação (CFOP)", *kColunaCFOP = "Natureza da Operação (CFOP)";

// In the order in which they print.
struct TQuadro {
  // Finds the chosen key in FChavesTotalizadas. A table whose option wasn't chosen is skipped.
  int opcao;
  TImposto imposto;  // whose amounts its lines show
  const char* titulo;
  const char* coluna;
};
constexpr TQuadro kQuadros[] = {
    {1, PisCofins, "Totalização por Código da Situação Tributária Pis/Cofins", "Código da Situação Tributária Pis/Cofins"},
    {kCstICMS, ICMS, "Totalização por Código da Situação Tributária ICMS", "Código da Situação Tributária ICMS"},
    {2, PisCofins, kTituloCFOP, kColunaCFOP},
    {6, ICMS, kTituloCFOP, kColunaCFOP},
    {3, PisCofins, "Totalização por Tipo de Crédito/Débito", "Tipo de Crédito/Débito"},
    {kAliqPisCofins, PisCofins, "Totalização por Alíquota de Pis/Cofins", "Alíquota de Pis/Cofins"},
    {7, ICMS, "Totalização por Alíquota de ICMS", "Alíquota de ICMS"},
    {9, ISS, "Totalização por Código da Situação Tributária ISS", "Código da Situação Tributária ISS"},
    {17, ISS, "Totalização por Código de Servico - Tabela Lei 116/2003", "Códido de Serviço"},
    {8, ISS, kTituloCFOP, kColunaCFOP},
    {11, SubTribut, "Totalização por Código da Substituição Tributária", "Código da Substituição Tributária"},
    {10, SubTribut, kTituloCFOP, kColunaCFOP},
    {16, SubTribut, "Totalização por Estado da Substituição Tributária", "Estado "},
    {kCstIPI, IPI, "Totalização por Código da Situação Tributária IPI", "Código da Situação Tributária IPI"},
    {kCfopIPI, IPI, kTituloCFOP, kColunaCFOP},
    {kNCM, ICMS, "Totalização por Classificação Fiscal/NCM", "Classificação Fiscal"}};

// Pairs an amount with a print parameter and the taxes for which it is filled. ValorImposto stands
// here four times because each tax has a parameter of its own: for ISS only pTotVlrIss gets the
// amount.
constexpr TColunaProduto kValores[] = {{ValorContabil, "pTotalizacaoRec", PisCofins},
                                       {BaseImposto, "pTotalizacaoBas", PisCofins},
                                       {ValorPIS, "pTotalizacaoPis", PisCofins},
                                       {ValorCOFINS, "pTotalizacaoCof", PisCofins},
                                       {kQuantidade, "pTotQuantidade", kComValor},
                                       {ValorTotal, "pTotVlrContabil", kComIsentas},
                                       {BaseImposto, "pTotBaseCalculo", kComValor},
                                       {ValorImposto, "pTotVlrIcms", ICMS},
                                       {ValorImposto, "pTotVlrIss", ISS},
                                       {ValorImposto, "pTotVlrIpi", IPI},
                                       {ValorImposto, "pTotVlrSubTribut", SubTribut},
                                       {IsentasImposto, "pTotVlrIsentas", kComIsentas},
                                       {OutrasImposto, "pTotVlrOutras", kComIsentas}};

void TRptTotalTaxProduct::GerarTotalizacao(const TRecTotalProduto& valores) {
  for (const auto& [chave, coluna] : FChavesTotalizadas) {
    if (chave->opcao == kAliqPisCofins) continue;  // the provider totalizes these
    TTotalizacoes& linhas = FTotalizacoes[chave->opcao];
    // Creates the line at the first item with this key and otherwise finds the existing one. The
    // establishment of that first item stays with the line, and TextoChave later uses it to
    // describe a CFOP.
    const auto linha = linhas.try_emplace(ValorChave(*chave, coluna), FDetalhe.CODIGOESTAB.AsInteger()).first;
    SomarEmCentavos(linha->second.Valores, valores);
  }
}

// Prints the totalizations of the movement that ends, and makes room for those of the next one.
void TRptTotalTaxProduct::ImprimirTotalizacoes() {
  for (const TQuadro& quadro : kQuadros) {
    const auto chave =
        std::find_if(FChavesTotalizadas.begin(), FChavesTotalizadas.end(), [&](const auto& c) { return c.first->opcao == quadro.opcao; });
    if (chave == FChavesTotalizadas.end()) continue;
    // PIS/COFINS has no other amounts, not by classification either.
    const int imposto = FImpostos == PisCofins ? PisCofins : quadro.imposto;
    const bool por_aliquota = quadro.opcao == kAliqPisCofins;
    // By rate, a line has one tax amount instead of a pair, so the PIS heading is left blank and
    // the COFINS one reads "R$ Imposto".
    RepParam("pTotalizacaoPISCab", imposto == PisCofins && !por_aliquota ? "R$ Pis" : "");
    RepParam("pTotalizacaoCOFINSCab", imposto != PisCofins ? "" : por_aliquota ? "R$ Imposto" : "R$ Cofins");
    ImprimirTituloTotalizacao(quadro.titulo, quadro.coluna);
    if (por_aliquota) {
      ListarTotalizacaoALIQ();
      continue;
    }
    for (const auto& [valor_chave, linha] : FTotalizacoes[quadro.opcao]) {
      PreencherTotalizacao(imposto, linha.Valores);
      ImprimirTotalizacao(TextoChave(*chave->first, valor_chave, linha.Estab));
    }
  }
  // Keys repeat from one movement to the next, so sums left here would be added to those of the
  // next movement.
  FTotalizacoes.clear();
}

void TRptTotalTaxProduct::PreencherTotalizacao(int imposto, const TRecTotalProduto& valores) const {
  // Parameters of other taxes are set to blank, not skipped, or the amounts of the table before
  // would print again.
  for (const TColunaProduto& coluna : kValores) RepParam(coluna.nome, coluna.impostos & imposto ? coluna.Texto(valores) : "");
}

// A line for each rate of PIS, and of COFINS.
void TRptTotalTaxProduct::ListarTotalizacaoALIQ() {
  // SetRange below gives values for the first two fields. The other two bring the rows of the same
  // tax and rate together, which the inner loop depends on.
  cdsTotalAliq.SetIndexFieldNames("CODIGOESTABSCP;ORIGEM;IMPOSTO;ALIQUOTA");
  cdsTotalAliq.SetRange({0, FOldOrigem});
  const TField imposto = cdsTotalAliq["IMPOSTO"], aliquota = cdsTotalAliq["ALIQUOTA"];
  while (!cdsTotalAliq.Eof()) {
    const int codigo = imposto.AsInteger();
    const double taxa = aliquota.AsFloat();
    TRecTotalProduto soma;
    // Adds up neighbouring rows until tax or rate changes, and leaves the cursor on the first row
    // of the next line.
    for (; !cdsTotalAliq.Eof() && imposto.AsInteger() == codigo && aliquota.AsFloat() == taxa; cdsTotalAliq.Next()) {
      soma[ValorContabil] += cdsTotalAliq["RECEITA"].AsCurrency();
      soma[BaseImposto] += cdsTotalAliq["BASECALCULO"].AsCurrency();
    }
    PreencherTotalizacao(PisCofins, soma);
    // These two parameters have to be set after PreencherTotalizacao, which has just filled them
    // from a sum that holds no PIS or COFINS amounts.
    RepParam("pTotalizacaoPis", "");
    // The tax is worked out from the summed base: 1000.00 at a rate of 1.65 gives 16.50.
    RepParam("pTotalizacaoCof", Dinheiro(soma[BaseImposto].AsFloat() * taxa / 100));
    ImprimirTotalizacao("Alíquota de " + FormatFloat("0.00", taxa) + " % de " + (codigo == kPisCofins ? "Pis" : "Cofins"));
  }
}

}  // namespace RptTotalTaxProduct
