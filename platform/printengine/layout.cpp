/*
 * Reads and writes label properties as number texts; an unset or unreadable one yields the
 * caller's default.
 */
#include "platform/printengine/layout.h"

int TnpqLabel::Property(std::string_view property, int unset) const {
  return StrToIntDef(values_->GetValues(name_ + "." + std::string(property)), unset);
}

void TnpqLabel::SetProperty(std::string_view property, int value) { values_->SetValues(name_ + "." + std::string(property), IntToStr(value)); }
