#include "platform/taxrules/cstlists.h"
#include "reports/totals/RptTotalTaxProductPisCofins/RptTotalTaxProductPisCofins.h"

namespace RptTotalTaxProductPisCofins {

using enum TValorProduto;

// In the order in which they print. The first tax column shows the value of PIS or of COFINS, the second one that of
// COFINS where both print. Rates show there what they give.
struct TQuadro {
  int opcao;
  const char* titulo;  // null for one that goes on under the title before
  const char* coluna;
  const char *titulo_imposto, *titulo_cofins;
  std::optional<TValorProduto> imposto, cofins;
};
constexpr TQuadro kQuadros[] = {
    {PorCST, "Totalização por Código da Situação Tributária PIS", "Código da Situação Tributária PIS", "R$ PIS", "", ValorPIS, {}},
    {PorCST, "Totalização por Código da Situação Tributária COFINS", "Código da Situação Tributária COFINS", "R$ COFINS", "", ValorCOFINS, {}},
    {PorCFOP, "Totalização por Natureza da Operação (CFOP)", "Natureza da Operação (CFOP)", "R$ PIS", "R$ COFINS", ValorPIS, ValorCOFINS},
    {PorTipo, "Totalização por tipo Débito/Crédito", "Totalização por tipo Débito/Crédito PIS", "R$ PIS", "", ValorPIS, {}},
    {PorTipo, "Totalização por tipo Débito/Crédito", "Totalização por tipo Débito/Crédito COFINS", "R$ COFINS", "", ValorCOFINS, {}},
    {PorAliquota, "Totalização por Alíquota de Pis/Cofins", "Alíquota de Pis/Cofins", "", "R$ Imposto", {}, {}},
    {PorAliquota, nullptr, "", "", "", {}, {}}};
constexpr std::size_t kAliqPIS = 5;

// What a line adds to the base of a rate: its quantity, for products of this kind of revenue, else its amount.
TRecTotalProduto BaseDaAliquota(TRecTotalProduto valores, int tipo_receita) {
  constexpr int kPorUnidade = 10;
  if (tipo_receita == kPorUnidade) valores[BaseImposto] = Currency();
  else valores.Quantidade = 0;
  return valores;
}

void TRptTotalTaxProductPisCofins::GerarTotalizacao(const TRecTotalProduto& valores) {
  const TField* const chaves[] = {&FLcto.CDSITUATRIBUTPIS, &FLcto.CDSITUATRIBUTCOFINS, &FLcto.CODIGOCFOP, &TipoPIS(), &Tipo(),
                                  &FLcto.ALIQPIS,          &FLcto.ALIQCOFINS};
  static_assert(std::size(chaves) == std::size(kQuadros));
  for (std::size_t i = 0; i < std::size(kQuadros); ++i) {
    if (!InStrArray(IntToStr(kQuadros[i].opcao), FTotalizar)) continue;
    const std::string chave = kQuadros[i].opcao == PorAliquota ? FloatToStr(chaves[i]->AsFloat()) : chaves[i]->AsString();
    TTotalizacao& linha = FTotalizacoes[i].try_emplace(chave, FLcto.CODIGOESTAB.AsInteger()).first->second;
    linha.Valores += kQuadros[i].opcao == PorAliquota ? BaseDaAliquota(valores, FLcto.DACONTIPORECEITA.AsInteger()) : valores;
  }
}

std::string TRptTotalTaxProductPisCofins::TextoTotalizacao(std::size_t quadro, const std::string& chave, int estab) {
  switch (kQuadros[quadro].opcao) {
    case PorCST: return TextoCST(LstCSTCxPIS, PreencherEsquerda(chave, 2, "0"));
    case PorCFOP: return TextoCFOP(estab, chave);
    case PorTipo: return TextoTabelaSped(chave);
    default: return "Alíquota de " + FormatFloat("0.0000", StrToFloat(chave)) + (quadro == kAliqPIS ? " % PIS" : " % COFINS");
  }
}

// A rate is an amount for each unit of a quantity, and a percentage of money.
void TRptTotalTaxProductPisCofins::PreencherAliquota(const TRecTotalProduto& base, double aliquota) const {
  const double valor = base[BaseImposto].AsFloat();
  RepParam("pTotalizacaoBas", Dinheiro(valor + base.Quantidade));
  RepParam("pTotalizacaoCof", Dinheiro(valor * aliquota / 100 + base.Quantidade * aliquota));
}

// Prints the totalizations of the movement that ends, and makes room for those of the next one.
void TRptTotalTaxProductPisCofins::ImprimirTotalizacoes() {
  for (const auto& [i, linhas] : FTotalizacoes) {
    const TQuadro& quadro = kQuadros[i];
    if (quadro.titulo) {
      RepParam("pTotalizacaoImpCab", quadro.titulo_imposto);
      RepParam("pTotalizacaoCOFINSCab", quadro.titulo_cofins);
      ImprimirTituloTotalizacao(quadro.titulo, quadro.coluna);
    }
    for (const auto& [chave, linha] : linhas) {
      RepParam("pTotalizacaoRec", Dinheiro(linha.Valores[ValorContabil]));
      RepParam("pTotalizacaoBas", Dinheiro(linha.Valores[BaseImposto]));
      RepParam("pTotalizacaoImp", quadro.imposto ? Dinheiro(linha.Valores[*quadro.imposto]) : "");
      RepParam("pTotalizacaoCof", quadro.cofins ? Dinheiro(linha.Valores[*quadro.cofins]) : "");
      if (quadro.opcao == PorAliquota) PreencherAliquota(linha.Valores, StrToFloat(chave));
      ImprimirTotalizacao(TextoTotalizacao(i, chave, linha.Estab));
    }
  }
  FTotalizacoes.clear();
}

}  // namespace RptTotalTaxProductPisCofins
