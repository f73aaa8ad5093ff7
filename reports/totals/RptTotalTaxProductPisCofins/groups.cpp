/*
 * Lists the products under nested headings in one pass over the cursor curLctoProduto. The levels
 * in FNiveis hold the state: the value each one last headed, its line count and its running total.
 * A row first opens the groups whose value it changes, then prints and is added to each level. The
 * end of a group shows only once the cursor has moved on, by comparing the next row with the kept
 * values, so its total prints after Next. For this the query must sort by the same levels in the
 * same order.
 */
#include "platform/taxrules/cstlists.h"
#include "reports/shared/columns.h"
#include "reports/totals/RptTotalTaxProductPisCofins/RptTotalTaxProductPisCofins.h"
#include "reports/totals/productlines.h"

namespace RptTotalTaxProductPisCofins {

// The nesting follows the order of this table, not that of FAgrupar: rates and CST chosen together
// give CST outside and rates inside. Building the levels afresh also drops the values of the
// movement before, so the first row of the next one heads its groups again.
void TRptTotalTaxProductPisCofins::MontarNiveis() {
  constexpr std::pair<int, int> kNiveis[] = {{PorCST, 3}, {PorCFOP, 3}, {PorTipo, 3}, {PorAliquota, 2}};
  FNiveis.clear();
  for (const auto& [opcao, linhas_minimas] : kNiveis)
    if (InStrArray(IntToStr(opcao), FAgrupar)) FNiveis.push_back({opcao, linhas_minimas});
}

std::string TRptTotalTaxProductPisCofins::ColunaNivel(const TNivel& nivel) const {
  switch (nivel.opcao) {
    case PorCST: return "LPC.CDSITUATRIBUTPIS";
    case PorCFOP: return "LPC.CODIGOCFOP";
    case PorTipo: return ColunaTipo();
    default: return "ALIQPIS, ALIQCOFINS";
  }
}

std::string TRptTotalTaxProductPisCofins::ValorNivel(const TNivel& nivel) const {
  switch (nivel.opcao) {
    case PorCST: return FLcto.CDSITUATRIBUTPIS.AsString();
    case PorCFOP: return FLcto.CODIGOCFOP.AsString();
    case PorTipo: return Tipo().AsString();
    // The separator keeps pairs of rates apart: 1 and 65 give 1;65, 16 and 5 give 16;5, where both
    // would otherwise read 165.
    default: return FLcto.ALIQPIS.AsString() + ";" + FLcto.ALIQCOFINS.AsString();
  }
}

std::string TRptTotalTaxProductPisCofins::TextoNivel(const TNivel& nivel) {
  switch (nivel.opcao) {
    case PorCST: return TextoCST(LstCSTCxPIS, CodigoCST(FLcto.CDSITUATRIBUTPIS, 2));
    case PorCFOP: return TextoCFOP(FLcto.CODIGOESTAB.Value(), FLcto.CODIGOCFOP.AsString());
    case PorTipo: return TextoTabelaSped(Tipo().AsString());
    default: return "Alíquota de " + TextoAliquota(FLcto.ALIQPIS) + "% PIS e " + TextoAliquota(FLcto.ALIQCOFINS) + "% COFINS";
  }
}

// How far the heading of a level, counted from 1, and the lines below it stand from the left.
std::string TRptTotalTaxProductPisCofins::Recuo(std::size_t nivel) const {
  return FNiveis[nivel - 1].opcao == PorCST ? "" : StringOfChar(" ", 3 * static_cast<int>(nivel));
}

void TRptTotalTaxProductPisCofins::ListarAgrupamento() {
  MontarNiveis();
  ProcurarLancamento();
  while (!curLctoProduto.Eof()) {
    const TRecTotalProduto valores = LerValores(FValores);
    // An emptied value equals nothing, so ImprimirNiveis heads each level again under the new
    // establishment, even where the CST or CFOP goes on.
    if (ImprimirQuebraFilial())
      for (TNivel& nivel : FNiveis) nivel.valor.reset();
    ImprimirNiveis();
    ImprimirProdutoAgrupamento(valores);
    for (TNivel& nivel : FNiveis) {
      nivel.total += valores;
      ++nivel.linhas;
    }
    // Takes its keys from the present row, so it must run before Next.
    GerarTotalizacao(valores);
    curLctoProduto.Next();
    ProcurarLancamento();
    ImprimirTotalizacaoAgrupamento();
  }
  ImprimirTotalizacoes();
}

// Heads the groups that begin: from the outermost one that changes, all inside it.
void TRptTotalTaxProductPisCofins::ImprimirNiveis() {
  TStrings titulos;
  for (std::size_t i = 0; i < FNiveis.size(); ++i) {
    TNivel& nivel = FNiveis[i];
    // Once an outer level has changed, the inner ones begin anew even with an equal value: CFOP
    // 5102 under a new CST gets its own heading and count.
    if (titulos.empty() && ValorNivel(nivel) == nivel.valor) continue;
    nivel.valor = ValorNivel(nivel);
    nivel.linhas = 0;
    nivel.total = {};
    titulos.push_back(Recuo(i + 1) + TextoNivel(nivel));
  }
  ImprimirTitulosGrupo(titulos);
}

void TRptTotalTaxProductPisCofins::ImprimirProdutoAgrupamento(const TRecTotalProduto& valores) const {
  const std::string recuo = Recuo(FNiveis.size()), ncm = FLcto.CODIGONCM.AsString();
  const std::string produto = FModelo == PorNCM ? ncm : FLcto.REFERENPRODUTO.AsString() + "  " + ncm + "  " + FLcto.DESCRPRODUTO.AsString();
  const bool por_cfop = InStrArray(IntToStr(PorCFOP), FAgrupar);
  MostrarValores(*this, {{"pAgruparProduto", recuo + "   " + produto},
                         {"pAgruparSped", Tipo().AsString()},
                         {"pAgruparCFOP", por_cfop ? recuo + FLcto.CODIGOCFOP.AsString() : ""},
                         {"pAgruparPisCst", CodigoCST(FLcto.CDSITUATRIBUTPIS, 2)},
                         {"pAgruparCofinsCst", CodigoCST(FLcto.CDSITUATRIBUTCOFINS, 2)},
                         {"pAgruparPisAliq", TextoAliquota(FLcto.ALIQPIS)},
                         {"pAgruparCofinsAliq", TextoAliquota(FLcto.ALIQCOFINS)}});
  PreencherAgrupamento(valores);
  RepPrintSection(kLinhaGrupo);
}

void TRptTotalTaxProductPisCofins::PreencherAgrupamento(const TRecTotalProduto& valores) const {
  RepParam("pAgruparReceita", Dinheiro(valores[ValorContabil]));
  RepParam("pAgruparBase", Dinheiro(valores[BaseImposto]));
  RepParam("pAgruparPisValor", Dinheiro(valores[ValorPIS]));
  RepParam("pAgruparCofinsValor", Dinheiro(valores[ValorCOFINS]));
}

// The total of a group that ended with the line before: of several, the outermost one that has enough lines.
void TRptTotalTaxProductPisCofins::ImprimirTotalizacaoAgrupamento() {
  bool mudou = curLctoProduto.Eof() || (FOldCodEstab && FLcto.CODIGOESTAB.AsInteger() != FOldCodEstab);
  for (const TNivel& nivel : FNiveis) {
    mudou = mudou || ValorNivel(nivel) != nivel.valor;
    // A change carries on inwards. If a CST group and the rate group in it both end after two
    // lines, the CST group lacks its three and is passed over, and the rate group prints its
    // total. A group with an empty value gets none.
    if (!mudou || nivel.linhas < nivel.linhas_minimas || nivel.valor->empty()) continue;
    RepParams({"pAgruparSped", "pAgruparCFOP", "pAgruparPisCst", "pAgruparCofinsCst", "pAgruparPisAliq", "pAgruparCofinsAliq"});
    RepParam("pAgruparProduto", Recuo(FNiveis.size()) + "    **** Totalização");
    PreencherAgrupamento(nivel.total);
    return ImprimirEmNegrito(kLinhaGrupo, {"pAgruparProduto", "pAgruparReceita", "pAgruparBase", "pAgruparPisValor", "pAgruparCofinsValor"});
  }
}

}  // namespace RptTotalTaxProductPisCofins
