#include "platform/taxrules/formula.h"

#include <cctype>

#include "platform/rtl/object.h"

namespace {

class TFormula {
 public:
  TFormula(std::string_view text, const std::function<double(const std::string&)>& value_of) : text_(text), value_of_(value_of) {}

  double Evaluate() {
    const double result = Sum();
    if (Next() != '\0') Fail();
    return result;
  }

 private:
  [[noreturn]] void Fail() const { throw Exception("Fórmula inválida: " + std::string(text_)); }

  char Next() {
    while (at_ < text_.size() && static_cast<unsigned char>(text_[at_]) <= ' ') ++at_;
    return at_ < text_.size() ? text_[at_] : '\0';
  }

  bool Take(char sign) {
    if (Next() != sign) return false;
    ++at_;
    return true;
  }

  double Sum() {
    double result = Product();
    for (;;) {
      if (Take('+')) result += Product();
      else if (Take('-')) result -= Product();
      else return result;
    }
  }

  double Product() {
    double result = Factor();
    for (;;) {
      if (Take('*')) result *= Factor();
      else if (Take('/')) result = Dividir(result, Factor());
      else return result;
    }
  }

  double Factor() {
    if (Take('-')) return -Factor();
    if (Take('(')) {
      const double result = Sum();
      if (!Take(')')) Fail();
      return result;
    }
    if (Take('[')) {
      const auto end = text_.find(']', at_);
      if (end == std::string_view::npos) Fail();
      const std::string name(text_.substr(at_, end - at_));
      at_ = end + 1;
      return value_of_(name);
    }
    const char first = Next();
    const auto start = at_;
    if (std::isdigit(static_cast<unsigned char>(first))) {
      while (at_ < text_.size() && (std::isdigit(static_cast<unsigned char>(text_[at_])) || text_[at_] == ',' || text_[at_] == '.')) ++at_;
      // Both "0.65" and "0,65" are written; there are no thousands here.
      return StrToFloat(StringReplace(text_.substr(start, at_ - start), ".", ","));
    }
    while (at_ < text_.size() && (std::isalnum(static_cast<unsigned char>(text_[at_])) || text_[at_] == '_' || (text_[at_] & 0x80))) ++at_;
    if (at_ == start) Fail();
    return value_of_(std::string(text_.substr(start, at_ - start)));
  }

  std::string_view text_;
  const std::function<double(const std::string&)>& value_of_;
  std::size_t at_ = 0;
};

}  // namespace

double ExecutarFormula(std::string_view formula, const std::function<double(const std::string& name)>& value_of) {
  return TFormula(formula, value_of).Evaluate();
}

double ExecutarFormula(std::string_view formula, const TnClientDataSet& row) {
  return ExecutarFormula(formula, [&](const std::string& name) { return row.FieldByName(name).AsFloat(); });
}
