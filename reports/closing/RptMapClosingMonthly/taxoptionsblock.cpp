// The first block of a month: the tax options in force, each with its date and a text that tells the rest.
#include <span>

#include "reports/closing/RptMapClosingMonthly/blocks.h"

namespace RptMapClosingMonthly {

namespace {

// When a tax code of an option shows, apart from the flag that it may depend on.
enum TQuando { ComCodigo, Sempre, RegimeMisto };

// A tax code with its variation, as "ICMS(1/0)".
struct TCodigoImposto {
  int opcao;
  // If empty, the text stands bare, as "5/2", and a code of 0 counts as missing.
  const char* nome;
  const char* codigo;
  const char* variacao;
  // The field must belong to the same option; without one, no flag is asked.
  const char* apura = nullptr;  // shows only when this field is 1
  // ComCodigo leaves out a missing code. Sempre and RegimeMisto don't look whether there is one.
  TQuando quando = ComCodigo;
};

// Must match, letter for letter, the text of code 2 for the regime of "Real" in taxoptions.cpp. If
// they differ, the two "CUM" entries silently vanish.
constexpr const char* kRegimeMisto = "Não-Cumulativo e Cumulativo";
// Entries of one option print in the order of this table. The ICMS fields from PRODEC to FECEP
// aren't among the values common to all states; they come from the states' own lists.
constexpr TCodigoImposto kCodigos[] = {
    {kICMS, "ICMS", "CODIGOIMPOSTO", "VARIACAOIMPOSTO"},
    {kICMS, "ST", "CODIGOIMPOSTOST", "VARIACAOIMPOSTOST"},
    {kICMS, "DIFA", "CODIGOIMPOSTODIFA", "VARIACAOIMPOSTODIFA"},
    {kICMS, "PRODEC", "CODIGOIMPOSTOPRODEC", "VARIACAOIMPOSTOPRODEC"},
    {kICMS, "FUNDO POB", "CODIGOIMPOSTOFUNDOPOB", "VARIACAOIMPOSTOFUNDOPOB"},
    {kICMS, "FECP", "CODIGOIMPOSTOFECP", "VARIACAOIMPOSTOFECP"},
    {kICMS, "FECEP", "CODIGOIMPOSTOFECEP", "VARIACAOIMPOSTOFECEP"},
    {kIPI, "IPI", "CODIGOIMPOSTO", "VARIACAOIMPOSTO"},
    {kLucroPresumido, "PIS/Pasep", "CODIGOIMPOSTOPIS", "VARIACAOIMPOSTOPIS"},
    {kLucroPresumido, "COFINS", "CODIGOIMPOSTOCOFINS", "VARIACAOIMPOSTOCOFINS"},
    {kLucroPresumido, "CSLL", "CODIGOIMPOSTOCSLL", "VARIACAOIMPOSTOCSLL"},
    {kLucroPresumido, "IRPJ", "CODIGOIMPOSTOIRPJ", "VARIACAOIMPOSTOIRPJ"},
    {kLucroReal, "PIS/Pasep", "CODIGOIMPOSTOPISFAT", "VARIACAOIMPOSTOPISFAT", "APURAPISFAT"},
    {kLucroReal, "COFINS", "CODIGOIMPOSTOCOFINSFAT", "VARIACAOIMPOSTOCOFINSFAT", "APURACOFINSFAT"},
    {kLucroReal, "PIS/Pasep", "CODIGOIMPOSTOPISCUM", "VARIACAOIMPOSTOPISCUM", "APURAPISFAT"},
    {kLucroReal, "COFINS", "CODIGOIMPOSTOCOFINSCUM", "VARIACAOIMPOSTOCOFINSCUM", "APURACOFINSFAT"},
    {kLucroReal, "PIS/Pasep CUM", "CODIGOIMPOSTOPISCUM", "VARIACAOIMPOSTOPISCUM", "APURAPISFAT", RegimeMisto},
    {kLucroReal, "COFINS CUM", "CODIGOIMPOSTOCOFINSCUM", "VARIACAOIMPOSTOCOFINSCUM", "APURACOFINSFAT", RegimeMisto},
    {kLALUR, "IRPJ", "LACODIGOIMPOSTOIRPJ", "LAVARIACAOIMPOSTOIRPJ", "LAAPURAIRPJ", Sempre},
    {kLALUR, "CSLL", "LACODIGOIMPOSTOCSLL", "LAVARIACAOIMPOSTOCSLL", "LAAPURACSLL", Sempre},
    {kContribPatronal, "TI/TIC", "CODIGOIMPOSTOTIC", "VARIACAOIMPOSTOTIC"},
    {kContribPatronal, "DEMAIS", "CODIGOIMPOSTOOUTROS", "VARIACAOIMPOSTOOUTROS"},
    // These show without a name.
    {kECF, "", "CODIGOIMPOSTOIRPJECF", "VARIACAOIMPOSTOIRPJECF"},
    {kECF, "", "CODIGOIMPOSTOIRPJANUECF", "VARIACAOIRPJANUECF"},
    {kECF, "", "CODIGOIMPOSTOCSLLECF", "VARIACAOIMPOSTOCSLLECF"},
    {kECF, "", "CODIGOIMPOSTOCSLLANUECF", "VARIACAOCSLLANUECF"},
    {kEFD, "", "CODIMPOSTOPISNCEFD", "VARIMPOSTOPISNCEFD"},
    {kEFD, "", "CODIMPOSTOPISCUMEFD", "VARIMPOSTOPISCUMEFD"},
    {kEFD, "", "CODIMPOSTOCOFINSNCEFD", "VARIMPOSTOCOFINSNCEFD"},
    {kEFD, "", "CODIMPOSTOCOFINSCUMEFD", "VARIMPOSTOCOFINSCUM"},
};

// Tests for null, not for zero or an empty text.
void AcrescentarSePreenchido(TStrings& partes, std::string_view antes, const TField& campo) {
  if (!campo.IsNull()) partes.push_back(std::string(antes) + campo.AsString());
}

// Regime "Normal" with size "MicroEmpresa" gives "Regime Normal(MicroEmpresa)". Without a regime,
// as for "Simples", the size stands alone: "Enquadramento Microempresa". With neither, nothing is
// added.
void AcrescentarRegime(TStrings& partes, const TnClientDataSet& opcao) {
  const TField regime = opcao["REGIMEAPURACAO"], porte = opcao["PORTEEMPRESA"];
  if (regime.IsNull()) AcrescentarSePreenchido(partes, "Enquadramento ", porte);
  else partes.push_back("Regime " + regime.AsString() + (porte.IsNull() ? "" : "(" + porte.AsString() + ")"));
}

void AcrescentarPeriodo(TStrings& partes, const TnClientDataSet& opcao) {
  constexpr const char* kDoLucroPresumido[] = {"Mensal", "Trimestral"};
  constexpr const char* kDosDemais[] = {"Decendial", "Quinzenal", "Mensal"};
  const int periodo = opcao["PERIODOAPURACAO"].AsInteger();
  // The same number has other words by option: 1 is "Mensal" for "Presumido" but "Decendial" for
  // the rest.
  const auto nomes = opcao["CODIGO"].AsInteger() == kLucroPresumido ? std::span<const char* const>(kDoLucroPresumido) : kDosDemais;
  // An option without a period reads as 0 and drops out here, as does a number beyond the list;
  // this also guards the index below.
  if (periodo < 1 || periodo > static_cast<int>(nomes.size())) return;
  partes.push_back(std::string("Período ") + nomes[static_cast<std::size_t>(periodo - 1)]);
}

void AcrescentarCodigos(TStrings& partes, const TnClientDataSet& opcao) {
  for (const TCodigoImposto& imposto : kCodigos) {
    // The option is compared first, since fields such as CODIGOIMPOSTO are shared by several
    // options. The flag then has to be exactly 1.
    if (opcao["CODIGO"].AsInteger() != imposto.opcao || (imposto.apura && opcao[imposto.apura].AsInteger() != 1)) continue;
    const std::string nome = imposto.nome;
    const TField codigo = opcao[imposto.codigo];
    // A named code of 0 is still shown; an unnamed one is not.
    const bool falta = nome.empty() ? codigo.AsInteger() == 0 : codigo.IsNull();
    if (imposto.quando == ComCodigo && falta) continue;
    if (imposto.quando == RegimeMisto && opcao["REGIMEAPURACAO"].AsString() != kRegimeMisto) continue;
    // Code 5 with variation 2 gives "IPI(5/2)" for a named entry.
    const std::string texto = codigo.AsString() + "/" + opcao[imposto.variacao].AsString();
    partes.push_back(nome.empty() ? texto : nome + "(" + texto + ")");
  }
}

// ICMS and ISSQN of the Simples Nacional: paid with it, or a fixed amount.
void AcrescentarValorFixo(TStrings& partes, const std::string& imposto, const TField& forma, const TField& valor) {
  constexpr int kJunto = 1, kFixo = 2;
  if (forma.AsInteger() == kJunto) partes.push_back(imposto + "(Junto com Simples)");
  // A fixed amount of zero is left out, as is any other form.
  if (forma.AsInteger() == kFixo && valor.AsFloat() > 0) partes.push_back(imposto + " Fixo(" + Dinheiro(valor.AsFloat()) + ")");
}

// The first of several goes without "Contribuinte", unless it is the IPI.
void AcrescentarContribuinte(TStrings& partes, const TnClientDataSet& opcao) {
  constexpr std::pair<const char*, const char*> kContribuicoes[] = {
      {"CONTRIBIPI", "IPI"}, {"CONTRIBISS", "ISS"}, {"CONTRIBALIQ", "Aliq. Diferenciadas"}};
  // Starting from the IPI flag gives the first word its prefix when it is the IPI. IPI and ISS
  // give "Contribuinte IPI, Contribuinte ISS"; ISS and rates give "ISS, Contribuinte Aliq.
  // Diferenciadas".
  bool contribuinte = opcao["CONTRIBIPI"].AsBoolean();
  for (const auto& [campo, nome] : kContribuicoes) {
    if (!opcao[campo].AsBoolean()) continue;
    partes.push_back((contribuinte ? "Contribuinte " : "") + std::string(nome));
    contribuinte = true;
  }
}

// Joins the parts in the order in which they are added. The calls outside the switch suit every
// option, because fields that an option doesn't fill are null and add nothing. An IPI row may give
// "Estab. Único, Período Mensal, IPI(5/2)".
std::string TextoOpcao(const TnClientDataSet& opcao) {
  TStrings partes;
  AcrescentarRegime(partes, opcao);
  AcrescentarSePreenchido(partes, "Estab. ", opcao["TIPOESTABELECIMENTO"]);
  AcrescentarSePreenchido(partes, "", opcao["DADOSADICIONAIS"]);
  AcrescentarPeriodo(partes, opcao);
  switch (opcao["CODIGO"].AsInteger()) {
    case kSimples: AcrescentarContribuinte(partes, opcao); break;
    case kSimplesNacional:
      AcrescentarValorFixo(partes, "ICMS", opcao["ICMSFIXO"], opcao["VALORICMS"]);
      AcrescentarValorFixo(partes, "ISSQN", opcao["ISSQNFIXO"], opcao["VALORISSQN"]);
      break;
    // The only part that depends on no field: a row of this option is enough.
    case kContribPatronal: partes.push_back("Natureza e Detalhamento de Produtos"); break;
    case kECF: AcrescentarSePreenchido(partes, "", opcao["REGIMEAPURACAOECF"]); break;
    case kEFD: AcrescentarSePreenchido(partes, "", opcao["INDINCTRIBEFD"]); break;
  }
  AcrescentarCodigos(partes, opcao);
  return Join(partes, ", ");
}

// EFD Contribuições and ECF have rows also for companies that take no part in them.
bool Optante(const TMapa& mapa) {
  // Looks at the row on which the dataset stands, so it has to be called inside the loop over the
  // rows. For EFD and ECF the answer comes from the option reader, not from the row.
  switch (mapa.cdsOpcaoTributaria["CODIGO"].AsInteger()) {
    case kEFD: return mapa.LeitorOpcao("ControleOpcaoEFD").AsBoolean("GetEhOptanteEFD");
    case kECF: return mapa.LeitorOpcao("ControleOpcaoECF").AsBoolean("EhOptanteECF");
    default: return true;
  }
}

}  // namespace

void ImprimirOpcoesTributarias(TMapa& mapa) {
  // CarregarOpcoesTributarias must have filled the dataset for this establishment and month. Its
  // index on CODIGO gives the order of the lines, and the loop leaves the cursor at the end.
  TnClientDataSet& opcoes = mapa.cdsOpcaoTributaria;
  mapa.Impressora.IniciarBloco("OPÇÃO TRIBUTÁRIA", {14});
  for (opcoes.First(); !opcoes.Eof(); opcoes.Next())
    if (Optante(mapa)) mapa.Impressora.ImprimirValores(15, {opcoes["DESCRICAO"].AsString(), opcoes["DATAOPCAO"].AsString(), TextoOpcao(opcoes)});
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
