/*
 * Runs the walk over companies for the product reports and keeps their parameter form consistent.
 * Preparar sets up labels and queries, LerParametros fills the options, and ImprimirEmpresa loads
 * the names and settings of one company before it calls ImprimirMovimentos, where the derived
 * report prints with the helpers for lines, codes and totalizations. Those helpers hand their
 * texts to the sections through report parameters. In the form, movement type, model and groups
 * decide which other fields are enabled.
 */
#include "reports/totals/producttotals.h"

#include "reports/shared/progress.h"
#include "reports/totals/productlines.h"

namespace {

constexpr int kTituloTotalizacao = 17, kLinhaTotalizacao = 18, kSeparador = 19;

// Limits a link editor to the SPED codes that begin in one of these ways.
std::string FiltrarTabelaSped(const std::string& filtro, std::span<const char* const> inicios) {
  TStrings condicoes;
  for (const std::string inicio : inicios) condicoes.push_back("CODIGOTABSPED like " + ValorParaFiltro(inicio + "%"));
  // The parentheses hold the alternatives together behind a filter that is already there: A and (x
  // or y), not A and x or y.
  return TemDados(filtro, " and ") + "(" + Join(condicoes, " or ") + ")";
}

}  // namespace

void TTotaisPorProduto::ImprimirInterno() {
  const TProgresso progresso(Relatorio(), "Iniciando Configurações");
  TPercursoEmpresas::ImprimirInterno();
}

void TTotaisPorProduto::Preparar() {
  ConfigurarEtiquetas();
  // The company stays a parameter, so that ImprimirEmpresa can run the same query for each one.
  // The rows come in the order of the key that TextoCFOP looks up: establishment, then code.
  cdsCFOP.SetSQL("select CODIGOEMPRESA, CODIGOESTAB, CODIGOCFOP, DESCRCFOP from CFOP where CODIGOEMPRESA = :pCodigoEmpresa" +
                 FilterInterval("CODIGOESTAB", RepParam("pCodigoEstab"), TInclusion::Codes) + " order by CODIGOESTAB, CODIGOCFOP");
  cdsTabelaSped.Executar();
}

void TTotaisPorProduto::LerParametros() {
  LerDatas();
  FModelo = RepParamInteger("pModelo");
  FOrdenar = RepParamInteger("pOrdenar");
  FQuebraPorMovimento = RepParamBoolean("pQuebraPorMovimento");
  // The detailed listing has no groups, whatever pAgrupar still holds.
  FAgrupar = FModelo == Detalhado ? TStrings() : StrToStrArray(Trim(RepParam("pAgrupar")));
  FTotalizar = StrToStrArray(Trim(RepParam("pGerarTotalizacao")));
}

void TTotaisPorProduto::ImprimirEmpresa() {
  FUsarReferenciaProduto = PegarValorCampo("CFGEMPRESAGEM", "USAREFERENCIAPROD", "CODIGOEMPRESA = " + ValorParaSQL(FCodigoEmpresa)).AsString() == "1";
  FMaskQtdeCasaDecimal = MascaraQuantidade(FCodigoEmpresa);
  // Both lookups must hold this company's rows before anything prints: ImprimirFilial searches the
  // one, TextoCFOP the other.
  curFilial.Executar({FCodigoEmpresa});
  cdsCFOP.Executar({FCodigoEmpresa});
  ImprimirMovimentos();
}

TRecTotalProduto TTotaisPorProduto::LerValores(const TColunasValor& colunas) {
  TRecTotalProduto valores;
  valores.Quantidade = colunas.Quantidade.AsFloat();
  for (const auto& [valor, coluna] : colunas.Valores) valores[valor] = coluna.AsCurrency();
  return valores;
}

// --- Lines ---

void TTotaisPorProduto::ImprimirTitulo(const std::string& texto) const {
  Relatorio().LabelByName("etiQuebra").SetLeft(30);
  RepParam("RQuebra", texto);
  ImprimirComSeguinte(kQuebra);
}

void TTotaisPorProduto::ImprimirFilial(const TField& estab) {
  // An unknown establishment leaves just "Filial: ".
  ImprimirTitulo("Filial: " + (curFilial.FindKey({estab.Value()}) ? TnNomeEstab(curFilial).Completo() : ""));
  ImprimirLinhaEmBranco();
}

void TTotaisPorProduto::ImprimirTitulosGrupo(const TStrings& titulos) const {
  constexpr int kTituloGrupo = 20;
  // The loop overwrites the user's choice, which is put back at the end since DoCDAgruparChange
  // decides by it.
  const std::string parametro = RepParam("pAgrupar");
  for (const auto& titulo : titulos) {
    RepParam("pAgrupar", titulo);
    ImprimirComSeguinte(kTituloGrupo);
  }
  RepParam("pAgrupar", parametro);
}

void TTotaisPorProduto::PreencherDescricao(const std::string& descricao) const {
  TnpqLabel rotulo = Relatorio().LabelByName("etiDescricao");
  rotulo.SetLeft(30);
  rotulo.SetWidth(300);
  RepParam("RDescricao", descricao);
}

bool TTotaisPorProduto::ImprimeTotal(const TRecTotalProduto& total) const {
  // A tax above zero prints in any case. Zero or less prints only with pEHPISCOFINS at 1, which is
  // also the default.
  return total[ValorImposto] > Currency() || RepParamInteger("pEHPISCOFINS", 1) == 1;
}

// --- Codes ---

std::string TTotaisPorProduto::TextoCFOP(const Variant& estab, const std::string& codigo) {
  // A code that isn't found for this establishment still prints, without a description.
  return FormatarCFOP(codigo) + (cdsCFOP.FindKey({estab, codigo}) ? " - " + cdsCFOP["DESCRCFOP"].AsString() : "");
}

std::string TTotaisPorProduto::TextoTabelaSped(const std::string& codigo) {
  return codigo + (cdsTabelaSped.FindKey({codigo}) ? " - " + cdsTabelaSped["DESCRTABSPED"].AsString() : "");
}

// --- Totalizations ---

void TTotaisPorProduto::ImprimirTituloTotalizacao(const std::string& titulo, const std::string& coluna) const {
  RepParam("pTotalizacao", titulo);
  RepParam("pTotalizacaoDsc", coluna);
  for (const int secao : {kSeparador, kTituloTotalizacao, kSeparador}) ImprimirComSeguinte(secao);
}

void TTotaisPorProduto::ImprimirTotalizacao(const std::string& descricao) const {
  RepParam("pTotalizacaoDscIt", descricao);
  RepPrintSection(kLinhaTotalizacao);
}

// --- The parameter form ---

void TTotaisPorProduto::DepoisConfigurar(TWinControl& parent) {
  TnrwBaseDll::DepoisConfigurar(parent);
  DoCDTIPOMOVIMENTOClick();
  DoCDMODELOChange();
  const auto filtrar = [this](const char* nome, std::span<const char* const> inicios) {
    TnFraControle editor = Relatorio().GetParams().EdFindFieldControl(nome);
    if (!editor.IsDeclared()) return;
    editor.SetInicialWidth(190);
    // The editor keeps a copy of the span, not of the codes behind it. These must outlive this
    // call, which is why kTiposCredito is static; what TiposDebito returns has to last as well.
    editor.SetOnFiltrar([inicios](const std::string& filtro) { return FiltrarTabelaSped(filtro, inicios); });
  };
  static constexpr const char* kTiposCredito[] = {"4.3.07"};
  filtrar("pTipoCredito", kTiposCredito);
  filtrar("pTipoDebito", TiposDebito());
}

void TTotaisPorProduto::DoParamChange(TObject*, TnpqParamItem& item) {
  if (SameText(item.Name(), "pTipoMovimento")) DoCDTIPOMOVIMENTOClick();
  if (SameText(item.Name(), "pModelo")) DoCDMODELOChange();
  if (SameText(item.Name(), "pAgrupar")) DoCDAgruparChange();
}

// Credits belong to entries, debits to exits.
void TTotaisPorProduto::DoCDTIPOMOVIMENTOClick() const {
  TnpqPowerParam& form = Relatorio().GetParams();
  if (!form.IsDeclared("pTipoMovimento") || !form.IsDeclared("pTipoCredito")) return;
  for (const auto& [movimento, nome] : {std::pair(1, "pTipoCredito"), std::pair(2, "pTipoDebito")}) {
    TnFraControle tipo = form.EdFindFieldControl(nome);
    tipo.SetEnabled(ListaMovimento(movimento));
    // A disabled field must not keep a type of the movement that was taken out: with only "2"
    // chosen, pTipoCredito is cleared.
    if (!ListaMovimento(movimento)) tipo.SetAsString("");
  }
}

// Groups are for the listings with a line per product.
void TTotaisPorProduto::DoCDMODELOChange() const {
  TnpqPowerParam& form = Relatorio().GetParams();
  if (!form.IsDeclared("pModelo") || !form.IsDeclared("pAgrupar")) return;
  const int modelo = RepParamInteger("pModelo");
  const bool agrupa = modelo == PorProduto || modelo == PorNCM;
  TnFraControle agrupar = form.EdFindFieldControl("pAgrupar");
  agrupar.SetEnabled(agrupa);
  if (!agrupa) agrupar.SetAsString("");
  // The optional columns of item lines, where the report has them.
  if (form.IsDeclared("pGerarDados")) form.EdEnabledField("pGerarDados", !agrupa);
  // Called even if the groups stay as they are, because the model alone can change whether item
  // lines are read.
  DoCDAgruparChange();
}

// Totalizations come of item lines, which a line per product without groups doesn't read.
void TTotaisPorProduto::DoCDAgruparChange() const {
  TnpqPowerParam& form = Relatorio().GetParams();
  if (!form.IsDeclared("pModelo") || !form.IsDeclared("pAgrupar")) return;
  const int modelo = RepParamInteger("pModelo");
  // Detalhado reads item lines with or without groups; PorProduto does so only with a group, and
  // without one the totalizations are cleared.
  const bool le_itens = (modelo != PorProduto && modelo != PorNCM) || !RepParam("pAgrupar").empty();
  TnFraControle totalizar = form.EdFindFieldControl("pGerarTotalizacao");
  totalizar.SetEnabled(le_itens);
  if (!le_itens) totalizar.SetAsString("");
}
