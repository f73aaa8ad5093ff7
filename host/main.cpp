// The program that loads a plug-in and prints the cases of a file.
//
//   host print FILE.print...          shows the pages
//   host check FILE.print...          compares each print with the lines that the file expects
//   host database SCHEMA.sql FILE     makes an empty database
//   host plugins                      loads all plug-ins side by side, and tells their versions
#include <fcntl.h>
#include <signal.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <system_error>
#include <thread>

#include "host/runner.h"
#include "platform/appcore/connection.h"

namespace {

std::string Environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

// Lives as long as the program. Reports name files after those of the providers: "temp" in a folder's name must not
// lead them astray.
class TWorkFolder {
 public:
  TWorkFolder() {
    std::string folder = (std::filesystem::temp_directory_path() / "reports-temp-XXXXXX").string();
    if (!mkdtemp(folder.data())) throw Exception("Não foi possível criar uma pasta temporária");
    path_ = folder;
  }
  ~TWorkFolder() { Remove(path_); }
  static void Remove(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
  }
  const std::filesystem::path& Path() const { return path_; }

 private:
  std::filesystem::path path_;
};

// Ends the program at once on SIGINT and SIGTERM, which the database engine catches and lets pass, and when its terminal
// closes. What a print had begun to store is not committed.
void EndWhenTold(const std::filesystem::path& work_folder) {
  sigset_t signals;
  sigemptyset(&signals);
  sigaddset(&signals, SIGINT);
  sigaddset(&signals, SIGTERM);
  // nohup has it ignored, to go on without a terminal.
  if (signal(SIGHUP, SIG_DFL) == SIG_IGN) signal(SIGHUP, SIG_IGN);
  else sigaddset(&signals, SIGHUP);
  pthread_sigmask(SIG_BLOCK, &signals, nullptr);
  std::thread([signals, work_folder] {
    int signal = 0;
    sigwait(&signals, &signal);
    TWorkFolder::Remove(work_folder);
    _exit(128 + signal);
  }).detach();
}

int CreateDatabase(const std::string& schema, const std::string& database) {
  std::ifstream stream(schema);
  if (!stream) throw Exception(schema + " can't be read");
  std::ostringstream script;
  script << stream.rdbuf();
  std::filesystem::remove(database);
  TnDMConexao::CriarBanco(database, script.str());
  return EXIT_SUCCESS;
}

}  // namespace

int main(int count, char** arguments) try {
  const std::string action = count > 1 ? arguments[1] : "";
  if (action == "database" && count == 4) return CreateDatabase(arguments[2], arguments[3]);
  if (action != "plugins" && (count < 3 || (action != "print" && action != "check"))) {
    std::fputs("usage: host print|check FILE.print...\n", stderr);
    return 2;
  }
  const auto folder = std::filesystem::canonical("/proc/self/exe").parent_path();
  // A file that is opened later would take the place of a closed output, and the pages.
  if (fcntl(STDOUT_FILENO, F_GETFD) < 0) throw TUnwritable{std::generic_category().message(errno)};
  signal(SIGPIPE, SIG_IGN);  // writing fails instead, and the temporary folder goes
  const TWorkFolder work_folder;
  EndWhenTold(work_folder.Path());
  const auto options = [&](int number) {
    return TRunnerOptions{.plugins = folder / "plugins",
                          .work_folder = work_folder.Path() / std::to_string(number),
                          .database = folder / "fiscal.fdb",
                          .show = action == "print",
                          .other_database = Environment("FISCAL_DATABASE"),
                          .user = Environment("FISCAL_USER"),
                          .password = Environment("FISCAL_PASSWORD")};
  };
  if (action == "plugins") {
    TRunner(options(0)).ListPlugins();
    CheckWritten(stdout);
    return EXIT_SUCCESS;
  }
  bool passed = true;
  for (int i = 2; i < count; ++i) passed = TRunner(options(i)).Run(arguments[i]) && passed;
  CheckWritten(stdout);
  return passed ? EXIT_SUCCESS : EXIT_FAILURE;
} catch (const TUnwritable& error) {
  std::fprintf(stderr, "The pages can't be written: %s\n", error.reason.c_str());
  return EXIT_FAILURE;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return EXIT_FAILURE;
}
