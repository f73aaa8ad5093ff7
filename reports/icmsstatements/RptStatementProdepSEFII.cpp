// PRODEP statement of establishments under SEF II: the postings with and without the incentive, and for each
// sub-assessment of the benefit the incentive and the ICMS that it leaves to pay.
#include <cmath>

#include "reports/icmsstatements/prodep.h"
#include "reports/shared/columns.h"

namespace RptStatementProdepSEFII {

// Kinds of incentive that have rules of their own.
constexpr int kIncentivo1 = 1, kIncentivo4 = 4;
constexpr int kSEFI = 1;     // a kind of assessment
constexpr int kEntrada = 1;  // TipoMov

// The document number, date, CFOP and percentage go to the same parameters as those of the exits.
// This is why ImprimirLcto empties the other movement's columns before it fills these.
constexpr TColuna kColunasEntrada[] = {{"NUMERONF", "pNumeroNF", TForma::Texto},
                                       {"DATALCTOFIS", "pData", TForma::Texto},
                                       {"CodigoCFOP", "pCFOP", TForma::Texto},
                                       {"PERCENTUAL", "pPercentual"},
                                       {"EntradasIncentivadas", "pEntradasInc"},
                                       {"EntradasNaoIncentivadas", "pEntradasNaoInc"},
                                       {"EntradasIncentivadasAliqICMS", "pEntradasIncAliqICMS"},
                                       {"EntradasNaoIncentivadasAliqICMS", "pEntradasNaoIncAliqICMS"},
                                       {"EntradasIncentivadasICMS", "pEntradasIncICMS"},
                                       {"EntradasNaoIncentivadasICMS", "pEntradasNaoIncICMS"},
                                       {"CreditoPresumidosEntradas", "pCredPresEnt"}};
constexpr TColuna kColunasSaida[] = {{"NUMERONF", "pNumeroNF", TForma::Texto},
                                     {"DATALCTOFIS", "pData", TForma::Texto},
                                     {"CodigoCFOP", "pCFOP", TForma::Texto},
                                     {"PERCENTUAL", "pPercentual"},
                                     {"SaidasIncentivadas", "pSaidasInc"},
                                     {"SaidasNaoIncentivadas", "pSaidasNaoInc"},
                                     {"SaidasIncentivadasAliqICMS", "pSaidasIncAliqICMS"},
                                     {"SaidasNaoIncentivadasAliqICMS", "pSaidasNaoIncAliqICMS"},
                                     {"SaidasIncentivadasICMS", "pSaidasIncICMS"},
                                     {"SaidasNaoIncentivadasICMS", "pSaidasNaoIncICMS"},
                                     {"CreditoPresumidoSaidas", "pCredPresSai"}};

// The columns that a subtotal and a movement's total sum.
struct TColunaTotal {
  const char *Entradas, *Saidas;
  const char* Valor;
};
// The position in this table is also the position in TTotais, so the two stay in step when a row
// is added. The percentage and the rates aren't here, as their sum would mean nothing.
constexpr TColunaTotal kTotais[] = {
    {"EntradasNaoIncentivadas", "SaidasNaoIncentivadas", "pTotalNaoIncentivado"},
    {"EntradasNaoIncentivadasICMS", "SaidasNaoIncentivadasICMS", "pTotalNaoIncentivadoICMS"},
    {"EntradasIncentivadas", "SaidasIncentivadas", "pTotalIncentivado"},
    {"EntradasIncentivadasICMS", "SaidasIncentivadasICMS", "pTotalIncentivadoICMS"},
    {"CreditoPresumidosEntradas", "CreditoPresumidoSaidas", "pTotalCredito"},
};
using TTotais = std::array<double, std::size(kTotais)>;

// The columns that a month's summary sums for each sub-assessment.
constexpr const char* kSomas[] = {"EntradasIncentivadas",        "EntradasNaoIncentivadas",    "EntradasIncentivadasICMS",
                                  "EntradasNaoIncentivadasICMS", "EntradasCreditoIncentivado", "CreditoPresumidosEntradas",
                                  "SaidasIncentivadas",          "SaidasNaoIncentivadas",      "SaidasIncentivadasICMS",
                                  "SaidasNaoIncentivadasICMS",   "CreditoPresumidoSaidas",     "SaidasIncentivadasForaNordeste",
                                  "CreditoPresumidoForaNordeste"};
// These sums by column, with the balance of ICMS and the percentage of the last posting.
using TSomas = std::map<std::string, double>;

struct TSecoes {
  int CabecalhoEntradas, Entrada, CabecalhoSaidas, Saida, Resumo, Total;
};
// Both sets give the same roles in the same order, so the printing code needs no test of the kind
// of incentive.
constexpr TSecoes kSecoes = {8, 9, 10, 11, 12, 13}, kSecoesIncentivo1 = {14, 15, 16, 17, 18, 19};

// The provider's amounts can have more decimals than Currency holds, and what is computed from doubles drifts far behind
// them. That must neither give a balance nor take a cent away, so each sum and each product leaves it behind.
double SemResiduo(double valor) { return RoundValor(valor, 6); }
// Rounding after each addition keeps the residue from growing with the number of postings.
void Acumular(double& soma, double valor) { soma = SemResiduo(soma + valor); }
// To whole cents, without rounding.
double Truncar(double valor) { return std::trunc(RoundValor(valor * 100, 4)) / 100; }

// ImprimirPeriodo walks the postings in order of movement and sub-assessment. ImprimirLcto prints
// each one, closes the group before it when the group changes, and lets Totalizar feed the running
// totals and FResumos. Once the postings are done, ImprimirResumos turns FResumos into one summary
// for each sub-assessment.
class TRptStatementProdepSEFII : public TDemonstrativoProdep {
 public:
  using TDemonstrativoProdep::TDemonstrativoProdep;
  std::string Versao() const override { return "[versao: 1.1.2.0]"; }

 private:
  void LerParametros() override;
  void ValidarOpcao() const;
  void ImprimirPeriodo(const TDatasPeriodo& periodo) override;
  void IniciarPeriodo();
  bool VerificarOpcao(const std::string& sub_apuracao) const;

  void ImprimirLcto(const std::string& sub_apuracao);
  void AbrirLinha(bool entrada, bool primeira) const;
  void Totalizar(bool entrada, const std::string& sub_apuracao);
  void ImprimirTotais(bool fim_do_movimento);
  void PreencherTotal(std::string_view texto, TTotais& total) const;

  void ImprimirResumos();
  TValores Resumo(const TSomas& somas) const;
  TValores ResumoIncentivo4(const TSomas& somas) const;

  int FTipoIncentivo = 0;
  std::string FSubApuracoes;  // the codes that the user chose, as one text
  TSecoes FSecoes = kSecoes;

  TnDMPowerParam FDM{"TkTaxDPGerarICMSPEProdepSEFII"};
  // Bound to a dataset inside FDM, so FDM must stay declared before it: members are initialised in
  // the order of declaration.
  TnClientDataSet& curDados = FDM.FindComponent("curSaldoMovimento");
  struct TGrupo {
    bool Entrada;
    std::string SubApuracao;
  };
  // Empty until the period has a printed line, which also tells that there is nothing to total.
  std::optional<TGrupo> FGrupo;  // that of the last printed line
  TTotais FTotalMovimento{}, FTotalSubApuracao{};
  // The map keeps the codes sorted, with the empty one first. ImprimirResumos needs that order to
  // carry the amounts without a sub-assessment into the first summary.
  std::map<std::string, TSomas> FResumos;                             // by sub-assessment
  double FTotalEntradaNIncentivada = 0, FTotalSaidaNIncentivada = 0;  // for the next summary
};

void TRptStatementProdepSEFII::LerParametros() {
  FTipoIncentivo = RepParamInteger("pTipoIncentivo");
  // Kept in a field because ImprimirResumos later writes the code of each summary into the same
  // parameter.
  FSubApuracoes = Trim(RepParam("pSubApuracao"));
  FSecoes = FTipoIncentivo == kIncentivo1 ? kSecoesIncentivo1 : kSecoes;
  // Needs FDataFinal to be set already, and stops the report before the provider gets its
  // parameters.
  ValidarOpcao();
  FDM.SetParam("pTipoIncentivo", RepParam("pTipoIncentivo"));
  FDM.SetParam("pMovimento", Trim(RepParam("pMovimento")));
}

// The first establishment answers for all of them.
void TRptStatementProdepSEFII::ValidarOpcao() const {
  const TnClientDataSet& selecao = DataSetSelecao();
  // The option is read as it stands at the end of the period asked for.
  const TnOpcaoFiscal opcao("ControleICMSPE", selecao["CODIGOEMPRESA"].AsInteger(), selecao["CODIGOESTAB"].AsInteger(), FDataFinal);
  if (opcao.AsInteger("GetTipoApuracao") == kSEFI) throw Exception("Opção ICMS/PE SEFII não cadastrada. Efetuar a mesma antes de continuar!");
}

void TRptStatementProdepSEFII::ImprimirPeriodo(const TDatasPeriodo& periodo) {
  FDM.Executar(FCodigoEmpresa, FCodigoEstab, periodo.Inicial, periodo.Final);
  // Must come before the first posting, or the groups and sums of the period or establishment
  // before would run on into this one.
  IniciarPeriodo();
  // Groups are told apart by comparing neighbouring postings, so those of one movement and
  // sub-assessment must stand together.
  curDados.SetIndexFieldNames("TipoMov;SUBAPURACAOBENEFICIO");
  for (curDados.First(); !curDados.Eof(); curDados.Next()) {
    const std::string sub_apuracao = Trim(curDados["SUBAPURACAOBENEFICIO"].AsString());
    if (VerificarOpcao(sub_apuracao)) ImprimirLcto(sub_apuracao);
  }
  // No posting passed the choice, so there is no group for ImprimirTotais to read.
  if (!FGrupo) return;
  // A group is closed by the next posting that differs, and the last group has none after it.
  ImprimirTotais(true);
  ImprimirResumos();
}

void TRptStatementProdepSEFII::IniciarPeriodo() {
  FGrupo.reset();
  FTotalMovimento = FTotalSubApuracao = {};
  FTotalEntradaNIncentivada = FTotalSaidaNIncentivada = 0;
  FResumos.clear();
}

// The choice 1 also takes the postings without a sub-assessment.
bool TRptStatementProdepSEFII::VerificarOpcao(const std::string& sub_apuracao) const {
  // An empty code can't be searched for in the text, so it has a test of its own: the choice "1,3"
  // takes such postings and "2,3" doesn't.
  return sub_apuracao.empty() ? StartsText("1", FSubApuracoes) : Pos(sub_apuracao, FSubApuracoes) > 0;
}

// --- The postings ---

void TRptStatementProdepSEFII::ImprimirLcto(const std::string& sub_apuracao) {
  const bool entrada = curDados["TipoMov"].AsInteger() == kEntrada;
  const bool outro_movimento = !FGrupo || FGrupo->Entrada != entrada;
  // The totals belong to the group before, whose code ImprimirTotais reads from FGrupo, so they
  // must print before FGrupo changes. The first posting has no group to close.
  if (FGrupo && (outro_movimento || FGrupo->SubApuracao != sub_apuracao)) ImprimirTotais(outro_movimento);
  FGrupo = {entrada, sub_apuracao};

  const std::span<const TColuna> entradas = kColunasEntrada, saidas = kColunasSaida;
  // Emptying must come first: both movements share some parameters, and doing it afterwards would
  // wipe values just filled in.
  LimparValores(*this, entrada ? saidas : entradas);
  PreencherValores(*this, curDados, entrada ? entradas : saidas);
  AbrirLinha(entrada, outro_movimento);
  RepPrintSection(entrada ? FSecoes.Entrada : FSecoes.Saida);
  // Comes after the totals of the group before, so that this posting counts in its own group.
  Totalizar(entrada, sub_apuracao);
}

// The column titles stand above a movement's first line, and again on each page that it goes on to.
void TRptStatementProdepSEFII::AbrirLinha(bool entrada, bool primeira) const {
  // An entry asks for 4 heights when it opens the movement and for 3 otherwise, an exit for 3 and
  // 2. The extra one is for the titles.
  const int espaco = (entrada ? 3 : 2) + (primeira ? 1 : 0);  // in heights of the titles
  QuebrarSeNaoCouber({{FSecoes.CabecalhoEntradas, espaco}});
  // A pending page end means that this line will open a new page, so the titles are needed again.
  if (primeira || Relatorio().FimPaginaPendente()) ImprimirComSeguinte(entrada ? FSecoes.CabecalhoEntradas : FSecoes.CabecalhoSaidas);
}

void TRptStatementProdepSEFII::Totalizar(bool entrada, const std::string& sub_apuracao) {
  const auto valor_de = [this](const char* coluna) { return curDados[coluna].AsFloat(); };
  for (std::size_t i = 0; i < std::size(kTotais); ++i) {
    const double valor = valor_de(entrada ? kTotais[i].Entradas : kTotais[i].Saidas);
    Acumular(FTotalMovimento[i], valor);
    Acumular(FTotalSubApuracao[i], valor);
  }

  // The first posting of a sub-assessment creates its entry, and each posting touches all the
  // columns of kSomas. The summaries can therefore read them with at, which throws for a missing
  // name.
  TSomas& somas = FResumos[sub_apuracao];
  for (const auto coluna : kSomas) Acumular(somas[coluna], valor_de(coluna));
  // Assigned and not summed, so the last posting of the sub-assessment decides the percentage.
  somas["PERCENTUAL"] = valor_de("PERCENTUAL");
  // For this kind the balance is worked out here: ICMS of 180.00 on exits and 50.00 on entries
  // leave 130.00. The other kinds add the provider's own balance, from exits alone. An entry then
  // adds 0, which still creates the name that the summaries read.
  if (FTipoIncentivo == kIncentivo1) Acumular(somas["SaldoDevedorICMS"], valor_de("SaidasIncentivadasICMS") - valor_de("EntradasIncentivadasICMS"));
  else Acumular(somas["SaldoDevedorICMS"], entrada ? 0 : valor_de("SaldoDevedorICMS"));
}

// The total of a movement only says "Total": the last subtotal above it stands on its page.
void TRptStatementProdepSEFII::ImprimirTotais(bool fim_do_movimento) {
  const std::string& sub_apuracao = FGrupo->SubApuracao;
  // The subtotal is written first, and both totals use the same parameters and section.
  PreencherTotal(sub_apuracao.empty() ? "Total:  Produto Não Incentivado " : "Total:  Sub - Apuração" + sub_apuracao, FTotalSubApuracao);
  if (fim_do_movimento) {
    // At the end of a movement the section prints twice: here with the subtotal, and below with
    // the total that replaces it in the parameters.
    ImprimirComSeguinte(FSecoes.Total);
    PreencherTotal("Total", FTotalMovimento);
  }
  RepPrintSection(FSecoes.Total);
}

void TRptStatementProdepSEFII::PreencherTotal(std::string_view texto, TTotais& total) const {
  RepParam("pTotal", texto);
  for (std::size_t i = 0; i < total.size(); ++i) RepParam(kTotais[i].Valor, Dinheiro(total[i]));
  // Set back to zero once shown, so the next group or movement starts afresh. The caller can't
  // read the total after this call.
  total = {};
}

// --- The summary of each sub-assessment ---

// Amounts without the incentive that belong to no sub-assessment stand in the first summary.
void TRptStatementProdepSEFII::ImprimirResumos() {
  for (const auto& [sub_apuracao, somas] : FResumos) {
    // Added before the empty code is passed over, so its amounts wait for the next summary. With
    // 30.00 under no code, 20.00 under "1" and 10.00 under "2", the first summary shows 50.00 and
    // the second 10.00.
    Acumular(FTotalEntradaNIncentivada, somas.at("EntradasNaoIncentivadas"));
    Acumular(FTotalSaidaNIncentivada, somas.at("SaidasNaoIncentivadas"));
    if (sub_apuracao.empty()) continue;
    RepParam("pSubApuracao", sub_apuracao);
    const TValores valores = FTipoIncentivo == kIncentivo4 ? ResumoIncentivo4(somas) : Resumo(somas);
    MostrarValores(*this, valores);
    RepPrintSection(FSecoes.Resumo);
    // The two kinds of summary fill different names, and the values shown must not remain in the
    // report's parameters.
    for (const auto& [nome, texto] : valores) RepParam(nome, "");
    FTotalEntradaNIncentivada = FTotalSaidaNIncentivada = 0;
  }
}

// With a balance of 1000.00, 100.00 of credit outside the Northeast and 75 percent, 900.00 remain
// before the incentive. The credit is 675.00, the whole incentive 775.00 and the ICMS to pay
// 225.00.
TValores TRptStatementProdepSEFII::Resumo(const TSomas& somas) const {
  const auto valor = [&](const char* coluna) { return somas.at(coluna); };
  // A balance in favour of the establishment counts as zero.
  const double saldo = std::max(valor("SaldoDevedorICMS"), 0.0);
  // Cut to cents before it is used, so that the amounts computed from it start from the figure
  // that is printed.
  const double fora_nordeste = Truncar(valor("CreditoPresumidoForaNordeste"));
  const double antes = SemResiduo(saldo - fora_nordeste);
  // The percentage applies to what is left after the credit outside the Northeast, not to the
  // whole balance.
  const double credito = SemResiduo(valor("PERCENTUAL") * antes / 100);
  // Shown with its decimals here, but rounded before it is taken from the balance to give the ICMS
  // to pay.
  const double incentivo = SemResiduo(credito + fora_nordeste);
  // The amounts without the incentive come from the running totals, not from somas, since they may
  // include those of postings without a sub-assessment.
  return {{"pTotalEntIncentivados", Dinheiro(valor("EntradasIncentivadas"))},
          {"pTotalEntNaoIncentivados", Dinheiro(FTotalEntradaNIncentivada)},
          {"pTotalSaiIncentivados", Dinheiro(valor("SaidasIncentivadas"))},
          {"pTotalSaiNaoIncentivados", Dinheiro(FTotalSaidaNIncentivada)},
          {"pTotalSaiIncentivadosForaNordeste", Dinheiro(valor("SaidasIncentivadasForaNordeste"))},
          {"pTotalSaldoDevedorICMS", Dinheiro(saldo)},
          {"pTotalCredPresumidoForaNordeste", Dinheiro(fora_nordeste)},
          {"pTotalSaldoDevedorAntesProdep", Dinheiro(antes)},
          {"pTotalCreditoPresumidoProdep", Dinheiro(credito)},
          {"pTotalIncentivoProdep", Dinheiro(incentivo)},
          {"pTotalSaldoICMSPAgar", Dinheiro(saldo - RoundValor(incentivo))}};
}

// Without ICMS before the incentive there is no incentive, and nothing to pay.
TValores TRptStatementProdepSEFII::ResumoIncentivo4(const TSomas& somas) const {
  const auto valor = [&](const char* coluna) { return somas.at(coluna); };
  // A failed condition still prints an amount, zero, and not an empty text.
  const auto se = [](bool condicao, double quantia) { return Dinheiro(condicao ? quantia : 0); };
  // The provider's balance only decides here whether there is an incentive and something to pay;
  // the amounts themselves come from the figures below.
  const double saldo = valor("SaldoDevedorICMS");
  // With 500.00 on exits and 120.00 of credit on entries, 380.00 stand before the incentive.
  // Credits of 40.00 and 160.00 make an incentive of 200.00 and leave 180.00 to pay. If the
  // provider's balance isn't above zero, the 380.00 and the two credits still show, but the
  // incentive and the amount to pay are zero.
  const double antes = SemResiduo(valor("SaidasIncentivadasICMS") - valor("EntradasCreditoIncentivado"));
  const double credito_entradas = valor("CreditoPresumidosEntradas"), credito_saidas = valor("CreditoPresumidoSaidas");
  const double incentivo = SemResiduo(credito_entradas + credito_saidas);
  return {{"pTotalEntIncentivados", Dinheiro(valor("EntradasIncentivadas"))},
          {"pTotalEntNaoIncentivados", Dinheiro(FTotalEntradaNIncentivada)},
          {"pTotalEntIncentivadosICMS", Dinheiro(valor("EntradasIncentivadasICMS"))},
          {"pTotalEntNaoIncentivadosICMS", Dinheiro(valor("EntradasNaoIncentivadasICMS"))},
          {"pTotalEntradaCreditoIncent", Dinheiro(valor("EntradasCreditoIncentivado"))},
          {"pTotalSaiNaoIncentivados", Dinheiro(FTotalSaidaNIncentivada)},
          {"pTotalSaiIncentivados", Dinheiro(valor("SaidasIncentivadas"))},
          {"pTotalSaiNaoIncentivadosICMS", Dinheiro(valor("SaidasNaoIncentivadasICMS"))},
          {"pTotalSaiIncentivadosICMS", Dinheiro(valor("SaidasIncentivadasICMS"))},
          {"pTotalSaldoDevedorICMS", se(saldo > 0, saldo)},
          {"pTotalCreditoPresumidoEnt", se(antes > 0, credito_entradas)},
          {"pTotalCreditoPresumidoSai", se(antes > 0, credito_saidas)},
          {"pTotalIncentivadoProdep", se(saldo > 0 && antes > 0, incentivo)},
          {"pTotalICMSAntesProd", se(antes > 0, antes)},
          {"pTotalIcmsPagar", se(saldo > 0 && antes > 0, SemResiduo(antes - incentivo))}};
}

ReportClass<TRptStatementProdepSEFII> FClassDll;

}  // namespace RptStatementProdepSEFII
