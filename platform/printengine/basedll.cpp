#include "platform/printengine/basedll.h"

TnrwBaseDll::~TnrwBaseDll() = default;
TnrwReportClass::~TnrwReportClass() = default;

void TnrwBaseDll::DoParamChange(TObject*, TnpqParamItem&) {}
void TnrwBaseDll::DoParamEnter(TObject*, TnpqParamItem&) {}
void TnrwBaseDll::DoParamExit(TObject*, TnpqParamItem&) {}
void TnrwBaseDll::DepoisConfigurar(TWinControl&) {}
void TnrwBaseDll::AntesConfigurar(TWinControl&) {}

void TnrwBaseDll::RepParams(std::initializer_list<std::string_view> names, std::string_view value) const {
  for (const auto name : names) RepParam(name, value);
}
