// Texts, numbers and dates in the forms that accountants read.
#include <gtest/gtest.h>

#include <cmath>

#include "platform/rtl/object.h"
#include "platform/rtl/text.h"
#include "platform/rtl/variant.h"

// Calls the text, number, date and variant functions directly and compares results with the forms
// used in Brazil: a comma before the decimals, points between thousands, the day before the month.
// Texts are UTF-8 but are counted and cut by characters. Reading is strict: what is malformed or
// out of range throws EConvertError, except in the functions that take a default. A null variant
// reads as zero or as an empty text.
TEST(Text, CountsCharactersNotBytes) {
  EXPECT_EQ(Length("P E R Í O D O    S E M    M O V I M E N T O"), 43);
  EXPECT_EQ(Copy("Ação fiscal", 2, 3), "ção");
  EXPECT_EQ(Copy("Ação", 4, 9), "o");
  EXPECT_EQ(Pos("o", "Ação"), 4);
  EXPECT_EQ(PreencherEsquerda("Ç", 3, "0"), "00Ç");
}

TEST(Text, FoldsAccents) {
  EXPECT_TRUE(SameText("LUCRO Líquido", "lucro LÍQUIDO"));
  // Case is folded, accents are not.
  EXPECT_FALSE(SameText("a", "á"));
  // The division sign lies 32 above the multiplication sign in Latin-1, just as a small letter
  // lies above its capital, so a plain shift of codes would change it.
  EXPECT_EQ(UpperCase("não à toa ÷"), "NÃO À TOA ÷");
  EXPECT_TRUE(ContainsText("Devolução", "ÇÃO"));
}

TEST(Text, SplitsAndJoins) {
  // Blanks stay, and a separator at the end yields an empty last item. An empty text yields no
  // item at all.
  EXPECT_EQ(StrToStrArray("a; b;"), (TStrings{"a", " b", ""}));
  EXPECT_TRUE(StrToStrArray("").empty());
  EXPECT_EQ(LinesText({"a", ""}), "a\r\n\r\n");
  // Line ends of both kinds are read, and the one at the very end starts no further line.
  EXPECT_EQ(TextLines("a\r\n\nb\n"), (TStrings{"a", "", "b"}));
  // After an argument chosen by its index the next one follows on: %.4d takes the 1 behind "maio",
  // and the 7 is left over.
  EXPECT_EQ(Format("%1:s de %0:s %.4d%%", {"maio", 1, 7}), "1 de maio 0001%");
}

TEST(Numbers, RoundHalfAwayFromZeroOnTheDecimalValue) {
  // As a binary number 1.005 lies just below the tie, and rounding it as it is stored would give
  // 1.00.
  EXPECT_EQ(RoundValor(1.005), 1.01);
  EXPECT_EQ(RoundValor(-1.005), -1.01);
  EXPECT_EQ(RoundValor(0.1 + 0.2 + 0.005), 0.31);  // the sum is a hair below the tie
  EXPECT_EQ(RoundValor(1.0049), 1.0);
  EXPECT_EQ(RoundValor(2.5, 0), 3);
  // A result of zero carries no minus sign.
  EXPECT_FALSE(std::signbit(RoundValor(-0.001)));
  // A Currency counts ten-thousandths, so this half unit rounds up to 1.
  EXPECT_EQ(Currency(0.00005).Units(), 1);
}

TEST(Numbers, Masks) {
  const struct {
    // The mask writes the comma for groups and the point for decimals, and the result swaps them.
    // Up to three parts, split by semicolons, serve positive, negative and zero values. The
    // negative part gets no sign of its own: -3 gives "(3,00)".
    const char* mask;
    double value;
    // Quoted text is copied, and the digits fill the places around it from the right: 218 becomes
    // "2.18". An amount that rounds to zero loses its sign.
    const char* text;
  } cases[] = {
      {"#,##0.00", 1234567.885, "1.234.567,89"},
      {"0.00", 12345678901234.56, "12345678901234,56"},
      {"#,##0.00", -0.004, "0,00"},
      {"#,##0.00", -1234.5, "-1.234,50"},
      {"##,###,##0.00", 0.5, "0,50"},
      {"########0.00", 1234, "1234,00"},
      {"#,###", 1102, "1.102"},
      {"#,###", 0, ""},
      {"#,###.0000", 0, ",0000"},
      {"#,###.##", 0, ""},
      {"#,##0.##", 12.5, "12,5"},
      {"#,##0.000###", 1.23456, "1,23456"},
      {"0000", 42, "0042"},
      {"0000", 123456, "123456"},
      {"#, ##0.00", 1234.5, "1.234,50"},
      {"#,##0.00%", 12, "12,00%"},
      {"'0\".\"00'", 1, "0\".\"00"},
      {"0\".\"00", 218, "2.18"},
      {" (0.00)", 3.1, " (3,10)"},
      {"0.00;(0.00)", -3, "(3,00)"},
      {"0.00;(0.00);-", 0, "-"},
      {".00", 0.25, ",25"},
  };
  for (const auto& [mask, value, text] : cases) EXPECT_EQ(FormatFloat(mask, value), text) << mask << " of " << value;
}

TEST(Numbers, ReadStrictly) {
  EXPECT_EQ(StrToFloat("1.234,56"), 1234.56);
  EXPECT_EQ(StrToFloat("1234,56"), 1234.56);
  EXPECT_EQ(StrToFloat("-1.234.567"), -1234567);
  // A point is accepted between groups of three digits and nowhere else. "0.125" has that shape,
  // but no grouped number begins with 0, so it is refused rather than read as 125.
  for (const auto wrong : {"1.5", "1234.567", ",5,5", "", "x", "1,234.56", ".123", "0.125", "-0.125", "012.345,00"})
    EXPECT_THROW(StrToFloat(wrong), EConvertError) << wrong;
  EXPECT_EQ(StrToIntDef(" 12 ", 0), 12);
  EXPECT_EQ(StrToIntDef("12x", 3), 3);
  // A double can't hold these 17 digits exactly, so the number must not pass through one.
  EXPECT_EQ(StrToInt64Def("12345678901234567", 0), 12345678901234567);
  EXPECT_EQ(FloatToStr(1234.5), "1234,5");
  EXPECT_EQ(FloatToStr(0.1 + 0.2), "0,3");
  EXPECT_EQ(FloatToStr(1e20), "100000000000000000000");
}

TEST(Dates, CalendarAndTexts) {
  EXPECT_EQ(DateToStr(TDateTime()), "30/12/1899");
  const TDateTime end = EndOfTheMonth(EncodeDate(2024, 2, 10));
  EXPECT_EQ(end, EncodeDate(2024, 2, 29));  // and no time of day, which would lead into the next day's rows
  // A day that the target month lacks becomes its last day.
  EXPECT_EQ(DateToStr(IncMonth(EncodeDate(2024, 1, 31))), "29/02/2024");
  EXPECT_EQ(DateToStr(IncMonth(EncodeDate(2024, 1, 31), -2)), "30/11/2023");
  EXPECT_THROW(IncMonth(EncodeDate(2024, 1, 31), 2147483647), EConvertError);
  EXPECT_EQ(YearOf(EncodeDate(32767, 12, 31)), 32767);
  // These lie far outside the calendar. NaN needs care, since each comparison with a bound is
  // false for it.
  for (const double far : {1e7 * 2, -1e7 * 2, 1e300, std::nan("")}) EXPECT_THROW(DecodeDate(TDateTime(far)), EConvertError) << far;
  // Counts the calendar months touched, not the time between: two neighbouring days in December
  // and January make 2.
  EXPECT_EQ(MonthsBetween(EncodeDate(2023, 12, 31), EncodeDate(2024, 1, 1)), 2);
  EXPECT_EQ(FormatDateTime(" d \"de\" mmmm \"de\" yyyy", EncodeDate(2024, 3, 1)), " 1 de março de 2024");
  EXPECT_EQ(FormatDateTime("MM/YYYY", end), "02/2024");
  EXPECT_EQ(DateTimeToStr(StrToDate("01/02/2024 13:05")), "01/02/2024 13:05:00");
  EXPECT_EQ(DateToStr(StrToDate("1/2/49")), "01/02/2049");
  for (const auto wrong : {"29/02/2023", "1-2-2024", "", "01/02/2024x", "01/02/202", "01/02/-5", "01/02/2024 24:00", "001/02/2024"})
    EXPECT_THROW(StrToDate(wrong), EConvertError) << wrong;
}

TEST(Variants, NullReadsAsNothing) {
  const Variant null;
  EXPECT_TRUE(null.IsNull());
  EXPECT_EQ(null.AsFloat(), 0);
  EXPECT_EQ(null.AsString(), "");
  EXPECT_EQ(null.AsDateTime(), TDateTime());
  EXPECT_FALSE(Variant("").IsNull());
  EXPECT_THROW(Variant("abc").AsInteger(), EConvertError);
  // This is 2 to the power of 32 plus 1, which would turn into 1 if its upper bits were cut off.
  EXPECT_THROW(Variant("4294967297").AsInteger(), EConvertError);
  EXPECT_EQ(Variant("12345678901234567").AsLargeInt(), 12345678901234567);
  EXPECT_THROW(Variant("99999999999999999999").AsLargeInt(), EConvertError);
  EXPECT_EQ(Variant(1.9).AsLargeInt(), 1);
  // AsLargeInt drops the fraction, while AsWhole refuses a number that has one.
  EXPECT_THROW(Variant(1.9).AsWhole(), EConvertError);
}
