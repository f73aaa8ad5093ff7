#include "reports/totals/RptTotalTaxProductPisCofins/RptTotalTaxProductPisCofins.h"

namespace RptTotalTaxProductPisCofins {

// The columns of an item line from left to right. Their titles are the labels Etq + nome.
struct TColunaLancamento {
  const char* nome;
  int opcao = 0;                  // in pGerarDados; 0 is always there
  const char* total = nullptr;    // the label that stands below it in total lines
  const char* grupo = nullptr;    // the tax whose title begins here
  const char* detalhe = nullptr;  // the label of its values, where it isn't EtqDet + nome
};
constexpr TColunaLancamento kColunas[] = {{"NumLcto"},
                                          {"CliFor", 1},
                                          {"DataLcto"},
                                          {"NumNF", 2},
                                          {"Especie", 3},
                                          {"Serie", 4},
                                          {"CodProduto", 5},
                                          {"Referencia", 6},
                                          {"NCM", 7},
                                          {"CFOP", 8},
                                          {"Receita", 0, "EtqTotReceita"},
                                          {"BaseCalc", 0, "EtqTotBaseCalc"},
                                          {"Quantidade"},
                                          {"Frete", 9, "EtqTotFrete"},
                                          {"Despesas", 10, "EtqTotDespesas"},
                                          {"Desconto", 11, "EtqTotDesconto"},
                                          {"PISCST", 0, "EtqTotPISValor", "PIS"},
                                          {"PISAliq"},
                                          {"PISValor"},
                                          {"TipoPIS", 14, nullptr, nullptr, "EtqDetCredDebPIS"},
                                          {"COFINSCST", 0, "EtqTotCOFINSValor", "COFINS"},
                                          {"COFINSAliq"},
                                          {"COFINSValor"},
                                          {"TipoCOFINS", 15, nullptr, nullptr, "EtqDetCredDebCOFINS"},
                                          {"IPICST", 12, "EtqTotIPIValor", "IPI"},
                                          {"IPIValor", 12},
                                          {"STCST", 13, "EtqTotSTValor", "ST"},
                                          {"STValor", 13}};
constexpr int kInicio = 30, kEspaco = 4;

std::string Titulo(const TColunaLancamento& coluna) { return std::string("Etq") + coluna.nome; }

// All that stands at the column's place.
TStrings Etiquetas(const TColunaLancamento& coluna) {
  TStrings nomes = {Titulo(coluna), coluna.detalhe ? coluna.detalhe : std::string("EtqDet") + coluna.nome};
  if (coluna.total) nomes.push_back(coluna.total);
  if (coluna.grupo) nomes.insert(nomes.end(), {std::string("Etq") + coluna.grupo + "Titulo", std::string("Linha") + coluna.grupo});
  return nomes;
}

void TRptTotalTaxProductPisCofins::ConfigurarEtiquetas() {
  if (FModelo == PorProduto) RepObjCaption("etiProduto", "Produto");
  if (FModelo == PorNCM) RepObjCaption("etiProduto", "Classificação Fiscal");
  if (FModelo != Detalhado) return;
  MedirTitulos();
  MostrarColunas();
  VerificarLargura();
  PosicionarColunas();
}

// The title of a tax is as wide as its columns are in the layout. A print moves them, and the next one from the same
// form must not measure that.
void TRptTotalTaxProductPisCofins::MedirTitulos() {
  for (const auto& [imposto, opcao] : {std::pair<std::string, int>("PIS", 14), {"COFINS", 15}}) {
    const auto etiqueta = [&, nome = imposto](const std::string& fim) { return Relatorio().LabelByName("Etq" + fim); };
    if (!FMedidas.contains(imposto)) {
      const TnpqLabel tipo = etiqueta("Tipo" + imposto);
      FMedidas[imposto] = {etiqueta(imposto + "CST").Left(), etiqueta(imposto + "Valor").Left(), tipo.Left() + tipo.Width()};
    }
    const TMedidas& medidas = FMedidas[imposto];
    const int largura = medidas.fim - (GeraDados(opcao) ? medidas.cst : medidas.valor);
    etiqueta(imposto + "Titulo").SetWidth(largura);
    Relatorio().ShapeByName("Linha" + imposto).SetWidth(largura - 6);
  }
}

void TRptTotalTaxProductPisCofins::MostrarColunas() const {
  for (const TColunaLancamento& coluna : kColunas) {
    if (coluna.opcao == 0) continue;
    MostrarObjetos(Etiquetas(coluna), GeraDados(coluna.opcao));
  }
}

void TRptTotalTaxProductPisCofins::VerificarLargura() const {
  constexpr int kLarguraOpcionais = 413;
  int largura = 0;
  for (const TColunaLancamento& coluna : kColunas) {
    if (coluna.opcao == 0 || !GeraDados(coluna.opcao)) continue;
    // IPI and substitution tax have several columns under one title.
    if (coluna.opcao == 12 || coluna.opcao == 13) {
      if (coluna.grupo) largura += Relatorio().LabelByName(std::string("Etq") + coluna.grupo + "Titulo").Width() + kEspaco;
    } else {
      largura += Relatorio().LabelByName(coluna.detalhe ? coluna.detalhe : Titulo(coluna)).Width() + kEspaco;
    }
  }
  if (largura > kLarguraOpcionais)
    throw Exception("Espaço insuficiente para geração dos dados. Selecione menos opções no parâmetro \"Gerar Dados\".");
}

// The visible columns stand side by side.
void TRptTotalTaxProductPisCofins::PosicionarColunas() const {
  int posicao = kInicio;
  for (const TColunaLancamento& coluna : kColunas) {
    const TnpqLabel titulo = Relatorio().LabelByName(Titulo(coluna));
    if (!titulo.Visible()) continue;
    for (const auto& nome : Etiquetas(coluna)) Relatorio().LabelByName(nome).SetLeft(posicao);
    posicao += titulo.Width() + kEspaco;
  }
}

}  // namespace RptTotalTaxProductPisCofins
