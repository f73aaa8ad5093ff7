/*
 * Gives the blocks of the map their data: options in force, results of providers and queries, and
 * texts for codes. AbrirEstabelecimento comes first, then the report sets the dates of the month;
 * the other methods take company, establishment and period from there. Answers kept in DaEmpresa
 * last until the company changes and those in DoEstab until the next establishment opens, while
 * ExecutarProvedor runs its provider at each call. Datasets are shared together with their
 * cursors, so a lookup moves the row for whoever else reads them.
 */
#include "reports/closing/RptMapClosingMonthly/context.h"

#include "platform/taxrules/assessment.h"

namespace RptMapClosingMonthly {

namespace {

// Opens the table at its first lookup and keeps it open. On success the cursor stands on the found
// row, which the callers read right away.
bool Achar(TConsulta& registro, const TKeyValues& chave) {
  if (!registro.Active()) registro.Executar();
  return registro.FindKey(chave);
}

// The caller's own parameters are set last, so they win over common ones of the same name. All
// must be set before the provider executes.
TnDMPowerParam& Rodar(TnDMPowerParam& provedor, TParametros parametros, TParametros proprios) {
  for (const TParametros& lista : {parametros, proprios})
    for (const auto& [nome, valor] : lista) provedor.SetParam(nome, valor);
  provedor.Executar();
  return provedor;
}

}  // namespace

TnDMPowerParam& TResultados::Executar(const std::string& classe, TParametros parametros, TParametros proprios) {
  std::map<std::string, std::string> valores;  // one of the provider's own takes the place of a common one
  for (const TParametros& lista : {parametros, proprios})
    for (const auto& [nome, valor] : lista) valores[nome] = valor.AsString();
  // The map has sorted the parameters by name, so the order in which a caller lists them makes no
  // difference. A question reads like "Classe|pCodigoEmpresa=7|pTipoImposto=3".
  std::string pergunta = classe;
  for (const auto& [nome, valor] : valores) pergunta += "|" + nome + "=" + valor;
  // Another set of parameters gets another provider, so results handed out earlier are not
  // overwritten by a later run.
  const auto [lugar, nova] = FProvedores.try_emplace(pergunta, classe);
  return nova ? Rodar(lugar->second, parametros, proprios) : lugar->second;
}

TnClientDataSet& TResultados::Consultar(const std::string& sql, const std::vector<Variant>& valores) {
  std::string pergunta = sql;
  for (const Variant& valor : valores) pergunta += "|" + valor.AsString();
  const auto [lugar, nova] = FConsultas.try_emplace(pergunta);
  if (nova) lugar->second = ExecutarSQL(sql, valores);
  // A stored dataset still stands where its last reader left it, often at the end. The rewind also
  // hits a caller still walking through the same query.
  lugar->second.First();
  return lugar->second;
}

// The date of the option can lie before the day asked for. The reader is therefore moved twice: to
// the day, to search, then to the date found, so that later reads take that option's values.
// Company and range must be set before.
TDateTime IrParaOpcao(TnOpcaoFiscal& leitor, TDateTime dia) {
  leitor.SetChave("Data", dia);
  const TDateTime da_opcao = leitor.AsDateTime("ProcurarDataOpcao");
  leitor.SetChave("Data", da_opcao);
  return da_opcao;
}

void TMapa::AbrirEstabelecimento(int codigo_empresa, int codigo_estab) {
  FCodigoEstab = codigo_estab;
  // Stands before the return below: results of an establishment go even when the next one belongs
  // to the same company, whose own results stay.
  DoEstab = {};
  if (FCodigoEmpresa == codigo_empresa) return;
  FCodigoEmpresa = codigo_empresa;
  DaEmpresa = {};
  // Its keys are establishment and month only; kept, they would give establishment 2 of the next
  // company the figures of this one.
  ValorAdicionado.clear();
  curEstab.Executar({codigo_empresa});
  // Needs the list just loaded. A company with a single establishment counts as a whole even if
  // its code isn't 1.
  FEmpresaMatriz = codigo_estab == 1 || curEstab.RecordCount() == 1;
}

std::optional<TOpcaoEmVigor> TMapa::Opcao(int tipo_imposto) {
  TnClientDataSet& opcao = cdsOpcaoTributaria;
  if (!opcao.FindKey({tipo_imposto})) return {};
  // The values are copied out, so a later search in the same dataset doesn't change an option
  // already returned.
  return TOpcaoEmVigor{.Descricao = opcao["DESCRICAO"].AsString(),
                       .Estado = opcao["ESTADO"].AsString(),
                       .RegimeApuracao = opcao["REGIMEAPURACAO"].AsString(),
                       .PeriodoApuracao = opcao["PERIODOAPURACAO"].AsInteger(),
                       .CodigoImposto = opcao["CODIGOIMPOSTO"].AsInteger(),
                       .VariacaoImposto = opcao["VARIACAOIMPOSTO"].AsInteger()};
}

std::optional<TOpcaoEmVigor> TMapa::Apura(int tipo_imposto) {
  auto opcao = Opcao(tipo_imposto);
  return opcao && ExistePeriodoApurado(tipo_imposto) ? opcao : std::nullopt;
}

bool TMapa::ExistePeriodoApurado(int tipo_imposto, int meses) const {
  // The count includes the current month: in March, 3 reaches back to 1 January and 1 covers March
  // alone.
  return ExisteApuracaoPeriodo(FCodigoEmpresa, FCodigoEstab, tipo_imposto, IncMonth(FDataInicial, 1 - meses), FDataFinal);
}

TnClientDataSet TMapa::PeriodosApurados(int tipo_imposto) const {
  // The end of a period decides its month: one from 26 February to 10 March is listed in March.
  // Periods that end before they begin are left out.
  return ExecutarSQL(
      "select DATAINICIAL, DATAFINAL from PERIODOAPURADOFIS where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
      " and TIPOIMPOSTO = :pTipoImposto and DATAFINAL between :pDataInicial and :pDataFinal and DATAFINAL >= DATAINICIAL order by DATAINICIAL",
      {FCodigoEmpresa, FCodigoEstab, tipo_imposto, FDataInicial, FDataFinal});
}

TnOpcaoFiscal TMapa::LeitorOpcao(std::string_view leitor) const { return TnOpcaoFiscal(leitor, FCodigoEmpresa, FCodigoEstab, FDataInicial); }

void TMapa::SetFaixa(TnOpcaoFiscal& leitor, TDateTime inicio, TDateTime fim) const {
  leitor.SetChave("CodigoEmpresa", FCodigoEmpresa);
  leitor.SetChave("DataInicial", inicio);
  leitor.SetChave("DataFinal", fim);
}

TnDMPowerParam& TMapa::ExecutarProvedor(const std::string& classe, TParametros parametros, TParametros proprios) {
  return Rodar(Provedor(classe), parametros, proprios);
}

// Passes no establishment, so one answer can serve all those of the company.
TnDMPowerParam& TMapa::ExecutarDaEmpresa(const std::string& classe, TParametros proprios) {
  return DaEmpresa.Executar(classe,
                            {{"pDetalhar", FImprimirDetalhamento},
                             {"pOcultar", 1},
                             {"pCompetenciaIni", FDataInicial},
                             {"pCompetenciaFim", FDataFinal},
                             {"pCodigoEmpresa", FCodigoEmpresa}},
                            proprios);
}

TnDMPowerParam& TMapa::ExecutarDoEstab(const std::string& classe, TParametros proprios) {
  return ExecutarProvedor(classe,
                          {{"pDetalhar", FImprimirDetalhamento},
                           {"pCompetenciaIni", FDataInicial},
                           {"pCompetenciaFim", FDataFinal},
                           {"pCodigoEmpresa", FCodigoEmpresa},
                           {"pCodigoEstab", FCodigoEstab}},
                          proprios);
}

// Only the start of the month is given here; a provider that wants an end date must get it from
// the caller.
TnDMPowerParam& TMapa::ExecutarDoEstado(const std::string& classe, TParametros proprios) {
  return ExecutarProvedor(classe, {{"pCodigoEmpresa", FCodigoEmpresa}, {"pCodigoEstab", FCodigoEstab}, {"pDataInicial", FDataInicial}}, proprios);
}

std::string TMapa::CodigoEstabSCP(int codigo_estab) {
  // The search moves curEstab. Inside a walk through it, asking for another establishment would
  // make the walk go on from there.
  const bool scp = curEstab.FindKey({codigo_estab}) && curEstab["SOCIEDADECONTAPARTICIPACAO"].AsInteger() == 1;
  return scp ? IntToStr(codigo_estab) : "";
}

std::string TMapa::DescricaoImposto(int codigo, int variacao) {
  if (!Achar(curImposto, {codigo, variacao})) return "";
  return Format("%d/%d  %s", {codigo, variacao, curImposto["DESCRIMPOSTO"].AsString()});
}

std::string TMapa::DescricaoOperacaoFis(int codigo) { return Achar(curOperacaoFis, {codigo}) ? curOperacaoFis["DESCROPERACAOFIS"].AsString() : ""; }

std::string TMapa::TextoOutraOperacao(int codigo, const std::string& observacao) {
  // An observation takes the place of the description, without a lookup. Codes are filled up to
  // five digits: 503 becomes "00503".
  if (!Trim(observacao).empty()) return Format("%.5d  %s", {codigo, observacao});
  // An operation without a description leaves only its code, as the two spaces behind it are
  // trimmed; an unknown one gives an empty text.
  return Achar(curOperacaoFis, {codigo}) ? TrimRight(Format("%.5d  %s", {codigo, curOperacaoFis["DESCROPERACAOFIS"].AsString()})) : "";
}

}  // namespace RptMapClosingMonthly
