// Monthly closing map: for each establishment and month, the tax options in force and the figures of every
// tax that it assesses.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/taxoptions.h"

namespace RptMapClosingMonthly {

struct TMapSelecao {
  MAP_FIELDS(CODIGOEMPRESA, CODIGOESTAB, INSCRESTAD, INSCRMUNIC, SIGLAESTADO)
};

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

class TRptMapClosingMonthly : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.118.0]"; }
  void ImprimirInterno() override;
  void DepoisConfigurar(TWinControl& parent) override;

 private:
  void LerParametros(TMapa& mapa) const;
  void AbrirEstabelecimento(TMapa& mapa, const TMapSelecao& selecao) const;
  void ImprimirMes(TMapa& mapa, TDateTime mes) const;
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

void TRptMapClosingMonthly::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  TMapa mapa(*this);
  LerParametros(mapa);
  ValidarCompetencias(mapa);
  TnCabecalhoRelatorio cabecalho(Relatorio(), {.Secoes = {8, 8}, .ImpressaoIndividual = true});
  const TScopedEvent depois_da_secao(Relatorio().OnAfterSection, [&](int secao) {
    if (secao != 1) return;
    cabecalho.ImpressaoCabecalho();
    mapa.Impressora.RepetirTitulos();
  });
  const auto linha = MapearFields<TMapSelecao>(selecao);
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    AbrirEstabelecimento(mapa, linha);
    cabecalho.Executar(mapa.FCodigoEmpresa);
    for (TDateTime mes = StartOfTheMonth(mapa.FCompetInicial); mes <= mapa.FCompetFinal; mes = IncMonth(mes)) ImprimirMes(mapa, mes);
    Relatorio().CSLShowProgress(selecao);
  }
}

void TRptMapClosingMonthly::LerParametros(TMapa& mapa) const {
  mapa.FCompetInicial = RepParamDate("pCompetInicial");
  mapa.FCompetFinal = EndOfTheMonth(RepParamDate("pCompetFinal"));
  mapa.FImprimirTotalNatureza = RepParamBoolean("pImprimirTotalNatureza");
  mapa.FImprimirDetalhamento = RepParamInteger("pImprimirDetalhamento");
  mapa.FDetalhaRetencao = RepParamBoolean("pDetalhaRetencao");
  mapa.FImprimirOperCSTConsEFD = RepParamBoolean("pEFDOperCSTCons");
  mapa.FImprimirCredApurPerEFD = RepParamBoolean("pEFDCredApuPer");
  mapa.FResumoApuracao = RepParamInteger("pTipoApuracaoPisCofins");
  mapa.FTipoApuIRPJCSLL = RepParamInteger("pTipoApuracaoIRPJCSLL");
}

void TRptMapClosingMonthly::AbrirEstabelecimento(TMapa& mapa, const TMapSelecao& selecao) const {
  mapa.FCodigoEstab = selecao.CODIGOESTAB.AsInteger();
  mapa.FSiglaEstado = selecao.SIGLAESTADO.AsString();
  // The first row of a company decides how it prints.
  if (const int empresa = selecao.CODIGOEMPRESA.AsInteger(); empresa != mapa.FCodigoEmpresa) {
    mapa.FCodigoEmpresa = empresa;
    mapa.curEstab.Executar({empresa});
    mapa.FEmpresaMatriz = mapa.FCodigoEstab == 1 || mapa.curEstab.RecordCount() == 1;
  }
  RepParam("pInscrEstad", "Inscrição Estadual: " + FormatarInscricaoEstadual(selecao.INSCRESTAD.AsString()));
  const std::string municipal = selecao.INSCRMUNIC.AsString();
  RepParam("pInscrMunic", municipal.empty() ? "" : "Inscrição Municipal: " + municipal);
}

// Every month has pages of its own.
void TRptMapClosingMonthly::ImprimirMes(TMapa& mapa, TDateTime mes) const {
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
