/*
 * Works through the lines of a case file from top to bottom. A "report" line opens a case, further
 * lines gather parameters, a selection and answers, and NewReport puts them into a report when a
 * print or a form needs one. Print and FormEvent run the plug-in while the journal records, and
 * then Compare holds the record against the lines below the block. A difference goes to Fail and
 * the file goes on; an exception that reaches Run ends the file.
 */
#include "host/runner.h"

#include <algorithm>
#include <fstream>
#include <sstream>

#include "platform/appcore/sql.h"
#include "platform/parameters/form.h"
#include "platform/printengine/print.h"

namespace fs = std::filesystem;

// Members are destroyed in reverse order, so the instance goes first, while the report and the
// parent that it was given still exist.
struct TRunner::TForm {
  std::shared_ptr<TnrwReport> report;
  TWinControl parent;
  std::unique_ptr<TnrwBaseDll> instance;
};

namespace {

bool IsPrint(const TCaseLine& line) {
  std::string text = line.text;
  return TakeWord(text) == "print";
}

// What is indented below a line that takes no others would never be read.
void CheckNothingBelow(const TCaseLine& line) {
  if (!line.lines.empty()) throw ECaseError(line.lines.front().number, "is indented too far: \"" + line.text + "\" takes no lines");
}

void CheckIndents(const std::vector<TCaseLine>& lines) {
  for (const TCaseLine& line : lines) {
    std::string text = line.text;
    const std::string word = TakeWord(text);
    if (InStrArray(word, {"report", "next", "param", "option", "answer", "cancel", "cloud", "user", "now"})) CheckNothingBelow(line);
    for (const TCaseLine& below : line.lines) {
      text = below.text;
      // Of a provider's lines, those with a table have its rows below them.
      const bool table = word == "provider" && !InStrArray(TakeWord(text), {"out", "list", "fails", "empty"});
      if (!table) CheckNothingBelow(below);
      else std::for_each(below.lines.begin(), below.lines.end(), CheckNothingBelow);
    }
  }
}

}  // namespace

// The other members read options_, since the argument has been moved from. In the class, plugins_
// and journal_ have to stand before answers_, which is given both.
TRunner::TRunner(TRunnerOptions options)
    : options_(std::move(options)),
      plugins_(options_.plugins),
      journal_(options_.show),
      answers_(plugins_, journal_, options_.work_folder, options_.other_database.empty()) {
  fs::create_directories(options_.work_folder);
  SetHostServices(&answers_);
}

TRunner::~TRunner() {
  // The connection closes before the work folder goes, since the case's copy of the database lies
  // there. The services are unset because answers_ ends with this object.
  form_.reset();
  LiberarModulos();
  nDMConexao().Fechar();
  SetHostServices(nullptr);
  std::error_code ignored;
  fs::remove_all(options_.work_folder, ignored);
}

bool TRunner::Run(const std::string& file) {
  file_ = file;
  // The line begun last, for exceptions that carry no line number of their own.
  int line_number = 0;
  try {
    std::ifstream stream(file);
    if (!stream) throw ECaseError(0, "can't be read");
    std::ostringstream text;
    text << stream.rdbuf();
    const auto lines = ReadCaseLines(text.str());
    if (lines.empty()) throw ECaseError(0, "holds no case");
    // The whole file is checked before its first line runs, so a wrong indent in the last case
    // stops the first one too.
    CheckIndents(lines);
    if (std::none_of(lines.begin(), lines.end(), IsPrint)) throw ECaseError(lines.back().number, "the file prints nothing");
    answers_.Given().LearnResults(lines);
    for (const TCaseLine& line : lines) {
      line_number = line.number;
      Interpret(line);
    }
    // StartReport ends the case before it; the last case has no successor, so its faults are told
    // here.
    EndReport();
  } catch (const ECaseError& error) {
    Fail(error.Line(), error.what());
  } catch (const std::exception& error) {
    Fail(line_number, error.what());
  }
  return passed_;
}

void TRunner::ListPlugins() {
  for (const std::string& name : plugins_.Names()) {
    TnrwReport report(journal_.Output());
    std::printf("%s %s\n", name.c_str(), plugins_.Load(name).Create(report)->Versao().c_str());
  }
}

void TRunner::Fail(int line, const std::string& reason) {
  passed_ = false;
  std::fprintf(stderr, "%s:%d: %s\n", file_.c_str(), line, reason.c_str());
}

void TRunner::Interpret(const TCaseLine& line) {
  std::string rest = line.text;
  const std::string word = TakeWord(rest);
  if (word != "report" && report_.empty()) throw ECaseError(line.number, "a case begins with \"report NAME\"");
  // The form was opened with the values so far. Once one of these lines changes them, the next
  // print makes a new report instead of using the form's. A "layout" line itself is read by
  // answers_ below.
  if (word == "param" || word == "layout" || word == "selection") form_.reset();
  if (word == "report") StartReport(rest, true);
  else if (word == "next") StartReport(rest, false);
  else if (word == "param") GiveParam(line, rest);
  else if (word == "selection") selection_ = TCaseTable(line);
  else if (word == "print") Print(line, rest);
  else if (InStrArray(word, {"form", "change", "enter", "exit", "press", "lookup"})) FormEvent(line, word, rest);
  else if (!answers_.Read(line)) throw ECaseError(line.number, "unknown word \"" + word + "\"");
}

// A fresh case knows nothing of the one before. The "next" report finds the database as it was left.
void TRunner::StartReport(const std::string& name, bool fresh) {
  // Tells the faults of the case before, so it has to come ahead of the new start of answers_.
  EndReport();
  report_ = name;
  // Loaded here already, so that an unknown name fails at this line and not at the print.
  plugins_.Load(name);
  params_.clear();
  selection_.reset();
  answers_.Start(name);
  if (!fresh) return;
  // The copy below writes over the file that the case before had open.
  nDMConexao().Fechar();
  if (!options_.other_database.empty()) return nDMConexao().Configurar(options_.other_database, options_.user, options_.password);
  const fs::path copy = options_.work_folder / "fiscal.fdb";
  fs::copy_file(options_.database, copy, fs::copy_options::overwrite_existing);
  nDMConexao().Configurar(copy.string());
}

// What the case gave must have been asked for: a misspelt name would let a wrong print pass.
void TRunner::EndReport() {
  form_.reset();
  for (const ECaseError& error : answers_.Given().Faults()) Fail(error.Line(), error.what());
}

void TRunner::GiveParam(const TCaseLine& line, std::string_view text) {
  const auto [name, value] = NameAndValue(text, line.number);
  // NewReport sets the flag as soon as a report declares the name, so one line can serve several
  // prints.
  params_.push_back({name, value, answers_.Given().Expect(line)});
}

// --- Printing ---

std::shared_ptr<TnrwReport> TRunner::NewReport() {
  auto report = std::make_shared<TnrwReport>(journal_.Output());
  answers_.SetLayout(report_, *report);
  if (selection_) selection_->Load(report->DataSetSelecao());
  for (const auto& [name, value, asked] : params_) {
    report->GetParams().Give(name, value, asked);
    if (report->GetParams().IsDeclared(name)) *asked = true;  // the page or the form shows it
  }
  // Empties the list of changes, so that the case's own values aren't told as changes by the first
  // section or form event.
  report->GetParams().TakeChanges();
  return report;
}

void TRunner::AddMessages(std::span<const TMensagem> messages) {
  // A line of a case can't end in blanks.
  for (const auto& [kind, text] : messages)
    journal_.Note(TLogKind::Message, (kind == TnTipoMensagem::Aviso ? "notice: " : "warning: ") + TrimRight(text));
}

void TRunner::Print(const TCaseLine& block, std::string picked) {
  // Comes before inside_modules is set, since it replaces the log. With "inside 3 pages" the picks
  // that remain are "3 pages".
  journal_.Start(report_);
  std::string picks = picked;
  if (TakeWord(picks) == "inside") {
    journal_.log.inside_modules = true;
    picked = picks;
  }
  const auto report = form_ ? form_->report : NewReport();
  // A form's report may hold messages of earlier events, so this print tells those from here on.
  const auto earlier_messages = report->Mensagens().size();
  std::string failure;
  try {
    if (form_) PrintReport(*form_->instance, *report);
    else PrintReport(plugins_.Load(report_), *report);
  } catch (const EAbort&) {
    // The host shows nothing.
  } catch (const std::exception& error) {
    // Kept until the messages are noted, so that the exception's line stands behind them.
    failure = error.what();
  }
  AddMessages(std::span(report->Mensagens()).subspan(earlier_messages));
  report->GetParams().TakeChanges();  // what no section showed is no change of the form's next event
  if (!failure.empty()) journal_.Note(TLogKind::Message, "exception: " + failure);
  // What the print stored without a commit of its own is dropped. The end of the reading
  // transaction ends its snapshot, so the next print reads the present data.
  nDMConexao().RollBack();
  nDMConexao().CommitRO();
  LiberarModulos();
  if (!journal_.ShowsPages()) return Compare(block, picked);
  const bool expected = std::any_of(block.lines.begin(), block.lines.end(), [](const auto& line) { return StartsText("exception:", line.text); });
  if (!failure.empty() && !expected) Fail(block.number, failure);
}

// Leaves the lines that the print picks: numbers of sections, and "pages", "modules" or "messages". An
// exception is always looked at.
void TRunner::Compare(const TCaseLine& block, const std::string& picked) {
  std::vector<TLogLine> printed = std::move(journal_.log.lines);
  if (!picked.empty()) {
    const TStrings picks = StrToStrArray(picked, " ");
    for (const std::string& pick : picks)
      if (!InStrArray(pick, {"pages", "modules", "messages"})) Number(pick, block.number);
    std::erase_if(printed, [&](const TLogLine& line) {
      switch (line.kind) {
        case TLogKind::Section: return !InStrArray(std::to_string(line.section), picks);
        case TLogKind::Page: return !InStrArray("pages", picks);
        case TLogKind::Module: return !InStrArray("modules", picks);
        case TLogKind::Message: return !InStrArray("messages", picks) && !StartsText("exception:", line.head);
        case TLogKind::Form: return false;
      }
      return false;
    });
  }
  // Runs to the end of the longer list. With two lines expected and three printed, the third round
  // expects "nothing more" and fails at the block's own line. The first difference ends the
  // comparison.
  for (std::size_t i = 0; i < std::max(printed.size(), block.lines.size()); ++i) {
    const bool expected = i < block.lines.size(), came = i < printed.size();
    if (expected && came && ReadLogLine(block.lines[i].text, block.lines[i].number) == printed[i]) continue;
    return Fail(expected ? block.lines[i].number : block.number,
                "expected  " + (expected ? block.lines[i].text : "nothing more") + "\n  printed   " + (came ? printed[i].Text() : "nothing more"));
  }
}

// --- The parameter form ---

void TRunner::FormEvent(const TCaseLine& block, const std::string& event, const std::string& argument) {
  journal_.Start(block.text);
  if (event == "form") {
    // This stands outside the try below, so a form that can't be made ends the file, while an
    // exception from an event is logged.
    form_ = std::make_unique<TForm>();
    form_->report = NewReport();
    form_->instance = plugins_.Load(report_).Create(*form_->report);
  }
  if (!form_) throw ECaseError(block.number, "no form is open");
  TnpqPowerParam& params = form_->report->GetParams();
  try {
    if (event == "form") {
      form_->instance->AntesConfigurar(form_->parent);
      form_->instance->DepoisConfigurar(form_->parent);
      form_->report->ConfigurarPagina();
    } else if (event == "change") {
      const auto [name, value] = NameAndValue(argument, block.number);
      params.SetValues(name, value);
      // The case set this value itself; the changes told at the end are those that the plug-in
      // makes because of it.
      params.TakeChanges();
      form_->instance->DoParamChange(form_->report.get(), params.Param(name));
      form_->report->ConfigurarPagina();
    } else if (event == "enter") {
      form_->instance->DoParamEnter(form_->report.get(), params.Param(argument));
    } else if (event == "lookup") {
      journal_.Note(TLogKind::Message, "offers " + params.EdFindFieldControl(argument).Filtro());
    } else if (event == "exit") {
      form_->instance->DoParamExit(form_->report.get(), params.Param(argument));
    } else {
      const auto& actions = form_->parent.Actions();
      const auto action = std::find_if(actions.begin(), actions.end(), [&](const auto& other) { return other.caption == argument; });
      if (action == actions.end()) throw ECaseError(block.number, "the form has no button \"" + argument + "\"");
      if (action->enabled) action->on_execute();
      else journal_.Note(TLogKind::Message, "the button is disabled");
    }
  } catch (const ECaseError&) {
    // A fault of the case, not of the form, so it goes up to Run with its line.
    throw;
  } catch (const EAbort&) {
  } catch (const std::exception& error) {
    journal_.Note(TLogKind::Message, "exception: " + std::string(error.what()));
  }
  journal_.NoteChanges(params);
  if (!journal_.ShowsPages()) Compare(block, "");
}
