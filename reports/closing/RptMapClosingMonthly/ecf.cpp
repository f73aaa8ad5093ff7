// IRPJ and CSLL from the registers of the ECF, which depend on how the company's profit is taxed.
#include "platform/taxrules/periodcolumns.h"
#include "reports/closing/RptMapClosingMonthly/blocks.h"

namespace RptMapClosingMonthly {

namespace {

// Dados is the component name looked up in the provider after it has run, and Titulo heads the
// block printed from it.
struct TRegistroECF {
  const char* Dados;
  const char* Titulo;
};

// The order here is the order of the blocks on paper. A register without rows leaves no gap, as
// its title is skipped too.
constexpr TRegistroECF kLucroRealECF[] = {
    {"cdsM300", "ECF Lucro Real - Lançamentos da Parte A do e-Lalur"},     {"cdsM350", "ECF Lucro Real - Lançamentos da Parte A do e-Lacs"},
    {"cdsN620", "ECF Lucro Real - Cálculo do IRPJ Mensal por Estimativa"}, {"cdsN630", "ECF Lucro Real - Cálculo do IRPJ com Base no Lucro Real"},
    {"cdsN660", "ECF Lucro Real - Cálculo da CSLL Mensal por Estimativa"}, {"cdsN670", "ECF Lucro Real - Cálculo da CSLL com Base no Lucro Real"}};
constexpr TRegistroECF kLucroPresumidoECF[] = {{"cdsP200", "ECF Lucro Presumido - Apuração da Base de Cálculo"},
                                               {"cdsP300", "ECF Lucro Presumido - Cálculo do IRPJ"},
                                               {"cdsP400", "ECF Lucro Presumido - Apuração da Base de Cálculo CSLL"},
                                               {"cdsP500", "ECF Lucro Presumido - Cálculo da CSLL"}};
constexpr TRegistroECF kImunesIsentasECF[] = {{"cdsU180", "ECF Imunes e Isentas - IRPJ"}, {"cdsU182", "ECF Imunes e Isentas - CSLL"}};

// A form of taxation that is not in this table matches nothing below, so no provider runs and
// nothing is printed. Each entry ties a provider to registers that are looked up in that provider
// alone.
constexpr struct {
  int forma;  // of taxation of the profit
  const char* provedor;
  std::span<const TRegistroECF> registros;
} kFormas[] = {{1, "TkTaxDPGerarECFLucroReal", kLucroRealECF},
               {5, "TkTaxDPGerarECFLucroPres", kLucroPresumidoECF},
               {9, "TkTaxDPGerarECFImunesIsentas", kImunesIsentasECF}};

enum TRegime { kAnual = 1, kTrimestral = 2 };

// The quarter, or what is left of it behind an option that the company made before its last month.
TDateTime DataInicialECF(const TMapa& mapa, int regime, TDateTime data_opcao) {
  // Every regime but the quarterly one computes from the start of the month itself.
  if (regime != kTrimestral) return mapa.FDataInicial;
  // The caller lets the quarterly regime through only in the last month of a quarter, so two
  // months back is its first month: 1 March gives 1 January.
  const TDateTime trimestre = IncMonth(mapa.FDataInicial, -2);
  // Both bounds are strict. With a month that starts on 1 March, an option of 10 February moves
  // the start to 10 February, while one of 1 January or earlier, or of 1 March or later, leaves it
  // at 1 January.
  return data_opcao > trimestre && data_opcao < mapa.FDataInicial ? data_opcao : trimestre;
}

void ImprimirRegistroECF(TMapa& mapa, TnClientDataSet& linhas, const TRegistroECF& registro, const std::string& coluna) {
  if (linhas.IsEmpty()) return;
  // The field is looked up once and read again on each row, so it follows the cursor of the loop.
  const TField valor = linhas[coluna];
  mapa.Impressora.IniciarBloco(registro.Titulo);
  mapa.Impressora.IniciarLista();
  for (linhas.First(); !linhas.Eof(); linhas.Next())
    mapa.Impressora.ImprimirValores(kLinhaValor,
                                    {linhas["CODIGOLANCAMENTO"].AsString() + " - " + linhas["DESCRICAO"].AsString(), Dinheiro(valor.AsFloat())});
  mapa.Impressora.FinalizarBloco();
}

}  // namespace

void ImprimirECF(TMapa& mapa) {
  if (mapa.FTipoApuIRPJCSLL != tApuECF) return;
  const TnOpcaoFiscal opcao = mapa.LeitorOpcao("ControleOpcaoECF");
  if (!opcao.AsBoolean("EhOptanteECF")) return;
  const int regime = opcao.AsInteger("GetPeriodoApuracao"), forma_do_lucro = opcao.AsInteger("GetFormaTribLucro");
  // In the first two months of a quarter the quarterly regime prints nothing. DataInicialECF
  // relies on this when it counts back two months.
  if (regime == kTrimestral && !FimDeTrimestre(mapa.FDataInicial)) return;
  // The rows carry one value column for each period, and this name picks the one to print for all
  // registers.
  const std::string coluna = regime == kAnual ? NomeColunaMes(mapa.FDataInicial) : NomeFieldTrimestreAno(mapa.FDataInicial);
  for (const auto& forma : kFormas) {
    if (forma.forma != forma_do_lucro) continue;
    TnDMPowerParam& provedor =
        mapa.DaEmpresa.Executar(forma.provedor, {{"pTipoImposto", 0},
                                                 {"pCompetenciaInicial", DataInicialECF(mapa, regime, opcao.AsDateTime("GetDataECF"))},
                                                 {"pCompetenciaFinal", mapa.FDataFinal},
                                                 {"pCodigoEmpresa", mapa.FCodigoEmpresa},
                                                 {"pCodigoEstabSCP", mapa.CodigoEstabSCP(mapa.FCodigoEstab)},
                                                 {"pDetalhar", mapa.FImprimirDetalhamento},
                                                 {"pOcultar", 1},
                                                 {"pSituacaoEspecial", 0}});
    // The registers are components of the provider that has just run, so this has to follow
    // Executar.
    for (const TRegistroECF& registro : forma.registros) ImprimirRegistroECF(mapa, provedor.FindComponent(registro.Dados), registro, coluna);
  }
}

}  // namespace RptMapClosingMonthly
