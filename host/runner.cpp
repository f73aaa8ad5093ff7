#include "host/runner.h"

#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <sstream>

#include "platform/appcore/sql.h"
#include "platform/datalayer/sqlitefile.h"
#include "platform/printengine/form.h"
#include "platform/printengine/print.h"

namespace fs = std::filesystem;

namespace {

// The first word of a text, which is taken from its front.
std::string TakeWord(std::string& text) {
  const auto end = std::min(text.find(' '), text.size());
  const std::string word = text.substr(0, end);
  text = Trim(text.substr(end));
  return word;
}

// The part behind " when ", taken from the end of a text.
std::string TakeCondition(std::string& text) {
  const auto at = text.find(" when ");
  if (at == std::string::npos) return {};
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

}  // namespace

struct TRunner::TForm {
  std::shared_ptr<TnrwReport> report;
  TWinControl parent;
  std::unique_ptr<TnrwBaseDll> instance;
};

TRunner::TRunner(TRunnerOptions options) : options_(std::move(options)), plugins_(options_.plugins) {
  // Reports name files after those of the providers: "temp" in a folder's name must not lead them astray.
  std::string folder = (fs::temp_directory_path() / "reports-temp-XXXXXX").string();
  if (!mkdtemp(folder.data())) throw Exception("Não foi possível criar uma pasta temporária");
  work_folder_ = folder;
  SetHostServices(this);
}

TRunner::~TRunner() {
  form_.reset();
  LiberarModulos();
  nDMConexao().Fechar();
  SetHostServices(nullptr);
  std::error_code ignored;
  fs::remove_all(work_folder_, ignored);
}

bool TRunner::Run(const std::string& file) {
  file_ = file;
  int line_number = 0;
  try {
    std::ifstream stream(file);
    if (!stream) throw ECaseError(0, "can't be read");
    std::ostringstream text;
    text << stream.rdbuf();
    const auto lines = ReadCaseLines(text.str());
    if (lines.empty()) throw ECaseError(0, "holds no case");
    for (const TCaseLine& line : lines) {
      line_number = line.number;
      Interpret(line);
    }
  } catch (const ECaseError& error) {
    Fail(error.Line(), error.what());
  } catch (const std::exception& error) {
    Fail(line_number, error.what());
  }
  return passed_;
}

void TRunner::Fail(int line, const std::string& reason) {
  passed_ = false;
  std::fprintf(stderr, "%s:%d: %s\n", file_.c_str(), line, reason.c_str());
}

void TRunner::Interpret(const TCaseLine& line) {
  std::string rest = line.text;
  const std::string word = TakeWord(rest);
  if (word != "report" && report_.empty()) throw ECaseError(line.number, "a case begins with \"report NAME\"");
  if (word == "param" || word == "layout" || word == "selection") form_.reset();
  if (word == "report") StartReport(rest, true);
  else if (word == "next") StartReport(rest, false);
  else if (word == "param") params_.push_back(NameAndValue(rest, line.number));
  else if (word == "layout") ReadLayout(line, rest);
  else if (word == "selection") selection_ = TCaseTable(line);
  else if (word == "table") LoadTable(line, rest);
  else if (word == "provider") ReadProvider(line, rest);
  else if (word == "option") ReadOption(line, rest);
  else if (word == "answer") answers_.push_back(NameAndValue(rest, line.number));
  else if (word == "cancel") cancel_after_ = StrToInt(rest);
  else if (word == "cloud") cloud_ = rest != "no";
  else if (word == "user") user_ = StrToInt(rest);
  else if (word == "now") SetNow(StrToDate(rest));
  else if (word == "print") Print(line, rest);
  else if (word == "form" || word == "change" || word == "enter" || word == "exit" || word == "press") FormEvent(line, word, rest);
  else if (word == "lookup") FormEvent(line, word, rest);
  else throw ECaseError(line.number, "unknown word \"" + word + "\"");
}

// A fresh case knows nothing of the one before. The "next" report finds the database as it was left.
void TRunner::StartReport(const std::string& name, bool fresh) {
  form_.reset();
  report_ = name;
  plugins_.Load(name);
  params_.clear();
  layouts_.clear();
  selection_.reset();
  providers_.clear();
  tax_options_.clear();
  answers_.clear();
  cancel_after_.reset();
  cloud_ = false;
  user_ = 1;
  SetNow(TDateTime());
  if (!fresh) return;
  nDMConexao().Fechar();
  if (!options_.other_database.empty()) return nDMConexao().Configurar(options_.other_database, options_.user, options_.password);
  const fs::path copy = work_folder_ / "fiscal.fdb";
  fs::copy_file(options_.database, copy, fs::copy_options::overwrite_existing);
  nDMConexao().Configurar(copy.string());
}

void TRunner::ReadLayout(const TCaseLine& block, const std::string& report) { layouts_[report.empty() ? report_ : report] = block.lines; }

void TRunner::LoadTable(const TCaseLine& block, const std::string& name) {
  if (!options_.other_database.empty()) throw ECaseError(block.number, "rows are loaded into the cases' own database only");
  nDMConexao().StartTransaction();
  InsertRows(name, TCaseTable(block));
  nDMConexao().CommitAll();
}

// Within the open read-write transaction.
void TRunner::InsertRows(const std::string& name, const TCaseTable& table) {
  TStrings columns, marks;
  for (const TFieldDef& column : table.columns) {
    columns.push_back(column.Name);
    marks.push_back(":p" + std::to_string(marks.size()));
  }
  for (const auto& row : table.rows) {
    std::vector<Variant> values;
    for (const auto& cell : row) values.push_back(cell ? Variant(*cell) : Variant());
    nDMConexao().Executar("insert into " + name + " (" + Join(columns, ", ") + ") values (" + Join(marks, ", ") + ")", values);
  }
}

void TRunner::ReadProvider(const TCaseLine& block, std::string text) {
  TProvider provider;
  provider.when.values = ReadValues(TakeCondition(text), block.number);
  provider.name = text;
  for (const TCaseLine& line : block.lines) {
    std::string rest = line.text;
    const std::string word = TakeWord(rest);
    if (word == "out") {
      provider.outputs.push_back(NameAndValue(rest, line.number));
    } else if (word == "list") {
      const auto [name, value] = NameAndValue(rest, line.number);
      provider.lists[name] = StrToStrArray(value);
    } else if (word == "module") {
      provider.modules.push_back({rest, TCaseTable(line)});
    } else if (word == "table") {
      if (!options_.other_database.empty()) throw ECaseError(line.number, "rows are loaded into the cases' own database only");
      provider.stored.push_back({rest, TCaseTable(line)});
    } else if (word == "fails") {
      provider.failure = CellValue(rest).value_or("");
    } else {
      std::string setting = rest;
      const std::string kind = TakeWord(setting);
      if (kind == "sqlite" && setting.empty()) setting = "temp" + provider.name + ".db";
      provider.results.push_back({word, kind == "order" ? setting : "", kind == "sqlite" ? setting : "", TCaseTable(line)});
    }
  }
  // A later answer to the same question takes the place of an earlier one.
  providers_.insert(providers_.begin(), std::move(provider));
}

void TRunner::ReadOption(const TCaseLine& line, std::string text) {
  const std::string condition = TakeCondition(text);
  auto [question, answer] = NameAndValue(text, line.number);
  tax_options_.insert(tax_options_.begin(), {question, {ReadValues(condition, line.number)}, answer});
}

// --- What the platform asks ---

bool TRunner::TCondition::Meets(const TnpqPowerParam& params) const {
  return std::all_of(values.begin(), values.end(), [&](const auto& pair) { return params.GetValues(pair.first) == pair.second; });
}

void TRunner::Note(TLogKind kind, const std::string& text) {
  if (options_.show) pages_.Write("     " + text);
  else log_.Add(kind, StringReplace(StringReplace(text, "\r", "\\r"), "\n", "\\n"));
}

int TRunner::Ask(const std::string& question, const TStrings& buttons) {
  const auto given = std::find_if(answers_.rbegin(), answers_.rend(), [&](const auto& answer) { return answer.first == "\"" + question + "\""; });
  if (given == answers_.rend()) throw Exception("O caso não responde a \"" + question + "\"");
  Note(TLogKind::Message, "asks \"" + question + "\" = " + given->second);
  const auto button = std::find(buttons.begin(), buttons.end(), given->second);
  if (button == buttons.end()) throw Exception("A pergunta não tem o botão \"" + given->second + "\"");
  return static_cast<int>(button - buttons.begin());
}

void TRunner::Show(const std::string& text) { Note(TLogKind::Message, "shows \"" + text + "\""); }

bool TRunner::Progress(int done, int) { return cancel_after_ && done >= *cancel_after_; }

void TRunner::RunProvider(TnDMPowerParam& provider) {
  const auto found = std::find_if(providers_.begin(), providers_.end(), [&](const TProvider& answer) {
    return SameText(answer.name, provider.ClassName()) && answer.when.Meets(provider.Parametros());
  });
  if (found == providers_.end()) {
    std::string params;
    for (const auto& item : provider.Parametros().Items()) AppendValue(params += params.empty() ? "" : " | ", item->Name(), item->GetAsString());
    throw Exception("O caso não responde ao provedor " + provider.ClassName() + " com " + params);
  }
  provider.EsvaziarResultados();
  std::string database;
  for (const TResult& result : found->results) {
    TnClientDataSet& dataset = provider.FindComponent(result.name);
    result.table.Load(dataset, result.order);
    if (result.sqlite.empty()) continue;
    if (database.empty()) database = (work_folder_ / result.sqlite).string();
    TnFDTableSQLite::Gravar(database, result.name, dataset);
  }
  provider.SetDatabaseName(database);
  for (const auto& [name, value] : found->outputs) provider.Parametros().SetValues(name, value);
  for (const auto& [name, list] : found->lists) provider.SetPropertyValue(name, list);
  for (const auto& [name, table] : found->modules) table.Load(DataSetPrincipalDM(name));
  for (const auto& [name, table] : found->stored) InsertRows(name, table);
  if (found->failure) throw Exception(*found->failure);
}

Variant TRunner::TaxOption(std::string_view reader, std::string_view question, const TnpqPowerParam& keys) {
  const std::string name = std::string(reader) + "." + std::string(question);
  for (const TOption& option : tax_options_)
    if (SameText(option.question, name) && option.when.Meets(keys)) return option.answer;
  return {};
}

const TnrwReportClass& TRunner::ReportClass(std::string_view module) { return plugins_.Load(plugins_.PluginOfModule(module)); }

// A module prints with its own layout, or that of its plug-in.
void TRunner::SetLayout(std::string_view name, TnrwReport& report) {
  auto found = layouts_.find(std::string(name));
  if (found == layouts_.end() && name != report_) found = layouts_.find(plugins_.PluginOfModule(name));
  if (found == layouts_.end()) return;
  TnrwLayout& layout = report.Layout();
  for (const TCaseLine& line : found->second) {
    std::string rest = line.text;
    const std::string word = TakeWord(rest);
    if (word == "page") {
      layout.page_height = Number(rest, line.number);
    } else if (word == "landscape") {
      layout.landscape = true;
    } else if (word == "section") {
      const int section = Number(TakeWord(rest), line.number);
      layout.sections[section].height = Number(rest, line.number);
    } else if (word == "declare") {
      while (!rest.empty()) report.GetParams().Declare(TakeWord(rest));
    } else if (word == "text") {
      const auto [text, value] = NameAndValue(rest, line.number);
      layout.texts[text] = StringReplace(value, "\\n", "\r\n");
    } else if (word == "label" || word == "memo" || word == "shape") {
      const std::string object = TakeWord(rest);
      report.GetParams().Declare(object);
      TLayoutObject& added = layout.objects.emplace_back(
          TLayoutObject{object, 0, word == "label" ? TObjectKind::Label : word == "memo" ? TObjectKind::Memo : TObjectKind::Shape});
      for (const auto& [property, value] : ReadValues(rest, line.number)) {
        if (property == "section") added.section = Number(value, line.number);
        else if (property == "Caption") report.GetParams().SetValues(object, value);
        else report.GetParams().SetValues(object + "." + property, value);
      }
    } else {
      throw ECaseError(line.number, "unknown layout word \"" + word + "\"");
    }
  }
}

void TRunner::ShowModule(TnDMPowerParam& module) {
  const TLogLine line = ModuleLine("export " + module.ClassName(), module.Parametros());
  if (options_.show) pages_.Write("     " + line.Text());
  else log_.lines.push_back(line);
}

// --- Printing ---

std::shared_ptr<TnrwReport> TRunner::NewReport() {
  auto report = std::make_shared<TnrwReport>(options_.show ? static_cast<TPrintOutput&>(pages_) : log_);
  SetLayout(report_, *report);
  if (selection_) selection_->Load(report->DataSetSelecao());
  for (const auto& [name, value] : params_) report->GetParams().SetValues(name, value);
  report->GetParams().TakeChanges();
  return report;
}

void TRunner::AddMessages(std::span<const TMensagem> messages) {
  for (const auto& [kind, text] : messages) Note(TLogKind::Message, (kind == TnTipoMensagem::Aviso ? "notice: " : "warning: ") + text);
}

void TRunner::Print(const TCaseLine& block, const std::string& picked) {
  log_ = TLogOutput();
  if (options_.show) pages_.Write("==== " + report_ + " ====");
  const auto report = form_ ? form_->report : NewReport();
  const auto earlier_messages = report->Mensagens().size();
  std::string failure;
  try {
    if (form_) PrintReport(*form_->instance, *report);
    else PrintReport(plugins_.Load(report_), *report);
  } catch (const EAbort&) {
    // The host shows nothing.
  } catch (const std::exception& error) {
    failure = error.what();
  }
  AddMessages(std::span(report->Mensagens()).subspan(earlier_messages));
  report->GetParams().TakeChanges();  // what no section showed is no change of the form's next event
  if (!failure.empty()) Note(TLogKind::Message, "exception: " + failure);
  nDMConexao().RollBack();
  nDMConexao().CommitRO();
  LiberarModulos();
  if (!options_.show) return Compare(block, picked);
  const bool expected = std::any_of(block.lines.begin(), block.lines.end(), [](const auto& line) { return StartsText("exception:", line.text); });
  if (!failure.empty() && !expected) Fail(block.number, failure);
}

// Leaves the lines that the print picks: numbers of sections, and "pages", "modules" or "messages". An
// exception is always looked at.
void TRunner::Compare(const TCaseLine& block, const std::string& picked) {
  std::vector<TLogLine> printed = std::move(log_.lines);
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
  for (std::size_t i = 0; i < std::max(printed.size(), block.lines.size()); ++i) {
    const bool expected = i < block.lines.size(), came = i < printed.size();
    if (expected && came && ReadLogLine(block.lines[i].text, block.lines[i].number) == printed[i]) continue;
    return Fail(expected ? block.lines[i].number : block.number, "expected  " + (expected ? block.lines[i].text : "nothing more") +
                                                                     "\n  printed   " + (came ? printed[i].Text() : "nothing more"));
  }
}

// --- The parameter form ---

void TRunner::FormEvent(const TCaseLine& block, const std::string& event, const std::string& argument) {
  log_ = TLogOutput();
  if (options_.show) pages_.Write("==== " + block.text + " ====");
  if (event == "form") {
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
      params.TakeChanges();
      form_->instance->DoParamChange(form_->report.get(), params.Param(name));
      form_->report->ConfigurarPagina();
    } else if (event == "enter") {
      form_->instance->DoParamEnter(form_->report.get(), params.Param(argument));
    } else if (event == "lookup") {
      Note(TLogKind::Message, "offers " + params.EdFindFieldControl(argument).Filtro());
    } else if (event == "exit") {
      form_->instance->DoParamExit(form_->report.get(), params.Param(argument));
    } else {
      const auto& actions = form_->parent.Actions();
      const auto action = std::find_if(actions.begin(), actions.end(), [&](const auto& other) { return other.caption == argument; });
      if (action == actions.end()) throw ECaseError(block.number, "the form has no button \"" + argument + "\"");
      if (action->enabled) action->on_execute();
      else Note(TLogKind::Message, "the button is disabled");
    }
  } catch (const ECaseError&) {
    throw;
  } catch (const EAbort&) {
  } catch (const std::exception& error) {
    Note(TLogKind::Message, "exception: " + std::string(error.what()));
  }
  log_.AddChanges(params);
  if (!options_.show) return Compare(block, "");
  for (const TLogLine& line : log_.lines) pages_.Write("     " + line.Text());
}
