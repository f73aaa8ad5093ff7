/*
 * Turns a condition text into a tree of nodes once, then evaluates that tree for a row of cells.
 * TFilterReader appends the nodes to the filter's own vector, where they refer to each other by
 * index, and leaves the top one in root_. Accepts starts at the root and Holds walks down to the
 * comparisons, which bring both operands to a TValue and order them as numbers or as texts.
 * Columns are stored as indexes, so a filter must be asked with the column layout it was read
 * with.
 */
#include "platform/datalayer/filter.h"

#include <algorithm>
#include <charconv>
#include <compare>
#include <optional>

#include "platform/datalayer/storage.h"
#include "platform/rtl/object.h"
#include "platform/rtl/textreader.h"

namespace {

// A number written with a decimal point, as in conditions, or in Brazilian form, as in texts.
std::optional<long double> NumberOf(std::string_view text) {
  const auto reads = [&](auto& number) {
    const auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be used up, so "12abc" is no number.
    return !text.empty() && error == std::errc() && stop == text.data() + text.size();
  };
  // Whole numbers are tried first because a double would round those beyond 53 bits.
  if (std::int64_t whole = 0; reads(whole)) return whole;
  if (double number = 0; reads(number)) return number;
  // Only a comma marks the Brazilian form; other texts are spared the costlier attempt and its
  // exception.
  if (text.find(',') == std::string_view::npos) return std::nullopt;
  try {
    return StrToFloat(text);
  } catch (const EConvertError&) {
    return std::nullopt;
  }
}

bool IsDateType(TFieldType type) { return type == ftDate || type == ftDateTime; }

}  // namespace

// Reads a condition by recursive descent: or, and, then one comparison or a bracket.
class TFilterReader {
 public:
  TFilterReader(const TRowStore& store, std::string_view text, TFilter& filter) : store_(store), reader_(text, "Filtro inválido"), filter_(filter) {}

  void Read() {
    filter_.root_ = ReadOr();
    // Text left after a complete condition is an error; otherwise "A = 1 B = 2" would silently
    // filter by its first half.
    if (!reader_.AtEnd()) reader_.Fail("sobra \"" + std::string(reader_.TakeBefore({})) + "\"");
  }

 private:
  using Kind = TFilter::Kind;
  using Comparison = TFilter::Comparison;

  void Expect(std::string_view sign) {
    if (!reader_.Take(sign)) reader_.Fail("falta \"" + std::string(sign) + "\"");
  }

  int Add(TFilter::Node node) {
    // Nodes are added after the nodes they refer to, and by index, so the vector may grow without
    // breaking references. For "A = 1 and B = 2 or C = 3" the comparisons A and B are nodes 0 and
    // 1, their And is 2, C is 3 and the Or, the root, is 4.
    filter_.nodes_.push_back(std::move(node));
    return static_cast<int>(filter_.nodes_.size()) - 1;
  }

  // Terms joined by one word are one node, however many they are: a filter can list thousands.
  int ReadJoined(Kind kind, std::string_view word, int (TFilterReader::*read_term)()) {
    std::vector<int> terms;
    do terms.push_back((this->*read_term)());
    while (reader_.TakeWord(word));
    // A single term is passed up as it is, so brackets and unjoined terms add no node.
    return terms.size() == 1 ? terms.front() : Add({.kind = kind, .terms = std::move(terms)});
  }
  // Or reads its terms through And, which makes "and" bind tighter.
  int ReadOr() { return ReadJoined(Kind::Or, "or", &TFilterReader::ReadAnd); }
  int ReadAnd() { return ReadJoined(Kind::And, "and", &TFilterReader::ReadTerm); }

  int ReadTerm() {
    if (reader_.Take("(")) {
      const TTextReader::TBracket bracket(reader_);
      const int inner = ReadOr();
      Expect(")");
      return inner;
    }
    auto left = ReadOperand();
    if (reader_.TakeWord("is")) {
      const bool negated = reader_.TakeWord("not");
      if (!reader_.TakeWord("null")) reader_.Fail("falta \"null\"");
      return Add({.kind = negated ? Kind::IsNotNull : Kind::IsNull, .operands = {left}});
    }
    if (reader_.TakeWord("in")) {
      TFilter::Node node{.kind = Kind::In, .operands = {left}};
      Expect("(");
      do {
        node.operands.push_back(ReadOperand());
        // Each listed constant is matched with the value before "in", so dates in a list are
        // converted too.
        ReadDate(node.operands[0], node.operands.back());
      } while (reader_.Take(","));
      Expect(")");
      return Add(std::move(node));
    }
    const auto comparison = ReadComparison();
    auto right = ReadOperand();
    // "= null" and "<> null" become null tests here, because Compare is false whenever a side is
    // null.
    if (right.null) {
      if (comparison != Comparison::Equal && comparison != Comparison::Different) reader_.Fail("null não tem ordem");
      return Add({.kind = comparison == Comparison::Equal ? Kind::IsNull : Kind::IsNotNull, .operands = {left}});
    }
    // Called both ways, since the constant may stand on either side of the sign.
    ReadDate(left, right);
    ReadDate(right, left);
    return Add({.kind = Kind::Compare, .comparison = comparison, .operands = {std::move(left), std::move(right)}});
  }

  Comparison ReadComparison() {
    // The two-character signs come first; otherwise "<=" would be taken as "<" and leave "="
    // behind.
    if (reader_.Take("<>")) return Comparison::Different;
    if (reader_.Take("<=")) return Comparison::LessEqual;
    if (reader_.Take(">=")) return Comparison::GreaterEqual;
    if (reader_.Take("<")) return Comparison::Less;
    if (reader_.Take(">")) return Comparison::Greater;
    if (reader_.Take("=")) return Comparison::Equal;
    reader_.Fail("falta a comparação");
  }

  TFilter::Operand ReadOperand() {
    if (reader_.AtEnd()) reader_.Fail("falta um valor");
    // A name in brackets is taken as a column before any word is tested, so [null] can name a
    // column.
    if (const auto name = reader_.TakeQuoted('[', ']')) return ColumnOperand(*name);
    if (auto text = reader_.TakeQuoted('\'')) return TextOperand(std::move(*text));
    if (auto text = reader_.TakeQuoted('"')) return TextOperand(std::move(*text));
    const bool negative = reader_.Take("-"), sign = negative || reader_.Take("+");
    // "98and" is 98 and the word "and".
    const auto start = reader_.Position();
    if (reader_.TakeNumber(".")) {
      const long double number = NumberOf(Trim(reader_.Since(start))).value();
      return {.has_number = true, .number = negative ? -number : number};
    }
    // A sign belongs to a number only; "-COLUNA" is refused.
    if (sign) reader_.Fail("número inválido");
    if (reader_.TakeWord("null")) return {.null = true};
    const auto name = reader_.TakeName();
    // Upper is a function only before a bracket; without one it is looked up as a column.
    if (!SameText(name, "Upper") || !reader_.Take("(")) return ColumnOperand(name);
    const TTextReader::TBracket bracket(reader_);
    auto result = ReadOperand();
    Expect(")");
    result.upper = true;
    // A constant is converted once here; for a column the flag makes ValueOfCell convert the text
    // of each row.
    result.text = UpperCase(result.text);
    return result;
  }

  static TFilter::Operand TextOperand(std::string text) {
    // A quoted constant keeps its text as well as its number, because the other side decides in
    // Order which one counts.
    const auto number = NumberOf(text);
    return {.quoted = true, .has_number = number.has_value(), .number = number.value_or(0), .text = std::move(text)};
  }

  TFilter::Operand ColumnOperand(std::string_view name) {
    const int column = store_.FindColumn(name);
    if (column < 0) reader_.Fail("não há a coluna \"" + std::string(name) + "\"");
    return {.column = column};
  }

  // A text that is compared with a date is one.
  void ReadDate(const TFilter::Operand& column, TFilter::Operand& constant) {
    // Does nothing for two columns or for a constant that already has a number.
    if (column.column < 0 || constant.column >= 0 || constant.has_number) return;
    if (!IsDateType(store_.Column(column.column).def.Type)) return;
    // Date cells are compared as numbers of days, so the text is turned into the same measure once
    // instead of for each row.
    constant.number = StrToDate(constant.text).Days();
    constant.has_number = true;
  }

  const TRowStore& store_;
  TTextReader reader_;
  TFilter& filter_;
};

TFilter::TFilter(const TRowStore& store, std::string_view condition) {
  // A blank condition leaves no nodes, which Accepts takes as letting every row through.
  if (!Trim(condition).empty()) TFilterReader(store, condition, *this).Read();
}

bool TFilter::Accepts(const TRowStore& store, const std::uint64_t* row) const { return nodes_.empty() || Holds(store, row, root_); }

bool TFilter::Holds(const TRowStore& store, const std::uint64_t* row, int index) const {
  const Node& node = nodes_[static_cast<std::size_t>(index)];
  const auto is_null = [&](const Operand& value) { return value.null || (value.column >= 0 && row[value.column] == kNull); };
  switch (node.kind) {
    // Stops at the first term that fails, as Or stops at the first that holds.
    case Kind::And: return std::all_of(node.terms.begin(), node.terms.end(), [&](int term) { return Holds(store, row, term); });
    case Kind::Or: return std::any_of(node.terms.begin(), node.terms.end(), [&](int term) { return Holds(store, row, term); });
    case Kind::IsNull: return is_null(node.operands[0]);
    case Kind::IsNotNull: return !is_null(node.operands[0]);
    case Kind::Compare: return Compare(store, row, node.comparison, node.operands[0], node.operands[1]);
    case Kind::In:
      // Operand 0 is the value looked for, so the list starts at 1. A null in the list matches
      // nothing.
      return std::any_of(node.operands.begin() + 1, node.operands.end(),
                         [&](const Operand& value) { return Compare(store, row, Comparison::Equal, node.operands[0], value); });
  }
  return false;
}

namespace {

// What an operand is in one row.
struct TValue {
  bool null = false, has_number = false, is_text = false;
  long double number = 0;
  std::string_view text = {};
  std::string own_text = {};  // takes the place of the text, where the comparison needs another

  std::string_view Text() {
    // A number that meets a text which is no number is compared by its written form. The result
    // may point into own_text, so it is valid only while this value stays in place and unchanged.
    if (!is_text) own_text = FloatToStr(static_cast<double>(number));
    return own_text.empty() ? text : own_text;
  }
  // A text can be a number too.
  bool ReadNumber() {
    if (has_number || !is_text) return has_number;
    // Parsed on demand, so comparisons between two texts don't pay for it.
    const auto read = NumberOf(Text());
    has_number = read.has_value();
    number = read.value_or(0);
    return has_number;
  }
};

TValue ValueOfCell(TStorage storage, TCell cell, bool upper) {
  if (cell == kNull) return {.null = true};
  switch (storage) {
    case TStorage::Whole: return {.has_number = true, .number = static_cast<long double>(static_cast<std::int64_t>(cell))};
    // Divided as double on purpose: 123400 / 10000.0 gives the same double as the constant 12.34
    // read by NumberOf. A long double quotient would keep more digits and the two would not be
    // equal.
    case TStorage::Amount: return {.has_number = true, .number = static_cast<double>(static_cast<std::int64_t>(cell)) / 10000.0};
    case TStorage::Real: return {.has_number = true, .number = CellReal(cell)};
    case TStorage::Text: break;
  }
  return {.is_text = true, .text = CellText(cell), .own_text = upper ? UpperCase(CellText(cell)) : ""};
}

// A text that is a number meets a number as one; two texts are compared as texts.
std::partial_ordering Order(TValue& left, TValue& right) {
  // The texts '10' and '9' are ordered by characters, so '10' comes first; the number 10 against
  // the text '9' is ordered by value, so it comes second.
  const bool texts = left.is_text && right.is_text;
  if (!texts && left.ReadNumber() && right.ReadNumber()) return left.number <=> right.number;
  return left.Text() <=> right.Text();
}

}  // namespace

bool TFilter::Compare(const TRowStore& store, const std::uint64_t* row, Comparison comparison, const Operand& a, const Operand& b) {
  const auto value_of = [&](const Operand& operand) -> TValue {
    if (operand.column >= 0) return ValueOfCell(store.Column(operand.column).storage, row[operand.column], operand.upper);
    return {operand.null, operand.has_number, operand.quoted, operand.number, operand.text};
  };
  TValue left = value_of(a);
  // Null on either side makes the comparison false, also for "<>": "A <> 5" does not accept rows
  // in which A is null.
  if (left.null) return false;
  TValue right = value_of(b);
  if (right.null) return false;
  const std::partial_ordering order = Order(left, right);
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
