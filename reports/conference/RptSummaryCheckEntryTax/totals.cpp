/*
 * Gathers and prints the tax amounts of the summary's total blocks. Ler turns the mapped fields
 * into a record, Somar adds records up, and ImprimirTotal prints one below the titles that
 * AbrirTotais has provided, so a block is opened before its lines.
 */
#include "reports/conference/RptSummaryCheckEntryTax/totals.h"

namespace RptSummaryCheckEntryTax {

namespace {

constexpr std::pair<int, const char*> kDescricoes[] = {
    {kICMS, "ICMS"},
    {kISSQN, "ISS"},
    {kIPI, "IPI"},
    {kFunRural, "FunRural"},
    {kComplementar, "Complementar"},
    {kSubTribut, "Subst. Trib."},
    {kPisCofins, "PIS/Outro"},
    {kCOFINS, "COFINS/Outro"},
    {kVrAdicional, "Vr Adicional"},
};

}  // namespace

void TRecTotal::Somar(const TRecTotal& parcela) {
  ValorContabil += parcela.ValorContabil;
  BaseImposto += parcela.BaseImposto;
  ValorImposto += parcela.ValorImposto;
  IsentasImposto += parcela.IsentasImposto;
  OutrasImposto += parcela.OutrasImposto;
  // Counts the calls, not the Contador of the added record: adding one that already holds 3 lines
  // raises this by 1.
  ++Contador;
}

TRecTotal TMapRecTotal::Ler() const {
  // Five values for six members: Contador keeps its default of 0.
  return {VALORCONTABIL.AsCurrency(), BASEIMPOSTO.AsCurrency(), VALORIMPOSTO.AsCurrency(), ISENTASIMPOSTO.AsCurrency(), OUTRASIMPOSTO.AsCurrency()};
}

std::string GetDescricaoImposto(int tipo_imposto) {
  for (const auto& [tipo, descricao] : kDescricoes)
    if (tipo == tipo_imposto) return descricao;
  // A type without an entry leaves the RTipo column empty.
  return "";
}

std::string FormatValor(double valor) { return Dinheiro(valor, 1'000'000); }

void AbrirTotais(const TnrwBaseDll& report, const std::string& titulo, bool com_regra) {
  report.RepParam("CTexto", titulo);
  // The tests stop at the first that is true, so a page already broken is not measured again. A
  // count of 0 takes the rule out of the height when none is asked for.
  if (report.Relatorio().FimPaginaPendente() || report.QuebrarSeNaoCouber({{kMedidaDeLinha}}) ||
      report.QuebrarSeNaoCouber({{kSeparador}, {kTitulosTotais}, {kRegra, com_regra ? 1 : 0}, {kTotal}}))
    return;
  report.RepPrintSections({kSeparador, kTitulosTotais});
  if (com_regra) report.RepPrintSection(kRegra);
}

void ImprimirTotal(const TnrwBaseDll& report, const std::string& descricao, int tipo_imposto, const TRecTotal& total, bool so_valor) {
  if (total.ValorContabil + total.BaseImposto + total.ValorImposto + total.IsentasImposto + total.OutrasImposto == Currency()) return;
  // With so_valor the other four columns are set to empty text instead of being skipped, so no
  // amount of an earlier line stays in them.
  const auto valor = [&](Currency quantia) { return so_valor ? "" : Dinheiro(quantia); };
  report.RepParam("RTexto", descricao);
  report.RepParam("RTipo", GetDescricaoImposto(tipo_imposto));
  report.RepParam("RValorContabil", valor(total.ValorContabil));
  report.RepParam("RBaseCalculo", valor(total.BaseImposto));
  report.RepParam("RValor", Dinheiro(total.ValorImposto));
  report.RepParam("RIsentas", valor(total.IsentasImposto));
  report.RepParam("ROutras", valor(total.OutrasImposto));
  report.RepPrintSection(kTotal);
}

}  // namespace RptSummaryCheckEntryTax
