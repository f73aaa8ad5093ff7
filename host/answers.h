// What a case says about the application around a report: database rows, the answers of data providers, option
// readers and the user, layouts, the clock. The platform asks for it while the report prints.
#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "host/casefile.h"
#include "host/given.h"
#include "host/log.h"
#include "host/plugins.h"
#include "platform/appcore/host.h"

class TAnswers : public THostServices {
 public:
  // Files of providers go to `folder`. Rows are stored only in a database that is the cases' own.
  TAnswers(TPlugins& plugins, TJournal& journal, std::filesystem::path folder, bool own_database)
      : plugins_(plugins), journal_(journal), folder_(std::move(folder)), own_database_(own_database) {}

  // Forgets the case before. Layouts without a name are those of the report.
  void Start(const std::string& report);
  // Takes a line of the case; false when it tells no answer.
  bool Read(const TCaseLine& line);
  void SetLayout(std::string_view module, TnrwReport& report) override;

  TGivenLines& Given() { return given_; }

 private:
  using TAsked = TGivenLines::TAsked;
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
  struct TReference {
    std::string param;
    TCaseTable table;
    TAsked asked;
  };
  struct TOutput {
    std::string name, value;
    TAsked asked;
  };
  struct TProvider {
    std::string name;
    TCondition when;
    TAsked asked;
    std::vector<TResult> results;
    std::vector<TReference> references;
    std::vector<TNamedTable> filled;   // what it adds to tables whose handles the report passes
    std::vector<TNamedTable> modules;  // what a run leaves in shared modules
    std::vector<TNamedTable> stored;   // what it writes into the database
    std::optional<std::string> failure;
    std::vector<TOutput> outputs;
    std::map<std::string, TStrings> lists;
  };
  struct TOption {
    std::string question;
    TCondition when;
    std::string answer;
    TAsked asked;
  };
  struct TAnswer {
    std::string question, button;
    TAsked asked;
  };

  void ReadProvider(const TCaseLine& block, std::string text);
  void ReadOption(const TCaseLine& line, std::string text);
  void ReadAnswer(const TCaseLine& line, std::string_view text);
  void ReadLayout(const TCaseLine& block, const std::string& name);
  void LoadTable(const TCaseLine& block, const std::string& name);
  void CheckOwnDatabase(int line) const;

  int Ask(const std::string& question, const TStrings& buttons) override;
  void Show(const std::string& text) override;
  bool Progress(int done, int total) override;
  void ProgressStep(const std::string&) override {}
  void RunProvider(TnDMPowerParam& provider) override;
  void LookForResult(std::string_view provider, std::string_view result) override;
  void ShowModule(TnDMPowerParam& module) override;
  Variant TaxOption(std::string_view reader, std::string_view question, const TnpqPowerParam& keys) override;
  const TnrwReportClass& ReportClass(std::string_view module) override;
  bool IsCloud() const override { return cloud_; }
  int UserCode() const override { return user_; }

  TPlugins& plugins_;
  TJournal& journal_;
  std::filesystem::path folder_;
  bool own_database_;

  std::string report_;
  TGivenLines given_;
  std::map<std::string, std::vector<TCaseLine>> layouts_;
  std::vector<TProvider> providers_;
  std::vector<TOption> tax_options_;
  std::vector<TAnswer> answers_;
  struct TCancel {
    int step;
    TAsked asked;
  };
  std::optional<TCancel> cancel_;
  bool cloud_ = false;
  int user_ = 1;
};
