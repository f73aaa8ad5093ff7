// The month's postings by nature of operation, for each tax that the establishment assesses.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/shared/repeatedst.h"
#include "reports/shared/totalsprovider.h"

namespace RptMapClosingMonthly {

namespace {

// Section numbers of the report layout: one for the column titles, one for a line or total.
constexpr int kTitulos = 30, kLinha = 31;

// Substitution tax has the first three.
constexpr TColuna kValores[] = {
    {"VALORCONTABIL", "R2"}, {"BASEIMPOSTO", "R3"}, {"VALORIMPOSTO", "R4"}, {"ISENTASIMPOSTO", "R5"}, {"OUTRASIMPOSTO", "R6"}};

// Opcao decides whether the block is printed, Imposto is what the provider is asked for. They
// differ for substitution tax, which prints when ICMS is in force but asks for kSubTribut.
struct TTotalNatureza {
  int Opcao;  // must be in force
  int Imposto;
  const char *Nome, *Sigla;
};
constexpr TTotalNatureza kTotais[] = {{kICMS, kICMS, "ICMS", "ICMS"},
                                      {kISSQN, kISSQN, "ISSQN", "ISSQN"},
                                      {kIPI, kIPI, "IPI", "IPI"},
                                      {kICMS, kSubTribut, "SUBSTITUIÇÃO TRIBUTÁRIA", "ST"}};

// Substitution tax gets blank texts for the last two labels, because ImprimirTotal then passes
// just the first three columns of kValores.
TTitulos Titulos(const TTotalNatureza& total, const std::string& subtitulo, bool entradas) {
  const std::string imposto = std::string(" ") + total.Sigla;
  const bool com_isentas = total.Imposto != kSubTribut;
  return {kTitulos,
          {{"RSubTitulo", subtitulo},
           {"CTipo", entradas ? "Entrada" : "Saída"},
           {"Etiqueta110", "Vlr Contábil"},
           {"etqBase", "Base" + imposto},
           {"etqValor", "Valor" + imposto},
           {"etqIsentas", com_isentas ? "Isentas" + imposto : ""},
           {"etqOutras", com_isentas ? "Outras" + imposto : ""}}};
}

// A code without a sub-code may be listed by its four digits.
std::string DescricaoCFOP(TnClientDataSet& naturezas, std::string codigo) {
  // The search needs naturezas indexed by CODIGOCFOP, which ImprimirTotal sets beforehand. Code
  // 1102000 is tried as it stands, and if missing, again as 1102.
  bool existe = naturezas.FindKey({codigo});
  if (!existe && codigo.ends_with("000")) {
    codigo = QuatroDigitos(codigo);
    existe = naturezas.FindKey({codigo});
  }
  // The cursor stands on the nature's row only after a successful search, so an unknown code gets
  // no description. It is still printed, shortened if the second search was tried.
  return FormatarCFOP(codigo) + "  " + (existe ? naturezas["DESCRCFOP"].AsString() : "");
}

// Operation 11407 repeats lines of 11403. Its row keeps what that of 11403 for the same nature doesn't have.
void DescontarSTRepetida(TnClientDataSet& linhas) {
  // A second dataset with its own index and range drives the loop, so that searching, editing and
  // deleting in linhas doesn't disturb it.
  TnClientDataSet originais = CloneCDS(linhas);
  originais.SetIndexFieldNames("CODIGOOPERACAOFIS");
  originais.SetRange({kOperacaoST});
  // The index has to list the same three columns, in the same order, as the values given to
  // FindKey below.
  linhas.SetIndexFieldNames("ORIGEM;CODIGOCFOP;CODIGOOPERACAOFIS");
  for (; !originais.Eof(); originais.Next()) {
    if (!linhas.FindKey({originais["ORIGEM"].Value(), originais["CODIGOCFOP"].Value(), kOperacaoSTRepetida})) continue;
    Currency resto;
    linhas.Edit();
    for (const auto coluna : {"VALORCONTABIL", "BASEIMPOSTO", "VALORIMPOSTO"}) {
      // With 100 in 11403, a value of 130 in 11407 leaves 30, and a value of 80 leaves zero, not
      // -20.
      const Currency valor = std::max(linhas[coluna].AsCurrency() - originais[coluna].AsCurrency(), Currency());
      linhas[coluna].SetValue(valor);
      resto += valor;
    }
    linhas.Post();
    // None of the three remainders is negative, so a sum of zero means that nothing is left in any
    // column.
    if (resto == Currency()) linhas.Delete();
  }
}

// The lines of the entries, or of the exits, and their total.
void ImprimirOrigem(TMapa& mapa, TnClientDataSet& linhas, TnClientDataSet& naturezas, std::span<const TColuna> colunas) {
  // Copied before the loop, since the field changes with the cursor. The rows must be ordered by
  // origin, and the function leaves linhas on the first row of the next origin or at the end.
  const std::string origem = linhas["ORIGEM"].AsString();
  TSomaColunas total(colunas);
  // ICMS and ISS together has rows of its own, but is one of the two. Operations of substitution tax stay apart.
  const auto linha = [&] {
    return std::tuple(linhas["ORIGEM"].AsString(), linhas["CODIGOCFOP"].AsString(), linhas.FindField("CODIGOOPERACAOFIS").AsInteger());
  };
  while (!linhas.Eof() && linhas["ORIGEM"].AsString() == origem) {
    const auto atual = linha();
    TSomaColunas valores(colunas);
    // Adjacent rows with the same origin, nature and operation become one line. The first row
    // always matches itself, so the outer loop always moves on.
    for (; !linhas.Eof() && linha() == atual; linhas.Next()) valores += TSomaColunas(colunas, linhas);
    mapa.Impressora.ImprimirSomas(DescricaoCFOP(naturezas, std::get<1>(atual)), kLinha, valores);
    total += valores;
  }
  mapa.Impressora.ImprimirLinhaEmBranco();
  const std::string movimento = origem == "A" ? "Entradas" : "Saídas";
  mapa.Impressora.ImprimirSomas("Total das " + movimento + " do Período de " + TextoDatas(mapa.FDataInicial, mapa.FDataFinal), kLinha, total);
}

void ImprimirTotal(TMapa& mapa, const TTotalNatureza& total) {
  TnDMPowerParam& provedor = mapa.Provedor("TkTaxDPListarLctoFisTotal");
  PedirTotais(provedor, {.DataInicial = mapa.FDataInicial,
                         .DataFinal = mapa.FDataFinal,
                         .TipoTotal = "4",
                         .Impostos = {total.Imposto},
                         .Entradas = true,
                         .Saidas = true});
  provedor.SetParam("pControleDados", 1);
  provedor.Executar(mapa.FCodigoEmpresa, mapa.FCodigoEstab, mapa.FDataInicial, mapa.FDataFinal);
  TnClientDataSet& linhas = provedor.FindComponent("cdsTotal");
  // The bounds are inclusive and take in both 11403 and 11407, which DescontarSTRepetida pairs.
  linhas.SetFilter(total.Imposto == kSubTribut ? "CodigoOperacaoFis >= 11396 and CodigoOperacaoFis <= 11421" : "");
  // Tested after the filter and before IniciarBloco, so a tax without lines opens no block.
  if (linhas.IsEmpty()) return;
  ExpandirCFOP(linhas);
  if (total.Imposto == kSubTribut) DescontarSTRepetida(linhas);
  // Replaces the index left by DescontarSTRepetida. ImprimirOrigem needs the rows of an origin,
  // and within it of a nature, side by side.
  linhas.SetIndexFieldNames("ORIGEM;CODIGOCFOP");
  TnClientDataSet& naturezas = provedor.FindComponent("cdsCFOP");
  naturezas.SetIndexFieldNames("CODIGOCFOP");

  const std::string subtitulo = Format("TOTAIS %s POR NATUREZA", {total.Nome});
  mapa.Impressora.IniciarBloco(subtitulo);
  // There is no Next here because ImprimirOrigem advances the cursor past its origin. A month with
  // entries and exits takes two passes, each with its own titles.
  for (linhas.First(); !linhas.Eof();) {
    mapa.Impressora.IniciarTabela(Titulos(total, subtitulo, linhas["ORIGEM"].AsString() == "A"));
    ImprimirOrigem(mapa, linhas, naturezas, std::span(kValores).first(total.Imposto == kSubTribut ? 3 : 5));
  }
  mapa.Impressora.FinalizarBloco();
}

}  // namespace

void ImprimirTotaisNatureza(TMapa& mapa) {
  if (!mapa.FImprimirTotalNatureza) return;
  for (const TTotalNatureza& total : kTotais)
    if (mapa.Opcao(total.Opcao)) ImprimirTotal(mapa, total);
}

}  // namespace RptMapClosingMonthly
