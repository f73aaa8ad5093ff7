#include "platform/datalayer/filter.h"

#include <algorithm>
#include <charconv>
#include <compare>
#include <optional>

#include "platform/datalayer/storage.h"
#include "platform/rtl/object.h"

namespace {

// A number written with a decimal point, as in conditions, or in Brazilian form, as in texts.
std::optional<double> NumberOf(std::string_view text) {
  double number = 0;
  const auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (!text.empty() && error == std::errc() && stop == text.data() + text.size()) return number;
  if (text.find(',') == std::string_view::npos) return std::nullopt;
  try {
    return StrToFloat(text);
  } catch (const EConvertError&) {
    return std::nullopt;
  }
}

bool IsDateType(TFieldType type) { return type == ftDate || type == ftDateTime; }

bool IsNameByte(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '.' || (c & 0x80); }

}  // namespace

// Reads a condition by recursive descent: or, and, then one comparison or a bracket.
class TFilterReader {
 public:
  TFilterReader(const TRowStore& store, std::string_view text, TFilter& filter) : store_(store), text_(text), filter_(filter) {}

  void Read() {
    filter_.root_ = ReadOr();
    if (SkipBlanks(); at_ < text_.size()) Fail("sobra \"" + std::string(text_.substr(at_)) + "\"");
  }

 private:
  using Kind = TFilter::Kind;
  using Comparison = TFilter::Comparison;

  [[noreturn]] void Fail(const std::string& reason) const {
    throw Exception("Filtro inválido: " + std::string(text_) + " (" + reason + ")");
  }

  void SkipBlanks() {
    while (at_ < text_.size() && static_cast<unsigned char>(text_[at_]) <= ' ') ++at_;
  }

  bool TakeSign(std::string_view sign) {
    SkipBlanks();
    if (text_.substr(at_, sign.size()) != sign) return false;
    at_ += sign.size();
    return true;
  }

  // A keyword must end where it ends: "order" is not "or".
  bool TakeWord(std::string_view word) {
    SkipBlanks();
    if (!SameText(text_.substr(at_, word.size()), word)) return false;
    if (at_ + word.size() < text_.size() && IsNameByte(text_[at_ + word.size()])) return false;
    at_ += word.size();
    return true;
  }

  int Add(TFilter::Node node) {
    filter_.nodes_.push_back(std::move(node));
    return static_cast<int>(filter_.nodes_.size()) - 1;
  }

  int ReadOr() {
    int left = ReadAnd();
    while (TakeWord("or")) {
      const int right = ReadAnd();
      left = Add({.kind = Kind::Or, .left = left, .right = right, .operands = {}});
    }
    return left;
  }

  int ReadAnd() {
    int left = ReadTerm();
    while (TakeWord("and")) {
      const int right = ReadTerm();
      left = Add({.kind = Kind::And, .left = left, .right = right, .operands = {}});
    }
    return left;
  }

  int ReadTerm() {
    if (TakeSign("(")) {
      const int inner = ReadOr();
      if (!TakeSign(")")) Fail("falta \")\"");
      return inner;
    }
    auto left = ReadOperand();
    if (TakeWord("is")) {
      const bool negated = TakeWord("not");
      if (!TakeWord("null")) Fail("falta \"null\"");
      return Add({.kind = negated ? Kind::IsNotNull : Kind::IsNull, .operands = {left}});
    }
    if (TakeWord("in")) {
      TFilter::Node node{.kind = Kind::In, .operands = {left}};
      if (!TakeSign("(")) Fail("falta \"(\"");
      do {
        node.operands.push_back(ReadOperand());
        ReadDate(node.operands[0], node.operands.back());
      } while (TakeSign(","));
      if (!TakeSign(")")) Fail("falta \")\"");
      return Add(std::move(node));
    }
    const auto comparison = ReadComparison();
    auto right = ReadOperand();
    if (right.null) {
      if (comparison != Comparison::Equal && comparison != Comparison::Different) Fail("null não tem ordem");
      return Add({.kind = comparison == Comparison::Equal ? Kind::IsNull : Kind::IsNotNull, .operands = {left}});
    }
    ReadDate(left, right);
    ReadDate(right, left);
    return Add({.kind = Kind::Compare, .comparison = comparison, .operands = {std::move(left), std::move(right)}});
  }

  Comparison ReadComparison() {
    if (TakeSign("<>")) return Comparison::Different;
    if (TakeSign("<=")) return Comparison::LessEqual;
    if (TakeSign(">=")) return Comparison::GreaterEqual;
    if (TakeSign("<")) return Comparison::Less;
    if (TakeSign(">")) return Comparison::Greater;
    if (TakeSign("=")) return Comparison::Equal;
    Fail("falta a comparação");
  }

  TFilter::Operand ReadOperand() {
    SkipBlanks();
    if (at_ >= text_.size()) Fail("falta um valor");
    if (TakeSign("[")) {
      const auto end = std::min(text_.find(']', at_), text_.size());
      const auto name = text_.substr(at_, end - at_);
      at_ = end + 1;
      return ColumnOperand(name);
    }
    if (text_[at_] == '\'' || text_[at_] == '"') return ReadText();
    const auto start = at_;
    if (std::isdigit(static_cast<unsigned char>(text_[at_])) || text_[at_] == '-' || text_[at_] == '+') {
      // A number ends at the first byte that can't belong to it: "98and" is 98 and the word "and".
      if (text_[at_] == '+') ++at_;
      TFilter::Operand result;
      const auto [stop, error] = std::from_chars(text_.data() + at_, text_.data() + text_.size(), result.number);
      if (error != std::errc()) Fail("número inválido");
      at_ = static_cast<std::size_t>(stop - text_.data());
      result.has_number = true;
      result.text = std::string(text_.substr(start, at_ - start));
      return result;
    }
    if (TakeWord("null")) return {.null = true};
    while (at_ < text_.size() && IsNameByte(text_[at_])) ++at_;
    const auto name = text_.substr(start, at_ - start);
    if (SameText(name, "Upper") && TakeSign("(")) {
      auto result = ReadOperand();
      if (!TakeSign(")")) Fail("falta \")\"");
      result.upper = true;
      result.text = UpperCase(result.text);
      return result;
    }
    return ColumnOperand(name);
  }

  TFilter::Operand ReadText() {
    const char quote = text_[at_++];
    TFilter::Operand result{.quoted = true};
    for (;; ++at_) {
      if (at_ >= text_.size()) Fail("texto sem fim");
      if (text_[at_] == quote) {
        if (at_ + 1 >= text_.size() || text_[at_ + 1] != quote) break;
        ++at_;
      }
      result.text += text_[at_];
    }
    ++at_;
    if (const auto number = NumberOf(result.text)) {
      result.has_number = true;
      result.number = *number;
    }
    return result;
  }

  TFilter::Operand ColumnOperand(std::string_view name) {
    const int column = store_.FindColumn(name);
    if (column < 0) Fail("não há a coluna \"" + std::string(name) + "\"");
    return {.column = column};
  }

  // A text that is compared with a date is one.
  void ReadDate(const TFilter::Operand& column, TFilter::Operand& constant) {
    if (column.column < 0 || constant.column >= 0 || constant.has_number) return;
    if (!IsDateType(store_.Column(column.column).def.Type)) return;
    constant.number = StrToDate(constant.text).Days();
    constant.has_number = true;
  }

  const TRowStore& store_;
  std::string_view text_;
  TFilter& filter_;
  std::size_t at_ = 0;
};

TFilter::TFilter(const TRowStore& store, std::string_view condition) {
  if (!Trim(condition).empty()) TFilterReader(store, condition, *this).Read();
}

bool TFilter::Accepts(const TRowStore& store, const std::uint64_t* row) const { return nodes_.empty() || Holds(store, row, root_); }

bool TFilter::Holds(const TRowStore& store, const std::uint64_t* row, int index) const {
  const Node& node = nodes_[static_cast<std::size_t>(index)];
  const auto is_null = [&](const Operand& value) { return value.null || (value.column >= 0 && row[value.column] == kNull); };
  switch (node.kind) {
    case Kind::And: return Holds(store, row, node.left) && Holds(store, row, node.right);
    case Kind::Or: return Holds(store, row, node.left) || Holds(store, row, node.right);
    case Kind::IsNull: return is_null(node.operands[0]);
    case Kind::IsNotNull: return !is_null(node.operands[0]);
    case Kind::Compare: return Compare(store, row, node.comparison, node.operands[0], node.operands[1]);
    case Kind::In:
      return std::any_of(node.operands.begin() + 1, node.operands.end(), [&](const Operand& value) {
        return Compare(store, row, Comparison::Equal, node.operands[0], value);
      });
  }
  return false;
}

bool TFilter::Compare(const TRowStore& store, const std::uint64_t* row, Comparison comparison, const Operand& a, const Operand& b) {
  struct Value {
    bool null = false, has_number = false, is_text = false;
    double number = 0;
    std::string_view text;
    std::string own_text;
  };
  const auto value_of = [&](const Operand& operand, Value& value) {
    if (operand.column < 0) {
      value = {operand.null, operand.has_number, operand.quoted, operand.number, operand.text, {}};
      return;
    }
    const auto cell = row[operand.column];
    value.null = cell == kNull;
    if (value.null) return;
    switch (store.Column(operand.column).storage) {
      case TStorage::Whole: value.number = static_cast<double>(static_cast<std::int64_t>(cell)); break;
      case TStorage::Amount: value.number = static_cast<double>(static_cast<std::int64_t>(cell)) / 10000.0; break;
      case TStorage::Real: value.number = CellReal(cell); break;
      case TStorage::Text:
        value.is_text = true;
        value.text = CellText(cell);
        if (operand.upper) value.text = value.own_text = UpperCase(value.text);
        return;
    }
    value.has_number = true;
  };
  Value left, right;
  value_of(a, left);
  if (left.null) return false;
  value_of(b, right);
  if (right.null) return false;

  // A text that is a number meets a number as one; two texts are compared as texts.
  const bool texts = left.is_text && right.is_text;
  const auto as_number = [](Value& value) {
    if (value.has_number || !value.is_text) return value.has_number;
    if (const auto number = NumberOf(value.text)) {
      value.number = *number;
      value.has_number = true;
    }
    return value.has_number;
  };
  std::partial_ordering order = std::partial_ordering::unordered;
  if (!texts && as_number(left) && as_number(right)) {
    order = left.number <=> right.number;
  } else {
    const auto text = [](Value& value) {
      return value.is_text ? value.text : std::string_view(value.own_text = FloatToStr(value.number));
    };
    order = text(left) <=> text(right);
  }
  switch (comparison) {
    case Comparison::Equal: return order == 0;
    case Comparison::Different: return order != 0;
    case Comparison::Less: return order < 0;
    case Comparison::LessEqual: return order <= 0;
    case Comparison::Greater: return order > 0;
    case Comparison::GreaterEqual: return order >= 0;
  }
  return false;
}
