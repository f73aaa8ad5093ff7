/*
 * Reads an SQL text piece by piece with TTextReader, in one function to number the named
 * parameters and in another to find the order. Both hand what they do not treat themselves to
 * TakeToken, which takes quoted texts and comments whole, so a colon, bracket or "order by" inside
 * them has no effect.
 */
#include "platform/appcore/sqltext.h"

#include <algorithm>

#include "platform/rtl/text.h"
#include "platform/rtl/textreader.h"

namespace {

constexpr std::string_view kTitle = "SQL inválido";

// One quoted text, comment, name, number or sign.
void TakeToken(TTextReader& sql) {
  if (sql.IsNext("--")) {
    sql.TakeBefore({"\n"});
  } else if (sql.Take("/*")) {
    sql.TakeBefore({"*/"});
    sql.Take("*/");
  } else if (!sql.TakeQuoted('\'') && !sql.TakeQuoted('"') && sql.TakeName().empty()) {
    sql.TakeCharacter();
  }
}

// The columns that stand behind "order by"; an expression ends them, since it orders by no column.
std::vector<TSqlOrder> ReadColumns(TTextReader& sql) {
  std::vector<TSqlOrder> result;
  do {
    const std::string name(sql.TakeName());
    const bool descending = sql.TakeWord("desc") || sql.TakeWord("descending");
    if (!descending && !sql.TakeWord("asc")) sql.TakeWord("ascending");
    // In "order by A, upper(B)" only A is kept: the name upper is followed by a bracket, not by a
    // comma or the end.
    if (name.empty() || !(sql.AtEnd() || sql.IsNext(","))) break;
    // Without a dot rfind gives npos, and npos + 1 is 0, so the whole name stays.
    result.push_back({name.substr(name.rfind('.') + 1), descending});
  } while (sql.Take(","));
  return result;
}

}  // namespace

TSqlText ReadSqlText(std::string_view text) {
  TSqlText result;
  TStrings names;
  TTextReader sql(text, kTitle);
  while (!sql.AtEnd()) {
    const auto start = sql.Position();
    if (sql.Take(":")) {
      const auto name = sql.TakeName();
      auto known = std::find_if(names.begin(), names.end(), [&](const auto& other) { return SameText(other, name); });
      if (known == names.end()) known = names.emplace(names.end(), name);
      // A repeated name points to its first place: ":A, :B, :a" gives the indexes 0, 1, 0 and a
      // value_count of 2.
      result.values.push_back(static_cast<int>(known - names.begin()));
      result.text += "? ";
    } else if (sql.Take("{") || sql.Take("}")) {
      result.text += ' ';
    } else {
      TakeToken(sql);
      result.text += sql.Since(start);
    }
  }
  result.value_count = static_cast<int>(names.size());
  return result;
}

std::vector<TSqlOrder> ReadSqlOrder(std::string_view text) {
  std::vector<TSqlOrder> result;
  TTextReader sql(text, kTitle);
  for (int depth = 0; !sql.AtEnd();) {
    if (sql.Take("(")) ++depth;
    else if (sql.Take(")")) --depth;
    else if (depth == 0 && sql.TakeWord("order") && sql.TakeWord("by")) result = ReadColumns(sql);
    else if (!sql.AtEnd()) TakeToken(sql);
  }
  return result;
}
