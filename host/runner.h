// Runs the cases of a file: prints, and compares or shows what came.
#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "host/answers.h"
#include "host/casefile.h"
#include "host/log.h"
#include "host/plugins.h"

struct TRunnerOptions {
  std::string plugins;                // the folder of the plug-ins
  std::filesystem::path work_folder;  // for databases and files of one run, which removes it
  std::string database;               // an empty database with all tables, copied for each case
  bool show = false;                  // show the pages instead of comparing
  // A database to read instead, and who reads it.
  std::string other_database, user, password;
};

class TRunner {
 public:
  explicit TRunner(TRunnerOptions options);
  ~TRunner();

  // True when every print came as expected.
  bool Run(const std::string& file);
  // Loads all plug-ins side by side, makes an instance of each, and tells its version.
  void ListPlugins();

 private:
  void Interpret(const TCaseLine& line);
  void StartReport(const std::string& name, bool fresh);
  void EndReport();
  void GiveParam(const TCaseLine& line, std::string_view text);
  void Print(const TCaseLine& block, std::string picked);
  void FormEvent(const TCaseLine& block, const std::string& event, const std::string& argument);
  std::shared_ptr<TnrwReport> NewReport();
  void AddMessages(std::span<const TMensagem> messages);
  void Compare(const TCaseLine& block, const std::string& picked);
  void Fail(int line, const std::string& reason);

  TRunnerOptions options_;
  TPlugins plugins_;
  TJournal journal_;
  TAnswers answers_;
  std::string file_;
  bool passed_ = true;

  // The present case.
  std::string report_;
  struct TParam {
    std::string name, value;
    TGivenLines::TAsked asked;
  };
  std::vector<TParam> params_;
  std::optional<TCaseTable> selection_;

  // The open parameter form. Its instance prints too, until the case changes what the form was opened with.
  struct TForm;
  std::unique_ptr<TForm> form_;
};
