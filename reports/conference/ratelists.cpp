/*
 * Reads the ICMS and ISS rates of a reading, adds such lists up rate by rate, and prints them side
 * by side. TConsultaTaxas builds one query for each tax and runs both for every reading.
 * ImprimirTaxas then pairs the lists by position, not by rate.
 */
#include "reports/conference/ratelists.h"

namespace {

void SomarLista(std::vector<TTaxaLeitura>& total, const std::vector<TTaxaLeitura>& parcela) {
  for (const TTaxaLeitura& taxa : parcela) {
    // The search needs total in ascending order, which inserting at the found place keeps; parcela
    // may come in any order, and the queries give it descending. With 7 and 18 in total, a 12 goes
    // between them, while another 18 adds to the base and value there.
    const auto lugar = std::lower_bound(total.begin(), total.end(), taxa, [](const auto& a, const auto& b) { return a.Aliquota < b.Aliquota; });
    if (lugar == total.end() || lugar->Aliquota != taxa.Aliquota) {
      total.insert(lugar, taxa);
    } else {
      lugar->Base += taxa.Base;
      lugar->Valor += taxa.Valor;
    }
  }
}

struct TColunasTaxa {
  // In the order rate, base, value, as Preencher fills them.
  std::array<const char*, 3> Nomes;
  bool Zeros;
};

void Preencher(const TnrwBaseDll& report, const std::vector<TTaxaLeitura>& taxas, std::size_t linha, const TColunasTaxa& colunas) {
  const bool ha = linha < taxas.size();
  const std::array valores = ha ? std::array{taxas[linha].Aliquota, taxas[linha].Base, taxas[linha].Valor} : std::array<Currency, 3>{};
  // Past the end of a list the columns are set to empty text, which also clears the values of the
  // line before.
  for (std::size_t i = 0; i < valores.size(); ++i)
    report.RepParam(colunas.Nomes[i], ha && (colunas.Zeros || valores[i] != Currency()) ? Dinheiro(valores[i]) : "");
}

std::string SQLTaxas(const TTabelaLeituras& tabela, const std::string& imposto) {
  // For kLeiturasECF and ICMS this reads ALIQICMS, BASECALCULOICMS and VALORICMS from
  // LCTOFISSAIECFICMS. LerTaxas takes the columns by position.
  return "select ALIQ" + imposto + ", BASECALCULO" + imposto + ", VALOR" + imposto + " from " + tabela.Nome + imposto +
         " where CODIGOEMPRESA = :pCodigoEmpresa and " + tabela.Chave + " = :pChave" + (tabela.PorEstab ? " and CODIGOESTAB = :pCodigoEstab" : "") +
         " order by 1 desc";
}

std::vector<TTaxaLeitura> LerTaxas(TConsulta& consulta, const std::vector<Variant>& valores) {
  consulta.Executar(valores);
  std::vector<TTaxaLeitura> taxas;
  for (; !consulta.Eof(); consulta.Next())
    taxas.push_back({consulta.Fields(0).AsCurrency(), consulta.Fields(1).AsCurrency(), consulta.Fields(2).AsCurrency()});
  return taxas;
}

}  // namespace

void TTaxasLeitura::Somar(const TTaxasLeitura& parcela) {
  SomarLista(ICMS, parcela.ICMS);
  SomarLista(ISS, parcela.ISS);
}

TConsultaTaxas::TConsultaTaxas(const TTabelaLeituras& tabela)
    : FPorEstab(tabela.PorEstab), curICMS(SQLTaxas(tabela, "ICMS")), curISS(SQLTaxas(tabela, "ISSQN")) {}

TTaxasLeitura TConsultaTaxas::Ler(const Variant& empresa, const Variant& estab, const Variant& chave) {
  // The values follow the order of the parameters in SQLTaxas: company, key, then the
  // establishment where the table has one.
  std::vector<Variant> valores = {empresa, chave};
  if (FPorEstab) valores.push_back(estab);
  return {LerTaxas(curICMS, valores), LerTaxas(curISS, valores)};
}

void ImprimirTaxas(const TnrwBaseDll& report, const TLinhaTaxas& linha, const TTaxasLeitura& taxas) {
  // The longer list decides: three ICMS rates and one ISS rate give three lines, the last two with
  // empty ISS columns.
  const auto linhas = static_cast<std::size_t>(taxas.Linhas());
  for (std::size_t i = 0; i < linhas; ++i) {
    Preencher(report, taxas.ISS, i, {{"pAliqiss", "pBaseiss", "pValoriss"}, linha.ZerosISS});
    Preencher(report, taxas.ICMS, i, {{"pAliqicms", "pBasecalculoicms", "pValoricms"}, linha.ZerosICMS});
    if (linha.Medida > 0) report.QuebrarSeNaoCouber({{linha.Medida}}, linha.Fim);
    // The last line prints plainly, as no further rate has to stay with it.
    if (linha.Juntas && i + 1 < linhas) report.ImprimirComSeguinte(linha.Secao);
    else report.RepPrintSection(linha.Secao);
  }
}
