// A dataset's filter condition, read once and asked per row.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class TRowStore;

class TFilter {
 public:
  TFilter() = default;
  // Raises an exception that shows the condition when it can't be read.
  TFilter(const TRowStore& store, std::string_view condition);

  bool IsEmpty() const { return nodes_.empty(); }
  bool Accepts(const TRowStore& store, const std::uint64_t* row) const;

 private:
  friend class TFilterReader;

  enum class Kind : std::uint8_t { And, Or, Compare, IsNull, IsNotNull, In };
  enum class Comparison : std::uint8_t { Equal, Different, Less, LessEqual, Greater, GreaterEqual };

  // A column, or a constant when the column is -1.
  struct Operand {
    int column = -1;
    bool upper = false;
    bool null = false;
    bool quoted = false;
    bool has_number = false;
    long double number = 0;  // exact for every whole number, as for every double
    std::string text = {};
  };

  struct Node {
    Kind kind;
    Comparison comparison = Comparison::Equal;
    std::vector<int> terms = {};         // nodes of And and Or
    std::vector<Operand> operands = {};  // the compared value first
  };

  bool Holds(const TRowStore& store, const std::uint64_t* row, int node) const;
  static bool Compare(const TRowStore& store, const std::uint64_t* row, Comparison comparison, const Operand& a, const Operand& b);

  std::vector<Node> nodes_;
  int root_ = -1;
};
