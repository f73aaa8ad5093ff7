// What a print did, line by line: the text that a case expects, and the pages that a person reads.
#pragma once

#include <cstdio>
#include <string>
#include <string_view>
#include <vector>

#include "platform/appcore/modules.h"
#include "platform/printengine/report.h"

// The kinds of lines that a "print" can pick beside the numbers of sections.
enum class TLogKind { Section, Page, Module, Message, Form };

struct TLogLine {
  TLogKind kind;
  int section = 0;
  // The line up to its values, and the values, which a case may give in any order.
  std::string head;
  std::vector<std::pair<std::string, std::string>> values;

  std::string Text() const;
  bool operator==(const TLogLine& other) const;
};

// What a module was given: "module CLASS" with its parameters.
TLogLine ModuleLine(const std::string& head, const TnpqPowerParam& params);
// Reads an expected line back.
TLogLine ReadLogLine(std::string_view text, int line_number);

// Collects the exact log: of each section the values that changed since the section before.
class TLogOutput : public TPrintOutput {
 public:
  void Section(TnrwReport& report, int section) override;
  void EndOfPage(TnrwReport& report, int page) override;
  void StartModule(const TnDMReport& module) override;
  void EndModule() override { --depth_; }
  void Add(TLogKind kind, std::string head) { lines.push_back({kind, 0, std::move(head), {}}); }

  std::vector<TLogLine> lines;
  // A module's own sections are its own plug-in's matter: the log shows what it was given, unless a case asks for more.
  bool inside_modules = false;

 private:
  bool Shows() const { return depth_ == 0 || inside_modules; }

  int depth_ = 0;
};

// Thrown when the pages can't be written: the disk is full, or their reader has gone. It is no Exception, since those
// show on the pages.
struct TUnwritable {
  std::string reason;
};
// Raises it unless the stream has taken all that was written so far.
void CheckWritten(std::FILE* stream);

// Writes the pages to a stream: each section with every value that was set for it.
class TPageOutput : public TPrintOutput {
 public:
  explicit TPageOutput(std::FILE* stream) : stream_(stream) {}
  void Section(TnrwReport& report, int section) override;
  void EndOfPage(TnrwReport& report, int page) override;
  void StartModule(const TnDMReport& module) override;
  void EndModule() override {}
  void Write(std::string_view text);

 private:
  std::FILE* stream_;
  std::string line_;
};

// Where a run tells what happens: on the pages that a person reads, or in the log that a case is compared with.
class TJournal {
 public:
  explicit TJournal(bool shows_pages) : shows_pages_(shows_pages) {}

  bool ShowsPages() const { return shows_pages_; }
  TPrintOutput& Output() { return shows_pages_ ? static_cast<TPrintOutput&>(pages_) : log; }
  void Note(TLogKind kind, const std::string& text);
  void Note(const TLogLine& line);
  // The values that changed since the last section, as a line of their own, if there are any.
  void NoteChanges(TnpqPowerParam& params);
  // Stands above the pages of a print or an event, which starts a log of its own.
  void Start(const std::string& heading);

  TLogOutput log;

 private:
  bool shows_pages_;
  TPageOutput pages_{stdout};
};
