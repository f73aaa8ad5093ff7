/*
 * Holds the options of one company at a time and turns the current record into the texts of the
 * report. The constructor fixes tax and date, Carregar refills the repository's datasets for a
 * company, and the caller then moves through the records while the text methods read whichever one
 * is current. Lookups of establishment, tax and municipality move the cursors of their own
 * datasets, not that of the options. The tables at the end tie each tax to its report values and
 * the functions that produce them, and EncontrarImposto hands the right row to the report.
 */
#include "reports/federal/RptOptionTax/taxoptions.h"

namespace RptOptionTax {

TOpcoesImposto::TOpcoesImposto(int tipo_imposto, TDateTime data_base) : tipo_imposto_(tipo_imposto), data_base_(data_base) {
  repositorio_.SetParam("pTipoImposto", tipo_imposto);
  repositorio_.SetParam("pDataBase", data_base);
  // FindKey matches its values against these index fields by position, so each key below must list
  // them in this order.
  estabs_.SetIndexFieldNames("CODIGOESTAB");
  impostos_.SetIndexFieldNames("CODIGOIMPOSTO;VARIACAOIMPOSTO");
  // Only the heading of an ISSQN establishment names the municipality, so the other taxes are
  // spared the query and leave municipios_ unfilled.
  if (tipo_imposto != kISSQN) return;
  municipios_ = ExecutarSQL("select SIGLAESTADO, CODIGOMUNIC, NOMEMUNIC from MUNICIPIO");
  municipios_.SetIndexFieldNames("SIGLAESTADO;CODIGOMUNIC");
}

void TOpcoesImposto::Carregar(int empresa) {
  // Kept for TipoApuracaoPE, which asks for an option outside the repository and needs the company
  // again.
  empresa_ = empresa;
  repositorio_.SetParam("pCodigoEmpresa", empresa);
  // Runs with whatever parameters are set by now, so filters must come before it. The dataset
  // references stay bound to the repository and show the new company's records.
  repositorio_.Executar();
}

// --- Texts of the option ---

std::string TOpcoesImposto::Imposto(std::string_view qual) const {
  // Code 1234 with variation 01 gives "1234/01"; without a variation it gives "1234". An empty
  // qual reads the plain columns CODIGOIMPOSTO and VARIACAOIMPOSTO.
  const std::string codigo = Texto("CODIGOIMPOSTO" + std::string(qual)), variacao = Texto("VARIACAOIMPOSTO" + std::string(qual));
  return variacao.empty() ? codigo : codigo + "/" + variacao;
}

// Unlike Imposto, keeps the separator even when the variation is empty.
std::string TOpcoesImposto::CodigoEVariacao(std::string_view qual) const {
  return Texto("CODIGOIMPOSTO" + std::string(qual)) + " / " + Texto("VARIACAOIMPOSTO" + std::string(qual));
}

std::string TOpcoesImposto::ImpostoComDescricao() const {
  const std::string imposto = Imposto();
  // A tax that the table doesn't know still shows its code, only without the description. The
  // empty test comes first and spares the search when there is nothing to look up.
  if (imposto.empty() || !impostos_.FindKey({registros_["CODIGOIMPOSTO"].Value(), registros_["VARIACAOIMPOSTO"].Value()})) return imposto;
  return imposto + "  " + impostos_["DESCRIMPOSTO"].AsString();
}

std::string TOpcoesImposto::Enquadramento(std::string_view regime, std::string_view porte) const {
  // Not every tax has both a regime and a size; an empty column name stands for the missing one
  // and sends 0 as its key, without touching the record.
  const auto codigo = [&](std::string_view coluna) { return coluna.empty() ? 0 : registros_[coluna].AsInteger(); };
  TnOpcaoFiscal textos("TkTaxRepositorioImpOptante");
  textos.SetChave("TipoImposto", tipo_imposto_);
  textos.SetChave("Regime", codigo(regime));
  textos.SetChave("Porte", codigo(porte));
  textos.SetChave("Classificacao", Texto("CLASSIFICACAO"));
  return textos.AsString("GetEnquadramento");
}

// The column is a parameter because the taxes keep their period in different ones: PERIODOAPURACAO
// for most callers, PERIODOAPUIRPJCSLL for presumed profit.
std::string TOpcoesImposto::Periodo(std::string_view coluna) const {
  TnOpcaoFiscal textos("TkTaxRepositorioImpOptante");
  textos.SetChave("TipoImposto", tipo_imposto_);
  textos.SetChave("Periodo", registros_[coluna].AsInteger());
  return textos.AsString("GetPeriodo");
}

// --- Texts of its establishment ---

std::string TOpcoesImposto::Estab(std::string_view coluna) const {
  // Searches again at each call, since the current option may have moved to another establishment.
  // The method can be const although it moves the cursor, because estabs_ is a reference.
  return estabs_.FindKey({registros_["CODIGOESTAB"].Value()}) ? estabs_[coluna].AsString() : "";
}

std::string TOpcoesImposto::TituloEstab() {
  // This search also places estabs_ for LocalEInscricao and Municipio, which read the current
  // establishment without looking for it. Call them only from here, after it has succeeded.
  if (!estabs_.FindKey({registros_["CODIGOESTAB"].Value()})) return "";
  return "  " + estabs_["CODIGOESTAB"].AsString() + " - " + estabs_["NOMEESTAB"].AsString() + ", " + LocalEInscricao();
}

// Shows what identifies the establishment towards whoever levies the tax: the municipality for
// ISSQN, the federal registration for IPI, and otherwise the state with its state registration.
// Only Pernambuco adds the type of assessment.
std::string TOpcoesImposto::LocalEInscricao() {
  if (tipo_imposto_ == kISSQN) return Municipio();
  if (tipo_imposto_ == kIPI) return FormatarInscrFederal(estabs_["TIPOINSCR"], estabs_["INSCRFEDERAL"]);
  const std::string estado = estabs_["SIGLAESTADO"].AsString();
  return estado + ", " + FormatarInscricaoEstadual(estabs_["INSCRESTAD"].AsString()) + (SameText(estado, "PE") ? ", " + TipoApuracaoPE() : "");
}

std::string TOpcoesImposto::Municipio() {
  const std::string estado = estabs_["SIGLAESTADO"].AsString();
  // State and code together form the key. When no municipality matches, the heading falls back to
  // the state alone.
  if (!municipios_.FindKey({estado, estabs_["CODIGOMUNIC"].Value()})) return estado;
  return municipios_["NOMEMUNIC"].AsString() + " / " + estado;
}

std::string TOpcoesImposto::TipoApuracaoPE() const {
  // Asks for the option as it stood on the base date, for the company given to the last Carregar
  // and the establishment of the current record.
  const TnOpcaoFiscal opcao("ControleICMSPE", empresa_, registros_["CODIGOESTAB"].AsInteger(), data_base_);
  const int tipo = opcao.AsInteger("GetTipoApuracao");
  return tipo == 1 ? " SEF I" : tipo == 2 ? " SEF II" : "";
}

// --- What each tax shows ---

namespace {

using TOpcao = TOpcoesImposto;

std::string SimNao(bool sim) { return sim ? "Sim" : "Não"; }
// Whatever isn't "1" reads as quarterly, an unset code included.
std::string MensalTrimestral(const TOpcao& opcao) { return opcao.Eh("REGIMEAPURACAO", "1") ? "Mensal" : "Trimestral"; }

// Codes with a text of their own; the others stand as they are.
std::string TextoDoCodigo(const std::string& codigo, std::initializer_list<std::pair<const char*, const char*>> textos) {
  // The codes are compared as texts and the first match wins, so "01" doesn't match "1".
  for (const auto& [de, texto] : textos)
    if (codigo == de) return texto;
  return codigo;
}

// Amapá has no types of establishments.
std::string TipoEstabelecimento(const TOpcao& opcao) {
  // Comes before the type is read, so a type stored for an establishment of that state is never
  // shown.
  if (opcao.Estab("SIGLAESTADO") == "AP") return "";
  const std::string tipo = opcao.Texto("TIPOESTABELECIMENTO");
  return tipo == "1" ? "Único" : tipo == "2" ? "Centralizado" : tipo == "3" ? "Centralizador" : "";
}

// Micro-enterprises may owe a fixed amount of ICMS or ISSQN.
std::string ComoRecolhe(const std::string& escolha) { return escolha == "1" ? "Junto SIMPLES" : escolha == "2" ? "Fixo" : "Não"; }
// Only choice "2", a fixed amount, has a value to show; for the others the cell stays blank. With
// that choice, an amount that can't be read as a number counts as 0.
std::string ValorFixo(const TOpcao& opcao, std::string_view escolha, std::string_view valor) {
  return opcao.Eh(escolha, "2") ? Dinheiro(StrToFloatDef(opcao.Texto(valor), 0)) : "";
}

// Each row pairs the name of a report value with the function that fills it. The lambdas capture
// nothing, so they convert to plain function pointers and the tables can be constant; anything
// they need must come from the option they are given.
constexpr TValorOpcao kValoresICMS[] = {{"RImposto", [](const TOpcao& o) { return o.ImpostoComDescricao(); }},
                                        {"RPeriodo", [](const TOpcao& o) { return o.Periodo("PERIODOAPURACAO"); }},
                                        {"REstabelecimento", TipoEstabelecimento},
                                        {"REnquadramento", [](const TOpcao& o) { return o.Enquadramento("REGIMEAPURACAO", "PORTEEMPRESA"); }}};
// The size is left out here, so Enquadramento looks its text up with Porte 0.
constexpr TValorOpcao kValoresISSQN[] = {{"RImposto", [](const TOpcao& o) { return o.ImpostoComDescricao(); }},
                                         {"RPeriodo", [](const TOpcao& o) { return o.Periodo("PERIODOAPURACAO"); }},
                                         {"REnquadramento", [](const TOpcao& o) { return o.Enquadramento("REGIMEAPURACAO", ""); }}};
constexpr TValorOpcao kValoresIPI[] = {{"RImposto", [](const TOpcao& o) { return o.ImpostoComDescricao(); }},
                                       {"RPeriodo", [](const TOpcao& o) { return o.Periodo("PERIODOAPURACAO"); }}};
// The reverse of ISSQN: there is no regime, and the size comes from TIPOEMPRESA.
constexpr TValorOpcao kValoresSimples[] = {{"RImposto", [](const TOpcao& o) { return o.ImpostoComDescricao(); }},
                                           {"REnquadramento", [](const TOpcao& o) { return o.Enquadramento("", "TIPOEMPRESA"); }}};
// RPeriodo1 belongs to PIS and COFINS and is blank only when neither has a code. RIRPJ picks its
// columns by the type of company: "1" reads CODIGOIMPOSTOIRPJ, any other reads
// CODIGOIMPOSTOIRPJOUTRAS.
constexpr TValorOpcao kValoresPresumido[] = {
    {"REnquadramento", [](const TOpcao& o) { return o.Enquadramento("", "TIPOEMPRESA"); }},
    {"RPIS", [](const TOpcao& o) { return o.Imposto("PIS"); }},
    {"RCOFINS", [](const TOpcao& o) { return o.Imposto("COFINS"); }},
    {"RPeriodo1", [](const TOpcao& o) { return std::string(o.Eh("CODIGOIMPOSTOPIS", "") && o.Eh("CODIGOIMPOSTOCOFINS", "") ? "" : "Mensal"); }},
    {"RCSLL", [](const TOpcao& o) { return o.Imposto("CSLL"); }},
    {"RIRPJ", [](const TOpcao& o) { return o.Imposto(o.Eh("TIPOEMPRESA", "1") ? "IRPJ" : "IRPJOUTRAS"); }},
    {"RPeriodo2", [](const TOpcao& o) { return o.Periodo("PERIODOAPUIRPJCSLL"); }}};
constexpr TValorOpcao kValoresReal[] = {
    {"REnquadramento",
     [](const TOpcao& o) { return std::string(o.Eh("REGIMEAPUPISCOFINS", "1") ? "Não-Cumulativo" : "Não-Cumulativo e Cumulativo"); }},
    {"RApuraPISFat", [](const TOpcao& o) { return SimNao(o.Eh("APURAPISFAT", "1")); }},
    {"RApuraCOFINSFat", [](const TOpcao& o) { return SimNao(o.Eh("APURACOFINSFAT", "1")); }},
    {"RPIS", [](const TOpcao& o) { return o.Imposto("PIS"); }},
    {"RPISCumula", [](const TOpcao& o) { return o.Imposto("PISCUM"); }},
    {"RCOFINS", [](const TOpcao& o) { return o.Imposto("COFINS"); }},
    {"RCOFINSCumula", [](const TOpcao& o) { return o.Imposto("COFINSCUM"); }}};
// The two fixed-amount pairs work together: ICMSFIXO "2" shows "Fixo" and the money of VALORICMS,
// while "1" shows "Junto SIMPLES" and no amount.
constexpr TValorOpcao kValoresSimplesNacional[] = {
    {"RRegime", [](const TOpcao& o) { return std::string(o.Eh("REGIMEAPURACAO", "1") ? "Competência" : "Caixa"); }},
    {"REnquadramento", [](const TOpcao& o) { return std::string(o.Eh("TIPOEMPRESA", "1") ? "Microempresa" : "EPP"); }},
    {"RImposto", [](const TOpcao& o) { return o.ImpostoComDescricao(); }},
    {"RICMSFixo", [](const TOpcao& o) { return ComoRecolhe(o.Texto("ICMSFIXO")); }},
    {"RValorICMS", [](const TOpcao& o) { return ValorFixo(o, "ICMSFIXO", "VALORICMS"); }},
    {"RISSQNFixo", [](const TOpcao& o) { return ComoRecolhe(o.Texto("ISSQNFIXO")); }},
    {"RValorISSQN", [](const TOpcao& o) { return ValorFixo(o, "ISSQNFIXO", "VALORISSQN"); }}};
constexpr TValorOpcao kValoresLALUR[] = {{"REnquadramento", MensalTrimestral},
                                         {"RApuraIRPJ", [](const TOpcao& o) { return SimNao(o.Eh("APURAIRPJ", "1")); }},
                                         {"RApuraCSLL", [](const TOpcao& o) { return SimNao(o.Eh("APURACSLL", "1")); }},
                                         {"pIRPJ", [](const TOpcao& o) { return o.CodigoEVariacao("IRPJ"); }},
                                         {"pCSLL", [](const TOpcao& o) { return o.CodigoEVariacao("CSLL"); }}};
constexpr TValorOpcao kValoresContribPatronal[] = {{"RImpostoTIC", [](const TOpcao& o) { return o.CodigoEVariacao("TIC"); }},
                                                   {"RImpostoComercio", [](const TOpcao& o) { return o.CodigoEVariacao("COMERCIO"); }},
                                                   {"RImpostoOUTROS", [](const TOpcao& o) { return o.CodigoEVariacao("OUTROS"); }}};
// pFormaTributacao is also the filter that ImprimirInterno reads, so filling it here writes over
// the user's choice until the scope there ends.
constexpr TValorOpcao kValoresECF[] = {
    {"pFormaTributacao",
     [](const TOpcao& o) {
       // Code "5" becomes "Lucro presumido"; a code outside the list, such as "7", is printed as
       // "7".
       return TextoDoCodigo(o.Texto("FORMATRIBUTACAO"), {{"1", "Lucro Real"}, {"5", "Lucro presumido"}, {"9", "Imune e Isentas"}});
     }},
    {"pRegimeApuracao", MensalTrimestral}};
constexpr TValorOpcao kValoresEFD[] = {
    {"pRegimeApuracao",
     [](const TOpcao& o) {
       return TextoDoCodigo(o.Texto("REGIMEAPURACAO"), {{"1", "Não-Cumalativo"}, {"2", "Cumalativo"}, {"3", "Não-Cumalativo e Cumulativo"}});
     }},
    {"pPis", [](const TOpcao& o) { return o.CodigoEVariacao("PIS"); }},
    {"pPisCum", [](const TOpcao& o) { return o.Imposto("PISCUM"); }},
    {"pCofins", [](const TOpcao& o) { return o.Imposto("COFINS"); }},
    {"pCofinsCum", [](const TOpcao& o) { return o.Imposto("COFINSCUM"); }}};

// A tax is printable only if it has a row here. Rows that don't set PorEstabelecimento are printed
// once under the company's title, and those that don't set SempreDescreve leave the values blank
// when the company doesn't opt.
constexpr TImposto kImpostos[] = {{.Tipo = kICMS, .Valores = kValoresICMS, .PorEstabelecimento = true},
                                  {.Tipo = kISSQN, .Valores = kValoresISSQN, .PorEstabelecimento = true},
                                  {.Tipo = kIPI, .Valores = kValoresIPI, .PorEstabelecimento = true},
                                  {.Tipo = kSimples, .Valores = kValoresSimples},
                                  {.Tipo = kLucroPresumido, .Valores = kValoresPresumido},
                                  {.Tipo = kLucroReal, .Valores = kValoresReal},
                                  {.Tipo = kSimplesNacional, .Valores = kValoresSimplesNacional},
                                  {.Tipo = kLALUR, .Valores = kValoresLALUR},
                                  {.Tipo = kContribPatronal, .Valores = kValoresContribPatronal, .SempreDescreve = true},
                                  {.Tipo = kECF, .Valores = kValoresECF},
                                  {.Tipo = kEFD, .Valores = kValoresEFD}};

}  // namespace

const TImposto* EncontrarImposto(int tipo) {
  const auto achado = std::ranges::find(kImpostos, tipo, &TImposto::Tipo);
  // Searching an array yields a plain pointer, which can be returned as it is; it points into the
  // constant table and stays valid for the whole run.
  return achado == std::end(kImpostos) ? nullptr : achado;
}

}  // namespace RptOptionTax
