// Monthly closing map: for each establishment and month, the tax options in force and the figures of every
// tax that it assesses.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/taxoptions.h"
#include "reports/shared/companywalk.h"

namespace RptMapClosingMonthly {

// The blocks of a month in their order.
constexpr void (*kBlocos[])(TMapa& mapa) = {
    ImprimirOpcoesTributarias,
    ImprimirDemonstrativosCFOP,
    ImprimirCreditosCIAP,
    ImprimirExclusoesValorAdicionado,
    ImprimirSimplesFederal,
    ImprimirSuperSimples,
    // The user chooses where the figures of PIS and COFINS come from, and those of IRPJ and CSLL.
    ImprimirDACON,
    ImprimirEFDContribuicoes,
    ImprimirLADIPJ,
    ImprimirECF,
    ImprimirLucroPresumido,
    ImprimirIPI,
    ImprimirImpostosRetidos,
    ImprimirContribuicaoPatronal,
    ImprimirImpostosEstaduais,
    ImprimirISSQN,
    ImprimirRetencoesEFD,
    ImprimirTotaisNatureza,
};

class TRptMapClosingMonthly : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.118.0]"; }
  void ImprimirInterno() override;
  void DepoisConfigurar(TWinControl& parent) override;

 private:
  void LerParametros() override;
  void IniciarPagina() override { FMapa->Impressora.RepetirTitulos(); }
  void ImprimirEmpresa() override;
  void AbrirEstabelecimento();
  void ImprimirMes(TDateTime mes);

  std::optional<TMapa> FMapa;  // of the print in progress
};

void ValidarCompetencias(const TMapa& mapa) {
  if (mapa.FCompetFinal < mapa.FCompetInicial) throw Exception("A data inicial deve ser inferior a data final.");
  constexpr int kAnoEFD = 2015;
  if (YearOf(mapa.FCompetInicial) >= kAnoEFD || YearOf(mapa.FCompetFinal) < kAnoEFD) return;
  ShowMessage(
      "O período selecionado não pode compreender as competências do ano calendário 2014 e 2015 no mesmo intervalo.\r\n\r\n"
      "Ao informar competencia igual ou inferior a 12/2014 o Mapa de Fechamento será gerado com base no DACON.\r\n"
      "Ao informar competencia igual ou superior a 01/2015 o Mapa de fechamento será gerado com base do Demonstrativo EFD Contribuições.");
  throw EAbort();
}

// The map ends with the print, also with one that breaks off, and gives the layout its captions back.
void TRptMapClosingMonthly::ImprimirInterno() {
  const struct TFim {
    std::optional<TMapa>& mapa;
    ~TFim() { mapa.reset(); }
  } fim{FMapa};
  FMapa.emplace(*this);
  TPercursoEmpresas::ImprimirInterno();
}

void TRptMapClosingMonthly::LerParametros() {
  TMapa& mapa = *FMapa;
  const TDateTime inicial = RepParamDate("pCompetInicial"), final = RepParamDate("pCompetFinal");
  if (!inicial || !final) throw Exception("Competência não informada!");
  mapa.FCompetInicial = inicial;
  mapa.FCompetFinal = EndOfTheMonth(final);
  mapa.FImprimirTotalNatureza = RepParamBoolean("pImprimirTotalNatureza");
  mapa.FImprimirDetalhamento = RepParamInteger("pImprimirDetalhamento");
  mapa.FDetalhaRetencao = RepParamBoolean("pDetalhaRetencao");
  mapa.FImprimirOperCSTConsEFD = RepParamBoolean("pEFDOperCSTCons");
  mapa.FImprimirCredApurPerEFD = RepParamBoolean("pEFDCredApuPer");
  mapa.FResumoApuracao = RepParamInteger("pTipoApuracaoPisCofins");
  mapa.FTipoApuIRPJCSLL = RepParamInteger("pTipoApuracaoIRPJCSLL");
  ValidarCompetencias(mapa);
}

void TRptMapClosingMonthly::ImprimirEmpresa() {
  AbrirEstabelecimento();
  for (TDateTime mes = StartOfTheMonth(FMapa->FCompetInicial); mes <= FMapa->FCompetFinal; mes = IncMonth(mes)) ImprimirMes(mes);
}

void TRptMapClosingMonthly::AbrirEstabelecimento() {
  TMapa& mapa = *FMapa;
  const TnClientDataSet& selecao = DataSetSelecao();
  mapa.AbrirEstabelecimento(FCodigoEmpresa, FCodigoEstab);
  mapa.FSiglaEstado = selecao["SIGLAESTADO"].AsString();
  RepParam("pInscrEstad", "Inscrição Estadual: " + FormatarInscricaoEstadual(selecao["INSCRESTAD"].AsString()));
  const std::string municipal = selecao["INSCRMUNIC"].AsString();
  RepParam("pInscrMunic", municipal.empty() ? "" : "Inscrição Municipal: " + municipal);
}

// Every month has pages of its own.
void TRptMapClosingMonthly::ImprimirMes(TDateTime mes) {
  TMapa& mapa = *FMapa;
  mapa.FDataInicial = mes;
  mapa.FDataFinal = EndOfTheMonth(mes);
  mapa.FCdsRetencaoPIS = {};
  mapa.FCdsRetencaoCOFINS = {};
  RepParam("RPeriodo", MesAno(mes));
  CarregarOpcoesTributarias(mapa);
  for (const auto imprimir : kBlocos) imprimir(mapa);
  RepEndOfPage(true);
}

// The form always opens with this option off.
void TRptMapClosingMonthly::DepoisConfigurar(TWinControl& parent) {
  TnrwBaseDll::DepoisConfigurar(parent);
  Relatorio().GetParams().EdFindFieldControl("pEFDCredApuPer").SetAsString("0");
}

ReportClass<TRptMapClosingMonthly> FClassDll;

}  // namespace RptMapClosingMonthly
