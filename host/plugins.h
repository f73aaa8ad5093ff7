// Finds and loads plug-ins, which lie in one folder under their names.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/printengine/basedll.h"

class TPlugins {
 public:
  explicit TPlugins(std::string folder) : folder_(std::move(folder)) {}

  // The plug-in's report class; raises when there is no such plug-in.
  const TnrwReportClass& Load(std::string_view name);
  // All that there are, in order.
  std::vector<std::string> Names() const;
  // The plug-in behind a report module: the module's name is the plug-in's, followed by its layout variant.
  std::string PluginOfModule(std::string_view module) const;

 private:
  std::string folder_;
  std::map<std::string, const TnrwReportClass*, std::less<>> loaded_;
};
