#include "reports/closing/RptMapClosingMonthly/context.h"

#include "platform/taxrules/assessment.h"

namespace RptMapClosingMonthly {

namespace {

bool Achar(TConsulta& registro, const TKeyValues& chave) {
  if (!registro.Active()) registro.Executar();
  return registro.FindKey(chave);
}

}  // namespace

TDateTime IrParaOpcao(TnOpcaoFiscal& leitor, TDateTime dia) {
  leitor.SetChave("Data", dia);
  const TDateTime da_opcao = leitor.AsDateTime("ProcurarDataOpcao");
  leitor.SetChave("Data", da_opcao);
  return da_opcao;
}

std::optional<TOpcaoEmVigor> TMapa::Opcao(int tipo_imposto) {
  TnClientDataSet& opcao = cdsOpcaoTributaria;
  if (!opcao.FindKey({tipo_imposto})) return {};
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

bool TMapa::ExistePeriodoApurado(int tipo_imposto) const {
  return ExisteApuracaoPeriodo(FCodigoEmpresa, FCodigoEstab, tipo_imposto, FDataInicial, FDataFinal);
}

TnClientDataSet TMapa::PeriodosApurados(int tipo_imposto) const {
  return ExecutarSQL(
      "select DATAINICIAL, DATAFINAL from PERIODOAPURADOFIS where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
      " and TIPOIMPOSTO = :pTipoImposto and DATAFINAL between :pDataInicial and :pDataFinal order by DATAINICIAL",
      {FCodigoEmpresa, FCodigoEstab, tipo_imposto, FDataInicial, FDataFinal});
}

TnOpcaoFiscal TMapa::LeitorOpcao(std::string_view leitor) const { return TnOpcaoFiscal(leitor, FCodigoEmpresa, FCodigoEstab, FDataInicial); }

void TMapa::SetFaixa(TnOpcaoFiscal& leitor, TDateTime inicio, TDateTime fim) const {
  leitor.SetChave("CodigoEmpresa", FCodigoEmpresa);
  leitor.SetChave("DataInicial", inicio);
  leitor.SetChave("DataFinal", fim);
}

TnDMPowerParam& TMapa::ExecutarProvedor(const std::string& classe, TParametros parametros, TParametros proprios) {
  TnDMPowerParam& provedor = Provedor(classe);
  for (const TParametros& lista : {parametros, proprios})
    for (const auto& [nome, valor] : lista) provedor.SetParam(nome, valor);
  provedor.Executar();
  return provedor;
}

TnDMPowerParam& TMapa::ExecutarDaEmpresa(const std::string& classe, TParametros proprios) {
  return ExecutarProvedor(classe,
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

TnDMPowerParam& TMapa::ExecutarDoEstado(const std::string& classe, TParametros proprios) {
  return ExecutarProvedor(classe, {{"pCodigoEmpresa", FCodigoEmpresa}, {"pCodigoEstab", FCodigoEstab}, {"pDataInicial", FDataInicial}}, proprios);
}

std::string TMapa::CodigoEstabSCP(int codigo_estab) {
  const bool scp = curEstab.FindKey({codigo_estab}) && curEstab["SOCIEDADECONTAPARTICIPACAO"].AsInteger() == 1;
  return scp ? IntToStr(codigo_estab) : "";
}

std::string TMapa::DescricaoImposto(int codigo, int variacao) {
  if (!Achar(curImposto, {codigo, variacao})) return "";
  return Format("%d/%d  %s", {codigo, variacao, curImposto["DESCRIMPOSTO"].AsString()});
}

std::string TMapa::DescricaoOperacaoFis(int codigo) { return Achar(curOperacaoFis, {codigo}) ? curOperacaoFis["DESCROPERACAOFIS"].AsString() : ""; }

std::string TMapa::DescricaoOperacaoFis(int codigo, const std::string& observacao) {
  const std::string texto = Trim(observacao).empty() ? DescricaoOperacaoFis(codigo) : observacao;
  return texto.empty() ? "" : Format("%.5d  %s", {codigo, texto});
}

}  // namespace RptMapClosingMonthly
