// Group breaks, formulas, code lists, periods and amounts in words.
#include <gtest/gtest.h>

#include <limits>

#include "platform/apphelpers/amountwords.h"
#include "platform/apphelpers/companies.h"
#include "platform/apphelpers/periods.h"
#include "platform/rtl/object.h"
#include "platform/taxrules/accountformula.h"
#include "platform/taxrules/cfop.h"
#include "platform/taxrules/cfoplists.h"
#include "platform/taxrules/cstlists.h"
#include "platform/taxrules/formula.h"
#include "platform/taxrules/periodcolumns.h"
#include "platform/taxrules/quebra.h"

// Checks the helpers behind tax reports: group breaks with totals, formulas over fields or account
// balances, code lists, periods, formatted registration numbers and amounts in words. Records are
// put into data sets in memory, whose fields the helpers read from the current row. TnQuebra needs
// its totals and breaks set up before the loop, then IniciarBloco before and FinalizarBloco after
// the printing of each row. The other helpers are plain calls, mostly checked against tables of
// cases.
TEST(Quebra, TotalsComeInnermostFirstWhileTheirLastRowIsCurrent) {
  TnClientDataSet rows({{"Grupo", ftInteger}, {"Item", ftString}, {"Valor", ftCurrency}, {"Peso", ftFloat}});
  rows.AppendRecord({1, "a", 0.1, 0.1});
  rows.AppendRecord({1, "a", 0.2, 0.2});  // as floating numbers these make a hair more than 0,3
  rows.AppendRecord({1, "b", 4, 0.000001});
  rows.AppendRecord({2, "b", 8, 0});  // the same item in another group is another item
  std::string log;
  std::vector<double> weights;
  TnQuebra quebra(rows);
  // In the log "<" with level and text opens a group, a dot is a row, and title, item, sum and ">"
  // close the group.
  quebra.OnCabecalho = [&](const std::string& text, int level) { log += "<" + std::to_string(level) + text; };
  quebra.OnTotal = [&](const TQuebraTotal& total) {
    // Reading the item here shows that the current row is still the last one of the group, not the
    // first of the next.
    log += total.Titulo + rows["Item"].AsString() + FloatToStr(total.Somas[0].AsFloat()) + (total.QuebraPagina ? "!" : "") + ">";
    weights.push_back(total.Quantidades[0]);
  };
  quebra.AddTotalizador(rows["Valor"]);
  quebra.AddQuantidade(rows["Peso"]);
  quebra.AddQuebra("G", rows["Grupo"]);
  // The function supplies the text of the heading, "a" or "b", while the total keeps the title
  // "I".
  quebra.AddQuebra("I", rows["Item"], [&] { return rows["Item"].AsString(); });
  // Just the totals of this field ask for a new page, marked "!" in the log.
  quebra.SetFieldQuebraPagina(rows["Grupo"]);
  for (rows.First(); !rows.Eof(); rows.Next()) {
    quebra.IniciarBloco();
    log += ".";
    quebra.FinalizarBloco();
  }
  EXPECT_EQ(log, "<0G<1a..Ia0,3><1b.Ib4>Gb4,3!><0G<1b.Ib8>Gb8!>");
  // Inner totals come before that of their group: 0.3 and 0.000001, then 0.300001. They are
  // compared exactly, though 0.1 + 0.2 as plain doubles would not equal 0.3.
  EXPECT_EQ(weights, (std::vector{0.3, 0.000001, 0.300001, 0.0, 0.0}));
}

TEST(Formula, ComputesAndDoesNothingElse) {
  TnClientDataSet row({{"BASE", ftCurrency}, {"Vlr Frete", ftCurrency}});
  row.AppendRecord({200, Variant()});
  // The null freight counts as 0, so this is 200 - 10 * -2,5 = 225. Names ignore case, and one
  // with a blank needs brackets.
  EXPECT_EQ(ExecutarFormula("base - (10 + [Vlr Frete]) * -2,5", row), 225);
  EXPECT_EQ(ExecutarFormula("BASE / 0", row), 0);
  // Equal operators work from left to right: 2 / 2 - 1 = 0. From the right it would be 8 / 2 - 1 =
  // 3.
  EXPECT_EQ(ExecutarFormula("8 / 4 / 2 - 1", row), 0);
  EXPECT_EQ(ExecutarFormula("--0.5 + 0,25", row), 0.75);
  // Nesting this deep must end in an exception and not exhaust the stack, while as many minus
  // signs are still computed. Their number is even, so the 1 keeps its sign.
  const std::string deep(200000, '('), minus(200000, '-');
  EXPECT_EQ(ExecutarFormula(minus + "1", row), 1);
  for (const std::string_view wrong : std::initializer_list<std::string_view>{"", "1 +", "(1", "1 2", "OUTRA", "[BASE", "BASE; delete", deep})
    EXPECT_THROW(ExecutarFormula(wrong, row), Exception) << wrong;
}

TEST(Formula, ReadsBalancesByAccount) {
  TnClientDataSet balances({{"ContaCtb", ftLargeint}, {"Saldo", ftCurrency}});
  balances.AppendRecord({310, 1000.5});
  balances.AppendRecord({311, 200});
  // The balances are looked up by account, so they are put in that order first.
  balances.SetIndexFieldNames("ContaCtb");
  // 1000,5 - 200 / 2 = 900,5. Account 999 has no row and counts as 0.
  EXPECT_EQ(ExecutarFormulaCTB("[310] - [311] / 2 + [999]", balances), 900.5);
  EXPECT_EQ(ExecutarFormulaCTB("", balances), 0);
}

TEST(CodeLists, FindACodeByItsWholeText) {
  EXPECT_EQ(TextoCST(LstCSTCxPIS, "06"), "06 - Operação Tributável a Alíquota Zero");
  // The beginning of "06" is not enough.
  EXPECT_EQ(TextoCST(LstCSTCxPIS, "0"), "");
  EXPECT_EQ(TextoCST(LstCSTCxICMS, "160"), "160 - Estrangeira, Importação Direta - ICMS Cobrado Anteriormente por Substituição Tributária");
  // The same code is unknown to one list and known to the other, so a caller has to choose the
  // right list.
  EXPECT_EQ(TextoCST(LstCSTCxICMS, "340"), "");
  EXPECT_EQ(TextoCST(LstCSTCxICMS_2013, "340"), "340 - Nacional, Conteúdo de Importação Superior a 40% - Isenta");
  EXPECT_TRUE(EhCFOPDaLista("1202001", LstCFOPDevolucao));
  EXPECT_FALSE(EhCFOPDaLista("1102", LstCFOPDevolucao));
}

TEST(Periods, TheOneThatHoldsADate) {
  // The last part of a month takes whatever days remain: the third ten days of January end on the
  // 31st, the second half of February 2024 on the 29th.
  const struct {
    TDateTime date;
    TPeriodicidade kind;
    const char* expected;
  } cases[] = {
      {EncodeDate(2024, 2, 10), TPeriodicidade::Decendio, "01/02/2024 10/02/2024"},
      {EncodeDate(2024, 2, 11), TPeriodicidade::Decendio, "11/02/2024 20/02/2024"},
      {EncodeDate(2024, 1, 31), TPeriodicidade::Decendio, "21/01/2024 31/01/2024"},
      {EncodeDate(2024, 2, 16), TPeriodicidade::Quinzena, "16/02/2024 29/02/2024"},
      {EncodeDate(2024, 2, 29), TPeriodicidade::Mes, "01/02/2024 29/02/2024"},
      {EncodeDate(2024, 8, 15), TPeriodicidade::Trimestre, "01/07/2024 30/09/2024"},
  };
  for (const auto& [date, kind, expected] : cases) {
    const TDatasPeriodo period = DefinirPeriodo(date, kind);
    EXPECT_EQ(DateToStr(period.Inicial) + " " + DateToStr(period.Final), expected);
  }
  EXPECT_EQ(NomeFieldTrimestreAno(EncodeDate(2024, 3, 31)) + NomeFieldTrimestreAno(EncodeDate(2024, 4, 1)), "Trim1_2024Trim2_2024");
  // A number that stands for no kind of period throws, so no unchecked value gets into the
  // enumeration.
  EXPECT_THROW(LerPeriodicidade(6), Exception);
}

TEST(Companies, ANumberOfUnknownKindStaysAsItIs) {
  TnClientDataSet rows({{"TIPO", ftInteger}, {"NUMERO", ftString}});
  // The lowest int, 0 and 4 are no known kinds. They must fall through to the plain number and not
  // be used to look up a format.
  for (const int kind : {std::numeric_limits<int>::min(), 0, 4}) {
    rows.AppendRecord({kind, "12345678901"});
    EXPECT_EQ(FormatarInscrFederal(rows["TIPO"], rows["NUMERO"]), "12345678901");
  }
}

TEST(Companies, TheDigitsOfAnEstablishmentTellAnUnknownKind) {
  // For kinds 0 and 4 the length decides: 11 and 14 digits get a format, 12 stay as they are. Kind
  // 3 formats 12 digits, and kind 2 leaves the same 11 digits alone that kind 0 formats.
  const std::tuple<int, const char*, const char*> cases[] = {{0, "12345678901", "123.456.789-01"},
                                                             {4, "12345678000190", "12.345.678/0001-90"},
                                                             {4, "123456789012", "123456789012"},
                                                             {3, "123456789012", "12.345.67890/12"},
                                                             {2, "12345678901", "12345678901"}};
  TnClientDataSet rows({{"TIPO", ftInteger}, {"NUMERO", ftString}});
  for (const auto& [kind, number, expected] : cases) {
    // The new row becomes the current one, so the fields below read this case.
    rows.AppendRecord({kind, number});
    EXPECT_EQ(FormatarInscrEstab(rows["TIPO"], rows["NUMERO"]), expected);
  }
}

TEST(Valores, PorExtenso) {
  // 119.125 rounds to 13 centavos. An even million takes "DE" before "REAIS", but not when
  // thousands follow. "E" joins a last group such as 1 or 300 to the thousands, though not 345,
  // and 1000 is "MIL" without "UM".
  const std::pair<double, const char*> casos[] = {{0, "ZERO REAIS"},
                                                  {0.01, "UM CENTAVO"},
                                                  {1, "UM REAL"},
                                                  {37.5, "TRINTA E SETE REAIS E CINQUENTA CENTAVOS"},
                                                  {100, "CEM REAIS"},
                                                  {119.125, "CENTO E DEZENOVE REAIS E TREZE CENTAVOS"},
                                                  {1000, "MIL REAIS"},
                                                  {1001, "MIL E UM REAIS"},
                                                  {2300, "DOIS MIL E TREZENTOS REAIS"},
                                                  {21345, "VINTE E UM MIL TREZENTOS E QUARENTA E CINCO REAIS"},
                                                  {1000000, "UM MILHÃO DE REAIS"},
                                                  {2001000, "DOIS MILHÕES E MIL REAIS"},
                                                  {-5, "MENOS CINCO REAIS"}};
  for (const auto& [valor, texto] : casos) EXPECT_EQ(ValorPorExtenso(valor), texto);
}
