// Runs the cases of a file: it answers what the platform asks from the case, prints, and compares or
// shows what came.
#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "host/casefile.h"
#include "host/log.h"
#include "host/plugins.h"
#include "platform/appcore/host.h"

struct TRunnerOptions {
  std::string plugins;   // the folder of the plug-ins
  std::string database;  // an empty database with all tables, copied for each case
  bool show = false;     // show the pages instead of comparing
  // A database to read instead, and who reads it.
  std::string other_database, user, password;
};

class TRunner : private THostServices {
 public:
  explicit TRunner(TRunnerOptions options);
  ~TRunner() override;

  // True when every print came as expected.
  bool Run(const std::string& file);

 private:
  struct TCondition {
    TCaseValues values;
    bool Meets(const TnpqPowerParam& params) const;
  };
  struct TResult {
    std::string name, order;
    std::string sqlite;  // the file that keeps it; empty for memory
    TCaseTable table;
  };
  struct TNamedTable {
    std::string name;
    TCaseTable table;
  };
  struct TProvider {
    std::string name;
    TCondition when;
    std::vector<TResult> results;
    std::vector<TNamedTable> modules;  // what a run leaves in shared modules
    std::vector<TNamedTable> stored;   // what it writes into the database
    std::optional<std::string> failure;
    TCaseValues outputs;
    std::map<std::string, TStrings> lists;
  };
  struct TOption {
    std::string question;
    TCondition when;
    std::string answer;
  };

  void Interpret(const TCaseLine& line);
  void StartReport(const std::string& name, bool fresh);
  void ReadLayout(const TCaseLine& block, const std::string& report);
  void ReadProvider(const TCaseLine& block, std::string text);
  void ReadOption(const TCaseLine& line, std::string text);
  void LoadTable(const TCaseLine& block, const std::string& name);
  void InsertRows(const std::string& name, const TCaseTable& table);
  void Print(const TCaseLine& block, const std::string& picked);
  void FormEvent(const TCaseLine& block, const std::string& event, const std::string& argument);
  std::shared_ptr<TnrwReport> NewReport();
  void AddMessages(std::span<const TMensagem> messages);
  void Compare(const TCaseLine& block, const std::string& picked);
  void Note(TLogKind kind, const std::string& text);
  void Fail(int line, const std::string& reason);

  int Ask(const std::string& question, const TStrings& buttons) override;
  void Show(const std::string& text) override;
  bool Progress(int done, int total) override;
  void ProgressStep(const std::string&) override {}
  void RunProvider(TnDMPowerParam& provider) override;
  void ShowModule(TnDMPowerParam& module) override;
  Variant TaxOption(std::string_view reader, std::string_view question, const TnpqPowerParam& keys) override;
  const TnrwReportClass& ReportClass(std::string_view module) override;
  void SetLayout(std::string_view module, TnrwReport& report) override;
  bool IsCloud() const override { return cloud_; }
  int UserCode() const override { return user_; }

  TRunnerOptions options_;
  TPlugins plugins_;
  std::filesystem::path work_folder_;
  std::string file_;
  bool passed_ = true;

  // The present case.
  std::string report_;
  std::vector<std::pair<std::string, std::string>> params_;
  std::map<std::string, std::vector<TCaseLine>> layouts_;
  std::optional<TCaseTable> selection_;
  std::vector<TProvider> providers_;
  std::vector<TOption> tax_options_;
  std::vector<std::pair<std::string, std::string>> answers_;
  std::optional<int> cancel_after_;
  bool cloud_ = false;
  int user_ = 1;

  TLogOutput log_;
  TPageOutput pages_{stdout};

  // The open parameter form. Its instance prints too, until the case changes what the form was opened with.
  struct TForm;
  std::unique_ptr<TForm> form_;
};
