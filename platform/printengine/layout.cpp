#include "platform/printengine/layout.h"

int TnpqLabel::Property(std::string_view property, int unset) const {
  return StrToIntDef(values_->GetValues(name_ + "." + std::string(property)), unset);
}

void TnpqLabel::SetProperty(std::string_view property, int value) {
  values_->SetValues(name_ + "." + std::string(property), IntToStr(value));
}

TScopedLabels::TScopedLabels(TnpqPowerParam& values, const TStrings& labels) : values_(values), labels_(labels) {
  for (const auto& item : values_.Items())
    if (Includes(item->Name())) found_[item->Name()] = item->GetAsString();
}

// What was set only since then is emptied, which unsets it.
TScopedLabels::~TScopedLabels() {
  for (const auto& item : values_.Items())
    if (Includes(item->Name()) && item->GetAsString() != found_[item->Name()]) item->SetValue(found_[item->Name()]);
}

bool TScopedLabels::Includes(std::string_view item) const {
  return InStrArray(item.substr(0, item.find('.')), labels_);
}
