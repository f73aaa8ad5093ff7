// IRPJ and CSLL of a company with LALUR, and its IPI, from the fichas of the income-tax statement.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/fichas.h"

namespace RptMapClosingMonthly {

namespace {

constexpr TColunaFicha kTexto = {"C1", "Discriminação", "DISCRIMINACAO", "R1", TForma::Texto};
constexpr TColunaFicha kSequencia = {"C5", "Seq", "SEQUENCIA", "R2", TForma::Texto};

constexpr TColunaFicha kCustos[] = {kTexto, {"C3", "Total", ".VALORTOTAL1", "R4"}, {"C4", "Parc. Não Dedutíveis", ".VALORTOTAL2", "R5"}, kSequencia};
constexpr TColunaFicha kResultados[] = {
    kTexto, {"C3", "Ativ. em Geral", ".VALORTOTAL1", "R4"}, {"C4", "Ativ. Rural", ".VALORTOTAL2", "R5"}, kSequencia};
constexpr TColunaFicha kCalculos[] = {kTexto, {"C4", "Valor", ".", "R5"}, kSequencia};
constexpr TColunaFicha kEntradas[] = {kTexto,
                                      {"C2", "Com Créditos", ".VALORTOTAL1", "R3"},
                                      {"C3", "Sem Créditos", ".VALORTOTAL2", "R4"},
                                      {"C4", "IPI Creditado", ".VALORTOTAL3", "R5"},
                                      kSequencia};
constexpr TColunaFicha kSaidas[] = {kTexto,
                                    {"C2", "Com Débitos", ".VALORTOTAL1", "R3"},
                                    {"C3", "Sem Débitos", ".VALORTOTAL2", "R4"},
                                    {"C4", "IPI Debitado", ".VALORTOTAL3", "R5"},
                                    kSequencia};

// The provider runs once for each kind of tax: IRPJ, CSLL, and eight of the IPI.
enum { kIRPJ = 1, kCSLL = 2, kPrimeiroIPI = 3, kUltimoIPI = 10 };

// Ties a ficha to the provider run that fills it. ImprimirLADIPJ looks it up only in the round
// equal to Rodada, so a wrong number here would search the result of another tax.
struct TFichaLADIPJ {
  int Rodada;
  const char* Dados;
  const char* Titulo;
  // A view of one of the column lists above, not a copy, so a list named here must live as long as
  // the table does.
  std::span<const TColunaFicha> Colunas;
};

// Within a round the fichas print in the order of these rows.
constexpr TFichaLADIPJ kFichas[] = {
    {kIRPJ, "cdsFicha04A", "Ficha 04A - Custo dos Bens e Serviços Vendidos", kCustos},
    {kIRPJ, "cdsFicha05A", "Ficha 05A - Despesas Operacionais", kCustos},
    {kIRPJ, "cdsFicha06A", "Ficha 06A - Demonstração do Resultado", kResultados},
    {kIRPJ, "cdsFicha09A", "Ficha 09A - Demonstração do Lucro Real", kResultados},
    {kIRPJ, "cdsFicha11", "Ficha 11 - Cálculo do Imposto de Renda Mensal por Estimativa", kCalculos},
    {kIRPJ, "cdsFicha12A", "Ficha 12A - Cálculo do Imposto de Renda sobre o Lucro Real", kCalculos},
    {kCSLL, "cdsFicha16", "Ficha 16 - Cálculo da Contribuição Social sobre o Lucro Líquido Mensal por Estimativa", kCalculos},
    {kCSLL, "cdsFicha17", "Ficha 17 - Cálculo da Contribuição Social sobre o Lucro Líquido", kResultados}};

// Those of the IPI exist for each establishment, whose short name ends the name of the result.
constexpr struct {
  const char* dados;
  const char* titulo;
  std::span<const TColunaFicha> colunas;
} kFichasIPI[] = {{"cdsFicha21", "Ficha 21 - Entradas e Créditos - ", kEntradas}, {"cdsFicha22", "Ficha 22 - Saídas e Débitos - ", kSaidas}};

void ImprimirSeTemLinhas(TMapa& mapa, TnClientDataSet& linhas, const std::string& titulo, std::span<const TColunaFicha> colunas) {
  if (!linhas.IsEmpty()) ImprimirFicha(mapa, linhas, titulo, {colunas});
}

// The ficha is the outer loop, so Ficha 21 of every establishment comes before Ficha 22 of the
// first. The walk moves the map's shared curEstab and leaves it at its end; code that needs a
// certain establishment afterwards must find it again.
void ImprimirFichasIPI(TMapa& mapa, TnDMPowerParam& provedor) {
  TnClientDataSet& estabs = mapa.curEstab;
  for (const auto& ficha : kFichasIPI)
    for (estabs.First(); !estabs.Eof(); estabs.Next()) {
      const std::string apelido = estabs["APELIDOESTAB"].AsString();
      // The result's name has no space where the short name has one, while the title keeps it:
      // "Filial Sul" is looked up as "cdsFicha21FilialSul" and printed as "Ficha 21 - Entradas e
      // Créditos - Filial Sul".
      ImprimirSeTemLinhas(mapa, provedor.FindComponent(ficha.dados + StringReplace(apelido, " ", "")), ficha.titulo + apelido, ficha.colunas);
    }
}

bool ApuraPorTrimestre(const TMapa& mapa) {
  constexpr int kTrimestral = 2;
  const TDateTime mes = mapa.FDataInicial;
  TnOpcaoFiscal lalur("ControleLALUR");
  // The reader needs company and range before IrParaOpcao can look for the option of the month,
  // and the regime is read only after that. The range is the whole calendar year, so an option
  // dated in another month of the year lies within it.
  mapa.SetFaixa(lalur, StartOfTheYear(mes), EndOfTheYear(mes));
  IrParaOpcao(lalur, mes);
  return lalur.AsInteger("GetRegimeApuracao") == kTrimestral;
}

}  // namespace

void ImprimirLADIPJ(TMapa& mapa) {
  if (mapa.FTipoApuIRPJCSLL != tApuDIPJ || !mapa.FEmpresaMatriz || !mapa.Opcao(kLALUR)) return;
  // The last month of a quarter shows what was closed of all of it, its other months the IPI alone.
  const bool trimestral = ApuraPorTrimestre(mapa), encerra = !trimestral || FimDeTrimestre(mapa.FDataInicial);
  // By quarter, March gives 3 and so a start of 1 January; February gives 1 and starts at the
  // round kPrimeiroIPI. Without the quarterly regime each month gives 1 and runs all the rounds.
  const int meses = trimestral && encerra ? 3 : 1;
  if (!mapa.ExistePeriodoApurado(kLALUR, meses)) return;
  const TDateTime inicio = IncMonth(mapa.FDataInicial, 1 - meses);
  mapa.Impressora.IniciarBloco("");
  for (int rodada = encerra ? kIRPJ : kPrimeiroIPI; rodada <= kUltimoIPI; ++rodada) {
    // This start replaces the common pCompetenciaIni, while the end stays that of the month, so a
    // closing March covers January to March. As pTipoImposto is part of the question, each round
    // has a provider of its own, and a repeated question is answered from the store.
    TnDMPowerParam& provedor = mapa.ExecutarDaEmpresa("TkTaxDPGerarLADIPJ", {{"pCompetenciaIni", inicio}, {"pTipoImposto", rodada}});
    mapa.Impressora.IniciarParte(rodada == kIRPJ ? "LALUR - IRPJ" : rodada == kCSLL ? "LALUR - CSLL" : "LALUR - IPI");
    for (const TFichaLADIPJ& ficha : kFichas)
      if (ficha.Rodada == rodada) ImprimirSeTemLinhas(mapa, provedor.FindComponent(ficha.Dados), ficha.Titulo, ficha.Colunas);
    // The names of these results don't change with the round; what differs is the provider they
    // are taken from.
    if (rodada > kCSLL) ImprimirFichasIPI(mapa, provedor);
  }
  mapa.Impressora.FinalizarBloco();
}

}  // namespace RptMapClosingMonthly
