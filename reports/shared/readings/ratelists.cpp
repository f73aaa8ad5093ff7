/*
 * Reads tax amounts by rate, merges them into totals and prints the ICMS and ISS lists side by
 * side. LerTaxas makes a list from a query, Somar adds such lists to a total, and ImprimirTaxas
 * pairs the two lists by position, not by rate.
 */
#include "reports/shared/readings/ratelists.h"

namespace {

void SomarLista(std::vector<TTaxaLeitura>& total, const std::vector<TTaxaLeitura>& parcela) {
  for (const TTaxaLeitura& taxa : parcela) {
    // The binary search needs the total in order of rate, which inserting at the found place
    // keeps: 12 goes between 7 and 18. The list being added may have any order.
    const auto lugar = std::lower_bound(total.begin(), total.end(), taxa, [](const auto& a, const auto& b) { return a.Aliquota < b.Aliquota; });
    if (lugar == total.end() || lugar->Aliquota != taxa.Aliquota) {
      total.insert(lugar, taxa);
    } else {
      lugar->Base += taxa.Base;
      lugar->Valor += taxa.Valor;
    }
  }
}

void Preencher(const TnrwBaseDll& report, const std::vector<TTaxaLeitura>& taxas, std::size_t linha, const std::array<const char*, 3>& nomes) {
  const bool ha = linha < taxas.size();
  const std::array valores = ha ? std::array{taxas[linha].Aliquota, taxas[linha].Base, taxas[linha].Valor} : std::array<Currency, 3>{};
  // Past the end of a list the columns are emptied rather than shown as zero.
  for (std::size_t i = 0; i < nomes.size(); ++i) report.RepParam(nomes[i], ha ? Dinheiro(valores[i]) : "");
}

}  // namespace

void TTaxasLeitura::Somar(const TTaxasLeitura& parcela) {
  SomarLista(ICMS, parcela.ICMS);
  SomarLista(ISS, parcela.ISS);
}

// Keeps the rows as they come, without sorting or merging equal rates; adding the list to an empty
// total does both.
std::vector<TTaxaLeitura> LerTaxas(TnClientDataSet rows, std::string_view imposto) {
  const std::string nome(imposto);
  std::vector<TTaxaLeitura> taxas;
  for (rows.First(); !rows.Eof(); rows.Next())
    taxas.push_back({rows["ALIQ" + nome].AsCurrency(), rows["BASECALCULO" + nome].AsCurrency(), rows["VALOR" + nome].AsCurrency()});
  return taxas;
}

void ImprimirTaxas(const TnrwBaseDll& report, int secao, const TTaxasLeitura& taxas) {
  // The longer list sets the count: three ICMS rates and one ISS rate make three lines.
  for (std::size_t linha = 0; linha < std::max(taxas.ICMS.size(), taxas.ISS.size()); ++linha) {
    Preencher(report, taxas.ISS, linha, {"pAliqiss", "pBaseiss", "pValoriss"});
    Preencher(report, taxas.ICMS, linha, {"pAliqicms", "pBasecalculoicms", "pValoricms"});
    report.RepPrintSection(secao);
  }
}
