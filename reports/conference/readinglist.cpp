/*
 * Prints each row of the selection while summing its amounts and taxes, and closes a group with
 * its totals as soon as the next row belongs to another one. ImprimirLeitura adds to FTotais and
 * FTaxas; ImprimirTotais shows both and empties them for the next group. A group is a company, an
 * establishment and a date or printer, so rows of one group must be adjacent or it is totalled in
 * pieces. FOrdem has to be set before the walk, since Grupo and DescreverTotal depend on it.
 */
#include "reports/conference/readinglist.h"

namespace {

constexpr int kTaxas = 10, kTituloTotal = 13, kFim = 14, kTitulos = 16, kTitulosTaxas = 17;

}  // namespace

void TListaLeituras::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  FOrdem = StrToInt(RepParam("oStep_1"));
  FTotais.clear();
  FTaxas = {};
  TnCabecalhoRelatorio cabecalho(Relatorio(), {.Secoes = {8, 8}, .Abaixo = [this] { RepPrintSections(config_.Cabecalho); }});
  std::string empresa;
  for (selecao.First(); !selecao.Eof();) {
    const TGrupo grupo = Grupo();
    if (grupo.Empresa != empresa) {
      // A company has pages of its own, numbered from 1.
      if (!empresa.empty()) {
        RepEndOfPage(true);
        Relatorio().SetPageNo(0);
      }
      empresa = grupo.Empresa;
      MostrarEmpresa(StrToInt(empresa));
      cabecalho.Executar(StrToInt(empresa));
    }
    ImprimirLeitura();
    // Taken before Next(), because DescreverTotal reads the current row and the cursor then leaves
    // the group.
    const std::string total = DescreverTotal();
    Relatorio().CSLShowProgress(selecao);
    selecao.Next();
    if (selecao.Eof() || Grupo() != grupo) ImprimirTotais(total);
  }
}

TListaLeituras::TGrupo TListaLeituras::Grupo() const {
  const TnClientDataSet& selecao = DataSetSelecao();
  return {selecao["CODIGOEMPRESA"].AsString(), selecao["CODIGOESTAB"].AsString(),
          selecao[FOrdem == PorData ? "DATALCTOFIS" : "CODIGOIMPRESSORAFISCAL"].AsString()};
}

std::string TListaLeituras::DescreverTotal() const {
  const TnClientDataSet& selecao = DataSetSelecao();
  if (FOrdem == PorData) return "Total em " + selecao["DATALCTOFIS"].AsString();
  return "Total da Impressora Fiscal: " + FormatFloat("000", selecao["CODIGOIMPRESSORAFISCAL"].AsFloat()) + " " +
         selecao["DESCRIMPRESSORAFISCAL"].AsString();
}

// The head office, for the page header.
void TListaLeituras::MostrarEmpresa(int empresa) const {
  const auto matriz = ExecutarSQL(
      "select E.*, TL.DESCRTIPOLOGRAD from ESTAB E left join TIPOLOGRADOURO TL on TL.CODIGOTIPOLOGRAD = E.CODIGOTIPOLOGRAD"
      " where E.CODIGOEMPRESA = :pCodigoEmpresa and E.CODIGOESTAB = 1",
      {empresa});
  const auto campo = [&](const char* coluna) { return matriz[coluna].AsString(); };
  const std::string inscricao = campo("INSCRESTAD");
  RepParam("pCNPJ", FormatarInscrEstab(matriz["TIPOINSCR"], matriz["INSCRFEDERAL"]));
  // Nine zeros, with or without dots, stand for no registration and print as blank.
  RepParam("pInscricao", inscricao == "000000000" || inscricao == "000.000.000" ? "" : inscricao);
  // Without a head office row the separators alone would print as an address.
  RepParam("pEndereco", matriz.IsEmpty() ? ""
                                         : campo("DESCRTIPOLOGRAD") + " " + campo("ENDERECOESTAB") + " " + campo("NUMENDERESTAB") + " - " +
                                               campo("COMPLENDERESTAB"));
}

void TListaLeituras::ImprimirLeitura() {
  std::vector<Currency> valores;
  for (const auto coluna : config_.Somas) valores.push_back(DataSetSelecao()[coluna].AsCurrency());
  // Runs before the row prints, so that what it shows is in place by then. Its amounts go behind
  // the sums: with two columns in Somas, its first amount becomes FTotais[2], shown as T3.
  const std::vector<Currency> outros = CompletarLeitura();
  valores.insert(valores.end(), outros.begin(), outros.end());
  // Makes room at the first reading of a group, when FTotais is empty. The readings of a group
  // must give equally many amounts, as a shorter list would cut totals off.
  FTotais.resize(valores.size());
  for (std::size_t i = 0; i < valores.size(); ++i) FTotais[i] += valores[i];

  if (config_.MedirLinhas) ReservarLugar();
  const TnClientDataSet& selecao = DataSetSelecao();
  const TTaxasLeitura taxas =
      FConsultaTaxas.Ler(selecao["CODIGOEMPRESA"].Value(), selecao["CODIGOESTAB"].Value(), selecao[config_.Tabela.Chave].Value());
  ImprimirJuntas(config_.Linha, !taxas.Vazias());
  // A group without taxes leaves its description here, and the tax lines of a reading must not
  // carry it.
  RepParam("pDescrTotal", "");
  ImprimirTaxas(*this, {.Secao = kTaxas, .Juntas = true}, taxas);
  FTaxas.Somar(taxas);
}

void TListaLeituras::ImprimirTotais(const std::string& descricao) {
  RepParam("pDescrTotal", descricao);
  ReservarLugar();
  ImprimirJuntas({kFim, kTituloTotal, kTitulos}, true);
  for (std::size_t i = 0; i < FTotais.size(); ++i) RepParam("T" + std::to_string(i + 1), Dinheiro(FTotais[i]));
  ImprimirJuntas(config_.Totais);
  ImprimirSeCouber(config_.FimTotais);
  if (!FTaxas.Vazias()) {
    ImprimirComSeguinte(kTitulosTaxas);
    RepParam("pDescrTotal", "");
    ImprimirTaxas(*this, {.Secao = kTaxas, .Juntas = true}, FTaxas);
  }
  ImprimirSeCouber(kFim);
  FTotais.clear();
  FTaxas = {};
}

void TListaLeituras::ReservarLugar() const { QuebrarSeNaoCouber({{config_.Medida, 3}}); }

void TListaLeituras::ImprimirJuntas(const std::vector<int>& secoes, bool com_seguinte) const {
  for (const int secao : secoes) ImprimirComSeguinte(secao);
  // With com_seguinte the sections stay pending, so the caller must print something after them.
  if (!com_seguinte) Relatorio().ImprimirPendentes();
}
