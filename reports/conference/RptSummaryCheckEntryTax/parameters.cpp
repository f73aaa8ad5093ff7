/*
 * Reads the user's choices into plain fields, brings hours, species and the list of taxes to one
 * form, and raises an exception where the choices contradict each other. An object that exists has
 * therefore passed Verificar.
 */
#include "reports/conference/RptSummaryCheckEntryTax/parameters.h"

namespace RptSummaryCheckEntryTax {

namespace {

// Each option pairs a report parameter with the field that receives it, so a further yes/no option
// needs only its field and a pair here.
constexpr std::pair<const char*, bool TParametros::*> kEscolhas[] = {
    {"pListarTotalImposto", &TParametros::FListarTotalImposto},   {"pListarOutrasInfo", &TParametros::FListarOutrasInfo},
    {"pExibirDadosPessoa", &TParametros::FExibirDadosPessoa},     {"pExibirDadosProduto", &TParametros::FExibirDadosProduto},
    {"pExibirDadosNatureza", &TParametros::FExibirDadosNatureza}, {"pLinhaHorizontal", &TParametros::FLinhaHorizontal}};

}  // namespace

TParametros::TParametros(const TnrwBaseDll& report) {
  // The parameter counts minutes, and dates count days: 90 becomes 90 / 60 / 24 = 0.0625, which
  // Inicio and Fim can add to a date.
  const auto hora = [&](const char* nome) { return StrToFloatDef(report.RepParam(nome), 0) / 60 / 24; };
  FDataInicial = report.RepParamDate("pDataInicial");
  FDataFinal = report.RepParamDate("pDataFinal");
  FHoraInicial = hora("pHoraInicial");
  FHoraFinal = hora("pHoraFinal");
  FTipoPeriodo = report.RepParamInteger("pTipoPeriodo", 1);
  FOrdenacao = report.RepParamInteger("pOrdenacao", 2);
  FTipoMovimento = report.RepParamInteger("pTipoMovimento");
  FChaveInicial = report.RepParamLargeInt("pChaveInicial");
  FChaveFinal = report.RepParamLargeInt("pChaveFinal");
  FEspecie = UpperCase(Trim(report.RepParam("pEspecie")));
  FListarResumoCFOP = report.RepParamInteger("pTotalizar") == 4;
  FListarResumoDia = report.RepParamInteger("pTotalizar") == 7;
  for (const auto& [nome, escolha] : kEscolhas) this->*escolha = report.RepParamBoolean(nome);

  // The list of taxes has a separator at both ends.
  FTipoImposto = report.RepParam("pTipoImposto");
  // Listar looks for the number between separators, so that 3 is not found inside 13: "3;13"
  // becomes ";3;13;". This must come before Verificar, which calls Listar.
  if (!FTipoImposto.ends_with(';')) FTipoImposto += ';';
  if (!FTipoImposto.starts_with(';')) FTipoImposto.insert(0, ";");
  Verificar();
  report.RepParam("pTipoImposto", FTipoImposto);
}

void TParametros::Verificar() const {
  if (FDataFinal < FDataInicial) throw Exception("Data inicial deve ser inferior a data final.");
  // Hours can conflict only within one day; from 22:00 on one day to 06:00 on the next is a valid
  // period.
  if (!PorData() && FDataInicial == FDataFinal && FHoraFinal < FHoraInicial) throw Exception("Hora inicial deve ser menor que hora final.");
  // A final key of 0 is an open end and is not compared.
  if (FChaveFinal > 0 && FChaveFinal < FChaveInicial)
    throw Exception("Número de lançamento inicial deve ser inferior ao número de lançamento final.");
  if (FTipoMovimento == 0) throw Exception("Tipo do movimento não definido para este relatório.");
  if (!Listar(kICMS) && !Listar(kISSQN) && !Listar(kFunRural))
    throw Exception("Selecione ICMS, ISS ou FunRural para listar os demais tipos de impostos.");
  if (Listar(kIPI) && !Listar(kICMS)) throw Exception("Tipo de imposto ICMS deve ser selecionado junto com o tipo de imposto IPI");
}

}  // namespace RptSummaryCheckEntryTax
