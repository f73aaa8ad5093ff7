#include "platform/appcore/sqltext.h"

#include <algorithm>
#include <cctype>

#include "platform/rtl/text.h"

namespace {

bool IsNameByte(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

// The end of the quoted text or comment that starts here; the same place when none does.
std::size_t SkipQuoted(std::string_view sql, std::size_t at) {
  const auto end_of = [&](std::string_view closing, std::size_t from) {
    const auto end = sql.find(closing, from);
    return end == std::string_view::npos ? sql.size() : end + closing.size();
  };
  if (sql[at] == '\'' || sql[at] == '"') return end_of(sql.substr(at, 1), at + 1);
  if (sql.substr(at, 2) == "--") return end_of("\n", at);
  if (sql.substr(at, 2) == "/*") return end_of("*/", at + 2);
  return at;
}

}  // namespace

TSqlText ReadSqlText(std::string_view sql) {
  TSqlText result;
  TStrings names;
  for (std::size_t at = 0; at < sql.size();) {
    if (const auto end = SkipQuoted(sql, at); end != at) {
      result.text += sql.substr(at, end - at);
      at = end;
    } else if (sql[at] == ':' && at + 1 < sql.size() && IsNameByte(sql[at + 1])) {
      auto name_end = at + 1;
      while (name_end < sql.size() && IsNameByte(sql[name_end])) ++name_end;
      const auto name = sql.substr(at + 1, name_end - at - 1);
      auto known = std::find_if(names.begin(), names.end(), [&](const auto& other) { return SameText(other, name); });
      if (known == names.end()) known = names.emplace(names.end(), name);
      result.values.push_back(static_cast<int>(known - names.begin()));
      result.text += '?';
      at = name_end;
    } else {
      if (sql[at] != '{' && sql[at] != '}') result.text += sql[at];
      ++at;
    }
  }
  result.value_count = static_cast<int>(names.size());
  return result;
}

std::vector<TSqlOrder> ReadSqlOrder(std::string_view sql) {
  std::string order;
  bool found = false;
  int depth = 0;
  for (std::size_t at = 0; at < sql.size();) {
    if (const auto end = SkipQuoted(sql, at); end != at) {
      at = end;
      continue;
    }
    if (sql[at] == '(') ++depth;
    if (sql[at] == ')') --depth;
    const bool word_start = at == 0 || !IsNameByte(sql[at - 1]);
    if (depth == 0 && word_start && StartsText("order", sql.substr(at)) && StartsText("by", TrimLeft(sql.substr(at + 5)))) {
      order.clear();
      found = true;
      at = sql.find_first_of("yY", at) + 1;
      continue;
    }
    if (found) order += sql[at];
    ++at;
  }
  std::vector<TSqlOrder> result;
  for (const std::string& part : StrToStrArray(order, ",")) {
    std::string column = Trim(part);
    const auto blank = column.find_first_of(" \t\r\n");
    const bool descending = blank != std::string::npos && StartsText("desc", Trim(column.substr(blank)));
    column = column.substr(0, blank);
    if (column.find('(') != std::string::npos) break;
    result.push_back({column.substr(column.rfind('.') + 1), descending});
  }
  return result;
}
