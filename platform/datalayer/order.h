// Orders of rows: sorting them, and finding those that have a key.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/datalayer/storage.h"

struct TOrderColumn {
  int column;
  bool descending;
  TStorage storage;
  bool operator==(const TOrderColumn&) const = default;
};
// An empty order is that of arrival, in which rows with equal keys stand too. Null comes first.
using TOrder = std::vector<TOrderColumn>;

// The order of a list of names, with those that run downwards. Names without a column raise.
TOrder ReadOrder(const TRowStore& store, std::string_view names, std::string_view descending = {});
// Whether all names have one. A store without any columns knows none yet that it could miss.
bool HasColumns(const TRowStore& store, std::string_view names);

int CompareCells(TStorage storage, TCell a, TCell b);
bool Before(const TOrder& order, const TCell* a, const TCell* b);
bool IsSorted(const TOrder& order, const TRows& rows);
void Sort(const TOrder& order, TRows& rows);

// Values for the leading columns of an order.
struct TKeyPart {
  TOrderColumn column;
  TCell cell;
  std::string text;
  // The value lies between this cell's whole number and the next one, and equals none.
  bool between = false;
};
using TKey = std::vector<TKeyPart>;

// Converts each value to its column's type. The order must have a column for each.
TKey MakeKey(const TRowStore& store, const TOrder& order, const std::vector<Variant>& values);
int CompareToKey(const TCell* row, const TKey& key);

// The leading columns of an order as one number per row, in as many bits as their values span. Most orders begin
// with columns of few values, as company, establishment and date; packed, these order and find rows at once.
class TPackedKeys {
 public:
  TPackedKeys() = default;
  TPackedKeys(const TOrder& order, const TRows& rows);

  bool IsEmpty() const { return keys_.empty(); }
  std::uint64_t operator[](std::size_t row) const { return keys_[row]; }
  // How many columns are packed whole: the others must be looked at where keys are equal.
  std::size_t WholeColumns() const { return parts_.size(); }

  // The rows that may have the key; those before them are below it, those behind them above it.
  struct TSpan {
    std::size_t from, to;
    bool exact;  // they all have it
  };
  TSpan Narrow(const TKey& key) const;

 private:
  struct TPart {
    bool descending;
    std::uint64_t least, greatest;
    unsigned equal;       // low bits in which all values agree
    unsigned shift, cut;  // the free bits behind the part, and those that it had to leave out
    std::uint64_t Bits(std::uint64_t value) const { return ((descending ? greatest - value : value - least) >> (equal + cut)) << shift; }
    // Whether one of the rows could have the value.
    bool Holds(std::uint64_t value) const { return value >= least && value <= greatest && (value - least) >> equal << equal == value - least; }
  };
  std::vector<TPart> parts_;  // of the whole columns
  std::vector<std::uint64_t> keys_;
};

// Rows that stand in an order and can be searched by its leading columns. They pack their keys once searches repeat.
class TOrderedRows {
 public:
  const TRows& Rows() const { return rows_; }
  const TOrder& Order() const { return order_; }

  void Assign(TRows rows, TOrder order);
  // The same rows, which stand in this order too.
  void SetOrder(TOrder order);
  void Insert(std::size_t place, TRow row);
  void Erase(std::size_t place);
  // To be called when values of the order's columns have changed.
  void ForgetKeys();

  // The place of the first row that is not below the key, and of the first one above it.
  std::size_t FirstNotBelow(const TKey& key);
  std::size_t FirstAbove(const TKey& key);
  // Where the row stands, or belongs.
  std::size_t PlaceOf(const TCell* row) const;

 private:
  TPackedKeys::TSpan Narrow(const TKey& key);
  template <class TBelow>
  std::size_t FirstNot(TPackedKeys::TSpan span, TBelow below) const;

  TRows rows_;
  TOrder order_;
  TPackedKeys packed_;
  int searches_ = 0;  // since the last change
};
