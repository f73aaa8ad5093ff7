// Monthly closing map: for each establishment and month, the tax options in force and the figures of every
// tax that it assesses.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/taxoptions.h"

namespace RptMapClosingMonthly {

struct TMapSelecao {
  MAP_FIELDS(CODIGOEMPRESA, CODIGOESTAB, INSCRESTAD, INSCRMUNIC, SIGLAESTADO)
};

// The blocks of a month in their order. The comments hold the places of those that the map doesn't have yet.
constexpr void (*kBlocos[])(TMapa& mapa) = {
    ImprimirOpcoesTributarias,
    ImprimirDemonstrativosCFOP,
    // CIAP credits; exclusions from the value added.
    // Simples; Simples Nacional; PIS and COFINS from the DACON or from EFD Contribuições; IRPJ and CSLL from the
    // LADIPJ or from the ECF; presumed profit.
    ImprimirIPI,
    // Entries withheld and not assessed; withholdings assessed on entries; exits withheld and not credited;
    // REFIS/PAES; employer contribution.
    // ICMS of RS; of SC.
    ImprimirICMSPR,
    // ICMS of PA, AP, AL, PE, SP, RN, CE, PB, MG, MA, MT, RO, BA, RJ, GO, DF, ES, MS, SE; of the other states;
    // substitution tax.
    // ISSQN; EFD retentions; totals by nature of operation.
};

class TRptMapClosingMonthly : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.118.0]"; }
  void ImprimirInterno() override;
  void DepoisConfigurar(TWinControl& parent) override;

 private:
  void LerParametros();
  void ValidarCompetencias() const;
  void AbrirEstabelecimento(const TMapSelecao& selecao);
  void ImprimirMes(TDateTime mes);

  TMapa FMapa{*this};
};

void TRptMapClosingMonthly::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  LerParametros();
  ValidarCompetencias();
  TnCabecalhoRelatorio cabecalho(Relatorio(), {.Secoes = {8, 8}, .CodigoEstab = Trim(RepParam("pCodigoEstab")), .ImpressaoIndividual = true});
  const TScopedEvent depois_da_secao(Relatorio().OnAfterSection, [&](int secao) {
    if (secao != 1) return;
    cabecalho.ImpressaoCabecalho();
    FMapa.Impressora.RepetirTitulos();
  });
  const auto linha = MapearFields<TMapSelecao>(selecao);
  int feitos = 0;
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    AbrirEstabelecimento(linha);
    cabecalho.Executar(FMapa.FCodigoEmpresa);
    for (TDateTime mes = StartOfTheMonth(FMapa.FCompetInicial); mes <= FMapa.FCompetFinal; mes = IncMonth(mes)) ImprimirMes(mes);
    Relatorio().CSLShowProgress(++feitos, selecao.RecordCount());
  }
}

void TRptMapClosingMonthly::LerParametros() {
  const auto inteiro = [this](std::string_view nome) { return StrToIntDef(RepParam(nome), 0); };
  FMapa.FCompetInicial = StrToDateDef(RepParam("pCompetInicial"), TDateTime());
  FMapa.FCompetFinal = EndOfTheMonth(StrToDateDef(RepParam("pCompetFinal"), TDateTime()));
  FMapa.FMultiplaSelecaoFilial = inteiro("pCodigoEstab") == 0;
  FMapa.FImprimirTotalNatureza = inteiro("pImprimirTotalNatureza") == 1;
  FMapa.FImprimirDetalhamento = inteiro("pImprimirDetalhamento");
  FMapa.FDetalhaRetencao = inteiro("pDetalhaRetencao") == 1;
  FMapa.FImprimirOperCSTConsEFD = inteiro("pEFDOperCSTCons") == 1;
  FMapa.FImprimirCredApurPerEFD = inteiro("pEFDCredApuPer") == 1;
  FMapa.FResumoApuracao = inteiro("pTipoApuracaoPisCofins");
  FMapa.FTipoApuIRPJCSLL = inteiro("pTipoApuracaoIRPJCSLL");
}

void TRptMapClosingMonthly::ValidarCompetencias() const {
  if (FMapa.FCompetFinal < FMapa.FCompetInicial) throw Exception("A data inicial deve ser inferior a data final.");
  constexpr int kAnoEFD = 2015;
  if (YearOf(FMapa.FCompetInicial) >= kAnoEFD || YearOf(FMapa.FCompetFinal) < kAnoEFD) return;
  ShowMessage(
      "O período selecionado não pode compreender as competências do ano calendário 2014 e 2015 no mesmo intervalo.\r\n\r\n"
      "Ao informar competencia igual ou inferior a 12/2014 o Mapa de Fechamento será gerado com base no DACON.\r\n"
      "Ao informar competencia igual ou superior a 01/2015 o Mapa de fechamento será gerado com base do Demonstrativo EFD Contribuições.");
  throw EAbort();
}

void TRptMapClosingMonthly::AbrirEstabelecimento(const TMapSelecao& selecao) {
  FMapa.FCodigoEstab = selecao.CODIGOESTAB.AsInteger();
  FMapa.FSiglaEstado = selecao.SIGLAESTADO.AsString();
  // The first row of a company decides how it prints.
  if (const int empresa = selecao.CODIGOEMPRESA.AsInteger(); empresa != FMapa.FCodigoEmpresa) {
    FMapa.FCodigoEmpresa = empresa;
    FMapa.curEstab.Executar({empresa});
    FMapa.FEmpresaMatriz = FMapa.FCodigoEstab == 1 || FMapa.curEstab.RecordCount() == 1;
  }
  RepParam("pInscrEstad", "Inscrição Estadual: " + FormatarInscricaoEstadual(selecao.INSCRESTAD.AsString()));
  const std::string municipal = selecao.INSCRMUNIC.AsString();
  RepParam("pInscrMunic", municipal.empty() ? "" : "Inscrição Municipal: " + municipal);
}

// Every month has pages of its own.
void TRptMapClosingMonthly::ImprimirMes(TDateTime mes) {
  FMapa.FDataInicial = mes;
  FMapa.FDataFinal = EndOfTheMonth(mes);
  RepParam("RPeriodo", FormatDateTime("mm/yyyy", mes));
  CarregarOpcoesTributarias(FMapa);
  for (const auto imprimir : kBlocos) imprimir(FMapa);
  Relatorio().SetCSLIsPageEnd(true);
}

// The form always opens with this option off.
void TRptMapClosingMonthly::DepoisConfigurar(TWinControl& parent) {
  TnrwBaseDll::DepoisConfigurar(parent);
  Relatorio().GetParams().EdFindFieldControl("pEFDCredApuPer").SetAsString("0");
}

ReportClass<TRptMapClosingMonthly> FClassDll;

}  // namespace RptMapClosingMonthly
