// Group breaks and formulas.
#include <gtest/gtest.h>

#include "platform/rtl/object.h"
#include "platform/taxrules/formula.h"
#include "platform/taxrules/quebra.h"

TEST(Quebra, TotalsComeInnermostFirstWhileTheirLastRowIsCurrent) {
  TnClientDataSet rows({{"Grupo", ftInteger}, {"Item", ftString}, {"Valor", ftCurrency}});
  rows.AppendRecord({1, "a", 1});
  rows.AppendRecord({1, "a", 2});
  rows.AppendRecord({1, "b", 4});
  rows.AppendRecord({2, "b", 8});  // the same item in another group is another item
  std::string log;
  TnQuebra quebra(rows);
  quebra.OnCabecalho = [&](const std::string& text, int level) { log += "<" + std::to_string(level) + text; };
  quebra.OnTotal = [&](const TQuebraTotal& total) {
    log += total.Titulo + rows["Item"].AsString() + FloatToStr(total.Somas[0]) + (total.QuebraPagina ? "!" : "") + ">";
  };
  quebra.AddTotalizador(rows["Valor"]);
  quebra.AddQuebra("G", rows["Grupo"]);
  quebra.AddQuebra("I", rows["Item"], [&] { return rows["Item"].AsString(); });
  quebra.SetFieldQuebraPagina(rows["Grupo"]);
  for (rows.First(); !rows.Eof(); rows.Next()) {
    quebra.IniciarBloco();
    log += ".";
    quebra.FinalizarBloco();
  }
  EXPECT_EQ(log, "<0<1a..Ia3><1b.Ib4>Gb7!><0<1b.Ib8>Gb8!>");
}

TEST(Formula, ComputesAndDoesNothingElse) {
  TnClientDataSet row({{"BASE", ftCurrency}, {"Vlr Frete", ftCurrency}});
  row.AppendRecord({200, Variant()});
  EXPECT_EQ(ExecutarFormula("base - (10 + [Vlr Frete]) * -2,5", row), 225);
  EXPECT_EQ(ExecutarFormula("BASE / 0", row), 0);
  EXPECT_EQ(ExecutarFormula("8 / 4 / 2 - 1", row), 0);
  EXPECT_EQ(ExecutarFormula("--0.5 + 0,25", row), 0.75);
  const std::string deep(200000, '('), minus(200000, '-');
  EXPECT_EQ(ExecutarFormula(minus + "1", row), 1);
  for (const std::string_view wrong : std::initializer_list<std::string_view>{"", "1 +", "(1", "1 2", "OUTRA", "[BASE", "BASE; delete", deep}) EXPECT_THROW(ExecutarFormula(wrong, row), Exception) << wrong;
}
