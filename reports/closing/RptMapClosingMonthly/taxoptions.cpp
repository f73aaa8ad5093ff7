/*
 * Gathers the tax options of an establishment into cdsOpcaoTributaria, one row per option, from
 * the option tables of the database and from two option readers. Constant tables describe which
 * column fills which field; one function turns such a description into a query and its answer into
 * a row. The dataset is created first, with the union of the described fields, so a row leaves
 * null what its option doesn't fill. Options share field names such as CODIGOIMPOSTO, so whoever
 * reads a row must look at CODIGO first.
 */
#include "reports/closing/RptMapClosingMonthly/taxoptions.h"

#include <span>

#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

namespace {

// An option table of the database. The texts and the list are only pointed to, so they must
// outlive the object; for the constant tables they last as long as the program.
struct TOpcao {
  int codigo;
  const char* descricao;
  const char* nome;  // of its table and of that one's first columns: OPCAOIPI with APURAIPI and DATAIPI
  // Whether the table is kept by establishment, which adds CODIGOESTAB to the condition, or for
  // the whole company.
  bool por_estabelecimento;
  TValoresOpcao valores;
};

constexpr const char* kMicroOuPequena = "1=Microempresa;2=Empresa de Pequeno Porte";
constexpr const char* kTiposEstabelecimento = "1=Único;2=Centralizado;3=Centralizador";
constexpr const char* kPeriodosECF = "1=Périodo Mensal;2=Périodo Trimestral";
// The ";" at the end of the first piece separates code 2 from code 3, as the compiler joins both
// pieces into one text.
constexpr const char* kIncidenciasEFD =
    "1=Incidência Exclusivamente no Regime Não-Cumulativo;2=Incidência Exclusivamente no Regime Cumulativo;"
    "3=Incidência nos Regimes Não-Cumulativo e Cumulativo";

// Alternatives in the order in which they are tried: "Simples" is looked up only if "Simples
// Nacional" gave no row.
constexpr TOpcao kSimplesNacionalOuSimples[] = {
    {kSimplesNacional,
     "Simples Nacional",
     "SSIMPLESFEDERAL",
     false,
     {{"PORTEEMPRESA", "TIPOEMPRESA", kMicroOuPequena},
      {"ICMSFIXO"},
      {"ISSQNFIXO"},
      {"VALORICMS"},
      {"VALORISSQN"},
      {"REGIMEAPURACAO", nullptr, "1=Competência;2=Caixa"}}},
    {kSimples,
     "Simples",
     "SIMPLESFEDERAL",
     false,
     {{"PORTEEMPRESA", "TIPOEMPRESA", kMicroOuPequena}, {"CONTRIBIPI"}, {"CONTRIBISS"}, {"CONTRIBALIQ", "CONTRIBALIQDIFERENCIADA"}}}};

// Independent of one another: each is looked up, whatever the others gave. A column may also be an
// SQL expression, as for the period of the IPI, where a null becomes 3, which the block of options
// prints as "Mensal". The second regime text of "Real" is compared word for word in
// taxoptionsblock.cpp, so both must change together.
constexpr TOpcao kOpcoes[] = {{kLucroPresumido,
                               "Presumido",
                               "LUCROPRESUMIDO",
                               false,
                               {{"PERIODOAPURACAO", "PERIODOAPUIRPJCSLL"},
                                {"CODIGOIMPOSTOPIS", "CODIGOIMPOSTOPISFAT"},
                                {"VARIACAOIMPOSTOPIS", "VARIACAOIMPOSTOPISFAT"},
                                {"CODIGOIMPOSTOCOFINS", "CODIGOIMPOSTOCOFINSFAT"},
                                {"VARIACAOIMPOSTOCOFINS", "VARIACAOIMPOSTOCOFINSFAT"},
                                {"CODIGOIMPOSTOCSLL"},
                                {"VARIACAOIMPOSTOCSLL"},
                                {"CODIGOIMPOSTOIRPJ"},
                                {"VARIACAOIMPOSTOIRPJ"}}},
                              {kLucroReal,
                               "Real",
                               "LUCROREAL",
                               false,
                               {{"REGIMEAPURACAO", "REGIMEAPUPISCOFINS", "1=Não-Cumulativo;2=Não-Cumulativo e Cumulativo"},
                                {"APURAPISFAT"},
                                {"CODIGOIMPOSTOPISFAT"},
                                {"VARIACAOIMPOSTOPISFAT"},
                                {"CODIGOIMPOSTOPISCUM"},
                                {"VARIACAOIMPOSTOPISCUM"},
                                {"APURACOFINSFAT"},
                                {"CODIGOIMPOSTOCOFINSFAT"},
                                {"VARIACAOIMPOSTOCOFINSFAT"},
                                {"CODIGOIMPOSTOCOFINSCUM"},
                                {"VARIACAOIMPOSTOCOFINSCUM"}}},
                              {kLALUR,
                               "Lalur",
                               "LALUR",
                               false,
                               {{"REGIMEAPURACAO", nullptr, "1=Mensal;2=Trimestral"},
                                {"LAAPURAIRPJ", "APURAIRPJ"},
                                {"LACODIGOIMPOSTOIRPJ", "CODIGOIMPOSTOIRPJ"},
                                {"LAVARIACAOIMPOSTOIRPJ", "VARIACAOIMPOSTOIRPJ"},
                                {"LAAPURACSLL", "APURACSLL"},
                                {"LACODIGOIMPOSTOCSLL", "CODIGOIMPOSTOCSLL"},
                                {"LAVARIACAOIMPOSTOCSLL", "VARIACAOIMPOSTOCSLL"}}},
                              {kIPI,
                               "IPI",
                               "IPI",
                               true,
                               {{"TIPOESTABELECIMENTO", nullptr, kTiposEstabelecimento},
                                {"PERIODOAPURACAO", "coalesce(PERIODOAPUIPI, 3)"},
                                {"CODIGOIMPOSTO"},
                                {"VARIACAOIMPOSTO"}}},
                              {kContribPatronal,
                               "Contribuição Previdenciária",
                               "CONTPATRONAL",
                               false,
                               {{"CODIGOIMPOSTOTIC"}, {"VARIACAOIMPOSTOTIC"}, {"CODIGOIMPOSTOOUTROS"}, {"VARIACAOIMPOSTOOUTROS"}}},
                              {kISSQN,
                               "ISSQN",
                               "ISSQN",
                               true,
                               {{"PERIODOAPURACAO", "PERIODOAPUISSQN"},
                                {"REGIMEAPURACAO", "REGIMEESTIMAFIXA", "1=Est. Fixa;*=Normal"},
                                {"CODIGOIMPOSTO"},
                                {"VARIACAOIMPOSTO"}}}};

// ICMS: what all states have. The rest stands in the table of the states.
constexpr TValorOpcao kValoresICMS[] = {{"TIPOESTABELECIMENTO", nullptr, kTiposEstabelecimento},
                                        {"CODIGOIMPOSTO", "CODIGOIMPOSTOICMS"},
                                        {"VARIACAOIMPOSTO", "VARIACAOIMPOSTOICMS"},
                                        {"CODIGOIMPOSTOST", "CODIGOIMPOSTOSUBTRIBUT"},
                                        {"VARIACAOIMPOSTOST", "VARIACAOIMPOSTOSUBTRIBUT"},
                                        {"CODIGOIMPOSTODIFA"},
                                        {"VARIACAOIMPOSTODIFA"}};

// What the readers of EFD Contribuições and of the ECF are asked for, under the names of the fields.
constexpr TValorOpcao kValoresEFD[] = {{"CODIMPOSTOPISNCEFD"},    {"VARIMPOSTOPISNCEFD"},    {"CODIMPOSTOPISCUMEFD"},    {"VARIMPOSTOPISCUMEFD"},
                                       {"CODIMPOSTOCOFINSNCEFD"}, {"VARIMPOSTOCOFINSNCEFD"}, {"CODIMPOSTOCOFINSCUMEFD"}, {"VARIMPOSTOCOFINSCUM"}};
// Chosen by the form of taxation of the ECF row. The two lists share four fields, which Colunas
// creates once.
constexpr TValorOpcao kValoresECFReal[] = {{"CODIGOIMPOSTOIRPJECF"}, {"VARIACAOIMPOSTOIRPJECF"}, {"CODIGOIMPOSTOIRPJANUECF"}, {"VARIACAOIRPJANUECF"},
                                           {"CODIGOIMPOSTOCSLLECF"}, {"VARIACAOIMPOSTOCSLLECF"}, {"CODIGOIMPOSTOCSLLANUECF"}, {"VARIACAOCSLLANUECF"}};
constexpr TValorOpcao kValoresECFPresumido[] = {{"CODIGOIMPOSTOIRPJECF"},      {"VARIACAOIMPOSTOIRPJECF"}, {"CODIGOIMPOSTOIRPJLMEECF"},
                                                {"VARIACAOIMPOSTOIRPJLMEECF"}, {"CODIGOIMPOSTOCSLLECF"},   {"VARIACAOIMPOSTOCSLLECF"}};

// --- The rows ---

// The text of a code; null for one without a text.
Variant TextoDoCodigo(std::string_view textos, const std::string& codigo) {
  // The first match wins, so "*" must stand last. With "1=Est. Fixa;*=Normal", code 1 gives "Est.
  // Fixa" and 0 gives "Normal"; a "*" in front would hide the codes behind it.
  for (const std::string& texto : StrToStrArray(textos)) {
    const auto igual = texto.find('=');
    if (const std::string de = texto.substr(0, igual); de == codigo || de == "*") return texto.substr(igual + 1);
  }
  // Null rather than an empty text, because the block of options leaves out a part when its field
  // is null.
  return {};
}

// Every field that some option fills.
std::vector<TFieldDef> Colunas() {
  // These fields are set by name or, like ESTADO, added while loading, so no constant list below
  // would bring them in.
  std::vector<TFieldDef> colunas{{"CODIGO", ftInteger},
                                 {"DESCRICAO"},
                                 {"DATAOPCAO", ftDate},
                                 {"ESTADO"},
                                 {"INDINCTRIBEFD"},
                                 {"REGIMEAPURACAOECF"},
                                 {"FORMATRIBUTLUCROECF", ftInteger}};
  // Adds the fields not yet there. The first list to name a field settles its type: text if its
  // codes have texts, otherwise a number. PORTEEMPRESA and REGIMEAPURACAO, which ICMS appends
  // later, get their text type from "Simples Nacional".
  const auto acrescentar = [&](const auto& valores) {
    for (const TValorOpcao& valor : valores) {
      const auto igual = [&](const TFieldDef& coluna) { return coluna.Name == valor.campo; };
      if (std::none_of(colunas.begin(), colunas.end(), igual)) colunas.push_back({valor.campo, valor.textos ? ftString : ftCurrency});
    }
  };
  for (const TOpcao& opcao : kSimplesNacionalOuSimples) acrescentar(opcao.valores);
  for (const TOpcao& opcao : kOpcoes) acrescentar(opcao.valores);
  acrescentar(kValoresICMS);
  // Takes in the fields of all states, not just the present one, so that the columns are the same
  // for every establishment.
  for (const TEstado& estado : Estados()) acrescentar(estado.Opcao.Proprios);
  acrescentar(kValoresEFD);
  acrescentar(kValoresECFReal);
  acrescentar(kValoresECFPresumido);
  return colunas;
}

// Leaves the new row open for further fields; the caller must post it.
void IniciarLinha(TnClientDataSet& opcoes, int codigo, const std::string& descricao, const Variant& data) {
  opcoes.Append();
  opcoes["CODIGO"].SetValue(codigo);
  opcoes["DESCRICAO"].SetValue(descricao);
  opcoes["DATAOPCAO"].SetValue(data);
}

// Adds the latest option dated before the last day of the month, unless it says that the tax is not assessed.
bool CarregarOpcao(TMapa& mapa, const TOpcao& opcao, const std::vector<TValorOpcao>& valores) {
  // The name yields the table and its first two columns: LALUR gives OPCAOLALUR with APURALALUR
  // and DATALALUR.
  const std::string nome = opcao.nome;
  // The flag and the date must stay in front: "order by 2", linha[1] and the offset of 2 below
  // count on these places.
  TStrings colunas{"APURA" + nome, "DATA" + nome};
  for (const TValorOpcao& valor : valores) colunas.push_back(valor.coluna ? valor.coluna : valor.campo);
  // With a month that ends on the 31st, options dated the 1st and the 10th both qualify and the
  // one of the 10th is taken; one dated the 31st is not.
  std::string condicao = "CODIGOEMPRESA = " + ValorParaSQL(mapa.FCodigoEmpresa) + " and DATA" + nome + " < " + ValorParaSQL(mapa.FDataFinal);
  if (opcao.por_estabelecimento) condicao += " and CODIGOESTAB = " + ValorParaSQL(mapa.FCodigoEstab);
  const auto linha = PegarValoresCampos("OPCAO" + nome, Join(colunas, ", "), condicao + " order by 2 desc");
  // A latest option that says "not assessed" ends the search; an older one doesn't come back into
  // force. Nothing has been appended yet, so no half-filled row stays behind.
  if (linha.empty() || linha[0].AsInteger() == 0) return false;

  IniciarLinha(mapa.cdsOpcaoTributaria, opcao.codigo, opcao.descricao, linha[1]);
  for (std::size_t i = 0; i < valores.size(); ++i) {
    // Values follow the flag and the date in the order of valores, so valores[0] is in linha[2].
    const Variant& valor = linha[i + 2];
    // A value with texts is stored as its text, and a code that has none becomes null. Other
    // values go in as they were read.
    mapa.cdsOpcaoTributaria[valores[i].campo].SetValue(valores[i].textos ? TextoDoCodigo(valores[i].textos, valor.AsString()) : valor);
  }
  mapa.cdsOpcaoTributaria.Post();
  // Callers use the result only to choose between the two Simples options.
  return true;
}

bool CarregarOpcao(TMapa& mapa, const TOpcao& opcao) { return CarregarOpcao(mapa, opcao, opcao.valores); }

// The table depends on the state, so its description is put together here instead of standing in
// kOpcoes. A state with its own table, say XX, reads OPCAOICMSXX and shows as "ICMS/XX"; an
// unknown one, or one without regime texts, reads OPCAOICMSOUTROS.
void CarregarOpcaoICMS(TMapa& mapa) {
  const TEstado* estado = ProcurarEstado(mapa.FSiglaEstado);
  const bool tem_tabela = estado && estado->Opcao.TemTabela();
  const TOpcaoICMS& opcao = tem_tabela ? estado->Opcao : kOpcaoICMSGeral;
  const std::string nome = tem_tabela ? "ICMS" + mapa.FSiglaEstado : "ICMSOUTROS";
  const std::string descricao = tem_tabela ? "ICMS/" + mapa.FSiglaEstado : "ICMS/Demais Estados";
  // The quotes belong to the value: it goes into the select as a constant in the place of a
  // column, and the query hands the state back like any other field.
  const std::string sigla = tem_tabela ? "'" + mapa.FSiglaEstado + "'" : "'OT'";

  // The entries hold bare pointers, so sigla must live until the query has run.
  std::vector<TValorOpcao> valores(std::begin(kValoresICMS), std::end(kValoresICMS));
  valores.insert(valores.end(), opcao.Proprios);
  valores.push_back({"ESTADO", sigla.c_str()});
  valores.push_back({"PORTEEMPRESA", nullptr, opcao.Porte});
  valores.push_back({"REGIMEAPURACAO", nullptr, opcao.Regime});
  // The list inside the option stays empty, because this overload takes its values from the second
  // list alone.
  CarregarOpcao(mapa, {kICMS, descricao.c_str(), nome.c_str(), true, {}}, valores);
}

// --- Options of EFD Contribuições and of the ECF ---

void PerguntarValores(const TnClientDataSet& opcoes, const TnOpcaoFiscal& leitor, std::span<const TValorOpcao> valores) {
  // One name serves as the question to the reader and as the field of the row, so an entry can't
  // be renamed on one side alone. The row must be open: call it between IniciarLinha and Post.
  for (const TValorOpcao& valor : valores) opcoes[valor.campo].SetValue(leitor.Perguntar(valor.campo));
}

// This row always exists: whether the company takes part is another question.
void CarregarOpcaoEFD(TMapa& mapa) {
  TnClientDataSet& opcoes = mapa.cdsOpcaoTributaria;
  const TnOpcaoFiscal leitor = mapa.LeitorOpcao("ControleOpcaoEFD");
  IniciarLinha(opcoes, kEFD, "PIS/COFINS", leitor.Perguntar("GetDataEFD"));
  opcoes["INDINCTRIBEFD"].SetValue(TextoDoCodigo(kIncidenciasEFD, leitor.AsString("GetIncTributaria")));
  PerguntarValores(opcoes, leitor, kValoresEFD);
  opcoes.Post();
}

void CarregarOpcaoECF(TMapa& mapa) {
  constexpr int kReal = 1, kPresumido = 5;
  TnClientDataSet& opcoes = mapa.cdsOpcaoTributaria;
  const TnOpcaoFiscal leitor = mapa.LeitorOpcao("ControleOpcaoECF");
  const int forma = leitor.AsInteger("GetFormaTribLucro");
  // Other forms of taxation get no ECF row. The test stands before IniciarLinha, so that no open
  // row is left.
  if (forma != kReal && forma != kPresumido) return;
  IniciarLinha(opcoes, kECF, "IRPJ/CSLL", leitor.Perguntar("GetDataECF"));
  opcoes["FORMATRIBUTLUCROECF"].SetValue(forma);
  opcoes["REGIMEAPURACAOECF"].SetValue(TextoDoCodigo(kPeriodosECF, leitor.AsString("GetPeriodoApuracao")));
  if (forma == kReal) PerguntarValores(opcoes, leitor, kValoresECFReal);
  else PerguntarValores(opcoes, leitor, kValoresECFPresumido);
  opcoes.Post();
}

}  // namespace

void CarregarOpcoesTributarias(TMapa& mapa) {
  // Must come before the loaders, which append to this dataset.
  mapa.cdsOpcaoTributaria.CreateDataSet(Colunas());
  // The index orders the rows by CODIGO, so the order of the calls below doesn't show in the
  // report.
  mapa.cdsOpcaoTributaria.SetIndexFieldNames("CODIGO");
  for (const TOpcao& opcao : kSimplesNacionalOuSimples)
    if (CarregarOpcao(mapa, opcao)) break;
  for (const TOpcao& opcao : kOpcoes) CarregarOpcao(mapa, opcao);
  CarregarOpcaoICMS(mapa);
  CarregarOpcaoEFD(mapa);
  CarregarOpcaoECF(mapa);
}

}  // namespace RptMapClosingMonthly
