/*
 * Reads the answer lines of a print case into lists and replies from them while a report prints.
 * Start empties the lists, Read sorts lines into them by their first word, and the calls of the
 * platform then search them from the back. Questions, providers, options and the cancel line carry
 * a flag shared with given_; using the answer sets it, so that a line nobody needed can be named
 * afterwards. A question or provider run without an answer throws, while a missing option or
 * layout does not. Rows of a table line go into the database at once, while the case is still
 * being read.
 */
#include "host/answers.h"

#include <algorithm>

#include "platform/appcore/sql.h"
#include "platform/datalayer/sqlitefile.h"

// Has to run before the first Read of a case. The clock goes back to a default TDateTime too, or
// the "now" line of one case would last into the next.
void TAnswers::Start(const std::string& report) {
  report_ = report;
  given_.Start();
  layouts_.clear();
  providers_.clear();
  tax_options_.clear();
  answers_.clear();
  cancel_.reset();
  cloud_ = false;
  user_ = 1;
  SetNow(TDateTime());
}

// False means that the first word is unknown here and nothing was kept. TakeWord leaves the
// remainder in rest, so "user 7" gives the word "user" and the number 7. For "cloud" only the text
// "no" means false; a bare "cloud" turns it on.
bool TAnswers::Read(const TCaseLine& line) {
  std::string rest = line.text;
  const std::string word = TakeWord(rest);
  if (word == "layout") ReadLayout(line, rest.empty() ? report_ : rest);
  else if (word == "table") LoadTable(line, rest);
  else if (word == "provider") ReadProvider(line, rest);
  else if (word == "option") ReadOption(line, rest);
  else if (word == "answer") ReadAnswer(line, rest);
  else if (word == "cancel") cancel_ = {Number(rest, line.number), given_.Expect(line)};
  else if (word == "cloud") cloud_ = rest != "no";
  else if (word == "user") user_ = Number(rest, line.number);
  else if (word == "now") SetNow(StrToDate(rest));
  else return false;
  return true;
}

namespace {

// Within the open read-write transaction.
void InsertRows(const std::string& name, const TCaseTable& table) {
  TStrings columns, marks;
  for (const TFieldDef& column : table.columns) {
    columns.push_back(column.Name);
    // The size is read before the push, so three columns give :p0, :p1 and :p2, in the order in
    // which the cells of a row are bound.
    marks.push_back(":p" + std::to_string(marks.size()));
  }
  for (const auto& row : table.rows) {
    std::vector<Variant> values;
    for (const auto& cell : row) values.push_back(cell ? Variant(*cell) : Variant());
    nDMConexao().Executar("insert into " + name + " (" + Join(columns, ", ") + ") values (" + Join(marks, ", ") + ")", values);
  }
}

void ApplyLayout(const std::vector<TCaseLine>& lines, TnrwReport& report) {
  TnrwLayout& layout = report.Layout();
  for (const TCaseLine& line : lines) {
    std::string rest = line.text;
    const std::string word = TakeWord(rest);
    if (word == "page") {
      layout.page_height = Number(rest, line.number);
    } else if (word == "landscape") {
      layout.landscape = true;
    } else if (word == "section") {
      // Two steps, because TakeWord shortens rest: "section 2 150" first yields section 2, and
      // only then is rest the height 150.
      const int section = Number(TakeWord(rest), line.number);
      layout.sections[section].height = Number(rest, line.number);
    } else if (word == "declare") {
      while (!rest.empty()) report.GetParams().Declare(TakeWord(rest));
    } else if (word == "text") {
      const auto [text, value] = NameAndValue(rest, line.number);
      // A case line can't hold a line break, so the two characters \n stand for one and become CR
      // LF here.
      layout.texts[text] = StringReplace(value, "\\n", "\r\n");
    } else if (word == "label" || word == "memo" || word == "shape") {
      const std::string object = TakeWord(rest);
      report.GetParams().Declare(object);
      TLayoutObject& added = layout.objects.emplace_back(TLayoutObject{object, 0,
                                                                       word == "label"  ? TObjectKind::Label
                                                                       : word == "memo" ? TObjectKind::Memo
                                                                                        : TObjectKind::Shape});
      // "label lblTotal section=2 | Caption=Total | Left=10" puts the object into section 2 and
      // sets the values lblTotal=Total and lblTotal.Left=10. Without a section it stays in 0.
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

}  // namespace

void TAnswers::ReadLayout(const TCaseLine& block, const std::string& name) {
  TnrwReport trial(journal_.Output());
  ApplyLayout(block.lines, trial);  // tells a wrong line now, and not when a module prints
  // The lines are kept instead of a finished layout, since SetLayout applies them afresh to the
  // report it is given. A second block with the same name replaces the first.
  layouts_[name] = block.lines;
}

void TAnswers::CheckOwnDatabase(int line) const {
  if (!own_database_) throw ECaseError(line, "rows are loaded into the cases' own database only");
}

void TAnswers::LoadTable(const TCaseLine& block, const std::string& name) {
  CheckOwnDatabase(block.number);
  nDMConexao().StartTransaction();
  InsertRows(name, TCaseTable(block));
  nDMConexao().CommitAll();
}

// The condition is cut off first, so that what remains is the provider's name alone. Lines "out"
// and "reference" get a flag of their own, tied to that of the provider: they count as unused only
// if the provider ran. File names in cells are replaced after the loop, because a cell may name
// the file of a result that stands further down.
void TAnswers::ReadProvider(const TCaseLine& block, std::string text) {
  TProvider provider;
  provider.when.values = ReadValues(TakeCondition(text), block.number);
  provider.name = text;
  provider.asked = given_.ExpectProvider(block, provider.name);
  for (const TCaseLine& line : block.lines) {
    std::string rest = line.text;
    const std::string word = TakeWord(rest);
    if (word == "out") {
      const auto [name, value] = NameAndValue(rest, line.number);
      provider.outputs.push_back({name, value, given_.ExpectOf(provider.asked, line)});
    } else if (word == "list") {
      const auto [name, value] = NameAndValue(rest, line.number);
      provider.lists[name] = StrToStrArray(value);
    } else if (word == "reference") {
      provider.references.push_back({rest, TCaseTable(line), given_.ExpectOf(provider.asked, line)});
    } else if (word == "fills") {
      provider.filled.push_back({rest, TCaseTable(line)});
    } else if (word == "module") {
      provider.modules.push_back({rest, TCaseTable(line)});
    } else if (word == "table") {
      CheckOwnDatabase(line.number);
      provider.stored.push_back({rest, TCaseTable(line)});
    } else if (word == "fails") {
      // An empty text is still a failure: the optional is set, and RunProvider throws with an
      // empty message.
      provider.failure = CellValue(rest).value_or("");
    } else if (word != "empty") {
      // A word that matches none of the above is the name of a result. "cdsItens sqlite" below the
      // provider TDMVendas keeps that result in tempTDMVendas.db, and "cdsItens sqlite a.db" in
      // a.db.
      std::string setting = rest;
      const std::string kind = TakeWord(setting);
      if (kind == "sqlite" && setting.empty()) setting = "temp" + provider.name + ".db";
      provider.results.push_back({word, kind == "order" ? setting : "", kind == "sqlite" ? setting : "", TCaseTable(line)});
    }
  }
  // A cell that holds the name of a result's file tells the report where it lies, and so where to look for it.
  for (const TResult& kept : provider.results)
    for (TResult& result : provider.results)
      if (!kept.sqlite.empty() && result.table.Replace(kept.sqlite, folder_ / kept.sqlite)) given_.LookFor(provider.name, kept.name);
  providers_.push_back(std::move(provider));
}

void TAnswers::ReadOption(const TCaseLine& line, std::string text) {
  // Comes before the split at "=", or the condition would end up in the answer's text.
  const std::string condition = TakeCondition(text);
  auto [question, answer] = NameAndValue(text, line.number);
  tax_options_.push_back({question, {ReadValues(condition, line.number)}, answer, given_.Expect(line)});
}

void TAnswers::ReadAnswer(const TCaseLine& line, std::string_view text) {
  // Only the value loses its quotes. The question keeps them, which is why Ask puts quotes around
  // the text it compares.
  const auto [question, button] = NameAndValue(text, line.number);
  answers_.push_back({question, button, given_.Expect(line)});
}

// --- What the platform asks. A later answer to the same question takes the place of an earlier one. ---

bool TAnswers::TCondition::Meets(const TnpqPowerParam& params) const {
  // An empty condition is met by whatever parameters come. A parameter that is empty is looked up
  // in the global values, so "FILIAL=" in a condition holds only when both places have nothing.
  return std::all_of(values.begin(), values.end(), [&](const auto& pair) {
    const std::string& given = params.GetValues(pair.first);
    return (given.empty() ? ValoresGlobais().GetValues(pair.first) : given) == pair.second;
  });
}

int TAnswers::Ask(const std::string& question, const TStrings& buttons) {
  const auto given = std::find_if(answers_.rbegin(), answers_.rend(), [&](const auto& answer) { return answer.question == "\"" + question + "\""; });
  if (given == answers_.rend()) throw Exception("O caso não responde a \"" + question + "\"");
  *given->asked = true;
  // The flag is set before the button is checked, so an answer with a wrong button is reported by
  // the exception below and not as an unused line as well.
  journal_.Note(TLogKind::Message, "asks \"" + question + "\" = " + given->button);
  const auto button = std::find(buttons.begin(), buttons.end(), given->button);
  if (button == buttons.end()) throw Exception("A pergunta não tem o botão \"" + given->button + "\"");
  // The position among the buttons offered: for "Sim" and "Não" the answer "Não" returns 1.
  return static_cast<int>(button - buttons.begin());
}

void TAnswers::Show(const std::string& text) { journal_.Note(TLogKind::Message, "shows \"" + text + "\""); }

bool TAnswers::Progress(int done, int) {
  // With step 3 the calls with 1 and 2 go on and the one with 3 cancels; ">=" also catches
  // progress that jumps from 2 to 5. The line counts as asked only when this happens, so a print
  // that ends earlier leaves it unused.
  const bool cancels = cancel_ && done >= cancel_->step;
  if (cancels) *cancel_->asked = true;
  return cancels;
}

void TAnswers::RunProvider(TnDMPowerParam& provider) {
  // Both the class name and the condition must fit. The search runs backwards, so a general answer
  // belongs above the special ones in a case: below them it would hide them.
  const auto found = std::find_if(providers_.rbegin(), providers_.rend(), [&](const TProvider& answer) {
    return SameText(answer.name, provider.ClassName()) && answer.when.Meets(provider.Parametros());
  });
  if (found == providers_.rend()) {
    std::string params;
    // Writes the parameters as "name=value | name=value", the form that ReadValues takes behind "
    // when ".
    for (const auto& item : provider.Parametros().Items()) AppendValue(params += params.empty() ? "" : " | ", item->Name(), item->GetAsString());
    throw Exception("O caso não responde ao provedor " + provider.ClassName() + " com " + params);
  }
  *found->asked = true;
  provider.EsvaziarResultados();
  std::string database;
  for (const TResult& result : found->results) {
    TnClientDataSet& dataset = provider.Resultado(result.name);
    result.table.Load(dataset, result.order);
    if (result.sqlite.empty()) continue;
    const std::string file = folder_ / result.sqlite;
    // The first result with a file names the provider's database. A later result with another file
    // is still written there, but that file's name is not passed on.
    if (database.empty()) database = file;
    TnFDTableSQLite::Gravar(file, result.name, dataset);
  }
  // Also called when no result has a file; the name is then empty.
  provider.SetDatabaseName(database);
  // The flag goes along with the value, because asking for it comes later than this run.
  for (const auto& [name, value, asked] : found->outputs) provider.Parametros().Give(name, value, asked);
  for (const auto& [name, table, asked] : found->references) {
    // The table becomes a result under the parameter's name, and the parameter then receives the
    // number that Referencia gives for it.
    table.Load(provider.Resultado(name));
    provider.Parametros().Give(name, IntToStr(provider.Referencia(name)), asked);
  }
  // The other direction: the report has put the number of its own table into the parameter, and
  // the rows are added to that table, behind those it already has.
  for (const auto& [name, table] : found->filled) table.AppendTo(DataSetDaReferencia(provider.Parametros().Param(name).GetAsInteger()));
  for (const auto& [name, list] : found->lists) provider.SetPropertyValue(name, list);
  for (const auto& [name, table] : found->modules) table.Load(DataSetPrincipalDM(name));
  // Starts and commits nothing, unlike LoadTable, and so relies on a transaction that is open when
  // the provider runs.
  for (const auto& [name, table] : found->stored) InsertRows(name, table);
  // Thrown last, so a caller that catches it finds results, outputs and stored rows already in
  // place.
  if (found->failure) throw Exception(*found->failure);
}

void TAnswers::LookForResult(std::string_view provider, std::string_view result) { given_.LookFor(provider, result); }

Variant TAnswers::TaxOption(std::string_view reader, std::string_view question, const TnpqPowerParam& keys) {
  // Case lines name an option as "reader.question", so both parts are joined before the
  // comparison.
  const std::string name = std::string(reader) + "." + std::string(question);
  const auto found = std::find_if(tax_options_.rbegin(), tax_options_.rend(),
                                  [&](const TOption& option) { return SameText(option.question, name) && option.when.Meets(keys); });
  // No answer is no error here, unlike in Ask: the caller gets an empty Variant and no line is
  // flagged.
  if (found == tax_options_.rend()) return {};
  *found->asked = true;
  return found->answer;
}

const TnrwReportClass& TAnswers::ReportClass(std::string_view module) { return plugins_.Load(plugins_.PluginOfModule(module)); }

// A module prints with its own layout, or that of its plug-in.
void TAnswers::SetLayout(std::string_view name, TnrwReport& report) {
  auto found = layouts_.find(std::string(name));
  // The report itself is looked up by its own name only; the way through the plug-in is for other
  // modules. Without a layout the report stays as it is.
  if (found == layouts_.end() && name != report_) found = layouts_.find(plugins_.PluginOfModule(name));
  if (found == layouts_.end()) return;
  ApplyLayout(found->second, report);
}

// Leaves only a journal line with the class name and the parameters.
void TAnswers::ShowModule(TnDMPowerParam& module) { journal_.Note(ModuleLine("export " + module.ClassName(), module.Parametros())); }
