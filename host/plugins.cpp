/*
 * Finds plug-ins as .so files in one folder and loads them when they are asked for. Load keeps the
 * class pointers by name, so a second call doesn't touch the file again; Names and PluginOfModule
 * look at file names and load nothing.
 */
#include "host/plugins.h"

#include <dlfcn.h>

#include <algorithm>
#include <filesystem>

namespace fs = std::filesystem;

const TnrwReportClass& TPlugins::Load(std::string_view name) {
  if (const auto found = loaded_.find(name); found != loaded_.end()) return *found->second;
  const fs::path file = fs::path(folder_) / (std::string(name) + ".so");
  if (!fs::exists(file)) throw Exception("Não há o plug-in " + std::string(name));
  // Local, for classes of one name in two plug-ins; never unloaded, for exceptions and texts that outlive it.
  void* library = dlopen(file.c_str(), RTLD_NOW | RTLD_LOCAL | RTLD_NODELETE);
  if (!library) throw Exception(dlerror());
  const auto class_dll = reinterpret_cast<const TnrwReportClass* (*)()>(dlsym(library, "ClassDll"));
  const TnrwReportClass* report_class = class_dll ? class_dll() : nullptr;
  if (!report_class) throw Exception("FClassDll está nil.");
  if (!dlsym(library, "Imprimir")) throw Exception("Não há Imprimir em " + std::string(name));
  // Kept once all checks have passed, so a plug-in that failed is tried again at the next call.
  loaded_.emplace(name, report_class);
  return *report_class;
}

std::vector<std::string> TPlugins::Names() const {
  std::vector<std::string> names;
  for (const auto& file : fs::directory_iterator(folder_))
    if (file.path().extension() == ".so") names.push_back(file.path().stem());
  std::sort(names.begin(), names.end());
  return names;
}

std::string TPlugins::PluginOfModule(std::string_view module) const {
  // Takes characters off the end until a file fits, so the longest name wins: with A.so and AB.so,
  // "ABC" gives "AB".
  for (std::string name(module); !name.empty(); name.pop_back())
    if (fs::exists(fs::path(folder_) / (name + ".so"))) return name;
  throw Exception("Não há o módulo de relatório " + std::string(module));
}
