/*
 * Turns what a print does into lines. TLogOutput gathers them for a comparison, TPageOutput writes
 * them to its stream at once, and TJournal sends its notes to one of the two by a flag that is set
 * when it is made. Both outputs take a section's values from TakeChanges, so whoever calls that in
 * between takes those changes away from the next section. ReadLogLine goes the other way and makes
 * a TLogLine of an expected text.
 */
#include "host/log.h"

#include <algorithm>
#include <cerrno>
#include <system_error>

#include "host/casefile.h"

namespace {

std::string SectionHead(int section) { return "[" + std::to_string(section) + "]"; }

// The same text that a case writes for line breaks within a value.
std::string OneLine(std::string_view text) { return StringReplace(StringReplace(text, "\r", "\\r"), "\n", "\\n"); }

void TakeChanged(TnpqPowerParam& params, TLogLine& line) {
  for (const auto& [item, changed, given] : params.TakeChanges())
    if (changed) line.values.emplace_back(item->Name(), OneLine(item->GetAsString()));
}

}  // namespace

std::string TLogLine::Text() const {
  std::string text = head;
  for (const auto& [name, value] : values) {
    // The first value is known by its address, not by its name, so a later value of the same name
    // still gets " | ".
    text += &name == &values.front().first ? " " : " | ";
    AppendValue(text, name, value);
  }
  return text;
}

bool TLogLine::operator==(const TLogLine& other) const {
  if (head != other.head || values.size() != other.values.size()) return false;
  // Names match without regard to case, values exactly. A value that stands twice must stand twice
  // on the other side. Kind and section aren't compared; a section's number is in its head.
  return std::is_permutation(values.begin(), values.end(), other.values.begin(),
                             [](const auto& a, const auto& b) { return SameText(a.first, b.first) && a.second == b.second; });
}

TLogLine ModuleLine(const std::string& head, const TnpqPowerParam& params) {
  TLogLine line{TLogKind::Module, 0, head, {}};
  for (const auto& item : params.Items())
    if (!item->GetAsString().empty()) line.values.emplace_back(item->Name(), OneLine(item->GetAsString()));
  return line;
}

TLogLine ReadLogLine(std::string_view text, int line_number) {
  if (text.front() == '[') {
    // For "[12] x" the end is 3: the section is 12, and the values begin at 4. Without a "]" the
    // last character counts as the end, which keeps substr within the text.
    const auto end = std::min(text.find(']'), text.size() - 1);
    const int section = StrToIntDef(text.substr(1, end - 1), 0);
    return {TLogKind::Section, section, std::string(text.substr(0, end + 1)), ReadValues(text.substr(end + 1), line_number)};
  }
  if (StartsText("module ", text) || StartsText("export ", text)) {
    // "module " and "export " both have seven characters, so a search from 7 finds the blank
    // behind the class name.
    const auto end = std::min(text.find(' ', 7), text.size());
    return {TLogKind::Module, 0, std::string(text.substr(0, end)), ReadValues(text.substr(end), line_number)};
  }
  if (StartsText("form ", text)) return {TLogKind::Form, 0, "form", ReadValues(text.substr(5), line_number)};
  return {TLogKind::Message, 0, std::string(text), {}};
}

void TLogOutput::Section(TnrwReport& report, int section) {
  if (!Shows()) return;
  TLogLine line{TLogKind::Section, section, SectionHead(section), {}};
  TakeChanged(report.GetParams(), line);
  lines.push_back(std::move(line));
}

void TLogOutput::EndOfPage(TnrwReport&, int page) {
  if (Shows()) Add(TLogKind::Page, "end of page " + std::to_string(page));
}

void TLogOutput::StartModule(const TnDMReport& module) {
  if (Shows()) lines.push_back(ModuleLine("module " + module.ClassName(), module.Parametros()));
  // Counted even when nothing is shown, since EndModule counts down either way.
  ++depth_;
}

void CheckWritten(std::FILE* stream) {
  // A buffered write may fail only when it is flushed, so ferror alone would ask too early.
  if (std::fflush(stream) != 0 || std::ferror(stream)) throw TUnwritable{std::generic_category().message(errno)};
}

void TPageOutput::Write(std::string_view text) {
  std::fwrite(text.data(), 1, text.size(), stream_);
  std::fputc('\n', stream_);
  if (std::ferror(stream_)) CheckWritten(stream_);  // a print that nobody can read ends here
}

void TPageOutput::Section(TnrwReport& report, int section) {
  line_ = PreencherEsquerda(std::to_string(section), 4);
  for (const auto& [item, changed, given] : report.GetParams().TakeChanges()) {
    if (!given) continue;
    line_ += "  ";
    AppendValue(line_, item->Name(), item->GetAsString());
  }
  Write(line_);
}

void TPageOutput::EndOfPage(TnrwReport&, int page) { Write("---- " + std::to_string(page) + " " + std::string(70, '-')); }

void TPageOutput::StartModule(const TnDMReport& module) { Write("     " + module.ClassName()); }

void TJournal::Note(TLogKind kind, const std::string& text) {
  if (shows_pages_) pages_.Write("     " + text);
  else log.Add(kind, OneLine(text));
}

void TJournal::Note(const TLogLine& line) {
  if (shows_pages_) pages_.Write("     " + line.Text());
  else log.lines.push_back(line);
}

void TJournal::Start(const std::string& heading) {
  // Also resets inside_modules, and a depth left by a print that broke off within a module.
  log = TLogOutput();
  if (shows_pages_) pages_.Write("==== " + heading + " ====");
}

void TJournal::NoteChanges(TnpqPowerParam& params) {
  TLogLine line{TLogKind::Form, 0, "form", {}};
  TakeChanged(params, line);
  if (!line.values.empty()) Note(line);
}
