/*
 * Adjusts the parameter form to the chosen model and restricts the operations it offers to those
 * of substitution tax in the states concerned. DepoisConfigurar installs a callback that asks
 * MontarFiltroOperacaoST for an SQL condition. That method finds the states of the chosen
 * establishments, has ListarOperacoesST collect their codes, and keeps the result until the
 * company or establishment selection changes.
 */
#include "reports/totals/RptTotalTaxNature/RptTotalTaxNature.h"

namespace RptTotalTaxNature {

// The operations of substitution tax of each state: a code list of the application, and how many of its codes
// count. The last list holds for every state.
struct TListaST {
  std::string_view estado;
  const char* lista;
  std::size_t codigos;
};
constexpr std::string_view kTodosOsEstados = "00";
constexpr TListaST kListasST[] = {{"AP", "ICMSSubTribut_Lst_AP", 1},  {"BA", "ICMSSubTribut_Lst_BA_Ent", 2},
                                  {"CE", "ICMSSubTribut_Lst_CE", 4},  {"DF", "ICMSSubTribut_Lst_DF", 12},
                                  {"MA", "ICMSSubTribut_Lst_MA", 2},  {"MG", "ICMSSubTribut_MG", 5},
                                  {"MT", "ICMSSubTribut_MT", 1},      {"PA", "ICMSSubTribut_Lst_PA", 8},
                                  {"PB", "ICMSSubTribut_Lst_PB", 6},  {"PE", "ICMSSubTribut_Lst_PE", 6},
                                  {"RN", "ICMSSubTribut_Lst_RN", 4},  {"RJ", "ICMSSubTribut_RJ", 1},
                                  {"RS", "ICMSSubTribut_Lst_RS", 26}, {"SC", "ICMSSubTribut_Lst_SC", 17},
                                  {"SP", "ICMSSubTribut_Lst_SP", 16}, {kTodosOsEstados, "ICMSSubTribut_Lst_Padrao", 13}};

void ListarOperacoesST(std::string_view estado, std::vector<int>& codigos) {
  // A state without a row in the table adds nothing here; its establishments are then covered by
  // the list for every state alone.
  for (const auto& [sigla, lista, quantidade] : kListasST) {
    if (sigla != estado) continue;
    const TStrings da_lista = StrToStrArray(TnOpcaoFiscal("Ktaxsconsts").AsString(lista));
    // The count is an upper limit. For DF it is 12: a list of 15 codes gives its first 12, and one
    // of 10 gives all 10.
    for (std::size_t i = 0; i < std::min(quantidade, da_lista.size()); ++i) codigos.push_back(StrToInt(da_lista[i]));
  }
}

// Operations are detailed outside the synthetic model only, where the report offers that at all.
void TRptTotalTaxNature::DoParamChange(TObject*, TnpqParamItem& item) {
  if (!SameText(item.Name(), "pModelo") || !RepParamBoolean("pDetalhar")) return;
  TnFraControle detalhar = Relatorio().GetParams().EdFindFieldControl("pDetalharOperacao");
  const bool detalhado = RepParamInteger("pModelo") != Sintetico;
  // Enabled and required change together, so that a field the user can't fill in is not demanded.
  detalhar.SetEnabled(detalhado);
  detalhar.SetRequired(detalhado);
}

void TRptTotalTaxNature::DepoisConfigurar(TWinControl& parent) {
  TTotaisPorNatureza::DepoisConfigurar(parent);
  TnFraControle operacao = Relatorio().GetParams().EdFindFieldControl("pOperacaoFiscal");
  if (!operacao.IsDeclared()) return;
  // The condition is built when the control filters, not now, so it follows later changes of
  // company and establishment. An existing filter is kept and narrowed with "and". The callback
  // holds this report's pointer and must not be called after the report is gone.
  operacao.SetOnFiltrar(
      [this](const std::string& filtro) { return filtro.empty() ? MontarFiltroOperacaoST() : filtro + " and (" + MontarFiltroOperacaoST() + ")"; });
}

// The operations of the states in which the chosen establishments are.
std::string TRptTotalTaxNature::MontarFiltroOperacaoST() {
  const std::pair filtro(RepParam("pCodigoEmpresa"), RepParam("pCodigoEstab"));
  // The same selection as last time reuses the condition and saves the query.
  if (filtro == FOldFiltro) return FFiltroOperacao;
  // Grouping by state makes each list count once, however many establishments the state has.
  auto estados = ExecutarSQL("select E.SIGLAESTADO from ESTAB E where " + FilterInterval("E.CODIGOEMPRESA", filtro.first, TInclusion::Codes, false) +
                             FilterInterval("E.CODIGOESTAB", filtro.second, TInclusion::Codes) + " group by E.SIGLAESTADO order by E.SIGLAESTADO");
  std::vector<int> codigos;
  for (; !estados.Eof(); estados.Next()) ListarOperacoesST(estados["SIGLAESTADO"].AsString(), codigos);
  // A code can stand both in a state's list and in this one; a repeated value in an SQL "in"
  // changes nothing.
  ListarOperacoesST(kTodosOsEstados, codigos);
  TStrings lista;
  for (const int codigo : codigos) lista.push_back(IntToStr(codigo));
  FOldFiltro = filtro;
  // An empty "in ()" is not valid in standard SQL, so without codes the condition is one that no
  // row meets.
  return FFiltroOperacao = lista.empty() ? "1 = 0" : "CODIGOOPERACAOFIS in (" + Join(lista, ", ") + ")";
}

}  // namespace RptTotalTaxNature
