/*
 * Computes a formula while reading it, by recursive descent and without building a tree. Sum calls
 * Product, Product calls Factor and Factor calls Value, which returns to Sum for a bracket; this
 * nesting gives * and / their precedence.
 */
#include "platform/taxrules/formula.h"

#include "platform/rtl/textreader.h"

namespace {

class TFormula {
 public:
  TFormula(std::string_view text, const std::function<double(const std::string&)>& value_of)
      : reader_(text, "Fórmula inválida"), value_of_(value_of) {}

  double Evaluate() {
    const double result = Sum();
    // Text left over, as the second number in "2 3", is an error rather than ignored.
    if (!reader_.AtEnd()) reader_.Fail();
    return result;
  }

 private:
  // Works from left to right: 10 - 4 - 3 is 3, not 9.
  double Sum() {
    double result = Product();
    for (;;) {
      if (reader_.Take("+")) result += Product();
      else if (reader_.Take("-")) result -= Product();
      else return result;
    }
  }

  double Product() {
    double result = Factor();
    for (;;) {
      if (reader_.Take("*")) result *= Factor();
      else if (reader_.Take("/")) result = Dividir(result, Factor());
      else return result;
    }
  }

  double Factor() {
    // Signs may pile up: two minus signs cancel out, and 2 * -3 is read as well.
    bool negative = false;
    while (reader_.Take("-")) negative = !negative;
    return negative ? -Value() : Value();
  }

  double Value() {
    if (reader_.Take("(")) {
      const TTextReader::TBracket bracket(reader_);
      const double result = Sum();
      if (!reader_.Take(")")) reader_.Fail();
      return result;
    }
    if (const auto name = reader_.TakeQuoted('[', ']')) return value_of_(*name);
    // Both "0.65" and "0,65" are written; there are no thousands here.
    if (const auto number = reader_.TakeNumber(".,")) return *number;
    const std::string name(reader_.TakeName());
    if (name.empty()) reader_.Fail();
    return value_of_(name);
  }

  TTextReader reader_;
  // Only a reference, so the caller's function must outlive this object; ExecutarFormula uses it
  // within a single expression.
  const std::function<double(const std::string&)>& value_of_;
};

}  // namespace

double ExecutarFormula(std::string_view formula, const std::function<double(const std::string& name)>& value_of) {
  return TFormula(formula, value_of).Evaluate();
}

double ExecutarFormula(std::string_view formula, const TnClientDataSet& row) {
  return ExecutarFormula(formula, [&](const std::string& name) { return row.FieldByName(name).AsFloat(); });
}
