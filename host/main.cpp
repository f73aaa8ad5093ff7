// The program that loads a plug-in and prints the cases of a file.
//
//   host print FILE.print...          shows the pages
//   host check FILE.print...          compares each print with the lines that the file expects
//   host database SCHEMA.sql FILE     makes an empty database
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "host/runner.h"
#include "platform/appcore/connection.h"

namespace {

std::string Environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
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
  const std::string action = count > 2 ? arguments[1] : "";
  if (action == "database" && count == 4) return CreateDatabase(arguments[2], arguments[3]);
  if (action != "print" && action != "check") {
    std::fputs("usage: host print|check FILE.print...\n", stderr);
    return 2;
  }
  const auto folder = std::filesystem::canonical("/proc/self/exe").parent_path();
  bool passed = true;
  for (int i = 2; i < count; ++i) {
    TRunner runner({.plugins = folder / "plugins",
                    .database = folder / "fiscal.fdb",
                    .show = action == "print",
                    .other_database = Environment("FISCAL_DATABASE"),
                    .user = Environment("FISCAL_USER"),
                    .password = Environment("FISCAL_PASSWORD")});
    passed = runner.Run(arguments[i]) && passed;
  }
  return passed ? EXIT_SUCCESS : EXIT_FAILURE;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return EXIT_FAILURE;
}
