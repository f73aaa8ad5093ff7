// ICMS of RO, behind the assessment: stock, complementary information, and the credits taken in advance.
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

namespace {

void ImprimirEstoque(TMapa& mapa, TnClientDataSet& linhas) {
  // Titles and lines share this section, so the label changes below affect both.
  constexpr int kLinha = 23;
  // The dates are printed as text, and the other columns take the default form of a value. The
  // order matches the six titles further down.
  constexpr TColuna kColunas[] = {{"DATAINVINICIAL", "R1", TForma::Texto}, {"VLRINICIALTRIBUTAR", "R2"}, {"VLRINICIALOUTRASISENTAS", "R3"},
                                  {"DATAINVFINAL", "R4", TForma::Texto},   {"VLRFINALTRIBUTAR", "R5"},   {"VLRFINALOUTRASISENTAS", "R6"}};
  if (linhas.IsEmpty()) return;
  // Its titles need other widths than the lines that this section has elsewhere.
  TnrwReport& relatorio = mapa.Impressora.Relatorio();
  // Names each label that is changed below. One changed but not listed would keep its new place in
  // later blocks that use the section.
  const TScopedValores do_layout(relatorio, {"Etiqueta142", "Etiqueta93", "Etiqueta92", "Etiqueta91", "Etiqueta90", "Etiqueta138"});
  // Sets place and width together. Etiqueta142 and Etiqueta91 change only their width, so they do
  // without it.
  const auto mover = [&](const char* etiqueta, int esquerda, int largura) {
    relatorio.LabelByName(etiqueta).SetLeft(esquerda);
    relatorio.LabelByName(etiqueta).SetWidth(largura);
  };
  relatorio.LabelByName("Etiqueta142").SetWidth(70);
  mover("Etiqueta93", 100, 100);
  mover("Etiqueta92", 150, 200);
  relatorio.LabelByName("Etiqueta91").SetWidth(70);
  mover("Etiqueta90", 530, 100);
  mover("Etiqueta138", 585, 200);
  mapa.Impressora.IniciarBloco("ESTOQUE/INVENTÁRIO", {.Secao = kLinha,
                                                      .Valores = {"Data Inicial", "Valor Ini. Trib.", "Valor Ini. Outras/Isentas", "Data Final",
                                                                  "Valor Fin. Trib.", "Valor Fin. Outras/Isentas"}});
  // Has to print while do_layout is alive, for the lines to stand under the titles as placed
  // above.
  mapa.Impressora.ImprimirTabela(kLinha, linhas, kColunas);
  mapa.Impressora.FinalizarBloco();
}

void ImprimirInformacoesComplementares(TMapa& mapa, TnClientDataSet& linhas) {
  constexpr int kLinha = 17;
  // Ahead of the label change and the block, so that no rows means no title and no change of
  // layout.
  if (linhas.IsEmpty()) return;
  TnrwReport& relatorio = mapa.Impressora.Relatorio();
  const TScopedValores do_layout(relatorio, {"Etiqueta4"});
  relatorio.LabelByName("Etiqueta4").SetWidth(35);
  mapa.Impressora.IniciarBloco("INFORMAÇÕES COMPLEMENTARES",
                               {.Secao = kLinha, .Valores = {"Operação", "Receita", "Valor Total", "Incentivo Fiscal", "Débito ICMS"}});
  // Printed line by line because the first column joins two fields: operation 12 with the
  // description Venda becomes "12 - Venda".
  for (linhas.First(); !linhas.Eof(); linhas.Next())
    mapa.Impressora.ImprimirValores(
        kLinha, {linhas["OPERACAO"].AsString() + " - " + linhas["DESCRICAO"].AsString(), linhas["RECEITA"].AsString(),
                 Dinheiro(linhas["VALOR"].AsFloat()), Dinheiro(linhas["INCENTFIS"].AsFloat()), Dinheiro(linhas["DEBITOICMS"].AsFloat())});
  mapa.Impressora.FinalizarBloco();
}

// Unlike the two blocks before it, this one does not turn away an empty dataset: the block is
// started and closed either way.
void ImprimirCreditoAntecipado(TMapa& mapa, TnClientDataSet& linhas) {
  constexpr int kLinha = 43;
  mapa.Impressora.IniciarBloco("CRÉDITO FISCAL ANTECIPADO", {.Secao = kLinha, .Valores = {"Operação", "Documento", "Valor Doc.", "Parcela"}});
  // The instalment is padded to two digits, so 3 prints as "03" and 12 as "12".
  for (linhas.First(); !linhas.Eof(); linhas.Next())
    mapa.Impressora.ImprimirValores(kLinha, {linhas["operacao"].AsString() + " - " + linhas["Descricao"].AsString(), linhas["documento"].AsString(),
                                             Dinheiro(linhas["Valor"].AsFloat()), Format("%.2d", {linhas["parcela"].AsInteger()})});
  mapa.Impressora.FinalizarBloco();
}

}  // namespace

// All three blocks read from the one provider that the caller has already run. Each ends its own
// block, so none relies on the one before having printed.
void ImprimirComplementosRO(TMapa& mapa, TnDMPowerParam& provedor) {
  ImprimirEstoque(mapa, provedor.FindComponent("cdsEstoque"));
  ImprimirInformacoesComplementares(mapa, provedor.FindComponent("cdsInfCompl"));
  ImprimirCreditoAntecipado(mapa, provedor.FindComponent("cdsCredFisAnt"));
}

}  // namespace RptMapClosingMonthly
