// What must be known of an SQL text before it runs: its named parameters and its order.
#pragma once

#include <string>
#include <string_view>
#include <vector>

struct TSqlText {
  // The text as the database takes it: "?" for each named parameter, no braces around functions.
  std::string text;
  // For each "?" the index of its value. There is one value per distinct name, in the order in which the
  // names first appear, without regard to case.
  std::vector<int> values;
  int value_count = 0;
};

TSqlText ReadSqlText(std::string_view sql);

// The columns of the last "order by" outside brackets: names without their table's alias, or positions.
struct TSqlOrder {
  std::string column;
  bool descending;
};
std::vector<TSqlOrder> ReadSqlOrder(std::string_view sql);
