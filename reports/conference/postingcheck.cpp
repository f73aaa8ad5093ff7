/*
 * Runs a provider for an establishment, hands out the generated postings in order, and prints
 * their lines and company totals. LerParametros clears what an earlier print left; after that
 * ImprimirLinha counts lines, the derived classes add to the sides, and EncerrarEmpresa prints and
 * resets the total.
 */
#include "reports/conference/postingcheck.h"

#include <utility>

namespace {

constexpr int kLcto = 8, kTituloTotal = 10, kRegraTotal = 11, kTotal = 12, kEmpresa = 13, kTitulos = 14;

}  // namespace

// Going through a number drops the zeros, "000120" giving "120"; text that is no number gives "0".
std::string NumeroDaChave(const std::string& chave, int inicio, int tamanho) { return FloatToStr(StrToFloatDef(Copy(chave, inicio, tamanho), 0)); }

// The last four characters: in a key of 16 they start at 13.
std::string TabelaDaChave(const std::string& chave) { return NumeroDaChave(chave, Length(chave) - 3, 4); }

void TConferenciaLctos::LerParametros() {
  LerPeriodoCompleto("Data inicial deve ser anteior a data final.");
  FConferencia = RepParamBoolean("pConferencia");
  // An open parameter form prints again on this instance, also after a print that failed.
  FTotal = {};
  // Empties the cached histories, so that the next print reads them again.
  FHistoricos = {};
  // With 0 here the first account looked up loads the chart of accounts anew.
  FEmpresaDoPlano = 0;
}

TnCabecalhoRelatorio::TOpcoes TConferenciaLctos::Cabecalho() const { return {.Secoes = {kEmpresa, kEmpresa}, .SecaoTitulos = kTitulos}; }

void TConferenciaLctos::GerarLctos(TnDMPowerParam& provedor, TDateTime inicio, TDateTime fim) const {
  // The parameters must be set before Executar, which generates the postings.
  provedor.SetParam("pIndividual", "0");
  provedor.SetParam("pGravarLctoCtb", "0");
  provedor.SetParam("pConferencia", RepParam("pConferencia"));
  provedor.Executar(FCodigoEmpresa, FCodigoEstab, inicio, fim);
}

TnClientDataSet& TConferenciaLctos::LctosGerados() const {
  TnClientDataSet& lctos = PrepararDM("TkTaxDMLctoFisCtb");
  lctos.SetFilter("");
  // Without a choice the order is by date; a value other than 1 or 2 leaves the index as it was.
  const int ordem = RepParamInteger("pOrdenacao", 2);
  if (ordem == 1) lctos.SetIndexFieldNames("CHAVEORIGEM;DATALCTOCTB");
  if (ordem == 2) lctos.SetIndexFieldNames("DATALCTOCTB;CHAVEORIGEM");
  return lctos;
}

void TConferenciaLctos::ImprimirLinha(std::initializer_list<std::string> valores) {
  int coluna = 0;
  // The place in the list decides the parameter: the first value goes to R1, the tenth to R10.
  for (const std::string& valor : valores) RepParam("R" + IntToStr(++coluna), valor);
  RepPrintSection(kLcto);
  ++FTotal.Lctos;
}

std::string TConferenciaLctos::DescricaoConta(const TField& conta) {
  if (conta.IsNull()) return "";
  // Reads the chart of accounts once per company, when its first account is asked for; exchange
  // compares the old company and notes the new one in one step.
  if (std::exchange(FEmpresaDoPlano, FCodigoEmpresa) != FCodigoEmpresa) curPlanoEspec.Executar({FCodigoEmpresa});
  return curPlanoEspec.FindKey({conta.Value()}) ? curPlanoEspec["DESCRCONTA"].AsString() : "";
}

void TConferenciaLctos::TLado::Somar(Currency valor) {
  ++Lctos;
  Valor += valor;
}

void TConferenciaLctos::EncerrarEmpresa() {
  // A company without lines gets no total and no page end.
  if (FTotal.Lctos == 0) return;
  RepParam("R1", Format("Total da Empresa: %.4d %s", {FCodigoEmpresa, FNomeEmpresa}));
  ImprimirComSeguinte(kTituloTotal);
  ImprimirComSeguinte(kRegraTotal);
  // R1 has served as the caption of the title and now takes the count, so the title must go first.
  RepParam("R1", FTotal.Lctos);
  RepParam("R2", FTotal.Debito.Lctos);
  RepParam("R3", FTotal.Credito.Lctos);
  RepParam("R5", Dinheiro(FTotal.Debito.Valor));
  RepParam("R6", Dinheiro(FTotal.Credito.Valor));
  CompletarTotal();
  RepPrintSection(kTotal);
  FTotal = {};
  RepEndOfPage(true);
  // Page numbers start again with the next company.
  Relatorio().SetPageNo(0);
}
