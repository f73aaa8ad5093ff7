/*
 * Turns the text of a print case into a tree of lines, cuts lines into words, cells and name=value
 * pairs, and builds tables from indented blocks. ReadCaseLines comes first and gives lines the
 * numbers that later errors carry. A TCaseTable takes its columns from the first plain line,
 * derives missing types from the values once the rows are read, and then loads itself as a trial.
 * The rows loaded there are kept, and later loads copy from them.
 */
#include "host/casefile.h"

#include <algorithm>
#include <map>

#include "platform/datalayer/table.h"

namespace {

// Takes the lines that are indented deeper than `indent` from the front of the rest.
std::vector<TCaseLine> TakeLines(const std::vector<std::pair<int, TCaseLine>>& lines, std::size_t& next, int indent) {
  // The position next is shared by the nested calls, so lines taken as children are already behind
  // it when the outer loop goes on. Indents 0, 2, 4, 2 give one top line with two children, the
  // first of which has a child itself. Siblings need not line up; they only have to be deeper than
  // their parent.
  std::vector<TCaseLine> result;
  while (next < lines.size() && lines[next].first > indent) {
    const int own = lines[next].first;
    result.push_back(lines[next++].second);
    result.back().lines = TakeLines(lines, next, own);
  }
  return result;
}

bool IsWhole(std::string_view text) {
  const std::string_view digits = !text.empty() && text.front() == '-' ? text.substr(1) : text;
  // At most 17 digits, which fit into 64 bits.
  const bool all_digits = !digits.empty() && digits.size() < 18 && digits.find_first_not_of("0123456789") == std::string_view::npos;
  // A leading zero speaks for a code, not a number: "007" stays text, while "0" is whole.
  return all_digits && (digits.size() == 1 || digits.front() != '0');
}

bool IsAmount(std::string_view text) {
  const auto comma = text.find(',');
  // A comma is required, with at most four characters behind it, as many decimals as a currency
  // field holds: "1,2345" may pass, "1,23456" may not.
  if (comma == std::string_view::npos || text.size() - comma - 1 > 4) return false;
  try {
    return StrToFloat(text), true;
  } catch (const EConvertError&) {
    return false;
  }
}

// The day -1 marks failure, so a text that stands for that very day counts as no date.
bool IsDate(std::string_view text) { return StrToDateDef(text, TDateTime(-1)) != TDateTime(-1); }

TFieldDef ReadColumn(const std::string& cell, int line) {
  static const std::map<std::string, TFieldType> types = {{"integer", ftInteger}, {"currency", ftCurrency}, {"float", ftFloat},
                                                          {"date", ftDate},       {"datetime", ftDateTime}, {"text", ftString}};
  const auto colon = cell.rfind(':');
  // Size -1 marks the column for the constructor of TCaseTable, which puts the real type in place
  // of ftBoolean.
  if (colon == std::string::npos) return {cell, ftBoolean, -1};  // its values tell the type
  std::string type = cell.substr(colon + 1);
  int size = 0;
  if (const auto bracket = type.find('('); bracket != std::string::npos) {
    // For "text(18)" the bracket is at 4 and the length 8, so two characters from position 5 are
    // taken: "18". A size that is no number becomes 0.
    size = StrToIntDef(type.substr(bracket + 1, type.size() - bracket - 2), 0);
    type = type.substr(0, bracket);
  }
  const auto found = types.find(type);
  if (found == types.end()) throw ECaseError(line, "unknown column type \"" + type + "\"");
  return {cell.substr(0, colon), found->second, size};
}

void AppendRow(TnClientDataSet& dataset, const std::vector<std::optional<std::string>>& cells, int line) {
  dataset.Append();
  try {
    for (std::size_t i = 0; i < cells.size(); ++i) dataset.Fields(static_cast<int>(i)).SetValue(cells[i] ? Variant(*cells[i]) : Variant());
  } catch (const EConvertError& error) {
    // The conversion error knows no line, so it is thrown again with the number of the row.
    throw ECaseError(line, error.what());
  }
  dataset.Post();
}

// "@label COLUMN = text" and its like.
void SetAttribute(const TnClientDataSet& dataset, const TCaseLine& line) {
  // A missing "=" or blank counts as the end of the text. In "@hide NOME" the blank is at 5 and
  // equals is 10, which gives "hide", the column "NOME" and an empty value.
  const auto equals = std::min(line.text.find('='), line.text.size());
  const auto blank = std::min(line.text.find(' '), equals);
  const std::string what = line.text.substr(1, blank - 1), column = Trim(line.text.substr(blank, equals - blank));
  const std::string value = equals == line.text.size() ? "" : CellValue(Trim(line.text.substr(equals + 1))).value_or("");
  const TField field = dataset.FindField(column);
  if (!field.IsBound()) throw ECaseError(line.number, "the table has no column \"" + column + "\"");
  if (what == "label") field.SetDisplayLabel(value);
  else if (what == "format") field.SetDisplayFormat(value);
  else if (what == "choices") field.SetDefinition(StrToStrArray(value));
  else if (what == "hide") field.SetVisible(false);
  else throw ECaseError(line.number, "unknown attribute \"" + what + "\"");
}

}  // namespace

std::vector<TCaseLine> ReadCaseLines(std::string_view text) {
  std::vector<std::pair<int, TCaseLine>> lines;
  int number = 0;
  for (const std::string& line : TextLines(text)) {
    // Counted before blank lines and comments are skipped, so that numbers match the file.
    ++number;
    const std::string trimmed = Trim(line);
    if (trimmed.empty() || trimmed.front() == '#') continue;
    const auto indent = line.find_first_not_of(' ');
    // A tab has no fixed width, so the depth of such a line could not be compared with others.
    if (line[indent] == '\t') throw ECaseError(number, "indent with blanks, not with tabs");
    // A line that begins with "|" goes on with the one before.
    if (trimmed.front() == '|' && !lines.empty()) lines.back().second.text += " " + trimmed;
    else lines.push_back({static_cast<int>(indent), {trimmed, number, {}}});
  }
  std::size_t next = 0;
  // With -1 even lines without indent are deep enough to be taken.
  return TakeLines(lines, next, -1);
}

TStrings SplitCells(std::string_view text) {
  TStrings result;
  bool quoted = false;
  std::size_t start = 0;
  // Runs one step past the end, which closes the last cell; an empty text therefore gives one
  // empty cell. A doubled quote switches quoted off and on again, so a "|" behind it is still
  // inside the quotes.
  for (std::size_t i = 0; i <= text.size(); ++i) {
    if (i < text.size() && text[i] == '"') quoted = !quoted;
    if (i < text.size() && (quoted || text[i] != '|')) continue;
    result.push_back(Trim(text.substr(start, i - start)));
    start = i + 1;
  }
  return result;
}

std::optional<std::string> CellValue(std::string_view cell) {
  if (cell.empty()) return std::nullopt;
  // A pair of quotes with nothing between them passes this test and gives an empty text, which
  // differs from the null of an empty cell.
  if (cell.size() < 2 || cell.front() != '"' || cell.back() != '"') return std::string(cell);
  return StringReplace(cell.substr(1, cell.size() - 2), "\"\"", "\"");
}

TCaseValues ReadValues(std::string_view text, int line) {
  TCaseValues result;
  // Needed because SplitCells would return one empty cell, which has no "=" and would throw.
  if (Trim(text).empty()) return result;
  for (const std::string& cell : SplitCells(text)) {
    const auto equals = cell.find('=');
    if (equals == std::string::npos) throw ECaseError(line, "\"" + cell + "\" is no name=value");
    // Split at the first "=", so the value may contain more of them. Pairs know no null: "A="
    // gives an empty text.
    result.emplace_back(Trim(cell.substr(0, equals)), CellValue(Trim(cell.substr(equals + 1))).value_or(""));
  }
  return result;
}

void AppendValue(std::string& text, std::string_view name, std::string_view value) {
  text.append(name).append("=");
  const auto special = [](char c) { return c == '|' || c == '"' || c == '\r' || c == '\n'; };
  // Blanks at the ends would be trimmed when read back, so they call for quotes. The cast keeps
  // bytes above 127, as in accented letters, from counting as negative and thus as blanks.
  const bool plain = value.empty() || (static_cast<unsigned char>(value.front()) > ' ' && static_cast<unsigned char>(value.back()) > ' ' &&
                                       std::none_of(value.begin(), value.end(), special));
  if (plain) {
    text += value;
    return;
  }
  // Keeps the value on one line. CellValue undoes the quotes but not this: a line break comes back
  // as the two characters \n.
  const std::string one_line = StringReplace(StringReplace(value, "\r", "\\r"), "\n", "\\n");
  text += "\"" + StringReplace(one_line, "\"", "\"\"") + "\"";
}

std::string TakeWord(std::string& text) {
  // Without a blank the whole text is the word and the rest becomes empty, which ends the loops
  // that take words until nothing is left.
  const auto end = std::min(text.find(' '), text.size());
  const std::string word = text.substr(0, end);
  text = Trim(text.substr(end));
  return word;
}

std::string TakeCondition(std::string& text) {
  const auto at = text.find(" when ");
  if (at == std::string::npos) return {};
  // Six is the length of " when ": "X when A=1" returns "A=1" and leaves "X".
  const std::string condition = text.substr(at + 6);
  text = Trim(text.substr(0, at));
  return condition;
}

std::pair<std::string, std::string> NameAndValue(std::string_view text, int line) {
  const auto equals = text.find('=');
  if (equals == std::string_view::npos) throw ECaseError(line, "\"=\" is missing");
  return {Trim(text.substr(0, equals)), CellValue(Trim(text.substr(equals + 1))).value_or("")};
}

int Number(std::string_view text, int line) {
  try {
    return StrToInt(text);
  } catch (const EConvertError& error) {
    throw ECaseError(line, error.what());
  }
}

TCaseTable::TCaseTable(const TCaseLine& block) {
  for (const TCaseLine& line : block.lines) {
    // Attribute lines may stand anywhere in the block, even above the column names, as they are
    // applied only after the rows are loaded.
    if (line.text.front() == '@') {
      attributes.push_back(line);
      continue;
    }
    const TStrings cells = SplitCells(line.text);
    if (columns.empty()) {
      for (const std::string& cell : cells) columns.push_back(ReadColumn(cell, line.number));
      continue;
    }
    if (cells.size() != columns.size())
      throw ECaseError(line.number, Format("the row has %d cells, the table %d columns", {cells.size(), columns.size()}));
    // Runs parallel to rows, so that AppendRow can name the line of a value that doesn't fit its
    // column.
    row_lines.push_back(line.number);
    auto& row = rows.emplace_back();
    for (const std::string& cell : cells) row.push_back(CellValue(cell));
  }
  for (std::size_t i = 0; i < columns.size(); ++i) {
    if (columns[i].Size != -1) continue;
    // Nulls are passed over, but at least one value must pass the test. A column of nulls fails
    // each test and becomes text.
    const auto all = [&](bool (*test)(std::string_view)) {
      bool any = false;
      for (const auto& row : rows) {
        if (!row[i]) continue;
        if (!test(*row[i])) return false;
        any = true;
      }
      return any;
    };
    const auto amount_or_whole = [](std::string_view text) { return IsWhole(text) || IsAmount(text); };
    columns[i].Size = 0;
    // From the narrowest type to the widest: "1" and "2" are whole, "1" and "2,50" together are
    // currency, and one value that fits nothing else makes the whole column text.
    columns[i].Type = all(IsWhole) ? ftLargeint : all(amount_or_whole) ? ftCurrency : all(IsDate) ? ftDateTime : ftString;
  }
  TnClientDataSet trial;
  Load(trial);  // tells a wrong line now, and not when a print reads it
}

// The texts are read once, however often a provider runs.
void TCaseTable::Load(TnClientDataSet& dataset, std::string_view default_order) const {
  // Copies of a table made after loading share these rows through the pointer.
  if (!loaded_) {
    loaded_ = std::make_shared<TnClientDataSet>();
    loaded_->Table().StartLoad(columns, default_order);
    loaded_->Table().FinishLoad();
    for (std::size_t row = 0; row < rows.size(); ++row) AppendRow(*loaded_, rows[row], row_lines[row]);
  }
  dataset.Table().LoadFrom(loaded_->Table());
  // Set on the caller's dataset and not on the kept one, hence repeated with each load.
  for (const TCaseLine& line : attributes) SetAttribute(dataset, line);
}

void TCaseTable::AppendTo(TnClientDataSet& dataset) const {
  TnClientDataSet own;
  Load(own);
  for (own.First(); !own.Eof(); own.Next()) {
    dataset.Append();
    // Matched by name and not by position, so the other table may have its columns in another
    // order.
    for (int i = 0; i < own.FieldCount(); ++i) dataset[own.Fields(i).FieldName()].SetValue(own.Fields(i).Value());
    dataset.Post();
  }
}

bool TCaseTable::Replace(const std::string& cell, const std::string& text) {
  bool found = false;
  for (auto& row : rows)
    for (auto& own : row)
      if (own == cell) {
        own = text;
        found = true;
      }
  // Without this, Load would go on copying the rows with the old text.
  if (found) loaded_.reset();
  return found;
}
