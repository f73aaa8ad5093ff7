// The text of a print case: lines with the indented lines that belong to them.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/datalayer/dataset.h"
#include "platform/rtl/object.h"

struct TCaseLine {
  std::string text;
  int number = 0;
  std::vector<TCaseLine> lines;
};

// A case line that can't be read. The runner puts the file's name in front.
class ECaseError : public Exception {
 public:
  ECaseError(int line, const std::string& reason) : Exception(reason), line_(line) {}
  int Line() const { return line_; }

 private:
  int line_;
};

// Reads the lines of a file. Those that begin with "#" are comments.
std::vector<TCaseLine> ReadCaseLines(std::string_view text);

// Splits at "|" outside quotes. Quotes keep blanks at the ends of a text.
TStrings SplitCells(std::string_view text);
// The text of a cell without its quotes; nothing for an empty cell, which is null.
std::optional<std::string> CellValue(std::string_view cell);

// "name=value | name=value" as pairs.
using TCaseValues = std::vector<std::pair<std::string, std::string>>;
TCaseValues ReadValues(std::string_view text, int line);
// The way back. Texts that would not read as they are get quotes.
void AppendValue(std::string& text, std::string_view name, std::string_view value);

// Takes the first word from the front of a text.
std::string TakeWord(std::string& text);
// Takes what stands behind " when " from the end of a text.
std::string TakeCondition(std::string& text);
// "name = value".
std::pair<std::string, std::string> NameAndValue(std::string_view text, int line);
int Number(std::string_view text, int line);

// A table: its column names, then a line for each row. A name may carry its type ("CODIGO:text",
// "VALOR:float", "NOME:text(18)"); otherwise the values tell it. Lines "@label COLUMN = text",
// "@format COLUMN = mask", "@choices COLUMN = description=code;..." and "@hide COLUMN" set what a
// provider's columns carry beside their values.
struct TCaseTable {
  TCaseTable() = default;
  explicit TCaseTable(const TCaseLine& block);

  void Load(TnClientDataSet& dataset, std::string_view default_order = {}) const;
  // Adds the rows to those of a table that has these columns among others.
  void AppendTo(TnClientDataSet& dataset) const;
  // Puts another text into the cells that hold this one; false when none does.
  bool Replace(const std::string& cell, const std::string& text);

  std::vector<TFieldDef> columns;
  std::vector<std::vector<std::optional<std::string>>> rows;
  std::vector<int> row_lines;
  std::vector<TCaseLine> attributes;

 private:
  mutable std::shared_ptr<TnClientDataSet> loaded_;
};
